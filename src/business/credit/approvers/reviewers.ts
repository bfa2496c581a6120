/** Who decides on a new credit. The authorities propose posts for its amount; the analyst says who of them takes part. */
import { getUserInfo } from '@/admin/access/UserService';
import { type BusinessDocument, strict } from '@/core/documents';
import { compareAmounts } from '@/core/money';
import { documentsOf } from '@/lists/query/documents';
import type { UnitPlace } from '@/workflow/records';
import { type Post, peopleAt, proposedFor } from './approvalPosts';

const POSTS = { collectionName: 'limit_credit_approvePost', serviceName: 'credit' };

/** The posts of the authorities, by the list in which the page shows them. */
export const POST_OF = {
  riskInitialReviewList: 'Risk Initial Reviewer',
  salesInitiatorReviewList: 'Sales Initiator Reviewer',
  salesAuthorityHolderList: 'Sales Authority Holder',
  riskAuthorityHolderList: 'Risk Authority Holder',
} as const;

export interface Approval {
  /** Of the stored choice, once there is one. */
  id?: string;
  posts: Post[];
  names: ReadonlyMap<string, string>;
}

interface Stored {
  applyId: string;
  totalCreditAmount: number;
  approvePosts: Post[];
}

/** A choice counts for its amount; for another one the posts are proposed anew. */
export async function approvalOf(applyId: string, totalCreditAmount: number): Promise<Approval> {
  const [stored] = await strict.getDocuments<BusinessDocument<Stored>>({ ...POSTS, condition: { applyId } });
  const before = stored?.content.formData;
  const isCurrent = before && compareAmounts(before.totalCreditAmount, totalCreditAmount) === 0;
  return named(isCurrent ? before.approvePosts : await proposed(totalCreditAmount), stored?.id);
}

/** Whom the analyst has chosen, as of a step that has ended. */
export async function chosenAt(applyId: string, unit: UnitPlace): Promise<Approval> {
  const [stored] = await documentsOf({ list: { props: unit }, condition: { applyId }, ...POSTS });
  return named((stored?.content?.formData as Stored | undefined)?.approvePosts ?? []);
}

async function named(posts: Post[], id?: string): Promise<Approval> {
  const ids = [...new Set(posts.flatMap(peopleAt))];
  const names = await Promise.all(ids.map(async (id) => [id, (await getUserInfo(id))?.data?.name ?? id] as const));
  return { id, posts, names: new Map(names) };
}

/** All of them take part until the analyst says otherwise. */
async function proposed(totalCreditAmount: number): Promise<Post[]> {
  const wanted: readonly string[] = Object.values(POST_OF);
  return (await proposedFor(totalCreditAmount))
    .filter(({ post }) => wanted.includes(post))
    .map((one) => ({ ...one, choosed: true }));
}

/** The first post for which nobody was chosen. */
export const emptyPost = (posts: readonly Post[]): string | undefined =>
  posts.find(({ post }) => !posts.some((one) => one.post === post && one.choosed))?.post;

export async function saveApproval({ id }: Approval, formData: Stored, once: object): Promise<void> {
  const schema = { uniqueCode: 'creditApprovePost', content: POSTS };
  const write = { schema, content: { formData }, serviceName: POSTS.serviceName };
  if (id) await strict.updateDocument({ ...write, id });
  else await strict.createDocument(write, { once });
}

/** As the process finds the people of its next steps. */
export const approversOf = (posts: readonly Post[]): string =>
  [...new Set(posts.filter(({ choosed }) => choosed).flatMap(peopleAt))].join(',');
