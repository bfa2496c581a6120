import { expect, test } from 'vitest';
import { button, input, named, openTask, startClient, TASKS } from './harness';

const client = startClient();

const availableIn = (limit: string) =>
  client.backend.store.find('limit_credit_info_res', limit)?.content.formData.availableAmount;

test('a customer draws on the own limit by phone; it is used up once, and free again after a refusal', async () => {
  const phone = await client.open({ user: 'partner', phone: true, path: '/taskguide/start/drawdown' });
  // Of two limits one is chosen; for that of a single kind nothing more is asked.
  await phone.getByRole('listitem').filter({ hasText: 'L0004' }).getByRole('button', { name: '选择' }).click();
  await button(phone, '发起流程').click();
  await phone.getByText('未完成').click();
  await input(phone, 'applicationAmount').fill('1500000.5');
  await input(phone, 'startDate').click();
  await phone.getByText('今天', { exact: true }).click();
  await button(phone, '保存').click();
  await button(phone, '提交').click();
  await phone.getByRole('dialog').getByRole('button', named('提交')).click();
  await expect.poll(() => availableIn('limit3b')).toBe(499_999.5);

  const operations = await client.open({ user: 'chenjing', path: TASKS });
  await openTask(operations, /王芳/);
  await operations.getByText('1,500,000.50').first().waitFor();
  await operations.getByRole('radio', { name: '不同意' }).check();
  await operations.getByLabel('意见').last().fill('发票已转让给他人');
  await button(operations, '否决').click();
  await operations.getByRole('dialog').getByRole('button', named('否决')).click();
  await expect.poll(() => availableIn('limit3b')).toBe(2_000_000);
});
