// Texts with named places in braces, such as "/users/{id}": the compiler reads the names out of the text.

export type Names<T extends string> = T extends `${string}{${infer Name}}${infer Rest}` ? Name | Names<Rest> : never;
export type Values<T extends string> = { [name in Names<T>]: string | number };

export const fill = (
  text: string,
  values: Record<string, string | number>,
  write: (value: string) => string = String,
) => text.replace(/\{(\w+)\}/g, (_, name: string) => write(String(values[name])));
