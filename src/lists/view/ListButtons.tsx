import { CheckOutlined, CloseOutlined, DeleteOutlined, PlusCircleOutlined } from '@ant-design/icons';
import { Button, type ButtonProps } from 'antd';
import { isFunction, pickBy } from 'lodash-es';
import type { ReactNode } from 'react';
import { evaluateRule, orElse, scopeOf } from '@/core/expressions';
import { trStr } from '@/core/utilsI18n';
import { generateButtonsFromSchema } from '@/engine';
import type { ListController } from '../ListController';

interface Props {
  list: ListController;
  /** Which of the list's own buttons there are. */
  own: readonly ('add' | 'remove')[];
  /** The bar stands in the page, not at the bottom of the phone's screen. */
  isInside?: boolean;
}

/** The list's buttons: above the rows on a desk, along the bottom of the screen on a phone. */
export function ListButtons({ list, own, isInside }: Props) {
  const buttons = buttonsOf(list, own);
  if (!buttons.length) return null;
  return (
    <div
      className={isInside ? 'list-buttons' : 'list-buttons list-buttons-bar'}
      style={{ display: list.state.buttonDisplay }}
    >
      {buttons}
    </div>
  );
}

function buttonsOf(list: ListController, own: Props['own']): ReactNode[] {
  const { props, state, isReadonly } = list;
  const has = (button: Props['own'][number]) => !isReadonly && own.includes(button) && !isTakenAway(list, button);
  const buttons = [
    has('add') && barButton(trStr('新增', 'Add'), <PlusCircleOutlined />, () => list.onAdd(), { type: 'primary' }),
    has('remove') && barButton(trStr('删除', 'Delete'), <DeleteOutlined />, () => list.onRemove()),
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
    Boolean(props.onComplete) &&
      !isReadonly &&
      !hasButton(list, 'onComplete') &&
      barButton(trStr('完成', 'Complete'), <CheckOutlined />, () =>
        (props.onComplete as (of: ListController) => void)(list),
      ),
    state.isSelectingMode &&
      barButton(trStr('退出', 'Exit'), <CloseOutlined />, () => list.changeSelectingMode(false), {
        className: 'list-exit',
      }),
  ].filter(Boolean);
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

const barButton = (title: string, icon: ReactNode, onClick: () => void, look?: ButtonProps) => (
  <Button key={title} icon={icon} onClick={onClick} {...look}>
    {title}
  </Button>
);
