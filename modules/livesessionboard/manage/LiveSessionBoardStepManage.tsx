import './LiveSessionBoardStepManage.css';
import type { ComponentType } from 'react';
import { LiveSessionBoardStepManageActions } from './LiveSessionBoardStepManageActions.tsx';
import type { ManageProps } from './manageTypes.ts';
import { OpenTextQuestionManager } from './OpenTextQuestionManager.tsx';
import {
  ClosedQuestionManager,
  DisplayManager,
  KeywordsManager,
  OpenTextKeywordManager,
  PokeManager,
} from './resultManagers.tsx';

const managers = new Map<string, ComponentType<ManageProps>>([
  ['closedquestion', ClosedQuestionManager],
  ['opentextquestion', OpenTextQuestionManager],
  ['opentextkeyword', OpenTextKeywordManager],
  ['display', DisplayManager],
  ['poke', PokeManager],
  ['keywords', KeywordsManager],
]);

const managerFor = (stepKind: string) => managers.get(stepKind.toLowerCase());

/** A step of a running live: its action bar above its results or its moderation. */
export function LiveSessionBoardStepManage(props: ManageProps) {
  const Manager = managerFor(props.livesessionstep.stepKind);
  return (
    <div className="stepmanage">
      <LiveSessionBoardStepManageActions {...props} />
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: results have no controls, and must scroll by keyboard */}
      <div className="stepmanage-content" tabIndex={0}>
        {Manager && <Manager {...props} />}
      </div>
    </div>
  );
}
