import type { StepProps } from '../display/displayTypes.ts';
import type { StepContentItem } from '../stepDocuments.ts';

/** A form is the content of an item, or all that a step without a display shows. */
export interface AnswerFormProps extends StepProps {
  displayBloc?: StepContentItem;
}
