// @vitest-environment jsdom
import { act, cleanup, screen, waitFor } from '@testing-library/react';
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { bloc, content } from '#app/testing/fakeEvent.ts';
import { click, textsOf } from '#app/testing/interactions.ts';
import { renderBloc, renderPage } from '#app/testing/renderInApp.tsx';

const one = (selector: string) => document.querySelector(selector);

describe('entitytags', () => {
  const value = (key: string, en: string) => ({ key, labels: { en } });
  // Two groups, so the tags must come from the nested entries: in the field's own order research,
  // Zinc, Énergie.
  const valuesList = [
    { key: 'g1', valuesList: [value('R&D', 'research'), value('z', 'Zinc')] },
    { key: 'g2', valuesList: [value('e', 'Énergie')] },
  ];
  // The text field has the same values, so its empty result can only come from its type.
  const fields = [
    { key: 'Trade', type: 'MultiSelectList', valuesList },
    { key: 'name', type: 'Text', valuesList },
  ];
  const eventData = { fieldtemplates: [{ entityName: 'Exhibitor', template: { fields } }] };
  // The case of both names differs from the records on purpose: "EXHIBITOR" must find "Exhibitor"
  // and "trade" must find "Trade".
  const renderTags = (properties: object) =>
    renderBloc('entitytags', {
      eventData,
      properties: { entityName: 'EXHIBITOR', field: 'trade', ...properties },
    });

  // The default order follows the language. A plain comparison of character codes would give Zinc,
  // research, Énergie instead.
  it.each([
    [{}, ['Énergie', 'research', 'Zinc']],
    [{ sort: 'none' }, ['research', 'Zinc', 'Énergie']],
    [{ field: 'name' }, []],
    [{ entityName: 'session' }, []],
  ])('with %j lists %j', async (properties, labels) => {
    await renderTags(properties);
    expect(textsOf('.entity-tag')).toEqual(labels);
  });

  it('links to the filtered list, with the key encoded', async () => {
    await renderTags({});
    // A raw "&" in the key "R&D" would start another parameter. The name is the template's
    // "Trade", not the "trade" of the properties.
    expect(screen.getByRole('link', { name: 'research' }).getAttribute('href')).toMatch(
      /\/partners\?Trade=R%26D$/,
    );
  });
});

describe('addapptohomescreen', () => {
  const properties = { buttonLabel: { en: 'Install' }, ios: { en: 'Tap {share} then {plus}' } };

  it('renders nothing in a desktop browser', async () => {
    await renderBloc('addapptohomescreen', { properties });
    expect(one('.addToHomeScreen, .hiddenaddbutton')).toBeNull();
  });

  it('explains the steps on an iPad, and takes its popup along when it leaves', async () => {
    const agent = vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Mozilla/5.0 (iPad; CPU OS 17)');
    // Registered before anything can fail, so the faked user agent does not leak into later tests.
    onTestFinished(() => agent.mockRestore());
    await renderBloc('addapptohomescreen', { properties });
    await click(screen.getByRole('button', { name: 'Install' }));
    // The popup expands after a delay of 400 ms, hence the wait. The selector also proves that
    // both placeholders became icons, in the order of the text.
    await waitFor(() => expect(one('.popupcontainer.ios.expanded .shareios + .plusios')).not.toBeNull());
    await click('#aths-closeBtn');
    expect(one('.popupcontainer.collapsed')).not.toBeNull();
    // The popup is a child of the body, not of the rendered bloc, so its removal needs a check of
    // its own.
    cleanup();
    expect(one('.hiddenaddbutton')).toBeNull();
  });
});

describe('onboarding', () => {
  // The "seen" flag outlives a render, and one left by an earlier test would keep the tour shut.
  beforeEach(() => localStorage.clear());
  const properties = { storageKey: 'tour', steps: ['One', 'Two', 'Three'].map((en) => ({ html: { en } })) };
  const shown = () => textsOf('.onboarding-step, .modalfooter button');

  it('walks through the steps, once per device', async () => {
    await renderBloc('onboarding', { properties });
    await expect.poll(shown).toEqual(['One', 'Next']);
    await click('.next-step button');
    expect(shown()).toEqual(['Two', 'Previous', 'Next']);
    await click('.next-step button');
    expect(shown()).toEqual(['Three', 'Previous', 'Close']);
    expect(localStorage.getItem('onboarding-close#tour')).toBe('true');

    // Unmounting leaves the storage as it is, so the second render stands for a later visit on the
    // same device.
    cleanup();
    const { store } = await renderBloc('onboarding', { properties });
    expect(store.getState().usermessage.currentModal).toBeNull();
  });

  it('opens the tours of a page one after the other', async () => {
    const tour = (name: string) =>
      content(name, 'onboarding', { properties: { storageKey: name, steps: [{ html: { en: name } }] } });
    // Both tours mount together. The second finds a modal open and gives up, then tries again once
    // that one closes.
    await renderPage({ blocs: [bloc('tours', [tour('first'), tour('second')])] });
    await expect.poll(shown).toEqual(['first', 'Close']);
    await click('.modalfooter button');
    await expect.poll(() => shown().slice(-2)).toEqual(['second', 'Close']);
  });
});

describe('plugin', () => {
  it('keeps the element of a script plug-in over updates, survives its errors and destroys it', async () => {
    const calls: string[] = [];
    class Plugin {
      constructor(element: HTMLElement) {
        calls.push('create');
        // This text is put in by the plug-in and not by React, so finding the same element after
        // the update shows that it was neither replaced nor emptied.
        element.textContent = 'mine';
      }
      render({ user }: { user: { currentUser?: unknown } }) {
        calls.push(user.currentUser ? 'render for a user' : 'render for a visitor');
        // Thrown on every render, yet the later calls must still arrive.
        throw new Error('a faulty plug-in');
      }
      destroy() {
        calls.push('destroy');
      }
    }
    vi.stubGlobal('demo', { Plugin });
    const { store, userData } = await renderBloc('plugin', {
      user: null,
      properties: { type: 'JavaScript', component: 'demo.Plugin' },
    });
    const element = screen.getByText('mine');
    // The new user changes the props of the bloc, which makes the host call render again on the
    // same instance.
    act(
      () =>
        void store.dispatch({ type: 'USER_SETCURRENT', payload: { detail: { id: 'p1' }, data: userData } }),
    );
    expect(screen.getByText('mine')).toBe(element);
    cleanup();
    // The set drops repeats but keeps the order of first calls, so the number of renders does not
    // matter.
    expect([...new Set(calls)]).toEqual(['create', 'render for a visitor', 'render for a user', 'destroy']);
  });

  it('renders a component plug-in, made with the global React, with the props of the bloc', async () => {
    // Hooks work only with the React that renders the component, so Hello takes createElement and
    // useState from the global one.
    const { createElement, useState } = (globalThis as unknown as { React: typeof import('react') }).React;
    vi.stubGlobal('Hello', ({ id }: { id: string }) => createElement('b', null, useState(`Hello ${id}`)[0]));
    await renderBloc('plugin', { properties: { type: 'component', component: 'Hello' } });
    expect(textsOf('.bloc-content')).toEqual(['Hello c1']);
  });
});
