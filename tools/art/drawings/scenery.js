// Moving figures in the scenery, as parts around their joints. Like all scenery, they have no rim, and their colours
// are faded.
import { light, mix, shade } from './palette.js';
import { box, disc, ellipse, fill, recoloured, stroke } from './shapes.js';

const hazed = (colour, haze, parts) => Object.fromEntries(Object.entries(parts).map(([part, drawing]) =>
  [part, recoloured(drawing, c => mix(c, colour, haze))]));

// ---- Deer, facing left
const coat = '#b9774a', cream = '#f0dcb8', hoof = '#4a3550', horn = '#d9c09a';
const leg = colour => [stroke('M0-4V34', colour, 8), stroke('M0 30V41', colour, 5.5), stroke('M0 40V44', hoof, 7)];
const deer = hazed('#274a52', 0.35, {
  leg: leg(coat), leg_far: leg(shade(coat, 0.3)),
  body: [
    fill('M-40-8Q-42-24-24-26H24Q42-26 42-8Q42 10 24 12Q0 6-22 12Q-38 10-40-8Z', coat), fill('M-36 2Q0-8 38 2Q38 10 24 12Q0 6-22 12Q-34 10-36 2Z', cream),
    ...[[-14, -16], [2, -19], [18, -16], [28, -8], [8, -10]].map(([x, y]) => disc(x, y, 2.6, cream)),
  ],
  tail: [fill('M-2-5Q12-10 15 2Q10 12 2 12Z', coat), fill('M1 0Q9 0 10 7Q6 11 2 11Z', cream)],
  neck: [fill('M-12 8Q-14-26-11-46H5Q8-22 17 4Q4 16-12 8Z', coat)],
  head: [
    stroke('M4-8Q14-22 8-40M9-22Q20-26 22-36M10-30Q2-36 0-44', horn, 4), fill('M8-6Q22-18 28-8Q20 2 8 0Z', shade(coat, 0.2)),
    fill('M-34 4Q-34-6-16-10Q0-16 12-8Q16 4 4 10Q-14 14-28 12Q-34 10-34 4Z', coat), ellipse(-29, 5, 6, 6, cream), disc(-33, 3, 3, hoof), disc(-8, -2, 2.8, hoof),
  ],
});

// ---- Lunar rover, from its side
const silver = '#d8d4ea', gold = '#f2b84b', dark = '#4a3a78';
const rover = hazed('#6a55b8', 0.35, {
  wheel: [disc(0, 0, 16, dark), disc(0, 0, 9, silver), stroke('M-9 0H9M0-9V9', dark, 3), disc(0, 0, 3, dark)],
  body: [
    stroke('M-44 4L-22-10H24L44 4M0-10V4', dark, 6), box(-40, -34, 80, 24, 5, silver), box(-40, -18, 80, 8, 2, gold), box(14, -30, 18, 8, 2, dark),
    stroke('M-28-34V-58', dark, 4), fill('M-58-64Q-44-48-28-54L-54-72Z', light(silver, 0.3)), stroke('M-44-62L-54-70', dark, 3),
    fill('M8-34L16-48H46L40-34Z', mix('#3f86e0', dark, 0.3)), stroke('M20-41H40', light('#3f86e0', 0.4), 2.5),
  ],
  mast: [stroke('M0 0V-30', dark, 4), box(-12, -46, 24, 17, 4, silver), disc(-5, -37, 4.5, dark), disc(6, -37, 4.5, dark)],
});

export const scenery = { deer, lunar_rover: rover };
