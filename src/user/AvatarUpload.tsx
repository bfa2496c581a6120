/*
 * Takes a chosen picture, cuts and shrinks it in the browser, and hands it to onChange as a data
 * address. Nothing is uploaded here; storing the picture is up to the parent.
 */
import { UserOutlined } from '@ant-design/icons';
import { Avatar, Button } from 'antd';
import { KindUpload } from '@/components/KindUpload';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';

interface Props {
  /** The picture, as a data address. */
  value?: string;
  onChange?: (picture: string) => void;
}

/**
 * 2,097,152 bytes; a file of exactly this size is already refused.
 */
const MOST = 2 * 1024 * 1024;
const SIDE = 96;

/** Shows a user's picture and takes another one. */
export function AvatarUpload({ value, onChange }: Props) {
  const take = async (file: File) => {
    if (file.size >= MOST) {
      message.error(trStr('图片大小需要小于2MB!', 'The picture must be smaller than 2 MB'));
      return;
    }
    try {
      onChange?.(await shrink(file));
    } catch {
      message.error(trStr('无法读取该图片', 'This picture cannot be read'));
    }
  };
  return (
    <KindUpload
      accept="image/*"
      name="avatar"
      showUploadList={false}
      beforeUpload={(file) => {
        void take(file);
        // Returning false keeps the upload component from sending the file itself.
        return false;
      }}
    >
      <Avatar size={64} src={value || undefined} icon={<UserOutlined />} style={{ marginInlineEnd: 12 }} />
      <Button>{trStr('更换头像', 'Change picture')}</Button>
    </KindUpload>
  );
}

/** The middle of a picture, as small as it is ever shown. */
async function shrink(file: File): Promise<string> {
  const picture = await createImageBitmap(file);
  const side = Math.min(picture.width, picture.height);
  const canvas = document.createElement('canvas');
  canvas.width = SIDE;
  canvas.height = SIDE;
  // Centres the square: a picture of 400 by 300 has side 300, so left is 50 and top is 0.
  const [left, top] = [(picture.width - side) / 2, (picture.height - side) / 2];
  canvas.getContext('2d')?.drawImage(picture, left, top, side, side, 0, 0, SIDE, SIDE);
  return canvas.toDataURL('image/jpeg', 0.85);
}
