/*
 * Tests the file service with the request module mocked, so that no call reaches a server. The
 * tests check the names and addresses used for downloads in the browser and in the app, which file
 * names an allowed list lets through, and how ids turn into a deletion request.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fetchFile, saveAs, strictRequest } from '@/core/request';
import { isAllowedType } from './formats';
import * as service from './service';

vi.mock('@/core/request', () => ({
  fetchFile: vi.fn(async () => new Blob()),
  saveAs: vi.fn(),
  // The plus sign shows whether the token is encoded: left bare in a query, it could be read as a
  // space.
  sessionValue: () => 'the+token',
  strictRequest: vi.fn(async () => undefined),
}));
// Forgets recorded calls but keeps the mocked implementations.
beforeEach(() => void vi.clearAllMocks());
afterEach(() => vi.unstubAllGlobals());

// In the third row ".2" looks like an extension, yet only the real type counts, so ".docx" is
// still added.
test.each([
  ['合同', '合同.docx'],
  ['合同.docx', '合同.docx'],
  ['合同V1.2', '合同V1.2.docx'],
])('the stored file %s is saved as %s, in the browser and by the app', async (filename, saved) => {
  const path = '/api/webfs/appfiledownload?id=a%26b&tableName=pageoffice_file';
  await service.pageDownload({ id: 'a&b', filename, typeName: 'docx' });
  expect(fetchFile).toHaveBeenCalledWith(path, {});
  expect(saveAs).toHaveBeenCalledWith(expect.any(Blob), saved);

  // From here on the globals put the service inside the app, with its own downloader.
  const createDownloadTask = vi.fn();
  vi.stubGlobal('createDownloadTask', createDownloadTask);
  vi.stubGlobal('phoneBridge', {});
  vi.stubGlobal('usePlus', '1');
  vi.stubGlobal('nginxAddress', 'https://server');
  await service.pageDownload({ id: 'a&b', filename, typeName: 'docx' });
  expect(createDownloadTask).toHaveBeenCalledWith(`https://server${path}&token=the%2Btoken`, saved, undefined);

  // Exports go through the app whatever the setting says.
  vi.stubGlobal('usePlus', '0');
  await service.CollectionDownload({ redisKey: 'k', fileName: '催收函.pdf' });
  expect(createDownloadTask.mock.lastCall?.[2]).toBe('POST');
  // The single call is the one from the browser part; neither app download used `saveAs`.
  expect(saveAs).toHaveBeenCalledTimes(1);
});

// The rows pin down that only the last extension counts, case matters, "mp" admits "mp4", and an
// empty list admits everything.
test.each([
  ['video.mp4', ['mp4'], true],
  ['video.mp4', ['mp'], true],
  ['a.tar.gz', ['gz'], true],
  ['a.pdf', ['PDF'], false],
  ['report', ['pdf'], false],
  ['report', [], true],
])('%s where %j may be uploaded: %s', (name, allowed, isAllowed) => {
  expect(isAllowedType(name, allowed)).toBe(isAllowed);
});

test('several files are deleted by one request; without ids there is none', async () => {
  await service.deleteFiles('');
  expect(strictRequest).not.toHaveBeenCalled();
  await service.deleteFiles('a&ids=b');
  expect(strictRequest).toHaveBeenLastCalledWith('/api/webfs/documents?collectionName=webfs_file&ids=a&ids=b', {
    method: 'DELETE',
  });
});
