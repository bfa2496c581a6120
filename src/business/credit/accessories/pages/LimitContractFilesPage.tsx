/*
 * Lists the contracts that secure a limit, with a column for the document and one for signing
 * added to each row. The process context supplies the limit, the business type and the id by which
 * the contracts are found. Contracts can neither be added nor removed here. On completion they are
 * queried again, and one that should be written from a template but has none is reported.
 */
import { useMemo } from 'react';
import { Unanswered } from '@/components/lookUp';
import { Section } from '@/components/Section';
import { strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { SubDocumentList } from '@/lists/SubDocumentList';
import type { UnitPlace } from '@/workflow/records';
import { CompleteStep } from '@/workflow/unit/CompleteStep';
import { useUnit } from '@/workflow/unit/useUnit';
import { CreditReportLink } from '../../reporting/CreditReportLink';
import { CONTRACT, isWithoutText } from '../contracts';
import { previewColumn } from '../preview';
import { sealColumn } from '../sealing';

/** The guarantee, mortgage and pledge contracts of a limit are drawn up. */
export default function LimitContractFilesPage(place: UnitPlace) {
  const { context, isReadonly, guide } = useUnit(place);
  const businessType = context.value?.businessType;
  // A hook has to run on every render, so this stands before the early return, even though
  // businessType may still be undefined. The columns are rebuilt only when the place or the
  // business type changes.
  const appended = useMemo(() => [previewColumn(place, businessType), sealColumn(place)], [place, businessType]);
  if (!context.value) return <Unanswered {...context} />;
  const condition = { contractListUniqueId: context.value.contractListUniqueId };
  return (
    <>
      <Section extra={<CreditReportLink limitId={context.value.creditUniqueId as string} />}>
        <SubDocumentList
          code="accessoryContract"
          serviceName="contract"
          condition={condition}
          appendColumns={appended}
          noAddButton
          noRemoveButton
          readonlyPage={isReadonly}
          {...guide}
        />
      </Section>
      <CompleteStep
        place={place}
        check={async () => {
          // The condition is the one the list uses, so the check looks at the same contracts.
          const contracts = await strict.getDocuments({ ...CONTRACT, condition });
          const missing = contracts.find(({ content }) => isWithoutText(content.formData, businessType));
          const name = missing?.content.formData.traderDisplay;
          // Only the first such contract is named; without one the result is undefined.
          return missing && trStr(`请选择${name}的抵押物`, `Please choose what ${name} mortgages`);
        }}
      />
    </>
  );
}

/**
 * The flag follows the spread and so replaces any that the place carries.
 */
export const LimitContractFilesShown = (place: UnitPlace) => (
  <LimitContractFilesPage {...place} taskGuideFlag="query" />
);
