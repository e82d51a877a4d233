// The phone's clipboard.

interface Clipboard {
  /** Works right after a tap. */
  copy(text: string): Promise<void>;
}

export const clipboard: Clipboard = {
  copy: async text => navigator.clipboard.writeText(text),
};
