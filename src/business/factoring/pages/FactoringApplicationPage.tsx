import { useMemo, useRef, useState } from 'react';
import { demandItems } from '@/admin/params';
import type { TemplateRecord } from '@/admin/templates/types';
import { reportBesideBasics } from '@/business/credit';
import { type CustomerId, releasedParty } from '@/business/customers';
import { DiscountChoice, labelStateOf } from '@/business/discounts';
import { hasRows, FACTORING as PLAN, queryCashFlow, ScheduleTable } from '@/business/schedules';
import { BusyButton } from '@/components/BusyButton';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { PageTabs } from '@/components/PageTabs';
import { isPhone } from '@/core/device';
import type { DocumentContent, FormValues } from '@/core/documents';
import { offer } from '@/core/expressions';
import { message } from '@/core/notices';
import { isPartner } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { useHandedPage } from '@/engine/handed';
import { MissingTitle } from '@/files/checklists/MissingTitle';
import SysDocument from '@/forms/SysDocument';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { availableFor, CONTRACT_MISSING, drawdownOf, lacksContract, planFault, withPlan } from '../application';
import { FACTORING } from '../kinds';
import { PriceChoice } from '../PriceChoice';
import { receivableButtons, receivableFormOf, withFieldsOf } from '../receivableForm';
import { amountsSold, applicationFor, SOLD, SOLD_ONCE, withOwnList } from '../receivables';
import { VoucherForm } from '../VoucherForm';
import { needsVouchers, withVouchers } from '../vouchers';

/** What the forms of all kinds read of the limit, and of who sells on it. */
type OfLimit = '_panelExtraWrapper' | 'limitCode' | 'LimitUniqueId' | 'businessType';

declare module '@/engine/handed' {
  interface Handed {
    factorApplication1: OfLimit | 'debtorName' | 'debtorId' | 'companyNum' | 'Lessor' | 'exportButton';
    revolvingFactorApply: OfLimit | 'custName' | 'custUniqueId' | 'sellerId' | 'sellerName' | 'exportButton';
    factorApplicationThird3: OfLimit | 'custName' | 'custId' | 'custUniqueId' | 'arSellerName' | 'exportButton';
  }
}

interface Seller {
  id: string;
  name: string;
  enName?: string;
}

/** The sellers whom the limit serves stand in the form to choose from. */
const withSellers = (sellers: readonly Seller[]) => (template: TemplateRecord) => {
  const { sellerId } = template.content.schema.properties ?? {};
  const enumNames = sellers.map(({ name, enName }) => trStr(name, enName || name));
  if (sellerId) Object.assign(sellerId, { enum: sellers.map(({ id }) => id), enumNames });
  return template;
};

/** An application to draw on a limit, with the report on which that was granted. */
export default function FactoringApplicationPage(place: UnitPlace) {
  const { context, isReadonly, guide, reopen, setContext } = useUnit(place);
  const [open, setOpen] = useState('application');
  const form = useRef<FormPageHandle>(null);
  const page = useHandedPage({ ...context.value, readonlyPage: isReadonly });
  const [isLoaded, setLoaded] = useState(false);
  /** What was chosen or written beside the application since the last save. */
  const [added, setAdded] = useState<FormValues>();
  /** How many papers are missing without which nothing goes on; nothing while that isn't known. */
  const [missing, setMissing] = useState<number>();
  const about = context.value as Record<string, string | undefined> | undefined;
  const limitId = about?.LimitUniqueId;
  const sellers = context.value?.sellers as readonly Seller[] | undefined;
  const businessType = String(about?.businessType);
  /** From then on the application stays as it was decided on. */
  const isOver = taskGuide.isShowHistoryData({ props: place });
  const parts = useLookUp(about && businessType, () => partsOf(about ?? {}, isOver));
  const refData = useMemo(() => {
    const buttons = receivableButtons(businessType, () => form.current);
    const { limitCode, custId, custName, custUniqueId = custId } = about ?? {};
    const { sellerId, sellerName, companyNum, Lessor } = parts.value ?? {};
    return {
      ...{ limitCode, custId, custName, custUniqueId, debtorId: custId, debtorName: custName },
      ...{ LimitUniqueId: limitId, businessType, exportButton: businessType === FACTORING.own },
      ...{ sellerId, sellerName, arSellerName: sellerName, companyNum, Lessor },
      ...{ doImportExcel: offer(buttons.doImportExcel), onTemplateDownload: buttons.onTemplateDownload },
      ...{ isCustomer: isPartner(), hasSellers: Boolean(sellers), isPhone: isPhone() },
      ...reportBesideBasics(limitId),
    };
  }, [about, limitId, businessType, parts.value, sellers]);
  const flowId = place.taskGuideData.processInstId;
  const factorId = String(context.value?.factorUniqueId ?? '');
  const plan = useLookUp(factorId || undefined, () => queryCashFlow({ id: factorId, flowId }));
  const wrapSchema = useMemo(() => {
    const receivables = parts.value?.receivables;
    return (template: TemplateRecord) => {
      const own = sellers ? withSellers(sellers)(template) : template;
      return receivables ? withFieldsOf(receivables, own) : own;
    };
  }, [sellers, parts.value]);
  if (!about) return <Unanswered {...context} />;
  if (!parts.value) return <Unanswered {...parts} />;
  const { factorUniqueId, orderModificationId, custId } = about;
  const hasVouchers = needsVouchers(businessType) && factorUniqueId;
  /** Papers and prices stand beside the application, and are stored with it. */
  const add = (values: FormValues) => {
    form.current?.formChangeHandler(values);
    setAdded(values);
  };
  const isWhole = async () => {
    const isLacking = await lacksContract(about, form.current?.getFormData() ?? {});
    setMissing(isLacking ? 1 : 0);
    // A file can go after the step was done.
    if (isLacking && taskGuide.isBusinessUnitComplete({ props: place })) await reopen();
    return !isLacking;
  };
  const lookForPapers = () => {
    if (!isReadonly) isWhole().catch(() => setMissing(undefined));
  };
  const isDone = async () => {
    if (await isWhole()) return true;
    message.info(trStr(...CONTRACT_MISSING));
    setOpen('vouchers');
    return false;
  };
  /** What the application still lacks stands in its form. */
  const save = async () => {
    if (!(await form.current?.saveHandler())) setOpen('application');
  };
  return (
    <>
      {added && <i hidden data-unsaved="" />}
      <PageTabs
        isInBody
        open={open}
        onOpen={setOpen}
        tabs={[
          { key: 'application', text: trStr('保理申请表', 'Factoring Application Form') },
          ...(hasVouchers
            ? [{ key: 'vouchers', text: <MissingTitle name={trStr('原始凭证', 'Vouchers')} missing={missing} /> }]
            : []),
          // Operations have it made when they accept the drawdown.
          ...(hasRows(plan.value) ? [{ key: 'schedule', text: trStr('还款计划表', 'Repayment') }] : []),
          { key: 'orders', text: trStr('订单修改请求', 'Order modification request') },
          // Prices are for the staff.
          ...(refData.isCustomer ? [] : [{ key: 'prices', text: trStr('报价', 'Quotations') }]),
        ]}
        actions={
          !isReadonly && BESIDE.includes(open) && <BusyButton onClick={save}>{trStr('保存', 'Save')}</BusyButton>
        }
      />
      {/* What was typed stays while the other tab is open. */}
      <div hidden={open !== 'application'}>
        <SysDocument
          ref={form as never}
          code={applicationFor(businessType)}
          serviceName="contract"
          id={factorUniqueId}
          refData={refData}
          wrapSchema={wrapSchema}
          wrapContent={planned}
          onLoaded={() => {
            setLoaded(true);
            lookForPapers();
          }}
          onDataInit={({ content }) => {
            const drawdown = withVouchers(withOwnList(content.formData), factorId);
            // Whoever began to accept it before it came back has put the amount less the discount there.
            const isOpen = !isReadonly && businessType !== FACTORING.single && drawdown.confirmButton !== '1';
            const sold = isOpen ? amountsSold(drawdown) : {};
            content.formData = { ...drawdown, ...sold, ...parts.value?.standing };
          }}
          onFormChange={(_, changed, page) => {
            if (RESTS_ON.some((name) => name in changed)) page.formChangeHandler(amountsSold(page.getFormData()));
          }}
          validate={(page) => {
            const fault = planFault(page.getFormData());
            if (fault) message.warning(trStr(...fault));
            return !fault;
          }}
          readonlyPage={isReadonly}
          // Not every installation makes the application together with its process.
          appendData={factorUniqueId ? undefined : { LimitUniqueId: limitId }}
          onDataCreate={async ({ id, currentFormData }) => {
            setAdded(undefined);
            const made = !factorUniqueId && { factorUniqueId: id };
            await setContext({ ...made, discountLabelState: labelStateOf(currentFormData), procInstId: flowId });
          }}
          autoCompleteBusinessUnitWhenSave={isDone}
          {...guide}
        />
      </div>
      {open === 'vouchers' && isLoaded && (
        <VoucherForm
          businessType={businessType}
          application={form.current?.getFormData() ?? {}}
          onChange={add}
          onFiles={lookForPapers}
          {...{ isReadonly, guide, page }}
        />
      )}
      {open === 'schedule' && (
        <ScheduleTable
          kind={PLAN}
          id={factorId}
          collectionName="contract_main_info"
          readonlyPage
          // While the step was done there was no plan yet: afterwards the one in force is shown.
          {...(isOver ? {} : guide)}
        />
      )}
      <div hidden={open !== 'orders'}>
        <SysDocument
          code="orderModfifyList2"
          serviceName="contract"
          id={orderModificationId}
          appendData={{ custId, factorUniqueId, fileId: `modifyOrder${factorUniqueId}` }}
          readonlyPage={isReadonly}
          onDataCreate={({ id }) => orderModificationId || setContext({ orderModificationId: id })}
          {...guide}
        />
      </div>
      {open === 'prices' && (
        <>
          <PriceChoice
            drawdown={{ custId, limitId, businessType }}
            chosen={form.current?.getFormData().PricingLabel as string | undefined}
            onChoose={isReadonly ? undefined : add}
          />
          <DiscountChoice
            custId={custId}
            chosen={form.current?.getFormData().discountLabelId as string | undefined}
            onChoose={isReadonly ? undefined : add}
          />
        </>
      )}
    </>
  );
}

/** What stands there is stored with the application. */
const BESIDE = ['vouchers', 'prices'];

/** The amounts that follow from these are nobody else's to write. */
const RESTS_ON = [SOLD, SOLD_ONCE, 'discount'];

/** The form of the receivables, and what the templates ask for that isn't known to the process. */
async function partsOf(
  { businessType, custId = '', factorUniqueId = '' }: Record<string, string | undefined>,
  isOver: boolean,
) {
  const [receivables, customer, firm, drawdown, available] = await Promise.all([
    receivableFormOf(businessType),
    releasedParty('BP', custId as CustomerId),
    demandItems('lessor'),
    drawdownOf(factorUniqueId),
    isOver || !factorUniqueId ? undefined : availableFor(factorUniqueId),
  ]);
  return {
    receivables,
    // Others draw on the limit, too, while this is decided on.
    standing: available !== undefined && { amountAcailable: available },
    sellerId: drawdown.sellerId,
    sellerName: drawdown.sellerName,
    companyNum: customer?.custId,
    Lessor: firm.find(({ name }) => name === 'name')?.shortName,
  };
}

const planned = ({ formData, ...content }: DocumentContent): DocumentContent => ({
  ...content,
  formData: withPlan(formData),
});
