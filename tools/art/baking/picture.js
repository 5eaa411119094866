// Packs and unpacks RGBA pixels, in the format that src/engine/PictureRows.h describes.
import lz4 from 'lz4js';

const rowsAtOnce = 32;

const number = value => {
  const bytes = Buffer.alloc(4);
  bytes.writeUInt32LE(value);
  return bytes;
};

export function packed({ width, height, pixels }) {
  const parts = [number(width), number(height)], blockSize = width * 4 * rowsAtOnce;
  for (let at = 0; at < pixels.length; at += blockSize) {
    const block = packedBlock(pixels.subarray(at, at + blockSize));
    parts.push(number(block.length), block);
  }
  return Buffer.concat(parts);
}

function packedBlock(block) {
  const target = Buffer.alloc(lz4.compressBound(block.length));
  const size = lz4.compressBlock(block, target, 0, block.length, new Uint32Array(1 << 16));
  const result = target.subarray(0, size);
  return size && isReadable(result, block.length) ? result : literals(block);
}

// The game can't unpack a block whose last repetition begins less than 12 bytes before the end of its pixels. The
// packer may produce such blocks.
function isReadable(bytes, size) {
  let at = 0, written = 0, lastRepetition = 0;
  const length = start => {
    let sum = start;
    if (start === 15) do sum += bytes[at]; while (bytes[at++] === 255);
    return sum;
  };
  for (;;) {
    const token = bytes[at++], literalCount = length(token >> 4);
    at += literalCount;
    written += literalCount;
    if (at >= bytes.length) return size - lastRepetition >= 12;
    at += 2; // skips the distance back to the repeated bytes
    lastRepetition = written;
    written += length(token & 15) + 4;
  }
}

// Packs a block without using repetitions: its length, and then its bytes as they are.
function literals(block) {
  if (block.length < 15) return Buffer.concat([Buffer.from([block.length << 4]), block]);
  const rest = block.length - 15;
  return Buffer.concat([Buffer.from([0xf0]), Buffer.alloc(Math.floor(rest / 255), 255), Buffer.from([rest % 255]), block]);
}

export function unpacked(file) {
  const width = file.readUInt32LE(0), height = file.readUInt32LE(4), pixels = Buffer.alloc(width * height * 4);
  for (let at = 8, to = 0; at < file.length; at += 4 + file.readUInt32LE(at)) {
    to = lz4.decompressBlock(file, pixels, at + 4, file.readUInt32LE(at), to);
  }
  return { width, height, pixels };
}
