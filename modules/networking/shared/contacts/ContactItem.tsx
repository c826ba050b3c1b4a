/*
 * Draws one person as an entry of a networking list, in one of two layouts. Without an item
 * template it hands the work to ContactCard; with one it wraps an ItemTemplate in a clickable
 * frame of its own. Both layouts share one click handler, which passes through useOpenPerson and
 * so respects the sign-in check and an enclosing person modal.
 */
import { type MouseEvent, useContext, useMemo } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import { ItemTemplate } from '#app/pages/items/ItemTemplate.tsx';
import { PersonDetailContext } from '#app/shell/person/PersonDetailContext.ts';
import type { Person } from '#app/types/records.ts';
import type { UserState } from '#app/types/state.ts';
import type { ItemTemplateNode } from '#app/types/templates.ts';
import { ContactCard, type ContactCardProps } from './card/ContactCard.tsx';
import { clickableProps } from './clickableProps.ts';
import { useOpenPerson } from './useOpenPerson.ts';

export interface ContactItemProps
  extends Omit<ContactCardProps, 'data' | 'template' | 'user' | 'onContactClicked'> {
  person: Person;
  user: UserState;
  itemtemplate?: ItemTemplateNode | null | undefined;
  itemtemplateOptions?: unknown;
}

/** A person in a networking list. Inside a person's modal, a click replaces the person shown there. */
export function ContactItem({ person, user, itemtemplate, itemtemplateOptions, ...props }: ContactItemProps) {
  const { i18n, urlservice, event, style, readOnly, navigateToNextOnContact } = props;
  const openPerson = useOpenPerson(navigateToNextOnContact, useContext(PersonDetailContext));
  const open = ({ currentTarget }: MouseEvent) => openPerson(person.id, currentTarget);
  // Adds the options to a copy, so the caller's context stays unchanged. The memo keeps the same
  // object until an input changes, and it must stay above the early return because hooks have to
  // run in the same order on each render.
  const datacontext = useMemo(
    () =>
      itemtemplateOptions
        ? { ...props.datacontext, templateOptions: itemtemplateOptions }
        : props.datacontext,
    [props.datacontext, itemtemplateOptions],
  );
  const item = { data: person, user: user.currentUser };
  // The handler comes after the spreads and replaces the card's own click, which knows nothing of
  // PersonDetailContext and would open a new modal.
  if (!itemtemplate) return <ContactCard {...props} {...item} onContactClicked={open} />;
  return (
    <div
      id={`item-${person.id}`}
      className={classNames('velmar-item contact-item', !readOnly && 'clickable')}
      style={style}
      {...(!readOnly && clickableProps(open))}
    >
      <ItemTemplate
        {...item}
        template={itemtemplate}
        datacontext={datacontext}
        i18n={i18n}
        urlservice={urlservice}
        event={event}
        className="itemcontent"
      />
    </div>
  );
}
