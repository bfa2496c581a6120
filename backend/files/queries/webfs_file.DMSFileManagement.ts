import type { Stage, StoredQuery } from '@backend/server/contract';

const fieldOf = (name: string) => `$content.formData.${name}`;
const has = (name: string) => ({ $gt: [fieldOf(name), ''] });
const isMarked = (regex: string) => ({
  $regexMatch: { input: { $ifNull: [fieldOf('mark'), ''] }, regex, options: 'i' },
});

/** Uploads say what they belong to, which tells the kind of business. The first that holds counts. */
const KINDS = [
  ['0', isMarked('introducer')],
  ['5', { $or: [has('litigationUniqueId'), isMarked('litigation|lawsuit')] }],
  ['4', isMarked('collection')],
  ['1', { $or: [has('applyId'), { $in: [fieldOf('directoryId'), ['report', 'credit']] }] }],
  ['2', has('factorUniqueId')],
  ['3', isMarked('contract|renewal|drawdown')],
] as const;

const kindOf = KINDS.reduceRight<unknown>((otherwise, [kind, holds]) => ({ $cond: [holds, kind, otherwise] }), '');

const withCustomer: Stage[] = [
  {
    $lookup: {
      from: 'customer_basic_info',
      localField: 'content.formData.custId',
      foreignField: 'uniqueId',
      as: 'customer',
    },
  },
  {
    $addFields: {
      'content.formData.custName': { $first: '$customer.content.formData.custName' },
      'content.formData.custEnglishName': { $first: '$customer.content.formData.custEnglishName' },
    },
  },
  { $project: { customer: 0 } },
];

/** All files with their kind, and the customers to whom they belong. */
export const query: StoredQuery = () => ({
  stages: [{ $addFields: { 'content.formData.fileType': kindOf } }, ...withCustomer, { $sort: { createdTime: -1 } }],
});
