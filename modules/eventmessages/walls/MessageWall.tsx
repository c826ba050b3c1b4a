import './MessageWall.css';
import { classNames } from '#app/helpers/classNames.ts';
import { CycleMessageWall, type MessageWallProps } from './CycleMessageWall.tsx';
import { useWallSize } from './useWallSize.ts';

/** In pixels. A screen that is too narrow for the configured columns gets fewer. */
const narrowestColumn = 240;
/** How many times higher than wide a column may be. Narrower ones have type that is too small for a tall screen. */
const highestColumn = 4;

/** Columns in which each new message pushes the older ones down and, in the end, off the screen. */
export function MessageWall(props: MessageWallProps) {
  const [ref, size] = useWallSize();
  const narrowest = size ? Math.max(narrowestColumn, size.height / highestColumn) : narrowestColumn;
  return (
    <div ref={ref} className={classNames('messagewall', props.className)}>
      {size && (
        <CycleMessageWall
          {...props}
          {...size}
          nbcolumns={Math.max(1, Math.min(props.nbcolumns, Math.floor(size.width / narrowest)))}
        />
      )}
    </div>
  );
}
