/** Puts values and pictures into the places of a Word file. */
import { createHash } from 'node:crypto';
import { unprocessable } from '@backend/server/calls';
import Docxtemplater, { type DXT } from 'docxtemplater';
import PizZip from 'pizzip';
import type { Scope } from './scope';
import { Picture } from './values';

/** What stands where a value is missing, to be filled in by hand. */
const BLANK = '________';

export function fillWord(template: Buffer, scope: Scope): Buffer {
  // The template engine and the picture module share this one archive: pictures added while
  // rendering are thus part of the result.
  const zip = new PizZip(template);
  try {
    const document = new Docxtemplater(zip, {
      paragraphLoop: true,
      linebreaks: true,
      errorLogging: false,
      modules: [picturesIn(zip)],
      // Covers values that the engine itself finds missing; the parser below does the same for
      // those that the scope can't print.
      nullGetter: () => BLANK,
      parser: (tag) => ({
        // What isn't in the scope of a row is looked for above it by the scope itself.
        get(inner: Scope, { meta }) {
          // A loop tag needs the rows behind its name, any other tag a printable value. Without an
          // inner scope the outermost one answers.
          const current = inner ?? scope;
          return meta.part.module === 'loop' ? current.section(tag) : (current.print(tag) ?? BLANK);
        },
      }),
    });
    document.render(scope);
    return document.toBuffer();
  } catch (error) {
    throw unprocessable(`模板有误 / The template is wrong: ${reasonOf(error)}`);
  }
}

/** Of what a file says; beside that it holds the time at which it was made. */
export function digestOf(word: Buffer): string {
  const hash = createHash('sha256');
  // Only parts under `word/` count, with their names. Pictures are included, as they are stored in
  // `word/media`, so a different seal changes the digest as well.
  for (const file of new PizZip(word).file(/^word\//)) hash.update(file.name).update(file.asUint8Array());
  return hash.digest('hex');
}

/** Of several faults in a template, the first. */
function reasonOf(error: unknown): string {
  // The engine may collect several faults under `properties.errors`, each with properties of its
  // own, or throw a single one. Without an explanation the plain message remains.
  const { properties, message } = error as Error & { properties?: Fault };
  const fault = properties?.errors?.[0]?.properties ?? properties;
  return fault?.explanation ?? message;
}

interface Fault {
  explanation?: string;
  errors?: { properties?: Fault }[];
}

/**
 * Drawings are measured in English Metric Units, 12,700 to a point: a picture 119 points wide gets
 * 1,511,300.
 */
const POINT = 12_700;
const PICTURE = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships/image';

/** `{%seal}` stands for a picture. */
function picturesIn(zip: PizZip): DXT.Module {
  const name = 'pictures';
  // Counts across all parts of the file, so that pictures in a header and in the body never share
  // a name.
  let count = 0;
  return {
    name,
    // `%seal` becomes a placeholder of this module with the value `seal`. For other tags null
    // leaves the parsing to the engine.
    parse: (text) => (text.startsWith('%') ? { type: 'placeholder', value: text.slice(1), module: name } : null),
    render(part, { scopeManager, filePath }) {
      if (part.module !== name) return null;
      const picture: unknown = scopeManager.getValue(part.value, { part });
      // Anything but a picture, even the blank line for missing values, prints nothing here.
      if (!(picture instanceof Picture)) return { value: '', errors: [] };
      count += 1;
      const target = `media/filled${count}.png`;
      zip.file(`word/${target}`, picture.content);
      relate(zip, String(filePath), `filled${count}`, target);
      // The picture takes the place of a text within its run.
      return { value: `</w:t>${drawingOf(picture, count)}<w:t xml:space="preserve">`, errors: [] };
    },
  };
}

function relate(zip: PizZip, path: string, id: string, target: string): void {
  // Each part keeps its relations in a file beside it: those of `word/document.xml` are in
  // `word/_rels/document.xml.rels`.
  const place = path.replace(/([^/]+)$/, '_rels/$1.rels');
  const before =
    zip.file(place)?.asText() ??
    '<Relationships xmlns="http://schemas.openxmlformats.org/package/2006/relationships"></Relationships>';
  const relation = `<Relationship Id="${id}" Type="${PICTURE}" Target="${target}"/>`;
  // The list of relations may end with a closing tag or be a single self-closing element. The
  // latter is opened first, so that the new relation comes to stand inside it.
  zip.file(
    place,
    before.replace(/<\/Relationships>|\/>\s*$/, (end) => `${end === '/>' ? '>' : ''}${relation}</Relationships>`),
  );
  // A package must declare the content type of its parts. One entry serves all PNG files, so a
  // second picture adds none.
  const types = zip.file('[Content_Types].xml')?.asText() ?? '';
  if (/Extension="png"/i.test(types)) return;
  zip.file(
    '[Content_Types].xml',
    types.replace('</Types>', '<Default Extension="png" ContentType="image/png"/></Types>'),
  );
}

function drawingOf({ width, height }: Picture, number: number): string {
  // The units are whole numbers, hence the rounding. The same size is needed twice, for the space
  // in the line and for the picture itself.
  const size = `cx="${Math.round(width * POINT)}" cy="${Math.round(height * POINT)}"`;
  const [main, picture] = ['main', 'picture'].map((end) => `http://schemas.openxmlformats.org/drawingml/2006/${end}`);
  // Numbers start at 901, and the count keeps the pictures put in here distinct from each other.
  const name = `id="${900 + number}" name="picture ${number}"`;
  return (
    `<w:drawing><wp:inline xmlns:wp="http://schemas.openxmlformats.org/drawingml/2006/wordprocessingDrawing" distT="0" distB="0" distL="0" distR="0">` +
    `<wp:extent ${size}/><wp:docPr ${name}/><a:graphic xmlns:a="${main}"><a:graphicData uri="${picture}">` +
    `<pic:pic xmlns:pic="${picture}"><pic:nvPicPr><pic:cNvPr ${name}/><pic:cNvPicPr/></pic:nvPicPr>` +
    `<pic:blipFill><a:blip xmlns:r="http://schemas.openxmlformats.org/officeDocument/2006/relationships" r:embed="filled${number}"/><a:stretch><a:fillRect/></a:stretch></pic:blipFill>` +
    `<pic:spPr><a:xfrm><a:off x="0" y="0"/><a:ext ${size}/></a:xfrm><a:prstGeom prst="rect"><a:avLst/></a:prstGeom></pic:spPr>` +
    `</pic:pic></a:graphicData></a:graphic></wp:inline></w:drawing>`
  );
}
