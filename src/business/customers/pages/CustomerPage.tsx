/*
 * Puts a company customer's form and tabs on one `RecordPage` and connects them. `page` reaches
 * the form, `tabs` opens and refreshes tabs, and `stored` keeps the customer as last loaded or
 * stored, for handlers to compare with or read from. Saving and releasing first pass checks that
 * may ask the user and stop. A change of tab calls `releaseStored`, except for the visits. Until
 * the business rules have loaded, a notice is drawn instead of the page.
 */
import { Button } from 'antd';
import { orderBy } from 'lodash-es';
import { useRef, useState } from 'react';
import { UserListView } from '@/admin/portal/pages/UserListView';
import { openPlan } from '@/business/market';
import { FinancialReportInstanceSuiteList } from '@/business/reports';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { isPhone } from '@/core/device';
import type { BusinessDocument, FormValues } from '@/core/documents';
import { ask } from '@/core/notices';
import { useRecordPlace } from '@/core/routing/location';
import { openTab } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { say, tellWhy } from '@/engine/telling';
import type { SysDocumentProps } from '@/forms/document/types';
import type { RelationChild } from '@/forms/document/versions';
import { RecordPage, type TabsHandle } from '@/lists/RecordPage';
import { checkCustomerData, loadBusinessRuleConfig, withFieldRights } from '../checks';
import {
  hasStrangeAccount,
  hasUnreleasedReports,
  missingForRelease,
  notTheirs,
  tooManyIndustries,
} from '../companyRules';
import { CustomerComplianceResultView } from '../compliance/ResultList';
import CustomerCategoryDocumentList from '../documents/CustomerCategoryDocumentList';
import CustomerDocumentListShow from '../documents/CustomerDocumentListShow';
import { syncEnterpriseInfo } from '../enterprise/synchronisation';
import { industryOf } from '../industry';
import { updateCollection } from '../problemMark';
import type { Company } from '../records';
import { releaseCompany, releaseStored } from '../releasing';
import { SupplierCustomerListPage } from '../SupplierCustomerListPage';
import { tellIfStopped } from '../stoppedNotice';
import { wrapColumnsRealControl } from '../stoppedPicks';
import { offerLeftVisits, takeOverVisits } from '../visits/takeOver';
import { VisitImport, VisitSheetButton } from '../visits/VisitImport';
import { RelatedParties } from './RelatedParties';
import { ShareholderChart } from './ShareholderChart';

/** Nobody whom the firm gave up is chosen as the controller. */
const CHOICES = { wrapColumnsRealControl: wrapColumnsRealControl({ stopped: 'refused' }) };

/** A company customer with all that belongs to it; whoever opens it may name the tabs to show. */
export default function CustomerPage({ location }: ScreenProps) {
  const { id, readonlyPage, isShowButton, showSchemaCode } = location.query;
  const place = useRecordPlace(location, id);
  // Undefined without `showSchemaCode`, and then no tab is filtered out.
  // 'shareholderInfo,compliance' leaves those two; the filter runs after `withOwnTabs`, so tabs
  // added by this page can be named as well.
  const wanted = showSchemaCode?.split(',');
  const readonly = readonlyPage === 'true';
  const page = useRef<FormPageHandle>(null);
  const tabs = useRef<TabsHandle>(null);
  /** The customer as it was stored last. */
  const stored = useRef<Company>(undefined);
  const [chartState, setChartState] = useState(0);
  // Held beside `stored` because setting it draws the page again and so renews the field rights;
  // the ref changes without a redraw.
  const [customer, setCustomer] = useState<FormValues>();
  const rules = useLookUp('rules', loadBusinessRuleConfig);

  // The industries are checked only when `notTheirs` has no objection, so the user reads one
  // reason at a time. False keeps the form from going on.
  const validate = async ({ state }: FormPageHandle): Promise<boolean> => {
    const said = (await notTheirs(state.currentFormData)) ?? tooManyIndustries(state.currentFormData);
    if (said) say('error', said);
    return !said;
  };

  const saveCustomer = async () => {
    const form = page.current;
    if (!form) return;
    // Hides the `id` of the address: what the form holds now is what counts.
    const { id, currentFormData } = form.state;
    const isStrange = await hasStrangeAccount(id, currentFormData);
    // The question comes only with a strange account; declining leaves the form unsaved.
    if (isStrange && !(await ask(STRANGE_ACCOUNT()))) return;
    await form.saveHandler();
  };

  const releaseCustomer = async () => {
    const form = page.current;
    if (!form) return;
    const { id } = form.state;
    // The checks go from what blocks to what can be waived: something missing opens the tab
    // concerned and ends here, while unreleased reports only need the user's consent.
    const missing = await missingForRelease(id);
    if (missing) {
      tabs.current?.open(missing.tab);
      say('error', missing.said);
      return;
    }
    if ((await hasUnreleasedReports(id)) && !(await ask(UNRELEASED_REPORTS()))) return;
    // Only `false` ends it here; undefined counts as released.
    if ((await form.release()) === false) return;
    say('success', trStr('发布成功', 'Released'));
    // Asked after the release and unable to undo it: incomplete data give a warning beside the
    // success.
    const isComplete = await checkCustomerData(id, 'partyRelation', '发布客户');
    if (!isComplete) say('warning', INCOMPLETE());
  };

  const synchronise = async () => {
    const { id = '' } = page.current?.state ?? {};
    // The stored name is used, so a name typed but not yet saved isn't what the register is asked
    // about.
    const name = stored.current?.custName;
    if (!id || !name) {
      say(
        'error',
        trStr('请先保存客户信息后, 再同步天眼查数据.', 'Please save the customer before you ask the register.'),
      );
      return;
    }
    await syncEnterpriseInfo(id, name);
    tabs.current?.refresh(FROM_REGISTER);
  };

  const noteStored: SysDocumentProps['onDataCreate'] = async ({ id, commitId, currentFormData }, action) => {
    // Compares the former customer with the new one, so it must run before `stored` is overwritten
    // in the next line.
    tellIfStopped('BP', id, stored.current, currentFormData);
    stored.current = currentFormData;
    setCustomer(currentFormData);
    const { busiCustUniqueId: prospect } = currentFormData;
    // Visits are taken over only when a customer is created and names a prospect; later savings
    // end here.
    if (action !== 'create' || !prospect) return;
    await takeOverVisits({ id, uniqueId: id, commitId }, String(prospect));
    tabs.current?.refresh([VISITS]);
  };
  const planVisit = () => {
    const { id: customerId } = page.current?.state ?? {};
    // Name and number come from the last stored customer, so a name still being typed doesn't get
    // into the plan. With nothing stored the name is ''.
    const { custName = '', custId: BPNo } = stored.current ?? {};
    return openPlan({ about: { customerId, custName, BPNo } });
  };
  // Stands after the hooks, so that they run in the same order in each rendering. The rules are
  // only waited for here; their value isn't passed on.
  if (!rules.value) return <Unanswered {...rules} />;

  return (
    <RecordPage
      ref={page}
      tabsRef={tabs}
      relation="partyRelation"
      service="customer"
      id={id}
      place={place}
      readonly={readonly}
      wrapTemplate={(template) => withFieldRights(template, customer)}
      arrange={(children) => withOwnTabs(children).filter(({ code }) => wanted?.includes(code) ?? true)}
      appendData={({ id, formData }) => ({ customerId: id, customerUniqueId: id, custName: formData.custName })}
      refData={({ id, formData }) => ({ custBasicInfo: { ...formData, id, uniqueId: id } })}
      form={{
        refData: CHOICES,
        hideButtons: readonly && !isShowButton,
        validate,
        releaseAs: ({ uniqueId }) => releaseCompany(uniqueId),
        onDataInit: async (document: BusinessDocument) => {
          // A copy, because the industry is assigned into the same form data below: `stored` keeps
          // the customer without these added fields.
          stored.current = { ...document.content.formData };
          setCustomer(document.content.formData);
          // Changes the document in place, as nothing is returned; the form gets the industry
          // through the object it handed in.
          Object.assign(document.content.formData, await industryOf(document.content.formData));
        },
        onDataCreate: noteStored,
        onLoaded: async ({ state: { id, commitId, auditFormData, currentFormData } }) => {
          const { busiCustUniqueId: prospect } = currentFormData;
          // An offer needs an editable page, `auditFormData` and a prospect. The tab is read again
          // only if the offer answers that it was done.
          if (readonly || !auditFormData || !prospect) return;
          const isDone = await offerLeftVisits({ id, uniqueId: id, commitId }, String(prospect));
          if (isDone) tabs.current?.refresh([VISITS]);
        },
        buttonOnClick: {
          saveCustomer,
          releaseCustomer,
          syncEnterpriseInfo: synchronise,
          openVersions: () => openTab('/Customer/CustEdition', { id: page.current?.state.id }),
        },
      }}
      onTabChange={(code, { id }) => {
        if (code === VISITS) return undefined;
        // Each such change raises the number, from 0 to 1 and so on, and the chart receives it as
        // a new `state`.
        if (code === 'shareholderInfo') setChartState((before) => before + 1);
        // A failure is told to the user and ends there, so the returned promise doesn't reject.
        return releaseStored(id, code).catch(tellWhy);
      }}
      tabs={{
        // Entries that are functions draw the tab themselves from the `id` and `formData` they are
        // given; those that are objects adjust a list.
        [FILES]: ({ id }) => <CustomerCategoryDocumentList custId={id} custFileReadOnly={readonly} />,
        [DOCUMENTS]: ({ id }) => <CustomerDocumentListShow custId={id} readonlyPage={readonly} />,
        [REPORTS]: ({ id }) => <FinancialReportInstanceSuiteList custId={id} suiteReadOnly={readonly} />,
        [ACCOUNTS]: ({ id }) => <UserListView customer={id} readonly={readonly} />,
        // Without a name the page gets '', where `String` alone would give 'undefined'.
        [TRADE]: ({ id, formData }) => (
          <SupplierCustomerListPage id={id} name={String(formData.custName ?? '')} readonlyPage={readonly} />
        ),
        [COMPLIANCE]: ({ id }) => <CustomerComplianceResultView custId={id} />,
        [CHART]: ({ id, formData }) => <ShareholderChart id={id} customer={formData} state={chartState} />,
        [RELATED]: ({ id, formData }) => <RelatedParties id={id} customer={formData} />,
        [RATINGS]: {
          // They come from approvals.
          readonlyPage: true,
          // The mark of problem obligors follows the newest rating.
          afterQuery: async (rows) => {
            // Reading the ratings also writes: an editable page renews the mark, a read-only one
            // doesn't. A failed update is told, and the rows still come out, newest first.
            if (!readonly && page.current) await updateCollection(page.current.state.id).catch(tellWhy);
            return orderBy(rows, 'content.formData.ratingDate', 'desc');
          },
        },
        [VISITS]: {
          // Sheet and import need an editable page and a larger screen than a phone's, while
          // planning is offered everywhere. The customer's id is read when the import asks for it,
          // so one stored in the meantime is found.
          wrapButtons: (buttons) => [
            ...(readonly || isPhone()
              ? []
              : [
                  <VisitSheetButton key="sheet" />,
                  <VisitImport
                    key="import"
                    customerId={() => page.current?.state.id}
                    onImported={() => tabs.current?.refresh([VISITS])}
                  />,
                ]),
            <Button key="plan" onClick={() => void planVisit()}>
              {trStr('计划拜访', 'Plan a visit')}
            </Button>,
            ...buttons,
          ],
        },
        // Agreements and labels have processes of their own, and the system keeps what was collected.
        contractFactorMainCust: { readonlyPage: true },
        IRRLabelList: { readonlyPage: true },
        [COLLECTION]: {
          readonlyPage: true,
          offered: { showCollectionPlan: () => openTab('/Collection/Workbench', { id: page.current?.state.id }) },
        },
      }}
    />
  );
}

/**
 * A function, so that `trStr` runs when the text is needed and not while the module loads.
 */
const INCOMPLETE = () =>
  trStr(
    '发布成功，客户信息待补充，已通知相关人员',
    'Released. Some information is missing; whoever can complete it has been told',
  );

/**
 * Codes of tabs, used both to add them and to draw them. Addresses name tabs by these texts in
 * `showSchemaCode`, so another text here would make such an address miss its tab.
 */
const CHART = 'relationChart';
const RELATED = 'relatedParties';

/**
 * This and the next two aren't added by `withOwnTabs`: they must equal codes among the children it
 * is given, or their settings above apply to nothing.
 */
const COLLECTION = 'collectionInformation';
const VISITS = 'visitRecordInfo';
const RATINGS = 'custRatingInfo';
const REPORTS = 'financialReports';
const FILES = 'customerFiles';
const DOCUMENTS = 'customerDocuments';
const TRADE = 'suppliersAndCustomers';
const ACCOUNTS = 'signInAccounts';
const COMPLIANCE = 'compliance';

/** The chart stands behind the list that it is drawn from, papers before the ratings that are made of them. */
const withOwnTabs = (children: readonly RelationChild[]): RelationChild[] => {
  // Decides where the papers go, so they are there with and without ratings. For manageInfo,
  // shareholderInfo, custRatingInfo the result is manageInfo, shareholderInfo, the chart, the
  // three papers, custRatingInfo, then the four fixed tabs. Without custRatingInfo the papers
  // follow the last child.
  const isRated = children.some(({ code }) => code === RATINGS);
  return [
    ...children.flatMap((child) => {
      // `flatMap` lets one child become several, so the chart directly follows its list; without
      // that list there is no chart.
      if (child.code === 'shareholderInfo')
        return [child, { code: CHART, name: trStr('股权关系图', 'Shareholder chart') }];
      return child.code === RATINGS ? [...papers(), child] : [child];
    }),
    ...(isRated ? [] : papers()),
    { code: RELATED, name: trStr('共借与担保', 'Co-borrowers and guarantees') },
    { code: TRADE, name: trStr('供应商与客户', 'Suppliers and customers') },
    { code: COMPLIANCE, name: trStr('合规检查', 'Compliance') },
    { code: ACCOUNTS, name: trStr('登录账户', 'Accounts') },
  ];
};

const papers = (): RelationChild[] => [
  { code: REPORTS, name: trStr('财务报表', 'Financial reports') },
  { code: FILES, name: trStr('客户档案', 'Files') },
  { code: DOCUMENTS, name: trStr('历次资料', 'Handed in') },
];

/** The tabs that show what the enterprise-information service knows. */
const FROM_REGISTER = ['manageInfo', 'shareholderInfo', 'majorInfo', CHART, DOCUMENTS];

const STRANGE_ACCOUNT = () => ({
  title: trStr(
    '存在同客户角色不一致的银行账户信息，是否确认保存？',
    'There are bank accounts that serve none of the customer’s roles. Save all the same?',
  ),
  okText: trStr('确定', 'Save'),
});

const UNRELEASED_REPORTS = () => ({
  title: trStr('发布', 'Release'),
  content: trStr(
    '财报中存在未发布的报表，是否继续发布？',
    'Some financial reports have not been released. Release the customer all the same?',
  ),
  okText: trStr('发布', 'Release'),
});
