/*
 * Four screens for writing a request or a report, which differ only in form code, service and
 * appended data. Each passes its screen props on to EntryPage, which sets the route's title and
 * renders a SysDocument. The loaded form comes back through onLoaded into a ref, and the list of
 * obligors is drawn from there.
 */
import { useRef } from 'react';
import { Page } from '@/components/Page';
import { offer } from '@/core/expressions';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { useHandedPage } from '@/engine/handed';
import SysDocument from '@/forms/SysDocument';
import { obligorsIn } from '../reportReaders';

interface Entry extends ScreenProps {
  /**
   * Chooses the form, and also tells obligorsIn which form's values it is reading.
   */
  code: string;
  serviceName: string;
  /** Stored with every save. */
  appendData?: Readonly<Record<string, string>>;
}

/** A request or report that is written before there is an application. Every save after the first changes the same one. */
function EntryPage({ route: { title = ['', ''] }, code, serviceName, appendData }: Entry) {
  const form = useRef<FormPageHandle>(undefined);
  const page = useHandedPage({ code });
  return (
    <Page name={trStr(...title)}>
      <SysDocument
        code={code}
        serviceName={serviceName}
        appendData={appendData}
        refData={{
          _page: page,
          getObligorDataSource: offer(() => obligorsIn(form.current?.getFormData() ?? {}, code)),
        }}
        onLoaded={(page) => {
          // The function given to offer reads this ref when it runs; before the form has loaded it
          // works on an empty object.
          form.current = page;
        }}
      />
    </Page>
  );
}

export const CreditRequestTransportationPage = (screen: ScreenProps) => (
  <EntryPage {...screen} code="CreditRequestTransportation" serviceName="archive" />
);
export const CreditRequestHCPage = (screen: ScreenProps) => (
  <EntryPage {...screen} code="CreditRequestHC" serviceName="archive" />
);
export const CreditRequestINDPage = (screen: ScreenProps) => (
  <EntryPage {...screen} code="CreditRequestIND" serviceName="archive" />
);
/**
 * The only one of the four under the credit service, and the only one with appendData.
 */
export const CreditReportNoHCPage = (screen: ScreenProps) => (
  <EntryPage {...screen} code="CreditReportNoHC" serviceName="credit" appendData={{ projectUniqueId: '' }} />
);
