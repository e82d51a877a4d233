// The phone's own sheet for handing a text to another app.

interface ShareSheet {
  /** False on a phone that has none; what the driver does with it is not told. */
  open(text: string): Promise<boolean>;
}

export const shareSheet: ShareSheet = {
  async open(text) {
    if (!('share' in navigator)) return false;
    try {
      await navigator.share({ text });
    } catch (error) {
      // Closed without a choice, or still open from the tap before.
      if (!['AbortError', 'InvalidStateError'].includes((error as Error).name)) return false;
    }
    return true;
  },
};
