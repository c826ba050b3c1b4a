/*
 * Binds `CSSTransition` to fixed class name prefixes: "fadetransition", for example, puts
 * "fadetransition-enter" and then also "fadetransition-enter-active" on entering children. The
 * prefix stands after the spread props, so a caller can't replace it.
 */
import './cssTransitions.css';
import { CSSTransition, type CSSTransitionProps } from './CSSTransition.tsx';

/** Named transitions for pages, blocs and messages, animated by cssTransitions.css. */

export type NamedTransitionProps = Omit<CSSTransitionProps, 'classNames'>;

export function SimpleFadeTransition(props: NamedTransitionProps) {
  // Standing before the spread, 500 is only a default that the caller's `timeout` replaces.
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

/** The duration is fixed: `timeout` is ignored. */
export function PageTransition({ timeout: _ignored, ...props }: NamedTransitionProps) {
  return <CSSTransition {...props} timeout={1000} classNames="pagestransition" />;
}
