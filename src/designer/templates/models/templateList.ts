/*
 * Keeps the contract templates as an array that is the whole state. Creating and deleting first
 * call the service and then dispatch getTemplateList, which reads everything again and hands it to
 * updateList; nothing is added or removed locally. When the service call rejects, the new reading
 * doesn't start and the old list stays.
 */
import { defineModel } from '@/core/store';
import { type ContractTemplate, createTemplate, deleteTemplate, getTemplates } from '../ContractTemplateService';

declare module '@/core/store' {
  interface Models {
    templateList: {
      /** The contract templates as the server had them last. */
      state: readonly ContractTemplate[];
      reducers: { updateList: readonly ContractTemplate[] };
      effects: {
        getTemplateList(): Promise<void>;
        createTemplate(template: Pick<ContractTemplate, 'content'>): Promise<void>;
        deleteTemplate(id: string): Promise<void>;
      };
    };
  }
}

export default defineModel('templateList', {
  state: [],
  reducers: { updateList: (_, templates) => templates },
  effects: {
    async getTemplateList(_, { dispatch }) {
      await dispatch({ type: 'templateList/updateList', payload: await getTemplates() });
    },
    async createTemplate(template, { dispatch }) {
      // This is the imported service function: a method's own name is not in scope inside it, so
      // it doesn't call itself.
      await createTemplate(template);
      await dispatch({ type: 'templateList/getTemplateList' });
    },
    async deleteTemplate(id, { dispatch }) {
      await deleteTemplate(id);
      await dispatch({ type: 'templateList/getTemplateList' });
    },
  },
});
