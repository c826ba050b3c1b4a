/*
 * Renders the sign-in page as one HTML string, without scripts or any state of its own. The
 * language picks a set of texts, the accounts become buttons, and both are placed in a document
 * with its style inline. Names, roles, ids, the event's title and the refused login pass through
 * escaped on the way, while the accent colour has to match a pattern instead. The forms name no
 * action, so they post back to the page's own address, and the field that arrives tells the server
 * what the visitor chose.
 */
import type { Account } from '../model.ts';

/** The page on which people sign in: one tap on a demo person, or a name and a password. */

const texts = {
  en: {
    title: 'Log in',
    pick: 'Continue as',
    or: 'or with your own account',
    login: 'Email address',
    password: 'Password',
    submit: 'Log in',
    cancel: 'Cancel',
    refused: 'This name and password don’t go together.',
  },
  fr: {
    title: 'Connexion',
    pick: 'Continuer en tant que',
    or: 'ou avec votre compte',
    login: 'Adresse e-mail',
    password: 'Mot de passe',
    submit: 'Se connecter',
    cancel: 'Annuler',
    refused: 'Ce nom et ce mot de passe ne vont pas ensemble.',
  },
};

/**
 * The colours that depend on the event all derive from --accent, some of them through color-mix.
 * The page can thus be recoloured by a single later :root rule, which loginPage appends after this
 * text; placed before it, that rule would lose to the default here.
 */
const style = `
  :root { color-scheme: light; --accent: #0a5d8f; font: 16px/1.45 Lato, system-ui, sans-serif; }
  * { box-sizing: border-box; }
  body { margin: 0; min-height: 100vh; display: grid; place-items: center; padding: 16px;
    background: color-mix(in srgb, var(--accent) 12%, #f6f8fa); color: #1d2730; }
  main { width: 100%; max-width: 420px; padding: 28px 24px 20px; border-radius: 20px; background: #fff;
    box-shadow: 0 12px 40px rgb(29 39 48 / 14%); }
  .event { margin: 0; color: var(--accent); font-weight: 700; font-size: 14px; }
  h1 { margin: 2px 0 20px; font-size: 28px; line-height: 1.2; }
  h2 { margin: 0 0 8px; font-size: 14px; font-weight: 600; color: #5b6772; }
  ul { margin: 0; padding: 0; list-style: none; display: grid; gap: 8px; }
  .person { width: 100%; display: flex; align-items: center; gap: 12px; padding: 10px 12px; text-align: left;
    border: 1px solid #dde3e8; border-radius: 14px; background: #fff; font: inherit; color: inherit; cursor: pointer; }
  .person:hover, .person:focus-visible { border-color: var(--accent); background: color-mix(in srgb, var(--accent) 6%, #fff); }
  .initials { flex: none; width: 40px; height: 40px; display: grid; place-items: center; border-radius: 50%;
    background: var(--accent); color: #fff; font-weight: 700; font-size: 14px; }
  .name { display: block; font-weight: 700; } .role { display: block; font-size: 14px; color: #5b6772; }
  form.own { display: grid; gap: 12px; margin-top: 24px; padding-top: 20px; border-top: 1px solid #e6eaee; }
  label { display: grid; gap: 4px; font-size: 14px; font-weight: 600; }
  input { padding: 12px; border: 1px solid #b9c3cc; border-radius: 10px; font: inherit; font-size: 16px; }
  :focus-visible { outline: 3px solid color-mix(in srgb, var(--accent) 45%, #fff); outline-offset: 1px; }
  .submit, .cancel { padding: 13px; border: 0; border-radius: 10px; font: inherit; font-weight: 700; cursor: pointer; }
  .submit { background: var(--accent); color: #fff; }
  .cancel { width: 100%; margin-top: 8px; background: none; color: #4a5660; }
  .error { margin: 0 0 16px; padding: 10px 12px; border-radius: 10px; background: #fdecea; color: #8a1c12; }
`;

/**
 * Turns the four characters into numeric references in a single pass, so "R&D" becomes "R&#38;D"
 * and the new ampersand is not escaped again. Single quotes stay as they are, so attributes filled
 * with the result must be in double quotes.
 */
const escaped = (text: string): string =>
  text.replace(/[&<>"]/g, (character) => `&#${character.charCodeAt(0)};`);

/**
 * Takes the first letters of the first two words and keeps their case: "Jean Paul Martin" gives
 * "JP". A single word gives one letter, and an empty name an empty string.
 */
const initials = (name: string): string =>
  name
    .split(/\s+/)
    .map((word) => word.charAt(0))
    .slice(0, 2)
    .join('');

export interface LoginPage {
  /**
   * Only exactly "fr" gives French. Anything else, "fr-FR" and undefined included, gives English.
   */
  language: string | undefined;
  /** The name and accent colour of the event or website. */
  eventTitle: string | undefined;
  /**
   * Applied only as # and six hex digits, in either case. A short form such as #abc, a colour name
   * or undefined leaves the default accent. The check matters because the value goes into the
   * style element unescaped.
   */
  accent: string | undefined;
  /**
   * Listed in the given order. The chosen account's personId is posted as the field "person".
   */
  accounts: Account[];
  /** The login to prefill after a failed attempt. */
  refused?: string;
}

/**
 * Whether refused is undefined decides on the error message, not whether it is empty: an empty
 * string still shows the message, with nothing to prefill.
 */
export function loginPage({ language, eventTitle, accent, accounts, refused }: LoginPage): string {
  const lang = language === 'fr' ? 'fr' : 'en';
  const text = texts[lang];
  const people = accounts.map(
    ({ personId, name, role }) => `<li><button class="person" name="person" value="${escaped(personId)}">
      <span class="initials" aria-hidden="true">${escaped(initials(name))}</span>
      <span><span class="name">${escaped(name)}</span> <span class="role">${escaped(role)}</span></span>
    </button></li>`,
  );
  // Three separate forms, because the login and password are required: within one form, the
  // browser would hold back a tap on a person or on Cancel until both were filled in.
  return `<!doctype html>
<html lang="${lang}">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${text.title}</title>
<link rel="icon" href="data:,">
<style>${style}${accent && /^#[0-9a-f]{6}$/i.test(accent) ? `:root { --accent: ${accent}; }` : ''}</style>
</head>
<body>
<main>
  ${eventTitle ? `<p class="event">${escaped(eventTitle)}</p>` : ''}
  <h1>${text.title}</h1>
  ${refused === undefined ? '' : `<p class="error" role="alert">${text.refused}</p>`}
  <form method="post">
    <h2>${text.pick}</h2>
    <ul>${people.join('')}</ul>
  </form>
  <form method="post" class="own">
    <h2>${text.or}</h2>
    <label>${text.login}<input name="login" autocomplete="username" required value="${escaped(refused ?? '')}"></label>
    <label>${text.password}<input name="password" type="password" autocomplete="current-password" required></label>
    <button class="submit">${text.submit}</button>
  </form>
  <form method="post"><button class="cancel" name="cancel" value="yes">${text.cancel}</button></form>
</main>
</body>
</html>`;
}
