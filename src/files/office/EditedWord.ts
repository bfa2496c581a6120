/**
 * Joins the drawn pages of a Word file with its text: what is typed into a drawn paragraph goes to the same paragraph of
 * the file. Paragraphs that the two sides don't agree on can't be changed.
 */
import { WordText } from './wordText';

/** A paragraph that was changed: its text before, and the texts of its runs now. */
export interface WordChange {
  at: number;
  from: string;
  pieces: string[];
}

interface Paragraph {
  /** Its place in the file. */
  at: number;
  /** As the file has it. */
  text: string;
  drawn: HTMLElement;
  runs: HTMLElement[];
}

const LOOK = `
  p[contenteditable] { outline-offset: 2px; }
  p[contenteditable]:hover { background: var(--ant-color-fill-alter, #f7f9fa); }
  p[contenteditable]:focus { outline: 2px solid var(--ant-color-primary, #007d7d); }
  p[data-theirs]::after {
    content: attr(data-theirs); display: block; padding: 2px 8px; font-size: 12px;
    color: var(--ant-color-warning, #a85a00); background: var(--ant-color-warning-bg, #fff8eb);
  }
`;

export class EditedWord {
  readonly #word: WordText;
  readonly #paragraphs: Paragraph[] = [];

  constructor(pages: ShadowRoot, file: ArrayBuffer) {
    this.#word = new WordText(file);
    const { texts } = this.#word;
    let next = 0;
    for (const drawn of pages.querySelectorAll<HTMLElement>('article p:not([aria-hidden] p)')) {
      const at = texts.findIndex((text, index) => index >= next && text === textIn(drawn));
      if (at < 0) continue;
      next = at + 1;
      drawn.contentEditable = 'plaintext-only';
      this.#paragraphs.push({ at, text: texts[at] ?? '', drawn, runs: runsIn(drawn) });
    }
    const style = document.createElement('style');
    style.textContent = LOOK;
    pages.append(style);
  }

  changes(): WordChange[] {
    return this.#paragraphs.flatMap((paragraph) => {
      const { at, text, drawn } = paragraph;
      return textIn(drawn) === text ? [] : [{ at, from: text, pieces: piecesOf(paragraph) }];
    });
  }

  write(): { file: Blob; accept(): void } {
    const changes = this.changes();
    for (const { at, pieces } of changes) this.#word.change(at, pieces);
    return {
      file: new Blob([this.#word.toBytes()]),
      // What is typed meanwhile isn't part of the file.
      accept: () => {
        for (const { at, pieces } of changes) {
          const paragraph = this.#paragraphs.find((one) => one.at === at);
          if (paragraph) paragraph.text = pieces.join('');
        }
      },
    };
  }

  /** Puts a change into its paragraph; false when that one says something else by now, which is then shown below. */
  putIn({ at, from, pieces }: WordChange): boolean {
    const same = this.#paragraphs.find((one) => one.at === at && one.text === from);
    const moved = same ?? this.#paragraphs.find((one) => one.text === from && from !== '');
    const paragraph = moved ?? this.#paragraphs.findLast((one) => one.at <= at);
    if (!paragraph) return false;
    const { runs, drawn, text } = paragraph;
    if (pieces.length === runs.length) {
      runs.forEach((run, index) => {
        run.textContent = pieces[index] ?? '';
      });
    } else drawn.textContent = pieces.join('');
    if (!moved) drawn.dataset.theirs = text;
    return Boolean(moved);
  }
}

/** Runs are drawn as spans, those of tabs within them. */
const runsIn = (paragraph: HTMLElement): HTMLElement[] =>
  [...paragraph.querySelectorAll('span')].filter((span) => !span.parentElement?.closest('span') && textIn(span));

function piecesOf({ drawn, runs }: Paragraph): string[] {
  const text = textIn(drawn);
  const pieces = runs.map((run) => (run.isConnected ? textIn(run) : ''));
  // The browser may have put text beside them.
  return pieces.join('') === text ? pieces : [text];
}

function textIn(node: Node): string {
  if (node.nodeName === 'BR') return '\n';
  if (node.nodeType === Node.TEXT_NODE)
    return (node.textContent ?? '').replaceAll('\u2003', '\t').replaceAll('\u00a0', ' ');
  return [...node.childNodes].map(textIn).join('');
}
