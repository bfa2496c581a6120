import { isEqual } from 'lodash-es';
import { defineModel } from '@/core/store';
import { apiDelete, apiGetAll, getTemplateByCode, type TemplateQuery } from '../service';
import type { FoundTemplate, TemplateRecord } from '../types';

interface SysTemplateState {
  /** The loaded templates by code; for a code that doesn't exist a record without `content.schema`. */
  templates: Readonly<Record<string, FoundTemplate>>;
  /** What the last search found. */
  templateList: readonly TemplateRecord[];
  /** All stored templates, for the page that edits one. */
  templatesDb: readonly TemplateRecord[];
  /** "all" or a value of the parameter type `SchemaCategory`. */
  currentEditSchemaCategory: string;
}

declare module '@/core/store' {
  interface Models {
    sysTemplate: {
      state: SysTemplateState;
      reducers: {
        keepTemplate: { code: string; template: FoundTemplate };
        setAll: Partial<SysTemplateState>;
      };
      effects: {
        getTemplateByCode(payload: {
          code: string;
          serviceName?: string;
          key?: string;
          /** Called in any case; with nothing when the template could not be read, which also rejects. */
          callback?: (template?: FoundTemplate) => void;
        }): Promise<FoundTemplate>;
        apiGetAll(payload?: { queryCondition?: TemplateQuery }): Promise<readonly TemplateRecord[]>;
        initTemplate(): Promise<void>;
        apiDelete(payload: { deleteId: string; callback?: () => void }): Promise<void>;
      };
    };
  }
}

/** The answer of an overtaken search isn't kept. */
let searches = 0;

export default defineModel('sysTemplate', {
  state: { templates: {}, templateList: [], templatesDb: [], currentEditSchemaCategory: 'all' },
  reducers: {
    // A template that was read again and hasn't changed must not redraw the screens that show it.
    keepTemplate: (state, { code, template }) =>
      isEqual(state.templates[code], template)
        ? state
        : { ...state, templates: { ...state.templates, [code]: template } },
    setAll: (state, changes) => ({ ...state, ...changes }),
  },
  effects: {
    async getTemplateByCode({ code, serviceName, callback }, { dispatch }) {
      const template = await getTemplateByCode(code, serviceName).catch((error) => {
        callback?.();
        throw error;
      });
      await dispatch({ type: 'sysTemplate/keepTemplate', code, template });
      callback?.(template);
      return template;
    },
    async apiGetAll(payload, { dispatch }) {
      searches += 1;
      const search = searches;
      const templateList = await apiGetAll(payload?.queryCondition);
      if (search === searches) await dispatch({ type: 'sysTemplate/setAll', templateList });
      return templateList;
    },
    async initTemplate(_, { dispatch }) {
      await dispatch({ type: 'sysTemplate/setAll', templatesDb: await apiGetAll() });
    },
    async apiDelete({ deleteId, callback }) {
      await apiDelete(deleteId);
      callback?.();
    },
  },
});
