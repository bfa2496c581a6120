/*
 * Shows the report on the rating that the process context names, or lets the step be completed
 * where that kind of rating has none. The look-ups run in a chain: the context gives
 * `ratingUniqueId`, that id finds the rating, and the stored form data decides which of the two is
 * drawn.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import DocumentUnit from '@/files/pages/DocumentUnit';
import type { UnitPlace } from '@/workflow/records';
import { CompleteStep } from '@/workflow/unit/CompleteStep';
import { useUnit } from '@/workflow/unit/useUnit';
import { hasReport, reportSignOf } from '../kinds';
import { RATING } from '../records';

/** The report on a rating; some methods have none. */
export default function RatingReportView(place: UnitPlace) {
  const { context, isReadonly } = useUnit(place);
  const id = context.value?.ratingUniqueId as string | undefined;
  const rating = useLookUp(id, () => strict.getDocumentByUniqueId({ ...RATING, id: id ?? '' }));
  // The context's look-up is drawn until it has a value, and the rating's own only after that.
  if (!context.value || rating.isLoading || rating.hasFailed) {
    return <Unanswered {...(context.value ? rating : context)} rows={2} />;
  }
  if (!rating.value) return <Nothing>{trStr('请先保存客户评级', 'Please save the rating first')}</Nothing>;
  const { formData } = rating.value.content;
  if (hasReport(formData)) return <DocumentUnit {...place} templateSign={reportSignOf(formData.schemaCode)} />;
  return (
    <>
      <Nothing>
        {isReadonly
          ? trStr('没有对应的评级报告！', 'This rating has no report!')
          : trStr('没有对应的评级报告！(请点击按钮置完成)', 'This rating has no report! (Press the button to go on)')}
      </Nothing>
      <CompleteStep place={place} check={async () => undefined} />
    </>
  );
}
