// The picture of an answer on travel habits: what it is about, crossed out for a "never".
import { createElement } from 'react';
import type { Asked } from '../../lib/travel-preferences';
import css from './AnswerPicture.module.css';
import { answerIcons, questionIcons } from './travel-icons';

export const AnswerPicture = ({ asked, answer = '' }: { asked: Asked; answer?: string | undefined }) => (
  <span className={css.picture} data-answer={answer} aria-hidden>
    {createElement(answerIcons.get(answer) ?? questionIcons[asked])}
  </span>
);
