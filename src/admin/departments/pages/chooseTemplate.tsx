/*
 * Asks in a small dialog for one of the templates of a given type and resolves with the whole
 * template, or with undefined when the user cancels. The templates come from the store and aren't
 * loaded here, so getTemplateList must have run before. The choice stays inside the dialog until
 * OK hands it to `close`.
 */
import { Radio } from 'antd';
import { useState } from 'react';
import { Dialog } from '@/components/Dialog';
import { Nothing } from '@/components/Nothing';
import { openDialog } from '@/core/dialogs';
import { useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import '../models/customer-templateList';
import type { Template } from '../service';

/** Lets the user choose the form of a department ("1") or a person ("2"). */
export const chooseTemplate = (type: string): Promise<Template | undefined> =>
  openDialog<Template>((close) => <TemplateDialog type={type} close={close} />);

function TemplateDialog({ type, close }: { type: string; close: (chosen?: Template) => void }) {
  const { typeList, templateList } = useStore((state) => state['customer-templateList']);
  // Both kinds share one list in the store; the dialog's title comes from typeList by the same
  // type.
  const templates = templateList.filter((one) => one.type === type);
  const [id, choose] = useState<string>();
  // Undefined until something is picked, which keeps OK disabled.
  const chosen = templates.find((one) => one.id === id);
  return (
    <Dialog
      size="small"
      open
      title={trStr(typeList.find((one) => one.id === type)?.title)}
      onCancel={() => close()}
      actions={[{ text: trStr('确定', 'OK'), kind: 'main', disabled: !chosen, onClick: () => close(chosen) }]}
    >
      {templates.length ? (
        <Radio.Group
          vertical
          value={id}
          onChange={({ target }) => choose(String(target.value))}
          options={templates.map((one) => ({ value: one.id, label: trStr(one.content.info.title) }))}
        />
      ) : (
        <Nothing isInside>{trStr('还没有模板', 'No templates yet')}</Nothing>
      )}
    </Dialog>
  );
}
