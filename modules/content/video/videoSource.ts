import type { Label } from '#app/types/texts.ts';

/** URLs and ids are one text, or one per language. */
export interface CmsVideoSettings {
  /** A video file. */
  url?: Label;
  /** A player page, shown in a frame. */
  customPlayerUrl?: Label;
  dailymotion?: { id?: Label };
  youtube?: { id?: Label };
  controls?: boolean;
  autoplay?: boolean;
  loop?: boolean;
  poster?: string;
  preload?: string;
  /** Width over height, in the gallery's full-screen view. */
  aspectRatio?: number;
}

/** No fallback: a video in another language is not a translation. */
const inLanguage = (value: Label | undefined, language: string): string | undefined =>
  (typeof value === 'string' ? value : value?.[language]) || undefined;

/** `pageProtocol` is "file:" inside a phone shell, where a protocol-relative URL would name a file. */
export function getVideoUrl(
  { url, customPlayerUrl, dailymotion, youtube }: CmsVideoSettings,
  language: string,
  pageProtocol: string,
): string | undefined {
  if (url || customPlayerUrl) return inLanguage(url || customPlayerUrl, language);
  const dailymotionId = inLanguage(dailymotion?.id, language);
  if (dailymotionId) {
    const scheme = /^https?:$/.test(pageProtocol) ? '' : 'https:';
    return `${scheme}//www.dailymotion.com/embed/video/${dailymotionId}`;
  }
  const youtubeId = inLanguage(youtube?.id, language);
  return youtubeId && `https://www.youtube.com/watch?v=${youtubeId}`;
}

/** Whether there is a video for the language. */
export const hasVideo = (video: CmsVideoSettings | undefined, language: string | null): boolean =>
  Boolean(video && getVideoUrl(video, language ?? '', 'https:'));

/** Dailymotion's player starts muted. */
export const getFrameUrl = (url: string): string =>
  /\/\/www\.dailymotion\.com\/embed\/video\/[^?]*$/.test(url) ? `${url}?mute=1` : url;

export const getYoutubeThumbnail = (id: string): string => `https://img.youtube.com/vi/${id}/0.jpg`;
