import DOMPurify from 'dompurify';

/**
 * The body of a message without anything that would run, load or restyle the page. Links open beside the page, so that
 * nobody loses what they were typing.
 */
export function safeHtml(html: string | null | undefined): string {
  const template = document.createElement('template');
  template.innerHTML = DOMPurify.sanitize(html ?? '', {
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select'],
    FORBID_ATTR: ['id', 'class'],
  });
  for (const link of template.content.querySelectorAll('a[href]')) {
    link.setAttribute('target', '_blank');
    link.setAttribute('rel', 'noopener noreferrer');
  }
  return template.innerHTML;
}
