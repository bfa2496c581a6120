import type { ComponentType } from 'react';
import type { Setting, Settings } from '@/engine/settings';
import type { Neighbours, Option } from '../completions';

export interface ControlProps {
  /** Ties the control to its label. */
  id: string;
  setting: Setting;
  value: unknown;
  change: (value: unknown) => void;
  options: readonly Option[];
  /** The settings beside it that it may depend on. */
  neighbours: Neighbours;
  /** Draws the settings inside of this one, whose controls are of the same kinds. */
  Inner: ComponentType<SettingsOf>;
}

export interface SettingsOf {
  settings: Settings;
  /** The record that holds them; a dot in a key leads into it. */
  record: object | undefined;
  /** Without a value the setting is none. */
  change: (key: string, value: unknown) => void;
}

export type Control = ComponentType<ControlProps>;
