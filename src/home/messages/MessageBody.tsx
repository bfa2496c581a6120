import { safeBody } from './safeBody';

/** Draws the body of a message, which is HTML that somebody else wrote. */
export function MessageBody({ html }: { html?: string | null }) {
  return (
    <div
      ref={(element) => element?.replaceChildren(safeBody(html))}
      // Contained, so that a style in it can't lay anything over the page.
      style={{ overflowWrap: 'anywhere', contain: 'content' }}
    />
  );
}
