/** Word files: written from a short text, filled with values, and read again for their paragraphs and tables. */
import { DOMParser, type Element } from '@xmldom/xmldom';
import {
  AlignmentType,
  Document,
  Header,
  HeadingLevel,
  type IParagraphOptions,
  Packer,
  Paragraph,
  Table,
  TableCell,
  TableRow,
  TextRun,
  WidthType,
} from 'docx';
import Docxtemplater from 'docxtemplater';
import PizZip from 'pizzip';

/**
 * A template's text becomes a Word file with the same places to fill: "# " begins the title, "## " a heading, "|" the row
 * of a table. `{custName}` stands for a value, `{#terms}{date}{/terms}` for every row of a list.
 */
export async function writeWord(text: string): Promise<Buffer> {
  const blocks: (Paragraph | Table)[] = [];
  let rows: string[][] = [];
  const endTable = () => {
    if (rows.length) blocks.push(tableOf(rows), new Paragraph(''));
    rows = [];
  };
  for (const line of text.trim().split('\n')) {
    if (line.startsWith('|')) {
      rows.push(
        line
          .slice(1)
          .replace(/\|\s*$/, '')
          .split('|'),
      );
      continue;
    }
    endTable();
    blocks.push(paragraphOf(line.trim()));
  }
  endTable();
  const mark = new Paragraph({
    alignment: AlignmentType.CENTER,
    children: [new TextRun({ text: '{#wordWaterMark}{.}{/wordWaterMark}', color: 'BFBFBF' })],
  });
  const font = { ascii: 'Times New Roman', eastAsia: 'SimSun' };
  return Packer.toBuffer(
    new Document({
      styles: { default: { document: { run: { size: 24, font } } } },
      sections: [{ headers: { default: new Header({ children: [mark] }) }, children: blocks }],
    }),
  );
}

const SPACED: Partial<IParagraphOptions> = { spacing: { line: 360 } };

function paragraphOf(line: string): Paragraph {
  if (line.startsWith('# ')) {
    return new Paragraph({
      heading: HeadingLevel.TITLE,
      alignment: AlignmentType.CENTER,
      spacing: { after: 240 },
      children: [new TextRun({ text: line.slice(2), bold: true, size: 36, color: '000000' })],
    });
  }
  if (line.startsWith('## ')) {
    const children = [new TextRun({ text: line.slice(3), bold: true, size: 26, color: '000000' })];
    return new Paragraph({ heading: HeadingLevel.HEADING_1, spacing: { before: 240, after: 120 }, children });
  }
  return new Paragraph({ ...SPACED, children: [new TextRun(line)] });
}

const tableOf = (rows: readonly string[][]) =>
  new Table({
    width: { size: 100, type: WidthType.PERCENTAGE },
    rows: rows.map((cells) => {
      const width = { size: Math.floor(100 / cells.length), type: WidthType.PERCENTAGE };
      return new TableRow({
        children: cells.map((text) => new TableCell({ width, children: [new Paragraph(text.trim())] })),
      });
    }),
  });

/** What stands where a value is missing, to be filled in by hand. */
const BLANK = '________';

/** `textFor` answers every name that the template uses; a list fills its part of the template once for each row. */
export function fillWord(template: Buffer, textFor: (name: string) => unknown): Buffer {
  const document = new Docxtemplater(new PizZip(template), {
    paragraphLoop: true,
    linebreaks: true,
    nullGetter: ({ module }: { module?: string }) => (module ? undefined : BLANK),
    parser: (tag) => ({
      get(scope: unknown) {
        const name = tag.trim();
        if (name === '.') return scope;
        const own = typeof scope === 'object' && scope !== null ? (scope as Record<string, unknown>)[name] : undefined;
        return own ?? textFor(name);
      },
    }),
  });
  document.render({});
  return document.toBuffer();
}

export interface Line {
  text: string;
  isBold: boolean;
  /** In points. */
  size: number;
  align: 'left' | 'center' | 'right' | 'justify';
}

export type Block = Line | { rows: Line[][] };

/** What a Word file says, in order. */
export function readWord(file: Buffer): Block[] {
  const xml = new PizZip(file).file('word/document.xml')?.asText();
  const body = xml && new DOMParser().parseFromString(xml, 'text/xml').getElementsByTagName('w:body')[0];
  if (!body) throw new Error('this is no Word file');
  return childrenOf(body).flatMap((element): Block[] => {
    if (element.nodeName === 'w:p') return [lineOf(element)];
    if (element.nodeName !== 'w:tbl') return [];
    const rows = childrenOf(element, 'w:tr').map((row) => childrenOf(row, 'w:tc').map(cellOf));
    return rows.length ? [{ rows }] : [];
  });
}

const childrenOf = (element: Element, name?: string): Element[] =>
  [...element.childNodes].filter((node): node is Element => node.nodeType === 1 && (!name || node.nodeName === name));

const within = (element: Element, name: string): Element | undefined => element.getElementsByTagName(name)[0];

function cellOf(cell: Element): Line {
  const lines = childrenOf(cell, 'w:p').map(lineOf);
  const first = lines[0] ?? { isBold: false, size: 12, align: 'left' as const };
  return { ...first, text: lines.map(({ text }) => text).join('\n') };
}

const ALIGNED: Record<string, Line['align']> = { center: 'center', right: 'right', end: 'right', both: 'justify' };

function lineOf(paragraph: Element): Line {
  const text = [...paragraph.getElementsByTagName('*')]
    .map(({ nodeName, textContent }) =>
      nodeName === 'w:t' ? textContent : nodeName === 'w:br' ? '\n' : nodeName === 'w:tab' ? '\t' : '',
    )
    .join('');
  const run = within(paragraph, 'w:r');
  return {
    text,
    isBold: Boolean(run && within(run, 'w:b')),
    size: Number((run && within(run, 'w:sz')?.getAttribute('w:val')) || 24) / 2,
    align: ALIGNED[within(paragraph, 'w:jc')?.getAttribute('w:val') ?? ''] ?? 'left',
  };
}
