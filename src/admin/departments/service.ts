/** Departments, people and templates: small records of a title, a form, and what was filled in there. */
import type { FormValues } from '@/core/documents';
import { type RequestOptions, strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';

export interface Content {
  info: { title: string };
  /** The form's schema as JSON text. */
  schema: string;
  formData: FormValues;
}

export interface Entry {
  id: string;
  content: Content;
}

export interface Department extends Entry {
  children: Department[];
}

export interface Template extends Entry {
  /** "1" for departments, "2" for people. */
  type: string;
}

const records = <E extends Entry>(path: string) => ({
  read: (query: object = {}) => strictRequest<E[]>(withQuery(path, query)),
  create: (content: Content, query: object, how?: RequestOptions) =>
    strictRequest<E>(withQuery(path, query), { ...how, method: 'POST', body: content }),
  update: ({ id, content }: Pick<Entry, 'id' | 'content'>) =>
    strictRequest<E>(`${path}/${encodeURIComponent(id)}`, { method: 'PUT', body: content }),
  remove: <T = unknown>({ id }: { id: string }) =>
    strictRequest<T>(`${path}/${encodeURIComponent(id)}`, { method: 'DELETE' }),
});

export const departments = records<Department>('/api/customer/organizations');
export const personals = records<Entry>('/api/customer/personals');
export const templates = records<Template>('/api/customer/templates');

/** What stands above all departments, and is shown nowhere. */
export const ROOT = 'root';
export const readTree = async (): Promise<Department> => ({
  id: ROOT,
  content: { info: { title: '' }, schema: '{}', formData: {} },
  children: await departments.read(),
});
