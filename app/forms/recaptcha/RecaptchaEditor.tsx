import { useEffect, useEffectEvent, useRef } from 'react';
import { isInShell } from '#app/platform/shell.ts';
import type { FieldEditorProps } from '../formTypes.ts';
import { ReCaptcha, type ReCaptchaOperations } from './ReCaptcha.tsx';

/** Reports the token of a passed challenge. The service does not work inside a phone shell. */
export function RecaptchaEditor(props: FieldEditorProps) {
  const { fieldTemplate, entityFieldFormTemplate, captchaStamp, onChange } = props;
  const captcha = useRef<ReCaptchaOperations>(null);
  /** At first too: the widget does not know the token that another one has given. */
  const askAgain = useEffectEvent(() => {
    captcha.current?.reset();
    if (props.entityFieldValue) onChange(entityFieldFormTemplate.key, undefined);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each new stamp
  useEffect(() => askAgain(), [captchaStamp]);
  if (isInShell()) return null;
  return (
    <ReCaptcha
      ref={captcha}
      render="explicit"
      size="normal"
      theme="dark"
      sitekey={fieldTemplate?.value}
      onloadCallback={() => captcha.current?.reset()}
      verifyCallback={(token) => token && onChange(entityFieldFormTemplate.key, token)}
    />
  );
}
