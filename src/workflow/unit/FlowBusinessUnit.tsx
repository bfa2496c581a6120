/*
 * Takes the customer id from the process context and lets a read-only form look up that customer's
 * ratings, of which it passes on one at most. While the context is not there, or when it names no
 * customer, a notice stands in place of the form.
 */
import { maxBy } from 'lodash-es';
import { Unanswered } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '../records';
import { useUnit } from './useUnit';

/** The rating of the customer that is in force, for processes that go by it. */
export default function FlowBusinessUnit(place: UnitPlace) {
  const { context, guide } = useUnit(place);
  if (!context.value) return <Unanswered {...context} />;
  const { custId } = context.value;
  if (!custId) return <Nothing>{trStr('本流程没有关联客户', 'This process is about no customer')}</Nothing>;
  return (
    <SysDocument
      code="flowRating"
      serviceName="customer"
      condition={{ customerId: custId }}
      onDataInitByCondition={(ratings) => {
        const inForce = ratings.filter(({ status }) => status === 'RELEASE');
        // Dates compare as text, so "2024-03-01" wins over "2023-12-31". With no rating in force
        // maxBy gives undefined, hence the empty list.
        const newest = maxBy(inForce, ({ content }) => String(content.formData.ratingDate));
        return newest ? [newest] : [];
      }}
      readonlyPage
      {...guide}
    />
  );
}
