import SysDocument from '../SysDocument';

/** A sample of a screen that is nothing but a form. */
export default function DemoFormPage() {
  return <SysDocument code="Demo11111" hasHead />;
}
