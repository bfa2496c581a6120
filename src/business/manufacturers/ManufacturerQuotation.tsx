import { type Ref, useRef } from 'react';
import {
  AGREED,
  ALGORITHM,
  createLesseeRent,
  MANUFACTURER,
  ofLessee,
  openPlans,
  type PlanKind,
  PlanTable,
  type Quotation,
  ScheduleTable,
  SEGMENTS,
} from '@/business/schedules';
import { useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { type BusinessDocument, type FormValues, released, strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle, FormPageState, TaskGuideProps } from '@/engine/contract';
import { type RecordOfTabs, RecordPage, type TabsHandle } from '@/lists/RecordPage';
import { openRecordPage } from '@/lists/recordDialog';
import { SubDocumentList } from '@/lists/SubDocumentList';
import { type LesseeLoan, type LesseeQuotation, LOAN, QUOTATION } from './records';

interface ManufacturerQuotationProps {
  /** The loan of a lessee; it counts before the quotation. */
  loanId?: string;
  /** The quotation of a lessee; without either a new one begins. */
  manufactureProjectId?: string;
  /** What a new quotation says of its project. */
  project?: FormValues;
  isReadonly?: boolean;
  /** Whether a loan is being applied for (true), or examined (false). */
  workItemFlag?: boolean;
  guide?: TaskGuideProps;
  /** Told after each change. */
  onChange?: () => unknown;
  ref?: Ref<FormPageHandle>;
}

/** Opens the quotation or the loan of a lessee in front of the page that lists it. */
export const openManufacturerQuotation = (lessee: Omit<ManufacturerQuotationProps, 'ref'>): void =>
  openRecordPage(
    lessee.loanId ? trStr('合作方放款申请', 'Loan of a lessee') : trStr('承租人报价', 'Quotation of a lessee'),
    (page) => <ManufacturerQuotation {...lessee} ref={page} />,
  );

/** What a lessee of a manufacturer is offered or lent, with the things that it leases and its rents. */
export function ManufacturerQuotation({ loanId, manufactureProjectId, ref, ...props }: ManufacturerQuotationProps) {
  const { project, isReadonly, workItemFlag, guide, onChange } = props;
  const tabs = useRef<TabsHandle>(null);
  const { collectionName } = loanId ? LOAN : QUOTATION;
  const approved = useLookUp(loanId, () => approvedFor(loanId ?? '')).value;
  /** By which rents are reckoned: a loan goes by its quotation. */
  const termsOf = (own: FormValues): Quotation => {
    const { leasePeriodStr, ...terms }: LesseeQuotation = loanId ? (approved?.quotation ?? {}) : own;
    const { loanAmount } = own as LesseeLoan;
    return { ...terms, leasePeriod: Number(leasePeriodStr) || undefined, ...(loanAmount && { principal: loanAmount }) };
  };
  const renewSchedule = async ({ id, currentFormData }: Pick<FormPageState, 'id' | 'currentFormData'>) => {
    const terms = termsOf(currentFormData);
    const [plan] = openPlans(terms);
    const isImported = String(terms.algTemplate) === ALGORITHM.imported;
    const isMade = !isImported && (await createLesseeRent({ id, collectionName }));
    tabs.current?.refresh([SCHEDULE]);
    // There the rows are typed, or the workbook is imported.
    if (!isMade && (plan || isImported)) tabs.current?.open(plan ?? SCHEDULE);
    await onChange?.();
  };
  const plan = <R extends object>(kind: PlanKind<R>, { id, formData }: RecordOfTabs) => (
    <PlanTable<R>
      kind={kind}
      id={id}
      collectionName={collectionName}
      serviceName="manufacturer"
      record={termsOf(formData)}
      readonlyPage={isReadonly}
      onGenerated={(isMade) => {
        tabs.current?.refresh([SCHEDULE]);
        if (isMade) tabs.current?.open(SCHEDULE);
      }}
      {...guide}
    />
  );
  return (
    <RecordPage
      ref={ref}
      tabsRef={tabs}
      relation={loanId ? 'lesseeLoanRelation' : 'lesseeQuotationRelation'}
      service="manufacturer"
      id={loanId ?? manufactureProjectId}
      readonly={isReadonly}
      form={{
        refData: { workItemFlag },
        onDataCreate: renewSchedule,
        ...(!loanId && !manufactureProjectId && { appendData: project }),
        ...guide,
      }}
      arrange={(parts, { formData }) => [
        ...parts,
        ...openPlans(termsOf(formData)).map((plan) => ({ code: plan, name: trStr(...PLANS[plan].title) })),
        { code: SCHEDULE, name: trStr('租金表', 'Rent schedule') },
      ]}
      tabs={{
        manufacturerleases: (record) => (
          <ManufacturerLeases
            quotation={quotationOf(record)}
            isReadonly={isReadonly || Boolean(loanId)}
            guide={guide}
            onChange={onChange}
          />
        ),
        agreed: (record) => plan(PLANS.agreed, record),
        segments: (record) => plan(PLANS.segments, record),
        [SCHEDULE]: ({ id, formData }) => (
          <ScheduleTable
            kind={MANUFACTURER}
            id={id}
            collectionName={collectionName}
            record={termsOf(formData)}
            xirr={approved?.xirr}
            custName={formData.custName as string | undefined}
            readonlyPage={isReadonly}
            {...guide}
          />
        ),
      }}
    />
  );
}

const SCHEDULE = 'schedule';
const PLANS = { agreed: ofLessee(AGREED), segments: ofLessee(SEGMENTS) };

/** A loan goes by the quotation that was approved, and should yield no less. */
async function approvedFor(loanId: string) {
  const loan = await strict.getDocumentById<BusinessDocument<LesseeLoan>>({ ...LOAN, id: loanId });
  const id = loan?.content.formData.projectQuotationUniqueId ?? '';
  const [quotation, schedule] = await Promise.all([
    strict.getDocumentByUniqueId<BusinessDocument<LesseeQuotation>>({ ...released(QUOTATION), id }),
    MANUFACTURER.read({ ...QUOTATION, id }),
  ]);
  return { quotation: quotation?.content.formData, xirr: schedule?.profit?.xirr };
}

interface QuotationOfLeases {
  projectQuotationUniqueId: string;
  projectUniqueId?: string;
  businessType?: string;
}

/** A loan names its quotation. */
const quotationOf = ({ id, formData }: RecordOfTabs): QuotationOfLeases => ({
  projectQuotationUniqueId: (formData.projectQuotationUniqueId as string | undefined) ?? id,
  projectUniqueId: formData.projectUniqueId as string | undefined,
  businessType: formData.businessType as string | undefined,
});

interface LeasesProps extends Pick<ManufacturerQuotationProps, 'isReadonly' | 'guide' | 'onChange'> {
  quotation: QuotationOfLeases;
}

/** What a lessee leases. */
const ManufacturerLeases = ({ quotation, isReadonly, guide, onChange }: LeasesProps) => (
  <Section>
    <SubDocumentList
      code="manufacturerleases"
      serviceName="manufacturer"
      condition={{ projectQuotationUniqueId: quotation.projectQuotationUniqueId }}
      appendData={{ ...quotation }}
      readonlyPage={isReadonly}
      onChange={() => void onChange?.()}
      {...guide}
    />
  </Section>
);
