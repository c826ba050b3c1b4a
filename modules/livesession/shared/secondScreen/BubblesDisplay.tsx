/*
 * Lets bubbles rise or fall as answers come in. An effect compares the result's total with the
 * last one seen and releases bubbles for the difference, within the limits below. A released
 * bubble removes itself when its animation ends, which makes room for later ones.
 */
import './BubblesDisplay.css';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { classNames } from '#app/helpers/classNames.ts';
import { cssVariables } from '../display/cssVariables.ts';
import type { ContentProps } from '../display/displayTypes.ts';
import { itemColor, resultOf } from '../results/itemResults.ts';

/** Limits that keep a burst of votes smooth. */
const maxPerUpdate = 8;
const maxOnScreen = 60;
const ambientCount = 10;

let lastId = 0;

function createBubble(tone?: string) {
  const [x, y, size, delay] = Array.from({ length: 4 }, Math.random);
  return { id: ++lastId, style: cssVariables({ x, y, size, delay, tone }) };
}

/** A few slow bubbles that never stop, and a brighter one for each new answer. */
export function BubblesDisplay(props: ContentProps) {
  const { template } = props.currentStep;
  const total = resultOf(props)?.total ?? 0;
  // Made once in the state's initializer, since new random values at each render would make the
  // bubbles jump.
  const [ambient] = useState(() => Array.from({ length: ambientCount }, () => createBubble()));
  const [bubbles, setBubbles] = useState<typeof ambient>([]);

  const release = useEffectEvent((count: number) => {
    const itemCount = template?.items?.length;
    // With 20 new answers and 55 bubbles on screen, min(20, 8, 5) adds 5, and the others are not
    // made up for later. A total that falls gives a negative length, which Array.from takes as 0.
    const added = Array.from({ length: Math.min(count, maxPerUpdate, maxOnScreen - bubbles.length) }, () =>
      createBubble(itemCount ? itemColor(template, Math.floor(Math.random() * itemCount)) : undefined),
    );
    if (added.length) setBubbles((before) => [...before, ...added]);
  });
  // Starts at the first total, so answers from before mounting release nothing.
  const seen = useRef(total);
  useEffect(() => {
    release(total - seen.current);
    seen.current = total;
  }, [total]);

  return (
    <div className={classNames('livebubbles', props.displayBloc.config?.mode === 'falling' && 'falling')}>
      {ambient.map(({ id, style }) => (
        <span key={id} className="livebubble ambient" style={style} />
      ))}
      {bubbles.map(({ id, style }) => (
        <span
          key={id}
          className="livebubble"
          style={style}
          onAnimationEnd={() => setBubbles((before) => before.filter((bubble) => bubble.id !== id))}
        />
      ))}
    </div>
  );
}
