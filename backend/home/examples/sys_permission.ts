/*
 * Gives administrators `message:edit`, which menus, rules and message service ask for.
 */
import { permissions } from '@backend/exampleData/menus';

export const examples = permissions('', [
  ['message:edit', ['消息发布与管理', 'Messages: publish and manage'], ['admin']],
]);
