import {
  CloseOutlined,
  DeleteOutlined,
  EllipsisOutlined,
  FormOutlined,
  PlayCircleOutlined,
  PlusCircleOutlined,
  PlusOutlined,
} from '@ant-design/icons';
import { Button, type ButtonProps } from 'antd';
import { isFunction, partition, pickBy, sortBy } from 'lodash-es';
import { cloneElement, isValidElement, type ReactElement, type ReactNode, useState } from 'react';
import type { ButtonRecord } from '@/admin/templates/types';
import { menuItems } from '@/components/Actions';
import { CompleteButton } from '@/components/CompleteButton';
import { later } from '@/components/later';
import { usePhone } from '@/core/device';
import { evaluateRule, orElse, scopeOf } from '@/core/expressions';
import { trStr } from '@/core/utilsI18n';
import { generateButtonsFromSchema } from '@/engine';
import { runOperation } from '@/engine/buttons';
import type { QueryListProps } from '../contract';
import type { ListController } from '../ListController';

interface Props {
  list: ListController;
  /** Which of the list's own buttons there are. */
  own: readonly ('add' | 'remove')[];
  /** The bar stands in the page, not at the bottom of the phone's screen. */
  isInside?: boolean;
  /** At a desk, what the search form's buttons do with the rows stands here as well. */
  withSearch?: boolean;
}

/** The list's buttons: in the head of the page on a desk, along the bottom of the screen on a phone. */
export function ListButtons(props: Props) {
  const { list, isInside } = props;
  const isPhone = usePhone();
  const all = buttonsOf(props, isPhone);
  const buttons = isPhone ? all : inHead(all);
  if (!buttons.length) return null;
  return (
    <div
      className={isInside ? 'list-buttons' : 'list-buttons list-buttons-bar'}
      style={{ display: list.state.buttonDisplay }}
    >
      {isPhone && !isInside ? <Fitting buttons={buttons} /> : buttons}
    </div>
  );
}

const ActionsSheet = later(() => import('@/components/ActionsSheet'));

/** The lower edge of a phone has room for so many buttons. */
const MOST = 4;

/** Icons with their word. Of too many buttons, those that nobody gave an icon stand behind one that shows them. */
function Fitting({ buttons }: { buttons: readonly ReactNode[] }): ReactNode {
  const [isOpen, setOpen] = useState(false);
  const [shown, others] = partition(buttons, (button) => !canFold(button) || button.props.type === 'primary');
  const room = buttons.length > MOST ? Math.max(0, MOST - 1 - shown.length) : MOST;
  const folded = others.slice(room).filter(canFold);
  return (
    <>
      {buttons
        .filter((button) => !folded.includes(button as never))
        .map((button) => (canFold(button) ? cloneElement(button, { icon: <FormOutlined /> }) : button))}
      {folded.length > 0 && (
        <Button icon={<EllipsisOutlined />} onClick={() => setOpen(true)}>
          {trStr('更多', 'More')}
        </Button>
      )}
      <ActionsSheet
        isOpen={isOpen}
        onClose={() => setOpen(false)}
        items={menuItems(
          folded.map(({ props: { children, disabled, danger, onClick } }) => ({
            text: String(children),
            disabled,
            kind: danger ? 'refusal' : undefined,
            onClick: () => onClick?.({} as never),
          })),
        )}
      />
    </>
  );
}

/** Whether a click is all that there is to a button. */
const canFold = (button: ReactNode): button is ReactElement<ButtonProps> =>
  isValidElement<ButtonProps>(button) &&
  !button.props.icon &&
  typeof button.props.children === 'string' &&
  typeof button.props.onClick === 'function';

/** Several may be meant to be the main one: at a desk only the last is. */
function inHead(all: readonly ReactNode[]): ReactNode[] {
  const buttons = sortBy(all, placeOf);
  const main = buttons.findLast(isMain);
  return buttons.map((button) =>
    isMain(button) && button !== main ? cloneElement(button, { type: 'default' }) : button,
  );
}

const isMain = (button: ReactNode): button is ReactElement<ButtonProps> =>
  isValidElement<ButtonProps>(button) && button.props.type === 'primary';

/** The one that adds stands last, the one that removes before it. */
function placeOf(button: ReactNode): number {
  if (!isValidElement<ButtonProps>(button)) return 0;
  if (button.key === 'add' || button.props.type === 'primary') return 2;
  return button.key === 'remove' ? 1 : 0;
}

function buttonsOf({ list, own, isInside, withSearch }: Props, isPhone: boolean): ReactNode[] {
  const { props, state, isReadonly } = list;
  const has = (button: Props['own'][number]) => !isReadonly && own.includes(button) && !isTakenAway(list, button);
  const canAdd = list.hasForm || Boolean(props.onAdd);
  const buttons = [
    canAdd && has('add') && (
      <Button
        key="add"
        type={isInside ? 'default' : 'primary'}
        icon={isPhone ? <PlusCircleOutlined /> : <PlusOutlined />}
        onClick={() => list.onAdd()}
      >
        {trStr('新增', 'Add')}
      </Button>
    ),
    has('remove') && (
      <Button key="remove" icon={isPhone && <DeleteOutlined />} onClick={() => list.onRemove()}>
        {trStr('删除', 'Delete')}
      </Button>
    ),
    ...(withSearch && !isPhone ? searchButtons(list) : []),
    ...generateButtonsFromSchema(
      {
        buttons: state.schema?.listSchema?.buttons?.filter(
          ({ onClick }) => !props.hideSaveButton || !SAVES.has(onClick),
        ),
      },
      { ...list, props: { ...pickBy(props.refData, isFunction), ...props, ...list.operations } },
    ),
  ].filter(Boolean);
  return [
    ...(props.wrapButtons?.(buttons) ?? buttons),
    ...(isPhone ? goingOnWith(list) : []),
    state.isSelectingMode && !props.isToChooseFrom && (
      <Button key="exit" className="list-exit" icon={<CloseOutlined />} onClick={() => list.changeSelectingMode(false)}>
        {trStr('退出', 'Exit')}
      </Button>
    ),
  ].filter(Boolean);
}

/** Completes the step that the list belongs to, where its template has no button for that. */
export const CompleteList = ({ list }: { list: ListController }) =>
  list.operations.onComplete && !hasButton(list, 'onComplete') ? (
    <CompleteButton onClick={list.operations.onComplete} />
  ) : null;

/** By this name the button in the search of a list goes on with what is ticked. */
export const GOES_ON = 'onSelectFinish';

/** A phone folds the search away, and with it the button that goes on with what is ticked: there it stands among the others. */
function goingOnWith(list: ListController): ReactNode[] {
  const found = list.state.schema?.buttons?.filter(({ onClick }) => onClick === GOES_ON) ?? [];
  return found.map((record) => (
    <Button
      key={record.onClick}
      type="primary"
      icon={<PlayCircleOutlined />}
      onClick={() => void runOperation(record, list)}
    >
      {trStr(record.btnName, record.enName as string | undefined)}
    </Button>
  ));
}

/** Whether the template brings a button for this itself. */
export const hasButton = ({ state }: ListController, operation: string): boolean =>
  Boolean(state.schema?.listSchema?.buttons?.some(({ onClick }) => onClick === operation));

const SAVES = new Set([undefined, 'onSave', 'onSaveList', 'saveAllRows', 'saveHandler']);

/** The screen or the template may do without one of the list's own buttons. */
function isTakenAway({ props, state }: ListController, button: Props['own'][number]): boolean {
  const listSchema = state.schema?.listSchema ?? {};
  const [byScreen, byTemplate, rule] =
    button === 'add'
      ? [props.noAddButton || props.isHiddenAddButton, listSchema.noAddButton, listSchema.noAddButtonAdv]
      : [props.noRemoveButton, listSchema.noRemoveButton, listSchema.noRemoveButtonAdv];
  if (byScreen || byTemplate) return true;
  const { widgetData = {} } = props;
  const names = { listSchema, context: scopeOf(widgetData), props: widgetData };
  return Boolean(rule) && orElse(false, () => evaluateRule(String(rule), names) === true);
}

/** Whether they are shown is asked as in the search form that they come from. */
function searchButtons(list: ListController): ReactNode[] {
  const { props, state, operations } = list;
  const buttons = state.schema?.buttons?.filter((button) => !isSearching(button) && !isReset(button));
  const { formProps }: Partial<QueryListProps> = props;
  const ofForm = pickBy({ ...formProps, ...formProps?.offered }, isFunction);
  return generateButtonsFromSchema(
    { buttons },
    {
      props: { ...props, ...operations, ...ofForm },
      state: { ...state, refData: { ...props.refData, _rootQueryListComponent: list } },
    },
  );
}

export const isSearching = ({ onClick = '' }: ButtonRecord): boolean => onClick.startsWith('onQuery');
/** Some screens have a way of their own. */
export const isReset = ({ onClick = '', btnName }: ButtonRecord): boolean =>
  onClick.startsWith('onReset') || btnName === '重置';
