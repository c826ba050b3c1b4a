/** A style sheet that applies while the component is mounted. */
export const CustomStyle = ({ style }: { style?: string | null | undefined }) =>
  style ? <style>{style}</style> : null;
