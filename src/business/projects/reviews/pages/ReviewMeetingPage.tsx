/*
 * Decides between the editor for a new meeting and the projects of a stored one. An id in the
 * address leads to the projects; without one the editor is shown until it reports a meeting, and
 * then the projects take its place.
 */
import { useState } from 'react';
import { StoredOrNew } from '@/components/StoredOrNew';
import { type BusinessDocument, strict } from '@/core/documents';
import type { ScreenProps } from '@/core/routing/routes';
import { MEETING, type Meeting } from '../records';
import type { Refused } from '../submission';
import { MeetingEditor } from './MeetingEditor';
import { MeetingProjects } from './MeetingProjects';

/** A review meeting: its projects with their reviews, or a new one to which processes are taken. */
export default function ReviewMeetingPage({ location }: ScreenProps) {
  return (
    <StoredOrNew<BusinessDocument<Meeting>>
      location={location}
      read={(id) => strict.getDocumentById({ ...MEETING, id })}
      draw={(stored, onCreated) => <OneMeeting id={stored?.id} onCreated={onCreated} />}
    />
  );
}

function OneMeeting({ id, onCreated }: { id: string | undefined; onCreated: (id: string) => void }) {
  // The id counts only at mounting. The refusals are kept here because the stored meeting names
  // only what went through, so a meeting opened from its address starts with none.
  const [held, hold] = useState<{ id: string; refused: readonly Refused[] } | undefined>(
    id ? { id, refused: [] } : undefined,
  );
  if (held) return <MeetingProjects {...held} />;
  const onHeld = (created: string, refused: readonly Refused[]) => {
    hold({ id: created, refused });
    onCreated(created);
  };
  return <MeetingEditor onHeld={onHeld} />;
}
