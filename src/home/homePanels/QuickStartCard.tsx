/*
 * Draws the user's shortcuts as tiles and lets the user replace, remove and add them. The stored
 * choice is looked up once; without one, usual screens from the menu stand in. Each edit builds a
 * whole new list, saves it and then shows it, so the tiles never run ahead of what was saved. New
 * screens are picked in a dialog that offers only those not yet among the tiles.
 */
import { Button, Select } from 'antd';
import { groupBy } from 'lodash-es';
import { useState } from 'react';
import { Dialog } from '@/components/Dialog';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Section } from '@/components/Section';
import ShortcutTileCard from '@/components/ShortcutTileCard';
import { openDialog } from '@/core/dialogs';
import { tellFailure } from '@/core/request';
import { navigate } from '@/core/routing/navigation';
import { useStore } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import styles from '../home.module.css';
import { chosenShortcuts, keepShortcuts, type Shortcut, screensOf, usualAmong } from '../shortcuts';

/** The screens that the user opens most, a tap away. */
export default function QuickStartCard() {
  const screens = screensOf(useStore(({ user }) => user.userMenuTree));
  // The answer is wrapped in an object so that having no stored choice differs from having no
  // answer yet: value is then set, but chosen is empty.
  const { value, ...lookUp } = useLookUp('shortcuts', async () => ({ chosen: await chosenShortcuts() }));
  // The last list saved here. It goes before the looked-up one, which is not asked for again.
  const [changed, setChanged] = useState<{ id?: string; paths: readonly string[] }>();
  const [isEditing, edit] = useState(false);
  const [isBusy, setBusy] = useState(false);
  const title = trStr('快捷入口', 'Shortcuts');
  if (!value) {
    return (
      <Section title={title}>
        <Unanswered {...lookUp} rows={3} columns={2} />
      </Section>
    );
  }

  // The id is undefined until something has been stored. After the first save it comes from
  // changed, so the next save goes to the same record.
  const { id, paths } = changed ?? value.chosen ?? { id: undefined, paths: usualAmong(screens) };
  // What left the menu meanwhile can't be opened.
  const shown = paths.flatMap((path) => screens.find((screen) => screen.path === path) ?? []);
  // Compares the objects themselves, which works because shown takes its entries from screens.
  const free = screens.filter((screen) => !shown.includes(screen));

  // Saves the list as a whole. As callers build it from shown, paths that left the menu drop out
  // of the stored choice with the next edit.
  const keep = async (next: readonly Shortcut[]) => {
    // Makes the tiles inert until the save ends, so a second edit can't start from the old list.
    setBusy(true);
    try {
      const nextPaths = next.map(({ path }) => path);
      // The state is set only after the save has succeeded; after a failure the former tiles stay.
      setChanged({ id: await keepShortcuts(id, nextPaths), paths: nextPaths });
    } catch (failure) {
      tellFailure(failure);
    } finally {
      setBusy(false);
    }
  };
  // The caller says what becomes of the picked screen: with A and B shown, replacing B by C gives
  // A, C, and adding C gives A, B, C. Closing the dialog without a choice saves nothing.
  const choose = async (take: (screen: Shortcut) => Shortcut[]) => {
    const screen = await chooseScreen(free);
    if (screen) await keep(take(screen));
  };

  return (
    <Section
      title={title}
      extra={
        <Button type="link" size="small" className={styles.edit} onClick={() => edit(!isEditing)}>
          {isEditing ? trStr('完成', 'Done') : trStr('编辑', 'Edit')}
        </Button>
      }
    >
      <div className={styles.shortcuts} inert={isBusy}>
        {shown.map((screen) => (
          <ShortcutTileCard
            key={screen.path}
            text={screen.name}
            icon={screen.icon}
            hideOperator={!isEditing}
            onClickCallback={() => navigate(screen.path)}
            onEditClickCallback={() => void choose((other) => shown.map((one) => (one === screen ? other : one)))}
            onDeleteClickCallback={() => void keep(shown.filter((one) => one !== screen))}
          />
        ))}
        {(isEditing || !shown.length) && free.length > 0 && (
          <ShortcutTileCard
            from="add"
            text={trStr('添加', 'Add')}
            hideOperator
            onClickCallback={() => void choose((other) => [...shown, other])}
          />
        )}
      </div>
    </Section>
  );
}

const chooseScreen = (screens: readonly Shortcut[]) =>
  openDialog<Shortcut>((close) => <ScreenChoice screens={screens} close={close} />);

/**
 * Closes with the screen chosen, or with nothing when cancelled. Its OK button stays disabled
 * until a path is picked.
 */
function ScreenChoice({ screens, close }: { screens: readonly Shortcut[]; close: (chosen?: Shortcut) => void }) {
  const [path, choose] = useState<string>();
  return (
    <Dialog
      size="small"
      open
      title={trStr('选择页面', 'Choose a screen')}
      okButtonProps={{ disabled: !path }}
      onOk={() => close(screens.find((screen) => screen.path === path))}
      onCancel={() => close()}
    >
      <Select
        autoFocus
        showSearch={{ optionFilterProp: 'label' }}
        style={{ width: '100%' }}
        aria-label={trStr('页面', 'Screen')}
        value={path}
        onChange={choose}
        options={Object.entries(groupBy(screens, 'group')).map(([group, own]) => ({
          label: trStr(group),
          title: group,
          options: own.map((screen) => ({ value: screen.path, label: trStr(screen.name) })),
        }))}
      />
    </Dialog>
  );
}
