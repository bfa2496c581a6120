/** Letters to customers who are late. */
import { text } from '@backend/server/texts';
import {
  abort,
  approve,
  opinion,
  type ProcessDefinition,
  sendBack,
  shown,
  submit,
  unitOf,
  veto,
} from '@backend/workflow/definition';
import { saidIn } from '@backend/workflow/several';
import { owedIn } from '../customerProcesses';
import { areAddressed, areWritten, beginLetters, LETTERS, settleLetters } from '../letters';

/**
 * One unit serves all three stations: worked on at act 1, and passed through `shown` at acts 2 and
 * 3. `areAddressed` has to stay in the fifth place, hence the `undefined` before it.
 */
const letters = unitOf([
  'letters',
  ['催收函申请', 'Letters to customers'],
  'collection/Letters',
  undefined,
  areAddressed,
]);
/**
 * Belongs to act 3 alone, once the legal check has let the letters pass.
 */
const files = unitOf(['letterFiles', ['函件附件', 'The letters'], 'collection/LetterFiles', undefined, areWritten]);

/**
 * Acts 1 and 3 both take their user from `creator.id`, while act 2 names only a role. `abort` is
 * offered at act 1 alone and `veto` at act 2 alone; act 3 can submit or send back. `saidIn` and
 * `owedIn` must be given the same `LETTERS`, so that both work on one set of records.
 */
export const definitions: ProcessDefinition[] = [
  {
    key: 'JoxWaive',
    name: text(['催收函流程', 'Letters to customers']),
    keeps: { procInstId: null, custIdList: null },
    stations: [
      {
        act: 1,
        name: text(['催收函申请', 'Letters to customers']),
        usersFrom: 'creator.id',
        roles: ['Collector'],
        units: [letters],
        operations: [submit(), abort()],
      },
      {
        act: 2,
        name: text(['法务审核', 'Legal check']),
        roles: ['Legal'],
        units: [shown(letters), opinion()],
        operations: [approve(), sendBack(), veto()],
      },
      {
        act: 3,
        name: text(['函件寄送', 'The letters go out']),
        usersFrom: 'creator.id',
        roles: ['Collector'],
        units: [shown(letters), files, opinion()],
        operations: [submit(), sendBack()],
      },
    ],
    onStart: beginLetters,
    restsOn: saidIn(LETTERS),
    amounts: owedIn(LETTERS),
    onEnd: settleLetters,
  },
];
