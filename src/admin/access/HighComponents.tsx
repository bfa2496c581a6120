/** Controls that only the holders of a permission see. */
import { Button, type ButtonProps, InputNumber, type InputNumberProps } from 'antd';
import type { ReactNode } from 'react';
import { useStore } from '@/core/store';
import { handleShow } from './checks';

export { handleShow };

/**
 * Asks within the store's selector, so that a control appears or goes when a change in the store
 * changes the answer.
 */
const useMay = (perm: string) => useStore(() => handleShow(perm));

type Gated<P> = P & {
  /** The key of the permission. */
  perm: string;
};

/**
 * Here `name` is what the button shows, so the HTML attribute of that name is left out of the
 * props, and `perm` isn't passed on.
 */
export const HighButton = ({ perm, name, ...button }: Gated<Omit<ButtonProps, 'name'> & { name: ReactNode }>) =>
  useMay(perm) ? <Button {...button}>{name}</Button> : null;

export const HighSpan = ({ perm, name, className }: Gated<{ name: ReactNode; className?: string }>) =>
  useMay(perm) ? <span className={className}>{name}</span> : null;

export const HighInputNumber = ({ perm, ...input }: Gated<InputNumberProps>) =>
  useMay(perm) ? <InputNumber {...input} /> : null;
