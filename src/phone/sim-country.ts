// The country of the phone's SIM card. No browser tells it; callers have their own country to begin with.

interface SimCountry {
  code(): Promise<string | undefined>;
}

export const simCountry: SimCountry = {
  code: async () => undefined,
};
