import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import type { UnitPlace } from '@/workflow/records';
import { StoredUnit } from '@/workflow/unit/StoredUnit';
import type { FormUnit } from '@/workflow/unitPage';
import { meetingOf, sheetsAreSaved } from '../opinions';
import OpinionSheetsPage from './OpinionSheetsPage';

const SUMMARY: FormUnit = {
  key: 'projects/AdjustmentSummary',
  form: 'ProAdjOpinionSum',
  service: 'contract',
  document: 'reviewSummaryId',
  from: { projectUniqueId: 'projectUniqueId' },
  begins: meetingOf,
  guard: sheetsAreSaved,
};

/** The review of an amendment: what each member of the committee said, on its sheet, and what comes of it. */
export default function AdjustmentSummaryPage(place: UnitPlace) {
  return (
    <>
      <OpinionSheetsPage {...place} />
      <Section title={trStr('会议结论', 'Conclusion')}>
        <StoredUnit unit={SUMMARY} place={place} />
      </Section>
    </>
  );
}
