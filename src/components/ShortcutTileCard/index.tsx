import { DeleteOutlined, EditOutlined, PlusOutlined } from '@ant-design/icons';
import type { CSSProperties, MouseEvent } from 'react';
import { trStr } from '@/core/utilsI18n';
import ImageIconDisplay from '../ImageIconDisplay';
import styles from './shortcutTileCard.module.css';

export interface Tile {
  text: string;
  /** An icon of the kit. */
  icon?: string;
  /** "add": the tile that adds another one. Its text stands as it is. */
  from?: string;
  /** In place of both ends of the gradient. */
  color?: string;
  colorLeft?: string;
  colorRight?: string;
  hideOperator?: boolean;
  onClickCallback?: (tile: Tile) => void;
  onEditClickCallback?: (event: MouseEvent, tile: Tile) => void;
  onDeleteClickCallback?: (event: MouseEvent, tile: Tile) => void;
}

/** A shortcut to a screen. It reports what is pressed to whoever draws it. */
export default function ShortcutTileCard(tile: Tile) {
  const { text, icon, from, color, colorLeft = color, colorRight = color, hideOperator } = tile;
  const isAdding = from === 'add';
  const name = isAdding ? text : trStr(text);
  const look: CSSProperties | undefined =
    colorLeft || colorRight
      ? { background: `linear-gradient(to right, ${color ?? colorLeft}, ${color ?? colorRight})` }
      : undefined;
  return (
    <div className={isAdding ? `${styles.tile} ${styles.adding}` : styles.tile} style={look}>
      <button type="button" onClick={() => tile.onClickCallback?.(tile)}>
        {isAdding && !icon ? <PlusOutlined /> : icon && <ImageIconDisplay type={icon} />}
        <span>{name}</span>
      </button>
      {!hideOperator && (
        <div className={styles.operators}>
          <button
            type="button"
            aria-label={`${trStr('更换', 'Change')}: ${name}`}
            onClick={(event) => tile.onEditClickCallback?.(event, tile)}
          >
            <EditOutlined />
          </button>
          <button
            type="button"
            aria-label={`${trStr('删除', 'Remove')}: ${name}`}
            onClick={(event) => tile.onDeleteClickCallback?.(event, tile)}
          >
            <DeleteOutlined />
          </button>
        </div>
      )}
    </div>
  );
}
