// A fighter under electric current: dark limbs with white bones, drawn over the fighter's parts of the same names.
import { centredIcon } from './icons.js';
import { builds, limbsOf } from './limbs.js';
import { ink, mix } from './palette.js';
import { clipped, disc, ellipse, fill, move, recoloured, rimmed, stroke } from './shapes.js';

const dark = mix(ink, '#5a6cff', 0.25), bone = '#f6f2ff';

const knuckled = (x, y, length, width) => [
  stroke(`M${x} ${y}V${y + length}`, bone, width),
  ...[y, y + length].flatMap(end => [-1, 1].map(side => disc(x + side * width * 0.5, end, width * 0.62, bone))),
];

const ribs = (width, height) => [
  stroke(`M0 ${6 - height}V-4`, bone, 7),
  ...[0.82, 0.64, 0.46, 0.3].map((share, i) => {
    const reach = width * (0.72 - i * 0.07), y = -height * share;
    return stroke(`M${-reach} ${y + 7}Q0 ${y - 7} ${reach} ${y + 7}`, bone, 6);
  }),
  fill(`M${-width * 0.55}-12Q0-2 ${width * 0.55}-12Q${width * 0.5} 8 0 8Q${-width * 0.5} 8 ${-width * 0.55}-12Z`, bone), disc(0, -2, 4, dark),
];

// The pictures by part; the left and the right limb share one.
export function xrayOf(build) {
  const { arm, forearm, armRadii: [, elbow], hand, thigh, shin, legRadii: [, knee], torso, chest, iconUnit } = builds[build];
  const limbs = limbsOf(build);
  const darkened = part => recoloured(limbs[part].fill.filter(shape => !shape.clip), () => dark);
  return {
    body: rimmed([fill(torso, dark), ...clipped(torso, ribs(...chest))]),
    head: move(centredIcon('skull', { y: -1, scale: 0.96 }), { y: -11 * iconUnit, scale: iconUnit }),
    arm: [...darkened('arm'), ...knuckled(0, 2, arm - 6, elbow * 0.55)],
    forearm: [...darkened('forearm'), ...knuckled(0, 3, forearm - 5, elbow * 0.55)],
    hand: [...darkened('hand'), ...[-0.45, 0, 0.45].map(x => stroke(`M${x * hand * 0.6} 0L${x * hand * 1.3} ${hand * 1.05}`, bone, hand * 0.22))],
    thigh: [...darkened('thigh'), ...knuckled(0, 3, thigh - 7, knee * 0.5)],
    shin: [...darkened('shin'), ...knuckled(0, 3, shin - 16, knee * 0.5)],
    foot: [...darkened('foot'), ellipse(0, 6, 5, 4, bone), stroke(`M3 10L${knee * 1.9} 13`, bone, 4)],
  };
}
