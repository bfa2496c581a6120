/*
 * Keeps the form for personal information in the store as an object, while the server answers with
 * text. Both effects go through one helper that parses the answer, and then dispatch setTemplate,
 * which replaces the whole state. The store therefore shows what the server answered, not what was
 * sent. When the helper throws, for example on a form that isn't valid JSON, the dispatch is not
 * reached and the earlier state stays.
 */
import { type RequestOptions, strictRequest } from '@/core/request';
import { defineModel } from '@/core/store';

/** The form by which personal information is entered. */
export interface PersonalTemplate {
  /**
   * Missing in the initial state, which has only an empty form.
   */
  id?: string;
  form: object;
}

declare module '@/core/store' {
  interface Models {
    personalTemplate: {
      state: PersonalTemplate;
      reducers: { setTemplate: { newTemplate: PersonalTemplate } };
      effects: {
        getTemplate(): Promise<void>;
        /** Without an id nothing is sent. */
        updateTemplate(change: { id?: string; formType: string; form: unknown }): Promise<void>;
      };
    };
  }
}

/** The server keeps the form as JSON text. */
async function ask(path: string, options?: RequestOptions): Promise<PersonalTemplate> {
  // Takes the text out and puts the parsed object in its place; the other fields of the answer
  // pass through as they came.
  const { form, ...template } = await strictRequest<{ id: string; form: string }>(`/api/infoTemplates${path}`, options);
  return { ...template, form: JSON.parse(form) as object };
}

export default defineModel('personalTemplate', {
  state: { form: {} },
  reducers: { setTemplate: (_, { newTemplate }) => newTemplate },
  effects: {
    async getTemplate(_, { dispatch }) {
      const newTemplate = await ask('?type=PersonalTemplate');
      await dispatch({ type: 'personalTemplate/setTemplate', newTemplate });
    },
    async updateTemplate({ id, formType, form }, { dispatch }) {
      if (!id) return;
      // Both values are encoded so that they can't alter the path or the query: an id "a/b"
      // becomes "a%2Fb".
      const path = `/${encodeURIComponent(id)}?type=${encodeURIComponent(formType)}`;
      const newTemplate = await ask(path, { method: 'PUT', body: form });
      await dispatch({ type: 'personalTemplate/setTemplate', newTemplate });
    },
  },
});
