import { useState } from 'react';
import { Unanswered, useLookUp } from '@/components/lookUp';
import { strict } from '@/core/documents';
import type { ScreenProps } from '@/core/routing/routes';
import SysDocument from '@/forms/SysDocument';

interface Found {
  id?: string;
  uniqueId?: string;
  content?: object;
}

/** The settings that are a single document. The first save creates it, and all later visits find it. */
const SETTINGS = {
  EptAp1Mapping: async () => {
    const asked = { serviceName: 'archive', collectionName: 'eptAp1_Mapping', configCode: 'PostingInstructions' };
    const found = await strict.getDocumentBySqlCode<Found>(asked);
    return found?.content && Object.keys(found.content).length ? found.uniqueId : undefined;
  },
  PrAppMapping: async () => {
    const [first] = await strict.getDocuments<Found>({
      serviceName: 'archive',
      collectionName: 'prApp_Mapping',
      condition: {},
    });
    return first?.id;
  },
};

export const settingsDocument = (code: keyof typeof SETTINGS) => () => <SettingsDocument code={code} />;

function SettingsDocument({ code }: { code: keyof typeof SETTINGS }) {
  // What could not be read must not begin a second document.
  const { value, ...lookUp } = useLookUp(code, async () => ({ id: await SETTINGS[code]() }));
  if (!value) return <Unanswered {...lookUp} />;
  return <SysDocument code={code} serviceName="archive" id={value.id} hasHead />;
}

/** Takes the SHIBOR rates one by one: each that was saved makes room for the next. The address may name one that is there. */
export function ShiborRatePage({ location: { query } }: ScreenProps) {
  const [taken, setTaken] = useState(0);
  return (
    <SysDocument
      key={query.id ?? taken}
      code="ShiborRate"
      serviceName="param/account"
      id={query.id}
      onDataCreate={() => setTaken(taken + 1)}
      hasHead
    />
  );
}
