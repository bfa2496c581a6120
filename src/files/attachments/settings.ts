/**
 * What an attachment panel shows and allows. Inside the workspace of a task the settings of the business unit decide,
 * elsewhere what the screen around says; a screen's word counts before the unit's.
 */
import { dispatch, getState } from '@/core/store';
import { taskGuide } from '@/core/taskGuide';
import { isPartner, signedInUser } from '@/core/user';
import type { UnitPlace } from '@/workflow/records';
import type { FileFields } from '../types';
import '../models/uploadfiles';

/** The three panels differ only here. */
export interface PanelKind {
  /** The field by which files belong to a process: both are in use. */
  link: 'flowID' | 'flowId';
  /** Files may be held by document management, and read by text recognition. */
  hasHandOff: boolean;
  /** The screens of business partners can't be closed by the screen around them. */
  isOpenToPartners: boolean;
  /** "PDF" and "pdf" are two types. */
  caseCounts: boolean;
  /** In these steps everybody tidies up the files of all. */
  sharedSteps: readonly string[];
}

/** What a screen may say; the names are those of the business units' settings. */
export interface PanelProps extends Partial<UnitPlace> {
  /** The files themselves, in place of those of the process. */
  condition?: Partial<FileFields>;
  allowType?: string | readonly string[];
  flowMark?: string;
  MustBeDone?: string;
  /** The process context. */
  flowData?: Record<string, unknown>;
  flowID?: string;
  flowId?: string;
  isReadOnlyPage?: boolean;
  alwaysAllowUpload?: boolean;
  /** "0": no text recognition. */
  isOCR?: string;
}

interface PanelSettings {
  condition: Partial<FileFields>;
  allowType: readonly string[];
  isReadonly: boolean;
  mayDeleteAll: boolean;
  isFileNeeded: boolean;
}

const AMENDMENT = 'postLoanAmendment:postLoanAmendment';

export async function readSettings(kind: PanelKind, props: PanelProps): Promise<PanelSettings> {
  const page = { props };
  const guide = taskGuide();
  const unit = guide.getApplicationAttrs(page);
  const step = guide.getActiDefId(page) ?? '';
  const isAlwaysAllowed = hasExtendedRight(unit, props);
  return {
    condition: props.condition ?? (await conditionOf(kind, props, unit)),
    allowType: typesIn(props.allowType ?? unit.allowType),
    isReadonly: !isAlwaysAllowed && isClosed(kind, props),
    mayDeleteAll: isAlwaysAllowed || kind.sharedSteps.includes(step),
    isFileNeeded: (props.MustBeDone ?? unit.MustBeDone) !== 'false',
  };
}

const typesIn = (types: string | readonly string[] = []): readonly string[] =>
  typeof types === 'string' ? types.split(',') : types;

type UnitSettings = Readonly<Record<string, string | undefined>>;

/** Uploading and deleting where the step is closed or the files are somebody else's. */
function hasExtendedRight({ alwaysAllowUpload, alwaysAllowUploadFlag }: UnitSettings, props: PanelProps): boolean {
  if (alwaysAllowUpload === undefined) return props.alwaysAllowUpload === true;
  const { taskGuideData } = props as { taskGuideData?: { participantId?: string } };
  const isForUser = alwaysAllowUploadFlag === 'all' || taskGuideData?.participantId === signedInUser().currentUser?.id;
  return isForUser && alwaysAllowUpload === 'true';
}

function isClosed({ isOpenToPartners }: PanelKind, props: PanelProps): boolean {
  // A step that is over stays closed for everybody.
  if (props.isReadOnlyPage === undefined) return taskGuide().isTaskGuideReadOnlyPage({ props });
  return props.isReadOnlyPage && !(isOpenToPartners && isPartner());
}

async function conditionOf(
  { link, hasHandOff }: PanelKind,
  props: PanelProps,
  unit: UnitSettings,
): Promise<Partial<FileFields>> {
  const page = { props };
  const guide = taskGuide();
  const process = guide.getProcDefId(page);
  const owner =
    unit.flag === undefined
      ? (props[link] ?? guide.getProcInstId(page))
      : (props.flowData ?? (await guide.getProcInstContext(page))).processNum;
  return {
    [link]: owner,
    ...(await catalogueOf(unit.directoryId)),
    ...(hasHandOff && process === AMENDMENT && { flowMark: props.flowMark ?? amendmentMark(guide.getActiDefId(page)) }),
  };
}

const amendmentMark = (step: string | undefined) => (step === 'postLoanAmendment_Act8' ? 'Mortgage' : 'notMortgage');

/** A catalogue that nobody knows any more leaves all files of the process. */
async function catalogueOf(name: string | undefined): Promise<{ catalogId?: string }> {
  if (name === undefined) return { catalogId: 'flowCatalog' };
  if (!(await dispatch({ type: 'uploadfiles/selectAll' }))) throw new Error('the file catalogues could not be read');
  const id = getState().uploadfiles.catalogueList.find(({ content }) => content.formData.catalogueName === name)?.id;
  return id ? { catalogId: id } : {};
}
