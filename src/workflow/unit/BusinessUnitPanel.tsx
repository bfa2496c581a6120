import { sortBy } from 'lodash-es';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Section } from '@/components/Section';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';
import { readPages } from '../pages';
import type { UnitPlace } from '../records';
import { useUnit } from './useUnit';

/** What the process is about, to be read beside the work of a step. */
export default function BusinessUnitPanel(place: UnitPlace) {
  const { context, guide } = useUnit(place);
  const pages = useLookUp('pages', readPages);
  if (!pages.value) return <Unanswered {...pages} />;
  if (!context.value) return <Unanswered {...context} />;
  const { value } = context;
  const told = Object.keys(value);
  const found = pages.value.records.flatMap((record) => {
    const key = record.keys.find((one) => value[one]);
    return key ? { ...record, id: String(value[key]), place: told.indexOf(key) } : [];
  });
  if (!found.length) return <Nothing>{trStr('本流程没有关联的业务资料', 'This process is about no record')}</Nothing>;
  // As the process has heard of them: first the customer, as a rule.
  return sortBy(found, 'place').map(({ id, title, form, service, more: More }) => (
    <Section key={form} title={trStr(title[0], title[1])}>
      <SysDocument code={form} serviceName={service} id={id} readonlyPage hideButtons {...guide} />
      {More && <More id={id} {...guide} />}
    </Section>
  ));
}
