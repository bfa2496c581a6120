/** A customer is rated: by its account manager, checked by the analyst, approved by whoever has the authority. */
import { text } from '@backend/server/texts';
import {
  abort,
  approve,
  opinion,
  type ProcessDefinition,
  sendBack,
  submit,
  unitOf,
  veto,
} from '@backend/workflow/definition';
import { BESIDE_FORMS } from '@/business/ratings/records';
import { approveRating, RATINGS } from './ratingLife';

/**
 * Its page is also the key under `pages` in the subject of the process, so both change together.
 */
const rating = unitOf(['rating', ['客户评级', 'Rating'], 'ratings/CustomerRating']);
/**
 * Finds its document through `ratingUniqueId`, the key that also names the subject of the process.
 */
const report = unitOf(['RatingReport', ['评级报告', 'Rating report'], 'ratings/RatingReport'], {
  attributes: { document: 'ratingUniqueId' },
});
const grounds = unitOf(['grounds', ['评级依据确认', 'Grounds'], 'taskguide/ApplicationAttributes'], {
  attributes: {
    points: [
      text(['财务报表已核对', 'The financial reports were checked']),
      text(['逾期和诉讼记录已查询', 'Overdue payments and lawsuits were looked up']),
    ].join('\n'),
  },
});
const customer = unitOf(['party', ['客户全貌', 'The customer'], 'taskguide/PartyRelation'], { required: false });
/**
 * Those who check and approve get the rating on another page, which the rules for ratings do not
 * count among those where one is filled in. The attributes of the report are spread again because
 * a bare `right` would replace them and lose `document`.
 */
const toRead = [
  { ...rating, page: 'ratings/CustomerRatingShown', required: false },
  { ...report, required: false, attributes: { ...report.attributes, right: 'true' } },
  customer,
  opinion(),
];
/**
 * Checking and approving offer the same choices; submitting and aborting belong to the first
 * station alone.
 */
const decide = [approve(), sendBack(), veto()];

export const definitions: ProcessDefinition[] = [
  {
    key: 'RatingApproval',
    name: text(['评级审批流程', 'Rating approval']),
    subject: {
      key: 'ratingUniqueId',
      collection: RATINGS,
      pages: { [rating.page]: { forms: 'own', besides: BESIDE_FORMS, isRenewed: true } },
      form: 'flowRating',
    },
    stations: [
      {
        act: 1,
        name: text(['评级填报', 'Rating']),
        usersFrom: 'creator.id',
        roles: ['Sales'],
        units: [rating, report, grounds, customer],
        operations: [submit(), abort()],
      },
      { act: 2, name: text(['评级审核', 'Check of the rating']), roles: ['CA'], units: toRead, operations: decide },
      {
        act: 3,
        name: text(['评级审批', 'Approval of the rating']),
        usersFrom: 'RatingAuthorityHolder',
        roles: ['CRO', 'CFO', 'CEO'],
        together: true,
        units: toRead,
        operations: decide,
      },
    ],
    // Any outcome but an approval leaves the rating untouched, and so does a process without a
    // rating. The creator of the process record becomes the owner of the documents that the
    // approval writes, and whoever altered the record last is named as the sender if the customer
    // has to be told of as stopped.
    onEnd({ outcome, context, record, store, now }) {
      if (outcome !== 'approved' || !context.ratingUniqueId) return;
      const { createdUserId: by, alteredUserId: decidedBy } = record;
      approveRating(store, String(context.ratingUniqueId), { by, decidedBy, now });
    },
  },
];
