/*
 * Renders the plain contents of a step: a text, the question and a picture. The first two share
 * `Text`, which translates the label, picks the element and marks long texts by class. Each
 * renders nothing when its text or address is empty.
 */
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { safeSourceUrl } from '#app/helpers/urls/urls.ts';
import type { Label } from '#app/types/texts.ts';
import type { ContentProps } from './displayTypes.ts';

const textElements = ['p', 'h1', 'h2', 'h3'] as const;

/** From this length a main heading takes a smaller font. */
const longText = 80;
/** From this length a text would leave a phone no room for the choices, so it scrolls with them. */
const endlessText = 200;

interface TextProps {
  text: Label | null | undefined;
  component: string | null | undefined;
  className: string | false | null | undefined;
}

function Text({ text, component, className }: TextProps) {
  const shown = useI18nResource().translateBag(text);
  // Only listed names become elements; a missing or unknown one gives a `div`. As for length, 150
  // characters get "long", and 250 get both "long" and "endless".
  const Element = textElements.find((name) => name === component) ?? 'div';
  return (
    shown && (
      <Element
        className={classNames(
          'step-text',
          shown.length > longText && 'long',
          shown.length > endlessText && 'endless',
          className,
        )}
      >
        {shown}
      </Element>
    )
  );
}

export const TextDisplay = ({ displayBloc: { config } }: ContentProps) => (
  <Text
    text={config?.text}
    component={config?.component}
    className={config?.useAccentColor && 'bloc-accent'}
  />
);

/**
 * The question comes from the step's template, not from the item, whose config only chooses the
 * element.
 */
export const QuestionDisplay = ({ displayBloc: { config }, currentStep }: ContentProps) => (
  <Text
    text={currentStep.template?.question}
    component={config?.component ?? 'h1'}
    className="step-question"
  />
);

export function PictureDisplay({ displayBloc: { config } }: ContentProps) {
  const src = safeSourceUrl(config?.src);
  return src && <img className="step-picture" src={src} alt="" />;
}
