import type { StoredQuery } from '@backend/server/contract';

/** The files of the customer for whom the user signs in. Without an account there are none. */
export const query: StoredQuery = (_, { user, store }) => {
  const account = store.all('customer_systemAccount_info').find(({ content }) => content.formData.userId === user.id);
  const custId = account?.content.formData.custId;
  const isOwn = { $or: [{ 'content.formData.customerId': custId }, { 'content.formData.custId': custId }] };
  return { stages: [{ $match: custId ? isOwn : { id: { $in: [] } } }, { $sort: { createdTime: -1 } }] };
};
