/*
 * Declares the list of questions, with its form, service and needed authority.
 */
import type { ListRoute } from '@/lists/contract';

export const lists: ListRoute[] = [
  {
    path: '/Message/questions',
    title: ['问题库', 'Questions'],
    list: 'questionList',
    form: 'question',
    service: 'archive',
    authority: 'message:edit',
  },
];
