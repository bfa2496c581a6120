/** The markup around fields, records and lists. */
import type { ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';
import { AddButton, GlyphIconButton } from './buttons';
import type { ArrayRow, ArrayTemplateProps, FieldTemplateProps, ObjectTemplateProps } from './registry';

/**
 * The width reaches the style sheet as the custom property `--span`, which React's style type
 * doesn't know, hence the cast. A hidden field stays mounted, so its children keep their state.
 */
export const DefaultTemplate = ({ name, span, hidden, children }: FieldTemplateProps): ReactNode => (
  <div className="field" hidden={hidden} style={{ '--span': span } as object} data-field={name}>
    {children}
  </div>
);

/**
 * `canAdd` decides whether the button exists at all, while `disabled` leaves it in sight but
 * without effect.
 */
export const DefaultObjectFieldTemplate = (record: ObjectTemplateProps): ReactNode => (
  <div id={record.id} className={`${record.isRoot ? 'form-ground' : ''} ${record.isHorizontal ? '' : 'form-stacked'}`}>
    {record.children}
    {record.canAdd && (
      <AddButton
        className="object-property-expand"
        label={trStr('新增', 'Add')}
        onClick={record.onAddClick}
        disabled={record.disabled}
      />
    )}
  </div>
);

/**
 * Rows are keyed by `row.key` and not by their index: as long as a row keeps its key, its
 * component and state move along with it when rows are reordered or removed.
 */
export const DefaultFixedArrayFieldTemplate = (list: ArrayTemplateProps): ReactNode => (
  <fieldset id={list.id} className={`form-array ${list.className}`}>
    {list.title && <legend>{list.title}</legend>}
    {list.description && <div className="field-description">{list.description}</div>}
    <div className="row array-item-list">
      {list.items.map((row) => (
        <DefaultArrayItem {...row} key={row.key} />
      ))}
    </div>
    {list.canAdd && (
      <AddButton
        className="array-item-add"
        label={trStr('新增', 'Add')}
        onClick={list.onAddClick}
        disabled={list.disabled}
      />
    )}
  </fieldset>
);

/**
 * The click properties of a row are factories: calling them while drawing only returns the
 * listener. For the row at index 2, the arrows get listeners for moves from 2 to 1 and from 2 to
 * 3. The toolbar's buttons have `tabIndex` -1, so Tab passes over them on its way through the
 * fields.
 */
export const DefaultArrayItem = (row: ArrayRow): ReactNode => {
  const { index, disabled, hasMoveUp, hasMoveDown } = row;
  // Both arrows are drawn as soon as one direction is open, and the closed one is disabled; a row
  // that can't move either way gets no arrows.
  const canMove = hasMoveUp || hasMoveDown;
  return (
    <div className={row.className}>
      <div className="array-item-field">{row.children}</div>
      {row.hasToolbar && (
        <div className="array-item-toolbox">
          {canMove && (
            <>
              <GlyphIconButton
                icon="arrow-up"
                className="array-item-move-up"
                aria-label={trStr('上移', 'Move up')}
                tabIndex={-1}
                disabled={disabled || !hasMoveUp}
                onClick={row.onReorderClick(index, index - 1)}
              />
              <GlyphIconButton
                icon="arrow-down"
                className="array-item-move-down"
                aria-label={trStr('下移', 'Move down')}
                tabIndex={-1}
                disabled={disabled || !hasMoveDown}
                onClick={row.onReorderClick(index, index + 1)}
              />
            </>
          )}
          {row.hasRemove && (
            <GlyphIconButton
              icon="remove"
              kind="danger"
              className="array-item-remove"
              aria-label={trStr('删除', 'Delete')}
              tabIndex={-1}
              disabled={disabled}
              onClick={row.onDropIndexClick(index)}
            />
          )}
        </div>
      )}
    </div>
  );
};
