/*
 * Shows, for reading only, the last of the records found under the customer id in the address, and
 * a hint instead of the form when the address has no such id.
 */
import { Nothing } from '@/components/Nothing';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { SysDocument } from '@/forms/SysDocument';

/** Why the admission of an introducer has ended, the last time. */
export default function LossPage({ location }: ScreenProps) {
  const { custId } = location.query;
  if (!custId) return <Nothing>{trStr('请从介绍人管理中打开', 'Open it from the list of introducers')}</Nothing>;
  return (
    <SysDocument
      hasHead
      code="introducerAccessLose"
      serviceName="archive"
      condition={{ custId }}
      onDataInitByCondition={(losses) => losses.slice(-1)}
      readonlyPage
    />
  );
}
