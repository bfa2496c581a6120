/*
 * Tells the user that an attachment can't be previewed and lists the formats that can.
 */
import { Result } from 'antd';
import { trStr } from '@/core/utilsI18n';

/**
 * These texts only inform; changing them doesn't change what can be previewed. Both languages are
 * kept, so that `trStr` chooses at each rendering and not once when the module loads.
 */
const SUPPORTED = [
  ['图片：png,jpeg,gif,bmp,包括360度图片', 'Images: png, jpeg, gif, bmp, 360-degree pictures included'],
  ['文档：pdf,xls,xlsx,doc,docx', 'Documents: pdf, xls, xlsx, doc, docx'],
  ['视频：mp4,webm', 'Video: mp4, webm'],
  ['音频：mp3', 'Audio: mp3'],
] as const;

/** Stands in the place of a file that can't be previewed. */
export function unsupportType() {
  return (
    <Result
      status="warning"
      title={trStr(
        '此附件格式不支持在线预览，请下载后查看。',
        'This kind of attachment has no preview, please download it.',
      )}
    >
      <strong style={{ fontSize: 16 }}>{trStr('在线预览支持格式：', 'Previews exist for:')}</strong>
      {SUPPORTED.map(([chinese, english]) => (
        <div key={chinese}>{trStr(chinese, english)}</div>
      ))}
    </Result>
  );
}
