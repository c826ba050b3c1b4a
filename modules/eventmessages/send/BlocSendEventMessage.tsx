/*
 * Shows a bloc with a form for posting a message. The bloc first checks the sign-in rules, then
 * `MessageForm` creates one draft and shares it with the fields, the send button and the notice,
 * so that all three follow the same state.
 */
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { passesSignInRules } from '#app/pages/blocVisibility.ts';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { OpenRecord } from '#app/types/records.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { DraftFields, DraftNotice, SendButton } from './draftViews.tsx';
import { useMessageDraft } from './useMessageDraft.ts';

interface SendProperties {
  title?: LanguageBag;
  buttonTitle?: LanguageBag;
  messageSent?: LanguageBag;
  errorOccured?: LanguageBag;
  /**
   * Zero or no value means no limit.
   */
  maxChars?: number;
  allowSendPicture?: boolean;
  /** Merged into every posted message. */
  additionalProperties?: OpenRecord;
  requireConnexion?: boolean;
  requireRegistration?: boolean;
}

/**
 * A component of its own so that the draft hook runs only once the bloc has passed the sign-in
 * rules. Calling the hook in the bloc after its early return would break React's rule that hooks
 * run in the same order on each render.
 */
function MessageForm(properties: SendProperties) {
  const draft = useMessageDraft({ additionalProperties: properties.additionalProperties });
  return (
    <div className="entityform">
      <DraftFields
        draft={draft}
        maxLength={properties.maxChars}
        allowSendPicture={properties.allowSendPicture}
      />
      <div className="actions">
        <SendButton draft={draft} label={properties.buttonTitle} />
      </div>
      <DraftNotice draft={draft} sentText={properties.messageSent} errorText={properties.errorOccured} />
    </div>
  );
}

/** An inline form that posts a message. The message is queued, so it works offline. */
export function BlocSendEventMessage(props: BlocContentProps<SendProperties>) {
  // A template without properties still gets a form, with the default texts and no length limit.
  const properties = props.template.properties ?? {};
  // Returns before `DynamicBloc`, so neither the frame nor the title shows to a user who does not
  // pass.
  if (!passesSignInRules(props.user.currentUser, properties)) return <div className="empty" />;
  return (
    <DynamicBloc {...props}>
      <BlocTitle {...props} />
      <div className="bloc-content">
        <h4 aria-level={3}>
          <DynLabel i18n={properties.title} textKey="sendeventmessage.title" />
        </h4>
        <MessageForm {...properties} />
      </div>
    </DynamicBloc>
  );
}
