/** The steps of a task, as whoever works on it goes through them. */
import type { TestBackend } from '@backend/testing';
import type { Locator, Page } from 'playwright-core';
import { button, named } from './harness';

export const dialog = (page: Page): Locator => page.getByRole('dialog');

export const stepOf = (page: Page, step: string): Locator =>
  page.getByRole('listitem').filter({ hasText: step, visible: true });

export async function openStep(page: Page, step: string): Promise<void> {
  await stepOf(page, step).getByRole('button').click();
}

/** Saves the step on show, which is complete with that. */
export async function save(page: Page, step: string): Promise<void> {
  await button(page, '保存').last().click();
  await stepOf(page, step).filter({ hasText: '已完成' }).waitFor();
}

export async function giveOpinion(page: Page, text: string): Promise<void> {
  await page.getByRole('radio', { name: '同意', exact: true }).check();
  await page.getByLabel('意见').last().fill(text);
}

/** Sends the task on. */
export async function press(page: Page, operation: string): Promise<void> {
  await page.locator('article footer').last().getByRole('button', named(operation)).click();
  await dialog(page).getByRole('button', named(operation)).click();
  await page.getByText(`${operation}成功`).last().waitFor();
}

/** What the customer hands in, as if it had been uploaded. */
export function handInDocuments(store: TestBackend['store']): void {
  for (const { content } of store.all('documentList_list_info')) {
    const { custId, applyId, ...lists } = content.formData;
    for (const { id: fileId } of Object.values(lists).flatMap((rows) => (Array.isArray(rows) ? rows : []))) {
      store.put('webfs_file', { content: { formData: { fileId, custId, applyId } } });
    }
    store.put('webfs_file', { content: { formData: { mark: 'honestStatement', custId } } });
    store.put('document_attached', { content: { formData: { custId, applyId } } });
  }
}
