/** Reads a Word file for what is made of it: paragraphs and tables in order, what stands on every page, pictures. */
import { DOMParser, type Element } from '@xmldom/xmldom';
import PizZip from 'pizzip';

export interface Run {
  text: string;
  isBold: boolean;
  /** In points. */
  size: number;
  /**
   * With a leading "#". Left out unless the file gives six hex digits, so "auto" sets none.
   */
  color?: string;
  /**
   * The content is a data URL; width and height are in points.
   */
  picture?: { content: string; width: number; height: number };
  /** Stands for a number that only the finished pages know. */
  number?: 'page' | 'pages';
}

export interface Paragraph {
  runs: Run[];
  align: 'left' | 'center' | 'right' | 'justify';
  /** In points. */
  before: number;
  after: number;
  /** Times the height of the letters. */
  line: number;
  /** Doesn't stay behind at the foot of a page. */
  isHeading: boolean;
  /**
   * True if a page break stands anywhere in the paragraph, whose text doesn't show it.
   */
  isNewPage: boolean;
}

/**
 * Columns and rows count how far the cell reaches; 1 and 1 is a plain cell.
 */
export interface Cell {
  paragraphs: Paragraph[];
  columns: number;
  rows: number;
  isShaded: boolean;
}

/** In place of a cell that another one covers stands nothing. */
export interface Table {
  /**
   * In twentieths of a point, as the file has them, unlike the other measures here; empty if the
   * table has no grid.
   */
  widths: number[];
  headRows: number;
  /**
   * Each row has a place for every column its cells span, so an index in it is a column of the
   * grid.
   */
  rows: (Cell | undefined)[][];
}

export type Block = Paragraph | Table;

interface WordContent {
  blocks: Block[];
  header: Paragraph[];
  footer: Paragraph[];
}

/**
 * Throws if the archive has no document with a body. Headers and footers are taken from every part
 * of that kind, such as header1 and header2, and their paragraphs without content are dropped;
 * empty paragraphs of the body stay.
 */
export function readWord(file: Buffer): WordContent {
  const zip = new PizZip(file);
  const document = new Part(zip, 'document');
  const body = document.root?.getElementsByTagName('w:body')[0];
  if (!body) throw new Error('this is no Word file');
  const around = (kind: string) =>
    zip
      .file(new RegExp(`^word/${kind}\\d*\\.xml$`))
      .flatMap(({ name }) => new Part(zip, name.slice('word/'.length, -'.xml'.length)).paragraphs())
      .filter(({ runs }) => runs.length);
  return { blocks: document.blocks(body), header: around('header'), footer: around('footer') };
}

/** What a paragraph says. */
export const textOf = ({ runs }: Paragraph): string => runs.map(({ text }) => text).join('');

const TWENTIETHS = 20;
const LINE = 240;
/**
 * Pictures are measured in units of which 914,400 make an inch, thus 12,700 a point.
 */
const POINT = 12_700;
/**
 * Whatever isn't listed, such as "start", falls back to left.
 */
const ALIGNED: Record<string, Paragraph['align']> = { center: 'center', right: 'right', end: 'right', both: 'justify' };
const NUMBERS: Record<string, Run['number']> = { PAGE: 'page', NUMPAGES: 'pages' };

/**
 * One XML file of the archive. It keeps its name because ids of pictures hold only within the
 * relations of the same part: those of header1 are in word/_rels/header1.xml.rels.
 */
class Part {
  readonly root: Element | null | undefined;
  readonly #zip: PizZip;
  readonly #name: string;

  constructor(zip: PizZip, name: string) {
    this.#zip = zip;
    this.#name = name;
    this.root = parsed(zip, `word/${name}.xml`);
  }

  paragraphs(): Paragraph[] {
    return this.root ? childrenOf(this.root, 'w:p').map((paragraph) => this.#paragraph(paragraph)) : [];
  }

  blocks(parent: Element): Block[] {
    return childrenOf(parent).flatMap((element): Block[] => {
      if (element.nodeName === 'w:p') return [this.#paragraph(element)];
      return element.nodeName === 'w:tbl' ? [this.#table(element)] : [];
    });
  }

  /**
   * Walks the runs while remembering whether a field is open and which number it stands for. With
   * the runs begin, "PAGE", separator, "3" and end, the noted "3" is skipped and the end yields
   * one run with number "page". Fields of other kinds have no number, so their noted result stays
   * as text.
   */
  #paragraph(paragraph: Element): Paragraph {
    const settings = childrenOf(paragraph, 'w:pPr')[0];
    const spacing = settings && childrenOf(settings, 'w:spacing')[0];
    const points = (name: string) => Number(spacing?.getAttribute(name) ?? 0) / TWENTIETHS;
    const runs: Run[] = [];
    let number: Run['number'];
    let isField = false;
    // Searches at any depth, since runs within a hyperlink are no direct children of the
    // paragraph.
    for (const run of [...paragraph.getElementsByTagName('w:r')]) {
      const kinds = [...run.getElementsByTagName('w:fldChar')].map((mark) => mark.getAttribute('w:fldCharType'));
      if (kinds.includes('begin')) [isField, number] = [true, undefined];
      // Only the first word counts: "PAGE \* MERGEFORMAT" gives "page". Runs without an
      // instruction leave the number as it is.
      number = NUMBERS[within(run, 'w:instrText')?.textContent?.trim().split(/\s/)[0] ?? ''] ?? number;
      const isEnd = kinds.includes('end');
      // Whatever Word noted as the field's result comes from other pages than ours.
      if (isEnd && number) runs.push({ ...this.#run(run), text: '', number });
      else if (!isField || !number) runs.push(this.#run(run));
      if (isEnd) [isField, number] = [false, undefined];
    }
    return {
      runs: runs.filter((run) => run.text || run.picture || run.number),
      align: ALIGNED[(settings && setting(settings, 'w:jc')) ?? ''] ?? 'left',
      before: points('w:before'),
      after: points('w:after'),
      line: Number(spacing?.getAttribute('w:line') || LINE) / LINE,
      isHeading: Boolean(settings && childrenOf(settings, 'w:keepNext')[0]),
      isNewPage: [...paragraph.getElementsByTagName('w:br')].some((one) => one.getAttribute('w:type') === 'page'),
    };
  }

  #run(run: Element): Run {
    const look = childrenOf(run, 'w:rPr')[0];
    // The mere presence of the mark means bold; only "0" or "false" switch it off.
    const bold = look && childrenOf(look, 'w:b')[0];
    const color = look && setting(look, 'w:color');
    // The instruction of a field is neither text, tab nor break and so adds nothing. A page break
    // adds nothing either, as the paragraph notes it.
    const text = childrenOf(run).map((node) => {
      if (node.nodeName === 'w:br') return node.getAttribute('w:type') === 'page' ? '' : '\n';
      return node.nodeName === 'w:tab' ? '\t' : node.nodeName === 'w:t' ? node.textContent : '';
    });
    return {
      text: text.join(''),
      isBold: Boolean(bold && !/^(0|false)$/.test(bold.getAttribute('w:val') ?? '')),
      size: Number((look && setting(look, 'w:sz')) || 24) / 2,
      ...(color && /^[\dA-F]{6}$/i.test(color) && { color: `#${color}` }),
      ...this.#pictureIn(run),
    };
  }

  /**
   * Goes from the id in the run to the relation, from there to the path and the bytes. If one of
   * these or the extent is lacking, the run simply has no picture.
   */
  #pictureIn(run: Element): Pick<Run, 'picture'> {
    const id = within(run, 'a:blip')?.getAttribute('r:embed');
    const extent = within(run, 'wp:extent');
    const relations = id && parsed(this.#zip, `word/_rels/${this.#name}.xml.rels`);
    if (!relations || !extent) return {};
    const relation = [...relations.getElementsByTagName('Relationship')].find((one) => one.getAttribute('Id') === id);
    // A target is relative to word/, so "media/image1.png" is word/media/image1.png; one with a
    // leading slash counts from the root of the archive.
    const path = relation?.getAttribute('Target') ?? '';
    const content = this.#zip.file(path.startsWith('/') ? path.slice(1) : `word/${path}`)?.asNodeBuffer();
    if (!content) return {};
    const [width = 0, height = 0] = ['cx', 'cy'].map((name) => Number(extent.getAttribute(name)) / POINT);
    const type = /\.jpe?g$/i.test(path) ? 'jpeg' : 'png';
    return { picture: { content: `data:image/${type};base64,${content.toString('base64')}`, width, height } };
  }

  #table(table: Element): Table {
    const lines = childrenOf(table, 'w:tr');
    const rows: Table['rows'] = [];
    /** The cells that go on into the next row, by their column. */
    const open = new Map<number, Cell>();
    for (const line of lines) {
      const row: Table['rows'][number] = [];
      for (const element of childrenOf(line, 'w:tc')) {
        // The length is the column of the grid, because wide cells fill up the row with undefined
        // behind them.
        const at = row.length;
        const settings = childrenOf(element, 'w:tcPr')[0];
        const merged = settings && childrenOf(settings, 'w:vMerge')[0];
        const columns = Number((settings && setting(settings, 'w:gridSpan')) || 1);
        // A merged cell without "restart" continues the one open in its column. If none is open
        // there, it counts as a cell of its own and opens a merge itself.
        const above = merged && merged.getAttribute('w:val') !== 'restart' ? open.get(at) : undefined;
        const cell: Cell = {
          paragraphs: childrenOf(element, 'w:p').map((paragraph) => this.#paragraph(paragraph)),
          columns,
          rows: 1,
          isShaded: Boolean(settings && childrenOf(settings, 'w:shd')[0]),
        };
        // Three cells merged downwards thus become one with rows 3, and undefined in the two rows
        // below. A plain cell closes its column, so that a later continuation can't reach past it.
        if (above) above.rows += 1;
        else if (merged) open.set(at, cell);
        else open.delete(at);
        // A cell over three columns is followed by two undefined; a continued one leaves only
        // undefined.
        row.push(above ? undefined : cell, ...Array<undefined>(columns - 1).fill(undefined));
      }
      rows.push(row);
    }
    const grid = childrenOf(table, 'w:tblGrid')[0];
    const isHead = (line: Element) => Boolean(within(line, 'w:tblHeader'));
    // The first row not marked as a head ends the head. If all are marked, the result is -1, which
    // becomes 0 head rows below.
    const body = lines.findIndex((line) => !isHead(line));
    return {
      widths: grid ? childrenOf(grid, 'w:gridCol').map((column) => Number(column.getAttribute('w:w'))) : [],
      headRows: Math.max(body, 0),
      rows,
    };
  }
}

function parsed(zip: PizZip, path: string): Element | null | undefined {
  const xml = zip.file(path)?.asText();
  return xml ? new DOMParser().parseFromString(xml, 'text/xml').documentElement : undefined;
}

/**
 * Direct children only, without text nodes. A search at any depth would mix the rows and cells of
 * a table within a cell into the outer one.
 */
const childrenOf = (element: Element, name?: string): Element[] =>
  [...element.childNodes].filter((node): node is Element => node.nodeType === 1 && (!name || node.nodeName === name));

const within = (element: Element, name: string): Element | undefined => element.getElementsByTagName(name)[0];

/**
 * Undefined if there is no such element, but null if it has no value; callers treat both as not
 * set.
 */
const setting = (element: Element, name: string): string | null | undefined =>
  childrenOf(element, name)[0]?.getAttribute('w:val');
