/** The widgets by which lists are searched and shown, in one piece. */
import './widgets/widgets.css';

export const files = import.meta.glob<Record<string, unknown>>(
  './widgets/{choices,data,dates,displays,markers,numbers,params,people,text}.tsx',
  { eager: true },
);
