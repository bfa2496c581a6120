/*
 * Keeps form schemas in the store by code. `getByCode` dispatches `setByCode`, which replaces the
 * entry of that code and leaves the others as they are.
 */
import type { DocumentSchema } from '@/admin/templates/types';
import { defineModel } from '@/core/store';

declare module '@/core/store' {
  interface Models {
    formSchema: {
      /** The form schemas that screens have kept, by code. */
      state: Readonly<Record<string, DocumentSchema>>;
      reducers: { setByCode: { code: string; schema: DocumentSchema } };
      effects: { getByCode(of: { code: string }): Promise<void> };
    };
  }
}

/** What every code begins with. */
const DEFINITION: DocumentSchema = {
  type: 'object',
  title: '模板定义',
  properties: { name: { type: 'string' }, haha: { type: 'string' } },
  description: '',
  required: ['name', 'haha'],
};

export default defineModel('formSchema', {
  state: {},
  reducers: { setByCode: (state, { code, schema }) => ({ ...state, [code]: schema }) },
  effects: {
    // Makes no request: whatever the code, `DEFINITION` is stored, also over a schema that was
    // kept there before.
    async getByCode({ code }, { dispatch }) {
      await dispatch({ type: 'formSchema/setByCode', code, schema: DEFINITION });
    },
  },
});
