// What every scene is built of: signed distances to simple solids, and the materials they get.

#define GROUND 0.
#define MAIN 1.
#define PALE 2.
#define ACCENT 3.
#define WHITE 4.
#define DARK 5.
#define SKIN 6.
#define HAIR 7.
#define MOUTH 8.

/** Distance to the nearest solid, and its material. */
vec2 nearest;

void put(float distance, float material) {
  if (distance < nearest.x) nearest = vec2(distance, material);
}

mat2 turn(float angle) {
  float c = cos(angle), s = sin(angle);
  return mat2(c, -s, s, c);
}
vec3 turnX(vec3 p, float angle) { p.yz *= turn(angle); return p; }
vec3 turnY(vec3 p, float angle) { p.xz *= turn(angle); return p; }
vec3 turnZ(vec3 p, float angle) { p.xy *= turn(angle); return p; }
/** Lays what stands upright on its back. */
vec3 facing(vec3 p) { return turnX(p, 1.5708); }

float ball(vec3 p, float r) { return length(p) - r; }

float box(vec3 p, vec3 size, float r) {
  vec3 q = abs(p) - size + r;
  return length(max(q, 0.)) + min(max(q.x, max(q.y, q.z)), 0.) - r;
}

float drum(vec3 p, float height, float radius, float r) {
  vec2 q = vec2(length(p.xz) - radius, abs(p.y) - height) + r;
  return min(max(q.x, q.y), 0.) + length(max(q, 0.)) - r;
}

float rod(vec3 p, vec3 a, vec3 b, float r) {
  vec3 q = p - a, way = b - a;
  return length(q - way * clamp(dot(q, way) / dot(way, way), 0., 1.)) - r;
}

float ring(vec3 p, float radius, float r) {
  return length(vec2(length(p.xz) - radius, p.y)) - r;
}

float egg(vec3 p, vec3 size) {
  float k = length(p / size);
  return k * (k - 1.) / length(p / (size * size));
}

/** Two balls, one above the other, and all that lies between them. */
float cone(vec3 p, float below, float above, float height) {
  vec2 q = vec2(length(p.xz), p.y);
  float slope = (below - above) / height, side = sqrt(1. - slope * slope);
  float k = dot(q, vec2(-slope, side));
  if (k < 0.) return length(q) - below;
  if (k > side * height) return length(q - vec2(0, height)) - above;
  return dot(q, vec2(side, slope)) - below;
}

/** Joins two solids by a soft seam. */
float melt(float a, float b, float width) {
  float h = max(width - abs(a - b), 0.) / width;
  return min(a, b) - h * h * width * .25;
}

/** Gives a flat outline a thickness. */
float slab(float outline, float z, float depth, float r) {
  vec2 q = vec2(outline + r, abs(z) - depth + r);
  return min(max(q.x, q.y), 0.) + length(max(q, 0.)) - r;
}

float rectangle(vec2 p, vec2 size, float r) {
  vec2 q = abs(p) - size + r;
  return length(max(q, 0.)) + min(max(q.x, q.y), 0.) - r;
}

float triangle(vec2 p, float r) {
  const float k = 1.7320508;
  p.x = abs(p.x) - r;
  p.y += r / k;
  if (p.x + k * p.y > 0.) p = vec2(p.x - k * p.y, -k * p.x - p.y) / 2.;
  p.x -= clamp(p.x, -2. * r, 0.);
  return -length(p) * sign(p.y);
}
