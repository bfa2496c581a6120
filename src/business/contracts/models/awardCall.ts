/** Award files, which the contract service reads and stores. It says which fields they have. */
import { strictRequest } from '@/core/request';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';

interface State {
  /** What the last call answered: records, or the contents of a file. */
  taskList: unknown;
  /**
   * Stays null until `getFlag` puts a `rentFlag` here; neither request below keeps its answer in
   * it.
   */
  flag: unknown;
  /**
   * Absent until `getLend` is dispatched, whose payload calls it `lendList`.
   */
  loanList?: readonly unknown[];
}

/**
 * Both go into the download path as segments of their own, encoded: the name `a/b` travels as
 * `a%2Fb` and adds no level to the path.
 */
interface File {
  name: string;
  versionDate: string;
}

const AT = '/api/contract/AwardFile';

/**
 * Both requests keep their answer in `taskList`, so a file that is downloaded takes the place of
 * the records that were read before it.
 */
const awardCall = serviceModel(
  'awardCall',
  { taskList: [], flag: null } as State,
  ({ ask }) => ({
    creditRequest: ask(
      ({ obj }: { obj: object; callback?: (reply: unknown) => unknown }) =>
        strictRequest<unknown>(`${AT}/getInfoAndInsert`, { method: 'POST', body: obj, once: obj }),
      { keep: (taskList) => ({ taskList }) },
    ),
    downLoadcreditFile: ask(
      ({ name, versionDate }: File & { callback?: (reply: unknown) => unknown }) =>
        strictRequest<unknown>(`${AT}/downLoadCsvFile/${encodeURIComponent(name)}/${encodeURIComponent(versionDate)}`),
      { keep: (taskList) => ({ taskList }) },
    ),
  }),
  {
    // Replaces the last answer without a request; `flag` and `loanList` stay.
    setAll: (state: State, { taskList }: Pick<State, 'taskList'>): State => ({ ...state, taskList }),
    getLend: (state: State, { lendList }: { lendList: readonly unknown[] }): State => ({
      ...state,
      loanList: lendList,
    }),
    getFlag: (state: State, { rentFlag }: { rentFlag: unknown }): State => ({ ...state, flag: rentFlag }),
  },
);

declare module '@/core/store' {
  interface Models {
    awardCall: ShapeOf<typeof awardCall>;
  }
}
export default awardCall;
