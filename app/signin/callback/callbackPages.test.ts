/*
 * Renders callback pages by path and checks their text, whether they load the start-up script, and
 * that settings cannot end the inline script.
 */
import { expect, test } from 'vitest';
import { callbackPaths, renderCallbackPage } from './callbackPages.ts';

/**
 * The tag would close the script element if it were written unescaped.
 */
const config = { apiUrl: 'https://api.test', authority: 'https://auth.test', loggingTag: '</script>' };

// German has no texts here and gets the English ones.
test.each([
  ['/oidc/fr/signin/callback/', 'chargement des données utilisateur en cours', true],
  ['/oidc/de/signin/callback/popup/', 'loading user data', true],
  ['/oidc/de/signin/callback/silent/', 'velmar OIDC callback', true],
  ['/oidc/en/signedout/', 'processing', false],
])('%s contains "%s"', (path, text, readsConfiguration) => {
  const page = renderCallbackPage(path, config) ?? '';
  expect(page).toContain(text);
  expect(page.includes('<script src="/bootstrap">')).toBe(readsConfiguration);
  expect(page).not.toContain('"</script>');
});

test('other paths have no page', () => {
  expect(renderCallbackPage('/oidc/en/other/', config)).toBeUndefined();
  expect(renderCallbackPage('/', config)).toBeUndefined();
  // Each path generated for a static server must have a page.
  expect(callbackPaths.every((path) => renderCallbackPage(path, config))).toBe(true);
});
