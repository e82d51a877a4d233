// The control page's few means: elements, regions that are redrawn when their data change.

type Given<K extends keyof HTMLElementTagNameMap> = Partial<Omit<HTMLElementTagNameMap[K], 'dataset' | 'list'>> & {
  data?: Record<string, string>;
  list?: string;
};

/** Texts become text, never HTML. */
export function el<K extends keyof HTMLElementTagNameMap>(
  tag: K,
  { data, list, ...given }: Given<K> = {},
  ...children: (Node | string | undefined | false)[]
): HTMLElementTagNameMap[K] {
  const made = Object.assign(document.createElement(tag), given);
  Object.assign(made.dataset, data);
  if (list) made.setAttribute('list', list);
  made.append(...children.filter(child => child !== undefined && child !== false));
  return made;
}

/** A part of the page that is drawn anew only when its data have changed, so that nothing is torn from under a finger. */
export function region<T>(className: string, draw: (value: T) => (Node | string | undefined | false)[]) {
  const box = el('div', { className });
  let shown: string | undefined;
  return {
    box,
    show(value: T) {
      const now = JSON.stringify(value) ?? '';
      if (now === shown) return;
      shown = now;
      box.replaceChildren(...draw(value).filter(child => child !== undefined && child !== false));
    },
  };
}

const message = el('p', { className: 'message', role: 'status' });
export const messageBar = message;
let hide: ReturnType<typeof setTimeout>;
export function tell(text: string, isError = false) {
  message.textContent = text;
  message.dataset.state = isError ? 'error' : 'done';
  clearTimeout(hide);
  hide = setTimeout(() => delete message.dataset.state, 4000);
}

/** A button that does one thing and says how it went. */
export function action(text: string, act: () => Promise<string | void>, className = '') {
  const button = el('button', { type: 'button', textContent: text, className });
  button.onclick = async () => {
    button.disabled = true;
    try {
      const said = await act();
      if (said) tell(said);
    } catch (error) {
      tell((error as Error).message, true);
    }
    button.disabled = false;
  };
  return button;
}

/** One of a few, all in sight. */
export function choice<T extends string>(options: Record<T, string>, chosen: NoInfer<T>, changed?: (value: T) => void) {
  let value: T = chosen;
  const buttons = Object.entries<string>(options).map(([name, text]) => {
    const button = el('button', { type: 'button', textContent: text, ariaPressed: String(name === value) });
    button.onclick = () => {
      value = name as T;
      for (const other of buttons) other.ariaPressed = String(other === button);
      changed?.(value);
    };
    return button;
  });
  return { box: el('div', { className: 'choice', role: 'group' }, ...buttons), value: () => value };
}

export const field = (text: string, ...inputs: (Node | string)[]) =>
  el('label', { className: 'field' }, el('span', {}, text), ...inputs);
export const row = (...children: (Node | string | undefined | false)[]) => el('div', { className: 'row' }, ...children);
export const card = (title: string, ...children: (Node | string)[]) =>
  el('div', { className: 'card' }, el('h2', {}, title), ...children);
