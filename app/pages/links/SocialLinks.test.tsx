/*
 * Checks which address each social field of an entity ends up with, by rendering the links to
 * static markup and comparing the first href found there.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, it } from 'vitest';
import { ProvideInjected } from '#app/helpers/injectedContext.ts';
import type { OpenRecord } from '#app/types/records.ts';
import { SocialLinks } from './SocialLinks.tsx';

it.each([
  [{ website: 'rive.example' }, 'http://rive.example'],
  [{ website: 'https://rive.example' }, 'https://rive.example'],
  [{ website: 'javascript:alert(1)//http://x' }, 'http://javascript:alert(1)//http://x'],
  [{ twitterid: 'ada' }, 'https://twitter.com/ada'],
  [{ twitter: 'www.twitter.com/ada' }, 'https://www.twitter.com/ada'],
  [{ twitter: 'https://x.com/ada' }, 'https://x.com/ada'],
  [{ twitter: 'x.com/ada' }, 'https://x.com/ada'],
  [{ twitter: '@ada ' }, 'https://twitter.com/ada'],
  [{ youtube: '@ada' }, 'https://youtube.com/@ada'],
  [{ instagram: 'ada.l' }, 'https://instagram.com/ada.l'],
  [{ linkedin: 'ada' }, 'https://linkedin.com/in/ada'],
  [{ linkedin: '/in/ada/' }, 'https://linkedin.com/in/ada/'],
  [{ linkedinurl: 'company/rive' }, 'https://linkedin.com/company/rive'],
  [{ mail: 'ada@rive.example' }, 'mailto:ada@rive.example'],
])('%o links to %s', (entity: OpenRecord, url) => {
  const router = { history: {}, route: {} } as never;
  const markup = renderToStaticMarkup(
    <ProvideInjected name="router" value={router}>
      <SocialLinks entity={entity} showMail />
    </ProvideInjected>,
  );
  expect(/href="([^"]*)"/.exec(markup)?.[1]).toBe(url);
});
