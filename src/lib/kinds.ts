// The small sets of names that several screens share.

export type TYPE_OF_START = 'CODEPARRAINAGE' | 'INSIDE' | 'LOGIN' | 'NOTATION' | 'REGISTER';
export type ProcessState = 'NONE' | 'LOADING' | 'SUCCESS' | 'ERROR' | 'EMPTY';
export type DisplayType = 'PROFIL' | 'CNI' | 'VEHICULE' | 'PERMIS' | 'ASSURANCE';
