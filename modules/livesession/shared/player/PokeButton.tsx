/*
 * Renders a button whose click sends an answer without any content.
 */
import './answerForms.css';
import { AsyncButton } from '#app/components/controls/AsyncButton.tsx';
import type { AnswerFormProps } from './stepViewTypes.ts';

export const PokeButton = ({ onAddAnswer }: AnswerFormProps) => (
  <div className="pokebtn">
    <AsyncButton
      onClick={(event) => {
        // Keeps the click from handlers on the elements around the button.
        event.stopPropagation();
        // Returned so that AsyncButton gets the promise.
        return onAddAnswer?.({});
      }}
    >
      Poke
    </AsyncButton>
  </div>
);
