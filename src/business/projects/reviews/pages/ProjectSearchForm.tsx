/*
 * Offers three search boxes, whose values reach onSearch under the names projecCode, projectName
 * and primaryMG; ProjectReviewersPage picks its conditions by exactly these names, so they change
 * together.
 */
import type { Ref } from 'react';
import { SearchBoxes, type SearchHandle } from '@/components/SearchBoxes';
import { trStr } from '@/core/utilsI18n';

interface Props {
  ref?: Ref<SearchHandle>;
  onSearch: (values: Record<string, string>) => unknown;
}

/** Projects by number, name and manager. */
export const ProjectSearchForm = (props: Props) => (
  <SearchBoxes
    {...props}
    boxes={[
      { name: 'projecCode', label: trStr('项目编号', 'Project no.') },
      { name: 'projectName', label: trStr('项目名称', 'Project') },
      { name: 'primaryMG', label: trStr('项目主办', 'Manager') },
    ]}
  />
);
