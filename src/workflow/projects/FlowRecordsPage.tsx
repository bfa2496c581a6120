import { paramUtil } from '@/admin/params';
import { useStore } from '@/core/store';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import type { ListRow } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { translated } from './translated';
import '@/user/models/user';

/** The records of the processes that the user reaches. Its template sees who asks, so that it can narrow them further. */
export default function FlowRecordsPage() {
  const { currentUser, userRole } = useStore(({ user }) => user);
  return (
    <QueryList
      code="flowBusinessRecordQuery"
      queryCode="flowBusinessRecordQuery"
      serviceName="credit"
      offered={{
        userRole: userRole.map(({ roleName }) => roleName),
        userGroupId: currentUser.organizations?.[0]?.id,
        userId: currentUser.id,
      }}
      afterQuery={async (rows) => translated(await withDivisions(rows))}
    />
  );
}

/** Reasons as a list, and the divisions of each debtor by their names. */
export async function withDivisions(rows: ListRow[]): Promise<ListRow[]> {
  const isWanted = ({ debtorId }: ListRow) => Boolean(debtorId) && debtorId !== '[]';
  const divisions = rows.some(isWanted) ? await paramUtil.get('belongToDivision') : [];
  const nameOf = (code: string) => divisions.find(({ name }) => name === code)?.title ?? code;
  return rows.map(({ reason, division: _, ...row }) => ({
    ...row,
    reason: typeof reason === 'string' && reason ? reason.split(',') : reason,
    ...(isWanted(row) &&
      Array.isArray(row.relevanceDivision) && {
        division: (row.relevanceDivision as (string[] | undefined)[])
          .flatMap((codes) => (codes?.length ? codes.map(nameOf).join(nameSeparator()) : []))
          .join(trStr('；', '; ')),
      }),
  }));
}
