import { Input } from 'antd';
import type { Control } from '../contract';
import { widget } from '../frame';

const draw = ({ value, change, disabled }: Control<string>) => (
  <Input.TextArea value={value} disabled={disabled} onChange={(event) => change(event.target.value)} />
);

export const CodeTextWidget = widget<string>({ draw });

export const JsonObjectWidget = widget<string>({ draw });
