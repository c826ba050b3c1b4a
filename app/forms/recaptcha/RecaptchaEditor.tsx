import { useRef } from 'react';
import { isInShell } from '#app/platform/shell.ts';
import type { FieldEditorProps } from '../formTypes.ts';
import { ReCaptcha, type ReCaptchaOperations } from './ReCaptcha.tsx';

/** Reports the token of a passed challenge. The service does not work inside a phone shell. */
export function RecaptchaEditor({ fieldTemplate, entityFieldFormTemplate, onChange }: FieldEditorProps) {
  const captcha = useRef<ReCaptchaOperations>(null);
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
