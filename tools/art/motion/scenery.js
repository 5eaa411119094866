// Animated actors in the scenery. They move little, so that they don't distract from the throws.
import { loop } from './moves.js';

const deer = {
  bones: {
    root: [], body: ['root', 0, 54], neck: ['body', -30, 16], head: ['neck', -5, 44], tail: ['body', 39, 14],
    hind_far: ['body', 24, -10], fore_far: ['body', -20, -10], hind: ['body', 30, -10], fore: ['body', -26, -10],
  },
  slots: {
    hind_far: { bone: 'hind_far', part: 'leg_far' }, fore_far: { bone: 'fore_far', part: 'leg_far' }, tail: 'tail',
    neck: 'neck', body: 'body', hind: { bone: 'hind', part: 'leg' }, fore: { bone: 'fore', part: 'leg' }, head: 'head',
  },
  moves: {
    // Lowers its head to the grass, takes some bites, and looks up again.
    idle: {
      duration: 4,
      keys: [
        [0, { neck: { turn: 0 }, head: { turn: 0 }, tail: { turn: 0 }, fore: { turn: 0 } }],
        [0.8, { neck: { turn: 128 }, head: { turn: -72 }, fore: { turn: -8 } }], [1.2, { head: { turn: -62 } }], [1.5, { head: { turn: -76 } }],
        [1.8, { head: { turn: -62 } }], [2.1, { head: { turn: -76 }, neck: { turn: 128 }, fore: { turn: -8 } }],
        [2.9, { neck: { turn: -4 }, head: { turn: 4 }, fore: { turn: 0 }, tail: { turn: 0 } }], [3.1, { tail: { turn: 40 } }],
        [3.25, { tail: { turn: -10 } }], [3.4, { tail: { turn: 40 } }], [3.6, { tail: { turn: 0 }, neck: { turn: 0 } }], [4, { head: { turn: 0 } }],
      ],
    },
  },
};

const way = 150, turns = -way / 16 * 180 / Math.PI; // the rover's way in units; its wheels' rotation in degrees
const wheels = turn => ({ wheel_left: { turn }, wheel_right: { turn } });
const rover = {
  bones: { root: [], body: ['root', 0, 22], wheel_left: ['body', -44, -6], wheel_right: ['body', 44, -6], mast: ['body', 30, 34] },
  slots: {
    mast: 'mast', body: 'body', wheel_left: { bone: 'wheel_left', part: 'wheel' }, wheel_right: { bone: 'wheel_right', part: 'wheel' },
  },
  moves: {
    // Drives to the right, looks around, and drives back.
    idle: loop(18, [
      [0, { body: { x: 0 }, mast: { wide: 1 }, ...wheels(0) }], [4, { body: { x: way }, ...wheels(turns) }], [5, { mast: { wide: 1 } }],
      [5.6, { mast: { wide: -1 } }], [7.4, { mast: { wide: -1 } }], [8, { mast: { wide: 1 } }], [9, { body: { x: way }, ...wheels(turns) }],
      [13, { body: { x: 0 }, ...wheels(0) }], [18, { body: { x: 0 }, ...wheels(0) }],
    ], { events: [[0.2, 'Start_right'], [3.6, 'Stop_right'], [9.2, 'Start_left'], [12.6, 'Stop_left']] }),
  },
};

export const sceneryActors = { deer, lunar_rover: rover };
