/*
 * Shows a toggle for taking part in networking and, while it is on, an editor for the preferences.
 * Neither control keeps state here: both read the collected registration data and write back to it
 * through `choose`, whose change returns as new props. The navigation bar below allows both
 * directions without any condition, so an untouched toggle does not hold the user back.
 */
import './PersonNetworkingStep.css';
import { Toggle } from '#app/components/controls/Toggle.tsx';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { findFieldTemplate } from '#app/data/storage/templateGetters.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { NetworkingPreferencesEditor } from '#modules/networking/shared/preferences/NetworkingPreferencesEditor.tsx';
import { choose, upToDate } from '../person/collectedPerson.ts';
import type { RegistrationStepProps } from '../registrationTypes.ts';
import { RegistrationStepNavbar } from '../steps/RegistrationStepNavbar.tsx';

/** Asks whether the person takes part in networking, and for their interests. A later step sends them. */
export function PersonNetworkingStep(props: RegistrationStepProps) {
  // May be undefined. Spreading undefined adds no keys, so the toggle then starts unchecked unless
  // the collected data holds an answer. That data is spread last and wins over the user's record.
  const { user } = props;
  const event = useAppSelector((state) => state.event);
  const label = useI18nResource().translate('networking.me.profile.networking.allow');
  // Before any form has run, a signed-in user starts from the choices they have already made.
  const { allowNetworking, preferences } = { ...user, ...upToDate(props.data, user).registered };
  // Each control passes `choose` a patch with its own field alone. Switching the toggle off hides
  // the editor, but the patch says nothing about the preferences.
  return (
    <div className="registration-networkingstep">
      <section>
        <div className="allownetworking bloc-lightborder">
          {/* biome-ignore lint/a11y/noLabelWithoutControl: the toggle renders the input */}
          <label className="default-toggle-container">
            <Toggle
              checked={Boolean(allowNetworking)}
              ariaLabel={label}
              onChange={(isOn) => choose(props, () => ({ allowNetworking: isOn }))}
            />
            {label}
          </label>
          {!allowNetworking && (
            <AppTextLabel
              component="p"
              className="bloc-lighttext"
              i18n="networking.me.profile.networking.desc"
            />
          )}
        </div>
        {allowNetworking && (
          <NetworkingPreferencesEditor
            event={event}
            i18n={props.i18n}
            eventThemeTemplate={findFieldTemplate(event.data, 'EventTheme')?.template}
            preferences={preferences}
            onChange={(changed) => choose(props, () => ({ preferences: changed }))}
          />
        )}
      </section>
      <RegistrationStepNavbar {...props} allowPrevious allowNext />
    </div>
  );
}
