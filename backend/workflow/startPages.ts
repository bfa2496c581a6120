/** The start page of a process: what is chosen or filled in there, and what the process gets of it. */
import type { ContextKey } from '@/workflow/context';
import { definitionId } from './definitions';

export interface StartPage {
  /** The list to choose from, or else the form to fill in. */
  queryCode?: string;
  code?: string;
  serviceName: string;
  emptyMsg?: string;
  /** What the process begins with, and where that stands in the chosen row; in a list, in all that were chosen. */
  contextMap: { readonly [K in ContextKey]?: string | readonly [string] };
  /** A form that is asked for before, where it says `when` only then. */
  modalConfig?: { schemaCode: string; modalProps?: { title?: string }; when?: string };
  /** Of what was chosen, one such process runs at a time. */
  conditionArray?: readonly { contextKey: ContextKey; path: string; message?: string }[];
}

export const startOf = (key: string, page: StartPage) => {
  const flowDefId = definitionId(key);
  return {
    id: `flowConfig-${key}`,
    schemaUniqueCode: 'flowSubmitConfig',
    content: { formData: { flowDefId, flowCreatePageConfig: { procDefId: flowDefId, ...page } } },
  };
};
