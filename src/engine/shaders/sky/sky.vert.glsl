// One triangle over the whole screen at the far plane, so that the sky is shaded only where nothing else was drawn.

// Without the camera's position, whose large numbers would make the sky jitter.
uniform mat4 uInvRotProj;

out vec3 vDir;

void main() {
  vec2 corner = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2) * 2.0 - 1.0;
  gl_Position = vec4(corner, 1.0, 1.0);
  // Only the direction matters, and at the far plane `w` is too small to divide by.
  vDir = (uInvRotProj * gl_Position).xyz;
}
