import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import type { StepKind } from '#modules/livesession/shared/stepDocuments.ts';
import { contentLabelKey } from '../content/contentItems.ts';
import type { ContentItemDef } from '../shared/editorProps.ts';

interface ContentLabelProps {
  stepKind: StepKind;
  type: ContentItemDef['type'] | undefined;
}

/** The name of a content type. One that this kind of step does not offer shows as its code. */
export function ContentLabel({ stepKind, type }: ContentLabelProps) {
  return <AppTextLabel i18n={type && contentLabelKey(stepKind, type)} defaultText={type ?? '???'} />;
}
