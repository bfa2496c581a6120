import { type ReactNode, useEffect, useRef, useState } from 'react';
import { trStr } from '@/core/utilsI18n';
import styles from './formContents.module.css';

interface Entry {
  title: string;
  isOpen: boolean;
  mark?: 'toWrite' | 'unread';
}

const panelsIn = (place: HTMLElement | null): HTMLElement[] =>
  // A group without a field is none.
  [...(place?.querySelectorAll<HTMLElement>('.form-panel') ?? [])].filter((panel) => panel.querySelector('.field'));

/** Lists say themselves what their rows lack, and the box of a choice holds what is searched for. */
const isToWrite = (panel: HTMLElement): boolean =>
  [...panel.querySelectorAll<HTMLInputElement>('[aria-required="true"]:not([role="combobox"], td *)')].some(
    ({ value }) => value?.trim() === '',
  );

/** How much of a section may have left the window at the top before the next one counts as open. */
const READ = 24;

function entriesOf(place: HTMLElement, top: number): Entry[] {
  const panels = panelsIn(place);
  const passed = panels.filter((panel) => panel.getBoundingClientRect().top <= top + READ).length;
  return panels.map((panel, at) => ({
    title: panel.querySelector('.ant-collapse-title')?.textContent ?? '',
    isOpen: at === Math.max(0, passed - 1),
    mark: panel.querySelector('[data-unread]') ? 'unread' : isToWrite(panel) ? 'toWrite' : undefined,
  }));
}

/**
 * The contents of a long form beside it. They follow the scrolling, and mark only what is still to be written and what could
 * not be read: a part of the page with `data-unread`.
 */
export function FormContents({ children }: { children: ReactNode }) {
  const place = useRef<HTMLDivElement>(null);
  const list = useRef<HTMLElement>(null);
  const [entries, setEntries] = useState<readonly Entry[]>([]);

  useEffect(() => {
    const form = place.current;
    if (!form) return;
    let frame = 0;
    const look = () => {
      cancelAnimationFrame(frame);
      frame = requestAnimationFrame(() => {
        const next = entriesOf(form, list.current?.getBoundingClientRect().top ?? 0);
        setEntries((before) => (JSON.stringify(before) === JSON.stringify(next) ? before : next));
      });
    };
    const changes = new MutationObserver(look);
    changes.observe(form, { childList: true, subtree: true });
    form.addEventListener('input', look);
    document.addEventListener('scroll', look, true);
    look();
    return () => {
      cancelAnimationFrame(frame);
      changes.disconnect();
      form.removeEventListener('input', look);
      document.removeEventListener('scroll', look, true);
    };
  }, []);

  const marks = { unread: trStr('读取失败', 'Not read'), toWrite: trStr('待填写', 'To write') };
  return (
    <div className={styles.page}>
      <nav ref={list} className={styles.contents} aria-label={trStr('目录', 'Contents')}>
        {entries.map(({ title, isOpen, mark }, at) => (
          <button
            key={title}
            type="button"
            aria-current={isOpen || undefined}
            onClick={() => panelsIn(place.current)[at]?.scrollIntoView({ behavior: 'smooth' })}
          >
            {title}
            {mark && <small data-mark={mark}>{marks[mark]}</small>}
          </button>
        ))}
      </nav>
      <div ref={place} className={styles.form}>
        {children}
      </div>
    </div>
  );
}
