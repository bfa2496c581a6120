/** PDF files from a description of their content. Library and font load with the first one. */
import type { TDocumentDefinitions } from 'pdfmake/interfaces';
import { trStr } from '@/core/utilsI18n';

export interface PdfOrder {
  /** Plain data. */
  description: TDocumentDefinitions;
  /** Address of the font. */
  font: string;
}

/** Makes a PDF file in a worker. The font "msyh" has every Chinese character; it has no bold or slanted form. */
export async function createPdf(description: TDocumentDefinitions): Promise<Blob> {
  const { default: font } = await import('../../node_modules/@embedpdf/fonts-sc/fonts/NotoSansHans-Regular.otf?url');
  const worker = new Worker(new URL('./pdf.worker.ts', import.meta.url), { type: 'module' });
  const order: PdfOrder = {
    description: { ...description, defaultStyle: { font: 'msyh', ...description.defaultStyle } },
    font: new URL(font, document.baseURI).href,
  };
  try {
    return await new Promise((resolve, reject) => {
      worker.onmessage = ({ data }: MessageEvent<Blob>) => resolve(data);
      worker.onerror = ({ message }) =>
        reject(
          new Error(
            trStr('导出失败，请重试', 'The export failed, please try again') + (message ? ` (${message})` : ''),
          ),
        );
      worker.postMessage(order);
    });
  } finally {
    worker.terminate();
  }
}
