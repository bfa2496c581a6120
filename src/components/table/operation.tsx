import { EllipsisOutlined } from '@ant-design/icons';
import { Button, Dropdown, type MenuProps } from 'antd';
import type { ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';

type MenuItems = NonNullable<MenuProps['items']>;

/**
 * The content of an operation cell. Both lists hold the same operations in the same order, as menu entries and as links:
 * up to two stand in the cell, and of more than two all but the first in a menu.
 */
export function operation(menuItems: MenuItems, links: readonly ReactNode[]): ReactNode {
  const [first, second] = links;
  if (menuItems.length < 3) return menuItems.length ? [first, second] : null;
  return (
    <>
      {first}
      {moreOf(menuItems.slice(1))}
    </>
  );
}

/** Operations in a menu alone. It opens by a click: a finger that chooses one also "enters" the menu, which stayed open then. */
export const moreOf = (items: MenuItems): ReactNode => (
  <Dropdown trigger={['click']} menu={{ items }}>
    <Button type="link" size="small" icon={<EllipsisOutlined />} aria-label={trStr('更多', 'More')} />
  </Dropdown>
);
