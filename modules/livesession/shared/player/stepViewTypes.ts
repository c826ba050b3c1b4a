import type { StepProps } from '../display/displayTypes.ts';
import type { StepContentItem } from '../stepDocuments.ts';

/** A form is the content of an item, or stands alone in a step that has no display. */
export interface AnswerFormProps extends StepProps {
  displayBloc?: StepContentItem;
}
