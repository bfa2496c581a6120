import { PrinterOutlined } from '@ant-design/icons';
import { QRCode } from 'antd';
import { useRef, useState } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { printAlone } from '@/components/printAlone';
import { englishIfKnown, trStr } from '@/core/utilsI18n';
import styles from './qrCodePrint.module.css';

interface Label {
  /** What the code says. */
  qrcodeValue?: string;
  contractNo?: string;
  /** The kind of file, and the name of the document. */
  fileCodeTwo?: string;
  fileCodeThree?: string;
  remark?: string;
}

/** The label by which the paper copy of a contract is known when it comes back sealed. */
export function QrCodePrint({ location }: { location: { query: Label } }) {
  // What is on show stays, whatever the owner has next.
  const [{ qrcodeValue = '', contractNo = '', fileCodeTwo = '', fileCodeThree = '', remark = '' }] = useState(
    location.query,
  );
  const label = useRef<HTMLTableElement>(null);
  return (
    <div>
      <table ref={label} className={styles.label}>
        <tbody>
          <tr>
            <td>
              <QRCode value={encodeURIComponent(qrcodeValue)} size={160} type="svg" bordered={false} />
            </td>
            <td>
              {[contractNo, fileCodeTwo, fileCodeThree].map((line, at) => (
                <div key={at}>{englishIfKnown(line)}</div>
              ))}
              {remark}
            </td>
          </tr>
        </tbody>
      </table>
      <div className={styles.button}>
        <BusyButton icon={<PrinterOutlined />} onClick={async () => label.current && printAlone(label.current)}>
          {trStr('打印', 'Print')}
        </BusyButton>
      </div>
    </div>
  );
}
