import type { TemplateContent } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { mergeChanges } from '@/core/documents/merging';

interface TakenOver {
  content: TemplateContent;
  /** What both have changed, each in its own way: settings and fields by their names. It stays as it is in `mine`. */
  disputed: string[];
}

/** What somebody else made of the template since `before`, with my changes in it. */
export function takeOver(before: TemplateContent, mine: TemplateContent, theirs: TemplateContent): TakenOver {
  const { data } = mergeChanges(before, mine, theirs);
  return { content: data as TemplateContent, disputed: disputedIn(before, mine, theirs) };
}

/** Neither the schema nor the list of its fields tells what it is about. */
const LOOKED_INTO = ['schema', 'properties'];

const disputedIn = (before: FormValues, mine: FormValues, theirs: FormValues): string[] =>
  mergeChanges(before, mine, theirs).disputed.flatMap((name) =>
    LOOKED_INTO.includes(name)
      ? disputedIn(...([before, mine, theirs].map((side) => side[name] ?? {}) as [FormValues, FormValues, FormValues]))
      : [name],
  );
