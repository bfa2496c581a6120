/** Whether nobody filled this in; zero and "no" are answers. */
export const isEmptyValue = (value: unknown): value is undefined | null | '' =>
  value === undefined || value === null || value === '';
