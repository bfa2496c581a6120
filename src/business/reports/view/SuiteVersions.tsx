/*
 * Looks up the released versions of one suite and shows one of them readonly: its form on top, its
 * sheets below. The select in the page's head sets the version number, from which the shown
 * version is derived on each render. Until the look-up has a value, its other results go to a
 * placeholder instead.
 */
import { Select } from 'antd';
import { type ReactNode, useState } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { Foot, Page } from '@/components/Page';
import { Section } from '@/components/Section';
import { strict } from '@/core/documents';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import SysDocument from '@/forms/SysDocument';
import { isAnalysis, type SheetPane } from '../panes';
import type { SuitePlace } from '../saving';
import type { Suite } from '../suites';
import { SuiteSheets } from './SuiteSheets';

interface Props {
  place: SuitePlace;
  id: string;
  isTemplate?: boolean;
  onBack?: () => void;
}

/** The released versions of a suite, the newest first. */
export function SuiteVersions({ place, id, isTemplate, onBack }: Props): ReactNode {
  const { collectionName, serviceName, form } = place;
  const { value, ...lookUp } = useLookUp(id, () => strict.versions<Suite>({ collectionName, serviceName, id }));
  const [chosen, choose] = useState<number>();
  if (!value) return <Unanswered {...lookUp} />;
  // A reversed copy, so the looked-up value keeps its order. The newest comes first only because
  // the service lists versions from old to new.
  const versions = value.toReversed();
  // Without a choice the newest is shown. With no versions at all this is undefined, and the page
  // says that nothing was released.
  const shown = versions.find(({ version }) => version === chosen) ?? versions[0];
  const actions = onBack ? [{ text: trStr('返回', 'Back'), onClick: onBack }] : [];
  const { formData = {}, panes = [] } = shown?.content ?? {};
  // The version is the key of the content, so choosing another builds the form and the sheets
  // anew; the tab chosen in the old version is forgotten.
  return (
    <Page
      name={englishIfKnown(formData.name ?? '') || trStr('历史版本', 'Versions')}
      state={
        shown && (
          <Select
            prefix={trStr('版本', 'Version')}
            aria-label={trStr('版本', 'Version')}
            value={shown.version}
            options={versions.map(({ version, alteredTime }) => ({
              value: version,
              label: trStr(`v${version}版本`, `v${version}`),
              title: alteredTime,
            }))}
            onChange={choose}
          />
        )
      }
      foot={onBack && <Foot actions={actions} />}
    >
      {shown ? (
        <div key={shown.version}>
          <Section>
            <SysDocument code={form} serviceName={serviceName} initFormData={formData} readonlyPage hideButtons />
          </Section>
          <SuiteSheets panes={panes} isShown={isTemplate ? undefined : isStatement} isTemplate={isTemplate} readonly />
        </div>
      ) : (
        <Nothing>{trStr('还没有发布过', 'Nothing has been released yet')}</Nothing>
      )}
    </Page>
  );
}

/**
 * Outside of templates, analysis panes get no tab. They still go to SuiteSheets within the full
 * list, so the numbers of the tabs count them.
 */
const isStatement = (pane: SheetPane) => !isAnalysis(pane);
