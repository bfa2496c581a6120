import { Unanswered } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { trStr } from '@/core/utilsI18n';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { customerAtHand } from '../documents/handingIn';
import { DataAttachmentSheets } from '../documents/schedule/DataAttachmentSheets';

/** A step in which the schedule of the customer's business is filled in; saving completes it. */
export default function CustomerDocumentFormPage(place: UnitPlace) {
  return <Schedule place={place} />;
}

/** For the steps that decide on it. */
export const ScheduleShown = (place: UnitPlace) => <Schedule place={place} isShown />;

function Schedule({ place, isShown = false }: { place: UnitPlace; isShown?: boolean }) {
  const { context, isReadonly } = useUnit(place);
  if (!context.value) return <Unanswered {...context} />;
  const { custId } = customerAtHand(context.value);
  const applyId = context.value.applyId as string | undefined;
  if (!applyId) return <Nothing>{trStr('请先完善额度信息', 'Please save the application first')}</Nothing>;
  return <DataAttachmentSheets {...place} custId={custId} applyId={applyId} readonlyPage={isReadonly || isShown} />;
}
