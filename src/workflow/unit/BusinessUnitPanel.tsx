import { Unanswered } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '../records';
import { useUnit } from './useUnit';

/** The records that a process may be about: by these keys its context names them. */
const RECORDS = [
  { keys: ['custId'], title: ['客户', 'Customer'], form: 'custBasicInfo', service: 'customer' },
  { keys: ['factorUniqueId', 'contractId'], title: ['合同', 'Contract'], form: 'caseContract', service: 'contract' },
  { keys: ['limitId'], title: ['额度', 'Limit'], form: 'caseLimit', service: 'credit' },
  { keys: ['loanId'], title: ['借据', 'Loan'], form: 'caseLoan', service: 'contract' },
] as const;

/** What the process is about, to be read beside the work of a step. */
export default function BusinessUnitPanel(place: UnitPlace) {
  const { context, guide } = useUnit(place);
  if (!context.value) return <Unanswered {...context} />;
  const { value } = context;
  const found = RECORDS.flatMap((record) => {
    const id = record.keys.map((key) => value[key]).find(Boolean);
    return id ? { ...record, id: String(id) } : [];
  });
  if (!found.length) return <Nothing>{trStr('本流程没有关联的业务资料', 'This process is about no record')}</Nothing>;
  return found.map(({ id, title, form, service }) => (
    <Section key={form} title={trStr(title[0], title[1])}>
      <SysDocument code={form} serviceName={service} id={id} readonlyPage hideButtons {...guide} />
    </Section>
  ));
}
