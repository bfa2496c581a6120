/** Checks what a form page is about to store, tells the user what is wrong and shows where. */
import { isEqual } from 'lodash-es';
import type { DocumentSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { setState } from '@/engine/component';
import type { FormPageState, InnerList } from '@/engine/contract';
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
  private isCounting = false;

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
      return await beforeSave(schema, page);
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
    // What an earlier check has shown stays until another one tells the user.
    if (!isSilent) this.isCounting = false;
    for (const { name } of sectionsOf(schema)) {
      const failures = (await page.forms.get(name)?.validateFields()) ?? [];
      const [first] = failures;
      if (!first) continue;
      if (isSilent) return false;
      if (this.isCounting) continue;
      await this.reveal(first.path, name);
      // The other tabs are checked too, so that the page can say how much there is to mend.
      this.isCounting = true;
    }
    for (const { list, messages } of await this.wrongLists()) {
      if (isSilent) return false;
      if (this.isCounting) continue;
      if (!list.countWrong?.()) tellAll(messages);
      if (list.path) await this.reveal(list.path);
      this.isCounting = true;
    }
    if (isSilent) this.isCounting = false;
    this.recount();
    if (this.isCounting) return false;
    const { isValidateListRequiredField } = schema.uiSchema?.validateConfig ?? {};
    if (isValidateListRequiredField !== false && !page.validateInnerListRequiredField(formData, schema)) return false;
    this.checked = formData;
    return this.areStillRight(isSilent);
  }

  /** The fields that show a message now, in the order in which they stand; those of rows follow, by their lists. */
  private wrongFields(): { path: Path; section: string }[] {
    const { schema = {} } = this.page.state;
    const own = sectionsOf(schema).flatMap(({ name: section }) =>
      (this.page.forms.get(section)?.wrongFields() ?? []).map((path) => ({ path, section })),
    );
    const inRows = [...this.page.innerLists].flatMap((list) => {
      const { path = [] } = list;
      return Array.from({ length: list.countWrong?.() ?? 0 }, () => ({ path, section: this.sectionOf(path) }));
    });
    return [...own, ...inRows];
  }

  /** After a failed check the page counts down what is still to be mended. */
  readonly recount = (): void => {
    const { page } = this;
    const wrongFields = this.isCounting ? this.wrongFields().length : 0;
    if (wrongFields !== (page.state.wrongFields ?? 0)) page.setState({ wrongFields });
  };

  readonly revealFirst = async (): Promise<void> => {
    const [first] = this.wrongFields();
    if (first) await this.reveal(first.path, first.section);
  };

  /** Lists inside the form check their rows themselves. */
  async wrongLists(): Promise<{ list: InnerList; messages: string[] }[]> {
    const found: { list: InnerList; messages: string[] }[] = [];
    for (const list of this.page.innerLists) {
      const messages = await list.validateList();
      if (messages?.length) found.push({ list, messages });
    }
    return found;
  }

  areRowsComplete(formData: FormValues, schema: DocumentSchema): boolean {
    const missing = missingInRows(formData, schema, this.page);
    if (!missing) return true;
    void this.showRow(missing);
    return false;
  }

  /** A row that is filled in in a form of its own shows there what it lacks. */
  private async showRow({ list: name, row, message }: NonNullable<ReturnType<typeof missingInRows>>): Promise<void> {
    await this.reveal([name]);
    const list = [...this.page.innerLists].find(({ path }) => isEqual(path, [name]));
    if (!list?.mendRow?.(row)) say('error', message);
  }

  /** Brings a field before the user's eyes: one that can't be seen can't be mended. */
  async reveal(path: Path, section = this.sectionOf(path)): Promise<void> {
    await setState<FormPageState>(this.page, { section, isCollapse: false });
    await this.page.forms.get(section)?.scrollTo(path);
  }

  private sectionOf([field]: Path): string {
    const { schema = {}, section } = this.page.state;
    const holds = (one: Section) => String(field) in (one.schema.properties ?? {});
    return sectionsOf(schema).find(holds)?.name ?? section;
  }
}
