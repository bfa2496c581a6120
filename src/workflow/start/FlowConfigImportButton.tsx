/*
 * An antd upload button reads the chosen file in the browser, has its text checked as a whole and
 * stores the documents in `flow_data_config`. The check answers either with the documents or with
 * a reason in both languages, so one foreign entry keeps the entire file from being sent. The
 * success message and the caller's `refresh` follow only once the import has resolved.
 */
import { Button, Upload } from 'antd';
import { strict } from '@/core/documents';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';

const SCHEMA = 'flowSubmitConfig';

/** Takes configurations over from a JSON file: all of them, or none. */
export function FlowConfigImportButton({ refresh }: { refresh: () => void }) {
  const take = async (file: File) => {
    // Files may have lost their extension on the way, so the content decides.
    if (!/\.json$/i.test(file.name)) message.warning(trStr('请导入json格式模板！', 'Please import a .json file!'));
    const { documents, wrong } = readConfigurations(await file.text());
    if (!documents) return void message.warning(trStr(...wrong));
    await strict.importDocuments({ collectionName: 'flow_data_config', serviceName: 'archive', documents });
    message.success(trStr('导入成功！', 'Imported!'));
    refresh();
  };
  return (
    <Upload
      accept=".json"
      showUploadList={false}
      beforeUpload={(file) => {
        // `beforeUpload` does not wait for this promise, so a failed read or import has to be
        // caught here; the success message and the refresh are then skipped.
        take(file).catch(tellFailure);
        // False stops antd from uploading the file by itself.
        return false;
      }}
    >
      <Button>{trStr('导入', 'Import')}</Button>
    </Upload>
  );
}

type Read =
  | { documents: object[]; wrong?: undefined }
  | { documents?: undefined; wrong: readonly [chinese: string, english: string] };

const CHINESE = '导入文件数据格式有问题，请将该文件发送至开发人员检查';
const ENGLISH = 'The file holds no start pages. Please have it checked';

/** The documents of the file, or why they are none. */
function readConfigurations(text: string): Read {
  let documents: unknown;
  try {
    documents = JSON.parse(text);
  } catch {
    // Text that is not JSON thus fails the array test below, with the same message as a lone
    // object would.
    documents = undefined;
  }
  if (!Array.isArray(documents)) return { wrong: [`${CHINESE}！`, `${ENGLISH}!`] };
  if (!documents.length) return { wrong: ['导入文件数据为空！', 'The file is empty!'] };
  // The `?.` makes null or a bare number compare as undefined, so such an entry is refused instead
  // of throwing.
  const isOurs = (one: unknown) => (one as { schemaUniqueCode?: unknown } | null)?.schemaUniqueCode === SCHEMA;
  const reason = `schemaUniqueCode!=${SCHEMA}`;
  if (!documents.every(isOurs)) return { wrong: [`${CHINESE}：${reason}！`, `${ENGLISH}: ${reason}!`] };
  return { documents: documents as object[] };
}
