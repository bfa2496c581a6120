/** Text recognition reads the attachments of some steps; each file's record says how far it is. */
import { formFields, strict, where } from '@/core/documents';
import { message } from '@/core/notices';
import { strictData, tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { FileRecord } from '../types';

const STATES: Record<string, readonly [chinese: string, english: string]> = {
  3: ['OCR识别成功', 'Recognised'],
  1: ['OCR同步成功', 'Sent to recognition'],
  2: ['OCR同步失败', 'Not sent to recognition'],
};

export const stateOfRecognition = ({ content }: FileRecord): string =>
  trStr(...(STATES[String(content.formData.OCRStatus)] ?? (['OCR未同步', 'Recognition not asked for'] as const)));

/** Marks the files that nobody has marked yet, so that the server takes them to recognition. */
export async function markForRecognition(files: readonly FileRecord[], isOCR: string): Promise<void> {
  for (const { uniqueId, content } of files) {
    if (content.formData.OCRStatus) continue;
    await strict
      .updateFields({
        serviceName: 'archive',
        collectionName: 'webfs_file',
        searchFactors: where({ uniqueId }),
        fieldFactors: formFields({ OCRStatus: '0', isOCR }),
      })
      .catch(tellFailure);
  }
}

export async function sendToRecognition(files: readonly FileRecord[]): Promise<void> {
  try {
    await strictData("/api/archive/synchroOCR/manualSendOCR?sendWay='0'", { method: 'POST', body: files });
    message.success(trStr('OCR同步成功', 'Sent to recognition'));
  } catch (error) {
    console.error(error);
    message.error(trStr('OCR同步失败', 'Not sent to recognition'));
  }
}
