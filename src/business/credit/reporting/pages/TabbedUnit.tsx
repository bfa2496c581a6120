/*
 * Shows the content of the open tab under a row of tabs, with the control that completes the step
 * below it. Tabs are keyed by their position as text, starting at '0', and turned back into an
 * index to find the content.
 */
import { type ReactNode, useState } from 'react';
import { PageTabs } from '@/components/PageTabs';
import type { UnitPlace } from '@/workflow/records';
import { CompleteStep } from '@/workflow/unit/CompleteStep';

interface Props {
  place: UnitPlace;
  tabs: readonly { text: ReactNode; content: ReactNode }[];
  actions?: ReactNode;
}

/** A step whose parts stand in tabs. Whoever has looked through them completes it. */
export function TabbedUnit({ place, tabs, actions }: Props) {
  const [activeKey, setActiveKey] = useState('0');
  return (
    <>
      <PageTabs
        isInBody
        open={activeKey}
        onOpen={setActiveKey}
        tabs={tabs.map(({ text }, at) => ({ key: String(at), text }))}
        actions={actions}
      />
      {tabs[Number(activeKey)]?.content}
      <CompleteStep place={place} check={async () => undefined} done={['保存成功', 'Saved']} />
    </>
  );
}
