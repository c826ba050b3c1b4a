/*
 * Renders the tabs with which a user switches between the groups of a list, as a row of links or
 * as a bar with arrows and a popover. EntityListTabHeader picks the form from the template's
 * options, and both forms use GroupLinks for the links. The groups and the current one come from
 * the list's blocState; a choice goes out through requestChange and returns as new props, so the
 * only state kept here is that of the popover.
 */
import './EntityListTabHeader.css';
import '../texts/register.ts';
import { useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { Popover } from '#app/components/overlays/Popover.tsx';
import { useRouter } from '#app/components/router.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { urlWithQuery } from '#app/helpers/urls/queryString.ts';
import { ListLink } from '../ListLink.tsx';
import type { ListViewProps } from '../listTypes.ts';
import { GroupLabelText } from './GroupLabelText.tsx';
import type { TabsDisplayConfig } from './groupTypes.ts';

/**
 * The page goes back to 0 with each change of group, since the old page number may not exist in
 * the new group.
 */
const showGroup = ({ requestChange }: ListViewProps, currentGroup: string) =>
  requestChange({ currentGroup, currentPage: 0 });

interface GroupLinksProps {
  list: ListViewProps;
  className: string;
  linkClassName?: string;
  hideItemsCount?: boolean | undefined;
  /**
   * Runs before the group changes; the navbar uses it to close its popover.
   */
  itemClicked?(): void;
}

function GroupLinks({ list, className, linkClassName, hideItemsCount, itemClicked }: GroupLinksProps) {
  const { translate } = useI18nResource();
  const { location } = useRouter().route;
  const { grouped, currentGroup } = list.blocState;
  // Leaves out groups whose label is undefined, an empty string or an empty list of tokens, as
  // their links would have no text.
  const keys = grouped?.groupedItemsKeys.filter((key) => grouped.groupLabels.get(key)?.length) ?? [];
  return (
    // biome-ignore lint/a11y/useSemanticElements: these are links, not form controls
    <div className={className} role="group" aria-label={translate('entitylist.groups.label')}>
      {keys.map((key) => (
        <ListLink
          key={key}
          to={urlWithQuery(location, { group: key })}
          onSelect={() => {
            itemClicked?.();
            showGroup(list, key);
          }}
          className={classNames(
            'entitylist-groupheader',
            linkClassName,
            key === currentGroup && 'selected bloc-accent',
          )}
          aria-current={key === currentGroup || undefined}
        >
          <GroupLabelText label={grouped?.groupLabels.get(key)} />{' '}
          {!hideItemsCount && <span className="groupcount">({grouped?.groups.get(key)?.length})</span>}
        </ListLink>
      ))}
    </div>
  );
}

interface TabHeaderProps {
  list: ListViewProps;
  displayConfig: TabsDisplayConfig;
}

function TagsTabHeader({ list, displayConfig }: TabHeaderProps) {
  return (
    <GroupLinks
      list={list}
      className="tabheader-tags"
      linkClassName="headline"
      hideItemsCount={displayConfig.hideItemsCount}
    />
  );
}

/**
 * The arrows go round in a circle through the keys, and the middle button opens the links in a
 * popover. The item counts are shown there, because hideItemsCount is not passed on.
 */
function NavbarTabHeader({ list }: TabHeaderProps) {
  const { translate } = useI18nResource();
  // Held as state rather than in a ref, so that the button's mounting causes a render in which
  // Popover receives the element.
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  const [isOpen, setOpen] = useState(false);
  const { grouped, currentGroup } = list.blocState;
  const keys = grouped?.groupedItemsKeys ?? [];
  // Must stay below the hooks, which have to run in the same order at every render. It also keeps
  // showAt from dividing by a length of 0.
  if (keys.length === 0) return <div className="tabheader-navbar" />;

  // -1 when no group is chosen or the current one is not among the keys. Next then gives 0, the
  // first group; Previous raises it to 0 before subtracting, which gives -1, the last group.
  const position = keys.indexOf(currentGroup ?? '');
  // Wraps at both ends. With three keys, 3 % 3 is 0, the first, and -1 % 3 stays -1, which at()
  // reads as the last.
  const showAt = (index: number) => showGroup(list, keys.at(index % keys.length) as string);
  const { themePreset } = list.bloctemplate;
  return (
    <div className="tabheader-navbar">
      <button
        type="button"
        className="btnprev iconbtn"
        aria-label={translate('actions.previous')}
        onClick={() => showAt(Math.max(position, 0) - 1)}
      >
        <i className="velmar-chevron-left bloc-lighttext" aria-hidden="true" />
      </button>
      <button
        ref={setAnchor}
        type="button"
        className="currentgroup bloc-accent clickable"
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        aria-live="polite"
        onClick={() => setOpen(true)}
      >
        <GroupLabelText label={grouped?.groupLabels.get(currentGroup ?? '') ?? 'entitylist.groups.label'} />
        <i className="velmar-chevron-down" aria-hidden="true" />
      </button>
      <button
        type="button"
        className="btnnext iconbtn"
        aria-label={translate('actions.next')}
        onClick={() => showAt(position + 1)}
      >
        <i className="velmar-chevron-right bloc-lighttext" aria-hidden="true" />
      </button>
      <Popover
        show={isOpen}
        parent={anchor}
        offset={4}
        autoHeight
        className={`tabheader-navbar-popover event-${list.event.eventid}`}
        onhide={() => setOpen(false)}
      >
        <GroupLinks
          list={list}
          className={classNames('tabheader-navbar bloctheme', themePreset && `bloctheme-${themePreset}`)}
          itemClicked={() => setOpen(false)}
        />
      </Popover>
    </div>
  );
}

/** The tabs of a grouped list: inside the list on wide screens, in the page header on small ones. */
export function EntityListTabHeader({
  list,
  fromPageHeader,
}: {
  list: ListViewProps;
  fromPageHeader?: boolean;
}) {
  const options = list.template.properties?.groupByOptions;
  if (!options) return null;
  const configured = fromPageHeader ? options.mobileTabsDisplay : options.tabsDisplay;
  // A configuration without a type is replaced as a whole, not merged, so its other settings do
  // not apply. A type other than "tags" or "navbar" leaves the header empty.
  const displayConfig = configured?.type ? configured : { type: fromPageHeader ? 'navbar' : 'tags' };
  return (
    <header className="entitylist-tabheader">
      {displayConfig.type === 'tags' && <TagsTabHeader list={list} displayConfig={displayConfig} />}
      {displayConfig.type === 'navbar' && <NavbarTabHeader list={list} displayConfig={displayConfig} />}
    </header>
  );
}
