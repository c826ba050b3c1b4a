const word = String.raw`[^<>()[\]\\.,;:\s@"]+`;
const localPart = String.raw`${word}(\.${word})*|".+"`;
const domain = String.raw`\[\d{1,3}(\.\d{1,3}){3}\]|([a-zA-Z\d-]+\.)+[a-zA-Z]{2,}`;
const mailAddress = new RegExp(`^(${localPart})@(${domain})$`);

/** Stricter than the "mail" fields of forms (`mailPattern`), which also take international domains. */
export const isMailAddress = (text: string): boolean => mailAddress.test(text);
