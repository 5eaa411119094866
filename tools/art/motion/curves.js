// Curves through keys, values that follow a curve with a delay, and the reduction of values to few keys.

export const frame = 0.02; // seconds: the game's step

// A smooth curve through keys [time, value], as a function of time. It never overshoots the keys.
export function curveThrough(keys, isLooped) {
  const slopes = keys.slice(1).map(([time, value], i) => (value - keys[i][1]) / (time - keys[i][0]));
  const between = (before, after) => (before * after <= 0 ? 0 : 2 * before * after / (before + after));
  const tangents = keys.map((_, i) => (i > 0 && i < keys.length - 1 ? between(slopes[i - 1], slopes[i])
    : isLooped && slopes.length ? between(slopes.at(-1), slopes[0]) : 0));
  return time => {
    if (time <= keys[0][0]) return keys[0][1];
    const next = keys.findIndex(([t]) => t > time);
    if (next < 0) return keys.at(-1)[1];
    const [[from, a], [to, b]] = [keys[next - 1], keys[next]];
    const length = to - from, t = (time - from) / length;
    return a * (1 + 2 * t) * (1 - t) ** 2 + tangents[next - 1] * length * t * (1 - t) ** 2
      + b * t * t * (3 - 2 * t) + tangents[next] * length * t * t * (t - 1);
  };
}

// Values that follow `values` (one for each frame) with a delay and swing past them, like a head on a neck.
// `frequency`: swings per second; `damping`: 1 for no swing. A loop is run several times, so that its end leads into
// its beginning.
export function trailing(values, isLooped, { frequency, damping }) {
  const stiffness = (2 * Math.PI * frequency) ** 2, drag = 2 * damping * 2 * Math.PI * frequency, steps = 8;
  let value = values[0], speed = 0, result;
  for (let round = 0; round < (isLooped ? 4 : 1); round++) {
    result = values.map((target, i) => {
      const previous = values[i - 1] ?? values[0];
      for (let step = 1; i && step <= steps; step++) {
        const goal = previous + (target - previous) * step / steps;
        speed += (stiffness * (goal - value) - drag * speed) * frame / steps;
        value += speed * frame / steps;
      }
      return value;
    });
  }
  if (isLooped) return result.map((v, i) => v + (result[0] - result.at(-1)) * i / (result.length - 1));
  // The swing fades out in the last frames.
  const settling = 8;
  return result.map((v, i) => {
    const left = result.length - 1 - i;
    return left >= settling ? v : values[i] + (v - values[i]) * left / settling;
  });
}

// Leaves out keys that lie on a straight line between the remaining ones, to within `tolerance`.
export function reduced(keys, tolerance) {
  const kept = [keys[0]];
  const split = (from, to) => {
    let worst = tolerance, at;
    for (let i = from + 1; i < to; i++) {
      const share = (keys[i][0] - keys[from][0]) / (keys[to][0] - keys[from][0]);
      for (let n = 1; n < keys[i].length; n++) {
        const error = Math.abs(keys[from][n] + (keys[to][n] - keys[from][n]) * share - keys[i][n]);
        if (error > worst) [worst, at] = [error, i];
      }
    }
    if (at) {
      split(from, at);
      split(at, to);
    } else {
      kept.push(keys[to]);
    }
  };
  if (keys.length > 1) split(0, keys.length - 1);
  return kept.length === 2 && kept[0].every((value, n) => n === 0 || Math.abs(value - kept[1][n]) < 1e-3) ? [kept[0]] : kept;
}
