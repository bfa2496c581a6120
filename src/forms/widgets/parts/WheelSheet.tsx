/** A panel that rises from the bottom with wheels to choose from, made for the thumb. */
import { PickerView, Popup, SafeArea } from 'antd-mobile';
import type { PickerColumnItem } from 'antd-mobile/es/components/picker-view';
import { Component, Fragment, type ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';

/**
 * The owner decides whether the panel is open. Confirming calls onConfirm and not onClose, so an
 * owner that wants the panel gone after a choice has to close it there.
 */
export interface WheelSheetProps {
  isOpen: boolean;
  wheels: readonly (readonly PickerColumnItem[])[];
  /** What each wheel stands on when the panel opens; its first entry when absent. */
  value: readonly (string | number | undefined)[];
  isLoading?: boolean;
  title?: ReactNode;
  /** Stands between two wheels. */
  between?: ReactNode;
  height?: string;
  onConfirm: (chosen: (string | number | undefined)[]) => void;
  onClose: () => void;
}

interface State {
  chosen: (string | number | undefined)[];
}

export class WheelSheet extends Component<WheelSheetProps, State> {
  /**
   * A working copy: turning a wheel changes this alone, and cancelling leaves the owner's value as
   * it was.
   */
  override state: State = { chosen: [...this.props.value] };

  override componentDidMount(): void {
    // Listening in the capture phase on the document gets the key before the focused field does.
    // Removal needs the same function and the same flag.
    document.addEventListener('keydown', this.onKey, true);
  }

  override componentDidUpdate(before: WheelSheetProps): void {
    // Only the step from closed to open takes the value over, so a redraw by the owner while the
    // panel is open doesn't undo what was turned.
    if (this.props.isOpen && !before.isOpen) this.setState({ chosen: [...this.props.value] });
  }

  override componentWillUnmount(): void {
    document.removeEventListener('keydown', this.onKey, true);
  }

  private readonly confirm = () => this.props.onConfirm(this.state.chosen);

  private choose(wheel: number, value: string | number | undefined): void {
    // Going through the wheels gives one entry for each, even when the value was shorter: two
    // wheels, chosen [8] and 30 on the second give [8, 30].
    this.setState(({ chosen }) => ({ chosen: this.props.wheels.map((_, at) => (at === wheel ? value : chosen[at])) }));
  }

  /** For those who came here with the keyboard: arrows turn the first wheel. */
  private readonly onKey = (event: KeyboardEvent): void => {
    // The listener stays while the panel is mounted, so a closed one must let keys pass.
    if (!this.props.isOpen) return;
    const [first = []] = this.props.wheels;
    const at = first.findIndex(({ value }) => value === this.state.chosen[0]);
    // The ends hold: on the last of three entries, down gives min(3, 2), which is 2 again. When
    // nothing matches, at is -1 and either arrow lands on the first entry. An empty wheel yields
    // undefined.
    const turn = (by: number) => this.choose(0, first[Math.min(Math.max(at + by, 0), first.length - 1)]?.value);
    const actions: Record<string, () => void> = {
      ArrowDown: () => turn(1),
      ArrowUp: () => turn(-1),
      Enter: this.confirm,
      Escape: this.props.onClose,
    };
    const act = actions[event.key];
    // On to the next field.
    if (event.key === 'Tab') this.props.onClose();
    // Tab has no action, so it leaves here with its default intact and the focus can move on.
    if (!act) return;
    // Keeps the arrows from scrolling the page, and the next line keeps the key from the field
    // behind the panel.
    event.preventDefault();
    event.stopPropagation();
    act();
  };

  override render(): ReactNode {
    const { isOpen, wheels, isLoading, title, between, height, onClose } = this.props;
    const { chosen } = this.state;
    return (
      <Popup visible={isOpen} onMaskClick={onClose} className="form-sheet" bodyStyle={{ height }} destroyOnClose>
        <div className="form-sheet-head">
          <button type="button" onClick={onClose}>
            {trStr('取消', 'Cancel')}
          </button>
          <span>{title}</span>
          <button type="button" onClick={this.confirm} disabled={isLoading}>
            {trStr('确定', 'Confirm')}
          </button>
        </div>
        <div className="form-sheet-wheels">
          {wheels.map((wheel, at) => (
            <Fragment key={at}>
              {at > 0 && <span>{between}</span>}
              <PickerView
                mouseWheel
                loading={isLoading}
                columns={[[...wheel]]}
                value={[chosen[at] ?? null]}
                onChange={([value]) => this.choose(at, value ?? undefined)}
              />
            </Fragment>
          ))}
        </div>
        <SafeArea position="bottom" />
      </Popup>
    );
  }
}
