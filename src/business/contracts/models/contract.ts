/** The contract that is worked on, with its versions. */
import { message } from '@/core/notices';
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import { trSaveSuccess, trStr } from '@/core/utilsI18n';
import {
  type ContractRecord,
  getContractById,
  getContractCommit,
  getContractCommits,
  updateContract,
} from '../records';

interface State {
  commits: readonly ContractRecord[];
  /**
   * Absent until a contract was read. It may also be an earlier version that `rollbackContract`
   * put here and that is not saved.
   */
  contract?: ContractRecord;
}

interface Change {
  id: string;
  contractRequest: ContractRecord;
  callback?: (stored: ContractRecord) => void;
}

interface Earlier {
  id: string;
  commitId: string;
  callback?: (contract: ContractRecord) => void;
}

const contract = serviceModel(
  'contract',
  { commits: [] } as State,
  ({ strict, put }) => ({
    getContract: strict(({ id }: { id: string }) => getContractById(id), { keep: (read) => ({ contract: read }) }),
    getContractCommits: strict(({ id }: { id: string; callback?: () => void }) => getContractCommits(id), {
      keep: (commits) => ({ commits }),
      say: ['成功获取版本列表', 'The versions were read'],
    }),
    // Writes, reads the contract back, and then tells the store, the user and the caller, in this
    // order. When the write or the reading fails, the error goes to the caller, and neither the
    // state nor the message changes.
    async updateContract({ id, contractRequest, callback }: Change): Promise<ContractRecord> {
      await updateContract(id, contractRequest);
      // What the server holds after the write counts, not `contractRequest`: fields such as the
      // time of the change are taken from there.
      const stored = await getContractById(id);
      put({ contract: stored });
      message.success(trSaveSuccess());
      callback?.(stored);
      return stored;
    },
    /** Nothing is written: the earlier version counts once it is saved. */
    async rollbackContract({ id, commitId, callback }: Earlier): Promise<void> {
      // The answer is a list, of which the first entry is the version. An empty list ends the call
      // without a message, and the callback isn't called.
      const [earlier] = await getContractCommit(id, commitId);
      if (!earlier) return;
      put({ contract: earlier });
      callback?.(earlier);
      message.success(trStr(`成功切换到版本${commitId}`, `Now at version ${commitId}`));
    },
  }),
  {
    // A payload without `contract` empties the field.
    setContract: (state: State, { contract: given }: Pick<State, 'contract'>) => ({ ...state, contract: given }),
    setCommits: (state: State, { commits }: Pick<State, 'commits'>) => ({ ...state, commits }),
  },
);

declare module '@/core/store' {
  interface Models {
    contract: ShapeOf<typeof contract>;
  }
}
export default contract;
