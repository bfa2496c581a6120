/*
 * Pins down how outcomeOf ranks the parts of a reply: known failure texts come before the code,
 * and a success without a code needs data.
 */
import { expect, test } from 'vitest';
import { outcomeOf } from './outcome';

/**
 * Not empty, so a reply without a code counts as done.
 */
const data = { message: '提交成功' };

test.each([
  [{ code: 'error', message: '' }, '', 'error', '系统内部错误'],
  [{ code: 'success', data }, '提交', 'success', '提交成功'],
  [{ data }, '否决', 'success', '否决成功'],
  [{ code: null, data: { message: '已提交至下一岗' } }, '提交', 'success', '已提交至下一岗'],
  [{ code: 'success', data: {}, message: '已完成' }, '', 'success', '已完成'],
  [
    { code: null, data, message: 'x工作流状态不允许转移异常x' },
    '',
    'warning',
    '当前任务已被其他人处理，请查看其他任务',
  ],
  [{ code: '50001', data, message: '余额不足' }, '', 'warning', '余额不足'],
  [{ message: '数据库中无此工作项实例记录' }, '', 'info', '数据库中无此工作项实例记录'],
  [undefined, '', 'info', '操作结果已不再显示，请查看任务列表'],
])('the reply %j to "%s" is shown as %s: %s', (reply, operation, status, title) => {
  // Compares status and title only; the lines have their own test below.
  expect(outcomeOf(reply, operation)).toMatchObject({ status, title });
});

test('each follow-up has a line, and one for everybody it names', () => {
  const messageList = [{ message: '提交至风控经理', messageUser: ['李娜', '张伟'] }, { message: '已通知' }];
  expect(outcomeOf({ data: { messageList } }).lines).toEqual(['提交至风控经理', '李娜', '张伟', '已通知']);
});
