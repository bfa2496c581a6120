/** What the lists of shipments do with their rows. */
import { groupBy } from 'lodash-es';
import type { FormValues } from '@/core/documents';
import { ask, message } from '@/core/notices';
import { strictRequest } from '@/core/request';
import { settings } from '@/core/settings';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { download } from '@/files/service';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import { guarded, say } from '@/lists/guardedActions';
import { choose } from './choosing';
import { labelOf } from './labels';
import { type Content, SEND_STATE, type Shipment } from './records';
import { getCounrierNumber, readShipment } from './shippingService';

/**
 * The uniqueId wins where a row has both; id steps in when it is null or undefined.
 */
const idOf = ({ uniqueId, id }: ListRow) => String(uniqueId ?? id);
/**
 * Stored documents carry their fields under content.formData; a flat row serves as its own fields.
 */
const fieldsOf = (row: ListRow): Shipment => row.content?.formData ?? row;

/** Chosen papers become shipments, one for each customer. */
export const sendChosen = (content: Content) => async (list: QueryListHandle) => {
  const chosen = await choose(content);
  if (!chosen) return;
  // Bills go to whoever gets them, which needn't be the customer of the contract.
  const byCustomer = groupBy(chosen, ({ row }) => String(row.customerId || row.custId));
  // Three papers for one customer and one for another become two shipments, each with the
  // customer's key and one list of entries under the field named by content.
  const shipments = Object.entries(byCustomer).map(([custId, ofOne]) => ({
    custId,
    [content]: ofOne.map(({ entry }) => entry),
  }));
  // All shipments go in one request, so that a paper which is already on its way makes the server
  // refuse the whole lot rather than leave half of it stored.
  await strictRequest('/api/contract/shipping/shipments', { method: 'POST', body: shipments });
  message.success(trStr(`已生成${shipments.length}张寄送单`, `Shipments made: ${shipments.length}`));
  await list.onQuery();
};

export const orderCourier = guarded({
  none: ['请先勾选寄送单', 'Please tick some shipments first'],
  async call(rows) {
    // One after another, ending at the first that isn't ordered. With three ticked and the second
    // incomplete, the first is ordered and the third isn't tried. The same ticks can be sent
    // again, since the server keeps the number it already has.
    for (const row of rows) if (!(await getCounrierNumber({ uniqueId: idOf(row) }))) return false;
    return undefined;
  },
  done: ['获取快递单号成功', 'The courier is ordered'],
  leavesTicks: true,
});

const NO_NUMBER = [
  '勾选的寄送信息存在无快递单号的数据,请先获取快递单号',
  'Some of these have no tracking number, please order the courier first',
] as const;

/** One file with the labels of all that are ticked. */
export const print = guarded({
  none: ['未勾选寄送信息,请勾选后再点击打印', 'Please tick what is to be printed'],
  async call(rows) {
    const shipments: Shipment[] = [];
    // Read anew by id instead of being taken from the list's rows, so the labels carry what is
    // stored now. Labels come in the order of the rows.
    for (const row of rows) shipments.push(await readShipment(idOf(row)));
    // A single shipment without a number stops the whole file, before any label is built.
    if (shipments.some(({ trackingNumber }) => !trackingNumber)) return say(NO_NUMBER);
    const test = shipments.map((shipment) => labelOf(shipment));
    const answer = await dispatch({ type: 'data/Text', backInfo: { test } });
    // The file named in the answer is fetched; if the answer names none, the one from the settings
    // is taken.
    await download({ id: answer?.data?.id || settings.waybillLabelFileId, filename: 'ems.pdf' });
    return undefined;
  },
  done: ['生成面单成功', 'The labels are made'],
});

/** Takes them off the list of printed labels; the shipments stay. */
export const takeOff = guarded({
  none: ['请至少选择一条数据删除', 'Please tick what is to be taken off'],
  async call(rows) {
    // One row in any state but waiting is enough for the sterner question. A row without a state
    // counts as such too.
    const isKnown = rows.some((row) => fieldsOf(row).sendState !== SEND_STATE.waiting);
    const title = isKnown
      ? trStr(
          '选择的寄送单中存在已有轨迹的信息,请确认是否删除',
          'The courier has some of these already. Take them off?',
        )
      : trStr('确定要删除吗?', 'Confirm clearance');
    // Without consent nothing is sent, and the result is false as with an order that wasn't
    // placed.
    if (!(await ask({ title, okButtonProps: { danger: true } }))) return false;
    return strictRequest('/api/contract/shipping/takenOff', { method: 'POST', body: rows.map(idOf) });
  },
  done: ['已移出列表', 'Taken off the list'],
});

/** The courier's own list, as a workbook with the headings of ours. */
export async function importStates(list: QueryListHandle, rows: readonly FormValues[]): Promise<void> {
  // The number in the message is that of the rows sent. The list is queried only after the server
  // has answered, so a refusal leaves it as it was.
  await strictRequest('/api/contract/shipping/states', { method: 'POST', body: rows });
  message.success(trStr(`已更新${rows.length}张寄送单`, `Shipments brought up to date: ${rows.length}`));
  await list.onQuery({ pageFlag: true });
}
