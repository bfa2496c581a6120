import { Upload, type UploadProps } from 'antd';
import { message } from '@/core/notices';
import { nameSeparator, trStr } from '@/core/utilsI18n';

interface Props<T> extends Omit<UploadProps<T>, 'accept'> {
  /** The kinds that are taken: ".xls,.xlsx", "image/*"; all when absent. */
  accept?: string;
}

/**
 * An upload that takes certain kinds of files. The kit's own drops some of the others without a word, and takes a single one
 * that is dragged there; here the user hears which kinds are welcome.
 */
export function KindUpload<T>({ accept = '', beforeUpload, ...props }: Props<T>) {
  return (
    <Upload<T>
      {...props}
      accept={{ format: accept, filter: 'native' }}
      beforeUpload={(file, files) => {
        if (isOfKind(file, accept)) {
          const welcome = files.filter((one) => isOfKind(one, accept));
          return beforeUpload ? beforeUpload(file, welcome) : true;
        }
        const kinds = accept
          .split(',')
          .map((kind) => (kind.trim() === 'image/*' ? trStr('图片', 'picture') : kind.trim()))
          .join(nameSeparator());
        message.error(trStr(`${file.name}格式有误，请选择${kinds}文件`, `${file.name}: please choose a ${kinds} file`));
        return Upload.LIST_IGNORE;
      }}
    />
  );
}

/** As browsers read the kinds; a word that is none asks for nothing. */
function isOfKind({ name, type }: File, accept: string): boolean {
  const kinds = accept.toLowerCase().split(',');
  return kinds.some((entry) => {
    const kind = entry.trim();
    if (kind.startsWith('.')) {
      return name.toLowerCase().endsWith(kind) || (/^\.jpe?g$/.test(kind) && /\.jpe?g$/i.test(name));
    }
    if (!kind.includes('/') || kind === '*/*') return true;
    return kind.endsWith('/*') ? type.startsWith(kind.slice(0, -1)) : type === kind;
  });
}
