// The round values that the axis of a chart names.

/** From 0 on, five at most, a whole number apart: up to 17,500 these are 0, 5,000, 10,000 and 15,000. */
export function stepsUpTo(highest: number): number[] {
  const least = Math.max(1, highest / 4.99);
  const power = 10 ** Math.floor(Math.log10(least));
  const step = [1, 2, 5, 10].map(factor => factor * power).find(step => step >= least)!;
  return Array.from({ length: Math.floor(highest / step) + 1 }, (_, index) => index * step);
}
