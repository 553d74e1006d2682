const STEP_MS = 500

let underWay = 0

export async function counted<Reply>(call: Promise<Reply>): Promise<Reply> {
  underWay += 1
  try {
    return await call
  } finally {
    underWay -= 1
  }
}

/**
 * Resolves once the app has asked for nothing for a while: what nobody waits for begins then. A fixed
 * time would come too soon on a slow phone.
 */
export async function whenQuiet() {
  for (let calm = 0; calm < 2; calm = underWay ? 0 : calm + 1) {
    await new Promise((resolve) => setTimeout(resolve, STEP_MS))
  }
}
