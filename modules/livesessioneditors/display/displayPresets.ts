/** A device on which a display is previewed, in CSS pixels. */
export interface DisplayPreset {
  code: string;
  label: string;
  width: number;
  height: number;
}

/**
 * The size is part of the label, so presets that share a name stay distinct: the two desktops read
 * "Desktop (1366x768)" and "Desktop (1920x1080)".
 */
const preset = (code: string, name: string, width: number, height: number): DisplayPreset => ({
  code,
  label: `${name} (${width}x${height})`,
  width,
  height,
});

export const defaultPreset = preset('desktop', 'Desktop', 1366, 768);

/**
 * Both exported lists spread this array, so they hold the same objects, and `defaultPreset` can be
 * found in either by identity.
 */
const desktops = [defaultPreset, preset('desktoplarge', 'Desktop', 1920, 1080)];

export const attendeePresets: readonly DisplayPreset[] = [
  preset('galaxys5', 'Galaxy S5', 360, 640),
  preset('iphone', 'iphone', 375, 667),
  preset('iphoneplus', 'iphone plus', 414, 736),
  preset('tablet', 'tablet', 768, 1024),
  preset('tabletland', 'tablet landscape', 1024, 768),
  ...desktops,
];

export const secondScreenPresets: readonly DisplayPreset[] = [...desktops, preset('forK', '4k', 3840, 2160)];
