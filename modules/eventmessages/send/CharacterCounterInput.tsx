/*
 * A controlled text field with a counter below it, such as "5/5" for "Hello" with a limit of 5.
 */
import { type ChangeEvent, useId } from 'react';

interface CharacterCounterInputProps {
  component?: 'input' | 'textarea';
  value: string;
  onChange(event: ChangeEvent<HTMLInputElement | HTMLTextAreaElement>): void;
  /** 0 or undefined: no limit and no counter. */
  maxLength?: number | null | undefined;
  'aria-label': string;
}

/**
 * A limit of 0 becomes undefined, since the browser would otherwise accept no typing. The
 * counter's element stays even when empty, so `aria-describedby` keeps a valid target.
 */
export function CharacterCounterInput({
  component: Input = 'input',
  maxLength,
  ...input
}: CharacterCounterInputProps) {
  const counterId = useId();
  return (
    <>
      <Input {...input} maxLength={maxLength || undefined} aria-describedby={counterId} />
      <div id={counterId} className="character-counter bloc-lighttext">
        {maxLength ? `${input.value.length}/${maxLength}` : null}
      </div>
    </>
  );
}
