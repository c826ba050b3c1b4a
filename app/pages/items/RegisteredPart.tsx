import { useState } from 'react';
import { LateContent } from '#app/components/states/LateContent.tsx';
import { RetryButton } from '#app/components/states/RetryButton.tsx';
import { useAsync } from '#app/helpers/async/useAsync.ts';
import { getLogger } from '#app/helpers/logging.ts';
import { PartBoundary } from '../frame/PartBoundary.tsx';
import {
  getItemTemplatePart,
  hasAsyncItemTemplatePart,
  loadAsyncItemTemplatePart,
} from './itemTemplateParts.ts';
import type { ItemTemplateProps } from './itemTypes.ts';

interface RegisteredPartProps {
  name: string;
  inputs: ItemTemplateProps;
}

/** Renders an item-template part by name, once its module has loaded. */
export function RegisteredPart({ name, inputs }: RegisteredPartProps) {
  // Decided once, so that a part keeps its state when its list renders again. Most parts of a long list are there.
  const [isLate] = useState(() => hasAsyncItemTemplatePart(name));
  const Part = getItemTemplatePart(name);
  if (!isLate && !Part) return null;
  return (
    <PartBoundary name={`part ${name} of`} record={inputs.data}>
      {isLate || !Part ? <LatePart name={name} inputs={inputs} /> : <Part {...inputs} />}
    </PartBoundary>
  );
}

/** Shows nothing until the module has loaded, and a retry button when it cannot be fetched. */
function LatePart({ name, inputs }: RegisteredPartProps) {
  const { status, retry } = useAsync(() => loadAsyncItemTemplatePart(name), [name], {
    onError: (error) => getLogger('UI').warn(`the item template part ${name} cannot be loaded`, error),
  });
  const Part = getItemTemplatePart(name);
  if (Part) return <Part {...inputs} />;
  return status === 'error' ? <RetryButton onRetry={retry} /> : <LateContent />;
}
