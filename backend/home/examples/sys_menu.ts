/*
 * Lists the menu entries of the message centre with titles in two languages. Those for
 * administrators also name `message:edit`, the right that the message service demands for
 * managing; received messages need none.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-messages', [
  ['menu-received', ['我的消息', 'My messages'], 'bell', '/Message/received', ['staff', 'custAccount']],
  [
    'menu-message-management',
    ['消息管理', 'Manage messages'],
    'notification',
    '/Message/management',
    ['admin'],
    'message:edit',
  ],
  [
    'menu-partner-pictures',
    ['广告图片', 'Pictures for partners'],
    'picture',
    '/Message/pictures',
    ['admin'],
    'message:edit',
  ],
  ['menu-questions', ['问题库', 'Questions'], 'question-circle', '/Message/questions', ['admin'], 'message:edit'],
]);
