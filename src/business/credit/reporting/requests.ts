/** The requests of an application and how far they are. */
import { businessDate } from '@/core/clock';
import dayjs from '@/core/dayjs';
import { type FormValues, strict, where, whereForm } from '@/core/documents';
import { documentsOf } from '@/lists/query/documents';
import type { UnitChecks } from '@/workflow/checks';
import type { UnitPlace } from '@/workflow/records';
import type { Refusal } from '@/workflow/unitPage';
import { limitsOf } from '../limits/limits';
import type { LimitDocument } from '../records';
import { type CreditRequest, isRequested, REQUEST, type RequestDocument } from './records';

/** A limit of an application with what was written about it. */
export interface RequestedLimit extends LimitDocument {
  request?: RequestDocument;
}

/** The limits as a step knows them by their requests: one is done when its request is right, and asks for its amount. */
export async function withRequests(
  limits: readonly LimitDocument[],
  place: UnitPlace,
  asked: FormValues,
): Promise<RequestedLimit[]> {
  const applyId = limits[0]?.content.formData.applyId;
  const condition = { applyId };
  const requests = (await documentsOf({
    list: { props: place },
    condition,
    ...REQUEST,
  })) as unknown as RequestDocument[];
  return limits.map((limit) => {
    const request = requests.find(({ content }) => content.formData.limitId === limit.uniqueId);
    const isDone = isRequested(limit.content.formData, request?.content.formData, asked);
    const formData = { ...limit.content.formData, _isValidate: isDone };
    return { ...limit, content: { ...limit.content, formData }, request };
  });
}

const DETAILS: Record<string, readonly string[]> = {
  CatA2: ['CatA2.1', 'CatA2.2'],
  CatB: ['0', 'CatB1', 'CatB2', 'CatB3'],
};

/** Some categories of "Quorlen Relevance" have to be told closer. */
export const missingDetail = ({ Cat = '', CatDetail = '' }: CreditRequest): Refusal =>
  DETAILS[Cat] && !DETAILS[Cat].includes(String(CatDetail))
    ? [`Quorlen Relevance 中，请选择${Cat}的具体参数`, `Quorlen Relevance: please choose the detail of ${Cat}`]
    : undefined;

/** On each submit the requests get the day on which the analyst was done with the application, or else this one. */
export const requestChecks: UnitChecks = {
  async beforeOperation({ operation, work, context }) {
    if (operation.applicationDefinitionId !== 'submit') return undefined;
    const submitted = await strict.userDefinedQuery<{ dateOfRequest?: string }>('queryCASubmitDate', [
      'newCreditApproval_Act3',
      work.processInstId,
    ]);
    const applyDate = dayjs(submitted[0]?.dateOfRequest ?? businessDate()).format('MM-DD-YYYY');
    const applyId = String((await context()).applyId ?? '');
    return { follow: () => stamp(applyId, applyDate) };
  },
};

async function stamp(applyId: string, applyDate: string): Promise<void> {
  const limits = await limitsOf(applyId);
  const limitId = limits.map(({ uniqueId }) => uniqueId);
  if (!limitId.length) return;
  const searchFactors = whereForm({ limitId }, 'in');
  const requests = await strict.getDocumentsByCondition<RequestDocument>({
    payLoad: { ...REQUEST, searchFactors },
  });
  for (const { uniqueId } of requests) {
    await strict.updateFields({
      ...REQUEST,
      searchFactors: where({ uniqueId }),
      fieldFactors: [{ fieldName: 'content.formData.applyDate', fieldValue: applyDate, fieldType: 'string' }],
    });
  }
}
