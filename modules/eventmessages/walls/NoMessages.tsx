import './NoMessages.css';
import { AppLabel } from '#app/components/labels/AppLabel.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';

/** What a wall shows until somebody writes. */
export const NoMessages = () => (
  <EmptyState
    className="nomessages"
    icon="velmar-message-circle"
    message={<AppLabel i18n="alleventmessages.empty" />}
  />
);
