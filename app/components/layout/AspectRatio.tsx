import { AutoSize, type AutoSizeProps } from './AutoSize.tsx';

export interface AspectRatioProps extends AutoSizeProps {
  /** Width over height. */
  ratio: number;
}

/** Draws its content for the width that it has and the height that keeps the ratio. */
export function AspectRatio({ ratio, children, ...attributes }: AspectRatioProps) {
  return <AutoSize {...attributes}>{(width) => children(width, width / ratio)}</AutoSize>;
}
