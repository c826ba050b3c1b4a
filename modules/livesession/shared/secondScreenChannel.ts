/** Carries the board's `SecondScreenData` to the live's second screens in the same browser. */
export const secondScreenChannel = (liveId: string) => new BroadcastChannel(`livesessionwall.${liveId}`);
