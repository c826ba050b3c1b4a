/**
 * Returns the ref of a text field that shows this text, and keeps it from the style sheets of a live's speakers. React's
 * `value` would also be an attribute, which they can match letter by letter. A font of their own could report which
 * characters it is needed for, and so could the width of a field that grows with its text.
 */
export const fieldText = (text: string) => (field: HTMLInputElement | HTMLTextAreaElement | null) => {
  if (!field) return;
  if (field.value !== text) field.value = text;
  const around = field.closest('.livesessionpage, .livesessionwall')?.parentElement;
  field.style.setProperty('font-family', getComputedStyle(around ?? document.body).fontFamily, 'important');
  field.style.setProperty('field-sizing', 'fixed', 'important');
};
