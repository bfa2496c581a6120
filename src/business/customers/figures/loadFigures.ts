import { type Operations, strict } from '@/core/documents';
import { storedQuery } from '@/engine/rules/otherDocuments';

export interface Figure {
  description: string;
  value: number | string;
}

type Question = Operations['getDocumentsBySqlCodeAndNotPage'];

/** How the firm's business with its customers stands. */
export const BUSINESS = 'jingying_qingkuang';

const PLACE = { serviceName: 'customer', collectionName: 'customer_basic_info_res' };

/**
 * The figures that the server keeps under a code, in their order. `prepare` puts what a list is searched for in the place
 * of the expression in the question.
 */
export function loadCompanyBusinessInfoData(
  code: string,
  prepare: (question: Question) => Question = (question) => question,
): Promise<Figure[]> {
  return strict.getDocumentsBySqlCodeAndNotPage<Figure>(prepare(storedQuery(PLACE, code, { search: '$:context' })));
}
