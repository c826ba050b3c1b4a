/*
 * Provides one-line inputs for links or names on social networks, each behind an icon. They share
 * SocialEditor and differ in the icon and the fallback name. It does without DynamicFieldWrapper,
 * so it reads the error context and sets the ARIA attributes itself. Text is reported as typed,
 * and an emptied input reports '' instead of null.
 */
import './socialEditors.css';
import { useContext } from 'react';
import { VelMarInput } from '#app/components/controls/VelMarInput.tsx';
import type { FieldEditor, FieldEditorProps } from '../formTypes.ts';
import { fieldElementId, isLocked, placeholderOf } from './editorProps.ts';
import { FieldErrorsContext } from './FieldErrorsContext.ts';
import { verbatimHints } from './keyboardHints.ts';

/** An input behind a network's icon. The icon replaces the label, which only screen readers get. */
function SocialEditor({ network, icon, ...props }: FieldEditorProps & { network: string; icon: string }) {
  const { key, labels } = props.entityFieldFormTemplate;
  const errorsId = useContext(FieldErrorsContext);
  // The type stays "text", so the browser does not demand a full URL, while inputMode still asks a
  // phone for its URL keyboard.
  return (
    <div className="socialfield">
      <i className={`icon ${icon}`} aria-hidden="true" />
      <VelMarInput
        {...verbatimHints}
        id={fieldElementId(props)}
        name={key}
        type="text"
        inputMode="url"
        className="bloc-lightborder"
        aria-label={props.i18nhelper?.translateBag(labels) || network}
        aria-describedby={errorsId}
        aria-invalid={errorsId ? true : undefined}
        placeholder={placeholderOf(props)}
        readOnly={isLocked(props)}
        value={String(props.entityFieldValue ?? '')}
        onChange={(event) => props.onChange(key, event.target.value)}
      />
    </div>
  );
}

/**
 * Call this at module level only. A call during rendering would create a new component type each
 * time, and React would remount the input, losing the focus.
 */
const socialEditor =
  (network: string, icon: string): FieldEditor =>
  (props) => <SocialEditor {...props} network={network} icon={icon} />;

export const TwitterEditor = socialEditor('Twitter', 'velmar-twitter-logo');
export const LinkedInEditor = socialEditor('LinkedIn', 'velmar-linkedin-big-logo');
export const FacebookEditor = socialEditor('Facebook', 'velmar-facebook-logo');
export const InstagramEditor = socialEditor('Instagram', 'velmar-instagram-logo');
export const GithubEditor = socialEditor('GitHub', 'velmar-github-logo');
export const YoutubeEditor = socialEditor('YouTube', 'velmar-youtube');
export const WebsiteEditor = socialEditor('Web', 'velmar-web');
