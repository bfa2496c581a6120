/** Short lists of codes, which the server keeps in its dictionaries. */
import type { Page } from '@/core/documents';
import { paths } from '@/core/paths';
import { trStr } from '@/core/utilsI18n';
import { dataIn, read, type Search, search, write } from './calls';

export interface DictionaryEntry {
  id: string;
  /** None at the top. */
  parentId?: string;
  label: string;
  /** What the screens that use the dictionary store. */
  value: string;
  sort?: number;
  valid?: string;
  children?: DictionaryEntry[];
}

export interface Dictionary {
  id: string;
  name: string;
  /** By which screens ask for it. */
  code: string;
  valid?: string;
  dictDetails?: DictionaryEntry[];
}

export const getDictdetail = ({ code }: { code: string }) => read<Dictionary>(paths.dictionary, { code });
export const getRoleScope = ({ code }: { code: string }) => read<Dictionary>(paths.roleScopes, { code });

export const queryDict = (query: Search) => search<Page<Dictionary>>(paths.dictionaries, query);
export const getDictById = ({ id }: { id: string }) => read<Dictionary>(`${paths.dictionaries}/${id}`);
/** `once` stands for the dialog: what arrived although its answer was lost doesn't arise again. */
export const addDict = ({ once, ...fields }: Omit<Dictionary, 'id'> & { once?: object }) =>
  write<Dictionary>('POST', paths.dictionaries, fields, { once });
export const modifyDict = (dictionary: Dictionary) => write<Dictionary>('PUT', paths.dictionaries, dictionary);
/** Makes it invalid. */
export const removeDict = (dictionary: Dictionary) => write<Dictionary>('DELETE', paths.dictionaries, dictionary);

export const getDictDetailById = ({ id }: { id: string }) => read<DictionaryEntry>(`${paths.dictionaryEntries}/${id}`);
export const queryDictDetail = (query: { dict: string; label?: string }) =>
  read<DictionaryEntry[]>(paths.dictionaryEntries, query);

interface EntryOf extends DictionaryEntry {
  dictId: string;
}
/** Both answer with the whole dictionary. */
export const addDictDetail = (entry: Omit<EntryOf, 'id'>) => write<Dictionary>('POST', paths.dictionaryEntries, entry);
export const modifyDictDetail = (entry: EntryOf) => write<Dictionary>('PUT', paths.dictionaryEntries, entry);

/** The entries as a select takes them; those that are not valid can't be chosen. */
export const optionsOf = async (asked: ReturnType<typeof getDictdetail>) =>
  (dataIn(await asked)?.dictDetails ?? []).map(({ label, value, valid }) => ({
    value,
    label: trStr(label),
    disabled: valid !== '1',
  }));

export type Options = Awaited<ReturnType<typeof optionsOf>>;

export const labelIn = (options: Options | undefined, value: string | undefined): string =>
  options?.find((option) => option.value === value)?.label ?? '';
