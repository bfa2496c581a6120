/** Short lists of codes, which the server keeps in its dictionaries. */
import { paths } from '@/core/paths';
import { trStr } from '@/core/utilsI18n';
import { dataIn, read } from './calls';

export interface DictionaryEntry {
  id: string;
  label: string;
  value: string;
  valid?: string;
}

interface Dictionary {
  dictDetails?: DictionaryEntry[];
}

export const getDictdetail = ({ code }: { code: string }) => read<Dictionary>(paths.dictionary, { code });
export const getRoleScope = ({ code }: { code: string }) => read<Dictionary>(paths.roleScopes, { code });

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
