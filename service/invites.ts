import { ok, open, type Actions } from './wire'

/** Nobody here asks who came by which invitation, so the report is only taken. */
export const inviteActions: Actions = { 'invite/first_open': open(() => ok) }
