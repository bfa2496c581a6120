/** PDF files from a description of their content. Library and font load with the first one. */
import type { TDocumentDefinitions } from 'pdfmake/interfaces';

/** Makes a PDF file. The font "msyh" has every Chinese character; it has no bold or slanted form. */
export async function createPdf(description: TDocumentDefinitions): Promise<Blob> {
  const [{ default: pdfmake }, { default: font }] = await Promise.all([
    import('pdfmake/build/pdfmake'),
    import('../../node_modules/@embedpdf/fonts-sc/fonts/NotoSansHans-Regular.otf?url'),
  ]);
  const address = new URL(font, document.baseURI).href;
  pdfmake.addFonts({ msyh: { normal: address, bold: address, italics: address, bolditalics: address } });
  return pdfmake.createPdf({ ...description, defaultStyle: { font: 'msyh', ...description.defaultStyle } }).getBlob();
}
