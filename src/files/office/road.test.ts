/*
 * Runs `downloadDocument` against the test server: two requests at once must each download their
 * own document, and one for an unknown business document must end with false and a warning,
 * without a download.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { installNotices } from '@/core/notices';
import { startServer } from '@/testing';
import { pageDownload } from '../service';
import { downloadDocument } from './road';

// Only the download itself is replaced; the rest of the service module stays real.
vi.mock('../service', async (original) => ({ ...(await original<object>()), pageDownload: vi.fn() }));
vi.stubGlobal('window', globalThis);
// A platform without "mac" keeps `pdfPreviewOnlyInMacos` from turning the requests into PDF.
vi.stubGlobal('navigator', { platform: 'Win32' });
const server = startServer({ user: 'zhangwei' });
beforeEach(() => void vi.clearAllMocks());

test('a request ends with its own file or with a sentence', async () => {
  const contracts = ['A', 'B'].map((contractNo) =>
    server.backend.store.put('example_contract', { content: { formData: { contractNo } } }),
  );
  const templateSign = 'exampleContractText';
  // The answer that comes first isn't taken for that of the other one.
  const roads = contracts.map(({ id }) => downloadDocument({ templateSign, uniqueId: id }, { fileName: id }));
  expect(await Promise.all(roads)).toEqual([true, true]);
  const madeFor = new Map(
    server.backend.store.all('pageoffice_file').map(({ id, content }) => [id, content.formData.uniqueId]),
  );
  // Each download becomes a pair of business id and file name. Both are the contract's id when
  // nothing was mixed up, and sorting makes the order of finishing irrelevant.
  const downloads = vi.mocked(pageDownload).mock.calls.map(([{ id, filename }]) => [madeFor.get(id), filename]);
  expect(downloads.sort()).toEqual(contracts.map(({ id }) => [id, id]).sort());

  const warning = vi.fn();
  installNotices({ message: { warning } } as never);
  expect(await downloadDocument({ templateSign, uniqueId: 'unknown' })).toBe(false);
  expect(warning).toHaveBeenCalledWith('请先在PC端维护保存.');
  expect(pageDownload).toHaveBeenCalledTimes(2);
});
