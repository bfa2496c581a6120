import { Button, Checkbox } from 'antd';
import { type Component, type ComponentClass, type ReactNode, useState } from 'react';
import type { DocumentSchema } from '@/admin/templates/types';
import { CodeEditor } from '@/components/editors';
import { clearAllCacher } from '@/core/cacher';
import { findNamespace } from '@/core/namespaces';
import { message } from '@/core/notices';
import { settings } from '@/core/settings';
import { taskGuide } from '@/core/taskGuide';
import { passwordNames } from './passwords';

const TEMPLATES = { id: '1e749c7ab5ec48eb9899e79aac113592', name: '表单模板', url: '/system/SysTemplate' };

/** A bar to look into a screen with, where the start-up settings allow it and the browser asks for it. */
export function Debugger({ component }: { component: Component }): ReactNode {
  const isOn = settings.debugBar && (localStorage.getItem('debug') === 'true' || location.hostname === 'localhost');
  return isOn ? <Bar component={component} /> : null;
}

function Bar({ component }: { component: Component }): ReactNode {
  const [isOpen, setOpen] = useState(false);
  const link = (text: string, run: () => unknown) => (
    <Button type="link" size="small" onClick={() => void run()}>
      {text}
    </Button>
  );
  return (
    <div className="debug-bar">
      <Checkbox checked={isOpen} onChange={(event) => setOpen(event.target.checked)}>
        调试
      </Checkbox>
      {link('清缓存', () => {
        clearAllCacher();
        message.success('缓存已清空');
      })}
      {link('打日志', () => console.log(component))}
      {link('改模板', () => findNamespace('menuTab')?.openMenu({ component, ...TEMPLATES }))}
      {link('置完成', () => taskGuide().completeBusinessUnit(component))}
      {link('置未完成', () => taskGuide().startBusinessUnit(component))}
      <code>{(component.constructor as ComponentClass).displayName ?? component.constructor.name}</code>
      {isOpen && <CodeEditor mode="json" readOnly data={visibleOf(component)} />}
    </div>
  );
}

/** State and properties as plain data: what JSON can't hold is left out, and passwords don't show. */
function visibleOf({ state, props }: Component): unknown {
  const { schema } = (state ?? {}) as { schema?: DocumentSchema };
  const passwords = passwordNames(schema ?? {});
  const seen = new WeakSet<object>();
  const text = JSON.stringify({ state, props }, (key, value: unknown) => {
    if (typeof value === 'string') return passwords.includes(key) || /password|pwd/i.test(key) ? '******' : value;
    if (typeof value !== 'object' || value === null) return value;
    const isPlain = Array.isArray(value) || [Object.prototype, null].includes(Object.getPrototypeOf(value));
    if (!isPlain || seen.has(value)) return undefined;
    seen.add(value);
    return value;
  });
  return JSON.parse(text);
}
