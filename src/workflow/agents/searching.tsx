/** What the lists of work that can be handed over, or was, are searched by and ask for. */
import { useEffect } from 'react';
import { handleShow } from '@/admin/access';
import type { SearchBox } from '@/components/SearchBoxes';
import { message } from '@/core/notices';
import { dispatch, useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import type { Conditions, ReadRows } from '@/lists/rows/useRows';
import type { AgentQuery, AgentWorkItem, PageQuery, Rows } from '../calls';
import { workflowRights } from '../constants';
import { type Row, rowOfWorkItem } from '../lists/row';
import type { EngineReply } from '../records';
import { listedIn } from '../service';
import '../models/taskguide';

/** Whoever may hand over the work of others sees it. */
export const accessScope = (): AgentQuery['adminFlag'] => (handleShow(workflowRights.agents) ? 'admin' : 'self');

export const agentQuery = ({ conditions, ...param }: Required<PageQuery>): AgentQuery => ({
  adminFlag: accessScope(),
  messageFlag: 'true',
  conditions: { retrieveContent: '', searchCondition: '', agentUser: '', agentUserName: '', ...conditions },
  param: { ...param, conditions: {}, total: 0 },
});

export const readWork =
  (ask: (query: AgentQuery) => Promise<EngineReply<Rows<AgentWorkItem> | null>>): ReadRows<Row> =>
  (query) =>
    listedIn(ask(agentQuery(query)), rowOfWorkItem);

/** One condition, and the text that it looks for. */
export function useConditionBoxes(): SearchBox[] {
  const conditions = useStore(({ taskguide }) => taskguide.paramTaskguide.workListQuery);
  useEffect(() => {
    void dispatch({ type: 'taskguide/initParamTaskguide' });
  }, []);
  return [
    {
      name: 'searchCondition',
      label: trStr('检索条件', 'Search by'),
      options: conditions?.map(({ value, label }) => ({ value, label: trStr(label) })),
    },
    { name: 'retrieveContent', label: trStr('检索内容', 'Text') },
  ];
}

/** One of the two without the other would find everything. */
export function isWhole({ searchCondition, retrieveContent }: Conditions): boolean {
  if (Boolean(searchCondition) === Boolean(retrieveContent)) return true;
  message.warning(
    searchCondition
      ? trStr('请输入检索内容', 'Please enter the text to search for')
      : trStr('请输入检索条件', 'Please choose what to search by'),
  );
  return false;
}
