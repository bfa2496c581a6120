import FormPageByCode from './FormPageByCode';

/** A new document of any form, whatever id the address names. */
export default class NewFormPageByCode extends FormPageByCode {
  protected override get opensStored(): boolean {
    return false;
  }
}
