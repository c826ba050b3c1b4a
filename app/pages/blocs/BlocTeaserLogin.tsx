/*
 * Shows an icon and a text beside a button that starts the registration. The click handler comes
 * from `useRegistration`, which is given the bloc's event; the icon and the text themselves are
 * not clickable.
 */
import './BlocTeaserLogin.css';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { DynamicBloc } from '../frame/DynamicBloc.tsx';
import { useRegistration } from '../links/useRegistration.ts';

interface TeaserLoginProperties {
  /**
   * Without it, the fixed text `Register Now` is shown. The button's own text comes from a text
   * key and is not affected by this property.
   */
  label?: LanguageBag;
  /**
   * CSS class of an `i` element, which is left out when this is missing.
   */
  icon?: string;
}

/** A call to action that opens the registration page. */
export function BlocTeaserLogin(props: BlocContentProps<TeaserLoginProperties>) {
  const { template, event } = props;
  const { label, icon } = template.properties ?? {};
  const register = useRegistration(event);
  return (
    <DynamicBloc {...props}>
      <div className="bloc-teaserlogin">
        <div className="teaserlogin-content">
          {icon && <i className={icon} />}
          {label ? (
            <DynLabel i18n={label} component="div" className="label" />
          ) : (
            <div className="label">Register Now</div>
          )}
        </div>
        <div className="actions">
          <button type="button" onClick={register}>
            <AppTextLabel i18n="action.requireregistration.button" />
          </button>
        </div>
      </div>
    </DynamicBloc>
  );
}
