/*
 * Lists refused processes with their reasons in one error banner, and draws nothing when there are
 * none, so callers can place it without a check.
 */
import { Alert } from 'antd';
import { trStr } from '@/core/utilsI18n';
import type { Refused } from '../submission';

/** Names the projects that didn't go through, and why. */
export function RefusedProjects({ refused }: { refused: readonly Refused[] }) {
  if (!refused.length) return null;
  return (
    <Alert
      banner
      type="error"
      title={refused.map(({ process, reason }) => (
        <div key={process.procId}>
          {trStr(`提交失败！${process.projectName}：${reason}`, `Not submitted: ${process.projectName}: ${reason}`)}
        </div>
      ))}
    />
  );
}
