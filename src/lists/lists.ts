/*
 * Holds the table of list routes, currently one demo entry.
 */
import type { ListRoute } from './contract';

export const lists: ListRoute[] = [
  {
    path: '/QueryList/demo',
    title: ['查询列表示例', 'List example'],
    list: 'zhengxinQueryListDemo',
    form: 'zhengxinEditDemo',
  },
];
