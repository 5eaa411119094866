// Packs pictures into one image and lists them in a table. A picture is { drawing, bounds, more }; the fields of `more`
// are added to its entry in the table.
import { Resvg } from '@resvg/resvg-js';
import { image } from '../drawings/shapes.js';
import { packed } from './picture.js';
import { png } from './png.js';

export const scale = 2; // pixels for one unit
const extrusion = 4; // pixels around each picture that repeat its edge, for texture filtering
// Pictures are placed on a grid of this many pixels, so that floor pieces join without a seam in small mipmaps too.
const grid = 8;

export const sourcesOf = pictures => Object.entries(pictures).map(([name, { drawing, bounds, more }]) =>
  ({ name, more, ...image(drawing, bounds) }));

// Returns the files of the atlas `name`: its image and its table.
export function bakeAtlas(name, sources, format) {
  const sprites = sources.map(({ svg, pivot, ...source }) => {
    const { width, height, pixels } = new Resvg(svg, { fitTo: { mode: 'zoom', value: scale }, font: { loadSystemFonts: false } }).render();
    return { ...source, width, height, pixels, pivot: pivot.map(value => value * scale) };
  });
  const { width, height, places } = arranged(sprites.map(sprite => [sprite.width, sprite.height].map(onGrid)));

  const pixels = Buffer.alloc(width * height * 4);
  const regions = {};
  sprites.forEach((sprite, i) => {
    const [x, y] = places[i].map(value => value + extrusion);
    copyExtruded(sprite, pixels, width, x, y);
    const [px, py] = sprite.pivot;
    regions[sprite.name] = { x, y, w: sprite.width, h: sprite.height, px, py, ...(isOpaque(sprite) && { opaque: true }), ...sprite.more };
  });

  const picture = `${name.split('/').at(-1)}.${format}`;
  const lines = Object.entries(regions).map(([region, value]) => `    ${JSON.stringify(region)}: ${JSON.stringify(value)}`);
  return {
    [`${name}.${format}`]: (format === 'png' ? png : packed)({ width, height, pixels }),
    [`${name}.atlas.json`]: `{ "image": "${picture}", "scale": ${scale},\n  "regions": {\n${lines.join(',\n')}\n  } }\n`,
  };
}

const isOpaque = ({ pixels }) => pixels.every((value, i) => i % 4 !== 3 || value === 255);

const onGrid = size => Math.ceil((size + 2 * extrusion) / grid) * grid;

function copyExtruded({ width, height, pixels: source }, target, stride, left, top) {
  const row = Buffer.alloc((width + 2 * extrusion) * 4);
  for (let y = -extrusion; y < height + extrusion; y++) {
    const from = Math.min(height - 1, Math.max(0, y)) * width * 4;
    source.copy(row, extrusion * 4, from, from + width * 4);
    for (let i = 0; i < extrusion; i++) {
      source.copy(row, i * 4, from, from + 4);
      source.copy(row, (extrusion + width + i) * 4, from + (width - 1) * 4, from + width * 4);
    }
    row.copy(target, ((top + y) * stride + left - extrusion) * 4);
  }
}

// Tries several widths. Keeps the smallest area, or a squarer one that is hardly larger.
function arranged(sizes) {
  const widest = Math.max(...sizes.map(([w]) => w));
  const area = sizes.reduce((sum, [w, h]) => sum + w * h, 0);
  const cost = ({ width, height }) => width * height * (1 + 0.04 * Math.max(width / height, height / width));
  let best;
  for (let width = widest; ; width = Math.ceil(width * 1.07 / 4) * 4) {
    const attempt = arrangedIn(width, sizes);
    if (attempt.height <= 4096 && !(best && cost(best) <= cost(attempt))) best = attempt;
    if (width > Math.max(widest, 1.6 * Math.sqrt(area))) break;
  }
  if (!best) throw Error('The pictures of an atlas do not fit into 4096 x 4096 pixels');
  return best;
}

// Places each picture, the tallest first, at the smallest possible y.
function arrangedIn(width, sizes) {
  const order = sizes.map((_, i) => i).sort((a, b) => sizes[b][1] - sizes[a][1] || sizes[b][0] - sizes[a][0]);
  let skyline = [{ x: 0, y: 0, w: width }], height = 0;
  const places = [];
  for (const index of order) {
    const [w, h] = sizes[index];
    let best;
    skyline.forEach(({ x }, start) => {
      if (x + w > width) return;
      let y = 0;
      for (let i = start; i < skyline.length && skyline[i].x < x + w; i++) y = Math.max(y, skyline[i].y);
      if (!best || y < best.y) best = { x, y };
    });
    places[index] = [best.x, best.y];
    height = Math.max(height, best.y + h);

    const right = best.x + w;
    skyline = [
      ...skyline.filter(step => step.x < best.x).map(step => ({ ...step, w: Math.min(step.w, best.x - step.x) })),
      { x: best.x, y: best.y + h, w },
      ...skyline.filter(step => step.x + step.w > right).map(step => {
        const x = Math.max(step.x, right);
        return { x, y: step.y, w: step.x + step.w - x };
      }),
    ];
  }
  return { width, height, places };
}
