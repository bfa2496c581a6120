/** The dialog stands beside every page, the phone's included. */
export { default } from './ReloginDialog';
