// A browser that translates pages by itself, as Chrome does: each text gives way to an element of the browser's own.
import type { Page } from '@playwright/test';

export const translatePages = (page: Page) =>
  page.addInitScript(() => {
    const translate = () => {
      const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
      const found: Text[] = [];
      while (texts.nextNode()) found.push(texts.currentNode as Text);
      for (const text of found) {
        const { parentElement } = text;
        if (!parentElement?.translate || parentElement.matches('font, script, style, textarea')) continue;
        const translated = document.createElement('font');
        translated.textContent = text.data;
        text.replaceWith(translated);
      }
    };
    setInterval(translate, 50);
  });
