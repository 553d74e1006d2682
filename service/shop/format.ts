/** Amounts go out as the backend writes them: "1,280.00". */
export const money = (yuan: number) =>
  yuan.toLocaleString('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 2 })

/** Without the dust of binary fractions. */
export const round = (yuan: number) => Number(yuan.toFixed(2))

export const sumOf = <Row>(rows: readonly Row[], value: (row: Row) => number): number =>
  round(rows.reduce((total, row) => total + value(row), 0))
