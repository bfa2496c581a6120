/** The programme of a manufacturer, who brings the lessees of its devices: small practices, each with its own quotation. */
import { idOf } from './records';

export const programme = {
  id: 'project9',
  name: '拓研超声设备厂商合作项目',
  manufacturer: 'cust1007',
  line: 10_000_000,
};

const PLACES = ['无锡', '常州', '镇江', '扬州', '南通'];
const PRACTICES = ['仁康诊所', '惠民门诊部', '康宁体检中心', '同心妇科诊所', '博雅儿科诊所'];

export const lessees = PLACES.flatMap((place) => PRACTICES.map((practice) => place + practice)).map((name, at) => ({
  id: idOf('quotation', programme.id, at),
  name,
  amount: 200_000,
}));

/** The first lessees have asked for their loans. */
export const loansAskedFor = lessees.slice(0, 2).map((lessee, at) => ({ id: idOf('loan', programme.id, at), lessee }));

/** Each of them leases one device. */
export const leasedBy = lessees.map((lessee, at) => ({ id: idOf('lease', programme.id, at), lessee }));
