import type { Component } from 'react';
import type { DocumentSchema } from '@/admin/templates/types';
import { Debugger as Bar } from '@/components/Debugger';
import { later } from '@/components/later';
import { passwordNames } from './passwords';

/** While developing, the page says what its template names that doesn't exist. */
const TemplateFaults =
  import.meta.env.MODE === 'development' ? later(() => import('./check/TemplateFaults')) : undefined;

/** The bar to look into a form or a list with; the passwords of its schema don't show. */
export const Debugger = ({ component }: { component: Component }) => (
  <>
    <Bar
      component={component}
      passwords={passwordNames((component.state as { schema?: DocumentSchema })?.schema ?? {})}
    />
    {TemplateFaults && <TemplateFaults screen={component} />}
  </>
);
