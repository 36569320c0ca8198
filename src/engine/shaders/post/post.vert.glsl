// One triangle that covers the screen, from no vertex buffer at all.

out vec2 vUV;

void main() {
  vUV = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2);
  gl_Position = vec4(vUV * 2.0 - 1.0, 0.0, 1.0);
}
