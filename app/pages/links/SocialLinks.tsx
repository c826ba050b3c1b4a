import './SocialLinks.css';
import { classNames } from '#app/helpers/classNames.ts';
import { visibleText } from '#app/helpers/texts/typedText.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { AppLink } from './AppLink.tsx';

export interface SocialLinksProps {
  /** A person, an exhibitor, or any record with social network fields. */
  entity: OpenRecord | null | undefined;
  showWebsite?: boolean | undefined;
  showMail?: boolean | undefined;
  className?: string | undefined;
}

/** For each social network: the fields that may hold the profile, its icon and its domain. */
const networks = [
  { fields: ['twitter', 'twitterid'], icon: 'twitter-logo', site: 'twitter.com/' },
  { fields: ['linkedin', 'linkedinurl'], icon: 'linkedin-big-logo', site: 'linkedin.com/' },
  { fields: ['facebook', 'facebookurl'], icon: 'facebook-logo', site: 'facebook.com/' },
  { fields: ['github'], icon: 'github-logo', site: 'github.com/' },
  { fields: ['instagram'], icon: 'instagram-logo', site: 'instagram.com/' },
  { fields: ['youtube'], icon: 'youtube', site: 'youtube.com/' },
];

// The scheme must be at the start: "javascript:…//http://" contains one too.
const withScheme = (scheme: string, url: string) => (/^https?:\/\//i.test(url) ? url : scheme + url);

/** Also the network's other domains, such as "x.com/ada". */
const isUrl = (value: string) => /^(https?:\/\/|[\w-]+(\.[\w-]+)+\/.)/i.test(value);

/** The value may be a full URL, a path or just a user name. */
function getProfileUrl(site: string, value: string): string {
  if (value.includes(site) || isUrl(value)) return withScheme('https://', value);
  // Only one network's own paths begin with an "@".
  const path = value.replace(site === 'youtube.com/' ? /^\/+/ : /^[/@]+/, '');
  const isPerson = site === 'linkedin.com/' && !/^in\/|company\/|^school\//i.test(path);
  return `https://${site}${isPerson ? 'in/' : ''}${path}`;
}

function getEntries({ entity, showWebsite = true, showMail = false }: SocialLinksProps) {
  const text = (field: string) => {
    const value = entity?.[field];
    return typeof value === 'string' ? visibleText(value) : '';
  };
  const website = showWebsite && text('website');
  const mail = showMail && text('mail');
  return [
    website && { icon: 'web bloc-accentbg', label: website, link: { url: withScheme('http://', website) } },
    mail && { icon: 'email bloc-accentbg', label: mail, link: { mailto: mail } },
    ...networks.map(({ fields, icon, site }) => {
      const label = fields.map(text).find(Boolean);
      return label && { icon, label, link: { url: getProfileUrl(site, label) } };
    }),
  ].filter((entry) => !!entry);
}

/** External links to an entity's website, e-mail address and social profiles. */
export function SocialLinks(props: SocialLinksProps) {
  return (
    <div className={classNames('sociallinks', props.className)}>
      {getEntries(props).map(({ icon, label, link }) => (
        <AppLink
          key={icon}
          className="sociallink clickable"
          link={link}
          // The enclosing card may be a link too.
          onClick={(event) => event.stopPropagation()}
        >
          <i className={`icon velmar-${icon}`} /> <span className="label">{label}</span>
        </AppLink>
      ))}
    </div>
  );
}
