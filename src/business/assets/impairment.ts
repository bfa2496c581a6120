/** What assets have lost in value by the end of a month. One import has all figures of its reporting date. */
import { isMonthEnd } from '@/core/dateUtil';
import dayjs from '@/core/dayjs';
import { type FormValues, strict, whereForm } from '@/core/documents';
import { generateId } from '@/core/ids';
import { ask, message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { writeInSteps } from '@/core/steps';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import type { QueryListHandle } from '@/lists/contract';
import { whereSearched } from '@/lists/guardedActions';
import { unreadableIn, withCodes } from '@/lists/import/rows';

const IMPAIRMENTS = { collectionName: 'asset_Impairment', serviceName: 'contract' } as const;

/**
 * Gives an empty string where no date is searched for, which `mayImport` relies on to tell a
 * missing date from a wrong one.
 */
const dateIn = (list: QueryListHandle): string => {
  const { reportingdate } = list.queryFormData;
  return reportingdate ? dayjs(String(reportingdate)).format('YYYY-MM-DD') : '';
};

/**
 * Has to pass before `importImpairments`, which reads the same date again without checking it.
 * "2027-02-28" passes, "2027-02-27" is refused with a message.
 */
export function mayImport(list: QueryListHandle): boolean {
  const date = dateIn(list);
  if (date && isMonthEnd(date)) return true;
  const why = date
    ? trStr('请选择月末', 'Please choose the last day of a month')
    : trStr('请先维护报告日期', 'Please enter the reporting date first') + whereSearched();
  message.error(`${why}!`);
  return false;
}

export async function importImpairments(list: QueryListHandle, read: readonly FormValues[]): Promise<void> {
  const reportingdate = dateIn(list);
  const { schema = {} } = list.state;
  const params = list.state.params as Parameters<typeof withCodes>[2];
  const rows = withCodes(read, schema, params);
  // Who has imported it, and when, isn't taken from the file.
  const more = {
    reportingdate,
    createdTime: dayjs().format('YYYY-MM-DD'),
    createdUserId: signedInUser().currentUser?.id,
  };
  // The ids are fixed before anything is written, because `former` later recognises the records of
  // this import by them. `more` is spread last and so wins over columns of the same name.
  const documents = rows.map((row, at) => ({
    id: generateId(more.createdUserId, 'impairment', at),
    content: { formData: { ...row, ...more } },
  }));
  // One value that can't be read stops the whole import before anything is stored or removed. The
  // user's id is blanked only in the copies that are checked.
  const [unreadable] = unreadableIn(
    documents.map(({ content }) => ({ ...content.formData, createdUserId: undefined })),
    schema,
    params,
  );
  if (unreadable) {
    return void message.error(trStr(`未导入任何数据：${unreadable}`, `Nothing was imported: ${unreadable}`));
  }
  // The ascending order matters: `former` takes whatever stands ahead of the first record of this
  // import.
  const stored = async (): Promise<string[]> => {
    const searchFactors = whereForm({ reportingdate });
    const sortFactors = [{ field: ['createdTime'], direction: 'ascend' as const }];
    const found = await strict.getDocumentsByCondition({ payLoad: { ...IMPAIRMENTS, searchFactors, sortFactors } });
    return found.map(({ id }) => id);
  };
  try {
    const before = await stored();
    // An empty file amounts to removing the month, so the user is asked first. Declining leaves
    // everything as it was, and skips the query at the end as well.
    if (!rows.length && !(await ask({ title: trStr(...emptied(reportingdate, before.length)) }))) return;
    /** Of two who import the same month at once, the later one has the figures: each removes what stands before its own. */
    const former = async () => {
      const own = new Set(documents.map(({ id }) => id));
      const ids = await stored();
      const first = ids.findIndex((id) => own.has(id));
      // If a, b, own1, own2, c are stored, a and b go and c stays. With an empty file there are no
      // own records, the index is -1, and all that was found at the start goes.
      return first < 0 ? before : ids.slice(0, first);
    };
    let removed: string[] | undefined;
    // The former figures go once the new ones are there.
    await writeInSteps([
      ...(rows.length
        ? [
            {
              name: trStr('新数据', 'The new figures'),
              write: (how: object) => strict.createDocuments({ ...IMPAIRMENTS, documents }, how),
            },
          ]
        : []),
      {
        name: trStr('删除原有数据', 'Removal of the former ones'),
        async write(how: object) {
          // Worked out only now, as the new records must be stored before they can be found among
          // the others. The result is kept outside the step, so another call of `write` removes
          // the same ids instead of choosing again.
          removed ??= await former();
          if (removed.length) await strict.deleteDocuments({ ...IMPAIRMENTS, ids: removed }, how);
        },
      },
    ]);
    message.success(trStr(`已导入${rows.length}行`, `${rows.length} rows imported`));
  } catch (failure) {
    tellFailure(failure);
  }
  // Also reached after a failure, when some of the steps may already have been carried out.
  await list.onQuery();
}

const emptied = (date: string, count: number) =>
  [
    `文件中没有数据，导入将删除${date}的${count}条记录，是否继续？`,
    `The file holds no data: the import would remove the ${count} records of ${date}. Go on?`,
  ] as const;
