export const ink = '#2b1a3a';
const dusk = '#3a1248';

// The colours that assets/*.art.json refer to by name.
export const colours = {
  red: '#e8434f', orange: '#ff8a3c', yellow: '#ffd35a', green: '#58b957', forest: '#2f7d5b', teal: '#2fc4b2', blue: '#3f86e0', navy: '#34478f',
  purple: '#8a5bd0', pink: '#ff7fa8', white: '#f6f2ff', silver: '#b9b4c9', dark: '#4b3b5c', brown: '#8a5a3c', sand: '#e9c08f', maroon: '#8c2f52',
};

// `icon` is the ending of the names of icons with this skin colour.
export const skins = {
  light: { icon: '-light', base: '#ffd7c2', lid: '#f4c6ad', deep: '#e5af93' },
  'medium-light': { icon: '-medium-light', base: '#eebfaa', lid: '#e4b29a', deep: '#d19479' },
  medium: { icon: '-medium', base: '#c68d7b', lid: '#bb806e', deep: '#ab6a55' },
  'medium-dark': { icon: '-medium-dark', base: '#966661', lid: '#8b5c56', deep: '#75443e' },
  dark: { icon: '-dark', base: '#573739', lid: '#4e3233', deep: '#3d2123' },
  blue: { icon: '', base: '#26c9fc', lid: '#00a6ed', deep: '#0084ce' },
};
const skinFills = new Set(['#f1b99b', '#fff0e8', '#ffc83d', '#fdbb11', '#ed9200',
  ...Object.values(skins).flatMap(({ base, lid, deep }) => [base, lid, deep])]);
export const isSkin = colour => skinFills.has(colour);

const channels = colour => {
  const hex = colour.length === 4 ? [...colour.slice(1)].map(c => c + c).join('') : colour.slice(1);
  return [0, 2, 4].map(i => parseInt(hex.slice(i, i + 2), 16));
};
const toHex = values => '#' + values.map(v => Math.round(Math.min(255, Math.max(0, v))).toString(16).padStart(2, '0')).join('');

export const mix = (a, b, share) => {
  const to = channels(b);
  return toHex(channels(a).map((v, i) => v + (to[i] - v) * share));
};
export const shade = (colour, share = 0.22) => mix(colour, dusk, share);
export const light = (colour, share = 0.25) => mix(colour, '#ffffff', share);
export const multiply = (a, b) => {
  const by = channels(b);
  return toHex(channels(a).map((v, i) => v * by[i] / 255));
};
export const brightness = colour => {
  const [r, g, b] = channels(colour);
  return (r * 0.3 + g * 0.59 + b * 0.11) / 255;
};
