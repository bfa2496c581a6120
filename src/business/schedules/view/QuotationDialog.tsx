import { Dialog } from '@/components/Dialog';
import { openDialog } from '@/core/dialogs';
import { trStr } from '@/core/utilsI18n';
import { QuotationEditor } from './QuotationEditor';
import styles from './view.module.css';

/** Shows the version of a quotation by which something was priced. */
export const openQuotation = (id: string, commitId?: string): void =>
  void openDialog((close) => (
    <Dialog size="full" open title={trStr('报价', 'Quotation')} footer={null} onCancel={() => close()}>
      <div className={styles.dialog}>
        <QuotationEditor id={id} commitId={commitId} readonlyPage />
      </div>
    </Dialog>
  ));
