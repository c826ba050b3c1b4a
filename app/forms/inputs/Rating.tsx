import './Rating.css';
import {
  type AriaAttributes,
  type CSSProperties,
  type KeyboardEvent,
  memo,
  type ReactNode,
  type SyntheticEvent,
} from 'react';
import { classNames } from '#app/helpers/classNames.ts';

export interface RatingProps extends AriaAttributes {
  /** The highest selected star. */
  value?: number | null;
  /** The lowest star that can be chosen; 1 by default. */
  min?: number;
  /** The number of stars; 5 by default. */
  max?: number;
  disabled?: boolean;
  onChange?(star: number): void;
  className?: string;
  style?: CSSProperties;
  /** The icon class of a star. */
  itemClassName?: string;
  itemStyle?: CSSProperties;
  selectedItemClassName?: string;
  selectedItemStyle?: CSSProperties;
  /** Renders a star in place of the icon. */
  onItemRender?(star: number): ReactNode;
}

const keySteps: Record<string, number> = {
  ' ': 0,
  Enter: 0,
  ArrowRight: 1,
  ArrowDown: 1,
  ArrowLeft: -1,
  ArrowUp: -1,
};

/** A row of stars that behaves as a radio group: one tab stop, and arrow keys to choose. */
export const Rating = memo(function Rating({
  value,
  min,
  max,
  disabled,
  onChange,
  className,
  itemClassName = 'velmar-star',
  itemStyle,
  selectedItemClassName,
  selectedItemStyle,
  onItemRender,
  ...attributes
}: RatingProps) {
  const lowest = Number(min) || 1;
  const count = Number(max) || 5;
  const rating = Math.min(Math.floor(value ?? 0), count);
  const isEditable = Boolean(onChange) && !disabled;

  function choose(event: SyntheticEvent, star: number) {
    event.preventDefault();
    onChange?.(star);
  }

  function pressKey(event: KeyboardEvent, from: number) {
    const step = keySteps[event.key];
    if (step === undefined) return;
    const star = Math.min(Math.max(from + step, lowest), count);
    (event.currentTarget.parentElement?.children[star - 1] as HTMLElement | undefined)?.focus();
    choose(event, star);
  }

  function renderStar(star: number) {
    const isSelected = star <= rating;
    const isClickable = isEditable && star >= lowest;
    return (
      // biome-ignore lint/a11y/useSemanticElements: an input can't contain the star, and reports no repeated click
      <span
        key={star}
        role="radio"
        aria-checked={star === rating}
        aria-label={`${star} / ${count}`}
        aria-disabled={!isClickable}
        tabIndex={isClickable ? (star === Math.max(rating, lowest) ? 0 : -1) : undefined}
        className={classNames(
          'rating-item',
          isSelected && 'selected',
          isSelected && selectedItemClassName,
          isClickable && 'clickable',
        )}
        style={isSelected ? selectedItemStyle : itemStyle}
        onClick={isClickable ? (event) => choose(event, star) : undefined}
        onKeyDown={isClickable ? (event) => pressKey(event, star) : undefined}
      >
        {onItemRender ? onItemRender(star) : <i className={itemClassName} aria-hidden="true" />}
      </span>
    );
  }

  return (
    <div {...attributes} role="radiogroup" className={classNames('ratingcontrol', className)}>
      {Array.from({ length: count }, (_, index) => renderStar(index + 1))}
    </div>
  );
});
