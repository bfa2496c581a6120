import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import type { UnitPlace } from '@/workflow/records';
import { StoredUnit } from '@/workflow/unit/StoredUnit';
import { formUnit } from '@/workflow/unitPage';
import { SUMMARY, sheetsAreSaved } from '../opinions';
import OpinionSheetsPage from './OpinionSheetsPage';

const CONCLUSION = formUnit({
  ...SUMMARY,
  key: 'projects/AdjustmentSummary',
  form: 'ProAdjOpinionSum',
  guard: sheetsAreSaved,
});

/** The review of an amendment: what each member of the committee said, on its sheet, and what comes of it. */
export default function AdjustmentSummaryPage(place: UnitPlace) {
  return (
    <>
      <OpinionSheetsPage {...place} />
      <Section title={trStr('会议结论', 'Conclusion')}>
        <StoredUnit unit={CONCLUSION} place={place} />
      </Section>
    </>
  );
}
