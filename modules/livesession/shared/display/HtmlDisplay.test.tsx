// @vitest-environment jsdom
import { render } from '@testing-library/react';
import { expect, it } from 'vitest';
import { HtmlDisplay } from './HtmlDisplay.tsx';

/** Text at first. When this is parsed again, the inner form is gone, and the text becomes elements. */
const hidden = (html: string) => `<form><math><mtext></form><form><mglyph><xmp></math>${html}</xmp>`;

it('confines frames and style sheets, hidden ones too', () => {
  const frame = '<iframe src="https://x.test"></iframe>';
  const { container } = render(
    <HtmlDisplay displayBloc={{ html: { en: `${frame}${hidden(`${frame}<style>*{}</style>`)}` } }} />,
  );
  expect(container.querySelector('iframe[sandbox]')).not.toBeNull();
  expect(container.querySelectorAll('iframe:not([sandbox]), style')).toHaveLength(0);
});
