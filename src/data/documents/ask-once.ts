// The document database for a worker: one request for each question, and no connection that stays open.
import { initializeApp } from 'firebase/app';
import { collection, getDocs, initializeFirestore, limit, orderBy, query, where } from 'firebase/firestore/lite';
import { build, connect, read } from './query';
import type { Found, Query } from './query';

const sdk = { collection, limit, orderBy, query, where, db: connect({ initializeApp, initializeFirestore }) };

export const ask = async <T>(question: Query<T>): Promise<Found<T>[]> =>
  (await getDocs(build(sdk, question))).docs.map(read<T>);
