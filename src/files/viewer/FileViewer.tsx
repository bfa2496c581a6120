import { Button, Image, Result } from 'antd';
import { useEffect, useState } from 'react';
import { later } from '@/components/later';
import { fetchFile } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { unsupportType as UnsupportType } from '../unsupportType';
import { Reading } from './Reading';

/** Files that are drawn from their content; what draws them loads with the first one. */
const DRAWN = {
  pdf: later(() => import('./PdfPages'), Reading),
  word: later(() => import('./WordPages'), Reading),
  workbook: later(() => import('./WorkbookSheets'), Reading),
};

type Kind = keyof typeof DRAWN | 'image' | 'text' | 'video' | 'audio';

/**
 * What is drawn, and as what. The type comes from here and never from the file or the server: an uploaded page would
 * otherwise run beside the user's session.
 */
const SHOWN: Record<string, readonly [kind: Kind, type: string]> = {
  png: ['image', 'image/png'],
  jpg: ['image', 'image/jpeg'],
  jpeg: ['image', 'image/jpeg'],
  gif: ['image', 'image/gif'],
  bmp: ['image', 'image/bmp'],
  webp: ['image', 'image/webp'],
  pdf: ['pdf', 'application/pdf'],
  docx: ['word', 'application/vnd.openxmlformats-officedocument.wordprocessingml.document'],
  xlsx: ['workbook', 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'],
  txt: ['text', 'text/plain'],
  mp4: ['video', 'video/mp4'],
  webm: ['video', 'video/webm'],
  mp3: ['audio', 'audio/mpeg'],
};

/** Only office programs read these, although the general notice counts them among what can be shown. */
const OLD_OFFICE_FILE = /^(doc|xls)$/i;

interface Props {
  /** The extension, in any letter case. */
  fileType: string;
  fileId: string;
}

/** Shows one stored file, or says that files of its type have no preview. */
export function FileViewer({ fileType, fileId }: Props) {
  const [attempt, setAttempt] = useState(1);
  const shown = SHOWN[fileType.toLowerCase()];
  if (OLD_OFFICE_FILE.test(fileType)) return <OldOfficeFile />;
  if (!shown) return <UnsupportType />;
  const [kind, type] = shown;
  const retry = () => setAttempt(attempt + 1);
  return <StoredFile key={`${fileId} ${attempt}`} fileId={fileId} kind={kind} type={type} onRetry={retry} />;
}

interface Retry {
  onRetry: () => void;
}

interface Loaded {
  file: Blob;
  address: string;
}

interface StoredFileProps extends Retry {
  fileId: string;
  kind: Kind;
  type: string;
}

function StoredFile({ fileId, kind, type, onRetry }: StoredFileProps) {
  const [loaded, setLoaded] = useState<Loaded | 'failed'>();

  useEffect(() => {
    let address = '';
    let isGone = false;
    void fetchFile(`/api/webfs/filedownload?id=${encodeURIComponent(fileId)}`).then((content) => {
      if (isGone) return;
      if (!content) return setLoaded('failed');
      const file = new Blob([content], { type });
      address = URL.createObjectURL(file);
      setLoaded({ file, address });
    });
    return () => {
      isGone = true;
      URL.revokeObjectURL(address);
    };
  }, [fileId, type]);

  if (!loaded) return <Reading />;
  const fail = () => setLoaded('failed');
  if (loaded === 'failed') return <Failed onRetry={onRetry} />;
  const { file, address } = loaded;
  const whole = { display: 'block', maxWidth: '100%', maxHeight: '75vh', margin: '0 auto' } as const;
  switch (kind) {
    case 'image':
      return (
        <div style={{ textAlign: 'center' }}>
          <Image src={address} style={whole} onError={fail} />
        </div>
      );
    case 'video':
      return (
        <video src={address} controls style={whole} onError={fail}>
          <track kind="captions" />
        </video>
      );
    case 'audio':
      return (
        <audio src={address} controls style={{ ...whole, width: '100%' }} onError={fail}>
          <track kind="captions" />
        </audio>
      );
    case 'text':
      return <PlainText file={file} />;
  }
  const Drawn = DRAWN[kind];
  return <Drawn file={file} onError={fail} />;
}

const OldOfficeFile = () => (
  <Result
    status="warning"
    title={trStr(
      '旧版doc、xls文件不支持在线预览，请下载后查看。',
      'Older doc and xls files have no preview, please download them.',
    )}
  />
);

function Failed({ onRetry }: Retry) {
  return (
    <Result
      status="warning"
      title={trStr('文件无法显示', 'The file cannot be shown')}
      extra={<Button onClick={onRetry}>{trStr('重试', 'Try again')}</Button>}
    />
  );
}

function PlainText({ file }: { file: Blob }) {
  const [text, setText] = useState('');
  useEffect(() => void file.arrayBuffer().then((bytes) => setText(decode(bytes))), [file]);
  return <pre style={{ margin: 0, whiteSpace: 'pre-wrap', overflowWrap: 'anywhere' }}>{text}</pre>;
}

/** Chinese texts come in two encodings; only one of them can tell that it is the wrong one. */
function decode(bytes: ArrayBuffer): string {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return new TextDecoder('gb18030').decode(bytes);
  }
}
