import type { ListRow } from '@/lists/contract';

interface Visitor {
  visitor?: string;
  visitorJob?: string;
}

const ON_SITE = '1';

/** On site several people are met; the log names the first of them. */
export const withFirstVisitor = (rows: ListRow[]): ListRow[] =>
  rows.map((row) => {
    const { visitMethod, visitorList } = row.content?.formData ?? {};
    const [first] = (visitorList ?? []) as readonly Visitor[];
    if (!row.content || String(visitMethod) !== ON_SITE || !first) return row;
    const formData = { ...row.content.formData, visitor: first.visitor, contactjob: first.visitorJob };
    return { ...row, content: { ...row.content, formData } };
  });
