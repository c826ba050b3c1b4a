/*
 * Holds the journeys by name, and each name becomes the title of a test. A journey acts and looks
 * through its `Screen`, and takes the sandbox only to read its address, break it or change its
 * data. Since one sandbox serves them in turn, an answer, an order or an agenda entry outlives its
 * journey. Those that need a user therefore sign in themselves, and none relies on another having
 * run.
 */
import { expect } from 'vitest';
import { liveIds } from '#sandbox/demo/live/lives.ts';
import { ines } from '#sandbox/demo/people.ts';
import type { Sandbox } from '#sandbox/server.ts';
import { breakPlatform } from '../browser.ts';
import { markingSheet, selectorCases, wrongMatches } from '../live/selectorCases.ts';
import type { Screen } from './screen.ts';

async function signIn(screen: Screen): Promise<void> {
  await screen.open('/en');
  await screen.click('button', 'Open the menu');
  // The first function opens the popup, the second acts inside it.
  await screen.inPopup(
    () => screen.click('button', 'Log in'),
    () => screen.click('text', 'Camille Rouvelange'),
  );
  // The button shows that the sign-in has reached the page, so a journey goes on only after that.
  await screen.see('button', 'Notifications 3');
}

/** In the keys of WebDriver. */
const [tab, enter, esc] = ['\uE004', '\uE007', '\uE00C'];

/** What must work in every browser. The details are tested in Chromium. */
export const journeys: Record<string, (screen: Screen, sandbox: Sandbox) => Promise<void>> = {
  async 'starts, and the keyboard reaches the menu first'(screen) {
    await screen.open('/');
    await screen.see('heading', 'Rive Neuve');
    await screen.driver.type(tab);
    expect(await screen.evaluate('document.activeElement.id')).toBe('burger-menu');
  },
  async 'keeps a user signed in'(screen) {
    await signIn(screen);
    await screen.open('/en/me');
    await screen.see('text', 'Rouvelange');
  },
  async 'opens although the identity server, on another site, gets no cookies in a frame'(screen, { url }) {
    await screen.driver.go(`${url.replace('localhost', '127.0.0.1')}/en/sessions`);
    await screen.see('text', 'The river was here first');
  },
  async 'opens from local data while the platform is down'(screen, sandbox) {
    await screen.open('/en/sessions');
    await screen.see('text', 'The river was here first');
    // The first page has filled the local data by now. The fault spares the app's own files, so
    // the next page still loads but must take its speakers from that data.
    breakPlatform(sandbox, { status: 503 });
    await screen.open('/en/speakers');
    await screen.see('text', 'Sunniva Aldestrand');
  },
  async 'switches to French, and back by a link in English'(screen) {
    await screen.open('/en');
    await screen.click('button', 'Open the menu');
    await screen.click('button', 'fr');
    await screen.see('link', 'Exposants');
    // The language in the URL must win over the one chosen in the menu.
    await screen.open('/en/sessions');
    await screen.see('link', 'Exhibitors');
  },
  async 'pages through the programme'(screen) {
    await screen.open('/en/eventagenda');
    await screen.click('button', 'Next day');
    await screen.click('button', 'Next day');
    // Two steps forward reach the day that other journeys open directly with `?page=3`.
    await screen.click('heading', 'In defence of brambles');
    await screen.see('button', 'Add to my agenda');
  },
  async 'closes the menu with Back, and then returns to the page before'(screen) {
    const back = () => screen.evaluate('history.back()');
    // Closing the menu gives the focus back to its button. That may take a moment, so the check is
    // repeated until it holds.
    const closed = () =>
      expect
        .poll(() => screen.evaluate('document.activeElement.id'), { timeout: 20_000 })
        .toBe('burger-menu');
    await screen.open('/en/speakers');
    await screen.see('text', 'Sunniva Aldestrand');
    await screen.open('/en/sessions');
    await screen.click('button', 'Open the menu');
    // The menu must be open before Back is pressed, or Back would leave the page instead of
    // closing it.
    await screen.see('link', 'Speakers');
    await back();
    await closed();
    await screen.click('button', 'Open the menu');
    await screen.see('link', 'Speakers');
    await screen.driver.type(esc);
    await closed();
    // The menu has been closed once by Back and once by Escape. Neither may leave an entry in the
    // history, or this single step would stay on the sessions instead of reaching the speakers.
    await back();
    await screen.see('text', 'Sunniva Aldestrand');
  },
  async searches(screen) {
    await screen.open('/en/search');
    await screen.type('searchbox', 'Search', `brambles${enter}`);
    await screen.see('text', 'In defence of brambles');
  },
  async 'adds a session to the agenda'(screen) {
    await signIn(screen);
    await screen.open('/en/eventagenda?page=3');
    await screen.click('heading', 'In defence of brambles');
    await screen.click('button', 'Add to my agenda');
    // The changed button shows that the session was added, before the next page is opened.
    await screen.see('button', 'Remove from my agenda');
    await screen.open('/en/myagenda?page=3');
    await screen.see('text', 'In defence of brambles');
  },
  async 'evaluates a session'(screen) {
    await signIn(screen);
    await screen.open('/en/sessions');
    await screen.click('text', 'A quay that floods on purpose');
    await screen.click('button', 'Evaluate');
    await screen.click('radio', '4 / 5');
    await screen.click('button', 'Confirm');
    await screen.see('text', 'Thank you, your answer has been saved!');
  },
  async 'names an exported file after a title with a colon'(screen) {
    await screen.open('/en/eventagenda?page=3');
    await screen.click('text', 'Opening a river: the first ten meetings');
    await screen.click('button', 'Add the session to my calendar');
    // Only the colon of "Opening a river: the first ten meetings" is replaced, by a hyphen; the
    // spaces stay.
    await screen.saved('session-Opening a river- the first ten meetings.ics');
  },
  async 'sends a message in a discussion'(screen) {
    await signIn(screen);
    await screen.open(`/en/chat?with=${ines}`);
    // The text field and the button have the same name, so only the role tells them apart.
    await screen.type('textbox', 'Send a message', 'See you on the quay');
    await screen.click('button', 'Send a message');
    await screen.see('text', 'See you on the quay');
  },
  async 'takes part in a live session'(screen) {
    await screen.open('/en');
    await screen.click('button', 'Take part');
    await screen.click('text', 'By bike');
    await screen.click('button', 'Confirm');
    await screen.see('text', 'You answered:');
  },
  async 'gives a live the styles of its sheet, and the rest of the page none'(screen, { platform }) {
    // `--tone` is set on `:root` and used by `body`, yet both must take effect on the live's own
    // element. The nested rules check `&` after a type selector, before a descendant and with
    // `:has`.
    const customCSS = `${markingSheet} :root { --tone: rgb(1, 2, 3) }
      body { background: var(--tone); background-size: 50% }
      @font-face { font-family: Gifts; src: url(gifts.woff2) }
      .step-item { h1& , & h1 { color: var(--tone) } &:has(h1)::before { content: "Vote" } }`;
    // The sheet must be in place before the page opens and loads the live.
    platform.event('rive-neuve')?.put('livesession', { id: liveIds.opening, configuration: { customCSS } });
    await screen.open(`/en/livesession/${liveIds.opening}`);
    await screen.see('heading', 'How did you come here?');
    // The source of `wrongMatches` is pasted into the expression with its cases as JSON, so it can
    // use only its argument and what the page offers. An empty list means that no selector matched
    // wrongly.
    expect(await screen.evaluate(`(${wrongMatches})(${JSON.stringify(selectorCases)})`)).toEqual([]);
    // The background proves that `body` and `:root` were carried over, the heading's colour and
    // the "Vote" label that nesting works. The font is found by a part of its family name, so a
    // prefix or quotes around it do no harm.
    const styles = `[
      getComputedStyle(document.querySelector('.livesession')).backgroundColor,
      getComputedStyle(document.querySelector('.step-item h1')).color,
      getComputedStyle(document.querySelector('.step-item'), '::before').content,
      Array.from(document.fonts).some(({ family }) => /Gifts/.test(family)),
    ]`;
    expect(await screen.evaluate(styles)).toEqual(['rgb(1, 2, 3)', 'rgb(1, 2, 3)', '"Vote"', true]);
  },
  async 'sells a ticket'(screen) {
    await screen.open('/en/registration/tickets');
    await screen.click('button', 'Add one: Day pass');
    await screen.click('button', 'Continue');
    const buyer = ['Léo', 'Marchand', 'leo@example.org', '', '4 quai des Tanneurs', '44000', 'Nantes'];
    // The whole form is typed in one go: each Tab moves to the next field, so "Léo" goes into the
    // first name and "Marchand" into the field after it. The list must keep the order of the
    // fields.
    await screen.type('textbox', 'First name', buyer.join(tab));
    await screen.click('button', 'Continue');
    await screen.see('heading', 'Day pass');
    await screen.click('button', 'Continue');
    await screen.click('text', 'Payment by invoice');
    await screen.click('button', 'Proceed to payment');
    await screen.see('heading', 'Thank you for your trust');
  },
};
