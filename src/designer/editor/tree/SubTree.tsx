/** The fields below a node. */
import { memo, type ReactNode, useMemo, useRef } from 'react';
import { fieldsInOrder } from '@/admin/templates/fields';
import type { TemplateRecord } from '@/admin/templates/types';
import type { KeyPath, SchemaNode } from '../../contract';
import { useReferencedBy } from '../references';
import { inLang, typeOf } from '../schemaEditorUtils';
import { AddChildButton } from './AddFieldMenu';
import { FieldRow } from './FieldRow';
import { NodeRow } from './NodeRow';
import { ReferenceRow } from './ReferenceRow';
import { useOpen } from './useOpen';

/**
 * `level` is the depth of the rows to be drawn, not that of `node`; each step down adds 1.
 */
interface Props {
  node: SchemaNode;
  path: KeyPath;
  level: number;
}

/**
 * The tree grows by recursion: an object gives a branch for each field, a branch that is open
 * gives a SubTree again, and a list gives one row for its items with their SubTree below. Other
 * types end it.
 */
export function SubTree({ node, path, level }: Props): ReactNode {
  const type = typeOf(node);
  if (type === 'array') return <ArrayItemsRow node={node} path={path} level={level} />;
  if (type === 'object') return <ObjectFieldList node={node} path={path} level={level} />;
  return null;
}

const ObjectFieldList = memo(({ node, path, level }: Props) => {
  // Memoized because FieldBranch compares its props by identity: a new array at each render would
  // draw all fields again when one of them changes.
  const prefix = useMemo(() => [...path, 'properties'], [path]);
  const fields = fieldsInOrder(node);
  // Gets the names as they are in the data, not sorted. Only their presence counts here, so moving
  // a field leaves its key alone and React moves the existing row.
  const rowOf = useRowKeys(Object.keys(node.properties ?? {}));
  const referencedBy = useReferencedBy(prefix);
  return fields.map(([name, field]) => (
    <FieldBranch
      key={rowOf(name)}
      prefix={prefix}
      name={name}
      field={field}
      level={level}
      isRequired={Array.isArray(node.required) && node.required.includes(name)}
      referencedBy={referencedBy(name)}
    />
  ));
});

interface FieldProps {
  prefix: KeyPath;
  name: string;
  field: SchemaNode;
  level: number;
  isRequired: boolean;
  referencedBy: readonly TemplateRecord[];
}

const FieldBranch = memo(({ prefix, name, field, level, ...about }: FieldProps) => {
  // Again one array for as long as the field keeps its place, for the benefit of useOpen and the
  // memoized lists below.
  const path = useMemo(() => [...prefix, name], [prefix, name]);
  const isOpen = useOpen(path);
  return (
    <>
      <FieldRow prefix={prefix} name={name} path={path} field={field} level={level} isOpen={isOpen} {...about} />
      {field.type === 'refField' && <ReferenceRow path={path} field={field} level={level + 1} />}
      {isOpen && <SubTree node={field} path={path} level={level + 1} />}
    </>
  );
});

/** What every row of a list looks like. */
function ArrayItemsRow({ node, path, level }: Props): ReactNode {
  const itemsPath = useMemo(() => [...path, 'items'], [path]);
  // Open until the user folds it, unlike a field, which starts folded. Unfolding a list thus shows
  // its fields in one step.
  const isOpen = useOpen(itemsPath, true);
  const items = node.items ?? {};
  return (
    <>
      <NodeRow
        path={itemsPath}
        node={items}
        level={level}
        isOpen={isOpen}
        name={inLang('每一行', 'Each row')}
        actions={typeOf(items) === 'object' && <AddChildButton path={itemsPath} />}
      />
      {isOpen && <SubTree node={items} path={itemsPath} level={level + 1} />}
    </>
  );
}

/** A renamed field keeps its row, and with it the focus. */
function useRowKeys(names: readonly string[]): (name: string) => number | undefined {
  // Kept in a ref, so the numbers outlast a render without causing one. A second call with the
  // same names finds none gone and none new, and changes nothing.
  const { keys, count } = useRef({ keys: new Map<string, number>(), count: { last: 0 } }).current;
  const present = new Set(names);
  const gone = [...keys.keys()].filter((name) => !present.has(name));
  const come = names.filter((name) => !keys.has(name));
  // Exactly one name gone and one new is taken for a renaming. With a:1, b:2, c:3 and the names a,
  // x, c, the new x takes over 2. This has to be read before the loop below deletes b.
  const renamed = gone.length === 1 && come.length === 1 ? keys.get(gone[0] ?? '') : undefined;
  for (const name of gone) keys.delete(name);
  for (const name of come) {
    // Counts up and never reuses a number, so a field added later can't inherit the row of a
    // deleted one.
    count.last += 1;
    keys.set(name, renamed ?? count.last);
  }
  return (name) => keys.get(name);
}
