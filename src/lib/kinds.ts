// The small sets of names that several screens share.

/** How the home shell was opened. */
export type TYPE_OF_START = 'CODEPARRAINAGE' | 'INSIDE' | 'LOGIN' | 'NOTATION' | 'REGISTER';
/** The state of a list that is loaded from the back end. */
export type ProcessState = 'NONE' | 'LOADING' | 'SUCCESS' | 'ERROR' | 'EMPTY';
/** The kinds of document photos. */
export type DisplayType = 'PROFIL' | 'CNI' | 'VEHICULE' | 'PERMIS' | 'ASSURANCE';
