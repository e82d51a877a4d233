// The simulator that this page controls.
import { connect } from '../remote';

export const simulator = connect('/');
