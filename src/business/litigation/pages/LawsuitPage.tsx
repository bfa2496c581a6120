/*
 * Shows one lawsuit, new or stored, as a form with panels for its records. For a stored case,
 * loading decides whether the user may change it and fills in parties and receivables that weren't
 * stored yet. The state isOpen governs both the form and the selection in the panels. Two refs
 * reach the rendered panels: `tabs` refreshes them, and `lists` lets the delete buttons find the
 * list behind a code. Saving asks first if it closes the case or gives up records, and refreshes
 * the panels afterwards.
 */
import { Button } from 'antd';
import { type ReactNode, useRef, useState } from 'react';
import { isListedRole } from '@/admin/access/gates';
import type { BusinessDocument } from '@/core/documents';
import { ask } from '@/core/notices';
import { useRecordPlace, useReturn } from '@/core/routing/location';
import { openTab } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import type { ListHandle, ListRow } from '@/lists/contract';
import { RecordPage, type TabsHandle } from '@/lists/RecordPage';
import { partiesOf, receivablesOf, recordedNow } from '../claims';
import { PANEL, removalsIn } from '../panels';
import { isOver, type LawCase, type LawFee, NO, YES } from '../records';

/** Who keeps all cases; others keep those that they have made. */
const KEEPERS = 'roleParameter08';

/** What the server changes when one of these does. */
const FOLLOWERS: Readonly<Record<string, string>> = {
  [PANEL.agency]: PANEL.fee,
  [PANEL.enforcement]: PANEL.fee,
  [PANEL.compromise]: PANEL.receivables,
  [PANEL.bankruptcy]: PANEL.receivables,
};

/** A case before court, with a panel for each thing that happens in it. */
export default function LawsuitPage({ location }: ScreenProps) {
  const { id } = location.query;
  const place = useRecordPlace(location, id);
  // A stored case starts closed until judge has answered; a new one has no creator to compare and
  // is open at once.
  const [isOpen, setOpen] = useState(!id);
  const tabs = useRef<TabsHandle>(null);
  const lists = useRef(new Map<string, ListHandle>());

  const judge = async ({ createdUserId, content }: Partial<BusinessDocument<LawCase>>) => {
    const isOwn = createdUserId === signedInUser().currentUser?.id;
    // A case that is over stays closed for everybody, and the role is looked up only if the user
    // hasn't made the case.
    setOpen(!isOver(content?.formData ?? {}) && (isOwn || (await isListedRole(KEEPERS))));
  };
  // Fees are paid elsewhere.
  useReturn(() => tabs.current?.refresh([PANEL.fee]));
  return (
    <RecordPage
      relation="litigationManagementRelation"
      service="contract"
      id={id}
      place={place}
      readonly={!isOpen}
      tabsRef={tabs}
      form={{
        initFormData: id ? undefined : { ...recordedNow() },
        async onDataInit(document) {
          const stored = document as BusinessDocument<LawCase>;
          if (!stored.id) return;
          // Both work on the same loaded document at once: judge only reads it and sets the state,
          // while complete writes into it.
          await Promise.all([judge(stored), complete(stored)]);
        },
        // Without earlier values isMeant compares with an empty case, so no answer counts as given
        // up.
        validate: ({ state }) => isMeant(state.currentFormData, state.auditFormData?.content?.formData),
        onDataCreate: ({ currentFormData }) => {
          // Giving up an answer deletes records in several panels, so all of them are read again
          // after a save.
          tabs.current?.refresh(Object.values(PANEL));
          if (isOver(currentFormData as LawCase)) setOpen(false);
        },
        refData: { _panelExtraWrapper: withFiles },
      }}
      arrange={(children, { formData }) => {
        const { isAgent, isSecurityGuard }: LawCase = formData;
        // An unanswered question hides its panel just as a "no" does. An entry for a panel that
        // stays is false, which equals no code and so removes nothing.
        const hidden = [isAgent !== YES && PANEL.agency, isSecurityGuard !== YES && PANEL.preservation];
        return children.filter(({ code }) => !hidden.includes(code as never));
      }}
      tabs={({ code }) => ({
        ref: (list) => {
          // React calls a ref with null when the list goes away; only real handles are stored.
          if (list) lists.current.set(code, list as ListHandle);
        },
        hideSelection: !isOpen,
        ...(code === PANEL.fee && { rowEditable: isFeeOpen }),
        ...(code === PANEL.receivables && { readonlyPage: true, hideSelection: true }),
      })}
      refData={({ id: caseId, formData }) => {
        const { custId, singleFactorProtocolCode }: LawCase = formData;
        // The lookup is handed over as a function because the lists enter the map only once they
        // are rendered; it is read when a button is pressed.
        return {
          debtorUniqueId: custId,
          singleFactorProtocolCode,
          ...removalsIn(caseId, (code) => lists.current.get(code)),
        };
      }}
      appendData={({ formData }) => ({ debtorUniqueId: (formData as LawCase).custId })}
      onTabChange={(code) => {
        // A change in the agency panel refreshes the fees, for instance; a code without an entry
        // refreshes nothing.
        const follower = FOLLOWERS[code];
        if (follower) tabs.current?.refresh([follower]);
      }}
    />
  );
}

/** Nobody opens a closed case again, and with its "no" go the records that a "yes" has led to. */
async function isMeant(now: LawCase, before: LawCase = {}): Promise<boolean> {
  // Only a step from YES to NO counts; an answer that was empty before has led to no records.
  const isGivenUp = (field: 'isAgent' | 'isSecurityGuard') => before[field] === YES && now[field] === NO;
  const questions = [
    isGivenUp('isAgent') &&
      trStr('代理记录及未支付的律师代理费将被删除。', 'The lawyers and their unpaid fees will be deleted.'),
    isGivenUp('isSecurityGuard') &&
      trStr('保全记录及保全代理费将被删除。', 'What is preserved and the fees for that will be deleted.'),
    isOver(now) &&
      trStr(
        '结案后，案件及其各项记录不能再修改。',
        'Once it is closed, the case and all its records stay as they are.',
      ),
  ].filter(Boolean);
  // With nothing to ask about, the save goes ahead without a dialog; otherwise the user's answer
  // decides.
  return (
    !questions.length ||
    ask({
      title: trStr('确定保存吗？', 'Save this?'),
      content: questions.map((one) => <div key={String(one)}>{one}</div>),
    })
  );
}

/** Fees that follow from an agreement, or are being paid, are only looked at. */
const isFeeOpen = ({ content }: ListRow): boolean => {
  // A fee is editable only if isRemove isn't NO and it has no planCollectDate; a row without
  // content counts as editable.
  const { isRemove, planCollectDate }: LawFee = content?.formData ?? {};
  return isRemove !== NO && !planCollectDate;
};

/** What stood there when the case was stored stays. */
async function complete({ alteredUserId, alteredTime, content }: BusinessDocument<LawCase>): Promise<void> {
  const { formData } = content;
  // A stored list of parties is kept, even an empty one, and no query is sent.
  if (formData.accuseds) return;
  const [accuseds, contractInfo] = await Promise.all([partiesOf(formData), receivablesOf(formData)]);
  // One flag decides on both fields, so that operator and time come from the same source: either
  // the recorded pair or the last alteration.
  const isKnown = Boolean(formData.litigationOperator);
  Object.assign(formData, {
    ...{ accuseds, contractInfo },
    litigationOperator: isKnown ? formData.litigationOperator : alteredUserId,
    litigationTime: isKnown ? formData.litigationTime : alteredTime,
  });
}

/** Panels are told by their stored titles, whatever the language. */
const withFiles = (panel: string, items: ReactNode[]): ReactNode[] =>
  panel === '被执行人列表'
    ? [
        ...items,
        <Button key="files" type="link" size="small" onClick={() => openTab('/FileManagement/DMSFileManagement')}>
          {trStr('查看资料', 'Files')}
        </Button>,
      ]
    : items;
