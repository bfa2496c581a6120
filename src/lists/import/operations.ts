/** What the import button of a list does. */
import { widgetNameOf } from '@/admin/templates/fields';
import type { DocumentSchema } from '@/admin/templates/types';
import { type FormValues, strict } from '@/core/documents';
import { message, modal } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { dispatch, getState } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { labelOf } from '@/engine';
import type { ImportSettings } from '../contract';
import { withProgress } from '../export/progress';
import type { QueryListController } from '../QueryListController';
import { type Names, prepareRows, storeRows, unreadableIn, withCodes } from './rows';
import { chooseWorkbook, readSheet } from './sheet';

/** Takes a workbook from the user and hands its rows to the screen, or to the list's own import. */
export async function importWorkbook(list: QueryListController): Promise<void> {
  const { beforeImportExcel, doImportExcel, takesEmptyFiles } = list.props;
  const file = await chooseWorkbook();
  if (!file || (await beforeImportExcel?.(file)) === false) return;
  const { schema = {} } = list.state;
  const rows = await readSheet(file, schema);
  const isKnown = rows.some((row) => Object.keys(row).some((name) => schema.properties?.[name]));
  if (!rows.length && !(doImportExcel && takesEmptyFiles))
    message.warning(trStr('文件中没有数据', 'The file holds no data'));
  // Another list's file, most likely. A screen of its own may know what to do with it, but not one that would put it in the
  // place of what is there.
  else if (rows.length && !isKnown && !(doImportExcel && !takesEmptyFiles))
    message.error(
      trStr('文件中没有本列表的列，未导入', 'None of the columns belongs to this list; nothing was imported'),
    );
  else if (doImportExcel) await doImportExcel(file, rows, settingsOf(list));
  else await list.doImportExcel(file, rows, settingsOf(list));
}

/** The settings stand beside the button that imports. */
function settingsOf({ state: { schema } }: QueryListController): ImportSettings {
  const buttons = [...(schema?.buttons ?? []), ...(schema?.listSchema?.buttons ?? [])];
  return (buttons.find(({ onClick }) => onClick === 'doImportExcel') ?? {}) as ImportSettings;
}

const MOST_NAMED = 10;

/** A list doesn't wait for the names of its people when it opens; an import needs them. */
async function namesFor({ properties = {} }: DocumentSchema): Promise<Names> {
  const widgets = Object.values(properties).map(widgetNameOf);
  const isMissing = () => {
    const { allUserIdAndName, AllGroupIdAndName } = getState().user;
    return (
      (widgets.includes('RbacUserSelectWidget') && !allUserIdAndName) ||
      (widgets.includes('RbacGroupSelectWidget') && !AllGroupIdAndName)
    );
  };
  if (isMissing())
    await Promise.all([
      dispatch({ type: 'user/getAllUserIdAndName' }),
      dispatch({ type: 'user/getAllGroupIdAndName' }),
    ]);
  if (isMissing())
    throw new Error(
      trStr('未能读取人员名单，未导入任何数据', 'The names of people could not be read; nothing was imported'),
    );
  return getState().user;
}

/** Stores one document for each row, and tells what became of them. */
export async function importRows(
  list: QueryListController,
  rows: readonly FormValues[],
  settings: ImportSettings = {},
): Promise<void> {
  if (!rows.length) return;
  const { schema = {} } = list.state;
  const { serviceName = list.serviceName, collectionName = '' } = list.state.template?.content ?? {};
  const { notRepeat = [], transform, serviceName: lookedUpIn, collectionName: lookedUp = '' } = settings;
  // Without the column that tells rows apart, all of them but the first would count as repeated.
  const missing = notRepeat.find((name) => rows.length > 1 && rows.every((row) => row[name] === undefined));
  if (missing) {
    const label = labelOf({ schema: schema.properties?.[missing] ?? {}, label: missing });
    throw new Error(trStr(`文件中没有“${label}”，未导入`, `The file holds no column "${label}"; nothing was imported`));
  }
  const known = transform?.length
    ? await strict.getDocuments({ serviceName: lookedUpIn, collectionName: lookedUp, condition: {} })
    : [];
  const names = await namesFor(schema);
  const prepared = prepareRows(withCodes(rows, schema, list.props.params, names), settings, known);
  const unreadable = unreadableIn(prepared, schema, list.props.params, names);
  if (unreadable.length) {
    modal.error({
      title: trStr(
        '有无法识别的内容，未导入任何数据',
        "Some values aren't known or can't be read; nothing was imported",
      ),
      content: unreadable.slice(0, MOST_NAMED).join(trStr('；', '; ')) + (unreadable.length > MOST_NAMED ? ' …' : ''),
    });
    return;
  }
  try {
    await withProgress(trStr('正在导入', 'Importing'), (show) =>
      storeRows(prepared, { serviceName, collectionName }, show),
    );
    const dropped = rows.length - prepared.length;
    message.success(
      trStr(`已导入${prepared.length}行`, `${prepared.length} rows imported`) +
        (dropped ? trStr(`，重复的${dropped}行未导入`, `, ${dropped} repeated rows left out`) : ''),
    );
  } catch (error) {
    tellFailure(error, (why) => message.error(trStr(`未导入任何数据：${why}`, `Nothing was imported: ${why}`)));
  }
  await list.onQuery({ pageFlag: true });
}
