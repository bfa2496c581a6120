/** The access service gives its reasons in Chinese; these are the same in English. */
import { codeConstants, type ResultName } from '@/core/constant';

/**
 * Keyed by the names in `codeConstants`, so a name that isn't there fails to compile. The table
 * needn't be complete: for a result without an entry `englishFor` gives undefined.
 */
const ENGLISH: Partial<Record<ResultName, string>> = {
  USERNAME_EXIST: 'This account name is taken',
  TELNO_EXIST: 'This telephone number is taken',
  ROLENAME_EXIST: 'This role name is taken',
  ROLECODE_EXIST: 'This role code is taken',
  ORGNIZATIONCODE_EXIST: 'This organisation code is taken',
  PERMISSIONNAME_EXIST: 'This permission name is taken',
  PERMISSIONSTRING_EXIST: 'This permission key is taken',
  MENU_PATH_EXIST: 'This menu path is taken',
  ORGANIZATION_TYPE_NAME_EXIST: 'This type name is taken',
  HASNOPARENT: 'Please make the upper record valid first',
  PARENT_ERROR: 'A record cannot stand below itself',
  HASCHILD_MENU: 'It has valid menus below it',
  HASCHILD_PERMISSION: 'It has valid permissions below it',
  HASCHILD_ROLE: 'It has valid roles below it',
  HASCHILD_ORGANIZATION: 'It has valid organisations below it',
  ORGNIZATION_INVALID_EXIST: 'The user belongs to an organisation that is not valid',
  ORGANIZATION_TYPE_HAS_VALID_ORGANIZATIONS: 'Valid organisations are of this type',
  PASSWORD_NAME_EXIST: 'This name is taken',
  PASSWORD_NO_DELETE: 'The default rules cannot be deleted',
  DICT_CODE_EXIST: 'This identifier is taken',
  DICT_DETAIL_LABEL_EXIST: 'This label is taken',
  DICT_DETAIL_VALUE_EXIST: 'This value is taken',
  HASCHILD_DICT_DETAIL: 'It has valid entries below it',
  SC_USERNAMEERROR: 'There is no such account',
  FAILURE: 'The operation failed',
};

/**
 * Built once when the module loads. If two names shared a code, the later one in the table would
 * win.
 */
const byCode = new Map(
  Object.entries(ENGLISH).map(([name, english]) => {
    // `Object.entries` widens the keys to plain strings; the cast restores what the type of
    // `ENGLISH` already ensures.
    const { code, msg } = codeConstants[name as ResultName];
    return [code as number | string, { msg: msg as string, english }];
  }),
);

/** What a refusal says in English, unless the service had words of its own. */
export function englishFor(code: number | string | undefined, said: string | undefined): string | undefined {
  // A Map compares keys strictly, so a code given as the text "7" wouldn't find the number 7.
  const known = code === undefined ? undefined : byCode.get(code);
  // For the code of `FAILURE`, no text or exactly its `msg` gives "The operation failed"; any
  // other text gives undefined, and the caller can keep what the service said. An unknown code
  // gives undefined too.
  return !said || said === known?.msg ? known?.english : undefined;
}
