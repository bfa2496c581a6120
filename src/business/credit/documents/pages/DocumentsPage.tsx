/*
 * Finds the customers whose documents a step is about and shows them in `PartyPapers`. The three
 * exported steps differ in `customersOf`, which picks the customers, and in `isAsked`. `Documents`
 * reads the application from the context, loads its limits and the choice of customers, lets
 * `customersOf` decide and then fetches the companies. Until that has succeeded it shows what is
 * still lacking.
 */
import { ReadOutlined } from '@ant-design/icons';
import { Button } from 'antd';
import { useState } from 'react';
import { companiesOf, PartyPapers } from '@/business/customers';
import { Dialog } from '@/components/Dialog';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { tellFailure } from '@/core/request';
import { isPartner } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { storedQuery } from '@/engine/rules/otherDocuments';
import { QueryList } from '@/lists/QueryList';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { findChoice } from '../../customers/customerChoice';
import { checkCustomerProhibitedRelationship } from '../../customers/stoppedParties';
import { limitsOf } from '../../limits/limits';
import { broughtFor, handingIn, listKindOf } from '../handingIn';

/** The account manager brings the documents of customers that don't hand them in online. */
export default function DocumentsPage(place: UnitPlace) {
  // `broughtFor` takes out those who hand in online; the two steps below use `handingIn` and keep
  // them.
  return <Documents place={place} customersOf={broughtFor} />;
}

/** The analyst has asked for more, whoever it is about, and says of what. */
export const DocumentsClarified = (place: UnitPlace) => <Documents place={place} customersOf={handingIn} isAsked />;

/** For the steps that decide on them. */
export const DocumentsShown = (place: UnitPlace) => <Documents place={place} customersOf={handingIn} />;

interface Props {
  place: UnitPlace;
  customersOf: typeof handingIn;
  /**
   * Adds the button for the opinions while the step can be edited, and turns off the warning on
   * finishing.
   */
  isAsked?: boolean;
}

function Documents({ place, customersOf, isAsked = false }: Props) {
  const { context, isReadonly } = useUnit(place);
  const { processDefinitionId: procDefId, processInstId } = place.taskGuideData;
  const applyId = String(context.value?.applyId ?? '');
  // The whole context is part of the question, because `customersOf` reads more of it than
  // `applyId`: `customerListAdd` in an amendment, for example, or `onlineDocument` in
  // `broughtFor`.
  const question = context.value && `${applyId} ${JSON.stringify(context.value)}`;
  const parties = useLookUp(question, async () => {
    if (!applyId) return undefined;
    const [limits, choice] = await Promise.all([limitsOf(applyId), findChoice(applyId)]);
    const known = { procDefId, context: context.value ?? {}, limits, choice: choice?.content.formData };
    const customers = customersOf(known);
    // The object around the companies tells two cases apart: `companies` is undefined when the
    // customers aren't known yet, while `parties.value` is undefined when the look-up has no
    // answer.
    return { companies: customers && (await companiesOf(customers)) };
  });
  // This has to come before the check of `parties.value`: without an `applyId` the look-up yields
  // undefined, and the user would never be told to save the application.
  if (context.value && !applyId) {
    return <Nothing>{trStr('请先完善额度信息', 'Please save the application first')}</Nothing>;
  }
  if (!parties.value) return <Unanswered {...(context.hasFailed ? context : parties)} />;
  const { companies } = parties.value;
  if (!companies) return <Nothing>{trStr('请先完善客户信息', 'Please choose the customers first')}</Nothing>;
  // Here the customers are known but nobody is left, for example when all of them hand in online.
  if (!companies.length) {
    return <Nothing>{trStr('暂无需要上传资料的客户', 'No customer has to hand in documents here')}</Nothing>;
  }
  // Nothing waits for this check; if it fails, the user is told. It runs when the papers are
  // finished, but not for partners and not when more was asked for.
  const warn = () => void checkCustomerProhibitedRelationship(applyId).catch(tellFailure);
  return (
    <PartyPapers
      place={place}
      applyId={applyId}
      parties={companies}
      flowFlag={listKindOf(procDefId)}
      isReadonly={isReadonly}
      actions={isAsked && !isReadonly && <Opinions flowId={processInstId} />}
      onFinish={isAsked || isPartner() ? undefined : warn}
    />
  );
}

/**
 * A function, so that the text is looked up at each use and not once on import.
 */
const TITLE = () => trStr('资料澄清意见', 'What is to be clarified');

const OPINIONS = { collectionName: 'opinion_edit_info', serviceName: 'credit' };

/** What the analyst has said of the documents. */
function Opinions({ flowId }: { flowId: string }) {
  // `destroyOnHidden` drops the list when the dialog closes, so the next opening starts with a new
  // one.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Button type="link" icon={<ReadOutlined />} onClick={() => setOpen(true)}>
        {TITLE()}
      </Button>
      <Dialog size="form" open={isOpen} title={TITLE()} footer={null} destroyOnHidden onCancel={() => setOpen(false)}>
        <QueryList
          queryCode="limitDocClarificationQuery"
          serviceName="credit"
          appendData={{ flowId }}
          getDocumentsBySqlCodeParamObject={() => storedQuery(OPINIONS, 'limitDocClarificationQuery', { flowId })}
          isQueryListPopup
          readonlyPage
          hideOperationColumn
          hideSelection
        />
      </Dialog>
    </>
  );
}
