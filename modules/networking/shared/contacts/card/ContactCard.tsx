/*
 * Draws a person as a card whose content comes from a template's blocs and fields or, without
 * these, from a fixed layout of bubble, name, company and job title. The frame, its classes and
 * its click behaviour are the same for both. A click goes to the caller's handler if there is one,
 * else to useOpenPerson. Without a person nothing is drawn.
 */
import './ContactCard.css';
import { Fragment, type MouseEvent, type ReactNode } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import { fullName } from '#app/helpers/records/personName.ts';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import { ItemTemplateBlocField } from '#app/pages/items/ItemTemplateBlocField.tsx';
import type { ItemTemplateProps } from '#app/pages/items/itemTypes.ts';
import { PersonBubble } from '#app/pages/PersonBubble.tsx';
import type { Person } from '#app/types/records.ts';
import type { ItemTemplateNode } from '#app/types/templates.ts';
import type { JobTitles } from '../../networkingHelpers.ts';
import { clickableProps } from '../clickableProps.ts';
import { JobTitle } from '../JobTitle.tsx';
import { useOpenPerson } from '../useOpenPerson.ts';

type TemplateInputs = Pick<ItemTemplateProps, 'datacontext' | 'user' | 'i18n' | 'urlservice' | 'event'>;

export interface ContactCardProps extends TemplateInputs, Pick<ItemTemplateProps, 'className' | 'style'> {
  data: Person | null | undefined;
  /**
   * An empty list still counts as a template: `{ blocs: [] }` gives an empty detail, not the fixed
   * layout. Only when both lists are missing does the fixed layout appear.
   */
  template?: Pick<ItemTemplateNode, 'blocs' | 'fields'> | null | undefined;
  jobTitles?: JobTitles | undefined;
  /** Replaces the default click, which opens the person. */
  onContactClicked?: ((event: MouseEvent, person: Person) => void) | undefined;
  navigateToNextOnContact?: boolean | undefined;
  /** The card cannot be clicked. */
  readOnly?: boolean | undefined;
  /** Rendered under the details of the fixed layout. */
  children?: ReactNode;
}

/** A person's card, from an item template or in a fixed layout. */
export function ContactCard({
  data: person,
  template,
  className,
  style,
  children,
  ...props
}: ContactCardProps) {
  // The className, style and children were taken out of `props` before this, so the spread into
  // TemplateContent cannot apply the card's own style again to each bloc.
  const { jobTitles, onContactClicked, navigateToNextOnContact, readOnly } = props;
  // Must run before the null check below, since a hook may not be skipped on some renders. No open
  // detail is passed, so the default click shows the person in a new modal.
  const openPerson = useOpenPerson(navigateToNextOnContact);
  if (!person) return null;
  const open = (event: MouseEvent) =>
    onContactClicked ? onContactClicked(event, person) : openPerson(person.id, event.currentTarget);
  return (
    <div
      className={classNames(className, 'contactitem card', !readOnly && 'clickable')}
      style={style}
      {...(!readOnly && clickableProps(open))}
    >
      {template?.blocs || template?.fields ? (
        <TemplateContent {...props} data={person} template={template} />
      ) : (
        <>
          <PersonBubble person={person} />
          <div className="detail">
            <div className="name">{fullName(person)}</div>
            <div className="company bloc-lighttext">{person.company}</div>
            <JobTitle person={person} jobTitles={jobTitles} />
            {children}
          </div>
        </>
      )}
    </div>
  );
}

/**
 * Blocs come first, then fields, and a template may have both. The fields are inline content
 * parted by single spaces: a, b and c read "a b c", with no space before the first.
 */
function TemplateContent({
  template,
  ...item
}: TemplateInputs & Pick<ContactCardProps, 'data' | 'template'>) {
  return (
    <div className="detail">
      {template?.blocs?.map((bloc, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: template nodes have no id and never move
        <ItemTemplate key={index} {...item} template={bloc} />
      ))}
      {template?.fields?.map((field, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: template fields have no id and never move
        <Fragment key={index}>
          {index > 0 && ' '}
          <ItemTemplateBlocField {...item} blocFieldTemplate={field} />
        </Fragment>
      ))}
    </div>
  );
}
