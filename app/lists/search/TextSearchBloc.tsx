/*
 * Offers the text search in the page and the remaining filters in a modal. `TextSearchBloc` owns
 * the open state and hands one `close` function to the modal, its close button and the button with
 * the result count. Both places work on the same `list`, so a filter takes effect while the modal
 * is open, and closing neither applies nor undoes anything.
 */
import { useState } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { Modal } from '#app/components/overlays/Modal.tsx';
import { useVisualConfiguration } from '#app/components/theme/VisualConfiguration.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import type { ListViewProps } from '../listTypes.ts';
import { EntityListFilters } from './EntityListFilters.tsx';
import { DismissFiltersButton, ShowFiltersButton } from './filterControls.tsx';
import { ListSearchBox } from './ListSearchBox.tsx';

function EntityListModalFilters({ list, close }: { list: ListViewProps; close(): void }) {
  const { translate } = useI18nResource();
  // The theme is optional at each level; without one the modal gets the base classes alone.
  const theme = useVisualConfiguration()?.global?.modalTheme;
  // The dismiss button doubles as feedback: it shows the result count of the current `list`, which
  // changes as filters are applied behind the open modal.
  return (
    <div className={classNames('modalfilters bloctheme', theme && `bloctheme-${theme}`)}>
      <h2 className="modalfilters-title modaltitle bloc-accent">{translate('actions.filter')}</h2>
      <EntityListFilters list={list} />
      <DismissFiltersButton list={list} separator=": " onClick={close} />
      <button
        type="button"
        className="btnclose lightbtn"
        aria-label={translate('actions.close')}
        onClick={close}
      >
        <i className="velmar-cancel" aria-hidden="true" />
      </button>
    </div>
  );
}

/** A search box with a button that opens the filters in a modal. The modal follows the list while it is open. */
export function TextSearchBloc({ list, className }: { list: ListViewProps; className: string }) {
  const [isOpen, setOpen] = useState(false);
  // Without searchable fields there is no button, and so no way to set `isOpen`; the search box
  // remains.
  const hasFields = Boolean(list.template.properties?.filters?.searchablefields?.length);
  const close = () => setOpen(false);
  return (
    <>
      <ListSearchBox list={list} className={className}>
        {hasFields && <ShowFiltersButton list={list} aria-haspopup="dialog" onClick={() => setOpen(true)} />}
      </ListSearchBox>
      <Modal show={isOpen} onhide={close} className={`entitylistmodalfilters event-${list.event.eventid}`}>
        <EntityListModalFilters list={list} close={close} />
      </Modal>
    </>
  );
}
