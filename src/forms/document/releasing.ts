/** Releases the document of a form page, and opens new versions of it. */
import { isEqual, merge, pickBy } from 'lodash-es';
import type { DocumentSchema } from '@/admin/templates/types';
import { type BusinessDocument, type DocumentContent, type FormValues, strict } from '@/core/documents';
import { ask } from '@/core/notices';
import { isOutdated } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { getSchemaValue } from '@/engine/schemaValue';
import { isClosed } from '@/engine/shown';
import type { SysDocumentPage } from '../SysDocument';
import { findHistoryDocument, generateSubObjs, wasReleased } from './versions';

/** False when a check or the server refused. */
export async function release(page: SysDocumentPage): Promise<boolean> {
  const { checks, copy, writes } = page;
  if (!(await checks.mayStore())) return false;
  const failed = trStr('发布失败!', 'The release failed!');
  const others = new OthersRelease(page);
  const isReleased = await writes.inLine(failed, async () => {
    const { id, auditFormData: before } = page.state;
    // Stored first, so that a second try after a lost answer releases the same document and not another one.
    if (!id) await writes.send({ success: '', failure: failed }, true);
    const isDone = await copy.write(async () => {
      const { auditFormData: latest, schema = {} } = page.state;
      // The answer to an earlier try was lost, or somebody else was faster.
      if (wasReleased(before, latest) && isEqual(page.getFormData(), latest?.content?.formData)) return true;
      if (others.hasHappened || !(await checks.areStillRight())) return false;
      await sendRelease(page, schema);
      return true;
    }, !id || copy.isCounted);
    if (!isDone) return undefined;
    return async () => {
      const isComplete = await writes.followUp(true);
      await writes.tellOwner('release', writes.kindOfSave);
      await page.props.updateReadonlyPage?.(true);
      await compare(page);
      return isComplete;
    };
  });
  return isReleased || ((await others.leadsOn()) && release(page));
}

/**
 * A document that somebody else releases while it is open here. Where the form has a button for new versions, a released
 * document is changed in a new one only.
 */
export class OthersRelease {
  private readonly wasOpen: boolean;

  constructor(private readonly page: SysDocumentPage) {
    this.wasOpen = !isClosed(page, page.state.schema);
  }

  get hasHappened(): boolean {
    return this.wasOpen && isClosed(this.page, this.page.state.schema);
  }

  /** Offers a new version for what was typed; true once it is open. */
  async leadsOn(): Promise<boolean> {
    if (!this.hasHappened) return false;
    const isWanted = await ask({
      title: trStr('单据已发布', 'The document has been released'),
      content: trStr(
        '他人已发布此单据，您的修改可以保存到新版本中。',
        'Somebody else has released it. Your changes can go into a new version.',
      ),
      okText: trStr('新建版本', 'New version'),
      cancelText: trStr('暂不保存', 'Do not save yet'),
    });
    return isWanted && openNewVersion(this.page);
  }
}

async function sendRelease(page: SysDocumentPage, schema: DocumentSchema): Promise<void> {
  const { address } = page;
  const { releaseAs } = page.props;
  if (releaseAs) return releaseByOwner(page, releaseAs);
  const { id, auditFormData, relationConfig, code } = page.state;
  const sent = page.getFormData();
  const { edits } = page.model;
  const order = {
    ...address,
    id,
    revision: page.copy.revision,
    commitData: await releasedContent(page, schema),
    subObjs: subObjsOf(page),
    dataProcessors: schema.dataProcessors ?? relationConfig?.content.schema.dataProcessors,
    schemaUniqueCode: code,
  };
  const document = await strict.release(order).catch(async (error: unknown) => {
    if (isOutdated(error)) throw error;
    // The answer may be lost although the work was done.
    const latest = await strict.getDocumentById({ ...address, id }).catch(() => undefined);
    if (latest && wasReleased(auditFormData, latest)) return latest;
    throw error;
  });
  page.noteSaved(edits);
  await page.copy.take({ id: document.id, document, formData: document.content.formData }, sent);
}

async function releaseByOwner(
  page: SysDocumentPage,
  releaseAs: NonNullable<SysDocumentPage['props']['releaseAs']>,
): Promise<void> {
  const { formData } = page.state.auditFormData?.content ?? {};
  if (!formData?._isValidate || !isEqual(page.getFormData(), formData)) {
    await page.writes.send({ success: '', failure: trStr('发布失败!', 'The release failed!') }, true);
  }
  const { id, auditFormData } = page.state;
  await releaseAs(auditFormData as BusinessDocument);
  const document = await strict.getDocumentById({ ...page.address, id });
  if (document) await page.copy.take({ id, document, formData: document.content.formData }, page.getFormData());
}

async function releasedContent(page: SysDocumentPage, schema: DocumentSchema): Promise<DocumentContent> {
  const content = await page.getContent();
  const appendData = getSchemaValue<FormValues>(page, schema, 'apiConfig.release.appendData');
  const complete = { ...content, formData: { ...merge({}, content.formData, appendData), _isValidate: true } };
  const replaced = (await page.props.beforeCreate?.(complete, 'release')) || complete;
  return page.clearFiledsValueHandler(replaced);
}

/** Takes the empty ones among the fields that the schema names out of the content. 0 is a value, and so is a list. */
export function withoutEmptyFields(content: DocumentContent, { clearFiledsValue: names = [] }: DocumentSchema) {
  const isKept = (value: unknown, name: string) => !names.includes(name) || !(isEmptyValue(value) || value === false);
  return { ...content, formData: pickBy(content.formData, isKept) };
}

/** False when the server refused. */
export const openNewVersion = (page: SysDocumentPage): Promise<boolean> =>
  page.writes.inLine(trStr('新建版本失败!', 'The new version failed!'), async () => {
    const { copy, writes } = page;
    const { id } = page.state;
    const document = await strict.newVersion({ ...page.address, id, subObjs: subObjsOf(page) });
    await copy.take({ id, document, formData: document.content.formData }, copy.data ?? page.getFormData());
    return async () => {
      await page.props.updateReadonlyPage?.(false);
      await writes.tellOwner('newVersion');
      await compare(page);
    };
  });

/** Each version is compared with the one before it. */
async function compare(page: SysDocumentPage): Promise<void> {
  const { schema = {} } = page.state;
  page.setState({ historyDocument: await findHistoryDocument(page, schema, page.state) });
}

const subObjsOf = ({ state }: SysDocumentPage) =>
  generateSubObjs(state.relationConfig?.content.schema.properties?.children?.properties);
