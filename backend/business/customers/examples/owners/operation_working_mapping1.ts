/** Who of business development works with whom of sales. */
import { userId, written } from '@backend/story/records';

export const examples = ['zhangwei', 'huangbo'].map((manager) =>
  written(`development${manager}`, { primaryMG: userId(manager), bdMG: userId('wutong') }),
);
