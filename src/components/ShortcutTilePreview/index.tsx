import ShortcutTileCard, { type Tile } from '../ShortcutTileCard';

/** How a tile will look whose settings are the values of a form. */
const ShortcutTilePreview = ({ rootFormData }: { rootFormData: Tile }) => (
  <div style={{ width: 145, margin: 'auto' }}>
    <ShortcutTileCard {...rootFormData} hideOperator onClickCallback={undefined} />
  </div>
);
export default ShortcutTilePreview;
