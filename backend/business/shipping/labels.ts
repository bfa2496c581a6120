/** The labels of one print, in a PDF file of their own. */
import { FILES } from '@backend/files/tables';
import { Scope } from '@backend/office/scope';
import { Picture, Records, type Values } from '@backend/office/values';
import type { Call } from '@backend/server/contract';
import { newId } from '@backend/store/store';
import type { Label } from '@/business/shipping/labels';

/** As the courier wants it. */
const LABELS = `
{#labels}
| **EMS** | 路由码：**{Routecode}** |
|---|------------|
| 寄件人 | {Sender} |
| 收件人 | **{Receiver}** |
| 公司 | {Company} |
| 备注 | {Comments} |
{%BarCode}
运单号：**{WaybillNO}**　打印时间：{PrintTime}
{/labels}
`;

/** In points, as wide as a label lets it be. */
const BAR_CODE = { width: 240, height: 60 };

/**
 * The image is drawn at three times the scale and then set to the 240 by 60 points of BAR_CODE,
 * which keeps the bars sharp in print.
 */
async function barCode(text: string): Promise<Picture> {
  const { toBuffer } = await import('bwip-js/node');
  const png = await toBuffer({
    bcid: 'code128',
    text,
    scale: 3,
    height: 12,
    paddingwidth: 4,
    backgroundcolor: 'FFFFFF',
  });
  return new Picture(png, BAR_CODE.width, BAR_CODE.height);
}

/**
 * Each label's BarCode text gives way to a picture before the template is filled, as {%BarCode}
 * stands for an image. The filled Word file is turned into a PDF, and its id is answered.
 */
export async function drawLabels(call: Call, labels: readonly Label[]): Promise<string> {
  const { store, files } = call.internals;
  const rows: Values[] = [];
  // One after the other, so the rows keep the order of the labels.
  for (const label of labels) rows.push({ ...label, BarCode: await barCode(label.BarCode) });
  const around = { records: new Records(call.store), lists: {}, asked: {}, computed: {} };
  const { writeWord } = await import('@backend/office/wordFiles');
  const { fillWord } = await import('@backend/office/filling');
  const { pdfFrom } = await import('@backend/office/formats');
  const word = fillWord(await writeWord(LABELS), new Scope({ values: { labels: rows } }, around));
  const id = newId();
  // The file is written before its record is put, so a failed conversion or write leaves no record
  // that points to nothing.
  await files.write(id, await pdfFrom(word));
  store.put(FILES, { id, content: { formData: { name: 'ems.pdf', typeName: 'pdf' } } }, call.user.id);
  return id;
}
