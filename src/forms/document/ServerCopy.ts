/**
 * What a form page knows of its document on the server. Two windows, or a lost answer, undo nobody's work: the page
 * writes from the newest state only, and takes over what became of the document meanwhile.
 */
import { cloneDeep, isEqual } from 'lodash-es';
import { type FormValues, strict } from '@/core/documents';
import { mergeChanges, withArrived } from '@/core/documents/merging';
import { isOutdated } from '@/core/request';
import { setState } from '@/engine/component';
import type { FormPageState } from '@/engine/contract';
import { mayOverwrite } from '@/engine/mayOverwrite';
import type { SysDocumentPage } from '../SysDocument';
import type { Stored } from './storing';

export class ServerCopy {
  /** The data of the document as the server had them last; nothing for documents that it doesn't hold itself. */
  data?: FormValues;
  /** What was sent last while nobody knows whether it arrived. */
  unanswered?: FormValues;

  constructor(private readonly page: SysDocumentPage) {}

  /** The state that the page's data were made from, if the server counts states. */
  get revision(): string | undefined {
    return this.data && this.page.state.auditFormData?.revision;
  }

  /**
   * Writes, and does so again when the server refuses since somebody else was faster: it comes to both of them. Nothing
   * when the user wants to look into it before anything is written.
   */
  async write<T>(send: () => Promise<T>, isNewest = this.isCounted): Promise<T | undefined> {
    if (!isNewest && !(await this.catchUp())) return undefined;
    try {
      return await send();
    } catch (error) {
      if (!isOutdated(error)) throw error;
      this.unanswered = undefined;
      return this.write(send, false);
    }
  }

  /** Without counted states, and after a lost answer, only the document itself tells what it is like. */
  get isCounted(): boolean {
    return Boolean(this.revision) && !this.unanswered;
  }

  /** Takes over what others changed since; false when the user wants to look into it before anything is written. */
  private async catchUp(): Promise<boolean> {
    const { data: known, page } = this;
    const { id, auditFormData, schema } = page.state;
    if (!id || !known) return true;
    const document = await strict.getDocumentById({ ...page.address, id });
    const isSame =
      document?.revision === auditFormData?.revision &&
      document?.status === auditFormData?.status &&
      isEqual(document?.content.formData, known);
    if (!document || isSame) return true;
    const { formData } = document.content;
    const before = this.unanswered ? withArrived(known, this.unanswered, formData) : known;
    if (!(await mayOverwrite({ before, mine: page.getFormData(), theirs: formData }, schema))) return false;
    await this.take({ id, document, formData }, before);
    return true;
  }

  /** Shows the document as the server has it now, but for what was changed here since `before`. */
  async take({ id, document, formData }: Omit<Stored, 'message'>, before: FormValues): Promise<void> {
    const { page } = this;
    const { data: currentFormData } = mergeChanges(before, page.getFormData(), formData);
    const { props, state } = page;
    const isRow = props.onCreate || props.onModify;
    this.data = document && !isRow ? cloneDeep(formData) : undefined;
    const content = document?.content ?? { ...state.currentContent, formData };
    await setState<FormPageState>(page, {
      id: id || state.id,
      commitId: document?.commitId,
      currentFormData,
      currentContent: content,
      auditFormData: document ?? { ...state.auditFormData, id, content },
    });
  }
}
