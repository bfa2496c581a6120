/** Makes a PDF file beside the page, which stays usable meanwhile. */
import pdfmake from 'pdfmake/build/pdfmake';
import type { PdfOrder } from './pdf';

// The page hears of an error, but not of a promise that fails.
self.onmessage = ({ data }: MessageEvent<PdfOrder>) => void make(data).catch(reportError);

async function make({ description, font }: PdfOrder): Promise<void> {
  pdfmake.addFonts({ msyh: { normal: font, bold: font, italics: font, bolditalics: font } });
  self.postMessage(await pdfmake.createPdf(description).getBlob());
}
