// The emoji icons as drawings on their 32 x 32 grid.
import { createRequire } from 'node:module';
import svgpath from 'svgpath';
import { brightness, mix } from './palette.js';
import { boundsOf, boxPath, ellipsePath, move } from './shapes.js';

const { icons } = createRequire(import.meta.url)('@iconify-json/fluent-emoji-flat/icons.json');

export const hasIcon = name => Object.hasOwn(icons, name);

export function icon(name) {
  if (!hasIcon(name)) throw Error(`There is no icon "${name}"`);
  const [, inherited = '#000'] = icons[name].body.match(/<g fill="(#\w+)"/) ?? [];
  return [...icons[name].body.matchAll(/<(path|circle|ellipse|rect)\b([^>]*)\/>/g)].map(([, tag, text]) => {
    const value = Object.fromEntries([...text.matchAll(/([\w-]+)="([^"]*)"/g)].map(([, key, v]) => [key, v]));
    const number = key => Number(value[key] ?? 0);
    const d = tag === 'path' ? value.d
      : tag === 'rect' ? boxPath(number('x'), number('y'), number('width'), number('height'), number('rx'))
      : ellipsePath(number('cx'), number('cy'), number('rx') || number('r'), number('ry') || number('r'));
    return { d, fill: value.fill ?? inherited, rule: value['fill-rule'], opacity: value.opacity && Number(value.opacity) };
  });
}

export const centredIcon = (name, placement = {}) => move(move(icon(name), { x: -16, y: -16 }), placement);

// Splits each shape into its separate parts; `order` is the shape's place in the icon.
export const islands = drawing => drawing.flatMap((shape, order) => {
  const groups = [];
  for (const part of svgpath(shape.d).abs().toString().match(/M[^M]*/g)) {
    let merged = { d: part, bounds: boundsOf([{ d: part }]) };
    for (const group of groups.filter(({ bounds }) => overlaps(bounds, merged.bounds))) {
      merged = { d: group.d + merged.d, bounds: union(group.bounds, merged.bounds) };
      groups.splice(groups.indexOf(group), 1);
    }
    groups.push(merged);
  }
  return groups.map(group => ({ ...shape, ...group, order }));
});
const overlaps = (a, b) => a[0] < b[2] && b[0] < a[2] && a[1] < b[3] && b[1] < a[3];
const union = (a, b) => [Math.min(a[0], b[0]), Math.min(a[1], b[1]), Math.max(a[2], b[2]), Math.max(a[3], b[3])];

const areaOf = shape => {
  const [left, top, right, bottom] = boundsOf([shape]);
  return (right - left) * (bottom - top);
};

// Paints a drawing in one colour, except the fills to `keep`. Shapes that were lighter or darker than the average
// remain so.
export function repainted(drawing, colour, keep = () => false) {
  const painted = drawing.filter(shape => !keep(shape.fill));
  if (!colour || !painted.length) return drawing;
  const areas = painted.map(areaOf);
  const total = areas.reduce((sum, area) => sum + area, 0);
  const average = painted.reduce((sum, shape, i) => sum + brightness(shape.fill) * areas[i], 0) / total;
  return drawing.map(shape => {
    if (keep(shape.fill)) return shape;
    const difference = brightness(shape.fill) - average;
    return { ...shape, fill: difference > 0
      ? mix(colour, '#ffffff', Math.min(0.85, difference * 1.1))
      : mix(colour, '#20102c', Math.min(0.8, -difference * 1.6)) };
  });
}

export function mainColour(drawing) {
  const areas = {};
  for (const shape of drawing) areas[shape.fill] = (areas[shape.fill] ?? 0) + areaOf(shape);
  return Object.keys(areas).reduce((best, colour) => (areas[colour] > areas[best] ? colour : best));
}
