/**
 * The return on equity of a priced limit, of its amendment or its special price: asked of the pricing engine, laid into
 * the form.
 */
import '../models/prAppCall';
import type { FormValues } from '@/core/documents';
import { strict } from '@/core/documents';
import { multiply } from '@/core/money';
import { ask, message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { fieldsOf } from '@/engine/rules/otherDocuments';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import type { RoeReply } from '../models/prAppCall';
import { QUOTATION, ROE, ROE0 } from '../records';

interface Asked {
  form: FormPageHandle;
  place: UnitPlace;
  /** Where the document of the form stands. */
  record: { collectionName: string; serviceName: string };
  /** The limit that is priced; the document itself when absent. */
  limitId?: string;
  /** Code of the form where the customer's own rating counts, and no estimate. */
  schemaCode?: string;
  /** What the document keeps of its quotation. */
  chosen?: readonly string[];
}

const REAL_FROM = 'newCreditApproval_Act5';

/** Asks first whether the ratings are the newest ones: by them the system decides if a special price is needed. */
export async function handlePrAppCall(asked: Asked, fields = ROE): Promise<boolean | undefined> {
  const { custName, ...data } = asked.form.getFormData();
  if (!data[fields.estimateRating]) {
    message.warning(trStr(`请为'${custName}'发起rating流程`, `Please start the rating of '${custName}'`));
    return undefined;
  }
  const isCurrent = await ask({
    title: trStr(
      '请确认当前债务人及担保人评级是否为最新值，系统将以此判断是否需要触发特价申请',
      'Are the ratings of obligor and guarantors the newest? They decide whether a special price has to be applied for',
    ),
    okText: trStr('是', 'Yes'),
    cancelText: trStr('否', 'No'),
    okButtonProps: { danger: true },
  });
  if (isCurrent) {
    const hide = message.loading(trStr('正在测算ROE…', 'Computing the ROE…'), 0);
    void prAppCall(asked, fields).catch(tellFailure).finally(hide);
  }
  return isCurrent;
}

const NEEDED = [
  ['custId', '请选择客户!', 'Please choose the customer!'],
  ['pricingCode', '请选择报价!', 'Please choose a quotation!'],
  ['estimateRating', '请选择评级!', 'Please choose a rating!'],
] as const;

export async function prAppCall(asked: Asked, fields = ROE): Promise<void> {
  const { form, place, record, limitId = form.state.id, schemaCode, chosen = QUOTATION } = asked;
  const formData = form.getFormData();
  const data: FormValues = { ...formData, ...(!schemaCode && { estimateRating: formData[fields.estimateRating] }) };
  const missing = NEEDED.find(([name]) => !data[name] && !(schemaCode && name === 'estimateRating'));
  if (missing) return void message.warning(trStr(missing[1], missing[2]));
  const { actDefId, processInstId } = place.taskGuideData;
  const RateType = schemaCode || actDefId === REAL_FROM ? 'real' : 'estimate';
  let answer = figuresOf(undefined);
  await dispatch({
    type: 'prAppCall/creditRequest',
    transObject: { ...data, schemaCode, RateType, flowId: processInstId, limitUniqueId: limitId },
    callback: (reply) => {
      answer = figuresOf(reply);
    },
  });
  const { roe, CalcId, ...ratings } = answer;
  const figures = { [fields.roe]: roe, [fields.CalcId]: CalcId, ...ratings };
  if (roe === null) message.error(trStr('获取ROE时出现异常', 'The ROE could not be computed'));
  else message.success(trStr('成功获取ROE', 'The ROE was computed'));
  await form.updateFormData(figures);
  const page = { props: place };
  if (!taskGuide.isBusinessUnitComplete(page)) return;
  // What was complete has other figures now, and is saved once more.
  const current = form.getFormData();
  const priced = Object.fromEntries(chosen.map((name) => [name, current[name] ?? null]));
  await strict.updateFields(fieldsOf(record, form.state.id, { ...figures, ...priced }));
  await taskGuide.startBusinessUnit(page);
}

/** The same for the price of a limit whose amendment doesn't raise it. */
export const handlePrAppCall0 = (asked: Asked) => handlePrAppCall(asked, ROE0);
export const PrAppCall0 = (asked: Asked) => prAppCall(asked, ROE0);

/** In percent; empty when there is no price. */
export function figuresOf(reply: RoeReply | undefined) {
  const { Output, guarantorRating = null, bestRating = null } = reply?.content ?? {};
  const { EtResult } = Output ?? {};
  if (!EtResult) return { roe: null, CalcId: null, guarantorRating: null, transactionRating: null };
  const roe = multiply(EtResult.ROE_RK, 100);
  return { roe, CalcId: EtResult.CALC_ID ?? null, guarantorRating, transactionRating: bestRating };
}
