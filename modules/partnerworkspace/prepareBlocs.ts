/** Registers the bloc types that only exist inside the workspace. */
export function prepareBlocs(): void {
  // The exhibitor and its team.
  // Leads.
  // Meetings.
  // Tasks, documents, sessions, discount codes and guests.
}
