/*
 * Frames one video as a bloc with its titles, and leaves the choice of source and player to
 * CMSVideo.
 */
import { DynLabel } from '#app/components/labels/DynLabel.tsx';
import { BlocTitle } from '#app/pages/frame/BlocTitle.tsx';
import { DynamicBloc } from '#app/pages/frame/DynamicBloc.tsx';
import type { BlocContentProps } from '#app/types/pages.ts';
import type { LanguageBag } from '#app/types/texts.ts';
import { CMSVideo } from './CMSVideo.tsx';
import type { CmsVideoSettings } from './videoSource.ts';

/**
 * The ratio here shapes the bloc; the inherited aspectRatio is not read by it.
 */
interface VideoProperties extends CmsVideoSettings {
  /** Width over height. */
  ratio?: number;
  title?: LanguageBag;
}

export function BlocVideo(props: BlocContentProps<VideoProperties>) {
  const video = props.template.properties;
  if (!video) return <div className="empty" />;
  // A ratio that is missing or 0 becomes 480 / 270, about 1.78, so the player never gets a ratio
  // of zero.
  return (
    <DynamicBloc {...props} className="itemslist">
      <BlocTitle {...props} />
      <div className="bloc-content">
        {video.title && <DynLabel component="h4" i18n={video.title} />}
        <CMSVideo
          video={video}
          aspectRatio={video.ratio || 480 / 270}
          displayLanguage={props.i18n.currentLanguageCode}
        />
      </div>
    </DynamicBloc>
  );
}
