// What every command makes sure of before it begins, each told in one sentence.

export function giveUp(sentence) {
  console.error(sentence);
  process.exit(1);
}

const [major, minor] = process.versions.node.split('.').map(Number);
const isKnown = major === 20 ? minor >= 19 : major === 22 ? minor >= 12 : major > 22;
if (!isKnown) giveUp(`Node 20.19, 22.12 or a newer one is needed; this is ${process.version}.`);

export function checkPort(given) {
  if (!/^\d{1,5}$/.test(given) || given > 65_535) giveUp(`PORT has to be a number up to 65535, and is "${given}".`);
  return Number(given);
}
