import { filledThenShown, type UnitPage } from '@/workflow/unitPage';

export const units: UnitPage[] = [
  ...filledThenShown('credit/Application', {
    form: 'newCreditApproval',
    service: 'credit',
    document: 'applyId',
    from: { custId: 'custId', custName: 'custName' },
  }),
  ...filledThenShown('credit/AnnualReview', {
    form: 'annualReview',
    service: 'credit',
    document: 'reviewId',
    from: { custId: 'custId', limitId: 'limitId', applyId: 'applyId' },
  }),
  {
    key: 'credit/ReviewDocuments',
    form: 'annualReviewDocuments',
    service: 'credit',
    document: 'reviewDocumentsId',
    from: { custId: 'custId', limitId: 'limitId' },
    done: 'saved',
  },
];
