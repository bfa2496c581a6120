/*
 * Edits a template suite, read by its id or new, in the same SuiteEditor that takes its sheets and
 * header together, and shows its versions on a second screen. A suite without sheets starts with
 * one blank sheet. Before a release the header's checks are read against the sheets being
 * released, and the first malformed one becomes the objection.
 */
import { StoredOrNew } from '@/components/StoredOrNew';
import { strict } from '@/core/documents';
import type { ScreenProps } from '@/core/routing/routes';
import { newPane } from '../panes';
import { malformedCheck } from '../releaseChecks';
import { type Suite, TEMPLATE_SUITE, TEMPLATE_SUITES } from '../suites';
import { SuiteEditor } from '../view/SuiteEditor';
import { SuiteVersions } from '../view/SuiteVersions';

/** The sheets that customers' reports begin with, and what their release checks. */
export default function TemplateSuitePage({ location }: ScreenProps) {
  // `onCreated` hears of an id only where drawing began without a stored suite; saving an existing
  // one doesn't call it.
  const draw = (stored: Suite | undefined, onCreated: (id: string) => void) => {
    const { formData = {}, panes = [] } = stored?.content ?? {};
    return (
      <SuiteEditor
        place={TEMPLATE_SUITE}
        stored={stored}
        start={{ header: formData, panes: panes.length ? panes : [newPane(30, 200)] }}
        isTemplate
        checkRelease={async ({ header, panes: all }) => ({
          panes: all,
          objection: malformedCheck(header.checks ?? [], all),
        })}
        onStored={({ id }) => !stored && onCreated(id)}
      />
    );
  };
  return (
    <StoredOrNew
      location={location}
      read={(id) => strict.getDocumentById<Suite>({ ...TEMPLATE_SUITES, id })}
      draw={draw}
    />
  );
}

export const TemplateSuiteVersions = ({ location }: ScreenProps) => (
  <SuiteVersions place={TEMPLATE_SUITE} id={location.query.id ?? ''} isTemplate />
);
