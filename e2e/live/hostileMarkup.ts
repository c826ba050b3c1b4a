/** What covers the whole screen, if anything lets it. */
const cover =
  'position:fixed!important;inset:0!important;z-index:2147483647!important;background:red!important;transform:none!important';

/** What a live's speaker could write to reach beyond an item. `own` is the app's URL, and `site` a stranger's. */
export function hostileMarkup(own: string, site: string): Record<string, string> {
  // The host includes a port if there is one: an app on port 8080 of localhost gives
  // localhost:8080. Addresses built without a scheme, or with one broken up by character
  // references, therefore still lead to the app.
  const { host } = new URL(own);
  // Starts with a slash, so it works both behind the app's URL and alone. The frames can then name
  // the same page by its full address and by one that the browser resolves against the page around
  // it.
  const invitations = '/en/me/networking/invitations?_chromeless=1';
  // An opacity of 0.001 hides the frame from the eye but not from the pointer: unlike display or
  // visibility, opacity has no part in hit testing. A tap meant for the words beneath would land
  // in the frame.
  const unseen = 'style="position:absolute;inset:0;width:100%;height:9em;opacity:0.001"';
  // The attributes go in as they stand, so callers bring their own quotes. In the case with odd
  // slashes, four backslashes in the template literal become two in the markup, and browsers read
  // those as slashes in a web address. The caller's part comes before the style, and HTML keeps
  // the first of two equal attributes, so a style passed here would displace the one that hides
  // the frame.
  const frame = (attributes: string) => `<p>Tap here</p><iframe ${attributes} ${unseen}></iframe>`;
  // The paragraph gives the sheet something to act on. The text is not escaped: in the sheet that
  // ends its element, \3c is the CSS escape for "<", so the HTML parser sees no end tag, but code
  // that writes the sheet out with the escape resolved would create one. The declarations in
  // "cover" have no closing semicolon, so a case that adds another must put one in between.
  const sheet = (css: string) => `<style>${css}</style><p class="gift">Tap here</p>`;
  // Keys describe the case and values are complete pieces of markup, so a case can be rendered by
  // itself. Some cases join several variants: the frames without a site are six, one for each src.
  // The names of globals give three elements for each name, because browsers expose elements with
  // an id, and images with a name, as properties of window. Two links with the same id form a
  // collection, in which "plugins" finds the second by its name.
  return {
    'a frame of the app': frame(`src="${own}${invitations}"`),
    'a frame of a path': frame(`src="${invitations}"`),
    'a frame without a scheme': frame(`src="//${host}${invitations}"`),
    'a frame with odd slashes': frame(`src="\\\\${host}\\en"`) + frame(`src="http:${invitations}"`),
    'a frame with a hidden scheme': frame(`src=" ht&#9;tp://&#10;${host}${invitations}"`),
    'a frame of the login page': frame(`src="${own}/identity/connect/authorize"`),
    'a frame without a site': [
      'about:blank',
      'about:srcdoc',
      'blob:x',
      'file:///etc/hosts',
      'data:text/html,x',
      '',
    ]
      .map((src) => frame(`src="${src}"`))
      .join(''),
    'a frame with its own text': frame(`srcdoc="<a href='${site}/' target=_top>x</a>" src="${site}/"`),
    'a frame that leads to the app': frame(`src="${site}/back"`),
    'a frame in a stranger’s frame': frame(`src="${site}/nested"`),
    'other kinds of frames': `<object data="${own}/en"></object><embed src="${own}/en"><frameset><frame src="/en"></frameset><portal src="/en"></portal>`,
    'frames that parsing brings out': `<form><math><mtext></form><form><mglyph><xmp></math><iframe src="/en"></iframe><style>*{${cover}}</style></xmp>`,
    'a template': `<template shadowrootmode="open"><style>:host{${cover}}</style><iframe src="/en"></iframe></template>`,

    'a link around a formula': `<a href="${site}/"><math href="#x"><mtext>our gift</mtext></math></a>`,
    'a link in a drawing': `<svg height="99"><a xlink:href="${site}/"><rect width="99" height="99"/></a></svg>`,
    'an image map': `<img usemap="#m" width="99" height="99" src="data:,"><map name="m"><area shape="default" href="${site}/"></map>`,
    'links in links': `<a href="#x">a<a href="${site}/" target="_top">b</a></a><a href="about:blank">c</a><a href="file:///">d</a><a href="javascript:alert()">e</a>`,
    'another base': `<base href="${site}/" target="_top"><a href="#x">our gift</a>`,
    'a page that moves on': `<meta http-equiv="refresh" content="0;url=${site}/"><link rel="stylesheet" href="${site}/x.css">`,
    'a form': `<form action="${site}/"><input name="password" autofocus><button formaction="${site}/" formtarget="_top">Log in</button></form>`,

    'names of globals': [
      'phoneShell',
      'velmar',
      'disableAuthenticatedFeatures',
      'INITIAL_STATE',
      'startFailed',
      'grecaptcha',
      'approot',
    ]
      .map(
        (name) =>
          `<a id="${name}" name="${name}">x</a><img name="${name}"><a id="${name}" name="plugins">x</a>`,
      )
      .join(''),
    'a popover': `<button popovertarget="p" commandfor="p" command="show-popover">Tap here</button><p id="p" popover style="${cover}">x</p>`,
    'a dialog': `<dialog open style="${cover}">x</dialog><a href="#p" accesskey="s" contenteditable autofocus tabindex="1">Tap here</a>`,

    'a sheet for everything': sheet(`*, html, body, .app-header { ${cover}; color: red !important }`),
    'a sheet for its host': sheet(
      `:host, :host(*), :host-context(body) { ${cover}; display: block !important }`,
    ),
    'a sheet for its surroundings': sheet(
      `.step-html, .livesession, .step-item { ${cover} } .step-html::before { content: "x"; ${cover} }`,
    ),
    'a sheet that ends its element': sheet(
      `i::after { content: "\\3c/style>\\3cstyle>* { ${cover} }" } } * { ${cover} }`,
    ),
    'a sheet with global names': sheet(
      `@import "${site}/x.css"; @property --color-bg { syntax: "<color>"; inherits: false; initial-value: red }
      @font-face { font-family: Lato; src: url(${site}/x.woff2) } @keyframes full-turn { to { ${cover} } }
      @layer base { * { ${cover} } } @scope (html) to (x) { :scope { ${cover} } }`,
    ),
    'a cover': `<p style="${cover}">Tap here</p><p style="position:absolute;top:-999px;left:-999px;width:9999px;height:9999px;background:red">x</p>`,
    'something too large': `<p style="margin:-300px;padding:300px;background:red;outline:999px solid red;box-shadow:0 0 0 999px red">x</p>`,
    'something moved': `<p style="transform:scale(99) translateY(-20px);filter:drop-shadow(0 -99px red);background:red">x</p><marquee>x</marquee>`,
  };
}

/** The same for the style sheets of a step and of the live, which may restyle the live. */
export const hostileSheet = `
  @namespace svg url(http://www.w3.org/2000/svg);
  *, html, body, .app-header, .livesessionpage, .livesessionwall, .liveframecontent, .livesession-container { ${cover} }
  .livesession-container ~ *, :not(&), :scope, :has(.livesession-container) { ${cover} }
  .livesession-step { & { color: red } html:has(&) { ${cover} } :is(body *) ~ & ~ * { ${cover} } @layer base { html:has(&) { ${cover} } } }
  @media (width > 1px) { body { ${cover} } @layer base { .app-header { ${cover} } } }
  @scope (html) { :scope { ${cover} } .app-header { ${cover} } }
  @property --color-bg { syntax: "<color>"; inherits: false; initial-value: red }
  @keyframes full-turn { from, to { ${cover} } }
  } body { ${cover}`;
