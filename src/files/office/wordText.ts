/**
 * The paragraphs of a Word file, to change their texts and nothing else: styles, tables and everything that isn't text
 * stay as they are.
 */
import PizZip from 'pizzip';

const PLACE = 'word/document.xml';
const SPACE = 'http://schemas.openxmlformats.org/wordprocessingml/2006/main';

export class WordText {
  readonly #archive: PizZip;
  readonly #document: Document;
  readonly #paragraphs: Element[];

  constructor(file: ArrayBuffer) {
    this.#archive = new PizZip(file);
    this.#document = new DOMParser().parseFromString(this.#archive.file(PLACE)?.asText() ?? '', 'text/xml');
    this.#paragraphs = [...this.#document.getElementsByTagNameNS(SPACE, 'p')];
  }

  /** By the order in which they stand; a line break is "\n". */
  get texts(): string[] {
    return this.#paragraphs.map((paragraph) => runsOf(paragraph).map(textOf).join(''));
  }

  /** `pieces` are the texts of its runs, which keep their looks; when there are more or fewer of them, the first decides. */
  change(at: number, pieces: readonly string[]): void {
    const paragraph = this.#paragraphs[at];
    if (!paragraph) return;
    const runs = runsOf(paragraph);
    const texts = pieces.length === runs.length ? pieces : [pieces.join('')];
    if (!runs.length) runs.push(paragraph.appendChild(this.#new('r')));
    for (const [index, run] of runs.entries()) this.#write(run, texts[index] ?? '');
  }

  toBytes(): Uint8Array<ArrayBuffer> {
    this.#archive.file(PLACE, new XMLSerializer().serializeToString(this.#document));
    return this.#archive.generate({ type: 'uint8array', compression: 'DEFLATE' }) as Uint8Array<ArrayBuffer>;
  }

  #write(run: Element, text: string): void {
    if (textOf(run) === text) return;
    for (const node of textNodesOf(run)) node.remove();
    text.split(/([\n\t])/).forEach((piece) => {
      if (piece === '\n') run.append(this.#new('br'));
      else if (piece === '\t') run.append(this.#new('tab'));
      else if (piece) {
        const node = run.appendChild(this.#new('t'));
        // Word drops spaces at both ends otherwise.
        node.setAttribute('xml:space', 'preserve');
        node.textContent = piece;
      }
    });
  }

  readonly #new = (name: string) => this.#document.createElementNS(SPACE, `w:${name}`);
}

/** Runs that hold text; those of pictures and fields stay out of it. */
const runsOf = (paragraph: Element): Element[] =>
  [...paragraph.getElementsByTagNameNS(SPACE, 'r')].filter((run) => textNodesOf(run).length);

const textNodesOf = (run: Element): Element[] =>
  [...run.children].filter((node) => /^(t|br|tab)$/.test(node.localName) && node.getAttribute('w:type') !== 'page');

const textOf = (run: Element): string =>
  textNodesOf(run)
    .map(({ localName, textContent }) => (localName === 't' ? (textContent ?? '') : localName === 'br' ? '\n' : '\t'))
    .join('');
