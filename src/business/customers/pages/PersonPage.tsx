/*
 * Shows one person as a record with tabs, reached by the id in the address or by a customer number
 * handed in. Nothing is drawn before the rules are loaded and a given number has been looked up.
 * The form keeps the values it was loaded with in a ref, so that old and new can be compared after
 * saving.
 */
import { useRef } from 'react';
import { UserListView } from '@/admin/portal/pages/UserListView';
import { LoadingRows } from '@/components/LoadingRows';
import { useLookUp } from '@/components/lookUp';
import { ReadFailure } from '@/components/ReadFailure';
import { Section } from '@/components/Section';
import { type BusinessDocument, strict } from '@/core/documents';
import { useRecordPlace } from '@/core/routing/location';
import { openTab } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { tellWhy } from '@/engine/telling';
import { RecordPage } from '@/lists/RecordPage';
import { loadBusinessRuleConfig, withFieldRights } from '../checks';
import { PersonalComplianceResultList } from '../compliance/ResultList';
import { type CustomerNumber, PERSON, type Person } from '../records';
import { releasePerson, releaseStored } from '../releasing';
import { tellIfStopped } from '../stoppedNotice';
import { RelatedParties } from './RelatedParties';

interface Props extends ScreenProps {
  /** Shows the person with this number, to be looked at only. */
  customerNo?: CustomerNumber;
}

/** A person who is a customer, guarantees for one or controls one. */
export default function PersonPage({ location, customerNo }: Props) {
  const { query } = location;
  // Passed on only when customerNo is undefined. Even an empty number keeps the record away from
  // the place in the address.
  const place = useRecordPlace(location, query.id);
  const numbered = useLookUp(customerNo || undefined, () => personNumbered(customerNo ?? ''));
  const { readonlyPage, isShowButton } = query;
  const id = numbered.value ?? query.id;
  // Three things forbid changes: the address says so with the text "true", customerNo is given but
  // empty, or a number has led to a person.
  const readonly = readonlyPage === 'true' || customerNo === '' || Boolean(numbered.value);
  const page = useRef<FormPageHandle>(null);
  // A ref and not a state, because only the callbacks of the form read it and a change of it needs
  // no new drawing.
  const stored = useRef<Person>(undefined);
  const rules = useLookUp('rules', loadBusinessRuleConfig);
  // Failures are asked for before loading: failed rules leave no value, and the line for loading
  // would otherwise show its rows for good.
  if (rules.hasFailed) return <ReadFailure {...rules} />;
  if (numbered.hasFailed) return <ReadFailure {...numbered} />;
  if (numbered.isLoading || !rules.value) return <LoadingRows />;
  return (
    <RecordPage
      ref={page}
      relation="personRelation"
      service="customer"
      id={id}
      place={customerNo === undefined ? place : undefined}
      readonly={readonly}
      wrapTemplate={withFieldRights}
      appendData={({ id, formData }) => ({ customerUniqueId: id, custName: formData.custName })}
      arrange={(children) => [
        ...children,
        { code: RELATED, name: trStr('共借与担保', 'Co-borrowers and guarantees') },
        { code: COMPLIANCE, name: trStr('合规检查', 'Compliance') },
        { code: ACCOUNTS, name: trStr('登录账户', 'Accounts') },
      ]}
      tabs={{
        [RELATED]: ({ id, formData }) => <RelatedParties id={id} customer={formData} />,
        [ACCOUNTS]: ({ id }) => <UserListView customer={id} readonly={readonly} />,
        [COMPLIANCE]: ({ id }) => (
          <Section>
            <PersonalComplianceResultList id={id} />
          </Section>
        ),
      }}
      onTabChange={(code, { id }) => releaseStored(id, code, PERSON).catch(tellWhy)}
      form={{
        hideButtons: readonly && !isShowButton,
        releaseAs: ({ uniqueId }) => releasePerson(uniqueId),
        onDataInit: ({ content }: BusinessDocument) => {
          // A copy one level deep, so that a field set later on the loaded form data does not
          // change the values to compare with.
          stored.current = { ...content.formData };
        },
        onDataCreate: ({ id, currentFormData }) => {
          // The comparison must come before the ref is overwritten, or both sides would be the
          // same object. Afterwards the values just saved are the old ones for the next save.
          tellIfStopped('person', id, stored.current, currentFormData);
          stored.current = currentFormData;
        },
        buttonOnClick: { openVersions: () => openTab('/Customer/PersonEdition', { id: page.current?.state.id }) },
      }}
    />
  );
}

const RELATED = 'relatedParties';
const ACCOUNTS = 'signInAccounts';
const COMPLIANCE = 'compliance';

/**
 * Takes the first person found with the number and gives undefined if there is none.
 */
async function personNumbered(custId: CustomerNumber): Promise<string | undefined> {
  const [found] = await strict.getDocuments({ ...PERSON, condition: { custId } });
  return found?.id;
}
