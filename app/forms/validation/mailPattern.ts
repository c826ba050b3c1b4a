/**
 * Builds one case-insensitive pattern that must match a whole e-mail address: atoms joined by
 * single dots, or a quoted string, then an @ and a domain. The domain needs a dot and ends in a
 * letter, apart from an optional final dot.
 */
const international = String.raw`\u00A0-\uD7FF\uF900-\uFDCF\uFDF0-\uFFEF`;

const atom = `[a-z\\d!#$%&'*+\\-/=?^_\`{|}~${international}]+`;
const foldingSpace = String.raw`(?:(?:[ \t]*\r\n)?[ \t]+)?`;
const quotedCharacter = String.raw`[\x01-\x08\x0B\x0C\x0E-\x1F\x7F\x21\x23-\x5B\x5D-\x7E${international}]`;
const escapedCharacter = String.raw`\\[\x01-\x09\x0B-\x7F${international}]`;
const quoted = `"(?:${foldingSpace}(?:${quotedCharacter}|${escapedCharacter}))*${foldingSpace}"`;

const letter = `[a-z${international}]`;
const alphanumeric = `[a-z\\d${international}]`;
const inner = `[a-z\\d\\-._~${international}]`;
// Flat on purpose: a label may itself contain dots, so a repeated "label." group backtracks exponentially.
const domain = `${alphanumeric}(?:${inner}*${alphanumeric})?\\.${letter}(?:${inner}*${letter})?\\.?`;

export const mailPattern = new RegExp(`^(?:${atom}(?:\\.${atom})*|${quoted})@${domain}$`, 'i');
