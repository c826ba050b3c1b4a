/*
 * Shows a section's modules, split over tabs if more than one is visible. Tabs are first filtered
 * by their condition, then each gets a path below the section's, and the location alone decides
 * which is open, so no state holds the current tab. The header links to these paths and the switch
 * below it renders the matching tab's modules. With one visible tab or none, routes and header are
 * skipped and the modules render directly.
 */
import '#app/components/layout/scrollEdges.css';
import './MySpaceProfileTabView.css';
import { useLayoutEffect } from 'react';
import { AppTextLabel } from '#app/components/labels/AppTextLabel.tsx';
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { useElementSize } from '#app/components/layout/useElementSize.ts';
import { Stagger, Transitions } from '#app/components/motion/animationKit.tsx';
import { CSSTransition } from '#app/components/motion/CSSTransition.tsx';
import type { NamedTransitionProps } from '#app/components/motion/cssTransitions.tsx';
import { matchPath, Route } from '#app/components/router.tsx';
import { ErrorState } from '#app/components/states/ErrorState.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { PartBoundary } from '#app/pages/frame/PartBoundary.tsx';
import { AnimatedSwitch } from '#app/pages/page/AnimatedSwitch.tsx';
import type { MySpaceSectionProps, MySpaceTab, MySpaceTabModule } from '../mySpaceTypes.ts';
import { MySpaceLink } from './MySpaceLink.tsx';

export interface MySpaceProfileTabViewProps extends MySpaceSectionProps {
  /** May be rebuilt at every render: a module stays mounted while its tab's id and its position are the same. */
  tabs: MySpaceTab[];
  className?: string | undefined;
}

export function MySpacePageTransition(props: NamedTransitionProps) {
  return <CSSTransition {...props} classNames="myspacepagetransition" timeout={1000} exit={false} />;
}

const entrance = { enter: Transitions.enter.fadeFromBottom, timeout: 600 };

interface ModulesProps extends MySpaceSectionProps {
  modules: MySpaceTabModule[];
  className?: string | undefined;
}

const moduleError = (retry: () => void) => <ErrorState i18n="error.unexpected" onRetry={retry} />;

/**
 * Passes the section's props on to each module, with the module's own settings as `module`. Each
 * has its own boundary, so one that throws while rendering is replaced by an error with a retry
 * and the others stay. The position in the key keeps two modules of the same type apart.
 */
function Modules({ modules, className, ...props }: ModulesProps) {
  return (
    <Stagger
      className={classNames('myspace-modules', className)}
      items={entrance}
      appear
      delay={150}
      max={3000}
    >
      {modules.map(({ id, type, component: Module, arg = {} }, position) => (
        <PartBoundary
          // biome-ignore lint/suspicious/noArrayIndexKey: a type may occur twice without an id
          key={`${position}-${id ?? type}`}
          name={`module ${type}`}
          record={{ id }}
          resetKey={props.event}
          fallback={moduleError}
        >
          <Module {...props} module={arg} />
        </PartBoundary>
      ))}
    </Stagger>
  );
}

function TabbedView({ tabs, className, ...props }: MySpaceProfileTabViewProps) {
  const { location, match } = props;
  // The first tab lives at the section's own address. In a section at `/me`, the tabs a and b get
  // `/me` and `/me/b`. `path` is the pattern to match, `url` has its parameters filled in and
  // serves the links. Tabs without a label get a route too, though no header entry.
  const routes = tabs.map((tab, position) => {
    const suffix = position === 0 ? '' : `/${tab.link}`;
    return { ...tab, path: match.path + suffix, url: match.url + suffix };
  });
  // Must be exact, or the first tab's path would also match those of all others. Undefined at an
  // unknown address, and then no entry is active.
  const current = routes.find(({ path }) => matchPath(location.pathname, { path, exact: true }));

  const [header, size] = useElementSize<HTMLElement>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: centres the entry when another is active or the phone turns
  useLayoutEffect(() => {
    const list = header.current;
    const entry = list?.querySelector<HTMLElement>('.active');
    // An entry 100 wide at 300 in a list 360 wide gives 300 - 130 = 170. The browser limits
    // results below 0 or beyond the end.
    if (list && entry) list.scrollLeft = entry.offsetLeft - (list.clientWidth - entry.offsetWidth) / 2;
  }, [current?.id, size?.width]);

  return (
    <div className={classNames('myspace-tabview tabbed', className)}>
      <header ref={header} className="scrolledges">
        {routes
          .filter(({ i18n, label }) => i18n || label)
          .map(({ id, url, i18n, label, getBadge }) => (
            <MySpaceLink
              key={id}
              to={url}
              isActive={id === current?.id}
              activeClassName="active bloc-accent"
              badge={getBadge?.()}
            >
              {i18n ? (
                <AppTextLabel className="headline" i18n={i18n} />
              ) : (
                <DynLabel className="headline" i18n={label} />
              )}
            </MySpaceLink>
          ))}
      </header>
      <AnimatedSwitch
        className="myspace-routes-content"
        location={location}
        transitionComponent={MySpacePageTransition}
      >
        {routes.map(({ id, path, modules }) => (
          <Route
            key={id}
            exact
            path={path}
            render={(route) => <Modules {...props} match={route.match} modules={modules} />}
          />
        ))}
      </AnimatedSwitch>
    </div>
  );
}

/** A section's tabs, each at a route of its own. A single visible tab has no header. */
export function MySpaceProfileTabView({ tabs, className, ...props }: MySpaceProfileTabViewProps) {
  // A tab without a condition is visible, and so is one whose condition yields null or undefined.
  // This has to precede the paths, since the first visible tab takes the one without a suffix.
  const visible = tabs.filter(({ compiledShowIf }) => compiledShowIf?.(props.datacontext) ?? true);
  if (visible.length > 1) return <TabbedView {...props} tabs={visible} className={className} />;
  // No visible tab gives an empty list, not an error.
  const modules = visible[0]?.modules ?? [];
  return <Modules {...props} className={classNames('myspace-tabview', className)} modules={modules} />;
}
