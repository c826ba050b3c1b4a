import { cloneElement, type ReactElement, useState } from 'react';
import { ContainerQuery } from '#app/components/layout/ContainerQuery.tsx';
import { getActiveVisualStates, mediaquery } from '#app/components/layout/mediaquery.ts';

interface AppVisualStateProps {
  children: ReactElement<{ visualstate?: readonly string[] | null }>;
}

/** Measures the app's root and passes the active breakpoints to its child as `visualstate`. */
export function AppVisualState({ children }: AppVisualStateProps) {
  // Computed up front, to avoid a wasted first render.
  const [startUp] = useState(() => {
    const { clientWidth, clientHeight } = document.body;
    return getActiveVisualStates(clientWidth, clientHeight, mediaquery);
  });
  const [visualstate, setVisualState] = useState(startUp);
  return (
    <ContainerQuery
      className="approot"
      stateName="root-vstate"
      query={mediaquery}
      startUp={startUp}
      stateChanged={setVisualState}
    >
      {cloneElement(children, { visualstate })}
    </ContainerQuery>
  );
}
