import './DelayedTextInput.css';
import {
  type ChangeEvent,
  type InputHTMLAttributes,
  type KeyboardEvent,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { VelMarInput } from '#app/components/controls/VelMarInput.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { useDelayedReport } from './useDelayedReport.ts';

type TextElement = HTMLInputElement & HTMLTextAreaElement;

export interface DelayedTextInputProps
  extends Omit<InputHTMLAttributes<HTMLInputElement | HTMLTextAreaElement>, 'value' | 'onChange' | 'onBlur'> {
  /** Shown at first, and again whenever `stamp` changes. */
  value: string;
  stamp?: unknown;
  multiline?: boolean;
  /** The reported text is trimmed; the input keeps what was typed. */
  autoTrim?: boolean;
  onChange(text: string): void;
  onBlur?(): void;
}

/** An uncontrolled input or text area that reports its text once per pause in typing. */
export function DelayedTextInput({
  value,
  stamp,
  multiline,
  autoTrim,
  type = 'text',
  onChange,
  onBlur,
  ...attributes
}: DelayedTextInputProps) {
  const { maxLength } = attributes;
  const element = useRef<TextElement>(null);
  const [length, setLength] = useState(value.length);
  const report = useDelayedReport(onChange);
  const toReported = (text: string) => (autoTrim ? text.trim() : text);

  const reload = useEffectEvent(() => {
    const input = element.current;
    // A reload must not interrupt typing: it keeps an unreported text, and the space that ends a trimmed one.
    if (!input || report.isPending()) return;
    if (input === document.activeElement && toReported(input.value) === value) return;
    input.value = value;
    setLength(value.length);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new stamp or a new element asks for the reload
  useLayoutEffect(() => reload(), [stamp, multiline]);

  const inputProps = {
    ...attributes,
    ref: element,
    onChange({ target }: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>) {
      if (maxLength) setLength(target.value.length);
      report.schedule(toReported(target.value));
    },
    onKeyDown({ key }: KeyboardEvent) {
      if (key === 'Enter') report.flush();
    },
    onBlur() {
      onBlur?.();
      report.flush();
    },
  };

  return (
    <div className="input-wrapper">
      {multiline ? <textarea {...inputProps} /> : <VelMarInput {...inputProps} type={type} />}
      {maxLength ? (
        <span className={classNames('char-count', length >= maxLength && 'max-reached')}>
          {length} / {maxLength}
        </span>
      ) : null}
    </div>
  );
}
