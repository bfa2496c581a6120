/** Who decides on the ratings of a review: the authorities propose posts for its amount, the analyst chooses. */

import { type BusinessDocument, type FormValues, strict } from '@/core/documents';
import { resetInnerListId } from '@/core/ids';
import { compareAmounts, readAmount } from '@/core/money';
import { fieldsOf, storedQuery } from '@/engine/rules/otherDocuments';
import type { UnitChecks } from '@/workflow/checks';

const AUTHORITIES = { collectionName: 'limit_credit_authority', serviceName: 'credit' };
export const POSTS = { collectionName: 'limit_annual_approvePost', serviceName: 'credit' };
const RATING_AUTHORITY = 'Rating Authority';

export interface Post {
  post: string;
  approver: string;
  joinApprover?: string;
  choosed?: boolean;
}

/** Whoever joins an approver decides together with them. */
export const peopleAt = ({ approver, joinApprover }: Post): string[] =>
  joinApprover ? [approver, joinApprover] : [approver];

interface Choice {
  approvePosts?: readonly Post[];
  totalCreditAmount?: number | string;
}

export async function proposedFor(totalCreditAmount: number): Promise<Post[]> {
  const found = await strict.getDocumentsBySqlCodeAndNotPage<Omit<Post, 'post'> & { role: string }>(
    storedQuery(AUTHORITIES, 'annualApprovalRole', { totalCreditAmount }),
  );
  const posts = found.map(({ role: post, approver, joinApprover }) => ({
    post,
    approver,
    joinApprover,
    choosed: false,
  }));
  return resetInnerListId(posts);
}

/**
 * The posts that the form begins with. A choice that was made for another amount begins anew; nothing when the stored one
 * still holds.
 */
export async function postsToBegin(id: string | undefined, total: unknown): Promise<Post[] | undefined> {
  const totalCreditAmount = readAmount(total) || 0;
  if (!id) return proposedFor(totalCreditAmount);
  if (!isOutdated(await storedChoice(id), totalCreditAmount)) return undefined;
  const approvePosts = await proposedFor(totalCreditAmount);
  await strict.updateFields(fieldsOf(POSTS, id, { approvePosts, totalCreditAmount }));
  return approvePosts;
}

const storedChoice = async (id: string): Promise<Choice> =>
  (await strict.getDocumentByUniqueId<BusinessDocument<Choice>>({ ...POSTS, id }))?.content.formData ?? {};

/** Whether it was made for another amount. */
function isOutdated({ totalCreditAmount }: Choice, total: unknown): boolean {
  const before = readAmount(totalCreditAmount) || 0;
  return Boolean(before) && compareAmounts(before, readAmount(total) || 0) !== 0;
}

/** The limits may have changed since the posts were chosen. */
export const postChecks: UnitChecks = {
  async beforeOperation({ operation, context }) {
    const { annualApproverPostUniqueId: id, totalCreditAmount } = await context();
    if (operation.applicationDefinitionEntity.id !== 'submit' || !id) return undefined;
    const choice = await storedChoice(String(id));
    if (!isOutdated(choice, totalCreditAmount) && chosenIn(choice).length) return undefined;
    return {
      refuse: [
        '额度总额已变更，请重新指定审批岗位',
        'The total of the limits has changed. Please choose the approval posts again',
      ],
    };
  },
};

const chosenIn = ({ approvePosts = [] }: Choice): Post[] =>
  approvePosts.filter(({ post, choosed }) => post === RATING_AUTHORITY && choosed);

export const hasSeveral = (values: FormValues): boolean => chosenIn(values).length > 1;
export const hasNone = (values: FormValues): boolean => !chosenIn(values).length;

/** The chosen authority, with whoever decides together with it. */
export function holderIn(values: FormValues): string | undefined {
  const [chosen] = chosenIn(values);
  return chosen && peopleAt(chosen).join(',');
}
