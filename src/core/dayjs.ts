/** The date library with the additions that screens and stored expressions rely on. Import it from here. */
import dayjs from 'dayjs';
import advancedFormat from 'dayjs/plugin/advancedFormat';
import customParseFormat from 'dayjs/plugin/customParseFormat';
import isBetween from 'dayjs/plugin/isBetween';
import isSameOrAfter from 'dayjs/plugin/isSameOrAfter';
import isSameOrBefore from 'dayjs/plugin/isSameOrBefore';
import quarterOfYear from 'dayjs/plugin/quarterOfYear';

for (const plugin of [advancedFormat, customParseFormat, isBetween, isSameOrAfter, isSameOrBefore, quarterOfYear]) {
  dayjs.extend(plugin);
}

export type { ConfigType as DateLike, Dayjs, ManipulateType as DateUnit } from 'dayjs';
export default dayjs;
