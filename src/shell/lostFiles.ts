const lost = new Set<string>()

/**
 * Safari's engine remembers for good that a file got lost when it was read ahead, even over a reload,
 * until somebody fetches it past that memory.
 */
export async function fetchLostFiles() {
  const fetchAgain = async (address: string) => {
    const { ok } = await fetch(address, { cache: 'reload' })
    if (ok) lost.delete(address)
  }
  await Promise.allSettled([...lost].map(fetchAgain))
}

/** Fetches again at once what gets lost: whoever needs it next finds it there. */
export function followLostFiles() {
  const onError = ({ target }: Event) => {
    if (!(target instanceof HTMLLinkElement)) return
    lost.add(target.href)
    void fetchLostFiles()
  }
  window.addEventListener('error', onError, true)
}
