// The shared components, each in its states, as the development page shows them.
import type { ComponentType } from 'react';
import { PhoneFields } from './PhoneFields';

export const components: Record<string, ComponentType> = {
  PhoneField: PhoneFields,
};
