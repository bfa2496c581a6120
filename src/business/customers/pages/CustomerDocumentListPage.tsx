/*
 * Draws a workflow step with the documents of a customer for an application, and below them the
 * control that completes the step. Customer and application come from the context that `useUnit`
 * gives; while one of these is lacking, a notice stands in place of the documents.
 * `DocumentsShown` draws the same without the control and read-only.
 */
import { Unanswered } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { trStr } from '@/core/utilsI18n';
import type { UnitPlace } from '@/workflow/records';
import { CompleteStep } from '@/workflow/unit/CompleteStep';
import { useUnit } from '@/workflow/unit/useUnit';
import CustomerDocumentListShow from '../documents/CustomerDocumentListShow';
import { checkCustomerDocumentListUpload } from '../documents/documentLists';
import { customerAtHand } from '../documents/handingIn';

/**
 * One object for all renderings, so `refData` keeps its identity. Its flag also goes into the
 * check, so list and check are asked alike.
 */
const ASKED = { getconfFlag: true };

/** A step that is complete once the customer has handed in what the application needs. */
export default function CustomerDocumentListPage(place: UnitPlace) {
  return <Documents place={place} />;
}

/** For the steps that decide on it. */
export const DocumentsShown = (place: UnitPlace) => <Documents place={place} isShown />;

function Documents({ place, isShown = false }: { place: UnitPlace; isShown?: boolean }) {
  const { context, isReadonly } = useUnit(place);
  if (!context.value) return <Unanswered {...context} />;
  const { custId, custName } = customerAtHand(context.value);
  const applyId = context.value.applyId as string | undefined;
  if (!custId) return <Nothing>{trStr('请先完善客户信息', 'Please enter the customer first')}</Nothing>;
  if (!applyId) return <Nothing>{trStr('请先完善额度信息', 'Please save the application first')}</Nothing>;
  // Joins what is missing into one text. An empty list joins to '', which `||` turns into
  // undefined: nothing stands in the way of completing.
  const missing = async () =>
    (await checkCustomerDocumentListUpload(custId, applyId, ASKED.getconfFlag)).join(trStr('，', '; ')) || undefined;
  return (
    <>
      <CustomerDocumentListShow
        custId={custId}
        applyId={applyId}
        custName={custName}
        readonlyPage={isReadonly || isShown}
        refData={ASKED}
      />
      {!isShown && <CompleteStep place={place} check={missing} />}
    </>
  );
}
