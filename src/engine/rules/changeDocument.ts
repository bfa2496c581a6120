import type { FormValues } from '@/core/documents';
import type { FormPageHandle, RefData } from '../contract';
import { whenPaused } from '../pendingWrites';

/** As long as a timer can wait. */
const UNTIL_SAVED = 2 ** 31 - 1;

/**
 * Changes the document beyond the targets of a rule: at once, or when the user has paused for `delay`. Of two changes
 * with the same name the later one counts.
 *
 * A row of an inner list can also be edited in a form of its own. What is typed there counts when that form is saved, and
 * when it is left, nothing has happened.
 */
export function changeDocument(
  { refData }: { refData?: RefData },
  name: string,
  delay: number,
  change: (data: FormValues) => Change | Promise<Change>,
): Promise<void> | undefined {
  const own = refData?._rootComponent;
  const { initData, refData: given, parentQueryList: list } = (own?.props ?? {}) as RowFormProps;
  const around = initData ? given?._rootComponent : undefined;
  const page = around ?? own;
  if (!page) return undefined;
  const lay = (values: Change) => values && page.formChangeHandler(values);
  const write = () => {
    const isLeft = around && list?.editFormRef !== own;
    const values = isLeft ? undefined : change(page.getFormData());
    return values instanceof Promise ? values.then(lay) : lay(values);
  };
  if (!around && !delay) {
    const written = write();
    return written instanceof Promise ? written.then(() => undefined) : undefined;
  }
  return whenPaused(page, name, around ? UNTIL_SAVED : delay, write);
}

/** The fields that get other values; nothing leaves the document alone. */
type Change = FormValues | undefined;

/** What tells the form of a row from that of a document. */
interface RowFormProps {
  initData?: unknown;
  refData?: RefData;
  parentQueryList?: { editFormRef?: FormPageHandle };
}
