// What the app uses of the document database's SDK, so that the build leaves out the rest.
export { initializeApp } from 'firebase/app';
export {
  arrayUnion,
  arrayRemove,
  collection,
  doc,
  getDoc,
  getDocFromCache,
  getDocFromServer,
  getDocsFromServer,
  initializeFirestore,
  limit,
  onSnapshot,
  orderBy,
  query,
  setDoc,
  Timestamp,
  updateDoc,
  where,
  writeBatch,
} from 'firebase/firestore';
