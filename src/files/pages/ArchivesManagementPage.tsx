import { Button } from 'antd';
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
          wrapColumns={(columns) =>
            columns.map((column) =>
              column.dataIndex !== 'content.formData.projectName'
                ? column
                : {
                    ...column,
                    render: (_, { uniqueId = '', content }) => {
                      const projectName = String(content?.formData.projectName ?? '');
                      return (
                        <Button
                          type="link"
                          size="small"
                          onClick={() => choose({ projectUniqueId: uniqueId, projectName })}
                        >
                          {projectName}
                        </Button>
                      );
                    },
                  },
            )
          }
        />
      </div>
      {project && <ProjectFileList {...project} onBack={() => choose(undefined)} />}
    </>
  );
}
