/** Checks what a form page is about to store, tells the user what is wrong and shows where. */
import { isEqual } from 'lodash-es';
import type { DocumentSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { setState } from '@/engine/component';
import type { FormPageState } from '@/engine/contract';
import { finishPendingWrites } from '@/engine/pendingWrites';
import { say, tellAll, tellWhy } from '@/engine/telling';
import type { Path } from '../FormModel';
import type { SysDocumentPage } from '../SysDocument';
import { beforeSave, stops } from './hooks';
import { missingInRows } from './requiredRows';
import { type Section, sectionsOf } from './sections';

export class Checks {
  /** The data whose fields were found right last. */
  checked?: FormValues;

  constructor(private readonly page: SysDocumentPage) {}

  /** Everything that stands before a save or a release: the fields, the schema's hooks, and the page's owner. */
  async mayStore(): Promise<boolean> {
    const { page } = this;
    try {
      return (await page.validateForms()) && !stops(await page.props.validate?.(page));
    } catch (error) {
      tellWhy(error);
      return false;
    }
  }

  /** The fields and the schema's hooks. */
  async areFormsRight(isSilent: boolean): Promise<boolean> {
    const { page } = this;
    const { schema, loading, failure } = page.state;
    if (!schema || loading || failure || !(await this.areFieldsRight(isSilent))) return false;
    try {
      const formData = { ...page.getFormData(), ...page.props.appendData };
      return await beforeSave(schema, formData, page.props, page.state);
    } catch (error) {
      tellWhy(error);
      return false;
    }
  }

  /** What was typed while a check, or a save, waited for the server has to be right as well. */
  async areStillRight(isSilent = false): Promise<boolean> {
    const { checked } = this;
    return !checked || isEqual(checked, this.page.getFormData()) || this.areFieldsRight(isSilent);
  }

  private async areFieldsRight(isSilent: boolean): Promise<boolean> {
    const { page } = this;
    const { schema = {} } = page.state;
    await finishPendingWrites();
    await setState<FormPageState>(page, { isAllDrawn: true });
    const formData = page.getFormData();
    for (const { name } of sectionsOf(schema)) {
      const form = page.forms.get(name);
      const failures = (await form?.validateFields()) ?? [];
      const [first] = failures;
      if (!first) continue;
      if (isSilent) return false;
      tellAll(failures.flatMap(({ messages }) => messages));
      await this.reveal(first.path, name);
      return false;
    }
    const wrong = await this.firstWrongList();
    if (wrong) {
      if (isSilent) return false;
      tellAll(wrong.messages);
      if (wrong.path) await this.reveal(wrong.path);
      return false;
    }
    const { isValidateListRequiredField } = schema.uiSchema?.validateConfig ?? {};
    if (isValidateListRequiredField !== false && !page.validateInnerListRequiredField(formData, schema)) return false;
    this.checked = formData;
    return this.areStillRight(isSilent);
  }

  /** Lists inside the form check their rows themselves. */
  async firstWrongList(): Promise<{ path?: Path; messages: string[] } | undefined> {
    for (const list of this.page.innerLists) {
      const messages = await list.validateList();
      if (messages?.length) return { path: list.path, messages };
    }
    return undefined;
  }

  areRowsComplete(formData: FormValues, schema: DocumentSchema): boolean {
    const missing = missingInRows(formData, schema, this.page);
    if (!missing) return true;
    say('error', missing.message);
    void this.reveal([missing.list]);
    return false;
  }

  /** Brings a field before the user's eyes: one that can't be seen can't be mended. */
  private async reveal(path: Path, section = this.sectionOf(path)): Promise<void> {
    await setState<FormPageState>(this.page, { section, isCollapse: false });
    await this.page.forms.get(section)?.scrollTo(path);
  }

  private sectionOf([field]: Path): string {
    const { schema = {}, section } = this.page.state;
    const holds = (one: Section) => String(field) in (one.schema.properties ?? {});
    return sectionsOf(schema).find(holds)?.name ?? section;
  }
}
