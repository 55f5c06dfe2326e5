// The level map's pieces float in space and face the eye: half the picture's height is one unit.

/** Turned towards the eye, with the middle of the picture at 0. */
vec3 front(vec3 p) { return turnX(p - vec3(0, .98, 0), .2345); }

float bow(vec3 p, vec2 middle, float radius, float from, float to, float r) {
  vec2 q = p.xy - middle;
  float half_ = .5 * (to - from), centre = .5 * (to + from);
  float angle = atan(q.y, q.x) - centre;
  angle = clamp(angle - 6.2831853 * floor(angle / 6.2831853 + .5), -half_, half_) + centre;
  return length(vec3(q - radius * vec2(cos(angle), sin(angle)), p.z)) - r;
}
float line(vec3 p, float ax, float ay, float bx, float by, float r) {
  return rod(p, vec3(ax, ay, 0), vec3(bx, by, 0), r);
}

#ifdef DIGIT
void digit(vec3 p) {
  vec3 q = front(p);
  const float r = .17, pi = 3.1415927;
  if (DIGIT == 6 || DIGIT == 9) {
    if (DIGIT == 9) q.xy = -q.xy;
    put(min(bow(q, vec2(0, -.36), .4, -pi, pi, r), line(q, -.33, -.12, .16, .76, r)), MAIN);
  }
  if (DIGIT == 0) put(min(min(bow(q, vec2(0, .36), .4, 0., pi, r), bow(q, vec2(0, -.36), .4, -pi, 0., r)),
                          line(vec3(abs(q.x), q.yz), .4, .36, .4, -.36, r)), MAIN);
  if (DIGIT == 1) put(min(line(q, .1, .76, .1, -.76, r), line(q, .1, .76, -.26, .46, r)), MAIN);
  if (DIGIT == 2) put(min(min(bow(q, vec2(0, .36), .4, -.6, pi, r), line(q, .33, .13, -.4, -.76, r)),
                          line(q, -.4, -.76, .42, -.76, r)), MAIN);
  if (DIGIT == 3) put(min(bow(q, vec2(0, .38), .38, -pi * .5, pi * .85, r),
                          bow(q, vec2(0, -.37), .4, -pi * .85, pi * .5, r)), MAIN);
  if (DIGIT == 4) put(min(min(line(q, .16, .76, -.44, -.28, r), line(q, -.44, -.28, .46, -.28, r)),
                          line(q, .2, .1, .2, -.76, r)), MAIN);
  if (DIGIT == 5) put(min(min(line(q, .38, .76, -.3, .76, r), line(q, -.3, .76, -.34, .1, r)),
                          bow(q, vec2(-.02, -.3), .46, -pi * .8, pi * .75, r)), MAIN);
  if (DIGIT == 7) put(min(line(q, -.42, .76, .42, .76, r), line(q, .42, .76, -.12, -.76, r)), MAIN);
  if (DIGIT == 8) put(min(bow(q, vec2(0, .4), .34, -pi, pi, r), bow(q, vec2(0, -.36), .4, -pi, pi, r)), MAIN);
}
#endif

/** A piece of rock that floats, grown over with grass. */
void island(vec3 p, float width, float height) {
  float angle = atan(p.z, p.x);
  float ridges = 1. - .07 * sin(5. * angle + 1.) - .04 * sin(11. * angle);
  float rock = cone(vec3(p.x / ridges, p.y + height, p.z / ridges), .05, width * .9, height);
  rock = melt(rock, cone(p - vec3(width * .5, -height * .72, .1), .03, width * .36, height * .5), .1);
  rock = melt(rock, cone(p - vec3(-width * .48, -height * .62, .15), .03, width * .36, height * .4), .1);
  put(max(rock, p.y) * .8, PALE);
  float edge = width * (1. + .03 * sin(7. * angle));
  float waves = .035 * sin(8. * angle) * smoothstep(.3, 1., length(p.xz) / width);
  put(drum(p + vec3(0, .02 + waves, 0), .09, edge, .08) * .8, MAIN);
}

void tree(vec3 p, float size) {
  vec3 q = p / size;
  put(rod(q, vec3(0), vec3(0, .3, 0), .06) * size, ACCENT);
  put(cone(q - vec3(0, .42, 0), .26, .04, .62) * size, MAIN);
}

void level(vec3 p) {
  vec3 q = turnX(front(p), -.42);
  island(q - vec3(0, .3, 0), .84, 1.05);
  put(ball(q - vec3(-.5, .42, .42), .1), PALE);
  put(ball(q - vec3(.56, .4, .3), .07), WHITE);
  tree(q - vec3(.52, .36, -.2), .5);
}

void chapter(vec3 p) {
  vec3 q = turnX(front(p), -.4);
  island(q - vec3(0, .05, 0), .84, 1.);
  vec3 board = q - vec3(-.183, .53, .1);
  put(box(board, vec3(.4, .24, .05), .07), ACCENT);
  put(box(board - vec3(0, 0, .04), vec3(.35, .19, .04), .05), DARK);
  vec3 posts = vec3(abs(board.x), board.yz);
  put(rod(posts, vec3(.25, -.2, -.02), vec3(.25, -.47, -.02), .04), ACCENT);
  put(rod(q, vec3(.42, .1, 0), vec3(.42, .86, 0), .025), WHITE);
  vec3 flag = q - vec3(.58, .72, 0);
  put(box(vec3(flag.xy, flag.z - .03 * sin(9. * flag.x)), vec3(.16, .11, .02), .02) * .8, ACCENT);
  tree(q - vec3(-.62, .12, -.15), .42);
  tree(q - vec3(.62, .12, .1), .34);
  put(ball(q - vec3(.28, .16, .5), .08), WHITE);
}

void envelope(vec3 p) {
  vec3 q = front(p);
#if LETTER == 1
  // Its flap stands open.
  put(slab(triangle(q.xy - vec2(0, .36), .78) - .03, q.z + .1, .05, .03), PALE);
  put(box(q - vec3(0, .2, -.03), vec3(.92, .45, .03), .03), WHITE);
  q.y += .24;
#endif
  put(box(q, vec3(1.14, LETTER == 1 ? .72 : .84, .14), .14), MAIN);
#if LETTER != 1
  vec3 flap = vec3(abs(q.x), q.yz);
  put(rod(flap, vec3(0, .42, .14), vec3(1.02, .72, .13), .035), PALE);
#endif
#if LETTER != 2
  vec3 seal = q - vec3(-.78, -.22, .16);
  put(drum(facing(seal), .05, .26, .04), ACCENT);
#if LETTER == 0
  put(box(seal - vec3(0, -.05, .08), vec3(.11, .09, .04), .03), WHITE);
  put(bow(seal - vec3(0, .04, .08), vec2(0), .07, 0., 3.1415927, .026), WHITE);
#else
  vec3 sign = turnZ(seal - vec3(-.02, 0, .08), 1.5708);
  put(slab(triangle(sign.xy, .08) - .03, sign.z, .04, .02), WHITE);
#endif
#endif
}

void plate(vec3 p) {
  vec3 q = front(p);
  put(box(q, vec3(WIDTH - .06, .9, .12), .24), ACCENT);
  put(box(q - vec3(0, 0, .08), vec3(WIDTH - .06 - EDGE, .9 - EDGE, .08), .18), WHITE);
}

void cloud(vec3 p) {
  vec3 q = front(p);
  float d = egg(q - vec3(0, -.35, 0), vec3(1.55, .42, .5));
  d = melt(d, ball(q - vec3(-.62, -.05, 0), .52), .15);
  d = melt(d, ball(q - vec3(.12, .2, 0), .66), .15);
  d = melt(d, ball(q - vec3(.86, -.1, 0), .46), .15);
  put(d * .9, WHITE);
}

float star(vec2 p, float radius, float inner) {
  const float part = .62831853;
  float angle = mod(atan(p.x, p.y) + part, 2. * part) - part;
  vec2 q = length(p) * vec2(abs(sin(angle)), cos(angle));
  vec2 tip = vec2(0, radius), dip = inner * vec2(sin(part), cos(part)), side = dip - tip;
  vec2 away = q - tip - side * clamp(dot(q - tip, side) / dot(side, side), 0., 1.);
  return length(away) * sign(side.x * (q.y - tip.y) - side.y * (q.x - tip.x)) ;
}

void medal(vec3 p) {
  vec3 q = front(p), half_ = vec3(abs(q.x), q.yz);
  put(box(turnZ(half_ - vec3(.28, -.52, -.1), .3), vec3(.17, .4, .04), .03), MAIN);
  vec3 disc = q - vec3(0, .24, 0);
  put(drum(facing(disc), .12, .66, .08), ACCENT);
  put(drum(facing(disc), .15, .52, .03), PALE);
  put(slab(star(disc.xy, .4, .2) - .02, disc.z - .16, .07, .03) * .8, ACCENT);
}

void bonus(vec3 p) {
  vec3 q = front(p);
  vec3 balloon = q - vec3(0, .4, 0);
  put(melt(egg(balloon, vec3(.52, .54, .5)), cone(balloon - vec3(0, -.5, 0), .05, .2, .3), .2), ACCENT);
  put(drum(q - vec3(0, -.17, 0), .025, .07, .02), MAIN);
  vec3 half_ = vec3(abs(q.x), q.yz);
  put(rod(half_, vec3(.05, -.15, 0), vec3(.22, -.42, 0), .015), WHITE);
  vec3 gift = turnY(q - vec3(0, -.66, 0), .5);
  put(box(gift, vec3(.3, .24, .3), .05), WHITE);
  put(box(gift, vec3(.07, .25, .31), .02), MAIN);
  put(box(gift, vec3(.31, .25, .07), .02), MAIN);
  put(box(gift - vec3(0, .2, 0), vec3(.34, .07, .34), .04), MAIN);
}

void ribbon(vec3 p) {
  vec3 q = front(p);
  vec3 half_ = vec3(abs(q.x), q.yz);
  vec3 end = half_ - vec3(WIDTH - .42, -.18, -.16);
  put(max(box(end, vec3(.4, .5, .06), .04), .34 - length(end.xy - vec2(.5, 0)) * 1.2) * .8, PALE);
  put(box(vec3(q.x, q.y - .06 * cos(1.5 * q.x / WIDTH), q.z), vec3(WIDTH - .5, .6, .1), .08), MAIN);
}

void tick(vec3 p) {
  vec3 q = front(p);
  put(drum(facing(q), .12, .84, .1), MAIN);
  put(min(line(q - vec3(0, 0, .2), -.36, -.02, -.1, -.3, .11), line(q - vec3(0, 0, .2), -.1, -.3, .38, .3, .11)), WHITE);
}

void button(vec3 p) {
  vec3 q = front(p);
  put(slab(rectangle(q.xy, vec2(WIDTH - .12, .84), .6), q.z, .2, .15), MAIN);
#ifdef BACK
  vec3 sign = q - vec3(.06, 0, .26);
  put(min(line(sign, .16, .4, -.26, 0., .1), line(sign, -.26, 0., .16, -.4, .1)), WHITE);
#else
  vec3 sign = q - vec3(0, 0, .26);
  put(min(line(sign, -.4, .02, -.12, -.28, .12), line(sign, -.12, -.28, .42, .34, .12)), WHITE);
#endif
}

void cup(vec3 p) {
  vec3 q = turnX(front(p), -.2) * 1.08 + vec3(0, 1., 0);
  float bowl = max(cone(q - vec3(0, 1.1, 0), .38, .6, .48), q.y - 1.72);
  put(max(bowl, .52 - length(q - vec3(0, 1.85, 0))) * .8, ACCENT);
  put(ring(facing(vec3(abs(q.x) - .62, q.y - 1.35, q.z)), .25, .06), ACCENT);
  put(cone(q - vec3(0, .42, 0), .15, .09, .4), ACCENT);
  put(box(q - vec3(0, .22, 0), vec3(.48, .22, .4), .08), MAIN);
  vec3 mark = q - vec3(0, 1.3, .56);
  put(slab(star(mark.xy, .22, .11) - .02, mark.z, .08, .03) * .8, WHITE);
}

void planet(vec3 p) {
  vec3 q = turnZ(front(p), -.25);
  float globe = length(q) - .66;
  put(globe, sin(7. * q.y + .9 * sin(4. * q.x + 2. * q.z)) > .55 ? PALE : MAIN);
  vec3 disc = turnX(q, .32);
  float away = length(disc.xz);
  put(max(max(abs(disc.y) - .012, away - 1.02), .8 - away) - .012, away > .9 && away < .925 ? WHITE : ACCENT);
  vec3 top = front(p) - vec3(0, .64, 0);
  put(rod(top, vec3(0), vec3(0, .28, 0), .014), WHITE);
  put(box(top - vec3(.1, .22, 0), vec3(.1, .06, .012), .01), ACCENT);
  put(ball(front(p) - vec3(-.82, .7, .1), .11), PALE);
}

void land(vec3 p) {
  vec3 q = front(p);
  put(length(q - vec3(0, -3.15, -.6)) - 3., MAIN);
  put(length(q - vec3(-1.1, -2.6, -.4)) - 2.1, PALE);
  vec3 pad = q - vec3(.3, -.12, -.1);
  put(drum(pad, .03, .3, .02), WHITE);
  vec3 ship = (pad - vec3(0, .42, 0)) * 2.4;
  put(max(egg(ship, vec3(.42, 1.05, .42)) * .9, -ship.y - .72) / 2.4, ship.y > .5 ? ACCENT : WHITE);
  put((ball(ship - vec3(0, .2, .36), .17)) / 2.4, MAIN);
  put(box(turnZ(vec3(abs(ship.x), ship.yz) - vec3(.45, -.55, 0), .45), vec3(.11, .34, .05), .05) / 2.4, ACCENT);
  vec3 dome = q - vec3(-.42, -.32, .25);
  put(max(ball(dome, .22), -dome.y), WHITE);
  put(max(box(dome - vec3(0, .05, .2), vec3(.05, .08, .04), .03), -dome.y), DARK);
  tree(q - vec3(-.08, -.3, .3), .34);
  tree(q - vec3(-.7, -.42, .3), .3);
  tree(q - vec3(.66, -.26, .1), .36);
}
