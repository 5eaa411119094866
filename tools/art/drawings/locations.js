// A location (a row of assets/locations.art.json): its sun, moon or planet, cloud and stars, and three strips of
// scenery that repeat seamlessly every `period`. In a strip, y = 0 is the foot of the scenery, and the ground below is
// filled down to `depth`. Scenery is drawn without dark outlines.
import { centredIcon } from './icons.js';
import { rays } from './interface.js';
import { ink, light, mix, shade } from './palette.js';
import { boundsOf, box, boxPath, clipped, disc, ellipse, faded, fill, move, recoloured, stroke } from './shapes.js';

export const period = 1024;
export const depth = 100;

export const scenery = {
  Desert({ far, middle, near, middleProps = [], nearProps = [] }) {
    const dunes = hillLine(70, 2, 1), nearDunes = hillLine(56, 1, 4);
    return {
      far: [
        ...[[40, 170, 100], [330, 250, 170], [620, 180, 70], [790, 230, 150]].flatMap(sizes => mesa(far, ...sizes)),
        ...hills(far, hillLine(44, 2, 4), 0.12),
      ],
      middle: [
        ...hills(middle, dunes),
        ...props(middle, dunes, middleProps),
      ],
      near: [
        ...hills(near, nearDunes),
        ...props(near, nearDunes, nearProps),
      ],
    };
  },
  Brooklyn({ far, middle, near, nearProps = [] }) {
    return {
      far: [...houses(mix(far, '#e8f0fb', 0.35), { seed: 5, count: 11, low: 50, high: 170 }), ...bridge(far), ...ground(far)],
      middle: [
        ...houses(middle, { seed: 8, count: 8, low: 90, high: 190, lit: 0.9, window: mix(middle, '#ffe9c0', 0.5), cornice: true }),
        ...ground(middle),
      ],
      near: [
        ...wall(near, 44), ...ground(shade(near, 0.3)), ...lamps(near, [130, 642], '#fff3c4'),
        ...props(near, () => 6, nearProps),
      ],
    };
  },
  Cemetry({ far, middle, near, farProps = [], nearProps = [] }) {
    const back = hillLine(110, 1, 1), front = hillLine(80, 2, 3), grass = hillLine(34, 2, 5);
    return {
      far: [
        ...props(far, back, farProps, 0.6), ...crosses(far, back, [60, 480, 560, 820, 900]), ...hills(far, back, 0.12),
      ],
      middle: [
        ...bareTree(middle, 150, front(150), 1.1), ...bareTree(middle, 700, front(700), 0.85),
        ...crosses(middle, front, [330, 420, 900]), ...hills(middle, front, 0.1),
      ],
      near: [
        ...fence(shade(near, 0.35)), ...hills(near, grass, 0.18),
        ...props(near, grass, nearProps),
      ],
    };
  },
  City({ far, middle, near, nearProps = [] }) {
    return {
      far: [...houses(far, { seed: 3, count: 12, low: 120, high: 260 }), ...ground(far)],
      middle: [...houses(middle, { seed: 11, count: 9, low: 100, high: 215, lit: 0.4, window: '#ffd48a' }), ...ground(middle)],
      near: [
        ...houses(near, { seed: 21, count: 7, low: 50, high: 120, lit: 0.5, window: '#ffcf6b' }), ...ground(shade(near)),
        ...lamps(near, [200, 712], '#ffe6a6'),
        ...props(near, () => 6, nearProps),
      ],
    };
  },
  Space({ far, middle, near, nearProps = [] }) {
    const back = hillLine(130, 2, 2), front = hillLine(80, 1, 5), rocks = hillLine(50, 2, 1);
    return {
      far: [...hills(far, back, 0.12), ...craters(far, back, [380, 650])],
      middle: [
        ...dome(middle, 250, front(250) + 10, 70), ...dome(middle, 345, front(345) + 10, 42),
        ...hills(middle, front, 0.15), ...craters(middle, front, [80, 520, 820]),
      ],
      near: [
        ...hills(near, rocks, 0.2), ...craters(near, rocks, [330, 610, 960]),
        ...props(near, rocks, nearProps),
      ],
    };
  },
};

// A picture that moves across a strip, such as a helicopter.
export const crossingOf = (look, icon, layer, scale) => hazed(look[layer], centredIcon(icon, { scale }));

const isNight = name => ['Cemetry', 'City', 'Space'].includes(name);

export function locationOf({ name, ...look }) {
  return {
    strips: Object.fromEntries(Object.entries(scenery[name](look)).map(([layer, drawing]) => [layer, wrapped(drawing)])),
    light: name === 'Space' ? planet : isNight(name) ? moon : sun,
    cloud: faded(isNight(name) ? 0.16 : 0.85, cloud),
    stars: isNight(name) ? stars : [],
  };
}

// The menu's background: the city's roofs at dusk. It is a single opaque picture, since each transparent layer over it
// would take as long to draw as the picture itself.
const [wide, high] = [1612, 736], dusk = '#3a2a86'; // wide enough for long phones
export const roofsBounds = [-wide / 2, -high / 2, wide / 2, high / 2];
export function roofsOf(look) {
  const { strips } = locationOf(look);
  const feet = { far: 200, middle: 150, near: 60 }; // height above the lower edge
  return [
    { ...box(-wide / 2, -high / 2, wide, high, 0, dusk), gradient: look.sky },
    ...Object.entries(strips).flatMap(([layer, drawing]) => [0, 1].flatMap(
      i => move(drawing, { x: 1.3 * i * period - wide / 2, y: high / 2 - feet[layer], scale: 1.3 })
    )),
    box(-wide / 2, -high / 2, wide, high, 0, dusk, { opacity: 0.5 }),
    ...move(rays(1300, 16, '#ffffff', 0.12), { x: -379, y: -15 }), // from behind the menu's fighter
  ];
}

// The menu's background for upright windows: the fighter stands in front of the moonlit roofs, and the buttons lie on
// the dark area below.
const [tallWide, tallHigh] = [736, 1600], street = '#33245f';
export const tallRoofsBounds = [-tallWide / 2, -tallHigh / 2, tallWide / 2, tallHigh / 2];
export function tallRoofsOf(look) {
  const { strips, light: shining, stars: above } = locationOf(look);
  const feet = { far: -60, middle: -20, near: 50 }; // units below the picture's middle
  const whole = [-tallWide / 2, -tallHigh / 2, tallWide, tallHigh, 0];
  return [
    { ...box(-tallWide / 2, -tallHigh / 2, tallWide, tallHigh / 2 + 60, 0, dusk), gradient: look.sky },
    ...Object.entries(strips).flatMap(([layer, drawing]) => move(drawing, { x: -tallWide / 2, y: feet[layer], scale: 1.1 })),
    box(-tallWide / 2, 90, tallWide, tallHigh / 2, 0, street),
    box(...whole, dusk, { opacity: 0.5 }),
    ...move(above, { x: -tallWide / 2, y: -tallHigh / 2 + 40, scale: 1.1 }),
    ...faded(0.7, move(shining, { x: 230, y: -370 })),
    ...move(rays(1300, 16, '#ffffff', 0.1), { y: -320, turn: 360 / 64 }), // from behind the fighter
  ];
}

export const stripBounds = drawing => [0, Math.floor(boundsOf(drawing)[1]), period, depth];

// The colour at a strip's lower edge.
export const colourBelow = drawing => drawing.filter(shape => {
  const [left, , right, bottom] = boundsOf([shape]);
  return shape.fill && !shape.clip && left <= 0 && right >= period && bottom >= depth;
}).at(-1).fill;

const sun = [disc(0, 0, 120, '#fff7d2', { opacity: 0.35 }), disc(0, 0, 86, '#fff7d2', { opacity: 0.5 }), disc(0, 0, 58, '#fffbe6')];
const moon = [
  disc(0, 0, 84, '#fff3cf', { opacity: 0.16 }), disc(0, 0, 58, '#fff3cf'),
  ...[[-18, -14, 12], [16, 16, 16], [20, -24, 7]].map(([x, y, r]) => disc(x, y, r, '#ecdcae')),
];
const planet = centredIcon('ringed-planet', { scale: 7 });
const cloud = [fill('M-70 20a22 22 0 0 1 6-42a34 34 0 0 1 62-10a26 26 0 0 1 44 12a20 20 0 0 1 12 40Z', '#ffffff')];

// A random sequence that is the same each time the pictures are baked.
function randomFrom(seed) {
  return (low, high) => {
    seed = seed * 16807 % 2147483647;
    return low + seed / 2147483647 * (high - low);
  };
}

const starAt = randomFrom(7);
const stars = Array.from({ length: 60 }, () => disc(starAt(3, period - 3), starAt(0, 420), starAt(1, 3), '#ffffff', { opacity: starAt(0.3, 0.9) }));

// If a shape crosses one edge of the strip, it is repeated at the other edge.
const wrapped = drawing => drawing.flatMap(shape => {
  const [left, , right] = boundsOf([shape]);
  return [shape, ...(right > period ? move([shape], { x: -period }) : []), ...(left < 0 ? move([shape], { x: period }) : [])];
});

const ground = colour => [box(0, -1, period, depth + 1, 0, colour)];

const hillLine = (height, waves, phase) => x => {
  const angle = x / period * 2 * Math.PI;
  return -height * (0.55 + 0.3 * Math.sin(waves * angle + phase) + 0.15 * Math.sin((waves * 2 + 1) * angle + phase * 2));
};

function hills(colour, line, edge = 0.25) {
  const top = Array.from({ length: 65 }, (_, i) => `${i * 16} ${line(i * 16).toFixed(1)}`).join('L');
  const outline = `M${top}V${depth}H0Z`;
  return [fill(outline, colour), ...clipped(outline, [stroke(`M${top}`, light(colour, edge), 20)])];
}

// Makes a drawing look distant.
const hazed = (colour, drawing, haze = 0.35) => recoloured(drawing, c => mix(c, colour, haze));

// Icons that stand on a line.
const props = (colour, line, list, haze) => list.flatMap(([icon, x, scale]) =>
  hazed(colour, centredIcon(icon, { x, y: line(x) + 8 - 14 * scale, scale }), haze));

function mesa(colour, x, width, height) {
  const right = `${x + width + 12} ${-height * 0.6}L${x + width + 34} ${-height * 0.5}L${x + width + 50} 0`;
  return [
    fill(`M${x - 34} 0L${x} ${-height}L${x + width} ${-height - 5}L${right}Z`, colour),
    fill(`M${x} ${-height}L${x + width} ${-height - 5}L${x + width + 4} ${11 - height}L${x - 4} ${16 - height}Z`, light(colour, 0.35)),
    fill(`M${x + width * 0.62} ${14 - height}L${x + width + 4} ${11 - height}L${right}H${x + width * 0.7}Z`, mix(colour, '#c77a55', 0.16)),
  ];
}

function houses(colour, { seed, count, low, high, lit = 0, window, cornice = false }) {
  const random = randomFrom(seed);
  const widths = Array.from({ length: count }, () => random(0.7, 1.3));
  const unit = period / widths.reduce((sum, width) => sum + width, 0);
  let x = 0;
  return widths.flatMap(share => {
    const left = x, w = share * unit, h = random(low, high), roof = random(0, 1), tone = mix(colour, '#ffffff', random(0, 0.08));
    x += w;
    const windows = [];
    for (let y = 18 - h; lit && y < -24; y += 28) {
      for (let column = 0, columns = Math.floor((w - 14) / 22); column < columns; column++) {
        if (random(0, 1) < lit) windows.push(box(left + (w - columns * 22) / 2 + column * 22 + 6, y, 10, 15, 2, window));
      }
    }
    return [
      ...(roof < 0.25 ? [box(left + w * 0.25, -h - 16, w * 0.5, 17, 0, tone), box(left + w * 0.48, -h - 44, 4, 30, 0, tone)]
        : roof < 0.45 ? [fill(`M${left + 2} ${-h}L${left + w / 2} ${-h - 26}L${left + w - 2} ${-h}Z`, tone)]
        : roof < 0.7 ? waterTank(shade(tone, 0.12), left + w * 0.6, -h) : []),
      box(left, -h, w + 0.5, h, 0, tone),
      ...(cornice ? [box(left - 3, -h - 3, w + 6, 9, 2, light(tone, 0.3))] : []),
      ...windows,
    ];
  });
}
const waterTank = (colour, x, y) => [
  stroke(`M${x - 8} ${y}v-14M${x + 8} ${y}v-14`, colour, 3), box(x - 12, y - 34, 24, 22, 2, colour),
  fill(`M${x - 14} ${y - 33}L${x} ${y - 46}L${x + 14} ${y - 33}Z`, colour),
];

function bridge(colour) {
  const stone = shade(colour, 0.12), towers = [256, 768], deck = -62, top = -215;
  const cable = x => `${x} ${(top + 12 + 130 * Math.sin(Math.PI * ((x + 256) % 512) / 512)).toFixed(1)}`;
  const along = (step, draw) => Array.from({ length: period / step + 1 }, (_, i) => draw(i * step));
  const arch = (from, to) => `M${from} ${deck}V${top + 56}Q${(from + to) / 2} ${top + 30} ${to} ${top + 56}V${deck}Z`;
  return [
    stroke(along(32, x => `M${cable(x)}V${deck}`).join(''), stone, 2), stroke(`M${along(16, cable).join('L')}`, stone, 5),
    box(0, deck, period, 12, 0, stone),
    ...towers.flatMap(x => [
      fill(`M${x - 34} 0V${top}H${x + 34}V0Z${arch(x - 22, x - 4)}${arch(x + 4, x + 22)}`, stone, { rule: 'evenodd' }),
      box(x - 39, top - 6, 78, 12, 2, stone),
    ]),
  ];
}

function wall(colour, height) {
  const bricks = [];
  for (let row = 0; row * 11 < height - 8; row++) {
    for (let x = row % 2 ? 16 : 0; x < period; x += 64) bricks.push(boxPath(x + 2, 12 - height + row * 11, 26, 8, 1));
  }
  return [box(0, -height, period, height + 1, 0, colour), fill(bricks.join(''), light(colour, 0.12)), box(0, -height - 4, period, 10, 0, light(colour, 0.3))];
}

const lamps = (colour, xs, glow) => xs.flatMap(x => [
  stroke(`M${x} 4V-120Q${x}-138 ${x + 20}-138`, shade(colour, 0.5), 6), disc(x + 26, -132, 26, glow, { opacity: 0.25 }), disc(x + 26, -134, 9, glow),
]);

const crosses = (colour, line, xs) => xs.map(x => stroke(`M${x} ${line(x) + 8}v-34m-10 10h20`, colour, 7));

const bareTree = (colour, x, y, scale) => move([
  stroke('M0 10V-70', colour, 16), stroke('M0-60Q-4-100-34-122M0-70Q8-110 36-134M-2-40Q-34-58-50-86M2-52Q30-66 54-80', colour, 8),
  stroke('M-20-108Q-22-128-14-146M22-116Q40-116 56-124M-36-66Q-56-66-68-74M-34-122L-56-126M36-134L38-156', colour, 4),
], { x, y, scale });

const fence = colour => [
  stroke(Array.from({ length: 32 }, (_, i) => `M${i * 32 + 16} 0V-64`).join(''), colour, 4),
  fill(Array.from({ length: 32 }, (_, i) => `M${i * 32 + 10}-62l6-14l6 14Z`).join(''), colour),
  stroke(`M0-50H${period}M0-22H${period}`, colour, 4),
];

const craters = (colour, line, xs) => xs.flatMap((x, i) => {
  const y = line(x) + 38, width = 34 + i * 7;
  return [
    ellipse(x, y + 2, width, 12, light(colour, 0.2)), ellipse(x, y, width - 2, 10, shade(colour, 0.3)),
    ellipse(x + 2, y + 3, width - 7, 6, shade(colour, 0.12)),
  ];
});

const dome = (colour, x, y, radius) => [
  fill(`M${x - radius} ${y}A${radius} ${radius} 0 0 1 ${x + radius} ${y}Z`, light(colour, 0.3)),
  stroke(`M${x - radius * 0.72} ${y - radius * 0.25}A${radius * 0.76} ${radius * 0.76} 0 0 1 ${x - radius * 0.2} ${y - radius * 0.73}`,
    '#ffffff', radius * 0.13, { opacity: 0.4 }),
  box(x - radius - 5, y - 8, radius * 2 + 10, 12, 3, light(colour, 0.12)),
];

// Each floor piece has its origin at the bottom centre. All pieces have flat ends, so they fit together in any order.
// The dark line along the top lies above the surface.
export const tile = 64;
const inkOver = 5;
const clearOver = 3; // space above the ink for its anti-aliased edge

export function floorPieces({ lip, soil }) {
  const T = tile, far = 4 * T;
  const piece = (width, height, points, details = []) => ({
    drawing: [...surface(points, { lip, soil }), ...details], bounds: [-width / 2, -height - inkOver - clearOver, width / 2, 0],
  });
  const flat = [[-far, -T], [far, -T]];
  const pebbles = [disc(-14, -T + 15, 2.5, shade(lip, 0.16)), disc(12, -T + 13, 3.5, shade(lip, 0.16)), disc(19, -T + 18, 2, shade(lip, 0.16))];
  const crack = [stroke(`M-12 ${-T + 4}l6 8l-3 7l6 8`, shade(lip, 0.3), 3)];
  return {
    Straight: [piece(T, T, flat), piece(T, T, flat, pebbles), piece(T, T, flat, crack)],
    SkewRightSmall: [piece(3 * T, 2 * T, [[-far, -2 * T], [-T / 2, -2 * T], [T / 2, -T], [far, -T]])],
    SkewLeftSmall: [piece(3 * T, 2 * T, [[-far, -T], [-T / 2, -T], [T / 2, -2 * T], [far, -2 * T]])],
  };
}

function surface(points, { lip, soil }) {
  const line = `M${points.map(point => point.join(' ')).join('L')}`;
  const outline = `${line}V${tile}H${points[0][0]}Z`;
  const layer = (colour, depth) => stroke(line, colour, depth * 2);
  return [
    stroke(line, ink, inkOver * 2),
    fill(outline, soil),
    ...clipped(outline, [layer(shade(soil, 0.14), 37), layer(lip, 22), layer(light(lip, 0.45), 7)]),
  ];
}

// Tiles that fill the ground below the surface; the first one is plain.
export function soilTiles({ soil }) {
  const dark = shade(soil, 0.24);
  const stone = (x, y, r) => move([fill('M-1 0q.2-.8 1-.75q.9.1 1 .8q-1 .5-2-.05Z', dark)], { x, y, scale: r });
  const buried = (icon, turn, haze = 0.25) => recoloured(centredIcon(icon, { y: -tile / 2, turn, scale: 1.1 }), colour => mix(colour, soil, haze));
  const stones = [stone(2, -26, 20), [...stone(-12, -38, 11), ...stone(12, -18, 13)], [...stone(-8, -20, 15), ...stone(14, -36, 8), ...stone(3, -44, 5)]];
  const finds = [buried('bone', 10), buried('skull', -12), buried('amphora', 24, 0.45), buried('spiral-shell', -20, 0.45), buried('old-key', 12, 0.45)];
  return [[box(-tile, -2 * tile, 2 * tile, 3 * tile, 0, soil)], ...stones, ...finds]
    .map(drawing => ({ drawing, bounds: [-tile / 2, -tile, tile / 2, 0] }));
}
