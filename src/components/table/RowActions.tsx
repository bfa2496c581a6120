import { DeleteOutlined, DownloadOutlined, EditOutlined, EyeOutlined } from '@ant-design/icons';
import type { ReactNode } from 'react';
import { usePhone } from '@/core/device';
import { type Action, menuItems } from '../Actions';
import { BusyButton } from '../BusyButton';
import { moreOf, operation } from './operation';

/** What everybody knows by its sign. */
const SIGNS: readonly [RegExp, ReactNode][] = [
  [/^(编辑|修改|Edit)$/, <EditOutlined key="edit" />],
  [/^(删除|Delete)$/, <DeleteOutlined key="delete" />],
  [/^(查看|预览|View|Preview)$/, <EyeOutlined key="view" />],
  [/^(下载|Download)$/, <DownloadOutlined key="download" />],
];

const signOf = ({ text }: Action) => SIGNS.find(([known]) => known.test(text))?.[1];

/**
 * What can be done with a row, in its last column: as signs, so that the column stays narrow, or else in words. Folded, they
 * leave a phone's card its room for the name.
 */
export function RowActions({ actions, isFoldedOnPhone }: { actions: readonly Action[]; isFoldedOnPhone?: boolean }) {
  const isPhone = usePhone();
  const links = actions.map((action) => {
    const { text, onClick, disabled } = action;
    const sign = signOf(action);
    return (
      <BusyButton
        key={text}
        type="link"
        size="small"
        icon={sign}
        title={sign ? text : undefined}
        aria-label={text}
        disabled={disabled}
        onClick={onClick}
      >
        {sign ? undefined : text}
      </BusyButton>
    );
  });
  const isWide = actions.length > 1 || !actions.every(signOf);
  return isPhone && isFoldedOnPhone && isWide ? moreOf(menuItems(actions)) : operation(menuItems(actions), links);
}
