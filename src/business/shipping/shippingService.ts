/** What is asked of the courier, by way of the server. */
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { RequestFailure, strictRequest } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { say } from '@/lists/guardedActions';
import { SHIPMENTS, whatIsMissing } from './records';

/**
 * A request can go through and still be turned down in its code. That code may be a number or
 * text, so isDone compares it as text with '200'.
 */
interface Reply<T> {
  code: number | string;
  message?: string;
  response?: T;
}
/**
 * The code below asks just whether there are any of these, not what they say.
 */
interface Tracked {
  opCode: string;
  opTime: string;
}

/**
 * The type of the response is the caller's word; it isn't checked at run time.
 */
const post = <T>(path: string, body: unknown) =>
  strictRequest<Reply<T>>(`/api/contract/emsCall/${path}`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body,
  });
/**
 * Like EMSadd below, it takes its body wrapped under a name and sends what is inside, without the
 * wrapper.
 */
const EMSodd = ({ OrderNormal }: { OrderNormal: object }) => post<object>('emsPlaceTakeNumber', OrderNormal);
const EMSadd = ({ object }: { object: object }) => post<Tracked[]>('emsGetTrackInfo', object);
const isDone = ({ code }: Reply<unknown>) => String(code) === '200';

/**
 * A shipment that isn't found is thrown, not returned as undefined, so callers can take fields
 * from the result at once.
 */
export async function readShipment(uniqueId: string) {
  const found = await strict.getDocumentById({ ...SHIPMENTS, id: uniqueId });
  if (!found) throw new Error(trStr('寄送单不存在', 'There is no such shipment'));
  return found.content.formData;
}

/** Orders the courier; the server keeps the number, and never orders a second one. */
export async function getCounrierNumber({ uniqueId }: { uniqueId: string }): Promise<boolean> {
  // Read from the server instead of from the list, so that the check and the order use the same
  // stored fields.
  const shipment = await readShipment(uniqueId);
  const missing = whatIsMissing(shipment);
  // Nothing is ordered. The user is told what is missing, and the caller gets the answer of say in
  // place of true.
  if (missing) return say(missing);
  const { sender, sendNum, sendProvinces, sendCity, address } = shipment;
  const { contactName, contactPhone, receiptProvinces, receiptCity, contactAdd } = shipment;
  // After whatIsMissing all ten fields of both blocks are known to be filled, so they are passed
  // on without another check. The shipment's own id serves as the serial number.
  const OrderNormal = {
    serialNo: uniqueId,
    sender: { name: sender, mobile: sendNum, prov: sendProvinces, city: sendCity, address },
    receiver: {
      name: contactName,
      mobile: contactPhone,
      prov: receiptProvinces,
      city: receiptCity,
      address: contactAdd,
    },
  };
  const reply = await EMSodd({ OrderNormal });
  if (isDone(reply)) return true;
  // The request itself went well, hence status 200, and the refusal is in the body. It is thrown
  // so that it is handled like any failed request, unlike missing fields, which end in an ordinary
  // return.
  throw new RequestFailure('refused', { status: 200, code: Number(reply.code), said: reply.message, body: reply });
}

/** Asks where the parcel is; the server notes it, and the user hears what came of it. */
export async function getTheTrajectory({ uniqueId }: { uniqueId: string }): Promise<void> {
  const { trackingNumber } = await readShipment(uniqueId);
  // A missing number ends in a notice and not in an exception, and the courier isn't asked.
  if (!trackingNumber) {
    say(['快递单号为空,无法查询轨迹', 'Without a tracking number nobody knows where it is']);
    return;
  }
  const reply = await EMSadd({ object: { traceNo: trackingNumber, serialNo: uniqueId } });
  // The code is looked at before the response: a refusal may come without a response too, and
  // would otherwise be told as a parcel without news.
  if (!isDone(reply)) say(['获取轨迹失败', 'The courier could not say where it is']);
  else if (!reply.response?.length) say(['当前邮件暂无轨迹信息!', 'The courier knows nothing of it yet!']);
  else message.success(trStr('获取轨迹成功', 'Brought up to date'));
}
