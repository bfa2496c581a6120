/**
 * The text of a template becomes a Word file with the same places to fill. A line is a paragraph, unless it begins so:
 *
 *   # 融资租赁合同                    the title
 *   ## 第一条 租赁物                  a heading
 *   >> 2026年3月1日                   to the right; ">< " stands before what is centred
 *   | 期次 | 租金 |                   the row of a table
 *   |---|----:|                      makes the row above the head that each page repeats; the dashes say how wide the
 *                                    columns are, the colon that one stands right
 *   | 合计 | < |                      "<" joins a cell with the one before it, "^" with the one above
 *   ===                              the next page
 *   header: {contractNo}             on top of every page, `footer:` below: 第[page]页 共[pages]页
 *
 * `**bold**` stands in any of them. What is filled in is described in scope.ts.
 */
import {
  AlignmentType,
  BorderStyle,
  Document,
  Footer,
  Header,
  HeadingLevel,
  type IParagraphOptions,
  Packer,
  PageBreak,
  PageNumber,
  Paragraph,
  Table,
  TableCell,
  TableRow,
  TextRun,
  VerticalAlign,
  VerticalMergeType,
  WidthType,
} from 'docx';

/** A finished text has no places to fill. */
export async function writeWord(text: string, { isFinished = false } = {}): Promise<Buffer> {
  const blocks: (Paragraph | Table)[] = [];
  const around: Record<string, Paragraph[]> = { header: [], footer: [] };
  let rows: string[][] = [];
  const endTable = () => {
    // Two tables without a paragraph between them would be one.
    if (rows.length) blocks.push(tableOf(rows), new Paragraph({ spacing: { line: 200 } }));
    rows = [];
  };
  for (const line of text.trim().split('\n')) {
    const [, place = '', content = ''] = /^(header|footer):\s*(.*)$/.exec(line) ?? [];
    if (line.startsWith('|')) rows.push(cellsOf(line));
    else if (place) around[place]?.push(marginal(content));
    else {
      endTable();
      blocks.push(paragraphOf(line.trim()));
    }
  }
  endTable();
  const mark = new Paragraph({
    alignment: AlignmentType.CENTER,
    children: [new TextRun({ text: '{#wordWaterMark}{wordWaterMark}{/}', color: 'BFBFBF' })],
  });
  const font = { ascii: 'Times New Roman', eastAsia: 'SimSun' };
  return Packer.toBuffer(
    new Document({
      styles: { default: { document: { run: { size: 24, font } } } },
      sections: [
        {
          headers: { default: new Header({ children: [...(around.header ?? []), ...(isFinished ? [] : [mark])] }) },
          footers: { default: new Footer({ children: around.footer ?? [] }) },
          children: blocks,
        },
      ],
    }),
  );
}

/** A tag may hold "|" itself. */
const cellsOf = (line: string): string[] =>
  line
    .slice(1)
    .replace(/\|\s*$/, '')
    .split(/\|(?![^{}]*\})/)
    .map((cell) => cell.trim());

const ALIGNED = [
  [/^>>\s*/, AlignmentType.RIGHT],
  [/^><\s*/, AlignmentType.CENTER],
] as const;

function paragraphOf(line: string): Paragraph {
  if (line === '===') return new Paragraph({ children: [new PageBreak()] });
  if (line.startsWith('# ')) {
    return new Paragraph({
      heading: HeadingLevel.TITLE,
      alignment: AlignmentType.CENTER,
      spacing: { after: 240 },
      children: runsOf(line.slice(2), { bold: true, size: 36, color: '000000' }),
    });
  }
  if (line.startsWith('## ')) {
    const children = runsOf(line.slice(3), { bold: true, size: 26, color: '000000' });
    return new Paragraph({
      heading: HeadingLevel.HEADING_1,
      keepNext: true,
      spacing: { before: 240, after: 120 },
      children,
    });
  }
  const [begin, alignment] = ALIGNED.find(([start]) => start.test(line)) ?? [];
  return new Paragraph({
    spacing: { line: 360, after: 60 },
    ...(alignment && { alignment }),
    children: runsOf(begin ? line.replace(begin, '') : line),
  });
}

type Look = Pick<Exclude<ConstructorParameters<typeof TextRun>[0], string>, 'bold' | 'size' | 'color'>;

const runsOf = (text: string, look: Look = {}): TextRun[] =>
  text
    .split(/\*\*(.+?)\*\*/)
    .flatMap((piece, at) => (piece ? new TextRun({ ...look, text: piece, ...(at % 2 && { bold: true }) }) : []));

/** Fields that Word counts by itself. */
const NUMBERS: Record<string, (typeof PageNumber)[keyof typeof PageNumber]> = {
  '[page]': PageNumber.CURRENT,
  '[pages]': PageNumber.TOTAL_PAGES,
};

const SMALL = { size: 18, color: '595959' };

/** The small line at the head or the foot of every page. */
function marginal(text: string): Paragraph {
  const pieces = text.split(/(\[pages?\])/);
  return new Paragraph({
    alignment: AlignmentType.CENTER,
    children: pieces.flatMap((piece) => {
      const number = NUMBERS[piece];
      return number ? new TextRun({ ...SMALL, children: [number] }) : runsOf(piece, SMALL);
    }),
  });
}

const SEPARATOR = /^:?-+:?$/;
/** The width of the text on a page, in twentieths of a point. */
const WIDTH = 9026;
const border = { style: BorderStyle.SINGLE, size: 4, color: '000000' };

function tableOf(lines: readonly string[][]): Table {
  const separator = lines.findIndex((cells) => cells.every((cell) => SEPARATOR.test(cell)));
  const rows = lines.filter((_, at) => at !== separator);
  const marks = lines[separator] ?? Array<string>(Math.max(...rows.map((cells) => cells.length))).fill('---');
  const dashes = marks.reduce((sum, { length }) => sum + length, 0);
  const columnWidths = marks.map(({ length }) => Math.floor((WIDTH * length) / dashes));
  return new Table({
    columnWidths,
    width: { size: WIDTH, type: WidthType.DXA },
    margins: { top: 40, bottom: 40, left: 100, right: 100 },
    borders: {
      top: border,
      bottom: border,
      left: border,
      right: border,
      insideHorizontal: border,
      insideVertical: border,
    },
    rows: rows.map((cells, at) => {
      const isHead = at < separator;
      return new TableRow({
        tableHeader: isHead,
        cantSplit: true,
        children: cells.flatMap((text, column) => {
          if (text === '<') return [];
          const joined = cells.slice(column + 1).findIndex((next) => next !== '<');
          const span = joined < 0 ? cells.length - column : joined + 1;
          const size = columnWidths.slice(column, column + span).reduce((sum, width) => sum + width, 0);
          const isBelow = text === '^';
          const isAbove = rows[at + 1]?.[column] === '^';
          return new TableCell({
            width: { size, type: WidthType.DXA },
            verticalAlign: VerticalAlign.CENTER,
            ...(span > 1 && { columnSpan: span }),
            ...(isBelow && { verticalMerge: VerticalMergeType.CONTINUE }),
            ...(isAbove && !isBelow && { verticalMerge: VerticalMergeType.RESTART }),
            ...(isHead && { shading: { fill: 'F2F2F2' } }),
            children: [cellOf(isBelow ? '' : text, isHead, marks[column])],
          });
        }),
      });
    }),
  });
}

function cellOf(text: string, isHead: boolean, mark = ''): Paragraph {
  const [begin, own] = ALIGNED.find(([start]) => start.test(text)) ?? [];
  const ofColumn: IParagraphOptions['alignment'] = mark.endsWith(':')
    ? mark.startsWith(':')
      ? AlignmentType.CENTER
      : AlignmentType.RIGHT
    : AlignmentType.LEFT;
  return new Paragraph({
    alignment: own ?? (isHead ? AlignmentType.CENTER : ofColumn),
    children: runsOf(begin ? text.replace(begin, '') : text, { size: 21, ...(isHead && { bold: true }) }),
  });
}
