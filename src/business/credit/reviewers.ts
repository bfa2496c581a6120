/** Who decides on a new credit. The authorities propose posts for its amount; the analyst says who of them takes part. */
import { getUserInfo } from '@/admin/access/UserService';
import { type BusinessDocument, strict, strictInPlace } from '@/core/documents';
import { compareAmounts } from '@/core/money';
import { STAYS } from '@/core/request';
import { storedQuery } from '@/engine/rules/otherDocuments';

const AUTHORITIES = { collectionName: 'limit_credit_authority', serviceName: 'credit' };
const POSTS = { collectionName: 'limit_credit_approvePost', serviceName: 'credit' };

/** The posts of the authorities, by the list in which the page shows them. */
export const POST_OF = {
  riskInitialReviewList: 'Risk Initial Reviewer',
  salesInitiatorReviewList: 'Sales Initiator Reviewer',
  salesAuthorityHolderList: 'Sales Authority Holder',
  riskAuthorityHolderList: 'Risk Authority Holder',
} as const;

export interface ApprovePost {
  post: string;
  approver: string;
  /** Decides together with the approver. */
  joinApprover?: string;
  choosed: boolean;
}

export interface Approval {
  /** Of the stored choice, once there is one. */
  id?: string;
  posts: ApprovePost[];
  names: ReadonlyMap<string, string>;
}

interface Stored {
  applyId: string;
  totalCreditAmount: number;
  approvePosts: ApprovePost[];
}

/** A choice counts for its amount; for another one the posts are proposed anew. */
export async function approvalOf(applyId: string, totalCreditAmount: number): Promise<Approval> {
  const [stored] = await strictInPlace.getDocuments<BusinessDocument<Stored>>({ ...POSTS, condition: { applyId } });
  const before = stored?.content.formData;
  const posts =
    before && compareAmounts(before.totalCreditAmount, totalCreditAmount) === 0
      ? before.approvePosts
      : await proposed(totalCreditAmount);
  const ids = [...new Set(posts.flatMap(({ approver, joinApprover }) => [approver, joinApprover ?? []].flat()))];
  const names = await Promise.all(ids.map(async (id) => [id, (await getUserInfo(id))?.data?.name ?? id] as const));
  return { id: stored?.id, posts, names: new Map(names) };
}

async function proposed(totalCreditAmount: number): Promise<ApprovePost[]> {
  const found = await strictInPlace.getDocumentsBySqlCodeAndNotPage<{
    role: string;
    approver: string;
    joinApprover?: string;
  }>(storedQuery(AUTHORITIES, 'annualApprovalRole', { totalCreditAmount }));
  const posts: readonly string[] = Object.values(POST_OF);
  return found
    .filter(({ role }) => posts.includes(role))
    .map(({ role: post, ...people }) => ({ post, ...people, choosed: true }));
}

/** The first post for which nobody was chosen. */
export const emptyPost = (posts: readonly ApprovePost[]): string | undefined =>
  posts.find(({ post }) => !posts.some((one) => one.post === post && one.choosed))?.post;

export async function saveApproval({ id }: Approval, formData: Stored, once: object): Promise<void> {
  const schema = { uniqueCode: 'creditApprovePost', content: POSTS };
  const write = { schema, content: { formData }, serviceName: POSTS.serviceName };
  if (id) await strict.updateDocument({ ...write, id }, STAYS);
  else await strict.createDocument(write, { ...STAYS, once });
}

/** As the process finds the people of its next steps. */
export const approversOf = (posts: readonly ApprovePost[]): string =>
  [
    ...new Set(
      posts.flatMap(({ choosed, approver, joinApprover }) => (choosed ? [approver, joinApprover ?? []].flat() : [])),
    ),
  ].join(',');
