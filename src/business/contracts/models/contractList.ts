/** All contracts that were drawn up from templates, as the server had them last. */
import { defineModel } from '@/core/store';
import { getTemplate } from '@/designer/templates/ContractTemplateService';
import { type ContractRecord, createContract, deleteContract, getContractList, type Origin } from '../records';

interface Drawn extends Origin {
  name?: string;
  /** Stands for what is being drawn up, over several tries. */
  once?: object;
}

declare module '@/core/store' {
  interface Models {
    contractList: {
      state: readonly ContractRecord[];
      reducers: { updateList: readonly ContractRecord[] };
      effects: {
        getContractList(): Promise<readonly ContractRecord[]>;
        createContract(drawn: Drawn): Promise<ContractRecord>;
        deleteContract(id: string): Promise<unknown>;
      };
    };
  }
}

export default defineModel('contractList', {
  state: [],
  reducers: { updateList: (_, contracts) => contracts },
  effects: {
    async getContractList(_, { dispatch }) {
      const contracts = await getContractList();
      await dispatch({ type: 'contractList/updateList', payload: contracts });
      return contracts;
    },
    /** It begins with all that the template says, but for values. */
    async createContract({ name, once, ...origin }) {
      const { content } = await getTemplate(origin.templateId);
      return createContract(origin, { id: null, content: { ...content, name, formData: {} } }, once);
    },
    deleteContract: (id) => deleteContract(id),
  },
});
