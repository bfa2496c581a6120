/*
 * Checks the label, the entries and the summary as plain functions, and the rest through requests
 * to a test server started for this file. The server tests use the same service functions as the
 * screens, and read the shipments back to see what was really stored. The last test is one long
 * sequence: it orders a courier, tries forbidden changes and then signs in as other users, so its
 * steps can't be reordered.
 */
import { expect, test } from 'vitest';
import { strict } from '@/core/documents';
import { strictRequest } from '@/core/request';
import { startServer } from '@/testing';
import { ENTRIES } from './entries';
import { labelOf } from './labels';
import { SHIPMENTS, type Shipment, summaryOf, whatIsMissing } from './records';
import { getCounrierNumber, readShipment } from './shippingService';

const server = startServer({ user: 'chenjing' });

test('a label says who sends to whom; a shipment sums up what is in it', () => {
  // Neither a route code nor a tracking number is given; the missing code must come out as empty
  // text, not as undefined.
  expect(labelOf({ sender: 'Wang', sendNum: '139', address: 'Road 1' })).toMatchObject({
    Sender: 'Wang：139 \nRoad 1',
    Routecode: '',
  });
  // The number also serves as the bill's uniqueId, so two bills with different numbers get
  // different ids.
  const bill = (activationNo: string) =>
    ENTRIES.ticketInfomation({ uniqueId: activationNo, singleFactorProtocolCode: 'A1', activationNo }, {});
  expect(['3', ''].map((no) => bill(no).contractCode)).toEqual(['A1/3', 'A1']);
  // An empty shipment is summed up with the code 3 by itself, not with an empty list.
  expect(summaryOf({})).toMatchObject({ sendNumber: '0', sendAContent: ['3'] });
  // Two bills and a contract make 3 in all, with the codes 0 and 2. Code 1 is absent because no
  // advice is inside, though its count is still written as '0'.
  expect(summaryOf({ ticketInfomation: [bill('1'), bill('2')], contract: [{ id: 'c' }] })).toEqual({
    ...{ sendNumber: '3', ticketNumber: '2', PNNumber: '0', contractNumber: '1', sendAContent: ['0', '2'] },
  });
});

test('an advice travels once: whoever chose it at the same time is refused, and the shipments with it stay open to changes', async () => {
  // Makes one shipment for each key, all in a single request.
  const send = (...rowKeys: string[]) =>
    strictRequest<{ data: string[] }>('/api/contract/shipping/shipments', {
      method: 'POST',
      body: rowKeys.map((rowKey) => {
        const advice = { id: rowKey, rowKey, custId: 'cust1002', custName: '云岭', accountShould: '2027-02-01' };
        return { custId: 'cust1002', PN: [advice] };
      }),
    });
  const { data } = await send('advice1');
  const count = () => server.backend.store.all(SHIPMENTS.collectionName).length;
  const before = count();
  // The first advice is already in the shipment made above. The second is free and even comes
  // first in the request, yet the unchanged count shows that its shipment wasn't stored either.
  await expect(send('advice2', 'advice1')).rejects.toThrow('云岭2027-02-01的付款通知书已在其他寄送单中');
  expect(count()).toBe(before);
  const id = String(data[0]);
  // The whole record goes back with its advice inside and just the remark altered. An advice that
  // is in this very shipment must not be taken for one that travels elsewhere.
  const formData = { ...(await readShipment(id)), remark: '加急' };
  const schema = { uniqueCode: 'shippingInformation', content: { collectionName: SHIPMENTS.collectionName } };
  await strict.updateDocument({ ...SHIPMENTS, schema, id, content: { formData } });
  expect((await readShipment(id)).remark).toBe('加急');
});

const takeOff = (id: string) => strictRequest('/api/contract/shipping/takenOff', { method: 'POST', body: [id] });
/**
 * Asks about the same shipment at each call; the tracking number alone is left to the caller.
 */
const track = (traceNo?: string) =>
  strictRequest<{ response: unknown[] }>('/api/contract/emsCall/emsGetTrackInfo', {
    method: 'POST',
    body: { traceNo, serialNo: 'shipment2' },
  });

test('a courier is ordered once, for complete shipments of the own organisation; nobody writes its answers', async () => {
  const id = 'shipment10';
  await getCounrierNumber({ uniqueId: id });
  const { trackingNumber, ...shipment } = await readShipment(id);
  expect(trackingNumber).toMatch(/^11\d{11}$/);
  // Ordering again succeeds, but the number must still be the first one.
  await getCounrierNumber({ uniqueId: id });
  expect((await readShipment(id)).trackingNumber).toBe(trackingNumber);
  // A single space counts as missing, and the first element is the Chinese text.
  expect(whatIsMissing({ ...shipment, contactAdd: ' ' })?.[0]).toContain('收件人');

  const schema = { uniqueCode: 'shippingInformation', content: { collectionName: SHIPMENTS.collectionName } };
  // Sends the record as it was read, number included, with the given fields on top. As the remark
  // goes through, the later refusals must come from the state and the owner.
  const change = (formData: Shipment) =>
    strict.updateDocument({
      ...SHIPMENTS,
      schema,
      id,
      content: { formData: { ...shipment, trackingNumber, ...formData } },
    });
  await change({ remark: '加急' });
  await expect(change({ sendState: '已签收' })).rejects.toThrow();
  await expect(change({ createdUserId: 'org-finance' })).rejects.toThrow();

  // The head office's belong to the division below it as well, but its labels stay on the list.
  await expect(takeOff('shipment2')).rejects.toThrow('没有权限删除');
  await server.signIn('zhangwei');
  await expect(getCounrierNumber({ uniqueId: id })).rejects.toThrow();
  await server.signIn('wangqiang');
  // Nothing here saves the shipment: asking for the track is enough for the server to write the
  // new state, which the next line reads back.
  expect((await track('1100000000000')).response).toHaveLength(4);
  expect(await readShipment('shipment2')).toMatchObject({ sendState: '已签收' });
  await takeOff('shipment2');
  // Being taken off resets the mark for printing to '0', while the shipment itself can still be
  // read.
  expect((await readShipment('shipment2')).isPrint).toBe('0');
});
