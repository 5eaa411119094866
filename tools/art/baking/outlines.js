// Convex outlines of a weapon's picture, with few corners, for its colliders. In units, y up.
import { Resvg } from '@resvg/resvg-js';
import { image } from '../drawings/shapes.js';

const mostCorners = 8; // the physics splits shapes with more corners
const roundness = 0.94; // a picture that fills more than this share of the circle around it counts as a ball

// Returns { head, handle }, { head } or, for a ball, { radius }.
export function outlinesOf(drawing, hasHandle) {
  const points = edgePoints(drawing);
  if (hasHandle) return splitAtNeck(points);

  const hull = hullOf(points);
  const radius = Math.max(...hull.map(point => Math.hypot(...point)));
  return areaOf(hull) > roundness * Math.PI * radius ** 2 ? { radius: Math.round(radius) } : { head: fewCorners(hull) };
}

// The uppermost and the lowest covered pixel of each column, from the left.
function edgePoints(drawing) {
  const { svg, pivot } = image(drawing);
  const { width, height, pixels } = new Resvg(svg, { font: { loadSystemFonts: false } }).render();
  const isCovered = (x, y) => pixels[(y * width + x) * 4 + 3] > 127;
  return Array.from({ length: width }, (_, x) => {
    const rows = Array.from({ length: height }, (_, y) => y).filter(y => isCovered(x, y));
    return rows.length ? [rows[0], rows.at(-1)].map(y => [x + 0.5 - pivot[0], pivot[1] - y - 0.5]) : [];
  }).flat();
}

// Splits the outline into handle and head where the two enclose the least empty space.
function splitAtNeck(points) {
  let best = { area: Infinity };
  for (let i = 8; i < points.length - 8; i += 2) {
    const handle = hullOf(points.slice(0, i)), head = hullOf(points.slice(i));
    const area = areaOf(handle) + areaOf(head);
    if (area < best.area) best = { area, head, handle };
  }
  return { head: fewCorners(best.head), handle: fewCorners(best.handle) };
}

const turn = ([ax, ay], [bx, by], [cx, cy]) => (bx - ax) * (cy - ay) - (by - ay) * (cx - ax);
const areaOf = hull => hull.reduce((sum, [x, y], i) => sum + (hull.at(i - 1)[0] * y - x * hull.at(i - 1)[1]) / 2, 0);

// Returns the corners counter-clockwise.
function hullOf(points) {
  const sorted = [...points].sort((a, b) => a[0] - b[0] || a[1] - b[1]);
  const chainOf = along => {
    const chain = [];
    for (const point of along) {
      while (chain.length > 1 && turn(chain.at(-2), chain.at(-1), point) <= 0) chain.pop();
      chain.push(point);
    }
    return chain.slice(0, -1);
  };
  return [...chainOf(sorted), ...chainOf(sorted.reverse())];
}

// Removes the corner that adds the least area, again and again, until at most mostCorners are left.
function fewCorners(hull) {
  const corners = [...hull];
  while (corners.length > mostCorners) {
    const gains = corners.map((corner, i) => turn(corners.at(i - 1), corner, corners[(i + 1) % corners.length]));
    corners.splice(gains.indexOf(Math.min(...gains)), 1);
  }
  return corners.map(corner => corner.map(Math.round));
}
