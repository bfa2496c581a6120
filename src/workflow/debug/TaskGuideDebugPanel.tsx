/*
 * Lays open what the workflow helpers return for the page of one unit, and lets a developer try
 * the calls that write. Plain facts and definitions are computed at each render, while the
 * contexts are read asynchronously into state, one after the other. The tables below the component
 * pair each label with a helper, so a further entry there appears without a change to the markup.
 * Results of the writing calls go to the console only.
 */
import { Select } from 'antd';
import { useEffect, useState } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { CodeEditor } from '@/components/editors';
import { Section } from '@/components/Section';
import type { FormValues } from '@/core/documents';
import { taskGuide } from '../guide';
import type { BusinessUnit, Operation, UnitPlace } from '../records';

/**
 * Shows what the helpers of the workflow see from a unit's page, for whoever builds one. Its texts are for developers and
 * have one language.
 */
export default function TaskGuideDebugPanel(place: UnitPlace) {
  // The helpers take a page and look at its props, so the place is wrapped to look like the page
  // of a unit.
  const page = { props: place };
  // Filled name by name; a context that hasn't arrived yet is shown as an empty object.
  const [contexts, setContexts] = useState<Readonly<Record<string, FormValues>>>({});
  // A position in units, not an id: 0 stands for the first unit, and the same number picks the
  // unit for the two buttons beside the list.
  const [chosen, choose] = useState(0);
  const units = taskGuide.getBusinessUnitList(page);

  const read = async (name: keyof typeof CONTEXTS) => {
    const values = await CONTEXTS[name].read(page);
    // Builds on the state before it, since this closure may come from an earlier render: merging
    // into its own contexts would drop those read in the meantime.
    setContexts((before) => ({ ...before, [name]: values }));
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: read once, and again after a save
  useEffect(() => {
    // One after the other in the order of NAMES. The first failure ends the loop, so later
    // contexts stay empty, and is logged instead of becoming an unhandled rejection.
    void (async () => {
      for (const name of NAMES) await read(name);
    })().catch(console.error);
  }, []);
  /** Stores what is shown, which changes nothing. */
  const test = (name: 'procInstContext' | 'workItemAttrs') => async () => {
    // Sends back the values last read, then reads again to show what is now stored. The parameter
    // type leaves out procInstAttrs, which has no write.
    console.info(await CONTEXTS[name].write(page, contexts[name] ?? {}));
    await read(name);
  };
  // Without a unit the helper gets undefined and is left to go by the page itself; the button for
  // the current unit uses it so. Returning a function lets each button bind its arguments at
  // render.
  const mark = (how: 'completeBusinessUnit' | 'startBusinessUnit', unit?: (typeof units)[number]) => async () =>
    console.info(await taskGuide[how](page, unit));

  return (
    <>
      <Section>
        {Object.entries(FACTS).map(([label, of]) => (
          <p key={label}>
            {label}: <code>{String(of(page))}</code>
          </p>
        ))}
      </Section>
      {Object.entries(DEFINITIONS).map(([label, of]) => (
        <Section key={label} title={label}>
          <CodeEditor mode="json" readOnly data={of(page)} />
        </Section>
      ))}
      {NAMES.map((name) => (
        <Section key={name} title={CONTEXTS[name].title}>
          <CodeEditor mode="json" readOnly data={contexts[name] ?? {}} />
        </Section>
      ))}
      <Section>
        <BusyButton onClick={test('procInstContext')}>
          测试保存流程上下文(flow_business_record和工作流一起存)
        </BusyButton>
        <BusyButton onClick={test('workItemAttrs')}>测试保存岗位上下文</BusyButton>
      </Section>
      <Section title="业务单元">
        <CodeEditor mode="json" readOnly data={units.map(viewOf)} />
        <BusyButton onClick={mark('completeBusinessUnit')}>当前业务单元置完成</BusyButton>
        <div>
          选择业务单元:{' '}
          <Select
            aria-label="选择业务单元"
            popupMatchSelectWidth={false}
            value={chosen}
            onChange={choose}
            options={units.map(({ name }, value) => ({ value, label: name }))}
          />
          <BusyButton onClick={mark('completeBusinessUnit', units[chosen])}>置完成</BusyButton>
          <BusyButton onClick={mark('startBusinessUnit', units[chosen])}>置未完成</BusyButton>
        </div>
      </Section>
      <Section title="按钮">
        <CodeEditor mode="json" readOnly data={taskGuide.getButtonList(page).map(viewOf)} />
      </Section>
    </>
  );
}

type Page = { props: UnitPlace };

/**
 * The helpers are taken off taskGuide and called on their own, so they must not rely on this being
 * taskGuide. Their answers pass through String because React shows nothing for true, false or
 * undefined.
 */
const FACTS: Readonly<Record<string, (page: Page) => unknown>> = {
  是否在流程工作台中: taskGuide.inTaskGuideWorkSpace,
  是否是只读页面: taskGuide.isTaskGuideReadOnlyPage,
  taskGuideContextid: taskGuide.getTaskGuideContextId,
  流程id: taskGuide.getProcInstId,
  岗位id: taskGuide.getWorkItemId,
  流程id组成的taskGuide上下文id: taskGuide.getProcInstTaskGuideContextId,
  岗位id组成的taskGuide上下文id: taskGuide.getWorkItemTaskGuideContextId,
};

const DEFINITIONS: Readonly<Record<string, (page: Page) => unknown>> = {
  流程定义信息: taskGuide.getProcessDef,
  岗位定义信息: taskGuide.getWorkItemDef,
  业务单元定义信息: taskGuide.getBusinessUnitDef,
};

/**
 * An entry with write can be stored again by a test button; one without it is only shown. The keys
 * also name the state in which the values are kept.
 */
const CONTEXTS = {
  procInstContext: {
    title: '流程上下文(来自flow_business_record 默认用这个)',
    read: taskGuide.getProcInstContext,
    write: taskGuide.setProcInstContext,
  },
  procInstAttrs: { title: '流程上下文(来自工作流 不用这个)', read: taskGuide._getProcInstAttrs },
  workItemAttrs: {
    title: '岗位上下文(来自工作流)',
    read: taskGuide.getWorkItemAttrs,
    write: taskGuide.setWorkItemAttrs,
  },
} as const;

/**
 * Object.keys returns plain strings, hence the cast. The order of the entries above decides both
 * the order of reading and that of the sections.
 */
const NAMES = Object.keys(CONTEXTS) as (keyof typeof CONTEXTS)[];

const viewOf = (entry: (BusinessUnit | Operation) & { taskGuideContextId: string }) => ({
  taskGuideContextId: entry.taskGuideContextId,
  名字: entry.name,
  定义标识: entry.applicationDefinitionId,
  扩展属性: entry.attributes,
});
