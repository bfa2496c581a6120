/*
 * Shows the application on existing limits and gathers its customers, once on the first editable
 * visit and again when the button is pressed. Both ways go through `gather`, which writes to the
 * stored records and not to the open form. The form is therefore rendered after the first
 * gathering, and mounted anew after a later one.
 */
import { useState } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { strict } from '@/core/documents';
import { freshKey } from '@/core/ids';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';
import type { UnitPlace } from '@/workflow/records';
import { useUnit } from '@/workflow/unit/useUnit';
import { APPLICATION } from '../../records';
import { limitApplyRevalue } from '../gathering';

/** The application on existing limits, with the customers whom it concerns. */
export default function LimitApplyPage(place: UnitPlace) {
  const { context, isReadonly, guide } = useUnit(place);
  const applyId = context.value?.applyId as string | undefined;
  const [currentTime, setCurrentTime] = useState(freshKey);

  const gather = async (isFirst: boolean): Promise<boolean> => {
    const isGathered = await limitApplyRevalue({ ...place, applyId: applyId ?? '' }, isFirst);
    if (!isGathered) message.error(`${trStr('重新取值错误', 'The customers could not be gathered')}!`);
    return isGathered;
  };
  const application = useLookUp(applyId, async () => {
    const found = await strict.getDocumentByUniqueId({ ...APPLICATION, id: applyId ?? '' });
    // Gathering sets `isFirst` to '0', a truthy string, so this doesn't happen again. If the
    // limits have no customers nothing is written, and the next editable visit tries once more.
    if (found && !found.content.formData.isFirst && !isReadonly) await gather(true);
    // A missing application becomes null, because undefined means below that there is no answer
    // yet.
    return found ?? null;
  });
  if (context.value && !applyId) {
    return (
      <Nothing>
        {trStr('未获取到上下文数据，请联系管理员！', 'The process has no data. Please contact the administrator!')}
      </Nothing>
    );
  }
  if (application.value === undefined) return <Unanswered {...(context.hasFailed ? context : application)} />;

  const gatherAgain = async () => {
    try {
      // `gather` has already told the user why it stopped.
      if (!(await gather(false))) return;
      message.success(`${trStr('重新取值成功', 'The customers were gathered again')}!`);
      // A new key makes React mount the form afresh, so that it doesn't go on with the data from
      // before the gathering.
      setCurrentTime(freshKey());
    } catch (error) {
      tellFailure(error);
    }
  };
  return (
    <SysDocument
      key={currentTime}
      code="limitApply"
      serviceName={APPLICATION.serviceName}
      id={applyId}
      readonlyPage={isReadonly}
      buttonOnClick={{ limitApplyRevalue: gatherAgain }}
      autoCompleteBusinessUnitWhenSave
      {...guide}
    />
  );
}
