// The picture of an answer on travel habits: what it is about, crossed out for a "never".
import { createElement } from 'react';
import type { Asked } from '../../../lib/travel-preferences';
import { answerIcons, questionIcons } from '../../../ui/cards/travel-icons';
import css from './AnswerPicture.module.css';

export const AnswerPicture = ({ asked, answer = '' }: { asked: Asked; answer?: string | undefined }) => (
  <span className={css.picture} data-answer={answer} aria-hidden>
    {createElement(answerIcons.get(answer) ?? questionIcons[asked])}
  </span>
);
