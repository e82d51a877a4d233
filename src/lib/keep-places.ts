// Keeps the rows of a list where they were first seen, whatever their order is when they are read again: under the finger
// another one would take a tap that was not meant for it. New ones come last.

export function keepPlaces<T extends { id?: number | undefined }>(): (rows?: readonly T[]) => T[] {
  const places = new Map<number | undefined, number>();
  const placeOf = ({ id }: T) => places.get(id) ?? 0;
  return (rows = []) => {
    for (const { id } of rows) if (!places.has(id)) places.set(id, places.size);
    return rows.toSorted((one, other) => placeOf(one) - placeOf(other));
  };
}
