/** What accounting enters and clears by hand. */
import { importManualentry, updateClearingInfo, updateManualentry } from '@/business/financing';
import { businessDate } from '@/core/clock';
import type { FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { openForm } from '@/forms/openForm';
import type { ListRow } from '@/lists/contract';
import { objectionTo, say } from '@/lists/guardedActions';
import { PK } from './records';

const MANUAL = 'manual_entry_info';

/** The typed entry is stored first, and then booked. It stays open until it is, and is booked once. */
export async function addEntry(): Promise<void> {
  await openForm({
    code: 'handworkBillAdd',
    title: ['手工入账新增', 'New entry'],
    size: 'full',
    values: { postingDate: businessDate() },
    props: (close) => {
      let page: FormPageHandle | undefined;
      return {
        onLoaded: (loaded: FormPageHandle) => {
          page = loaded;
        },
        // The books may still refuse it: "saved" would belie that.
        buttonOnClick: { saveHandler: () => page?.saveHandler({ isQuiet: true }) },
        onDataCreate: async ({ id }: { id: string }) => {
          if (await bookEntry(id)) close();
        },
      };
    },
  });
}

async function bookEntry(id: string): Promise<boolean> {
  try {
    await updateManualentry({ id, collectionName: MANUAL, accountId: signedInUser().currentUser?.id ?? '' });
    message.success(trStr('入账成功', 'Entered in the books'));
    return true;
  } catch (failure) {
    tellFailure(failure);
    return false;
  }
}

/** Workbooks say it in words. */
const SIDES: Readonly<Record<string, string>> = { 借: PK.debit, 贷: PK.credit, Debit: PK.debit, Credit: PK.credit };

/** A row for each line, with a number for its entry. All entries of a workbook are booked, or none. */
export async function importEntries(rows: readonly FormValues[]): Promise<void> {
  try {
    const dataSource = rows.map((row) => ({ ...row, PK: SIDES[String(row.PK)] ?? row.PK }));
    await importManualentry({ dataSource, collectionName: MANUAL });
    message.success(trStr('导入成功', 'Imported'));
  } catch (failure) {
    tellFailure(failure);
  }
}

interface LineRow extends ListRow {
  entryId?: string;
  lineId?: string;
  subjectNumber?: string;
  subjectName?: string;
  clearingNo?: string;
}

/** Lines of one account that settle each other. Answers whether they were cleared. */
export async function clearAccount(rows: readonly LineRow[]): Promise<boolean> {
  const [first] = rows;
  const objection = objectionTo<LineRow>(
    {
      none: ['请选择要清账的明细！', 'Please choose the lines to clear!'],
      refuses: [
        [({ clearingNo }) => clearingNo, ['凭证{documentNo}的明细已清账', 'Entry {documentNo} is cleared already']],
        [
          ({ subjectNumber }) => subjectNumber !== first?.subjectNumber,
          ['请选择同一科目的明细', 'Please choose lines of one account'],
        ],
      ],
    },
    rows,
  );
  if (objection) return say(objection);
  const chosen = await openForm({
    code: 'manualClearing',
    service: 'contract',
    title: ['手工清账', 'Manual clearing'],
    values: {
      subjectName: `${first?.subjectNumber} ${first?.subjectName}`,
      count: rows.length,
      clearingDate: businessDate(),
    },
    isLoose: true,
  });
  if (!chosen) return false;
  try {
    const dataSource = rows.map(({ entryId, lineId }) => ({ entryId, lineId }));
    await updateClearingInfo({ dataSource, clearingDate: String(chosen.formData.clearingDate) });
    message.success(trStr('清账成功', 'Cleared'));
    return true;
  } catch (failure) {
    tellFailure(failure);
    return false;
  }
}
