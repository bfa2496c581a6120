/*
 * Shows limits in a table with a link for each side, debtors and guarantors, to what they handed
 * in. A click runs `show`, which picks the customers of that side, fetches their companies and the
 * released lists of the application, and pairs the two by customer. The pairs go to `Lists`, a
 * dialog with a tab for each; without a pair there is only a warning.
 */
import { Button } from 'antd';
import { useState } from 'react';
import { companiesOf, DOCUMENT_LISTS, type DocumentList, displayName, SavedDocuments } from '@/business/customers';
import { Dialog } from '@/components/Dialog';
import { PageTabs } from '@/components/PageTabs';
import { isPhone } from '@/core/device';
import { openDialog } from '@/core/dialogs';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { ListColumn, ListRow } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { partiesOf } from '../../limits/limitParties';
import { type LimitDocument, PARTY } from '../../records';

interface Side {
  key: string;
  title: readonly [chinese: string, english: string];
  /** Said when they have handed in nothing. */
  none: readonly [chinese: string, english: string];
  /**
   * Decides by role which parties of a limit belong to this side.
   */
  isOn: (custRole: string) => boolean;
}

const isDebtor = (custRole: string) => custRole === PARTY.own || custRole === PARTY.shares;
const DEBTORS: Side = {
  key: 'debDocList',
  title: ['债务人资料', 'Of the debtors'],
  none: ['无债务人资料', 'The debtors have handed in nothing'],
  isOn: isDebtor,
};
const SIDES: readonly Side[] = [
  DEBTORS,
  {
    key: 'guaDocList',
    title: ['担保人资料', 'Of the guarantors'],
    none: ['无担保人资料', 'The guarantors have handed in nothing'],
    // Being the plain opposite of the debtors, this puts each role on exactly one side; a role
    // that is added later lands here unless `isDebtor` names it.
    isOn: (custRole) => !isDebtor(custRole),
  },
];

/** The limits in force, each with what its customers had handed in when it was approved. */
export default function DocumentInquiryPage() {
  // On a phone a tap on the row itself opens the debtors' documents; elsewhere only the links in
  // the columns do.
  return (
    <QueryList
      queryCode="documentInquiryQuery"
      serviceName="credit"
      noAddButton
      noRemoveButton
      hideOperationColumn
      hideSelection
      onClickTableItem={isPhone() ? (row) => void show(DEBTORS, row).catch(tellFailure) : undefined}
      appendColumns={SIDES.map(columnOf)}
    />
  );
}

const columnOf = (side: Side): ListColumn => ({
  key: side.key,
  title: trStr(...side.title),
  width: 110,
  // The lists are looked up by `applyId`, so a row without one gets no link. `Boolean` keeps React
  // from printing an empty or zero id in the cell.
  render: (_, row) =>
    Boolean(row.content?.formData.applyId) && (
      <Button type="link" size="small" onClick={() => void show(side, row).catch(tellFailure)}>
        {/* Cards have no headings. */}
        {isPhone() ? trStr(...side.title) : trStr('详情', 'Details')}
      </Button>
    ),
});

interface HandedIn {
  name: string;
  list: DocumentList;
}

async function show({ title, none, isOn }: Side, row: ListRow): Promise<void> {
  const limit = row as unknown as LimitDocument;
  // Parties of the other side yield an empty array, which `flatMap` drops.
  const ids = partiesOf([limit]).flatMap(({ custId, custRole }) => (isOn(custRole) ? custId : []));
  // Neither request needs the other's answer, so they run together. The lists are those of the
  // whole application; the pairing below narrows them to this side.
  const [companies, lists] = await Promise.all([
    companiesOf(ids),
    strict.getReleasedDocuments<DocumentList>({
      ...DOCUMENT_LISTS,
      condition: { applyId: limit.content.formData.applyId },
    }),
  ]);
  // A company without a list drops out, so three companies with two lists make two tabs, in the
  // order of the companies. Should a customer have several lists, the first one found counts.
  const handedIn = companies.flatMap(({ uniqueId, content }): HandedIn[] => {
    const list = lists.find((one) => one.content.formData.custId === uniqueId);
    return list ? [{ name: displayName(content.formData), list }] : [];
  });
  if (!handedIn.length) return void message.warning(`${trStr(...none)}!`);
  await openDialog<void>((close) => <Lists title={trStr(...title)} handedIn={handedIn} close={() => close()} />);
}

function Lists({ title, handedIn, close }: { title: string; handedIn: readonly HandedIn[]; close: () => void }) {
  // The first tab is open at the start. `show` never opens the dialog without at least one entry.
  const [open, setOpen] = useState(handedIn[0]?.list.uniqueId ?? '');
  const shown = handedIn.find(({ list }) => list.uniqueId === open);
  return (
    <Dialog size="full" open title={title} footer={null} onCancel={close}>
      <PageTabs
        isInBody
        open={open}
        onOpen={setOpen}
        tabs={handedIn.map(({ name, list }) => ({ key: list.uniqueId, text: name }))}
      />
      {shown && <SavedDocuments key={open} list={shown.list} />}
    </Dialog>
  );
}
