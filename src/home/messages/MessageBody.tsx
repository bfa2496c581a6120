import { safeHtml } from './safeHtml';

/** Draws the body of a message, which is HTML that somebody else wrote. */
export function MessageBody({ html }: { html?: string | null }) {
  // Contained, so that a style in it can't lay anything over the page.
  // biome-ignore lint/security/noDangerouslySetInnerHtml: this is the one place, and it sanitises
  return <div style={{ overflowWrap: 'anywhere', contain: 'content' }} dangerouslySetInnerHTML={{ __html: safeHtml(html) }} />;
}
