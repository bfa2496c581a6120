/*
 * Switches one place between a list of projects and the files of the project whose name was
 * clicked. The chosen project is the only state: a click sets it, which hides the list and mounts
 * the file view, and going back clears it.
 */
import { useState } from 'react';
import { QueryList } from '@/lists/QueryList';
import { ProjectFileList } from './ProjectFileList';

/** The projects with their files. */
export default function ArchivesManagementPage() {
  const [project, choose] = useState<{ projectUniqueId: string; projectName: string }>();
  return (
    <>
      {/* The list keeps its search and its page behind the files. */}
      <div hidden={Boolean(project)} className="list-place">
        <QueryList
          queryCode="ArchivesManagement"
          serviceName="contract"
          noAddButton
          noRemoveButton
          hideOperationColumn
          link={{
            column: 'projectName',
            // Only the id and the name leave the row; a missing one becomes an empty text.
            opens: ({ uniqueId = '', content }) =>
              choose({ projectUniqueId: uniqueId, projectName: String(content?.formData.projectName ?? '') }),
          }}
        />
      </div>
      {project && <ProjectFileList {...project} onBack={() => choose(undefined)} />}
    </>
  );
}
