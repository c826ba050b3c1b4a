import { AutoSize, type AutoSizeProps } from './AutoSize.tsx';

export interface AspectRatioProps extends AutoSizeProps {
  /** Width over height. */
  ratio: number;
}

/** Calls `children` with the measured width and the height that keeps the ratio. */
export function AspectRatio({ ratio, children, ...attributes }: AspectRatioProps) {
  return <AutoSize {...attributes}>{(width) => children(width, width / ratio)}</AutoSize>;
}
