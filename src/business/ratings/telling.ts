/** What a process learns from its ratings. */
import { type FormValues, strict } from '@/core/documents';
import { RATING, type Rating } from './records';

const RATES = 'RatingApproval:RatingApproval';
const REVIEWS = 'LimitAnnualReview:LimitAnnualReview';

const holdersIn = (ratings: readonly Rating[]): string =>
  [...new Set(ratings.flatMap(({ RtngAuthHolderId }) => RtngAuthHolderId ?? []))].filter(Boolean).join(',');

interface Saved {
  id: string;
  rating: Rating;
  applyId?: string;
  /** The posts that were chosen for a review already: they say who approves. */
  posts?: string;
}

/** Who has to approve, and where later steps find the rating. A review of limits rates several customers at once. */
export async function toldOfRating(procDefId: string, { id, rating, applyId, posts }: Saved): Promise<FormValues> {
  const others =
    procDefId === REVIEWS && applyId ? await strict.getDocuments({ ...RATING, condition: { applyId } }) : [];
  const ratings = others.length ? others.map(({ content }) => content.formData) : [rating];
  return {
    ...(!posts && { RatingAuthorityHolder: holdersIn(ratings) }),
    ...(procDefId === RATES && { ratingUniqueId: id }),
    ...(rating.requestedLimitRating !== undefined && { requestedLimitRating: rating.requestedLimitRating }),
    doUpdateFormData: false,
  };
}
