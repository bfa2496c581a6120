/** Turns the content of a Word file into the other forms in which documents are asked for. */
import { existsSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import exceljs from 'exceljs';
import { once } from 'lodash-es';
// The one for browsers reads no files of its own, so that the built back end needs no packages beside it.
import pdfmake from 'pdfmake/build/pdfmake';
import type { Content, TDocumentDefinitions } from 'pdfmake/interfaces';
import PizZip from 'pizzip';
import { type Line, readWord } from './wordFiles';

/** Beside the built back end, or among the packages while developing. */
const FONT = ['./msyh.otf', '../../node_modules/@embedpdf/fonts-sc/fonts/NotoSansHans-Regular.otf']
  .map((path) => fileURLToPath(new URL(path, import.meta.url)))
  .find(existsSync);

const loadFont = once(() => {
  if (!FONT) throw new Error('the font of PDF files is missing');
  pdfmake.addVirtualFileSystem({ 'msyh.otf': readFileSync(FONT).toString('base64') });
  pdfmake.addFonts({ msyh: { normal: 'msyh.otf', bold: 'msyh.otf', italics: 'msyh.otf', bolditalics: 'msyh.otf' } });
});

export async function pdfFrom(word: Buffer, watermark?: string): Promise<Buffer> {
  loadFont();
  const description: TDocumentDefinitions = {
    content: readWord(word).map(contentOf),
    defaultStyle: { font: 'msyh', fontSize: 11, lineHeight: 1.3 },
    ...(watermark && { watermark: { text: watermark, opacity: 0.1 } }),
  };
  return pdfmake.createPdf(description).getBuffer();
}

const contentOf = (block: ReturnType<typeof readWord>[number]): Content => {
  if (!('rows' in block)) return textOf(block);
  const columns = Math.max(...block.rows.map((row) => row.length));
  const full = (row: readonly Line[]) => [...row.map(textOf), ...Array<string>(columns - row.length).fill('')];
  return { table: { widths: Array(columns).fill('*'), body: block.rows.map(full) }, margin: [0, 4, 0, 8] };
};

const textOf = ({ text, size, align }: Line) => ({ text: text || ' ', fontSize: size, alignment: align });

export async function workbookFrom(word: Buffer, title: string): Promise<Buffer> {
  const workbook = new exceljs.Workbook();
  const sheet = workbook.addWorksheet(title.replace(/[\\/?*[\]:]/g, ' ').slice(0, 31) || 'Sheet1');
  for (const block of readWord(word)) {
    const rows = 'rows' in block ? block.rows : [[block]];
    for (const row of rows) {
      const added = sheet.addRow(row.map(({ text }) => numberIn(text)));
      added.font = { bold: row.every(({ isBold }) => isBold), size: Math.max(...row.map(({ size }) => size), 11) };
    }
  }
  for (const column of sheet.columns) column.width = 22;
  return Buffer.from(await workbook.xlsx.writeBuffer());
}

/** "8,000,000.00" can be reckoned with; the number of a contract or a telephone stays text. */
const numberIn = (text: string): string | number =>
  /^-?\d{1,3}(,\d{3})*\.\d\d$/.test(text) ? Number(text.replaceAll(',', '')) : text;

export function zipOf(files: readonly { name: string; content: Buffer }[]): Buffer {
  const zip = new PizZip();
  for (const { name, content } of files) zip.file(freeName(zip, name.replaceAll(/[\\/]/g, '_')), content);
  return zip.generate({ type: 'nodebuffer', compression: 'DEFLATE' });
}

function freeName(zip: PizZip, name: string): string {
  const [, stem = name, extension = ''] = /^(.*)(\.\w+)$/.exec(name) ?? [];
  let free = name;
  for (let number = 2; zip.file(free); number++) free = `${stem} (${number})${extension}`;
  return free;
}
