import { Actions } from '@/components/Actions';
import { WrongFields } from '@/components/WrongFields';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';

interface Props {
  page: FormPageHandle;
  /** Saves the form with what stands beside it. */
  onSave: () => unknown;
}

/** The foot of a page that fills in more than its form: below all of it, in place of the form's own buttons. */
export const SaveFoot = ({ page, onSave }: Props) => (
  <footer className="form-buttons">
    <WrongFields count={page.state.wrongFields ?? 0} onClick={() => page.validateForms()} />
    <Actions actions={[{ text: trStr('保存', 'Save'), kind: 'main', onClick: onSave }]} />
  </footer>
);
