/** Draws the pages of a PDF file itself, since the browsers of phones don't. */
import type { PDFDocumentProxy } from 'pdfjs-dist';
import { GlobalWorkerOptions, getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs';
import worker from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?worker&url';
import { useEffect, useRef, useState } from 'react';
import { Reading } from './Reading';

// Bundled, since web servers may not know the file as a script by its own name.
GlobalWorkerOptions.workerSrc = worker;

/**
 * What the reader asks for when a file needs it: character tables of Chinese fonts, the standard fonts that files don't
 * carry, decoders of scanned pages.
 */
const resources = import.meta.glob<string>(
  [
    '/node_modules/pdfjs-dist/cmaps/*.bcmap',
    '/node_modules/pdfjs-dist/standard_fonts/*.{pfb,ttf}',
    '/node_modules/pdfjs-dist/wasm/*.wasm',
  ],
  { query: '?url&no-inline', import: 'default', eager: true, exhaustive: true },
);

class BinaryDataFactory {
  async fetch({ filename }: { filename: string }): Promise<Uint8Array> {
    const path = Object.keys(resources).find((one) => one.endsWith(`/${filename}`));
    if (!path) throw new Error(`there is no ${filename}`);
    const response = await fetch(resources[path] as string);
    return new Uint8Array(await response.arrayBuffer());
  }
}

interface Props {
  file: Blob;
  onError: () => void;
}

export default function PdfPages({ file, onError }: Props) {
  const [pdf, setPdf] = useState<{ document: PDFDocumentProxy; proportion: number }>();
  const fail = useRef(onError);

  useEffect(() => {
    const reading = file.arrayBuffer().then((data) => getDocument({ data, BinaryDataFactory }));
    reading
      .then(async ({ promise }) => {
        const document = await promise;
        const { width, height } = (await document.getPage(1)).getViewport({ scale: 1 });
        setPdf({ document, proportion: width / height });
      })
      .catch(() => fail.current());
    return () => void reading.then((task) => task.destroy());
  }, [file]);

  if (!pdf) return <Reading />;
  return Array.from({ length: pdf.document.numPages }, (_, index) => (
    <PdfPage key={index} document={pdf.document} number={index + 1} proportion={pdf.proportion} />
  ));
}

/** A page is drawn when it comes near the visible part, so that a long contract opens at once. */
function PdfPage({ document, number, proportion }: { document: PDFDocumentProxy; number: number; proportion: number }) {
  const canvas = useRef<HTMLCanvasElement>(null);

  useEffect(() => {
    const { current } = canvas;
    if (!current) return;
    const observer = new IntersectionObserver(
      ([entry]) => {
        if (!entry?.isIntersecting) return;
        observer.disconnect();
        void draw(document, number, current);
      },
      { rootMargin: '100% 0px' },
    );
    observer.observe(current);
    return () => observer.disconnect();
  }, [document, number]);

  return (
    <canvas
      ref={canvas}
      style={{
        display: 'block',
        width: '100%',
        maxWidth: 1000,
        aspectRatio: proportion,
        margin: '0 auto 12px',
        boxShadow: '0 1px 4px rgba(0, 0, 0, 0.25)',
      }}
    />
  );
}

async function draw(document: PDFDocumentProxy, number: number, canvas: HTMLCanvasElement): Promise<void> {
  try {
    const page = await document.getPage(number);
    const { width, height } = page.getViewport({ scale: 1 });
    canvas.style.aspectRatio = String(width / height);
    const viewport = page.getViewport({ scale: (canvas.clientWidth * devicePixelRatio) / width });
    canvas.width = viewport.width;
    canvas.height = viewport.height;
    await page.render({ canvas, viewport }).promise;
  } catch (error) {
    // Closing the preview ends what is being drawn.
    console.warn(`page ${number} was not drawn`, error);
  }
}
