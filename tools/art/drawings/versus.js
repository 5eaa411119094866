// The versus screen's background: two halves that meet at a lightning bolt. The origin is the middle of the view.
import { rays } from './interface.js';
import { ink } from './palette.js';
import { clipped, disc, fill, move, stroke } from './shapes.js';

const halfWidth = 654, halfHeight = 368, beyond = 40; // beyond: how far the halves reach past the view's sides
const bolt = 'M94-400L6-38L-102 130L-22 146L-140 410';

// Dots that grow towards the lower edge.
const dots = (sign, colour) => Array.from({ length: 16 * 30 }, (_, i) => [Math.floor(i / 30), i % 30]).map(
  ([row, column]) => disc(sign * column * 24 + (row % 2) * 12 - 24, 100 + row * 18, 0.5 + row * 0.75, colour));

const side = (sign, colour, dotColour) => clipped(`${bolt}H${sign * (halfWidth + beyond)}V-400Z`, [
  fill('M-700-400H700V410H-700Z', colour),
  ...move(rays(1000, 14, '#ffffff', 0.15), { x: sign * 360 }),
  ...dots(sign, dotColour),
]);

export const versusBounds = {
  left: [-halfWidth - beyond, -halfHeight, 110, halfHeight],
  right: [-150, -halfHeight, halfWidth + beyond, halfHeight],
  bolt: [-150, -halfHeight, 110, halfHeight],
};
export const versusPictures = {
  left: side(-1, '#2f9fe0', '#2f7fbe'),
  right: side(1, '#f2573d', '#c8493f'),
  bolt: [[ink, 23], ['#ffe27a', 13], ['#ffffff', 5.5]].map(([colour, width]) => stroke(bolt, colour, width)),
};
