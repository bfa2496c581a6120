/*
 * Imports translations from a workbook built in memory and lets one of them fail on the way to the
 * server. The entry that failed stays marked as unsaved and is sent again alone, after which the
 * menu and the search show the new English.
 */
import exceljs from 'exceljs';
import { expect, test } from 'vitest';
import { startClient } from './harness';

const client = startClient();

async function workbook(...rows: string[][]) {
  const book = new exceljs.Workbook();
  book.addWorksheet('langs').addRows([['Chinese', 'English'], ...rows]);
  const buffer = Buffer.from(await book.xlsx.writeBuffer());
  return { name: 'langs.xlsx', mimeType: 'application/octet-stream', buffer };
}

test('an import tells what it could not store, stores that on the next try, and shows the new English', async () => {
  const page = await client.open({ user: 'admin', path: '/Langs/dictionary', language: 'en-US' });
  await page.getByRole('tab', { name: 'Import' }).click();
  // The promise is created before the click and awaited after it. Awaiting it here would block the
  // click that opens the chooser.
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Choose a workbook' }).click();
  await (await chooser).setFiles(
    await workbook(['资金方', 'Funder'], ['文件目录', 'Catalogues of files'], ['编辑', 'Edit']),
  );
  await page.getByText('3 rows, of which 1 are').waitFor();
  // The deleted words are those of the present English that the new text for 文件目录 no longer has.
  expect(await page.locator('del').allTextContents()).toEqual(['File', 'catalogues']);

  // The fault meets `PUT` requests whose path ends in `/document`. Of the two entries one is
  // stored and one fails, so the next button offers 1.
  await client.fail({ path: '/document$', method: 'PUT', status: 500 });
  await page.getByRole('button', { name: 'Import 2 entries' }).click();
  await page.getByText('1 entries imported, 1 not imported').waitFor();
  await page.locator('[data-unsaved]').waitFor();
  await client.fail();
  await page.getByRole('button', { name: 'Import 1 entries' }).click();
  await page.getByText('1 entries imported').waitFor();
  // The earlier notice also began with these words. That the unsaved mark goes shows that the
  // second try was stored.
  await page.locator('[data-unsaved]').waitFor({ state: 'detached' });

  // The menu takes the new text over without a reload.
  await page.getByRole('menuitem', { name: 'Catalogues of files' }).waitFor();
  await page.getByRole('tab', { name: 'Entries' }).click();
  await page.getByRole('textbox', { name: 'Chinese' }).fill('资金方');
  await page.getByRole('button', { name: 'Search' }).click();
  await page.getByRole('cell', { name: 'Funder' }).waitFor();
});
