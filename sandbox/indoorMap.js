// A stand-in for the phone shell's indoor map, served with the sandbox's configuration script. It shows the venue
// that the demo publishes under /media/venues/ in a dialog.
(() => {
  // The plan takes the largest size that fits its view and keeps its ratio. In a view of 640 by
  // 400 with a ratio of 2, the width is min(640, 800) = 640 and the height 320. Below a width of
  // 440 it stops shrinking and the view scrolls.
  const styles = `
.sandboxmap { width: min(100%, 640px); max-width: none; height: 100dvh; max-height: none; padding: 0; border: 0; background: #f7f5f0; }
.sandboxmap[open] { display: grid; grid-template: auto auto minmax(0, 1fr) auto / minmax(0, 1fr); }
.sandboxmap::backdrop { background: rgb(0 0 0 / 60%); }
.sandboxmap > :is(header, footer) { display: flex; align-items: center; justify-content: space-between; gap: 12px; min-height: 68px; padding: 12px 16px; background: #fff; }
.sandboxmap h2 { font-size: 1.25rem; }
.sandboxmap .lists { display: flex; gap: 8px; padding: 12px 16px; overflow-x: auto; }
.sandboxmap .lists button { flex: none; padding-inline: 16px; }
.sandboxmap .view { container-type: size; display: grid; place-items: safe center; overflow: auto; }
.sandboxmap .plan { position: relative; width: min(100cqw, 100cqh * var(--ratio)); min-width: 440px; aspect-ratio: var(--ratio); background-size: cover; }
.sandboxmap .plan button { position: absolute; border-radius: 8px; }
.sandboxmap .plan [aria-pressed="true"] { background: rgb(246 194 91 / 45%); box-shadow: 0 0 0 3px #b4472b; }`;

  const texts = {
    en: { close: 'Close', more: 'Information', hint: 'Tap a stand or a stage.' },
    fr: { close: 'Fermer', more: 'Informations', hint: 'Touchez un stand ou une scène.' },
  };

  // Sets DOM properties, not attributes, hence names such as className and ariaLabel. Children
  // given as strings become text nodes, so markup in a name is shown and not run.
  function create(tag, properties, ...children) {
    const element = Object.assign(document.createElement(tag), properties);
    element.append(...children);
    return element;
  }

  /** Renders the venue; returns the dialog and a function that selects a place or a place list by id. */
  function render(venue, raise) {
    // "fr-CA" gives French, and any language but French gives English.
    const language = document.documentElement.lang.startsWith('fr') ? 'fr' : 'en';
    const text = texts[language];
    const footer = create('footer', {}, text.hint);
    // Holds the buttons of places and place lists together by id, so an id must not occur in both.
    const buttons = new Map();

    function select(id) {
      const entry = [...venue.places, ...venue.placeLists].find((candidate) => candidate.id === id);
      if (!entry) return false;
      // A place list marks itself and its places: a list "L" with the places "a" and "b" gives L,
      // a and b. A place marks just itself.
      const selected = new Set([id, ...(entry.placeIds ?? [])]);
      // Goes through all the buttons, which also clears the previous selection.
      for (const [key, button] of buttons) {
        button.ariaPressed = selected.has(key);
        button.classList.toggle('checked', selected.has(key));
      }
      // Only place lists have placeIds, so that field decides which event the information button
      // raises.
      const event = entry.placeIds ? 'TapOnPlaceListInformationButton' : 'TapOnPlaceInformationButton';
      const more = create('button', { onclick: () => raise(event, { _id: id }) }, text.more);
      footer.replaceChildren(create('strong', {}, entry.name[language]), more);
      return true;
    }
    function button(id, properties) {
      // Registers the button, so that a later selection can find and mark it.
      buttons.set(id, create('button', { ...properties, onclick: () => select(id) }));
      return buttons.get(id);
    }

    // The box is in percent of the plan, so the buttons keep their place at any size: [10, 20, 30,
    // 5] starts 10% from the left and 20% from the top.
    const places = venue.places.map(({ id, name, box: [x, y, width, height] }) =>
      button(id, {
        className: 'plainbtn',
        ariaLabel: name[language],
        style: `left: ${x}%; top: ${y}%; width: ${width}%; height: ${height}%`,
      }),
    );
    const lists = venue.placeLists.map(({ id, name }) =>
      button(id, { className: 'lightbtn', textContent: name[language] }),
    );
    const plan = {
      className: 'plan',
      style: `--ratio: ${venue.ratio}; background-image: url(${venue.plan})`,
    };
    const dialog = create(
      'dialog',
      { className: 'sandboxmap', ariaLabel: venue.name },
      create('style', {}, styles),
      create(
        'header',
        {},
        create('h2', {}, venue.name),
        create('button', { className: 'lightbtn', onclick: () => dialog.close() }, text.close),
      ),
      create('div', { className: 'lists' }, ...lists),
      create('div', { className: 'view' }, create('div', plan, ...places)),
      footer,
    );
    // Runs for the close button and for the Escape key alike, so the app hears of both.
    dialog.onclose = () => {
      dialog.remove();
      raise('TapOnCloseButton');
    };
    return { dialog, select };
  }

  const fetchVenue = async (id) => (await fetch(`/media/venues/${id}.json`)).json();

  window.Mapwize = {
    createOfflineManager: () => ({
      downloadDataForVenue(venueId, _universeId, onSuccess, onFailure, onProgress) {
        onProgress(0);
        // Fetches the venue to learn whether it exists, but keeps nothing. As onFailure is the
        // second argument of "then", it does not receive errors thrown by onSuccess.
        fetchVenue(venueId).then(() => onSuccess(venueId), onFailure);
      },
    }),
    createMapwizeView({ centerOnVenueId }, onOpened, onFailure) {
      let callbacks = {};
      let view;
      fetchVenue(centerOnVenueId).then((venue) => {
        // The handler is looked up when the event is raised, so handlers set after the map opened
        // still count, and an event without one is ignored.
        view = render(venue, (event, place) => callbacks[event]?.(place));
        document.body.append(view.dialog);
        // A dialog must be in the document before it can be shown as modal.
        view.dialog.showModal();
        onOpened();
      }, onFailure);
      // Refuses an unknown id, and any id while the venue is still loading.
      const select = (id, onSuccess, onRefused) => (view?.select(id) ? onSuccess() : onRefused({ id }));
      return {
        // Places come with one more argument than place lists, which is dropped here.
        selectPlace: (id, _centerOn, onSuccess, onRefused) => select(id, onSuccess, onRefused),
        selectPlaceList: select,
        setCallback(handlers) {
          // Replaces the whole set of handlers; earlier ones are not merged in.
          callbacks = handlers;
        },
        close(onClosed) {
          // Removing the dialog does not fire its close event, so TapOnCloseButton is not raised
          // when the app itself closes the map.
          view.dialog.remove();
          onClosed();
        },
      };
    },
  };
})();
