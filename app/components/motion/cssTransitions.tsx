import './cssTransitions.css';
import { CSSTransition, type CSSTransitionProps } from './CSSTransition.tsx';

/** The named ways in which pages, blocs and messages come and go; the style sheet beside animates them. */

export type NamedTransitionProps = Omit<CSSTransitionProps, 'classNames'>;

export function SimpleFadeTransition(props: NamedTransitionProps) {
  return <CSSTransition timeout={500} {...props} classNames="simplefadetransition" />;
}

export function FadeTransition(props: NamedTransitionProps) {
  return <CSSTransition timeout={500} {...props} classNames="fadetransition" />;
}

export function SlowFadeTransition(props: NamedTransitionProps) {
  return <CSSTransition timeout={1000} {...props} classNames="slowfadetransition" />;
}

export function MessageTransition(props: NamedTransitionProps) {
  return <CSSTransition timeout={700} {...props} classNames="messagetransition" />;
}

/** Pages always take the same time. */
export function PageTransition({ timeout: _ignored, ...props }: NamedTransitionProps) {
  return <CSSTransition {...props} timeout={1000} classNames="pagestransition" />;
}
