/*
 * Turns a workspace template into a route component. The content type and the name select both the
 * template in the partner context and the page record in the store, and PartnerPage merges the two
 * before it hands them to TemplatePage.
 */
import { type ComponentType, createElement, useMemo } from 'react';
import { pageRecordOf } from '#app/core/pageReducer.ts';
import { useAppSelector } from '#app/helpers/storeHooks.ts';
import { type PageRouteProps, TemplatePage } from '#app/pages/page/getPageClass.tsx';
import type { PartnerContext } from './partnerContext.ts';

export interface PartnerPageProps extends PageRouteProps {
  partnercontext: PartnerContext;
}

interface PartnerTemplatePageProps extends PartnerPageProps {
  contenttype: string;
  name: string;
}

function PartnerPage({ partnercontext, contenttype, name, ...props }: PartnerTemplatePageProps) {
  const { exhibitor } = partnercontext;
  const template = partnercontext.getTemplate(contenttype, name) ?? null;
  // The key has to match the application, content type and name passed in `open`. Until a record
  // exists, `currentpage` is undefined.
  const stored = useAppSelector((state) => pageRecordOf(state.pages, `partnerwrk.${contenttype}.${name}`));
  // The page follows a saved profile and reloaded templates without being opened again.
  const currentpage = useMemo(
    () =>
      stored && {
        ...stored,
        template,
        notFound: false,
        context: { ...stored.context, entity: exhibitor ?? stored.context.entity },
      },
    [stored, template, exhibitor],
  );
  // The entity id comes from the route in lower case, and is an empty string when the route has no
  // such parameter.
  const open = () => ({
    template: name,
    allowedOnly: false,
    options: {
      application: 'partnerwrk',
      contenttype,
      entityKind: 'Exhibitor',
      entity: exhibitor,
      entityid: props.match.params.exhibitorworkspaceid?.toLowerCase() ?? '',
    },
  });
  return (
    <TemplatePage
      {...props}
      className={`${name}page`}
      open={open}
      currentpage={currentpage}
      customcontext={partnercontext}
      pagefooter={null}
    />
  );
}

/** Creates the route component for a template of the workspace. Its entity is the exhibitor. */
export function partnerPageClass(
  contenttype: string,
  tinyUrl: string | ((props: PageRouteProps) => string),
): ComponentType<PartnerPageProps> {
  // A function is called on each render, so one route can show different templates. Call
  // partnerPageClass outside rendering: each call returns a new component type, which React would
  // mount afresh.
  return (props) =>
    createElement(PartnerPage, {
      ...props,
      contenttype,
      name: typeof tinyUrl === 'string' ? tinyUrl : tinyUrl(props),
    });
}
