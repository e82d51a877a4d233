// The app that is only tried talks to the simulator, whatever the company has set for its own.

export const trial = { envDir: false, envPrefix: 'NO_SETTING_' } as const;
