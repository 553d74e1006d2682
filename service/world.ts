/** One run of the sample neighbourhood. Everything that changes hangs on it, so a new one starts afresh. */
export interface World {
  /** In seconds; sample times count back from here. */
  readonly startedAt: number
}

export function createWorld(): World {
  return { startedAt: now() }
}

export function now(): number {
  return Math.floor(Date.now() / 1000)
}

/** A domain's part of the world, seeded when it is first asked for. */
export function stateOf<State>(seed: (world: World) => State): (world: World) => State {
  const states = new WeakMap<World, State>()
  return (world) => {
    const known = states.get(world)
    if (known !== undefined) return known
    const seeded = seed(world)
    states.set(world, seeded)
    return seeded
  }
}
