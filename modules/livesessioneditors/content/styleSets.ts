import type { StyleEditFlags } from '../shared/editorProps.ts';

/** The style groups that recur among the content types, each set adding to the one before. */

export const colorlessStyles: StyleEditFlags = {
  textSizePercent: true,
  fontWeight: true,
  fontStyle: true,
  textTransform: true,
  textDecoration: true,
  border: true,
  margin: true,
  padding: true,
};

export const unalignedStyles: StyleEditFlags = { ...colorlessStyles, color: true, backgroundColor: true };

export const textStyles: StyleEditFlags = { ...unalignedStyles, textAlign: true };
