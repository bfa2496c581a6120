import { LoadingRows } from '@/components/LoadingRows';
import { useLookUp } from '@/components/lookUp';
import { ReadFailure } from '@/components/ReadFailure';
import { strictInPlace as strict } from '@/core/documents';
import { renamePlace } from '@/core/routing/location';
import type { ScreenProps } from '@/core/routing/routes';
import { newPane } from '../panes';
import { malformedCheck } from '../releaseChecks';
import { type Suite, TEMPLATE_SUITE, TEMPLATE_SUITES } from '../suites';
import { SuiteEditor } from '../view/SuiteEditor';
import { SuiteVersions } from '../view/SuiteVersions';

/** The sheets that customers' reports begin with, and what their release checks. */
export default function TemplateSuitePage({ location }: ScreenProps) {
  const { id } = location.query;
  const { value, hasFailed, retry } = useLookUp(id ?? '', async () => {
    const stored = id ? await strict.getDocumentById<Suite>({ ...TEMPLATE_SUITES, id }) : undefined;
    if (id && !stored) throw new Error(`there is no template suite "${id}"`);
    return { stored: stored ?? undefined };
  });
  if (hasFailed) return <ReadFailure retry={retry} />;
  if (!value) return <LoadingRows />;
  const { formData = {}, panes = [] } = value.stored?.content ?? {};
  return (
    <SuiteEditor
      place={TEMPLATE_SUITE}
      stored={value.stored}
      start={{ header: formData, panes: panes.length ? panes : [newPane(30, 200)] }}
      isTemplate
      checkRelease={async ({ header, panes: all }) => ({
        panes: all,
        objection: malformedCheck(header.checks ?? [], all),
      })}
      onStored={(suite) => !id && renamePlace(location, location.pathname, { id: suite.id })}
    />
  );
}

export const TemplateSuiteVersions = ({ location }: ScreenProps) => (
  <SuiteVersions place={TEMPLATE_SUITE} id={location.query.id ?? ''} isTemplate />
);
