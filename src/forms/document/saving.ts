/** Saves the document of a form page. What is written where, `storing.ts` knows. */
import type { DocumentContent } from '@/core/documents';
import { writeInSteps } from '@/core/steps';
import { taskGuide } from '@/core/taskGuide';
import { trSaveSuccess, trStr } from '@/core/utilsI18n';
import type { SaveOptions } from '@/engine/contract';
import { finishPendingWrites } from '@/engine/pendingWrites';
import { say, sayFailed, takeBack, tellWhy } from '@/engine/telling';
import type { SysDocumentPage } from '../SysDocument';
import { OthersRelease } from './releasing';
import { type Order, type Stored, store } from './storing';
import type { SaveAction } from './types';

type Messages = Order['messages'];

export class Writes {
  /** The owner has heard of the document: what comes next changes it. */
  isKnownToOwner = false;
  private last: Promise<unknown> = Promise.resolve();

  constructor(private readonly page: SysDocumentPage) {}

  /**
   * Writes stand in line, so that a second one knows the id that the first one got. A write that fails says so and
   * leaves everything as it was; the owner hears of one that succeeded, after the page has taken the answer. False also
   * when something is left to do that belongs to the write.
   */
  async inLine(failed: string, run: () => Promise<(() => Promise<unknown>) | undefined>): Promise<boolean> {
    const { loading, failure } = this.page.state;
    if (loading || failure) return false;
    takeBack();
    const turn = this.last.then(run);
    this.last = turn.catch(() => undefined);
    let tell: Awaited<ReturnType<typeof run>>;
    try {
      tell = await turn;
    } catch (error) {
      sayFailed(failed, error);
      return false;
    }
    return tell ? (await tell()) !== false : false;
  }

  /** Checks and saves, and completes the step of a process that the document belongs to. */
  async saveChecked(options?: SaveOptions): Promise<boolean> {
    const { page } = this;
    if (!(await page.checks.mayStore()) || !(await page.saveButNotValidHandler(true, options))) return false;
    const { autoCompleteBusinessUnitWhenSave: complete } = page.props;
    if (complete) {
      const answer = typeof complete === 'function' ? await complete(page) : true;
      if (answer === true || answer === 1) await taskGuide().completeBusinessUnit(page);
    }
    return true;
  }

  async save(isValidate: boolean, { isQuiet }: SaveOptions = {}): Promise<boolean> {
    const { page } = this;
    const { checks, copy } = page;
    await finishPendingWrites();
    const messages = isValidate
      ? { success: trSaveSuccess(), failure: trStr('保存失败!', 'Saving failed!') }
      : {
          success: trStr('暂存成功!', 'Saved for later!'),
          failure: trStr('暂存失败!', 'Saving for later failed!'),
        };
    const release = new OthersRelease(page);
    const isSaved = await this.inLine(messages.failure, async () => {
      const stored = await copy.write(async () => {
        if (release.hasHappened || (isValidate && !(await checks.areStillRight()))) return undefined;
        return this.send(messages, isValidate);
      });
      if (!stored) return undefined;
      return async () => {
        const isComplete = await this.followUp(isValidate);
        if (isComplete && !isQuiet && stored.message !== null) say('success', stored.message ?? messages.success);
        await this.tellOwner(this.kindOfSave);
        return isComplete;
      };
    });
    return isSaved || ((await release.leadsOn()) && this.save(isValidate, { isQuiet }));
  }

  /** What rules have to write into other documents, now that this one is stored; false when something is left of it. */
  async followUp(isChecked: boolean): Promise<boolean> {
    const { followUps } = this.page;
    const { changes } = followUps;
    const writes = [...followUps.beforeCreate, ...(isChecked ? followUps.beforeSave : []), ...changes];
    if (!writes.length) return true;
    const own = { name: trStr('本单据', 'this document'), write: async () => undefined };
    try {
      await writeInSteps([own, ...writes]);
    } catch (error) {
      tellWhy(error);
      return false;
    }
    followUps.beforeCreate = [];
    followUps.beforeSave = [];
    followUps.changes = followUps.changes.filter((one) => !changes.includes(one));
    return true;
  }

  /** Stores the data and takes over the answer. What the user typed while it travelled stays. */
  async send(messages: Messages, isValidate: boolean): Promise<Stored> {
    const { page } = this;
    const { checks, copy, model } = page;
    const sent = page.getFormData();
    const { edits } = model;
    const isChecked = sent === checks.checked;
    const content = await page.getContent();
    const order = { ...content, formData: { ...content.formData, _isValidate: isValidate } };
    copy.unanswered = order.formData;
    const stored = await this.place(order, messages);
    copy.unanswered = undefined;
    page.drawn.clear();
    page.noteSaved(edits);
    await copy.take(stored, sent);
    // What the server has added to right data needs no check of its own.
    if (isChecked && model.edits === edits) checks.checked = page.getFormData();
    return stored;
  }

  private async place(content: DocumentContent, messages: Messages): Promise<Stored> {
    const { page } = this;
    const { props, state } = page;
    const { id, schema = {}, template } = state;
    // Rows of a list that lives in another form go there; they are saved with it, and not before.
    const asRow = (row = '') => ({
      id: row,
      document: { id: row, uniqueId: row, content },
      formData: content.formData,
      message: null,
    });
    if (!id && props.onCreate) return asRow(await props.onCreate(content));
    if (id && props.onModify) {
      await props.onModify(id, content);
      return asRow(id);
    }
    const { serviceName } = page.address;
    const { revision } = page.copy;
    return store({ page, schema, template, serviceName, id, revision, content, messages });
  }

  get kindOfSave() {
    return this.isKnownToOwner ? 'modify' : 'create';
  }

  async tellOwner(action: SaveAction, kind?: 'create' | 'modify'): Promise<void> {
    this.isKnownToOwner = true;
    await this.page.props.onDataCreate?.({ ...this.page.state }, action, kind);
  }
}
