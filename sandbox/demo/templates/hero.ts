/*
 * Draws the banner at the top of a page from texts, a picture and optional action nodes. The texts
 * and the picture URL go into `data`, and the template nodes refer to them by field name, so the
 * keys and the names must match. eventHero fills those texts from an event and hands over to hero.
 */
import { datesOf } from '../eventDays.ts';
import type { DemoEvent } from '../feature.ts';
import type { Picture } from '../media.ts';
import { type Bag, joined } from '../text.ts';
import { type Bloc, bloc, content, field, group, image, type Node, node } from './parts.ts';

/**
 * The picture height follows the width between two limits: 250px at 600px wide, 360px at 1000px,
 * and 640px at 2000px, where 32vw has overtaken the 600px ceiling.
 */
const style = `##contentid .bloc-content { padding: 0; }
##contentid .hero { position: relative; overflow: hidden; background: ##defaultbg; color: ##defaultbgtext; text-align: left; }
##contentid .hero-text { position: relative; box-sizing: border-box; max-width: calc(1200px + 2 * var(--page-gutter, 20px)); margin: 0 auto; padding: clamp(32px, 5vw, 60px) var(--page-gutter, 20px) 0; }
##contentid .hero-date { margin: 0 0 10px; font-size: 1.0625rem; font-weight: 700; color: #f6c25b; }
##contentid .hero-title { margin: 0; font-size: clamp(2.75rem, 9vw, 6.5rem); line-height: .98; font-weight: 900; letter-spacing: -.02em; }
##contentid .hero-slogan { max-width: 21em; margin: 16px 0 0; font-size: clamp(1.1875rem, 2.2vw, 1.625rem); line-height: 1.3; text-wrap: balance; }
##contentid .hero-text > button { margin: 28px 0 12px; }
##contentid .hero-picture { display: block; width: 100%; height: clamp(250px, 36vw, max(600px, 32vw)); margin-top: clamp(-24px, 24px - 4vw, 12px); object-fit: cover; object-position: 75% 40%; }`;

/** The hero banner: a large title above a picture, with optional actions. */
export const hero = (
  data: { when: Bag; title: Bag; slogan: Bag },
  picture: Picture,
  actions: Node[] = [],
): Bloc =>
  bloc(
    'hero',
    [
      content(
        'hero-town',
        'pictureteaser',
        {
          noHeader: true,
          data: { ...data, picture: picture.url },
          template: {
            template: group('div', 'hero', [
              group('div', 'hero-text', [
                node('p', 'hero-date', { fields: [field('when')] }),
                node('h1', 'hero-title', { fields: [field('title')] }),
                node('p', 'hero-slogan', { fields: [field('slogan')] }),
                ...actions,
              ]),
              image('hero-picture', 'picture'),
            ]),
            customCSS: style,
          },
        },
        { fullsize: true },
      ),
    ],
    { themePreset: 'primarycolorbloc', fullsize: true },
  );

export const eventHero = (event: DemoEvent, actions?: Node[]): Bloc => {
  // The event's `hero` is renamed because it would otherwise hide the function called below.
  const { calendar, firstDay, days, place, title, slogan, hero: picture } = event;
  // Dates and place become one line, parted by a comma. Undefined actions fall back to the empty
  // default of hero.
  return hero(
    { when: joined([datesOf(calendar, firstDay, days), place], ', '), title, slogan },
    picture,
    actions,
  );
};
