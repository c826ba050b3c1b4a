import './ColorSwatch.css';
import { classNames } from '#app/helpers/classNames.ts';

/** Hatched without a colour; a chequerboard shows through a translucent one. */
export function ColorSwatch({ color }: { color: string }) {
  return (
    <span className={classNames('colorswatch', !color && 'empty')} aria-hidden="true">
      <span style={{ backgroundColor: color }} />
    </span>
  );
}
