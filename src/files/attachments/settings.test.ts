/*
 * Checks how readSettings weighs the screen, the business unit, the task step and the user when it
 * decides on read-only and deletion rights. Each row of the table gives the expected rights, a
 * panel kind, props and a step. The step is put into a shared variable that the fake guide reads,
 * and the mocked user functions are set before each call.
 */
import { expect, test, vi } from 'vitest';
import { offerNamespace } from '@/core/namespaces';
import type { TaskGuide } from '@/core/taskGuide';
import { isPartner, signedInUser } from '@/core/user';
import { type PanelKind, type PanelProps, readSettings } from './settings';

// Vitest hoists this above the imports, so settings.ts gets the mocked user functions too.
vi.mock('@/core/user');

const PANEL: PanelKind = {
  link: 'flowID',
  hasHandOff: true,
  isOpenToPartners: true,
  caseCounts: true,
  sharedSteps: ['a_Act3'],
};
/**
 * Takes the other link field as well, so the check of the condition covers both spellings.
 */
const PLAIN: PanelKind = { ...PANEL, link: 'flowId', hasHandOff: false, isOpenToPartners: false, sharedSteps: [] };

interface Step {
  unit?: Record<string, string>;
  act?: string;
  isOver?: boolean;
  partner?: boolean;
}

/**
 * The guide's functions read this when they are called, so one registered guide serves all rows.
 */
let step: Step = {};
const guide: Partial<TaskGuide> = {
  getApplicationAttrs: () => step.unit ?? {},
  getActiDefId: () => step.act,
  isTaskGuideReadOnlyPage: () => Boolean(step.isOver),
  getProcInstId: () => 'process1',
};
offerNamespace('taskGuide', guide as never);

const CLOSED = { isReadonly: true, mayDeleteAll: false };
const OWN = { isReadonly: false, mayDeleteAll: false };
const ALL = { isReadonly: false, mayDeleteAll: true };
/**
 * The participantId equals the id of the mocked user, which makes this user the holder of the
 * task. The cast is needed because PanelProps doesn't declare taskGuideData.
 */
const holder = { taskGuideData: { participantId: 'me' } } as never as PanelProps;

test.each<[string, typeof ALL, PanelKind, PanelProps, Step]>([
  ['a running step', OWN, PANEL, {}, {}],
  ['a step that is over', CLOSED, PANEL, {}, { isOver: true }],
  ['the same for a partner', CLOSED, PANEL, {}, { isOver: true, partner: true }],
  ['a screen that only shows', CLOSED, PANEL, { isReadOnlyPage: true }, {}],
  ['the same for a partner', OWN, PANEL, { isReadOnlyPage: true }, { partner: true }],
  ['a plain table for a partner', CLOSED, PLAIN, { isReadOnlyPage: true }, { partner: true }],
  ['the right that a screen gives', ALL, PANEL, { isReadOnlyPage: true, alwaysAllowUpload: true }, {}],
  [
    'a unit that denies it',
    CLOSED,
    PANEL,
    { isReadOnlyPage: true, alwaysAllowUpload: true },
    { unit: { alwaysAllowUpload: 'false' } },
  ],
  ['a unit that gives it to the holder', ALL, PANEL, holder, { isOver: true, unit: { alwaysAllowUpload: 'true' } }],
  ['and to nobody else', CLOSED, PANEL, {}, { isOver: true, unit: { alwaysAllowUpload: 'true' } }],
  [
    'unless it says all',
    ALL,
    PANEL,
    {},
    { isOver: true, unit: { alwaysAllowUpload: 'true', alwaysAllowUploadFlag: 'all' } },
  ],
  ['a step where all tidy up', ALL, PANEL, {}, { act: 'a_Act3' }],
])('%s', async (_, expected, kind, props, { partner, ...own }) => {
  vi.mocked(signedInUser).mockReturnValue({ currentUser: { id: 'me' } });
  vi.mocked(isPartner).mockReturnValue(Boolean(partner));
  step = own;
  // No row sets flag or directoryId, so the owner is the guide's "process1" and the catalogue is
  // "flowCatalog". toMatchObject leaves allowType and isFileNeeded unchecked.
  expect(await readSettings(kind, props)).toMatchObject({
    ...expected,
    condition: { [kind.link]: 'process1', catalogId: 'flowCatalog' },
  });
});
