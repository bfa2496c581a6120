import type { Component } from 'react';
import type { DocumentSchema } from '@/admin/templates/types';
import { Debugger as Bar } from '@/components/Debugger';
import { passwordNames } from './passwords';

/** The bar to look into a form or a list with; the passwords of its schema don't show. */
export const Debugger = ({ component }: { component: Component }) => (
  <Bar
    component={component}
    passwords={passwordNames((component.state as { schema?: DocumentSchema })?.schema ?? {})}
  />
);
