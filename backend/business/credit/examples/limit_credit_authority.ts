/*
 * Turns a table of posts, approvers and amount bounds into authority documents. Ids come from the
 * position in the table, authority1 to authority9, so a row inserted in the middle renumbers those
 * after it.
 */
import { userId, written } from '@backend/story/records';

const SMALL = 4_000_000;
const LARGE = 30_000_000;

/**
 * `approver` is a bare name that goes through userId later, but `joinApprover` must already be a
 * user id, because `more` is spread in unchanged.
 */
type Authority = [role: string, approver: string, more?: { above?: number; upTo?: number; joinApprover?: string }];

const authorities: Authority[] = [
  ['Risk Initial Reviewer', 'lina'],
  ['Sales Initiator Reviewer', 'zhoumin'],
  ['Sales Authority Holder', 'zhoumin', { upTo: LARGE }],
  ['Sales Authority Holder', 'zhoumin', { above: LARGE, joinApprover: userId('songtao') }],
  ['Risk Authority Holder', 'hejun'],
  ['Risk Authority Holder', 'tangli', { above: SMALL }],
  ['Risk Authority Holder', 'songtao', { above: LARGE }],
  ['Rating Authority', 'hejun'],
  ['Rating Authority', 'tangli', { above: SMALL, joinApprover: userId('hejun') }],
];

/** Which post decides up to which amount. */
export const examples = authorities.map(([role, approver, more], at) =>
  written(
    `authority${at + 1}`,
    { role, approver: userId(approver), ...more },
    { by: 'admin', on: -900, schemaUniqueCode: 'creditAuthority' },
  ),
);
