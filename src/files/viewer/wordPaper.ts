/** Lays a drawn Word file out on pages of paper, and numbers them. The control that draws it makes a page of each section. */
import { takeWhile } from 'lodash-es';

/** What the control has read, before it draws it. */
interface Piece {
  type?: string;
  text?: string;
  children?: Piece[];
  className?: string;
  /** Of a run that belongs to a field, which isn't drawn. */
  fieldRun?: boolean;
  charType?: string;
  /** Of a row that each page repeats. */
  isHeader?: boolean | undefined;
  /** Of a paragraph that doesn't stay behind at the foot of a page. */
  keepNext?: boolean;
}

export interface ReadWordFile {
  parts: readonly { rootElement?: Piece; body?: Piece }[];
}

/** Stand where the finished pages get their numbers. */
const NUMBERS: Readonly<Record<string, string>> = { PAGE: '\uE001', NUMPAGES: '\uE002' };
const REPEATED = 'repeated-row';
const KEPT = 'kept-with-next';

/** Marks what only the finished pages need, or know. */
export function markForPaper({ parts }: ReadWordFile): void {
  for (const { rootElement, body } of parts) for (const piece of [rootElement, body]) if (piece) mark(piece);
}

function mark(piece: Piece): void {
  // Without a value the mark means yes, which the control reads as none.
  if ('isHeader' in piece && piece.isHeader !== false) piece.className = REPEATED;
  if (piece.keepNext) piece.className = KEPT;
  if (piece.type === 'paragraph') markNumbers(piece.children ?? []);
  for (const child of piece.children ?? []) mark(child);
}

function markNumbers(runs: readonly Piece[]): void {
  let number: string | undefined;
  for (const run of runs) {
    run.children = run.children?.flatMap((piece) => {
      const { type, text = '', charType } = piece;
      if (charType === 'begin' || charType === 'end') number = undefined;
      if (type !== 'instruction') return number && type === 'text' ? [] : piece;
      number = NUMBERS[text.trim().split(/\s/)[0] ?? ''];
      if (!number) return piece;
      run.fieldRun = false;
      return { type: 'text', text: number };
    });
  }
}

export function layOnPaper(root: ParentNode): void {
  const sections = () => [...root.querySelectorAll<HTMLElement>('.docx-wrapper > section')];
  for (const section of sections()) breakUp(section);
  const pages = sections();
  pages.forEach((page, at) => {
    const texts = document.createTreeWalker(page, NodeFilter.SHOW_TEXT);
    while (texts.nextNode()) {
      const { currentNode: text } = texts;
      const said = text.nodeValue ?? '';
      if (!/[\uE001\uE002]/.test(said)) continue;
      text.nodeValue = said.replaceAll('\uE001', String(at + 1)).replaceAll('\uE002', String(pages.length));
    }
  });
}

/** What stays on one page: a paragraph, or a row of a table. */
interface Block {
  element: HTMLElement;
  top: number;
  bottom: number;
  /** Belongs on the page of the one before. */
  isBound: boolean;
  /** How high the rows are that its table repeats above it. */
  head: number;
}

function breakUp(section: HTMLElement): void {
  const articles = [...section.querySelectorAll<HTMLElement>(':scope > article')];
  const [first, last] = [articles[0], articles.at(-1)];
  const height = Number.parseFloat(getComputedStyle(section).minHeight);
  const whole = section.getBoundingClientRect();
  if (!first || !last || !(whole.height > height + 1)) return;
  const room =
    height - (first.getBoundingClientRect().top - whole.top) - (whole.bottom - last.getBoundingClientRect().bottom);
  const blocks = articles.flatMap((article) =>
    [...article.children].flatMap((child) => blocksIn(child as HTMLElement)),
  );
  let begin = 0;
  let top = blocks[0]?.top ?? 0;
  for (let at = 1; at < blocks.length; at += 1) {
    if ((blocks[at]?.bottom ?? 0) - top <= room) continue;
    let next = at;
    while (next > begin && blocks[next]?.isBound) next -= 1;
    const block = blocks[next];
    // What doesn't fit on any page makes its own longer.
    if (next === begin || !block) continue;
    beginPage(block.element);
    begin = next;
    top = block.top - block.head - Number.parseFloat(getComputedStyle(block.element).marginTop);
  }
}

function blocksIn(element: HTMLElement): Block[] {
  const place = (one: HTMLElement) => one.getBoundingClientRect();
  const isKept = element.previousElementSibling?.classList.contains(KEPT) ?? false;
  if (!(element instanceof HTMLTableElement)) {
    const { top, bottom } = place(element);
    // Nobody misses an empty line at the foot of a page.
    const isEmpty = !element.textContent?.trim() && !element.querySelector('img, svg');
    return [{ element, top, bottom: isEmpty ? top : bottom, isBound: isKept, head: 0 }];
  }
  const rows = [...element.rows];
  const heads = headsOf(element);
  const head = heads.reduce((sum, row) => sum + place(row).height, 0);
  // Cells that reach over several rows keep these together.
  let joined = 0;
  return rows.map((row, at) => {
    const isBound = at ? at < joined || at <= heads.length : isKept;
    joined = Math.max(joined, ...[...row.cells].map(({ rowSpan }) => at + rowSpan));
    const { top, bottom } = place(row);
    return { element: row, top, bottom, isBound, head: at ? head : 0 };
  });
}

const headsOf = (table: HTMLTableElement): HTMLTableRowElement[] =>
  takeWhile([...table.rows], (row) => row.classList.contains(REPEATED));

/** Takes this block, and all that follows it, to a new page. */
function beginPage(from: HTMLElement): void {
  const table = from instanceof HTMLTableRowElement ? from.closest('table') : null;
  const block = table ?? from;
  const article = block.parentElement;
  const section = article?.parentElement;
  if (!article || !section) return;
  const isWhole = !table || from === table.rows[0];
  const text = article.cloneNode() as HTMLElement;
  text.append(...(isWhole ? [] : [restOf(table, from)]), ...followersOf(block, isWhole));
  const page = section.cloneNode() as HTMLElement;
  const copies = (name: string) =>
    [...section.children].filter(({ localName }) => localName === name).map((one) => one.cloneNode(true));
  const rest = followersOf(article).filter(({ localName }) => localName !== 'footer');
  page.append(...copies('header'), text, ...rest, ...copies('footer'));
  section.after(page);
}

/** The element's later neighbours, with itself if asked for. */
function followersOf(element: Element, isMeant = false): Element[] {
  const all = [...(element.parentElement?.children ?? [])];
  return all.slice(all.indexOf(element) + (isMeant ? 0 : 1));
}

/** The rows from this one on, as a table with the same head. */
function restOf(table: HTMLTableElement, from: HTMLElement): HTMLTableElement {
  const rest = table.cloneNode() as HTMLTableElement;
  const heads = headsOf(table).map((row) => row.cloneNode(true) as HTMLElement);
  // Who works on the text finds each paragraph once.
  for (const row of heads) row.ariaHidden = 'true';
  const columns = [...table.children].filter(({ localName }) => localName === 'colgroup');
  rest.append(...columns.map((one) => one.cloneNode(true)), ...heads, ...followersOf(from, true));
  return rest;
}
