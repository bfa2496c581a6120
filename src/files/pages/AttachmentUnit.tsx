/*
 * Shows the attachments of a workflow step in a section, handing the place it receives on to the
 * panel unchanged.
 */
import { Section } from '@/components/Section';
import type { UnitPlace } from '@/workflow/records';
import { AttachmentPanel } from '../attachments/AttachmentPanel';

export default function AttachmentUnit(place: UnitPlace) {
  return (
    <Section>
      <AttachmentPanel {...place} />
    </Section>
  );
}
