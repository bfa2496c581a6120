import type { RouteRecord } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';

/** Stored ones have their English in the dictionary. */
type Said = string | readonly [chinese: string, english: string];

/** How a start page looks and what the new process gets: data, stored for each process definition. */
export interface StartConfig {
  /** The process is started from rows of this list, or else from the values of the form `code`. */
  queryCode?: string;
  code?: string;
  serviceName?: string;
  /** The process that is created. */
  procDefId: string;
  /** Starts without any row. */
  doNotCheckSelectRow?: boolean;
  emptyMsg?: Said;
  /** A form that is asked for before the start; with `when`, an expression over the `records`, only where that holds. */
  modalConfig?: { schemaCode: string; modalProps?: { title?: string }; sysDocumentEditProps?: object; when?: string };
  /** The same process must not run twice for a record: its context holds these values of the record already. */
  conditionArray?: readonly { contextKey: string; path: string; message?: Said }[];
  /** Only a process that holds all of these values is the same. */
  areConditionsJoined?: boolean;
  /** An expression over the `records` that has to hold, and what is said otherwise. */
  demand?: { that: string; message: Said };
  contextMap?: Record<string, unknown>;
}

export interface StartRoute extends RouteRecord {
  usual?: Omit<StartConfig, 'procDefId'>;
}

export const sayingOf = (said: Said): string => (typeof said === 'string' ? trStr(said) : trStr(...said));
