import DOMPurify from 'dompurify';

/**
 * The body of a message without anything that would run or restyle the page. Links open beside it, so that nobody loses
 * what they were typing.
 */
export function safeBody(html: string | null | undefined): DocumentFragment {
  const body = DOMPurify.sanitize(html ?? '', {
    RETURN_DOM_FRAGMENT: true,
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select'],
    FORBID_ATTR: ['id', 'class'],
  });
  if (!body) return new DocumentFragment();
  for (const link of body.querySelectorAll('a[href], area, svg a')) {
    link.setAttribute('target', '_blank');
    link.setAttribute('rel', 'noopener noreferrer');
  }
  return body;
}
