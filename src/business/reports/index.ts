/** What other areas use of financial reports. */
export * from './panes';
