/** A style sheet that holds while it is shown. */
export function CustomStyle({ style }: { style?: string | null | undefined }) {
  return style ? <style>{style}</style> : null;
}
