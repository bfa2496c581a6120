/*
 * Shows customers who are late on one of two sheets, chosen by the workSheet field of the list's
 * query form. A search reads that field, switches the columns to the sheet's variant and then runs
 * the query; the stored query and the export's file name follow the same field. On the summary
 * sheet, collectors get a link in the name column that opens a new contact.
 */
import { useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { PhoneScreen } from '@/components/PhoneScreen';
import dayjs from '@/core/dayjs';
import { usePhone } from '@/core/device';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import type { QueryListHandle, QueryListProps, QueryOptions } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { showVariant } from '@/lists/variants';
import { GROUP } from '../../records';
import { noteContact } from '../recording';

const SUMMARY = '0';
const TITLE = ['催收工作表', 'Collection worksheet'] as const;

/** Which of the template's columns, which stored query and which name of the workbook belong to a sheet. */
const SHEETS: Readonly<Record<string, { variant: 1 | 2; name: readonly [string, string] }>> = {
  [SUMMARY]: { variant: 1, name: ['汇总表', 'Summary'] },
  1: { variant: 2, name: ['明细表', 'Details'] },
};

/**
 * The user's first organization decides, by its whole name. A user in one of the two groups
 * through a second organization does not count as a collector here.
 */
const isCollector = (): boolean => {
  const name = signedInUser().currentUser?.organizations?.[0]?.organizationName ?? '';
  return [GROUP.preDue, GROUP.field].some((group) => group === name);
};

/** The customers who are late, in sum or rent by rent. Collectors note there what was said. */
export default function WorksheetPage() {
  const list = useRef<QueryListHandle>(null);
  const isPhone = usePhone();
  const [shown, setShown] = useState(SUMMARY);
  // Read from the list at the moment of the call, so it can be ahead of shown, which changes at a
  // search. Before the list is mounted it gives an empty text.
  const sheet = () => String(list.current?.queryFormData.workSheet ?? '');

  const search = async (options?: QueryOptions) => {
    const { variant } = SHEETS[sheet()] ?? {};
    if (!list.current) return;
    // The list draws its columns anew with the variant, and then without the links.
    flushSync(() => setShown(sheet()));
    // The order matters: flushSync has already rendered the list with or without its link, so the
    // columns of the variant are drawn with the right one. A sheet that SHEETS does not know skips
    // this step, yet the query still runs.
    if (variant) await showVariant(list.current, variant);
    await list.current.onQuery(options);
  };
  const link: QueryListProps['link'] = {
    column: 'customerName_CN',
    // The query waits until noteContact has settled, so that it runs after the form has been dealt
    // with.
    opens: async (row) => {
      await noteContact(row);
      await list.current?.onQuery({ pageFlag: true });
    },
  };
  // Joins title, sheet and today's date with underscores, as in "Collection worksheet_Summary_"
  // and the day. An unknown sheet leaves the title alone.
  const name = () => {
    const { name } = SHEETS[sheet()] ?? {};
    return [trStr(...TITLE), ...(name ? [trStr(...name), dayjs().format('YYYY-MM-DD')] : [])].join('_');
  };
  const rows = (
    <QueryList
      ref={list}
      queryCode="collectionWorksheet"
      serviceName="archive"
      noAddButton
      noRemoveButton
      hideOperationColumn
      single
      hideSelection="unused"
      link={shown === SUMMARY && isCollector() ? link : undefined}
      onQuery1={search}
      getDocumentsBySqlCodeParamObject={() => ({
        configCode: sheet() === SUMMARY ? 'workSheetSummary' : 'workSheetList',
        serviceName: 'archive',
        collectionName: 'customer_basic_info_res',
      })}
      onMyExport={async () => {
        // Imported on demand, so the export code is loaded at the first export and not with the
        // page.
        const { exportWorkbook } = await import('@/lists/export/operations');
        if (list.current) await exportWorkbook(list.current as never, { fileName: name(), sheetName: trStr(...TITLE) });
      }}
    />
  );
  return isPhone ? <PhoneScreen title={trStr(...TITLE)}>{rows}</PhoneScreen> : rows;
}
