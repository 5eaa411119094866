// Draws regions of atlases into a picture, like the game does, but slowly.
import { readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { unpacked } from '../baking/picture.js';

export function loadAtlas(folder, name) {
  const file = join(folder, `${name}.atlas.json`);
  const { image, scale, regions } = JSON.parse(readFileSync(file, 'utf8'));
  return { ...unpacked(readFileSync(join(dirname(file), image))), scale, regions };
}

export class Canvas {
  constructor(width, height, background = '9cccdd') {
    Object.assign(this, { width, height, pixels: Buffer.alloc(width * height * 4) });
    this.pixels.fill(Buffer.from(`${background}ff`, 'hex'));
  }

  // Draws a region with its pivot at (x, y), in pixels with y down. `rotation` is in degrees counter-clockwise.
  draw(atlas, regionName, { x, y, rotation = 0, scaleX = 1, scaleY = 1 }, colour = 'ffffffff') {
    const region = atlas.regions[regionName];
    if (!region) throw Error(`There is no region "${regionName}"`);
    const tint = [...Buffer.from(colour, 'hex')].map(value => value / 255);
    const cos = Math.cos(rotation * Math.PI / 180), sin = Math.sin(rotation * Math.PI / 180);
    const [ax, ay] = [scaleX / atlas.scale, scaleY / atlas.scale];
    if (Math.abs(ax) < 1e-4 || Math.abs(ay) < 1e-4) return;

    const corners = [[0, 0], [region.w, 0], [0, region.h], [region.w, region.h]].map(([u, v]) => {
      const dx = (u - region.px) * ax, dy = (v - region.py) * ay;
      return [x + dx * cos + dy * sin, y - dx * sin + dy * cos];
    });
    const range = (axis, limit) => {
      const values = corners.map(corner => corner[axis]);
      return [Math.max(0, Math.floor(Math.min(...values))), Math.min(limit - 1, Math.ceil(Math.max(...values)))];
    };
    const [left, right] = range(0, this.width), [top, bottom] = range(1, this.height);
    for (let row = top; row <= bottom; row++) {
      for (let column = left; column <= right; column++) {
        const sum = [0, 0, 0, 0];
        for (const [sx, sy] of [[0.25, 0.25], [0.75, 0.25], [0.25, 0.75], [0.75, 0.75]]) {
          const dx = column + sx - x, dy = row + sy - y;
          const u = (dx * cos - dy * sin) / ax + region.px, v = (dx * sin + dy * cos) / ay + region.py;
          if (u < 0 || v < 0 || u >= region.w || v >= region.h) continue;
          const from = ((region.y + Math.floor(v)) * atlas.width + region.x + Math.floor(u)) * 4;
          for (let i = 0; i < 4; i++) sum[i] += atlas.pixels[from + i] / 4;
        }
        const at = (row * this.width + column) * 4, alpha = sum[3] / 255 * tint[3];
        for (let i = 0; i < 3; i++) this.pixels[at + i] = Math.min(255, this.pixels[at + i] * (1 - alpha) + sum[i] * tint[i] * tint[3]);
      }
    }
  }

  // Fills the canvas with the colours, from top to bottom.
  gradient(colours) {
    const stops = colours.map(colour => [...Buffer.from(colour.slice(1), 'hex')]);
    for (let y = 0; y < this.height; y++) {
      const at = y / this.height * (stops.length - 1), from = Math.floor(at);
      const colour = stops[from].map((value, i) => value + (stops[from + 1][i] - value) * (at - from));
      for (let x = 0; x < this.width; x++) this.pixels.set(colour, (y * this.width + x) * 4);
    }
  }

  line(y, colour = '2b1a3a') {
    for (let x = 0; x < this.width; x++) this.pixels.set(Buffer.from(colour, 'hex'), (Math.round(y) * this.width + x) * 4);
  }
}
