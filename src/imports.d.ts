// What the bundler turns into text: shaders, style sheets, and the whole script of a worker.

declare module "*.glsl" {
  const source: string;
  export default source;
}

declare module "*.css" {
  const source: string;
  export default source;
}

declare module "*?worker" {
  const source: string;
  export default source;
}
