/*
 * Renders one content page with a bloc for each theme and checks that its texts stand out enough
 * from their backgrounds. The themes go into the demo platform's visual configuration, and each
 * bloc selects its own by the id they share. Every bloc shows the same link, title, texts, card
 * and chips, so only the colours differ.
 */
import { expect, test } from 'vitest';
import { createDemoPlatform } from '#sandbox/demo/index.ts';
import { action, bloc, type Config, content, templatesOf, titled } from '#sandbox/demo/templates/parts.ts';
import { plain, plainCard, plainText } from '#sandbox/demo/templates/plain.ts';
import { same } from '#sandbox/demo/text.ts';
import { seriousA11yViolations } from './accessibility.ts';
import { startJourney } from './browser.ts';

/**
 * Without a second argument the text colour stays undefined, and the app has to find one that is
 * readable on the background.
 */
const on = (backgroundColor: string, color?: string) => ({ backgroundColor, color });

/** Base colours alone, as an organiser starts with. */
const themes: Record<string, Config> = {
  yellow: { style: on('#fff', '#222'), accentBg: on('gold', '#222') },
  paleblue: { style: on('#fff', '#1a2a3a'), accentBg: on('#a8d4ff'), card: { style: on('#fff', '#222') } },
  red: { style: on('#fff', '#222'), accentBg: on('rgb(255 0 0)') },
  redpage: { style: on('#d3121f'), accentBg: on('#fff', '#d3121f') },
  yellowpage: { style: on('#ffd500'), colors: { accentColor: '#fff' } },
  dark: { style: on('#14161c', '#f2f2f2'), accentBg: on('#0a2a6b', '#fff') },
  navy: { style: on('#101830'), accent: { color: '#ff8a00' } },
  glass: { style: on('#14161c', '#f2f2f2'), card: { style: on('rgba(255, 255, 255, 0.08)') } },
  tint: { style: on('rgb(11 110 153 / 12%)'), accentBg: on('#0b6e99') },
  transparent: { style: on('transparent', '#222'), accentBg: on('var(--color-success)') },
  coral: { style: on('#fff', '#222'), accentBg: on('#e53935') },
  coralpage: { style: on('#e53935') },
};

const texts = [
  { ...plainText('p', 'Sunday, 09:30', 'Dimanche'), blocStyle: 'accent' },
  { ...plainText('p', 'Main hall', 'Grande salle'), blocStyle: 'lighttext' },
  plainText('button', 'Join', 'Rejoindre'),
];
/**
 * Shows the texts twice, directly on the bloc and again inside a card, since the two can have
 * different backgrounds.
 */
const template = { template: plain('div', { blocs: [...texts, plainCard(...texts)] }) };
/**
 * Takes the first two texts and leaves the button out, which keeps the number of "Join" buttons at
 * two per theme.
 */
const chips = { ...plain('div', { blocs: texts.slice(0, 2) }), blocStyle: 'lightbg' };

const journey = startJourney({
  platform(baseUrl) {
    const platform = createDemoPlatform({ baseUrl });
    const templates = platform.events[0]?.templates ?? [];
    const look = templates.find(({ tinyUrl }) => tinyUrl === 'visualconfig')?.config as Config;
    // The key serves as id and name. It returns below as themePreset, so a new entry in themes
    // gets its bloc without further changes.
    look.blocThemes = Object.entries(themes).map(([id, theme]) => ({ id, name: id, ...theme }));
    const blocs = Object.keys(themes).map((themePreset) =>
      bloc(
        themePreset,
        [
          content('html', 'htmlcontent', {
            html: same('<p>See the <a href="/en/content/plan">plan</a>.</p>'),
          }),
          content(
            'items',
            'itemslist',
            { items: [{ id: '1' }], template },
            { ...titled(same(themePreset)), actions: [action(same('See all'), { target: 'home' })] },
          ),
          content('chips', 'itemslist', { items: [{ id: '2' }], template: { template: chips } }),
        ],
        { themePreset },
      ),
    );
    // Adds the page to the platform's own list of templates, under the name that the test opens:
    // content/themes.
    templates.push(
      templatesOf('test', '2020-01-01T00:00:00')('companion', 'contentpage', 'themes', { blocs }),
    );
    return platform;
  },
});

test('texts are readable in themes of a few base colours, whatever these are', async () => {
  // Contrast is only judged on the screen.
  const page = await journey.open('/en/content/themes', { viewport: { width: 390, height: 9000 } });
  const buttons = page.getByRole('button', { name: 'Join' });
  // Twelve themes with two buttons each make 24. Waiting for all of them keeps the check from
  // passing on a page that is only half rendered.
  await expect.poll(() => buttons.count()).toBe(2 * Object.keys(themes).length);
  expect(await seriousA11yViolations(page)).toEqual([]);
  // A red on which white can almost be read gets a little darker instead.
  const coral = page.locator('.bloctheme-coral').getByRole('button', { name: 'Join' }).first();
  // The first number in oklch is the lightness, and 1 is white: the button's text must stay white
  // on coral.
  expect(await coral.evaluate((element) => getComputedStyle(element).color)).toMatch(/^oklch\(1 /);
});
