import { useRef } from 'react';
import type { TemplateRecord } from '@/admin/templates/types';
import { LoadingRows } from '@/components/LoadingRows';
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { ReadFailure } from '@/components/ReadFailure';
import { usePhone } from '@/core/device';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { openForm } from '@/forms/openForm';
import SysDocument from '@/forms/SysDocument';
import type { AfterQuery, ListRow, QueryListHandle, QueryListProps } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { taskGuide } from '../../guide';
import { beginProcess } from '../begin';
import { type StartConfig, sayingOf } from '../config';
import { contextFrom, refuses, type StartRecord, takesSeveral } from '../context';

type PassedOn = Pick<QueryListProps, 'afterQuery' | 'searchFactors' | 'formProps' | 'wrapColumns'> & {
  getCommand?: QueryListProps['getCommand'];
};

interface FlowStartProps extends PassedOn {
  /** Finds the configuration. */
  procDefId: string;
  /** What the page is like where no configuration is stored. */
  usual?: Omit<StartConfig, 'procDefId'>;
  /** What is started here, at the head of the page; the name of the list or form when absent. */
  title?: readonly [chinese: string, english: string];
  /** A check of the screen's own, before the process is created. */
  beforeCreateValid?: (call: { records: readonly StartRecord[] }) => unknown;
  /** A further name by which a button of the template begins the process, such as that of the check before it. */
  startsAs?: string;
  /** Each search ends the choice; where there is a single row, it is chosen at once. */
  takesOnlyRow?: boolean;
  /** What led here has named: the list's reference data, or the first values of the form. */
  given?: Readonly<Record<string, string>>;
}

/** Starts a process from rows of a list, or from a form. */
export function FlowStartPage({ procDefId, usual, ...more }: FlowStartProps) {
  const { value, isLoading, hasFailed, failure, retry } = useLookUp(procDefId, async () => {
    const place = { collectionName: 'flow_data_config', serviceName: 'archive' };
    const [found] = await strict.getDocuments({ ...place, condition: { flowDefId: procDefId } });
    return found?.content.formData?.flowCreatePageConfig as StartConfig | undefined;
  });
  if (hasFailed) return <ReadFailure failure={failure} retry={retry} />;
  if (isLoading) return <LoadingRows />;
  const config = value ?? (usual && { procDefId, ...usual });
  if (config) return <FlowStartPanel {...config} {...more} />;
  return <Nothing>{trStr('该流程没有发起配置', 'This process has no start page yet')}</Nothing>;
}

function FlowStartPanel({
  title,
  beforeCreateValid,
  startsAs = 'onSelectFinish',
  afterQuery,
  searchFactors,
  getCommand,
  formProps,
  wrapColumns,
  takesOnlyRow,
  given,
  ...config
}: Panel) {
  const { queryCode, code, serviceName = 'archive' } = config;
  const list = useRef<QueryListHandle>(null);
  const form = useRef<FormPageHandle>(null);
  const selected = useRef<ListRow[]>([]);
  const running = useRef(false);
  const isPhone = usePhone();

  const gather = async (): Promise<StartRecord[] | undefined> => {
    if (!queryCode) {
      if (!(await form.current?.validateForms())) return undefined;
      return [{ content: { formData: form.current?.getFormData() } }];
    }
    const { queryFormData } = list.current ?? {};
    if (config.doNotCheckSelectRow) return [{ queryFormData }];
    const [first, ...others] = selected.current;
    if (first) return [{ ...first, queryFormData }, ...others];
    // The cards of a phone get their boxes only now.
    if (isPhone) list.current?.changeSelectingMode(true);
    message.warning(sayingOf(config.emptyMsg ?? '请先勾选记录！'));
    return undefined;
  };

  const start = async () => {
    const records = await gather();
    if (!records) return;
    if (config.modalConfig && isAsked(config.modalConfig, records)) {
      const { schemaCode, modalProps, sysDocumentEditProps } = config.modalConfig;
      const filled = await openForm({
        code: schemaCode,
        service: serviceName,
        title: [modalProps?.title ?? ''],
        isLoose: true,
        props: { refData: { record: records[0] }, ...sysDocumentEditProps },
      });
      if (!filled) return;
      records[0] = { ...records[0], modalFormData: filled.formData };
    }
    if (await runsAlready(config, records)) return;
    if (config.demand && !holds(config.demand.that, records))
      return void message.error(sayingOf(config.demand.message));
    if (refuses(await beforeCreateValid?.({ records }))) return;
    // Whoever begins a process goes on with its first step.
    await beginProcess({
      procDefId: config.procDefId,
      context: contextFrom(config.contextMap, records),
      // Another row of a list begins another process; a form stays the same one while its values change.
      once: queryCode ? undefined : form,
    });
  };
  /** One start at a time: a second press while one is under way would make a second process. */
  const onSelectFinish = async () => {
    if (running.current) return;
    running.current = true;
    try {
      await start();
    } finally {
      running.current = false;
    }
  };

  const offered = { onSelectFinish, [startsAs]: onSelectFinish };

  const chooseOnly: AfterQuery = async (rows, page) => {
    const found = (await afterQuery?.(rows, page)) ?? rows;
    if (page?.isExport) return found;
    // What was chosen before may not be in sight any more.
    list.current?.onSelectChange([], []);
    const [only, ...others] = found;
    // Once the list has drawn it.
    if (only && !others.length) setTimeout(() => list.current?.onSelectChange([only], [only.id ?? '']), 100);
    return found;
  };

  const named = (template: TemplateRecord): TemplateRecord =>
    title ? { ...template, content: { ...template.content, title: trStr(...title) } } : template;
  if (queryCode) {
    return (
      <QueryList
        ref={list}
        queryCode={queryCode}
        serviceName={serviceName}
        hideIndexColumn
        isToChooseFrom
        noAddButton
        noRemoveButton
        hideOperationColumn
        refData={given}
        onSelectChange={(rows) => {
          selected.current = rows;
        }}
        offered={offered}
        wrapSchema={named}
        afterQuery={takesOnlyRow ? chooseOnly : afterQuery}
        single={!takesSeveral(config.contextMap)}
        {...{ searchFactors, getCommand, formProps, wrapColumns }}
      />
    );
  }
  if (code) {
    return (
      <SysDocument
        ref={form as never}
        code={code}
        serviceName={serviceName}
        offered={offered}
        wrapSchema={named}
        initFormData={given}
        hasHead
      />
    );
  }
  return (
    <Nothing>
      {trStr(
        '既没有queryCode配置, 也没有code配置, 无法渲染流程发起页面! 请检查流程发起配置!',
        'The start page names neither a list nor a form. Please check its configuration!',
      )}
    </Nothing>
  );
}

const holds = (expression: string, records: readonly StartRecord[]): boolean =>
  Boolean(contextFrom({ held: `$:${expression}` }, records).held);

const isAsked = ({ when }: { when?: string }, records: readonly StartRecord[]): boolean =>
  !when || holds(when, records);

type Panel = StartConfig & Omit<FlowStartProps, 'procDefId' | 'usual'>;

const RUNS_ALREADY = ['该记录已有正在进行的同类流程！', 'Such a process is under way already!'] as const;

/** Whether a process of the same kind is under way for one of the records. */
async function runsAlready(
  { conditionArray = [], areConditionsJoined, procDefId }: StartConfig,
  records: readonly StartRecord[],
) {
  const groups = areConditionsJoined ? [conditionArray] : conditionArray.map((one) => [one]);
  for (const group of groups) {
    for (const record of records) {
      const paths = Object.fromEntries(group.map(({ contextKey, path }) => [contextKey, path]));
      const condition = contextFrom(paths, [record]);
      if (!group.length || Object.values(condition).includes('')) continue;
      const [found] = await taskGuide.searchProcInstContext({
        condition,
        contentCondition: { flowDefId: procDefId, flowState: 'R' },
      });
      if (!found) continue;
      message.warning(sayingOf(group[0]?.message ?? RUNS_ALREADY));
      return true;
    }
  }
  return false;
}
