/*
 * Gives a mounted class component a strip of tools: its state and properties as read-only JSON,
 * and links that clear caches, log the instance, open a template menu or hand the component to the
 * task guide. The gate is a component of its own, so the bar keeps state only while it is shown.
 * The bar holds the instance itself and reads it at each render, so the JSON is as fresh as the
 * last render.
 */
import { Button, Checkbox } from 'antd';
import { type Component, type ComponentClass, type ReactNode, useState } from 'react';
import './debugger.css';
import { clearAllCacher } from '@/core/cacher';
import { findNamespace } from '@/core/namespaces';
import { message } from '@/core/notices';
import { settings } from '@/core/settings';
import { taskGuide } from '@/core/taskGuide';
import { CodeEditor } from './editors';

const TEMPLATES = { id: '1e749c7ab5ec48eb9899e79aac113592', name: '表单模板', url: '/system/SysTemplate' };

interface DebuggerProps {
  component: Component;
  /** Fields that hold passwords under other names. */
  passwords?: readonly string[];
}

/** A bar to look into a screen with, where the start-up settings allow it and the browser asks for it. */
export function Debugger(props: DebuggerProps): ReactNode {
  // The setting is needed in both cases: on localhost alone, without it, no bar appears. Local
  // storage holds text, hence the comparison with 'true'.
  const isOn = settings.debugBar && (localStorage.getItem('debug') === 'true' || location.hostname === 'localhost');
  return isOn ? <Bar {...props} /> : null;
}

function Bar({ component, passwords }: DebuggerProps): ReactNode {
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
      {isOpen && <CodeEditor mode="json" readOnly data={visibleOf(component, passwords)} />}
    </div>
  );
}

/** State and properties as plain data: what JSON can't hold is left out, and passwords don't show. */
function visibleOf({ state, props }: Component, passwords: readonly string[] = []): unknown {
  // Objects already written, so that a circle ends here instead of making JSON.stringify throw.
  // State is walked before props, so an object that both hold shows under state and is missing
  // under props.
  const seen = new WeakSet<object>();
  const text = JSON.stringify({ state, props }, (key, value: unknown) => {
    if (typeof value === 'string') return passwords.includes(key) || /password|pwd/i.test(key) ? '******' : value;
    if (typeof value !== 'object' || value === null) return value;
    // Class instances such as DOM nodes drop out here. What has a toJSON arrives as its result,
    // because JSON.stringify calls that first: a Date is already a string at this point.
    const isPlain = Array.isArray(value) || [Object.prototype, null].includes(Object.getPrototypeOf(value));
    if (!isPlain || seen.has(value)) return undefined;
    seen.add(value);
    return value;
  });
  return JSON.parse(text);
}
