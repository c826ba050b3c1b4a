/*
 * Edits a draft colour that leaves the dialog only on Save; Cancel just asks the owner to hide it.
 * The draft is a text, because "transparent" and no colour must be kept as well, and it is parsed
 * on each render for the controls that need numbers. The picker, the hex field, the presets and
 * the two links all write to this one draft, so they stay in step.
 */
import { useState } from 'react';
import { HexColorInput, HexColorPicker, type RgbaColor, RgbaColorPicker } from 'react-colorful';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { ColorSwatch } from './ColorSwatch.tsx';
import { parseColor, toHex, toRgba } from './colorText.ts';

export interface ColorPickerModalProps {
  color?: string | null;
  palette?: readonly string[] | null;
  useAlpha?: boolean;
  onsave(color: string): void;
  onhide(): void;
}

/** Where the control starts for "transparent" and for no colour, which it cannot represent. */
const neutral: RgbaColor = { r: 128, g: 128, b: 128, a: 1 };

export function ColorPickerModal({ color, palette, useAlpha, onsave, onhide }: ColorPickerModalProps) {
  const { translate } = useI18nResource();
  // Read from the prop on mounting only: a later change of `color` does not touch the draft, so a
  // new session needs a new mount.
  const [working, setWorking] = useState(color ?? '');
  const parsed = parseColor(working);

  // The hex field passes the draft's alpha, since six digits carry none: typing #00ff00 over a
  // half-transparent red keeps 0.5. A preset passes none and so brings its own alpha.
  function choose(text: string, alpha?: number) {
    const chosen = parseColor(text);
    // A text that does not parse, such as a "transparent" preset, is kept word for word. Others
    // are rewritten as rgba with `useAlpha` and as hex without it.
    if (!chosen) setWorking(text);
    else setWorking(useAlpha ? toRgba({ ...chosen, a: alpha ?? chosen.a }) : toHex(chosen));
  }

  // The pickers fall back to grey for display only: the draft stays empty or "transparent" until
  // the user picks something. The hex field passes on only "#" with six digits, seven characters
  // in all. Clearing and setting transparent also change just the draft, so they still need Save.
  return (
    <div className="colorpicker-editor">
      {useAlpha ? (
        <RgbaColorPicker color={parsed ?? neutral} onChange={(picked) => setWorking(toRgba(picked))} />
      ) : (
        <HexColorPicker color={toHex(parsed ?? neutral)} onChange={setWorking} />
      )}
      <div className="colorpicker-value">
        <ColorSwatch color={working} />
        <HexColorInput
          prefixed={Boolean(parsed)}
          aria-label={translate('livesessionboard.behavioreditor.color')}
          placeholder={working === 'transparent' ? working : '#rrggbb'}
          color={parsed ? toHex(parsed) : ''}
          // Three digits are a valid colour too, but expanding them would overwrite the rest as it is typed.
          onChange={(hex) => hex.length === 7 && choose(hex, parsed?.a)}
        />
      </div>
      {palette?.length ? (
        <div className="colorpicker-presets">
          {[...new Set(palette)].map((preset) => (
            <button
              key={preset}
              type="button"
              className="plainbtn"
              aria-label={preset}
              title={preset}
              onClick={() => choose(preset)}
            >
              <ColorSwatch color={preset} />
            </button>
          ))}
        </div>
      ) : null}
      <div className="colorpicker-links">
        <button type="button" className="plainbtn" onClick={() => setWorking('')}>
          <AppTextLabel i18n="actions.clear" />
        </button>
        <button type="button" className="plainbtn" onClick={() => setWorking('transparent')}>
          <AppTextLabel i18n="actions.settransparent" />
        </button>
      </div>
      <div className="colorpicker-actions">
        <button type="button" className="lightbtn" onClick={onhide}>
          <AppTextLabel i18n="actions.cancel" />
        </button>
        <button type="button" className="important" onClick={() => onsave(working)}>
          <AppTextLabel i18n="actions.save" />
        </button>
      </div>
    </div>
  );
}
