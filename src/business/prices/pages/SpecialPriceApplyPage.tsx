/*
 * Lets a user apply for a special price for one limit and shows the standard price beside it. The
 * unit's context gives customer, limit and any application already stored; readStandard gives the
 * standard. Choosing a quotation clears the computed figures, computing the ROE fills them again,
 * and mayStore refuses to save without them. Once saved, the page tells the process who must
 * approve and copies the quotation to the application.
 */
import { CalculatorOutlined } from '@ant-design/icons';
import { type ReactNode, useMemo, useRef, useState } from 'react';
import { guardQuotations, prAppCall, quotationObstacle } from '@/business/credit';
import { createQuotationBylimitId } from '@/business/schedules';
import { BusyButton } from '@/components/BusyButton';
import { Field, Fields } from '@/components/Fields';
import { LookUpFailure, Unanswered, useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import type { FormValues } from '@/core/documents';
import { formatAmount } from '@/core/money';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { FormPageHandle } from '@/engine/contract';
import SysDocument from '@/forms/SysDocument';
import { looksBack } from '@/lists/query/documents';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { readStandard } from '../labels';
import { SPECIAL_PRICE, type SpecialPrice } from '../records';
import { isForCeo, type Standard } from '../standards';

const CODE = 'specialPriceApply';
/**
 * Compared with the panel name that the form hands over; if the two differ, the button for the ROE
 * doesn't appear.
 */
const BASICS = '本次申请基本信息';

/** What is stored of the chosen quotation. */
const CHOSEN = [
  'pricingCode',
  'startDate',
  'pricingUniqueId',
  'annualInterestRate',
  'xirr',
  'selledReceivables',
] as const;

/**
 * Nulls rather than missing keys, so that spreading them overwrites the old figures.
 */
const EARNED = { roe: null, CalcId: null, guarantorRating: null, transactionRating: null };

/** A price for one limit, beside the standard for its customer. */
export default function SpecialPriceApplyPage(place: UnitPlace) {
  const { context, isReadonly, guide, setContext } = useUnit(place);
  const { custId, limitId, specialPriceApplyId } = (context.value ?? {}) as Record<string, string | undefined>;
  const standard = useLookUp(custId, () => readStandard(custId));
  // A copy of the form's values for the section above it, which has to be drawn again whenever
  // they change.
  const [price, setPrice] = useState<SpecialPrice>();
  /** A finished case shows by which standard it was decided. */
  const shown = (looksBack({ props: place }) && price?.standard) || standard.value;
  const form = useRef<FormPageHandle>(undefined);
  const refData = useMemo(() => {
    const compute = async () => {
      // The ref is filled by onLoaded; until then there is no form to compute with.
      if (!form.current) return;
      await prAppCall({ form: form.current, place, record: SPECIAL_PRICE, limitId, schemaCode: CODE, chosen: CHOSEN });
      // Read back from the form after the computation, so that the approvers are shown for the
      // current figures.
      setPrice(form.current.getFormData());
    };
    const _panelExtraWrapper = (panel: string, items: ReactNode[]) =>
      panel === BASICS && !isReadonly
        ? [
            ...items,
            <BusyButton key="roe" type="link" size="small" icon={<CalculatorOutlined />} onClick={compute}>
              {trStr('测算ROE', 'Compute the ROE')}
            </BusyButton>,
          ]
        : items;
    // The list of quotations inside the form asks the page before it takes one.
    const _page = { wrapColumns: guardQuotations(() => form.current?.getFormData() ?? {}) };
    // The form receives the standard XIRR by this name. It is undefined until the standard has
    // been read, which is why the memo depends on standard.value.
    return { _page, _panelExtraWrapper, limitId, custId, StandardXIRR: standard.value?.xirr };
  }, [isReadonly, limitId, custId, standard.value, place]);
  if (!context.value) return <Unanswered {...context} />;
  // A missing standard doesn't hide the form. The application can still be filled in, and
  // onDataCreate then sends it to the CEO.
  return (
    <>
      <Section title={trStr('标准价格', 'Standard price')}>
        {shown ? <Standards standard={shown} price={price} /> : <LookUpFailure {...standard} />}
      </Section>
      <SysDocument
        code={CODE}
        serviceName="credit"
        id={specialPriceApplyId}
        readonlyPage={isReadonly}
        refData={refData}
        appendData={{ limitId, custId, ...(standard.value && { standard: standard.value }) }}
        validate={mayStore}
        onDataInit={({ content }) => setPrice(content.formData)}
        onLoaded={(page) => {
          form.current = page;
        }}
        onFormChange={(before: FormValues, changed: FormValues, page: FormPageHandle) => {
          // The key must be present and the value different: editing another field, or taking the
          // same quotation again, keeps the computed ROE.
          const isOther = 'pricingUniqueId' in changed && changed.pricingUniqueId !== before.pricingUniqueId;
          // What a quotation earns says nothing of another one.
          if (isOther) page.formChangeHandler(EARNED);
          // EARNED comes last and so wins over figures in the same change. After a switch from one
          // quotation to another, roe is null and the approvers are open again.
          setPrice({ ...before, ...changed, ...(isOther && EARNED) });
        }}
        onDataCreate={async ({ id, currentFormData, auditFormData }) => {
          // By this the process finds who has to approve it.
          const toCEO = !standard.value || isForCeo(currentFormData, standard.value) ? '1' : '0';
          // The id goes into the context just for a first save; later the stored application is
          // opened by it. toCEO is written each time, as a new price can change who approves.
          await setContext({ toCEO, ...(!specialPriceApplyId && { specialPriceApplyId: id }) });
          await copyQuotation(id, auditFormData?.commitId, currentFormData);
        }}
        autoCompleteBusinessUnitWhenSave
        {...guide}
      />
    </>
  );
}

/** By them everybody sees who has to approve the price. */
function Standards({ standard, price = {} }: { standard: Standard; price?: SpecialPrice }) {
  const { xirr, roe, leastRoe } = standard;
  // Both figures are needed before approvers are named; until then the field says that they follow
  // from the ROE.
  const isKnown = !isEmptyValue(price.xirr) && !isEmptyValue(price.roe);
  const approvers = isForCeo(price, standard)
    ? trStr('部门负责人、总经理', 'Head of division, CEO')
    : trStr('部门负责人', 'Head of division');
  return (
    <Fields>
      <Field label={trStr('标准XIRR（%）', 'Standard XIRR (%)')} text={formatAmount(xirr)} isNumber />
      <Field
        label={trStr('部门负责人可批准的ROE（%）', 'ROE for the head of division (%)')}
        text={trStr(
          `${formatAmount(leastRoe)} 至 ${formatAmount(roe)}（不含）`,
          `${formatAmount(leastRoe)} to below ${formatAmount(roe)}`,
        )}
      />
      <Field
        label={trStr('审批人', 'Approved by')}
        text={isKnown ? approvers : trStr('测算ROE后确定', 'Known with the ROE')}
      />
    </Fields>
  );
}

async function mayStore(page: FormPageHandle): Promise<boolean> {
  const price = page.getFormData() as SpecialPrice;
  // The ROE is checked first, and quotationObstacle is asked just when there is one. Either way a
  // refusal is a pair of texts, Chinese then English, spread into trStr below.
  const refusal = isEmptyValue(price.roe)
    ? (['ROE不能为空！', 'Please compute the ROE first!'] as const)
    : await quotationObstacle(price, price, true);
  if (refusal) message.warning(trStr(...refusal));
  return !refusal;
}

/** The rents by which the price was computed stay with the application. */
async function copyQuotation(id: string, commitId: string | undefined, price: SpecialPrice): Promise<void> {
  const { pricingUniqueId: quotationId } = price;
  // Without a chosen quotation or a commit there is nothing to copy or to attach it to, and the
  // save goes on without it.
  if (quotationId && id && commitId) await createQuotationBylimitId({ quotationId, id, commitId });
}
