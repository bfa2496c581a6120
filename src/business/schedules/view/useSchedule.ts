/** The schedule of a record, read where its screen stands, with all that is done to it. */
import { useState } from 'react';
import { type LookUp, useLookUp } from '@/components/lookUp';
import { type BusinessDocument, strict, where } from '@/core/documents';
import { message } from '@/core/notices';
import { fetchFile, saveAs } from '@/core/request';
import { taskGuide } from '@/core/taskGuide';
import { ownWords, trStr } from '@/core/utilsI18n';
import type { TaskGuideProps } from '@/engine/contract';
import { importWorkbook } from '@/files/importWorkbook';
import { hasRows, type RentSchedule, type ScheduleDocument } from '../records';
import type { ScheduleKind, ScheduleOwner } from './scheduleKinds';

export interface ScheduleSource extends ScheduleOwner, TaskGuideProps {
  kind: ScheduleKind;
  /** The version of the record that a finished step shows. */
  commitId?: string;
  /** The version is shown wherever this stands. */
  isOfVersion?: boolean;
  /** The released schedule. */
  isquery?: boolean;
}

export interface ScheduleAtHand extends Omit<LookUp<unknown>, 'value'> {
  /** Empty until there is one. */
  value: Partial<RentSchedule> | undefined;
  /** Why none could be made of the terms as they are now: the one that stands there comes from earlier ones. */
  outdated?: string;
  /** Whether there are rows now; the user was told why not. A record that was just stored brings its id. */
  generate: (id?: string) => Promise<boolean>;
  /** The same of a workbook that the user chooses; undefined when none was chosen. */
  importFile: () => Promise<boolean | undefined>;
  download: (fileName?: string) => Promise<void>;
  /** Reads it anew after something else has made it, or could not. */
  reload: (isMade: boolean) => void;
}

export function useSchedule(asked: ScheduleSource): ScheduleAtHand {
  const source = { ...asked, flowId: taskGuide().getProcInstId({ props: asked }) };
  const { kind, id } = source;
  const key = keyOf(source);
  const lookUp = useLookUp(
    id ? key : undefined,
    async (): Promise<Partial<RentSchedule>> => (await readSchedule(source)) ?? {},
  );
  const [made, setMade] = useState<{ of: string; schedule: Partial<RentSchedule> }>();
  const [outdated, setOutdated] = useState<string>();
  const value = made?.of === key ? made.schedule : id ? lookUp.value : {};
  const take = (schedule: Partial<RentSchedule> | undefined, of = key) => {
    if (!schedule) return;
    setMade({ of, schedule });
    setOutdated(undefined);
  };
  return {
    ...lookUp,
    value,
    outdated: outdated ?? ownWords(value?.outdated),
    reload(isMade) {
      setMade(undefined);
      if (isMade) setOutdated(undefined);
      lookUp.retry();
    },
    async generate(storedId = id) {
      const stored = { ...source, id: storedId };
      const reply = await kind.generate?.(stored);
      if (!reply) return false;
      if (hasRows(reply)) {
        message.success(trStr('生成成功！', 'The schedule was made!'));
        take(reply, keyOf(stored));
        return true;
      }
      const why = ownWords(reply.message) || trStr('生成租金表失败!', 'The rent schedule could not be made!');
      message.warning(why);
      setOutdated(why);
      return false;
    },
    async importFile() {
      const file = kind.importTo && (await importWorkbook(kind.importTo(source)));
      if (!file) return undefined;
      take(await kind.read(source));
      return true;
    },
    async download(fileName = trStr(...kind.title)) {
      if (!value?.rentCells?.length) {
        message.warning(trStr('请先生成租金表！', 'Please have the schedule made first!'));
        return;
      }
      const { path, body } = kind.download(source);
      const content = await fetchFile(path, body && { method: 'POST', body });
      if (content) saveAs(content, `${fileName}.xlsx`);
    },
  };
}

const keyOf = ({ collectionName, id, commitId, isquery }: ScheduleSource) =>
  [collectionName, id, commitId, isquery].join(' ');

/** That of now, of a version, or of the step that a task is looked back at. */
export async function readSchedule(source: ScheduleSource): Promise<RentSchedule | undefined> {
  const { kind, id, isquery } = source;
  const scheduleIn = (document: BusinessDocument | undefined) =>
    document && (kind.scheduleIn?.(document) ?? (document as ScheduleDocument).content.rentSchedule);
  if (isquery) {
    const payLoad = { ...kind.documents, searchFactors: where({ 'content.quotationId': id }) };
    return scheduleIn((await strict.getReleasedDocumentsByCondition({ payLoad }))[0]);
  }
  if (source.isOfVersion) return scheduleIn(await ofVersion(source));
  const page = { props: source };
  const guide = taskGuide();
  if (!guide.inTaskGuideWorkSpace(page) || !guide.isShowHistoryData(page)) return kind.read(source);
  return scheduleIn((await ofVersion(source)) ?? (await atStep(source)));
}

async function ofVersion({ kind, id, commitId }: ScheduleSource): Promise<BusinessDocument | undefined> {
  if (!commitId) return undefined;
  const contentCondition = { quotationId: id, quotationCommitId: commitId };
  if (kind.readVersion) return kind.readVersion(contentCondition);
  return (await strict.historyByExample({ ...kind.documents, contentCondition }))[0];
}

/** As the step has left it. */
async function atStep(source: ScheduleSource): Promise<BusinessDocument | undefined> {
  const { kind, id: quotationId } = source;
  const page = { props: source };
  const { latestWid, latestTime } = await taskGuide().getWorkItemAttrs(page);
  const step = { flowId: taskGuide().getProcInstId(page), workItemId: latestWid, commitTime: latestTime };
  const { serviceName, collectionName: collection } = kind.documents;
  return (await strict.getDocumentsByFlowHistory({ ...step, serviceName, collection, quotationId }))[0];
}
