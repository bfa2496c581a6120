import { maxBy } from 'lodash-es';
import { LoadingRows } from '@/components/LoadingRows';
import { Nothing } from '@/components/Nothing';
import { ReadFailure } from '@/components/ReadFailure';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '../records';
import type { FormUnit } from '../unitPage';
import { StoredUnit } from './StoredUnit';
import { useUnit } from './useUnit';

/** The process that gives a customer its rating. All others go by the one that is in force. */
const RATES = 'RatingApproval:RatingApproval';

const rating: FormUnit = {
  key: 'taskguide/FlowBusinessUnit',
  form: 'flowRating',
  service: 'customer',
  document: 'ratingId',
  from: { customerId: 'custId', customerUniqueId: 'custId', custName: 'custName' },
  // What was confirmed were the grounds of the former rating.
  reopens: ['grounds'],
};

/** The rating of the customer: filled in where the process is about it, else only shown. */
export default function FlowBusinessUnit(place: UnitPlace) {
  if (place.taskGuideData.processDefinitionId !== RATES) return <RatingInForce {...place} />;
  return <StoredUnit unit={rating} place={place} />;
}

/** For the later steps of the process that gives it. */
export const RatingShown = (place: UnitPlace) => <StoredUnit unit={{ ...rating, readonly: true }} place={place} />;

function RatingInForce(place: UnitPlace) {
  const { context, guide } = useUnit(place);
  if (context.hasFailed) return <ReadFailure retry={context.retry} />;
  if (!context.value) return <LoadingRows />;
  const { custId } = context.value;
  if (!custId) return <Nothing>{trStr('本流程没有关联客户', 'This process is about no customer')}</Nothing>;
  return (
    <SysDocument
      code={rating.form}
      serviceName={rating.service}
      condition={{ customerId: custId }}
      onDataInitByCondition={(ratings) => {
        const inForce = ratings.filter(({ status }) => status === 'RELEASE');
        const newest = maxBy(inForce, ({ content }) => String(content.formData.ratingDate));
        return newest ? [newest] : [];
      }}
      readonlyPage
      {...guide}
    />
  );
}
