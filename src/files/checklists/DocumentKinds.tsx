import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { getFilesOfEach } from '../service';
import type { FileRecord } from '../types';
import { isMissing, type Paper, type PaperColumn, type PaperGroup, PaperTable } from './PaperTable';

/** A kind of document whose files haven't been read. */
export type DocumentKind = Omit<Paper, 'files'>;

interface Props {
  groups: readonly PaperGroup<DocumentKind>[];
  columns?: readonly PaperColumn[];
  isReadonly: boolean;
  /** Told whenever the files were read: how many required kinds have none. */
  onChange?: (missing: number) => void;
}

type Files = readonly (readonly FileRecord[])[];

/** Kinds of documents with their files. */
export function DocumentKinds({ groups, columns, isReadonly, onChange }: Props): ReactNode {
  const conditions = groups.flatMap(({ papers }) => papers.map(({ condition }) => condition));
  const question = JSON.stringify(conditions);
  const { value, ...lookUp } = useLookUp(question, () => getFilesOfEach(conditions));
  /** What was read since. The former answer stays on show meanwhile. */
  const [newer, showNewer] = useState<{ question: string; files: Files }>();
  const asked = useRef(0);
  const files: Files | undefined = newer?.question === question ? newer.files : value;
  const all = files && groups.flatMap(({ papers }) => papers).map((kind, at) => ({ ...kind, files: files[at] ?? [] }));
  const missing = all?.filter(isMissing).length;
  // biome-ignore lint/correctness/useExhaustiveDependencies: what was found decides, not who is told
  useEffect(() => {
    if (missing !== undefined) onChange?.(missing);
  }, [missing]);

  if (!all) return <Unanswered {...lookUp} rows={4} />;
  const readAgain = async () => {
    const number = ++asked.current;
    const files = await getFilesOfEach(conditions);
    // Answers may overtake each other.
    if (number === asked.current) showNewer({ question, files });
  };
  return (
    <PaperTable
      groups={groups.map((group) => ({
        ...group,
        papers: group.papers.map(({ key }) => all.find((paper) => paper.key === key) as Paper),
      }))}
      columns={columns}
      isReadonly={isReadonly}
      onChange={readAgain}
    />
  );
}
