/** Turns the content of a Word file into the other forms in which documents are asked for. */
import { existsSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import exceljs from 'exceljs';
import { mapValues, once } from 'lodash-es';
// The one for browsers reads no files of its own, so that the built back end needs no packages beside it.
import pdfmake from 'pdfmake/build/pdfmake';
import type { Content, Margins, TableCell, TDocumentDefinitions } from 'pdfmake/interfaces';
import PizZip from 'pizzip';
import { addSheet } from '@/files/workbookCells';
import { type Paragraph, type Run, readWord, type Table, textOf } from './wordContent';

/** Beside the built back end, or among the packages while developing. */
const fontAt = (own: string, weight: string): string => {
  // Paths are resolved from this module, not from the working directory. The font beside the
  // module wins over the one among the packages.
  const found = [`./${own}`, `../../node_modules/@embedpdf/fonts-sc/fonts/NotoSansHans-${weight}.otf`]
    .map((path) => fileURLToPath(new URL(path, import.meta.url)))
    .find(existsSync);
  if (found) return found;
  throw new Error('the font of PDF files is missing');
};

/**
 * The fonts are read when the first PDF file is asked for, and then kept for all later ones.
 */
const loadFonts = once(() => {
  const fonts = { 'msyh.otf': fontAt('msyh.otf', 'Regular'), 'msyhbd.otf': fontAt('msyhbd.otf', 'Bold') };
  pdfmake.addVirtualFileSystem(mapValues(fonts, (path) => readFileSync(path).toString('base64')));
  // Relies on the order of the keys above: regular first, bold second. Italics have no font of
  // their own and are printed upright.
  const [normal, bold] = Object.keys(fonts);
  pdfmake.addFonts({ msyh: { normal, bold, italics: normal, bolditalics: bold } });
});

export async function pdfFrom(word: Buffer, watermark?: string): Promise<Buffer> {
  loadFonts();
  const { blocks, header, footer } = readWord(word);
  // Returns a function, because the number of the page and the count of all pages are known only
  // once the pages are laid out.
  const onEveryPage = (paragraphs: readonly Paragraph[], top: number) => (page: number, pages: number) => ({
    stack: paragraphs.map((paragraph) => contentOf(paragraph, { page, pages })),
    margin: [MARGIN, top, MARGIN, 0] as Margins,
  });
  const description: TDocumentDefinitions = {
    pageSize: 'A4',
    pageMargins: MARGIN,
    header: onEveryPage(header, MARGIN / 2),
    footer: onEveryPage(footer, MARGIN / 3),
    content: blocks.map((block) => ('rows' in block ? tableOf(block) : contentOf(block))),
    defaultStyle: { font: 'msyh' },
    // A heading with nothing after it on its page moves to the next one, so that it isn't parted
    // from its text.
    pageBreakBefore: ({ headlineLevel }, { getFollowingNodesOnPage }) =>
      Boolean(headlineLevel) && !getFollowingNodesOnPage().length,
    ...(watermark && { watermark: { text: watermark, opacity: 0.1 } }),
  };
  return pdfmake.createPdf(description).getBuffer();
}

/** In points, as in the Word files that templates become. */
const MARGIN = 72;

function contentOf(
  { runs, align, before, after, line, isHeading, isNewPage }: Paragraph,
  numbers?: { page: number; pages: number },
): Content {
  const margin: Margins = [0, before, 0, after];
  // An empty paragraph has no first run. It prints a space further down, which keeps the height of
  // its line.
  const [first] = runs;
  // A paragraph with a picture takes its own way out of this method, since the PDF library treats
  // an image as a block and not as part of a text.
  const picture = runs.find((run) => run.picture)?.picture;
  if (picture) {
    const image = { image: picture.content, width: picture.width, height: picture.height };
    const text = runs.filter((run) => run.text);
    // Pictures don't stand among words here, so the words come above.
    return {
      stack: [...(text.length ? [{ text: text.map((run) => textIn(run)) }] : []), image],
      alignment: align,
      margin,
    };
  }
  return {
    text: first ? runs.map((run) => textIn(run, numbers)) : ' ',
    alignment: align,
    margin,
    lineHeight: line,
    ...(isHeading && { headlineLevel: 1 }),
    ...(isNewPage && { pageBreak: 'after' }),
  };
}

/**
 * `number` names which of the two page numbers a run stands for. The body is drawn without them,
 * so such a run is empty there. Tabs become four spaces.
 */
const textIn = ({ text, number, isBold, size, color }: Run, numbers?: { page: number; pages: number }) => ({
  text: number ? String(numbers?.[number] ?? '') : text.replaceAll('\t', '    '),
  bold: isBold,
  fontSize: size,
  color,
});

function tableOf({ widths, headRows, rows }: Table): Content {
  const total = widths.reduce((sum, width) => sum + width, 0);
  // The longest row decides how many columns there are.
  const columns = Math.max(...rows.map((row) => row.length));
  const body = rows.map((row) =>
    Array.from({ length: columns }, (_, at): TableCell => {
      // Every row must have the same number of cells for the PDF library, those covered by a span
      // included. Places without a cell are filled with an empty text.
      const cell = row[at];
      if (!cell) return '';
      const { paragraphs, columns: colSpan, rows: rowSpan, isShaded } = cell;
      const stack = paragraphs.map((paragraph) => contentOf(paragraph));
      return { stack, colSpan, rowSpan, verticalAlignment: 'middle', ...(isShaded && { fillColor: '#f2f2f2' }) };
    }),
  );
  // Widths count only if there is one for each column and their sum isn't zero: 3000 and 1000
  // become 75% and 25%. Otherwise all columns share the space equally.
  const isKnown = widths.length === columns && total > 0;
  return {
    table: {
      // What the lines and the space around the texts take isn't there for the columns.
      widths: isKnown ? widths.map((width) => `${(100 * width) / total}%`) : Array(columns).fill('*'),
      headerRows: headRows,
      dontBreakRows: true,
      body,
    },
    layout: { hLineWidth: () => 0.5, vLineWidth: () => 0.5, paddingTop: () => 3, paddingBottom: () => 3 },
  };
}

export async function workbookFrom(word: Buffer, title: string): Promise<Buffer> {
  const workbook = new exceljs.Workbook();
  const sheet = addSheet(workbook, title);
  for (const block of readWord(word).blocks) {
    // A paragraph outside of tables is treated as a row with a single cell, so one loop handles
    // both.
    const rows = 'rows' in block ? block.rows : [[{ paragraphs: [block] }]];
    for (const row of rows) {
      // A missing cell keeps its place as an empty one; without it the cells to its right would
      // slip into the wrong columns.
      const cells = row.map((cell) => cell?.paragraphs ?? []);
      const runs = cells.flatMap((paragraphs) => paragraphs.flatMap((paragraph) => paragraph.runs));
      // Several paragraphs of a cell become lines of one text. Only a cell that consists of an
      // amount alone turns into a number.
      const added = sheet.addRow(cells.map((paragraphs) => numberIn(paragraphs.map(textOf).join('\n'))));
      // The font is set for the whole row: bold only if no run is plain, and as large as its
      // largest run, but at least 11.
      added.font = { bold: runs.every(({ isBold }) => isBold), size: Math.max(...runs.map(({ size }) => size), 11) };
    }
  }
  // Comes after the rows, so that the columns they brought in are included.
  for (const column of sheet.columns) column.width = 22;
  return Buffer.from(await workbook.xlsx.writeBuffer());
}

/** "8,000,000.00" can be reckoned with; the number of a contract or a telephone stays text. */
const numberIn = (text: string): string | number =>
  /^-?\d{1,3}(,\d{3})*\.\d\d$/.test(text) ? Number(text.replaceAll(',', '')) : text;

export function zipOf(files: readonly { name: string; content: Buffer }[]): Buffer {
  const zip = new PizZip();
  // A slash in a name would make a folder in the archive, so "A/B.docx" is stored as "A_B.docx".
  for (const { name, content } of files) zip.file(freeName(zip, name.replaceAll(/[\\/]/g, '_')), content);
  return zip.generate({ type: 'nodebuffer', compression: 'DEFLATE' });
}

function freeName(zip: PizZip, name: string): string {
  // Splits "rent.docx" into "rent" and ".docx". A name without an extension is a stem as a whole.
  const [, stem = name, extension = ''] = /^(.*)(\.\w+)$/.exec(name) ?? [];
  let free = name;
  // Adding a file under a name in use would replace the first. The second "rent.docx" therefore
  // becomes "rent (2).docx", the third "rent (3).docx".
  for (let number = 2; zip.file(free); number++) free = `${stem} (${number})${extension}`;
  return free;
}
