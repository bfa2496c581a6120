/** The service that makes quotations and repayment plans. */
import { strictRequest, tellFailure } from '@/core/request';

interface OfDocument {
  /** The quotation that was chosen. */
  quotationId: string;
  /** The document that it is for, such as a credit limit, and its version. */
  id: string;
  commitId: string;
}

/** Gives a version of a document its own copy of a quotation. False when there was no answer. */
export async function createQuotationBylimitId({ quotationId, id, commitId }: OfDocument): Promise<boolean> {
  const query = new URLSearchParams({ id, commitId });
  const path = `/api/rent/createQuotationBylimitId/${encodeURIComponent(quotationId)}?${query}`;
  try {
    return Boolean(await strictRequest(path, { once: `quotation of ${commitId}: ${quotationId}`, stays: true }));
  } catch (error) {
    tellFailure(error);
    return false;
  }
}
