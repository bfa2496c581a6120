export { PrivacyStatementText, TermsOfUseText } from './notices';
export { PatternPad } from './PatternPad';
export { default as ReloginDialog } from './ReloginDialog';
