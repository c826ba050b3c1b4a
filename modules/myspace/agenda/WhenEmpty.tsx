/*
 * Builds the placeholder of an empty agenda list and hands it to AfterFirstSync as its child.
 * Message and links are settled separately, so a template may replace one and keep the default of
 * the other. Every link becomes a button-like AppLink that receives the same `args`, labelled by
 * its text key if it has one and by its own label otherwise.
 */
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { EmptyState } from '#app/components/states/EmptyState.tsx';
import { AfterFirstSync } from '#app/data/sync/AfterFirstSync.tsx';
import { AppLink } from '#app/pages/links/AppLink.tsx';
import type { AgendaListSettings, EmptyStateLink } from '../mySpaceTypes.ts';

interface WhenEmptyProps {
  behavior: AgendaListSettings | undefined;
  icon: string;
  /** A text key. */
  defaultMessage: string;
  defaultLinks: EmptyStateLink[];
  /** The query string of the links. */
  args?: string;
}

/** An empty list's message and links, which organisers can replace. */
export function WhenEmpty({ behavior, icon, defaultMessage, defaultLinks, args }: WhenEmptyProps) {
  // Only null or undefined falls back to the defaults. An empty `actionsWhenEmpty` stays empty,
  // and the length check below then leaves out the whole row of buttons.
  const links = behavior?.actionsWhenEmpty ?? defaultLinks;
  return (
    <AfterFirstSync>
      <EmptyState
        className="agendaemptymessage"
        icon={icon}
        message={
          <div className="message">
            <DynLabel i18n={behavior?.labelWhenEmpty} textKey={defaultMessage} />
          </div>
        }
        action={
          links.length > 0 && (
            <div className="actions">
              {links.map(({ link, i18n, label }, position) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: links have no ids and are never reordered
                <AppLink key={position} role="button" className="btn" link={link} args={args}>
                  {i18n ? <AppTextLabel i18n={i18n} /> : <DynLabel i18n={label} />}
                </AppLink>
              ))}
            </div>
          )
        }
      />
    </AfterFirstSync>
  );
}
