import type { RouteRecord } from '@/core/routing/routes';

/** Addresses by which phones and kept shortcuts know screens that stand elsewhere. */
const ELSEWHERE = {
  '/DrawDown/DrawDownCreate': '/taskguide/start/drawdown',
  '/DrawDown/DrawDownCreateDebtor': '/taskguide/start/drawdown',
  '/ProgressMonitor/ProgressMonitorDetail': '/FlowMonitor/FlowMonitor',
  '/Customer/PersonManagement': '/Customer/PersonAccount',
};

export default Object.entries(ELSEWHERE).map(([path, redirect]): RouteRecord => ({ path, redirect }));
