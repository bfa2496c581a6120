/** Marks a screen or a sheet with a text that runs through it, so that a copy tells where it comes from. */
import type { Workbook, Worksheet } from '@/files/workbook';
import { settings } from './settings';

const SIZE = 500;

export interface Watermark {
  text?: string;
  color?: string;
  /** Degrees, clockwise. */
  rotate?: number;
  font?: string;
  width?: number;
  height?: number;
}

/** One tile with the text in its middle, as a data address. */
export function createImage({
  text = settings.watermarkText,
  color = 'rgba(223, 223, 223, 1)',
  rotate = 45,
  font = '36px 微软雅黑',
  width = SIZE,
  height = SIZE,
}: Watermark = {}): string {
  const canvas = document.createElement('canvas');
  Object.assign(canvas, { width, height });
  const pen = canvas.getContext('2d');
  if (!pen) return canvas.toDataURL();
  pen.translate(width / 2, height / 2);
  pen.rotate((rotate * Math.PI) / 180);
  Object.assign(pen, { font, fillStyle: color, textAlign: 'center', textBaseline: 'middle' });
  pen.fillText(text, 0, 0);
  return canvas.toDataURL('image/png');
}

interface Mounting {
  /** An element, or the id of one that may still have to be drawn. */
  idOrDom?: string | HTMLElement;
  img?: string;
  width?: number;
  height?: number;
}

/** Lays the image over an element; an element that doesn't come within ten seconds gets none. */
export async function mountDomWatermark({
  idOrDom = document.body,
  img = createImage(),
  width = SIZE,
  height = SIZE,
}: Mounting = {}): Promise<void> {
  const target = typeof idOrDom === 'string' ? await elementOf(idOrDom) : idOrDom;
  if (!target) return;
  if (getComputedStyle(target).position === 'static') target.style.position = 'relative';
  target.querySelector(':scope > [data-watermark]')?.remove();
  const layer = document.createElement('div');
  layer.dataset.watermark = '';
  Object.assign(layer.style, {
    position: 'absolute',
    inset: '0',
    zIndex: '1',
    opacity: '0.5',
    pointerEvents: 'none',
    background: `url(${img}) 0 0 / ${width}px ${height}px`,
  });
  target.append(layer);
}

async function elementOf(id: string): Promise<HTMLElement | null> {
  for (let tries = 1; tries < 10 && !document.getElementById(id); tries += 1) {
    await new Promise((passed) => setTimeout(passed, 1000));
  }
  return document.getElementById(id);
}

interface Sheet {
  workbook: Workbook;
  worksheet: Worksheet;
  /** What `createImage` gives. */
  base64Img: string;
  width?: number;
  height?: number;
}

export function addWatermarkToWorksheet({ workbook, worksheet, base64Img, width = SIZE, height = SIZE }: Sheet): void {
  const image = workbook.addImage({ base64: base64Img, extension: 'png' });
  worksheet.addImage(image, { tl: { col: 0, row: 0 }, ext: { width, height } });
}
