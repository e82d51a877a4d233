// Stars to tap, and stars to read.
import { useState } from 'react';
import { Stars } from '../../../ui/fields/Stars';

export function Ratings() {
  const [value, rate] = useState(0);
  return (
    <>
      <Stars value={value} onRatingChanged={rate} />
      {[0, 3, 5].map(value => (
        <Stars key={value} value={value} />
      ))}
    </>
  );
}
