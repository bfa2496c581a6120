import { Tag } from 'antd';
import type { Component, ReactNode } from 'react';

interface Props {
  /** A flag in the state of the screen that holds the tag. */
  flag: string;
  name: ReactNode;
  component: Component<object, object>;
}

/** Switches a flag of its screen and shows whether it is on. */
export default function ToggleTag({ flag, name, component }: Props) {
  const isOn = Boolean((component.state as Record<string, unknown> | null)?.[flag]);
  const toggle = () => component.setState((state) => ({ [flag]: !(state as Record<string, unknown>)[flag] }));
  return (
    <Tag color="rgba(33, 115, 70, 1)" variant="solid" style={{ cursor: 'pointer' }} onClick={toggle}>
      <span style={isOn ? { color: 'rgb(143, 255, 0)', fontSize: 14 } : { color: '#fff', fontSize: 12 }}>{name}</span>
    </Tag>
  );
}
