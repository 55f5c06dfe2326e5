// Follows light backwards from the eye: soft daylight from above and a lamp at the left.

uniform vec2 size;
uniform vec3 colours[9];
/** Where the middle of the scene stands in the picture, and how near it is. */
uniform float seed, aside, zoom, scale, height;
out vec4 colour;

vec2 world(vec3 p) {
  nearest = vec2(1e3, GROUND);
  SCENE(p * scale);
  nearest.x /= scale;
#ifndef CLEAR
  // The ground bends up into a wall, as in a photographer's studio.
  put(melt(p.y, p.z + 3.2, 4.5), GROUND);
#endif
  return nearest;
}

vec3 normalAt(vec3 p) {
  const vec2 e = vec2(.0015, -.0015);
  return normalize(e.xyy * world(p + e.xyy).x + e.yyx * world(p + e.yyx).x +
                   e.yxy * world(p + e.yxy).x + e.xxx * world(p + e.xxx).x);
}

/** Distance to the first solid on the way, or -1. */
float meet(vec3 from, vec3 way, float farthest) {
  float gone = .01;
  for (int i = 0; i < 96 && gone < farthest; i++) {
    float free = world(from + way * gone).x;
    if (free < .0008 * gone + .0004) return gone;
    gone += free * .92;
  }
  return -1.;
}

uint state;
float random() {
  state = state * 747796405u + 2891336453u;
  uint word = ((state >> ((state >> 28u) + 4u)) ^ state) * 277803737u;
  return float((word >> 22u) ^ word) / 4294967296.;
}

vec3 daylight(vec3 way) {
  return mix(vec3(1), vec3(.93, .96, 1.04), clamp(way.y, 0., 1.)) * (.7 + .2 * way.y);
}

/** Rays that met anything: without a ground, the picture is clear where they did not. */
float met = 0.;

vec3 seen(vec3 from, vec3 way) {
  vec3 light = vec3(0), kept = vec3(1);
  for (int bounce = 0; bounce < 3; bounce++) {
    float gone = meet(from, way, 40.);
#ifdef CLEAR
    if (gone < 0. && bounce == 0) return vec3(0);
#endif
    if (bounce == 0) met++;
    if (gone < 0.) return light + kept * (bounce == 0 ? colours[0] : daylight(way));
    vec3 p = from + way * gone;
    float material = world(p).y;
    vec3 normal = normalAt(p), own = colours[int(material)];
    // A coloured ground would tint faces and white things too much.
    kept *= bounce > 0 && material == GROUND ? mix(own, vec3(.8), .6) : own;

    vec3 lamp = normalize(vec3(-.55, 1.05, .75) + .34 * (vec3(random(), random(), random()) - .5));
    float facing_ = max(dot(normal, lamp), 0.);
    if (facing_ > 0. && meet(p + normal * .004, lamp, 9.) < 0.) {
      light += kept * facing_ * vec3(1, .965, .9) * .62;
    }
    if (bounce == 0 && material != GROUND) {
      light += .14 * pow(max(dot(normal, normalize(lamp - way)), 0.), 42.) * facing_;
      light += .08 * pow(1. + dot(way, normal), 4.);
    }
    float z = 1. - 2. * random(), angle = 6.2831853 * random(), r = sqrt(1. - z * z);
    way = normalize(normal * 1.0001 + vec3(r * cos(angle), z, r * sin(angle)));
    from = p + normal * .004;
  }
  return light;
}

void main() {
  state = uint(gl_FragCoord.x) * 1973u + uint(gl_FragCoord.y) * 9277u + uint(seed) * 26699u | 1u;
  random();
  vec3 eye = vec3(0, 2.7, 7.2), ahead = normalize(vec3(0, height, 0) - eye);
  vec3 right = normalize(cross(ahead, vec3(0, 1, 0))), up = cross(right, ahead);
  vec3 sum = vec3(0);
  for (int i = 0; i < SAMPLES; i++) {
    vec2 at = (gl_FragCoord.xy + vec2(random(), random()) - .5 * size) / size.y - vec2(aside, 0);
    sum += min(seen(eye, normalize(ahead * zoom + right * at.x + up * at.y)), vec3(2));
  }
  colour = vec4(sum, met) / float(SAMPLES);
}
