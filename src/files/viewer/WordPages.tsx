import { parseAsync, renderDocument } from 'docx-preview';
import { useEffect, useRef } from 'react';
import { Reading } from './Reading';
import { layOnPaper, markForPaper, type ReadWordFile } from './wordPaper';

interface Props {
  file: Blob;
  onError: () => void;
  /** Gets the tree in which the pages were drawn. */
  onDrawn?: (pages: ShadowRoot) => void;
}

/** Draws a Word document page by page, in a tree of its own, where its styles can't reach the screen around it. */
export default function WordPages({ file, onError, onDrawn }: Props) {
  const place = useRef<HTMLDivElement>(null);
  const fail = useRef(onError);
  const drawn = useRef(onDrawn);
  drawn.current = onDrawn;

  useEffect(() => {
    let isGone = false;
    // Parts in other formats could hold whole pages with scripts.
    const options = { renderAltChunks: false };
    parseAsync(file, options)
      .then((document: ReadWordFile) => {
        markForPaper(document);
        return renderDocument(document, options);
      })
      .then((nodes) => {
        if (isGone || !place.current) return;
        const pages = draw(place.current, nodes);
        drawn.current?.(pages);
      })
      .catch((error) => {
        console.warn('the document was not drawn', error);
        if (!isGone) fail.current();
      });
    return () => {
      isGone = true;
    };
  }, [file]);

  return (
    <div ref={place} style={{ contain: 'content' }}>
      {/* The document's own tree takes its place. */}
      <Reading />
    </div>
  );
}

function draw(place: HTMLElement, nodes: readonly Node[]): ShadowRoot {
  const root = place.shadowRoot ?? place.attachShadow({ mode: 'open' });
  const style = document.createElement('style');
  style.textContent = `
    .docx-wrapper { padding: 0; background: none; }
    .docx-wrapper > section.docx { box-shadow: none; margin-bottom: 16px; }`;
  root.replaceChildren(...nodes, style);
  layOnPaper(root);
  for (const link of root.querySelectorAll('a')) {
    // Links within the document would lead the whole page elsewhere.
    if (/^(https?|mailto):/i.test(link.getAttribute('href') ?? '')) {
      link.target = '_blank';
      link.rel = 'noopener noreferrer';
    } else link.removeAttribute('href');
  }
  const pages = root.querySelector<HTMLElement>('.docx-wrapper');
  const width = Math.max(0, ...[...root.querySelectorAll('section')].map((page) => page.offsetWidth));
  if (pages && width > place.clientWidth) pages.style.zoom = String(place.clientWidth / width);
  return root;
}
