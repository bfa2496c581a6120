/*
 * Lets the user pick one customer, shows which processes are under way for that customer and
 * starts another from a button. The picked customer drives a look-up whose result is only for
 * display; `start` asks the server again before it hands the definition id and the customer's
 * values to `beginProcess`. Whenever a start is refused or opens nothing, the counter is raised so
 * that the display is read anew.
 */
import { Space } from 'antd';
import { useState } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { Field, Fields } from '@/components/Fields';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { SelectBox } from '@/components/SelectBox';
import { type FormValues, where } from '@/core/documents';
import { message } from '@/core/notices';
import { signedInUser } from '@/core/user';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { pickDocuments } from '@/lists/pickDocuments';
import { taskGuide } from '../../guide';
import { beginProcess } from '../begin';

/** What can be started with nothing but a customer. */
const PROCESSES = [
  ['newCreditApproval', '授信审批流程', 'Credit approval'],
  ['RatingApproval', '评级审批流程', 'Rating approval'],
] as const;

interface Customer {
  id: string;
  name: string;
  englishName?: string;
}

/** Starts a process for a customer; of each kind one at a time. */
export default function ProcessStartPage() {
  const [customer, setCustomer] = useState<Customer>();
  const [tries, setTries] = useState(0);
  // The counter is part of the key so that the key changes for an unchanged customer too: "cust1
  // 0" becomes "cust1 1". Without a customer the key is undefined.
  const running = useLookUp(customer && `${customer.id} ${tries}`, () => runningFor(customer?.id ?? ''));

  const choose = async () => {
    const [picked] =
      (await pickDocuments({
        list: 'custBasicInfoQuery',
        service: 'customer',
        single: true,
        title: ['选择客户', 'Choose the customer'],
      })) ?? [];
    // A dialog left without a choice keeps the customer picked before.
    if (!picked) return;
    const { custName = '', custEnglishName: englishName } = (picked.content?.formData ?? {}) as Record<string, string>;
    setCustomer({ id: picked.id ?? '', name: custName, englishName });
  };
  const start = async (procDefId: string) => {
    // The start buttons are there before a customer is chosen, so the missing choice is answered
    // here.
    if (!customer) return void message.warning(trStr('请选择客户', 'Please choose a customer'));
    // Somebody else may have started it since.
    const others = await runningFor(customer.id);
    // Only the same definition blocks: a running "RatingApproval:RatingApproval" does not keep
    // "newCreditApproval:newCreditApproval" from starting.
    if (others.some((one) => one.flowDefId === procDefId)) {
      // The display was evidently behind, or not read yet; a new key brings in the process just
      // found.
      setTries(tries + 1);
      return void message.warning(trStr('该客户已有正在进行的同类流程！', 'Such a process is under way already!'));
    }
    const context = {
      custId: customer.id,
      custName: customer.name,
      custEnName: customer.englishName,
      primaryMG: signedInUser().currentUser?.id,
    };
    // False means that no workspace was opened and this page stays in view.
    if (!(await beginProcess({ procDefId, context }))) setTries(tries + 1);
  };

  const names = running.value?.map(({ flowName }) => trStr(String(flowName))).join(nameSeparator());
  return (
    <Page name={trStr('客户流程', 'For a customer')}>
      <Section>
        <Fields>
          <Field label={trStr('客户', 'Customer')}>
            <SelectBox text={customer?.name ?? ''} onOpen={() => void choose()} />
          </Field>
          {customer && (
            <Field
              label={trStr('进行中的流程', 'Under way')}
              size="wide"
              text={running.hasFailed ? <LookUpFailure {...running} /> : names}
            />
          )}
        </Fields>
      </Section>
      <Section title={trStr('可发起的流程', 'What can be started')}>
        <Space wrap>
          {PROCESSES.map(([key, chinese, english]) => (
            <BusyButton key={key} onClick={() => start(`${key}:${key}`)}>
              {trStr(chinese, english)}
            </BusyButton>
          ))}
        </Space>
      </Section>
    </Page>
  );
}

async function runningFor(custId: string): Promise<FormValues[]> {
  const records = await taskGuide.searchProcInstContextByCondition({
    searchFactors: where({ 'content.formData.custId': custId, 'content.flowState': 'R' }),
  });
  // Spreading lifts the content to the top level, where `flowDefId` and `flowName` are read; a
  // record without content becomes an empty object.
  return records.map(({ content }) => ({ ...content }));
}
