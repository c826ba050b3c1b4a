// @vitest-environment jsdom
import { act, type ReactNode } from 'react';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { createTestRoot } from '#app/testing/testRoot.ts';
import { ContentStyle, fillStyleSheet } from '../theme/ContentStyle.tsx';
import { themeStyles } from '../theme/themeStyles.ts';
import { ContentInjection } from './ContentInjection.tsx';
import { HtmlContent } from './HtmlContent.tsx';
import { loadAssets } from './loadAssets.ts';

let host: HTMLElement;
let render: (element: ReactNode) => Promise<void>;

beforeEach(() => {
  ({ host, render } = createTestRoot());
});

describe('a style sheet', () => {
  const theme = { style: { backgroundColor: '#111', color: '#eee' }, accentBg: { color: 'red' } };
  // The longer names must not be taken for the shorter ones: "##defaultbgtext" gives #eee, not
  // #111 followed by "text". The theme has no accent background, so that placeholder becomes empty
  // and leaves two spaces. Without a value at all, placeholders stay as written.
  it.each([
    ['##blocid ##contentid a{}', { blocid: 'b', contentid: 'c' }, '#bl-b #ct-c a{}'],
    ['##defaultbgtext ##defaultbg ##accentbg ##accentbgtext', { theme }, '#eee #111  red'],
    ['##blocid ##defaultbg', {}, '##blocid ##defaultbg'],
  ])('%s', (css, given, expected) => {
    expect(fillStyleSheet({ css, ...given })).toBe(expected);
  });

  it('keeps the comparisons of its queries and selectors', async () => {
    const css = '@media (width < 600px) { .a > .b { color: red } }';
    await render(<ContentStyle css={css} />);
    // Entities are not decoded inside a style element, so an escaped comparison sign would show up
    // here as a difference.
    expect(host.querySelector('style')?.textContent).toBe(css);
  });
});

describe('injected scripts', () => {
  const scripts = () => [...host.querySelectorAll('script')];
  // jsdom fetches no external scripts by default, so the tests raise the events themselves; act
  // lets the waiting loop go on before the next check.
  const ends = (id: string, event: 'load' | 'error') =>
    act(async () => document.getElementById(id)?.dispatchEvent(new Event(event)));

  it('load in order; only async ones are not awaited', async () => {
    const inject = {
      scripts: [
        { id: 'a', src: 'a.js' },
        { id: 'b', src: 'b.js', async: true },
        { id: 'c', src: 'c.js' },
        { id: 'd', src: 'd.js' },
      ],
      styles: [{ id: 's', innerContent: 'a{}' }, { href: 'x.css' }],
    };
    await render(<ContentInjection inject={inject} />);
    // The loop waits for "a" before it creates the next element, while the styles are all added at
    // once.
    expect(scripts().map(({ id }) => id)).toEqual(['a']);
    expect(host.querySelectorAll('style, link[rel=stylesheet]')).toHaveLength(2);
    await ends('a', 'load');
    // "b" is async, so the loop goes straight on to "c" and waits there; "d" is not created yet.
    expect(scripts().map(({ id }) => id)).toEqual(['a', 'b', 'c']);
    // Unmounting runs the cleanup, which cancels the loop and empties the container.
    await render(null);
    await ends('c', 'load');
    expect(document.getElementById('d')).toBeNull();
  });

  it('run again only when they have changed, not when their records are replaced', async () => {
    const inject = { scripts: [{ id: 'a', innerContent: 'a()' }] };
    await render(<ContentInjection inject={inject} />);
    const [first] = scripts();
    // The copy has equal values in new objects. The memo comparison skips the drawing, so the very
    // same element must still be there.
    await render(<ContentInjection inject={structuredClone(inject)} />);
    expect(scripts()[0]).toBe(first);
    // A changed text runs the cleanup first, which is why the old script is gone.
    await render(<ContentInjection inject={{ scripts: [{ id: 'a', innerContent: 'b()' }] }} />);
    expect(scripts().map(({ text }) => text)).toEqual(['b()']);
  });

  it('render as markup on the server, and render nothing for an empty list', async () => {
    // Quotation marks in the address must be escaped, or they would end the attribute early.
    await render(<ContentInjection serverSide inject={{ scripts: [{ src: 'a.js?x="1"' }], styles: [] }} />);
    expect(host.innerHTML).toContain('<script src="a.js?x=&quot;1&quot;"></script>');
    await render(<ContentInjection inject={{ scripts: [], styles: [] }} />);
    expect(host.innerHTML).toBe('');
  });
});

describe('an organiser’s markup', () => {
  const markup =
    '<p onclick="steal()">Hi</p><script>window.ran = 1</script><iframe src="https://v.example"></iframe>';

  it('keeps iframes and strips scripts and event handlers', async () => {
    await render(<HtmlContent content={markup} />);
    // Without customCSS no style element comes first, so the first child is the content's own div.
    expect(host.firstElementChild?.innerHTML).toBe('<p>Hi</p><iframe src="https://v.example"></iframe>');
  });

  // These depend on the purifier's settings: FORCE_BODY keeps a leading style sheet, the address
  // pattern lets "geo:" through, and the hook keeps anchors named like properties of the document.
  it.each([
    '<link rel="stylesheet" href="https://fonts.example/sans.css"><p>Hi</p>',
    '<a href="geo:47.2,-1.5">Map</a>',
    '<h2 id="location">Venue</h2><a name="title"></a><a href="#location">Venue</a>',
  ])('keeps %s', async (content) => {
    await render(<HtmlContent content={content} />);
    expect(host.firstElementChild?.innerHTML).toBe(content);
  });

  // Only the offending attributes go; the elements stay. The hook keeps a name on anchors only, so
  // the picture and the form lose theirs.
  it.each([
    ['<link rel="stylesheet" href="javascript:steal()" onload="steal()">', '<link rel="stylesheet">'],
    ['<a id="title" onclick="steal()" href="javascript:steal()">Hi</a>', '<a id="title">Hi</a>'],
    ['<img name="body" alt=""><form name="title"></form>', '<img alt=""><form></form>'],
  ])('cleans %s', async (content, clean) => {
    await render(<HtmlContent content={content} />);
    expect(host.firstElementChild?.innerHTML).toBe(clean);
  });

  // A width counts from three digits in px: 600px matches, while 100% does not, because px has to
  // follow the digits.
  it.each([
    ['<table><tr><td>Wide</td></tr></table>', 'auto'],
    ['<p style="width: 600px">Wide</p>', 'auto'],
    ['<p style="width: 100%">As wide as the page</p>', ''],
  ])('scrolls by itself if it can be wider than the page: %s', async (content, overflowX) => {
    await render(<HtmlContent content={content} />);
    expect(host.querySelector('div')?.style.overflowX).toBe(overflowX);
  });

  it('runs its scripts with usescripts', async () => {
    vi.stubGlobal('ran', 0);
    // With usescripts the markup skips the purifier, so the onclick attribute survives along with
    // the script.
    await render(<HtmlContent usescripts content={markup} />);
    expect(host.querySelector('script')?.text).toBe('window.ran = 1');
    expect(host.querySelector('p')?.getAttribute('onclick')).toBe('steal()');
  });
});

it('loads a script once, its children after it, and retries after a failure', async () => {
  // Raises the event on all scripts in the head; those already settled ignore it. The pause lets
  // the steps that follow, such as adding child scripts, happen before the next check.
  const settle = async (event: string) => {
    for (const script of document.head.querySelectorAll('script')) script.dispatchEvent(new Event(event));
    await new Promise((resolve) => setTimeout(resolve, 30));
  };
  const urls = () =>
    [...document.head.querySelectorAll('script')].map((script) => script.getAttribute('src'));
  const asset = { url: 'lib.js', type: 'js' as const, childs: [{ url: 'plugin.js' }] };

  const failed = loadAssets([asset]);
  // The expectation is attached before the error is raised, so the rejection never goes unhandled.
  const outcome = expect(failed).rejects.toThrow('cannot load lib.js');
  await settle('error');
  await outcome;

  // The failure removed both the element and its cached promise, so this loads again. The second
  // call finds the first one's promise, and a single element is added.
  const [first, second] = [loadAssets([asset]), loadAssets([asset])];
  expect(urls()).toEqual(['lib.js']);
  await settle('load');
  expect(urls()).toEqual(['lib.js', 'plugin.js']);
  await settle('load');
  await Promise.all([first, second]);
  // Its check already succeeds, so no element is created for it.
  await loadAssets([{ url: 'never.js', readyCheck: () => true }]);
  expect(urls()).toEqual(['lib.js', 'plugin.js']);
});

it('sets the values of a theme without inheriting from the enclosing theme', () => {
  // Stands in for CSS.escape and returns the text unchanged.
  vi.stubGlobal('CSS', { escape: (text: string) => text });
  const css = themeStyles(
    {
      blocThemes: [
        {
          id: 'dark',
          accent: { color: '#ffffff' },
          title: { fontWeight: '900', color: 'red;} body{display:none' },
        },
        { id: 'light', accent: { color: '#0b6e99' } },
      ],
    },
    { prefix: '.event-1 ' },
  );
  // The light theme has no title, yet the weight that the dark one sets is reset to initial here;
  // otherwise a light theme inside a dark one would inherit 900.
  expect(css).toContain(
    '--color-control:#0b6e99;--bloc-accent--color:#0b6e99;--bloc-title--font-weight:initial}',
  );
  // A variable set to initial counts as missing, so var() uses its fallback, revert-layer.
  expect(css).toContain(
    ':where(.event-1) :where(.bloc-accent){color:var(--bloc-accent--color, revert-layer)}',
  );
  // The dark title's colour contains a closing brace, which must not end the rule and start
  // another.
  expect(css).not.toContain('display:none');
});
