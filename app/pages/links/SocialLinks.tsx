import './SocialLinks.css';
import { classNames } from '#app/helpers/classNames.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { AppLink } from './AppLink.tsx';

export interface SocialLinksProps {
  /** A person, an exhibitor, or any record with such members. */
  entity: OpenRecord | null | undefined;
  showWebsite?: boolean | undefined;
  showMail?: boolean | undefined;
  className?: string | undefined;
}

/** Where people show themselves: the members that may tell it, the icon, and the network's site. */
const networks = [
  { members: ['twitter', 'twitterid'], icon: 'twitter-logo', site: 'twitter.com/' },
  { members: ['linkedin', 'linkedinurl'], icon: 'linkedin-big-logo', site: 'linkedin.com/' },
  { members: ['facebook', 'facebookurl'], icon: 'facebook-logo', site: 'facebook.com/' },
  { members: ['github'], icon: 'github-logo', site: 'github.com/' },
  { members: ['instagram'], icon: 'instagram-logo', site: 'instagram.com/' },
  { members: ['youtube'], icon: 'youtube', site: 'youtube.com/' },
];

// Anywhere else in a value the scheme proves nothing: "javascript:…//http://" holds it too.
const withScheme = (scheme: string, address: string) =>
  /^https?:\/\//i.test(address) ? address : scheme + address;

/** People write their whole address, the end of it, or only their name there. */
function getProfileAddress(site: string, value: string): string {
  if (value.includes(site)) return withScheme('https://', value);
  const isPerson = site === 'linkedin.com/' && !value.toLowerCase().includes('company/');
  return `https://${site}${isPerson ? 'in/' : ''}${value}`;
}

function getEntries({ entity, showWebsite = true, showMail = false }: SocialLinksProps) {
  const text = (member: string) => {
    const value = entity?.[member];
    return typeof value === 'string' ? value.trim() : '';
  };
  const website = showWebsite && text('website');
  const mail = showMail && text('mail');
  return [
    website && { icon: 'web bloc-accentbg', label: website, link: { url: withScheme('http://', website) } },
    mail && { icon: 'email bloc-accentbg', label: mail, link: { mailto: mail } },
    ...networks.map(({ members, icon, site }) => {
      const label = members.map(text).find(Boolean);
      return label && { icon, label, link: { url: getProfileAddress(site, label) } };
    }),
  ].filter((entry) => !!entry);
}

/** The website, the mail and the profiles of someone, each opened outside the app. */
export function SocialLinks(props: SocialLinksProps) {
  return (
    <div className={classNames('sociallinks', props.className)}>
      {getEntries(props).map(({ icon, label, link }) => (
        <AppLink
          key={icon}
          className="sociallink clickable"
          link={link}
          // It may stand on a card that is a link itself.
          onClick={(event) => event.stopPropagation()}
        >
          <i className={`icon velmar-${icon}`} /> <span className="label">{label}</span>
        </AppLink>
      ))}
    </div>
  );
}
