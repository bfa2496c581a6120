/** Workbooks and Word files are archives: a small one can hold more than the memory, and opening one takes long. */
import { inflateRawSync } from 'node:zlib';
import { unprocessable } from '@backend/server/calls';
import PizZip from 'pizzip';

const MB = 1024 * 1024;
/** Some 20,000 rows of a workbook. */
const LARGEST = 20 * MB;

/** Refuses an archive that holds too much, whatever it says of its size. What is no archive is left to its reader. */
export function demandSmall(content: Buffer): void {
  let room = LARGEST;
  for (const packed of packedFilesIn(content)) {
    room -= sizeOf(packed, room);
    if (room < 0) throw unprocessable(TOO_LARGE);
  }
}

const TOO_LARGE = '文件内容过多，请分成几个文件 / The file holds too much: please divide it into several';

/** Unpacks no more than needed to know that there is no room for it. */
function sizeOf(packed: Uint8Array, room: number): number {
  try {
    return inflateRawSync(packed, { maxOutputLength: room + 1 }).length;
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'ERR_BUFFER_TOO_LARGE' ? room + 1 : packed.length;
  }
}

interface ArchivedFile {
  _data: { getCompressedContent?: () => Uint8Array };
}

function packedFilesIn(content: Buffer): Uint8Array[] {
  try {
    const files = Object.values(new PizZip(content).files) as unknown as ArchivedFile[];
    return files.flatMap(({ _data }) => _data?.getCompressedContent?.() ?? []);
  } catch {
    return [];
  }
}
