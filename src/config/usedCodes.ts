/*
 * What the backend calls the facts of cars and flats, in the order in which they are offered. Their
 * texts stand under `publish.form`, group and code.
 */

export const carCodes = {
  bodyTypes: ['compact', 'midsize', 'large', 'suv', 'rv', 'sports', 'truck'],
  fuelTypes: ['unknown', 'gasoline', 'diesel', 'hybrid', 'electric', 'lpg'],
  transmissions: ['automatic', 'manual', 'cvt', 'semi_auto'],
  options: [
    ...['view360', 'cruiseControl', 'aeb', 'laneDeparture', 'blindSpot'],
    ...['epb', 'ventilatedSeat', 'powerTailgate', 'smartKey', 'heatedSteering'],
  ],
} as const

export const estateCodes = {
  tradeKinds: ['sale', 'monthly_rent'],
  tradeStatuses: ['available', 'reserved', 'completed'],
  directions: [
    ...['south', 'east', 'west', 'north'],
    ...['southeast', 'southwest', 'northeast', 'northwest'],
  ],
  availability: ['possible', 'impossible', 'consult'],
  facilities: [
    ...['aircon', 'elevator', 'refrigerator', 'washer', 'induction'],
    ...['wardrobe', 'bed', 'desk', 'internet', 'security'],
  ],
} as const
