// Fields below each other. The app itself says what is wrong with them, and sends them.
import type { FormHTMLAttributes } from 'react';
import css from './Form.module.css';

interface Props extends Omit<FormHTMLAttributes<HTMLFormElement>, 'onSubmit'> {
  submit: () => unknown;
}

export const Form = ({ submit, className = '', ...rest }: Props) => (
  <form
    {...rest}
    className={`${css.form} ${className}`}
    noValidate
    onSubmit={event => {
      event.preventDefault();
      submit();
    }}
  />
);
