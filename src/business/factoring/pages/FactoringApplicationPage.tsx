import { useMemo, useRef, useState } from 'react';
import type { TemplateRecord } from '@/admin/templates/types';
import { reportBesideBasics } from '@/business/credit';
import { DiscountChoice, labelStateOf } from '@/business/discounts';
import { hasRows, FACTORING as PLAN, queryCashFlow, ScheduleTable } from '@/business/schedules';
import { BusyButton } from '@/components/BusyButton';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { PageTabs } from '@/components/PageTabs';
import { Section } from '@/components/Section';
import type { DocumentContent, FormValues } from '@/core/documents';
import { offer } from '@/core/expressions';
import { message } from '@/core/notices';
import { RequestFailure } from '@/core/request';
import { isPartner } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { needsVouchers, planFault, withPlan } from '../application';
import { FACTORING } from '../kinds';
import { PriceChoice } from '../PriceChoice';
import { VoucherFiles } from '../VoucherFiles';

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
  const { context, isReadonly, guide, setContext } = useUnit(place);
  const [open, setOpen] = useState('application');
  const form = useRef<FormPageHandle>(null);
  /** What was chosen among the prices since the last save. */
  const [price, setPrice] = useState<FormValues>();
  const limitId = context.value?.LimitUniqueId as string | undefined;
  const sellers = context.value?.sellers as readonly Seller[] | undefined;
  const refData = useMemo(
    () => ({
      ...reportBesideBasics(limitId),
      ...{ importReceivables, isCustomer: isPartner(), hasSellers: Boolean(sellers) },
    }),
    [limitId, sellers],
  );
  const flowId = place.taskGuideData.processInstId;
  /** While the step was done there was no plan yet: afterwards the one in force is shown. */
  const isOver = taskGuide.isShowHistoryData({ props: place });
  const factorId = String(context.value?.factorUniqueId ?? '');
  const plan = useLookUp(factorId || undefined, () => queryCashFlow({ id: factorId, flowId }));
  const wrapSchema = useMemo(() => sellers && withSellers(sellers), [sellers]);
  if (!context.value) return <Unanswered {...context} />;
  const { factorUniqueId, orderModificationId, custId } = context.value as Record<string, string | undefined>;
  const businessType = String(context.value.businessType);
  const hasVouchers = needsVouchers(businessType) && factorUniqueId;
  /** Prices are chosen beside the application, and stored with it. */
  const choosePrice = (values: FormValues) => {
    form.current?.formChangeHandler(values);
    setPrice(values);
  };
  /** What the application still lacks stands in its form. */
  const save = async () => {
    if (!(await form.current?.saveHandler())) setOpen('application');
  };
  return (
    <>
      {price && <i hidden data-unsaved="" />}
      <PageTabs
        isInBody
        open={open}
        onOpen={setOpen}
        tabs={[
          { key: 'application', text: trStr('保理申请表', 'Factoring Application Form') },
          ...(hasVouchers ? [{ key: 'vouchers', text: trStr('原始凭证', 'Vouchers') }] : []),
          // Operations have it made when they accept the drawdown.
          ...(hasRows(plan.value) ? [{ key: 'schedule', text: trStr('还款计划表', 'Repayment') }] : []),
          { key: 'orders', text: trStr('订单修改请求', 'Order modification request') },
          // Prices are for the staff.
          ...(refData.isCustomer ? [] : [{ key: 'prices', text: trStr('报价', 'Quotations') }]),
        ]}
        actions={open === 'prices' && price && <BusyButton onClick={save}>{trStr('保存', 'Save')}</BusyButton>}
      />
      {/* What was typed stays while the other tab is open. */}
      <div hidden={open !== 'application'}>
        <SysDocument
          ref={form as never}
          code={businessType === FACTORING.own ? 'factorApplicationThird3' : 'factorApplication1'}
          serviceName="contract"
          id={factorUniqueId}
          refData={refData}
          wrapSchema={wrapSchema}
          wrapContent={planned}
          validate={(page) => {
            const fault = planFault(page.getFormData());
            if (fault) message.warning(trStr(...fault));
            return !fault;
          }}
          readonlyPage={isReadonly}
          onDataCreate={async ({ currentFormData }) => {
            setPrice(undefined);
            await setContext({ discountLabelState: labelStateOf(currentFormData) });
          }}
          autoCompleteBusinessUnitWhenSave
          {...guide}
        />
      </div>
      {open === 'vouchers' && factorUniqueId && (
        <Section>
          <VoucherFiles factorUniqueId={factorUniqueId} isReadonly={isReadonly} />
        </Section>
      )}
      {open === 'schedule' && (
        <ScheduleTable
          kind={PLAN}
          id={factorId}
          collectionName="contract_main_info"
          readonlyPage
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
            onChoose={isReadonly ? undefined : choosePrice}
          />
          <DiscountChoice
            custId={custId}
            chosen={form.current?.getFormData().discountLabelId as string | undefined}
            onChoose={isReadonly ? undefined : choosePrice}
          />
        </>
      )}
    </>
  );
}

const planned = ({ formData, ...content }: DocumentContent): DocumentContent => ({
  ...content,
  formData: withPlan(formData),
});

/** Each row names its contract and says how much is sold, or nothing is taken over. */
const importReceivables = offer((rows: readonly FormValues[]): readonly FormValues[] => {
  const refuse = (chinese: string, english: string) => new RequestFailure('refused', { said: trStr(chinese, english) });
  if (rows.some(({ ContractNo }) => !ContractNo)) {
    throw refuse('请确认导入模板的合同编号全部存在!', 'Each row of the workbook needs its contract number!');
  }
  if (rows.some(({ amount }) => !amount)) {
    throw refuse('请确认导入模板的转让的应收账款金额全部存在!', 'Each row of the workbook needs its amount!');
  }
  return rows;
});
