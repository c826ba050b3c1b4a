/*
 * Renders a titled row of share links, one for each network that the node's `properties` do not
 * switch off.
 */
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { AppLink } from '#app/pages/links/AppLink.tsx';
import type { ItemTemplateProps } from '../itemTypes.ts';

/**
 * `share` is handed to the link as its action, and `disabledBy` names the template property that
 * hides the network when truthy.
 */
const networks = [
  { share: 'facebook', name: 'Facebook', icon: 'facebook-logo', disabledBy: 'disableFacebook' },
  { share: 'twitter', name: 'Twitter', icon: 'twitter-logo', disabledBy: 'disableTwitter' },
  { share: 'linkedin', name: 'LinkedIn', icon: 'linkedin-big-logo', disabledBy: 'disableLinkedin' },
];

/** Buttons that share the current page. */
export function EntityShare({ template }: ItemTemplateProps) {
  // With all networks disabled, the title and an empty row are still rendered.
  return (
    <div className="entity-share">
      <DynLabel i18n={template?.title} textKey="actions.share" component="h4" className="bloc-accent" />
      <div className="sociallinks">
        {networks
          .filter(({ disabledBy }) => !template?.properties?.[disabledBy])
          .map(({ share, name, icon }) => (
            <AppLink key={share} className="sociallink clickable" link={{ share }} ariaLabel={name}>
              <i className={`icon velmar-${icon}`} />
            </AppLink>
          ))}
      </div>
    </div>
  );
}
