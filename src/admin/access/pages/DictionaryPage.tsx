/*
 * Lists the dictionaries with a search and an export and, for those who may edit, ways to add,
 * change and turn them valid or invalid. `useAccessList` joins the reader, the cells and the
 * operations of a row, and `RowsPage` draws what it returns. Whatever changes a dictionary ends in
 * `list.ask`, so that the rows are read again. Search and export build their conditions with the
 * same `queryOf`, and a new search goes back to page 1.
 */
import { type Action, adding } from '@/components/Actions';
import { Nothing } from '@/components/Nothing';
import { SearchBoxes } from '@/components/SearchBoxes';
import { codeConstants } from '@/core/constant';
import { exportFile } from '@/core/request';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { NameLink, RowsPage } from '@/lists/rows/RowsPage';
import type { Conditions, ReadRows, RowsOfPage } from '@/lists/rows/useRows';
import { type Answer, pagingOf, rowsIn } from '../calls';
import { handleShow } from '../checks';
import type { Dictionary } from '../dictionary';
import { change } from '../saving';
import { validityBox } from '../Validity';
import { editDictionary, openDictionary } from './DictionaryDialog';
import { openEntries } from './DictionaryEntries';
import { type AccessRow, useAccessList } from './useAccessList';

/**
 * The dictionary's own fields together with those that `useAccessList` wants of a row.
 */
type Row = Dictionary & AccessRow;

/**
 * The search box yields one validity but the request takes a list: `{ name: 'a', valid: '1' }`
 * becomes `{ name: 'a', valid: ['1'] }`, and no choice becomes an empty list. The other conditions
 * pass unchanged.
 */
const queryOf = ({ valid, ...texts }: Conditions) => ({ ...texts, valid: valid ? [valid] : [] });

/**
 * The cast only informs the type checker; the fields of the rows aren't checked at run time.
 */
const read: ReadRows<Row> = (query) =>
  rowsIn(dispatch({ type: 'dictionary/queryDict', ...queryOf(query.conditions), page: pagingOf(query) })) as Promise<
    RowsOfPage<Row>
  >;

/** The short lists of codes that the screens of access control choose from. */
export default function DictionaryPage() {
  // Hands `change` the question, the write and the success text for either direction, and reads
  // the list again only if `change` reports that it was done.
  const turn = async (dictionary: Row, isValid: boolean) => {
    const { name } = dictionary;
    const isDone = await change({
      question: isValid
        ? trStr(`确定将${name}置有效吗？`, `Make ${name} valid?`)
        : trStr(`确定将${name}置无效吗？`, `Make ${name} invalid?`),
      // `valid: '1'` must follow the spread, or the row's old value would win. Making a dictionary
      // invalid goes through `removeDict` instead, and its answer passes `inOwnWords` so that a
      // refusal can be explained.
      write: async () =>
        isValid
          ? dispatch({ type: 'dictionary/modifyDict', ...dictionary, valid: '1' })
          : inOwnWords(await dispatch({ type: 'dictionary/removeDict', ...dictionary })),
      done: isValid ? trStr('字典置有效成功', 'It is valid now') : trStr('字典置无效成功', 'It is invalid now'),
    });
    // `list` is declared further down, which works because this runs on a click, after the render
    // has assigned it.
    if (isDone) await list.ask();
  };
  // Without `dict:edit` a row offers nothing. With it, a row whose `valid` is '0' can only be made
  // valid again, while others can be edited or made invalid.
  const operations = (dictionary: Row): Action[] => {
    if (!handleShow('dict:edit')) return [];
    if (dictionary.valid === '0') {
      return [{ text: trStr('置有效', 'Make valid'), onClick: () => turn(dictionary, true) }];
    }
    return [
      { text: trStr('编辑', 'Edit'), onClick: () => openDictionary(dictionary.id, list.ask) },
      { text: trStr('置无效', 'Make invalid'), kind: 'refusal', onClick: () => turn(dictionary, false) },
    ];
  };
  const list = useAccessList<Row>({
    kind: 'dict',
    read,
    nameField: 'name',
    cells: {
      name: (dictionary) => <NameLink onClick={() => void openEntries(dictionary)}>{trStr(dictionary.name)}</NameLink>,
    },
    operations,
  });
  // Uses the conditions of the list's current query and sends no page numbers with them.
  const takeOut = () =>
    exportFile(undefined, '/api/rbac/dict/export', queryOf(list.rows.query.conditions), 'DictExport.xlsx');
  // Once the new dictionary is saved, its id is used to open it straight away, while the list
  // behind it is read again.
  const add = adding(() =>
    editDictionary(undefined, async ({ id }) => {
      await Promise.all([list.ask(), openDictionary(id, list.ask)]);
    }),
  );
  return (
    <RowsPage
      {...list.shown}
      name={trStr('数据字典', 'Dictionaries')}
      actions={[{ text: trStr('导出', 'Export'), onClick: takeOut }, ...(handleShow('dict:edit') ? [add] : [])]}
      search={
        <SearchBoxes
          boxes={[
            { name: 'name', label: trStr('字典名称', 'Dictionary') },
            { name: 'code', label: trStr('字典标识', 'Identifier') },
            validityBox(),
          ]}
          onSearch={(conditions) => list.ask({ currentPage: 1, conditions })}
        />
      }
      nothing={<Nothing>{trStr('没有符合条件的字典', 'No dictionary fits the search')}</Nothing>}
    />
  );
}

/**
 * Replaces the message for one code only, in a copy that keeps the code, so whoever receives it
 * can still tell a refusal from a success. Other answers are returned as they are.
 */
const inOwnWords = (answer: Answer<unknown>): Answer<unknown> =>
  answer.code === codeConstants.HASCHILD_DICT_DETAIL.code
    ? { ...answer, message: trStr('该字典存在有效字典项', 'It has valid entries') }
    : answer;
