/** The start page of a process: what is chosen or filled in there, and what the process gets of it. */
import { definitionId } from './definitions';

interface StartPage {
  /** The list to choose from. */
  queryCode: string;
  serviceName: string;
  emptyMsg: string;
  contextMap: Readonly<Record<string, string>>;
  /** A form that is asked for before, where it says `when` only then. */
  modalConfig?: { schemaCode: string; modalProps?: { title?: string }; when?: string };
  /** Of what was chosen, one such process runs at a time. */
  conditionArray?: readonly { contextKey: string; path: string; message?: string }[];
}

export const startOf = (key: string, page: StartPage) => {
  const flowDefId = definitionId(key);
  return {
    id: `flowConfig-${key}`,
    schemaUniqueCode: 'flowSubmitConfig',
    content: { formData: { flowDefId, flowCreatePageConfig: { procDefId: flowDefId, ...page } } },
  };
};
