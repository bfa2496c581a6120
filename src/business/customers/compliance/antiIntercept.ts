/** Warns before business is begun with somebody whom the firm has its doubts about. It never stops anybody. */
import { demandItems, rootsOf } from '@/admin/params/paramUtil';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { COMPANY, type CustomerId, creditCodeOf } from '../records';

type Concern = readonly [chinese: string, english: string];

const LISTED: Concern = ['黑名单客户', 'is on the blacklist'];
const SUSPICIOUS: Concern = ['可疑交易', 'has a suspicious transaction'];
const RISKS: Readonly<Record<string, Concern>> = {
  class1: ['高风险客户', 'is a high risk'],
  class4: ['较高风险客户', 'is a higher risk'],
};

/** The first that applies is told. Each is asked for only when those before it have found nothing. */
const CONCERNS: readonly ((customer: CustomerId) => Promise<Concern | undefined>)[] = [
  async (id) => {
    const company = await strict.getReleasedDocumentByUniqueId({ ...COMPANY, id });
    const unifiedCreditCode = company && creditCodeOf(company.content.formData);
    if (!unifiedCreditCode) return;
    const place = { serviceName: 'customer', collectionName: 'black_customer' };
    const entries = await strict.getDocuments({ ...place, condition: { unifiedCreditCode } });
    return entries.at(-1)?.content.formData.blackStatus === 'in' ? LISTED : undefined;
  },
  async (customerUniqueId) => {
    const place = { serviceName: 'contract', collectionName: 'assess_form_info' };
    const assessments = await strict.getReleasedDocuments({ ...place, condition: { customerUniqueId } });
    return RISKS[String(assessments.at(-1)?.content.formData.risk)];
  },
  async (custUniqueId) => {
    const place = { serviceName: 'customer', collectionName: 'suspicious_transaction_report' };
    const reports = await strict.getReleasedDocuments({ ...place, condition: { custUniqueId } });
    return reports.at(-1)?.content.formData.isDobious === 'isDobious' ? SUSPICIOUS : undefined;
  },
];

/**
 * The parameter type `antiintercept` lists the processes before which customers are checked. Answers false when this one
 * isn't among them or the user was warned.
 */
export async function checkAntiIntercept(customer: CustomerId, process: string): Promise<false | undefined> {
  try {
    const checked = rootsOf(await demandItems('antiintercept'));
    if (!checked.some(({ name }) => name === process)) return false;
    for (const find of CONCERNS) {
      const concern = await find(customer);
      if (!concern) continue;
      const [chinese, english] = concern;
      message.warning(
        trStr(
          `该客户为${chinese}，请确认仍进行该业务操作`,
          `This customer ${english}. Please make sure that you want to go on`,
        ),
      );
      return false;
    }
  } catch (error) {
    tellFailure(error, (why) =>
      message.warning(trStr(`未能检查该客户的风险：${why}`, `The customer could not be checked for risks: ${why}`)),
    );
    return false;
  }
}
