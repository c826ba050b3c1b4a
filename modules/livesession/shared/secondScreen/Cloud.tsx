import './Cloud.css';
import type { ElementSize } from '#app/components/layout/useElementSize.ts';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { fontFamilies } from '#app/helpers/styles.ts';
import { cssVariables } from '../display/cssVariables.ts';
import { type ContentConfig, defaultItemColor } from '../stepDocuments.ts';
import { type CloudWord, hashOf, layOutCloud } from './cloudLayout.ts';

/** Words are rendered at this size and scaled, so that growing and moving need no layout. */
const baseSize = 120;
/** How much a small cloud may be enlarged to fill its area. */
const maxZoom = 2;

let canvas: CanvasRenderingContext2D | null | undefined;

function textWidth(text: string, font: string): number {
  canvas ??= document.createElement('canvas').getContext('2d');
  if (!canvas) return text.length / 2;
  canvas.font = font;
  return canvas.measureText(text).width / baseSize;
}

interface CloudProps {
  words: CloudWord[];
  colors: Map<string, string>;
  config: ContentConfig | null | undefined;
  area: ElementSize;
}

/** Centres the words in the positioned element around it, whose size is `area`. */
export function Cloud({ words, colors, config, area }: CloudProps) {
  const family = fontFamilies(config?.fontFamily) || 'Impact';
  const font = `900 ${baseSize}px ${family}, Lato, sans-serif`;
  // Renders again once the font has arrived, since its widths differ from the fallback's.
  useAsync(async () => document.fonts?.load(font), [font]);
  const aspectRatio = Math.min(Math.max(area.width / area.height, 0.5), 3);
  const cloud = layOutCloud(words, config, aspectRatio, (text) => textWidth(text, font));
  const zoom = Math.min(maxZoom, area.width / cloud.width, area.height / cloud.height);
  return (
    <ul className="livetagcloud-words" style={{ font }}>
      {cloud.words
        // Moving an element in the document would restart its animation.
        .sort((a, b) => a.key.localeCompare(b.key))
        .map(({ key, text, x, y, fontSize, degrees }) => (
          <li
            key={key}
            style={{
              ...cssVariables({ tone: colors.get(key) ?? defaultItemColor(Math.floor(hashOf(key) * 8)) }),
              transform: `translate(${x * zoom}px, ${y * zoom}px) rotate(${degrees}deg) scale(${(fontSize * zoom) / baseSize})`,
            }}
          >
            {text}
          </li>
        ))}
    </ul>
  );
}
