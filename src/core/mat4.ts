// 4 x 4 matrices in column-major order (row r, column c at c * 4 + r), and the test of a box against a frustum.
// View space is right-handed and looks down -z; clip depth runs from -1 at the near plane to +1 at the far one.

export type Mat4 = Float32Array;

/** [a, b, c, d]: a point is inside where a x + b y + c z + d >= 0. */
export type Plane = ArrayLike<number>;

type Triple = ArrayLike<number>;

const product = new Float32Array(16);

/** A new identity matrix. */
function create(): Mat4 {
  const out = new Float32Array(16);
  out[0] = out[5] = out[10] = out[15] = 1;
  return out;
}

function perspective(out: Mat4, fovy: number, aspect: number, near: number, far: number): Mat4 {
  const focal = 1 / Math.tan(fovy / 2);
  const perDepth = 1 / (near - far);
  out.fill(0);
  out[0] = focal / aspect;
  out[5] = focal;
  out[10] = (far + near) * perDepth;
  out[11] = -1;
  out[14] = 2 * far * near * perDepth;
  return out;
}

function ortho(out: Mat4, left: number, right: number, bottom: number, top: number, near: number, far: number): Mat4 {
  const perWidth = 1 / (left - right);
  const perHeight = 1 / (bottom - top);
  const perDepth = 1 / (near - far);
  out.fill(0);
  out[0] = -2 * perWidth;
  out[5] = -2 * perHeight;
  out[10] = 2 * perDepth;
  out[12] = (left + right) * perWidth;
  out[13] = (top + bottom) * perHeight;
  out[14] = (far + near) * perDepth;
  out[15] = 1;
  return out;
}

function lookAt(out: Mat4, eye: Triple, target: Triple, up: Triple): Mat4 {
  const backLength = Math.hypot(eye[0] - target[0], eye[1] - target[1], eye[2] - target[2]) || 1;
  const backX = (eye[0] - target[0]) / backLength;
  const backY = (eye[1] - target[1]) / backLength;
  const backZ = (eye[2] - target[2]) / backLength;

  const acrossX = up[1] * backZ - up[2] * backY;
  const acrossY = up[2] * backX - up[0] * backZ;
  const acrossZ = up[0] * backY - up[1] * backX;
  const acrossLength = Math.hypot(acrossX, acrossY, acrossZ) || 1;
  const rightX = acrossX / acrossLength;
  const rightY = acrossY / acrossLength;
  const rightZ = acrossZ / acrossLength;

  const upX = backY * rightZ - backZ * rightY;
  const upY = backZ * rightX - backX * rightZ;
  const upZ = backX * rightY - backY * rightX;

  setViewRow(out, 0, rightX, rightY, rightZ, eye);
  setViewRow(out, 1, upX, upY, upZ, eye);
  setViewRow(out, 2, backX, backY, backZ, eye);
  out[3] = out[7] = out[11] = 0;
  out[15] = 1;
  return out;
}

function setViewRow(out: Mat4, row: number, x: number, y: number, z: number, eye: Triple): void {
  out[row] = x;
  out[row + 4] = y;
  out[row + 8] = z;
  out[row + 12] = -(x * eye[0] + y * eye[1] + z * eye[2]);
}

/** out = a times b; `out` may be either of them. */
function mul(out: Mat4, a: Mat4, b: Mat4): Mat4 {
  for (let column = 0; column < 16; column += 4) {
    for (let row = 0; row < 4; row++) {
      product[column + row] =
        a[row] * b[column] + a[row + 4] * b[column + 1] + a[row + 8] * b[column + 2] + a[row + 12] * b[column + 3];
    }
  }
  out.set(product);
  return out;
}

/** The signed determinant of what is left of `m` without one row and one column. */
function cofactor(m: Mat4, row: number, column: number): number {
  const r0 = row === 0 ? 1 : 0;
  const r1 = row <= 1 ? 2 : 1;
  const r2 = row <= 2 ? 3 : 2;
  const c0 = column === 0 ? 4 : 0;
  const c1 = column <= 1 ? 8 : 4;
  const c2 = column <= 2 ? 12 : 8;
  const minor =
    m[c0 + r0] * (m[c1 + r1] * m[c2 + r2] - m[c2 + r1] * m[c1 + r2]) -
    m[c1 + r0] * (m[c0 + r1] * m[c2 + r2] - m[c2 + r1] * m[c0 + r2]) +
    m[c2 + r0] * (m[c0 + r1] * m[c1 + r2] - m[c1 + r1] * m[c0 + r2]);
  return (row + column) % 2 === 0 ? minor : -minor;
}

/** The inverse of `m`, or null, with `out` untouched, when it has none. */
function invert(out: Mat4, m: Mat4): Mat4 | null {
  let determinant = 0;
  for (let row = 0; row < 4; row++) determinant += m[row] * cofactor(m, row, 0);
  if (determinant === 0) return null;
  for (let row = 0; row < 4; row++) {
    for (let column = 0; column < 4; column++) product[row * 4 + column] = cofactor(m, row, column) / determinant;
  }
  out.set(product);
  return out;
}

/** The matrix kit. Every operation with an `out` writes it and returns it. */
export const Mat4 = { create, perspective, ortho, lookAt, mul, invert };

/**
 * False when the box lies wholly outside one of the planes. The test is conservative: a box just beyond a corner of
 * the frustum can pass.
 */
export function boxInFrustum(
  planes: readonly Plane[],
  x0: number,
  y0: number,
  z0: number,
  x1: number,
  y1: number,
  z1: number,
): boolean {
  for (let i = 0; i < planes.length; i++) {
    const plane = planes[i];
    const x = plane[0] > 0 ? x1 : x0;
    const y = plane[1] > 0 ? y1 : y0;
    const z = plane[2] > 0 ? z1 : z0;
    if (plane[0] * x + plane[1] * y + plane[2] * z + plane[3] < 0) return false;
  }
  return true;
}
