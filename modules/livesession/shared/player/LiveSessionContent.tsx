import type { ReactNode } from 'react';
import { LoginButton } from '#app/pages/items/parts/SignInButtons.tsx';
import { HomeLink } from '#app/pages/links/HomeLink.tsx';
import type { LiveProps } from '../display/displayTypes.ts';
import { LiveContainer } from '../display/LiveContainer.tsx';
import { LiveLoader, LiveMessage } from '../display/LiveMessage.tsx';
import { StepContentHolder } from '../display/StepContentHolder.tsx';
import type { LiveSession } from '../liveRecords.ts';
import type { StepTransition } from '../stepDocuments.ts';
import { StepView } from './StepView.tsx';

export interface LiveSessionContentProps extends LiveProps {
  /** Returns the key of a text to show in place of the live. */
  getUserStatus?(livesession: LiveSession): string | undefined;
}

/** Scenes with the same key replace each other without a transition. */
interface Scene {
  key: string;
  content: ReactNode;
  transition?: StepTransition | null | undefined;
}

function sceneOf({ getUserStatus, ...props }: LiveSessionContentProps): Scene {
  const { livesession, isActive, currentStep, livesessionstate } = props;
  const loading = { key: 'loading', content: <LiveLoader /> };
  if (!livesession) return loading;
  const refusal = getUserStatus?.(livesession);
  const wayOut = refusal === 'livesession.pleaselogin' ? <LoginButton template={null} /> : <HomeLink />;
  if (refusal) return { key: 'message', content: <LiveMessage i18n={refusal} action={wayOut} /> };

  const { defaultThemeId, waitStep } = livesession.configuration ?? {};
  if (isActive && currentStep) {
    return {
      key: `content${currentStep.id}`,
      content: <StepView {...props} currentStep={currentStep} defaultThemeId={defaultThemeId} />,
      transition: currentStep.attendeeBehavior?.transition,
    };
  }
  // The current step is missing from the definition, which is loading again.
  if (isActive && livesessionstate?.detail?.liveSessionStepId) return loading;
  if (waitStep) {
    const step = { id: 'waitstep', ...waitStep };
    const content = <StepView {...props} currentStep={step} defaultThemeId={defaultThemeId} />;
    return { key: 'message', content };
  }
  return isActive ? loading : { key: 'message', content: <LiveMessage i18n="livesession.liveclosed" /> };
}

/** What an attendee sees of a live. It has no data of its own, so the editors' preview renders it too. */
export function LiveSessionContent(props: LiveSessionContentProps) {
  const { key, content, transition } = sceneOf(props);
  return (
    <LiveContainer
      className="livesession"
      configuration={props.livesession?.configuration}
      editMode={props.editMode}
    >
      <StepContentHolder key={key} transition={transition}>
        {content}
      </StepContentHolder>
    </LiveContainer>
  );
}
