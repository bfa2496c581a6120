/** The requests of an application and how far they are. */
import type { FormValues } from '@/core/documents';
import { documentsOf } from '@/lists/query/documents';
import type { UnitPlace } from '@/workflow/records';
import type { Refusal } from '@/workflow/unitPage';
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
  const all = limits.map(({ content }) => content.formData);
  return limits.map((limit) => {
    const request = requests.find(({ content }) => content.formData.limitId === limit.uniqueId);
    const isDone = isRequested(limit.content.formData, request?.content.formData, { ...asked, limits: all });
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
