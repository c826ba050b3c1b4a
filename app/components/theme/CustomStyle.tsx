/** A style sheet that applies while the component is mounted. */
export function CustomStyle({ style }: { style?: string | null | undefined }) {
  return style ? <style>{style}</style> : null;
}
