// Outfits, drawn on a chest of unit size: x from -1 to 1, with the middle of the front at 0.2; y from 0 at the neck to
// 1 at the belt. Buttons stay round, because their radius isn't scaled.
import svgpath from 'svgpath';
import { colours, light, shade } from './palette.js';
import { builds } from './limbs.js';
import { clipped, disc, ellipse, fill, rimmed, stroke } from './shapes.js';

const band = (top, bottom, colour) => fill(`M-1.4 ${top}H1.4V${bottom}H-1.4Z`, colour);
const button = (x, y, radius, colour) => ({ button: [x, y, radius], fill: colour });

const onChest = (drawing, width, height) => drawing.map(shape => (shape.button
  ? disc(shape.button[0] * width, (shape.button[1] - 1) * height, shape.button[2], shape.fill)
  : { ...shape, d: svgpath(shape.d).scale(width, height).translate(0, -height).round(2).toString() }));

export const outfits = {
  tee: (base, trim) => [band(0.93, 1.3, trim)],
  stripe: (base, trim) => [0.22, 0.5, 0.78].map(y => band(y, y + 0.13, trim)),
  suit: (base, trim) => [
    fill('M-.3-.1L.2.62L.72-.1Z', colours.white),
    fill('M.08.06H.34L.4.5L.2.68L.02.5Z', trim),
    fill('M-.34-.1L-.5.2L-.2.3L.2.72L.62.3L.9.2L.78-.1L.2.6Z', light(base, 0.18)),
    button(0.2, 0.84, 2.6, trim),
  ],
  vest: (base, trim) => [
    fill('M-.36-.1L-.14 1.3H.54L.78-.1Z', trim),
    fill('M-.36-.1L-.14 1.3H-.28L-.6-.1ZM.78-.1L.54 1.3H.68L1-.1Z', shade(base, 0.35)),
  ],
  bib: (base, trim) => [
    fill('M-.5.42H.86Q.9.72 1.4.74V1.4H-1.4V.74Q-.54.72-.5.42Z', trim),
    fill('M-.5.5L-.62-.2L-.36-.2L-.22.5ZM.86.5L.94-.2L.7-.2L.58.5Z', trim),
    button(-0.34, 0.5, 3.4, colours.yellow), button(0.72, 0.5, 3.4, colours.yellow),
    fill('M-.08.62H.44V.8Q.18.92-.08.8Z', shade(trim, 0.25)),
  ],
  hero: (base, trim) => [
    fill('M.18.18L.52.34L.42.62L.18.76L-.06.62L-.16.34Z', trim),
    band(0.88, 1.02, trim),
    fill('M.02.84H.36V1.06H.02Z', light(trim, 0.5)),
  ],
  robe: (base, trim) => [
    fill('M-.6-.1L.2.5L1-.1L1.3.1L.34.76V1.4H.06V.76L-.9.1Z', trim),
    band(0.76, 0.9, shade(trim, 0.3)),
  ],
  armor: (base, trim) => [
    fill('M-.8.1Q.2-.05 1.1.1Q1.1.6.2.72Q-.7.6-.8.1Z', light(base, 0.3)),
    fill('M.16.06H.24V.72H.16Z', shade(base, 0.25)),
    band(0.84, 1, trim),
  ],
  belly: (base, trim) => [ellipse(0.24, 0.62, 0.66, 0.48, trim)],
  cross: (base, trim) => [
    fill('M-1-.05L-.78-.2L1.1.86L.98 1.04Z', trim),
    band(0.88, 1.02, shade(trim, 0.25)),
    button(0.05, 0.42, 5, colours.yellow),
  ],
  coat: (base, trim) => [
    fill('M.1-.1H.3V1.4H.1Z', shade(base, 0.3)),
    ...[0.34, 0.58, 0.82].map(y => button(0.48, y, 2.8, trim)),
    fill('M-.5-.1L.2.2L.9-.1L.76-.3H-.4Z', trim),
  ],
  bare: (base, trim, skin) => [
    stroke('M.2.18V.6M-.34.42Q-.06.52.14.42M.26.42Q.46.52.74.42', skin.deep, 2.5),
    band(0.9, 1.4, trim),
  ],
};

const longSleeves = new Set(['suit', 'coat', 'robe', 'hero', 'armor', 'cross']);

// The colours of the limbs: sleeves, skin or trousers.
export function limbColours({ outfit, base, trim, skin, hands = skin.base }) {
  const sleeve = outfit === 'bare' ? hands : outfit === 'vest' ? trim : base;
  const legs = shade(base, 0.45);
  return { arm: sleeve, forearm: longSleeves.has(outfit) ? base : hands, hand: hands, thigh: legs, shin: legs };
}

export function torso({ build, outfit, base, trim, skin }) {
  const { torso: d, chest: [w, h] } = builds[build];
  return rimmed([
    fill(d, outfit === 'bare' ? skin.base : base),
    ...clipped(d, [
      ...onChest(outfits[outfit](base, trim, skin), w, h),
      fill(`M${-w * 1.6} ${-h * 1.3}H${-w * 0.62}Q${-w * 0.95} ${-h * 0.4} ${-w * 0.45} 20H${-w * 1.6}Z`, '#3a1248', { opacity: 0.2 }),
      ellipse(w * 0.12, -h - 2, w * 0.95, 16, '#3a1248', { opacity: 0.28 }),
    ]),
  ]);
}
