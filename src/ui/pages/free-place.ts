// Finds the place at which a message covers nothing that the driver may want to tap next.

interface Edges {
  top: number;
  bottom: number;
}

/**
 * How far above the lower edge a bar of this height stands: as low as it can without touching a button; none where there is
 * no such place, as in a list of things to tap.
 */
export function freePlace(taken: readonly Edges[], height: number, screen: number, margin = 15): number | undefined {
  let bottom = screen - margin;
  for (const { top, bottom: end } of taken.toSorted((a, b) => b.bottom - a.bottom)) {
    const isTouched = end > bottom - height - margin / 2 && top < bottom + margin / 2;
    if (isTouched) bottom = top - margin / 2;
  }
  return bottom - height < margin / 2 ? undefined : screen - bottom;
}
