import './CMSVideo.css';
import './texts/register.ts';
import type { CSSProperties } from 'react';
import { useI18nResource } from '#app/components/labels/I18NStateContext.tsx';
import { classNames } from '#app/helpers/classNames.ts';
import { cssUrl, getAbsoluteUrl, safeExternalUrl } from '#app/helpers/urls/urls.ts';
import { openInSystemBrowser } from '#app/platform/systemBrowser.ts';
import { type CmsVideoSettings, getFrameUrl, getVideoUrl, getYoutubeThumbnail } from './videoSource.ts';

export interface CMSVideoProps {
  video: CmsVideoSettings;
  /** Picks among the URLs and ids that are given per language. */
  displayLanguage: string | null | undefined;
  /** Width over height. */
  aspectRatio: number;
  className?: string | undefined;
  style?: CSSProperties | undefined;
}

/** A video element, an embedded player, or a poster that opens the video outside the app. */
export function CMSVideo({ video, displayLanguage, aspectRatio, className, style }: CMSVideoProps) {
  const url = safeExternalUrl(getVideoUrl(video, displayLanguage ?? '', window.location.protocol));
  const Player = video.url ? VideoFile : EmbeddedVideo;
  return (
    <div
      className={classNames('cmsvideo', !url && 'unavailable', className)}
      style={{ '--video-ratio': aspectRatio, ...style } as CSSProperties}
    >
      <Player key={url} video={video} url={url} />
    </div>
  );
}

interface PlayerProps {
  video: CmsVideoSettings;
  url: string | undefined;
}

function VideoFile({ video: { controls, autoplay, loop, poster, preload }, url }: PlayerProps) {
  return (
    <video
      src={url}
      controls={controls !== false}
      autoPlay={autoplay}
      // Without controls nobody can start the film, and phones only start silent ones by themselves.
      muted={autoplay && controls === false}
      loop={loop}
      poster={poster}
      preload={preload}
      playsInline
    />
  );
}

function EmbeddedVideo({ video, url }: PlayerProps) {
  const { translate, translateBag } = useI18nResource();
  const youtubeId = translateBag(video.youtube?.id);
  const poster = youtubeId ? getYoutubeThumbnail(youtubeId) : video.poster;
  const frame = !youtubeId && (
    <iframe
      title={translate('video.player')}
      src={url && getFrameUrl(url)}
      allow="autoplay"
      allowFullScreen
      loading="lazy"
      // The poster covers it.
      inert={Boolean(poster)}
    />
  );
  if (!poster || !url) return frame;
  return (
    <div className="video-wrapper">
      <div className="iframe-wrapper">
        {frame}
        <div className="dark-background" />
        <button
          type="button"
          className="video-background plainbtn"
          style={{ backgroundImage: cssUrl(poster) }}
          aria-label={translate('video.play')}
          // The system browser has no page against which to resolve a protocol-relative URL.
          onClick={() => openInSystemBrowser(url && getAbsoluteUrl(url))}
        >
          <span className="player">
            <span className="player-button clickable">
              <i className="velmar-player-play" />
            </span>
          </span>
        </button>
      </div>
    </div>
  );
}
