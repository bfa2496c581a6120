import type { ReactNode } from 'react';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { dispatch, useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { SearchBox } from '@/lists/SearchTree';
import '../models/organization';
import styles from './access.module.css';

interface Props {
  chosen: string;
  /** With the id, or with nothing once nothing is chosen any more. */
  onChoose: (id: string) => void;
  children?: ReactNode;
}

/** The valid organisations as a tree, at the left of a list that follows the chosen one. */
export function OrganizationsBeside({ chosen, onChoose, children }: Props) {
  const organizations = useStore(({ organization }) => organization.organizationTreeAllValid);
  const reading = useLookUp('organisations', async () => {
    if (!(await dispatch({ type: 'organization/getOrganizationTreeAllValid', valid: '1' }))) throw new Error('no tree');
  });
  return (
    <aside className={styles.tree}>
      <h2>{trStr('组织机构', 'Organisations')}</h2>
      <LookUpFailure {...reading} />
      {organizations.length > 0 && (
        <SearchBox treeData={organizations} selectedKeys={[chosen]} onSelect={([id = '']) => onChoose(String(id))} />
      )}
      {children}
    </aside>
  );
}
