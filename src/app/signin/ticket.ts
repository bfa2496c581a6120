/** The ticket with which single sign-on sends a user back, as it stands in an address. */
export function ticketIn(address: string): string | undefined {
  const [, ticket] = address.match(/[?&]ssostr=([^&#]+)/) ?? [];
  if (!ticket) return undefined;
  try {
    return decodeURIComponent(ticket);
  } catch {
    return ticket;
  }
}
