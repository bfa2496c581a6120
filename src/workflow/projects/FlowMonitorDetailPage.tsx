/*
 * Lists the processes of a project and shows, below them, the data and the steps of the chosen
 * one. Each query of the upper list chooses its first row; the detail then loads its own steps and
 * hands them back to the page through `onSteps`. The detail link of a process both chooses it and
 * notes its id, and an effect opens the first step once the steps of that very process are known.
 */
import { useCallback, useEffect, useState } from 'react';
import { LoadingRows } from '@/components/LoadingRows';
import { Nothing } from '@/components/Nothing';
import { Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { usePhone } from '@/core/device';
import { findNamespace } from '@/core/namespaces';
import { message } from '@/core/notices';
import { goBack, navigate } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { OPERATION } from '@/engine';
import { SysDocument } from '@/forms/SysDocument';
import type { ListColumn, ListRow, WrapColumns } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { NameLink } from '@/lists/rows/RowsPage';
import { translated } from './translated';

/** The processes of a project, and how far the chosen one has come. */
export default function FlowMonitorDetailPage({ location }: ScreenProps) {
  // Undefined until the first query has answered, which shows the loading rows; null when it found
  // no process; otherwise the chosen row.
  const [flow, choose] = useState<ListRow | null>();
  /** Whose first step is to be opened as soon as its steps are known: that of the flow pressed last. */
  const [wanted, want] = useState<string>();
  // `of` is the id of the process that the rows belong to. Without it, the steps of the process
  // chosen before could be taken for those of the wanted one.
  const [steps, setSteps] = useState<{ of: string; rows: readonly ListRow[] }>();
  const open = useOpenStep();
  // Its bar has the name and the way back.
  const isPhone = usePhone();

  // The press and the steps can come in either order. If the steps of the pressed process are
  // already here, `wanted` alone sets this off; if not, it waits until `setSteps` brings them.
  useEffect(() => {
    if (!wanted || steps?.of !== wanted) return;
    // Cleared before anything opens, so that a later query of the same steps doesn't open the
    // first one again, and so that another press on the same process counts as a change.
    want(undefined);
    const [first] = steps.rows;
    if (first && isFinished(first)) open(first);
    else {
      message.error(
        trStr(
          '流程第一岗正在处理中, 等流程第一岗结束后才能看详情',
          'Somebody is working on the first step; its details can be seen when it has ended',
        ),
      );
    }
  }, [wanted, steps, open]);

  // The name of a process only chooses it; the detail link chooses it and asks for its first step
  // too.
  const withLinks: WrapColumns = (columns) =>
    columns.map((column) => {
      if (column.key === 'flowName') return linked(column, (row) => String(row.flowName), choose);
      const opens = (row: ListRow) => {
        choose(row);
        want(row.uniqueId);
      };
      // Templates know it by its title. On a phone a card shows operations beside the name.
      return column.key === 'view' || column.title === trStr('查看', 'View')
        ? { ...linked(column, () => trStr('详情', 'Detail'), opens), key: OPERATION }
        : column;
    });

  return (
    <Page
      name={isPhone ? undefined : trStr('详情', 'Detail')}
      actions={isPhone ? [] : [{ text: trStr('返回', 'Back'), onClick: goBack }]}
    >
      <Section title={trStr('项目流程', 'Processes of the project')}>
        <QueryList
          isQueryListPopup
          hideSelection
          hideTableAlert
          queryCode="FlowMonitorProjectFlowList"
          serviceName="archive"
          offered={{ query: location.query }}
          onClickTableItem={choose}
          wrapColumns={withLinks}
          afterQuery={(rows) => {
            // A new query drops the earlier choice, even if that process is still in the list.
            choose(rows[0] ?? null);
            return translated(rows);
          }}
        />
      </Section>
      {flow === undefined && <LoadingRows rows={3} />}
      {flow === null && <Nothing>{trStr('该项目没有流程', 'The project has no process')}</Nothing>}
      {flow && (
        <FlowProcessDetail
          key={flow.uniqueId}
          process={flow}
          onOpen={open}
          onSteps={(rows) => setSteps({ of: flow.uniqueId ?? '', rows })}
        />
      )}
    </Page>
  );
}

interface DetailProps {
  process: ListRow;
  onOpen: (step: ListRow) => void;
  onSteps: (steps: readonly ListRow[]) => void;
}

/**
 * The page keys this by the id of the process, so another choice mounts it anew: document and
 * steps start afresh and nothing of the former process is left over.
 */
function FlowProcessDetail({ process, onOpen, onSteps }: DetailProps) {
  const withLinks: WrapColumns = (columns) =>
    columns.map((column) => {
      if (column.key !== 'Oper') return column;
      return {
        ...column,
        render: (_, row) =>
          isFinished(row) ? <NameLink onClick={() => onOpen(row)}>{trStr('查看', 'View')}</NameLink> : null,
      };
    });
  return (
    <>
      <Section title={trStr('流程信息', 'FlowInfo')}>
        <SysDocument
          code="FlowMonitorProjectFlowDetail"
          serviceName="archive"
          id={process.uniqueId}
          readonlyPage
          hideButtons
          onDataInit={({ content }) => {
            // The callback returns nothing: the translated name takes effect by changing `content`
            // in place, at its top and in `formData`.
            const flowName = trStr(String(content.flowName ?? ''));
            Object.assign(content, { flowName });
            Object.assign(content.formData, { flowName });
          }}
        />
      </Section>
      <Section title={trStr('流程岗位', 'Steps')}>
        <QueryList
          isQueryListPopup
          hideSelection
          hideTableAlert
          queryCode="FlowMonitorProjectWorkItemList"
          serviceName="archive"
          offered={{ process }}
          wrapColumns={withLinks}
          afterQuery={(rows) => {
            const all = translated(rows);
            // The page gets the translated rows, the same that the list shows, so a tab has the
            // same name whether it is opened by the detail link or from the row of the step.
            onSteps(all);
            return all;
          }}
        />
      </Section>
    </>
  );
}

/**
 * Decides both ways to a step: whether its row has a link, and whether the detail link may open
 * the first one.
 */
const isFinished = ({ endTime }: ListRow) => Boolean(endTime);

const linked = (column: ListColumn, textOf: (row: ListRow) => string, onClick: (row: ListRow) => void): ListColumn => ({
  ...column,
  render: (_, row) => <NameLink onClick={() => onClick(row)}>{textOf(row)}</NameLink>,
});

/** Opens a finished step to be read: on a phone in place of this screen, at a desk beside it. */
function useOpenStep() {
  const isPhone = usePhone();
  // Has to stay the same function between renders, since the effect of the page depends on it and
  // would otherwise run after each of them.
  return useCallback(
    ({ contextId, flowName }: ListRow) => {
      const query = { taskGuideContextId: String(contextId), flag: 'query' };
      if (isPhone) navigate('/App/embeddedWorkSpace/workspace', query);
      else {
        // The id holds the context id, so different steps get different tabs. Where no `menuTab`
        // is registered, nothing happens.
        findNamespace('menuTab')?.openMenu({
          id: `办结-${contextId}`,
          name: String(flowName),
          url: '/taskguide/embeddedWorkSpace/workspace',
          query,
        });
      }
    },
    [isPhone],
  );
}
