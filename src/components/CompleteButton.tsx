import { usePhone } from '@/core/device';
import { trStr } from '@/core/utilsI18n';
import { ActionRow } from './Actions';
import { BusyButton, type BusyButtonProps } from './BusyButton';
import styles from './completeButton.module.css';

/**
 * Finishes a step of a task that no save of a form finishes. It stands where such a save does: below the step, at the right.
 * At a desk the filled button is that of the task.
 */
export function CompleteButton(button: Pick<BusyButtonProps, 'onClick' | 'disabled'>) {
  const isPhone = usePhone();
  return (
    <footer className={styles.foot}>
      <ActionRow>
        <BusyButton color="primary" variant={isPhone ? 'solid' : 'outlined'} {...button}>
          {trStr('完成此步骤', 'Complete this step')}
        </BusyButton>
      </ActionRow>
    </footer>
  );
}
