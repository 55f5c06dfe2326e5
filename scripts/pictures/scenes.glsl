// One function a scene. Each stands on the ground (y = 0), is some two units high and looks at z.

void lines(vec3 p, vec3 first, float gap, int count, float width, float r) {
  for (int i = 0; i < count; i++) {
    vec3 at = first - vec3(0, gap * float(i), 0);
    put(rod(p, at, at + vec3(i == count - 1 ? width * .5 : width, 0, 0), r), i == 0 ? MAIN : PALE);
  }
}

void book(vec3 p, vec3 size, float cover) {
  put(box(p, size, .06), cover);
  put(box(p - vec3(.05, 0, .03), size - vec3(.03, .05, .01), .02), WHITE);
}

void books(vec3 p) {
  book(turnY(p - vec3(0, .17, 0), .1), vec3(1.05, .17, .72), MAIN);
  book(turnY(p - vec3(.03, .49, 0), -.18), vec3(.95, .15, .68), PALE);
  book(turnY(p - vec3(-.05, .78, 0), .3), vec3(.86, .14, .62), ACCENT);
  put(drum(p - vec3(.1, 1.16, 0), .25, .24, .05), WHITE);
  put(drum(p - vec3(.1, 1.2, 0), .24, .19, .02), DARK);
  put(ring(facing(p - vec3(.36, 1.16, 0)), .13, .04), WHITE);
}

void chart(vec3 p) {
  vec3 before;
  for (int i = 0; i < 4; i++) {
    float height = .3 + .2 * float(i) - (i == 2 ? .1 : 0.), x = -1.05 + .7 * float(i);
    put(box(p - vec3(x, height, 0), vec3(.25, height, .25), .08), i == 3 ? ACCENT : i == 1 ? PALE : MAIN);
    vec3 top = vec3(x, 2. * height + (i == 3 ? .25 : .45), .1);
    put(ball(p - top, i == 3 ? .14 : .11), ACCENT);
    if (i > 0) put(rod(p, before, top, .05), WHITE);
    before = top;
  }
}

void talk(vec3 p) {
  vec3 q = turnY(p - vec3(-.35, 1.3, 0), .2);
  put(melt(box(q, vec3(.85, .52, .2), .2), rod(q, vec3(-.45, -.45, 0), vec3(-.62, -.8, 0), .09), .12), MAIN);
  for (int i = -1; i < 2; i++) put(ball(q - vec3(.36 * float(i), 0, .2), .1), WHITE);
  q = turnY(p - vec3(.62, .62, .5), -.25);
  put(melt(box(q, vec3(.62, .38, .16), .16), rod(q, vec3(.3, -.3, 0), vec3(.42, -.55, 0), .07), .1), ACCENT);
  put(rod(q, vec3(-.32, .1, .17), vec3(.32, .1, .17), .045), WHITE);
  put(rod(q, vec3(-.32, -.1, .17), vec3(.1, -.1, .17), .045), WHITE);
}

void shield(vec3 p) {
  vec3 q = turnY(p - vec3(0, 1.08, 0), .35);
  float x = abs(q.x);
  float outline = max(melt(max(length(vec2(x + .42, q.y - .1)) - 1.22, q.y - .95), 1e3, .1), x - .82);
  put(slab(outline, q.z, .2, .1), MAIN);
  put(slab(outline + .17, q.z - .12, .14, .06), PALE);
  put(rod(q, vec3(-.3, .02, .3), vec3(-.06, -.24, .3), .085), ACCENT);
  put(rod(q, vec3(-.06, -.24, .3), vec3(.36, .3, .3), .085), ACCENT);
  put(ball(p - vec3(1.15, .22, .5), .22), ACCENT);
  put(ball(p - vec3(-1.2, .15, .6), .15), WHITE);
}

void bulb(vec3 p) {
  put(melt(ball(p - vec3(0, 1.45, 0), .68), cone(p - vec3(0, .72, 0), .26, .42, .4), .3), ACCENT);
  put(drum(p - vec3(0, .56, 0), .09, .31, .05), WHITE);
  put(drum(p - vec3(0, .37, 0), .09, .28, .05), WHITE);
  put(drum(p - vec3(0, .16, 0), .11, .2, .08), DARK);
  for (int i = 0; i < 5; i++) {
    vec3 way = vec3(cos(.785 * float(i)), sin(.785 * float(i)), 0), center = vec3(0, 1.4, 0);
    put(rod(p, center + way * .95, center + way * 1.12, .065), MAIN);
  }
}

void wheel(vec3 p, float radius, float teeth, float depth, float material) {
  float tooth = 6.2831853 / teeth, angle = mod(atan(p.y, p.x) + tooth * .5, tooth) - tooth * .5;
  vec2 q = length(p.xy) * vec2(cos(angle), sin(angle)) - vec2(radius * .9, 0);
  float outline = min(length(p.xy) - radius * .82, rectangle(q, vec2(.2, tooth * .27) * radius, .04));
  put(slab(max(outline, radius * .36 - length(p.xy)), p.z, depth, .05), material);
  put(ball(p, radius * .2), WHITE);
}

void gears(vec3 p) {
  wheel(turnZ(turnY(p - vec3(-.35, 1.06, 0), .25), .1), .98, 9., .2, MAIN);
  wheel(turnZ(turnY(p - vec3(.92, .62, .3), .25), .2), .6, 7., .16, ACCENT);
}

void figure(vec3 p, float material) {
  put(ball(p - vec3(0, 1.28, 0), .34), WHITE);
  put(max(cone(p - vec3(0, .28, 0), .46, .26, .42), -p.y), material);
}

void team(vec3 p) {
  figure(p - vec3(0, 0, .3), MAIN);
  figure((p - vec3(-.92, 0, -.25)) * 1.1, PALE);
  figure((p - vec3(.92, 0, -.25)) * 1.1, ACCENT);
}

void trophy(vec3 p) {
  float cup = max(cone(p - vec3(0, 1.1, 0), .38, .6, .48), p.y - 1.72);
  put(max(cup, .52 - length(p - vec3(0, 1.85, 0))) * .9, ACCENT);
  put(ring(facing(vec3(abs(p.x) - .62, p.y - 1.35, p.z)), .25, .06), ACCENT);
  put(cone(p - vec3(0, .42, 0), .15, .09, .4), ACCENT);
  put(box(p - vec3(0, .22, 0), vec3(.48, .22, .4), .08), MAIN);
  put(box(p - vec3(0, .22, .4), vec3(.22, .08, .03), .02), WHITE);
  put(ball(p - vec3(1.2, .18, .3), .18), PALE);
  put(ball(p - vec3(-1.15, .24, .1), .24), PALE);
}

void plant(vec3 p) {
  put(max(cone(p - vec3(0, .05, 0), .38, .52, .55), max(p.y - .66, -p.y)), ACCENT);
  put(drum(p - vec3(0, .64, 0), .05, .5, .03), ACCENT);
  put(drum(p - vec3(0, .66, 0), .05, .42, .02), DARK);
  for (int i = 0; i < 7; i++) {
    bool isInner = i < 3;
    vec3 leaf = turnY(p - vec3(0, .68, 0), .9 * float(i) + (isInner ? 0. : .5));
    leaf = turnZ(leaf, isInner ? .35 : .78) - vec3(0, isInner ? .78 : .66, 0);
    put(egg(leaf, vec3(.2, .58, .05)) * .8, i == 1 || i == 4 ? PALE : MAIN);
  }
}

void player(vec3 p) {
  vec3 q = turnY(p - vec3(0, 1.02, 0), .3);
  put(box(q, vec3(1.15, .74, .16), .16), MAIN);
  put(box(q - vec3(0, .05, .12), vec3(.98, .5, .08), .06), WHITE);
  vec3 sign = turnZ(q - vec3(.03, .05, .26), 1.5708);
  put(slab(triangle(sign.xy, .2) - .06, sign.z, .08, .04), ACCENT);
  put(rod(q, vec3(-.8, -.58, .18), vec3(.8, -.58, .18), .035), PALE);
  put(ball(q - vec3(-.2, -.58, .19), .09), ACCENT);
  put(drum(p - vec3(0, .1, 0), .1, .5, .08), PALE);
}

void laptop(vec3 p) {
  vec3 q = turnY(p, .25);
  put(box(q - vec3(0, .1, .3), vec3(1.2, .08, .72), .07), WHITE);
  put(box(q - vec3(0, .17, .14), vec3(1, .02, .36), .02), DARK);
  put(box(q - vec3(0, .17, .78), vec3(.3, .02, .14), .02), PALE);
  vec3 lid = turnX(q - vec3(0, .16, -.4), -.22);
  put(box(lid - vec3(0, .78, 0), vec3(1.2, .78, .06), .06), WHITE);
  put(box(lid - vec3(0, .79, .05), vec3(1.1, .68, .03), .02), MAIN);
  put(box(lid - vec3(-.55, .95, .1), vec3(.32, .3, .04), .04), ACCENT);
  put(rod(lid, vec3(.05, 1.15, .1), vec3(.8, 1.15, .1), .04), WHITE);
  put(rod(lid, vec3(.05, .95, .1), vec3(.6, .95, .1), .04), WHITE);
  put(rod(lid, vec3(-.82, .42, .1), vec3(.8, .42, .1), .05), PALE);
}

void clock(vec3 p) {
  vec3 q = turnY(p - vec3(0, 1.02, 0), .3), face = facing(q);
  put(drum(face, .2, .88, .1), MAIN);
  put(drum(face, .23, .7, .03), WHITE);
  put(rod(q, vec3(0, 0, .27), vec3(0, .44, .27), .05), DARK);
  put(rod(q, vec3(0, 0, .27), vec3(.3, -.16, .27), .05), ACCENT);
  put(ball(q - vec3(0, 0, .27), .08), ACCENT);
  vec3 half_ = vec3(abs(q.x), q.yz);
  put(ball(half_ - vec3(.56, .86, 0), .25), PALE);
  put(rod(half_, vec3(.4, -.7, 0), vec3(.56, -.94, 0), .09), PALE);
}

void target(vec3 p) {
  vec3 q = turnY(p - vec3(-.1, 1.06, 0), .35), face = facing(q);
  put(drum(face, .12, 1., .08), MAIN);
  put(drum(face, .15, .76, .03), WHITE);
  put(drum(face, .18, .52, .03), MAIN);
  put(drum(face, .21, .28, .03), WHITE);
  vec3 end = vec3(.85, .55, 1.25);
  put(rod(q, vec3(0, 0, .25), end, .045), ACCENT);
  put(egg(q - end, vec3(.16, .12, .2)), ACCENT);
}

void blocks(vec3 p) {
  put(box(turnY(p - vec3(-.52, .42, 0), .1), vec3(.42), .1), MAIN);
  put(box(turnY(p - vec3(.5, .42, .05), -.12), vec3(.42), .1), PALE);
  put(box(turnY(p - vec3(0, 1.26, 0), .35), vec3(.42), .1), ACCENT);
  put(cone(p - vec3(-1.25, .12, .5), .22, .06, .5), WHITE);
  put(ball(p - vec3(1.3, .24, .45), .24), WHITE);
}

void rocket(vec3 p) {
  vec3 q = turnZ(p - vec3(0, 1.12, 0), -.42);
  put(max(egg(q, vec3(.42, 1.05, .42)) * .9, -q.y - .72), q.y > .5 ? ACCENT : WHITE);
  put(ball(q - vec3(0, .2, .36), .17), MAIN);
  put(box(turnZ(vec3(abs(q.x), q.yz) - vec3(.45, -.55, 0), .45), vec3(.11, .34, .05), .05), MAIN);
  put(drum(q - vec3(0, -.76, 0), .08, .24, .04), DARK);
  put(egg(q - vec3(0, -1.02, 0), vec3(.17, .3, .17)), ACCENT);
  put(ball(p - vec3(-.95, .24, 0), .3), WHITE);
  put(ball(p - vec3(-.55, .2, .25), .24), WHITE);
  put(ball(p - vec3(-1.35, .16, .2), .2), WHITE);
  put(ball(p - vec3(-.2, .12, .3), .16), WHITE);
}

void coins(vec3 p) {
  for (int i = 0; i < 6; i++) {
    vec3 coin = p - vec3(-.5 + .03 * sin(2. * float(i)), .1 + .2 * float(i), 0);
    put(drum(coin, .09, .45, .04), i == 2 ? WHITE : ACCENT);
    if (i < 3) put(drum(coin - vec3(1.05, 0, .25), .09, .45, .04), ACCENT);
  }
  vec3 upright = turnX(turnY(p - vec3(.62, 1.1, .25), .3), 1.4);
  put(drum(upright, .08, .42, .04), MAIN);
  put(drum(upright, .1, .26, .02), WHITE);
}

void padlock(vec3 p) {
  vec3 q = turnY(p - vec3(0, .68, 0), .3);
  put(box(q, vec3(.78, .62, .3), .18), MAIN);
  float bow = length(vec2(abs(length(vec2(q.x, max(q.y - .95, 0.))) - .46), q.z)) - .11;
  put(max(bow, .3 - q.y), WHITE);
  put(ball(q - vec3(0, .08, .3), .15), ACCENT);
  put(rod(q, vec3(0, .05, .31), vec3(0, -.22, .31), .07), ACCENT);
  vec3 key = turnY(p - vec3(1.15, .09, .75), .7);
  put(ring(key, .2, .07), ACCENT);
  put(rod(key, vec3(.25, 0, 0), vec3(.75, 0, 0), .06), ACCENT);
  put(rod(key, vec3(.62, 0, 0), vec3(.62, 0, .16), .05), ACCENT);
}

void research(vec3 p) {
  vec3 q = turnY(p - vec3(0, .98, 0), .2);
  put(box(q - vec3(-.25, 0, -.2), vec3(.72, .92, .06), .06), WHITE);
  lines(q, vec3(-.72, .55, -.13), .33, 4, .92, .045);
  vec3 lens = q - vec3(.42, .05, .35);
  put(ring(facing(lens), .46, .085), MAIN);
  put(drum(facing(lens), .03, .42, .02), PALE);
  put(rod(lens, vec3(.37, -.37, 0), vec3(.78, -.78, 0), .1), ACCENT);
}

void microphone(vec3 p) {
  vec3 q = p - vec3(0, 1.35, 0);
  put(rod(q, vec3(0, -.2, 0), vec3(0, .34, 0), .36), MAIN);
  put(drum(q - vec3(0, .05, 0), .04, .38, .02), WHITE);
  float fork = length(vec2(length(vec2(q.x, min(q.y + .12, 0.))) - .56, q.z)) - .06;
  put(max(fork, q.y - .1), WHITE);
  put(rod(q, vec3(0, -.7, 0), vec3(0, -1.2, 0), .07), WHITE);
  put(drum(p - vec3(0, .08, 0), .08, .5, .06), ACCENT);
  for (int i = 0; i < 3; i++) {
    vec3 wave = vec3(.98 + .24 * float(i), 0, 0), height = vec3(0, i == 1 ? .34 : .18, 0);
    put(rod(vec3(abs(q.x), q.yz), wave - height, wave + height, .065), PALE);
  }
}

void checklist(vec3 p) {
  vec3 q = turnX(turnY(p - vec3(0, 1.02, 0), .25), -.06);
  put(box(q, vec3(.8, 1, .08), .1), MAIN);
  put(box(q - vec3(0, -.04, .07), vec3(.68, .84, .03), .03), WHITE);
  put(box(q - vec3(0, .92, .08), vec3(.28, .12, .1), .06), ACCENT);
  for (int i = 0; i < 3; i++) {
    float y = .45 - .42 * float(i);
    put(box(q - vec3(-.44, y, .12), vec3(.12, .12, .04), .04), i == 2 ? PALE : ACCENT);
    put(rod(q, vec3(-.14, y, .11), vec3(i == 1 ? .3 : .48, y, .11), .045), PALE);
  }
  vec3 pencil = turnZ(q - vec3(1, -.2, .3), -.35);
  put(rod(pencil, vec3(0, -.4, 0), vec3(0, .6, 0), .085), ACCENT);
  put(cone(pencil - vec3(0, -.62, 0), .015, .08, .2), WHITE);
}

float peak(vec3 p, float height) {
  // Five soft ridges.
  float round_ = length(p.xz) * (1. + .05 * cos(5. * atan(p.z, p.x)));
  return (.72 * round_ + .62 * p.y - height) * .85 - .04;
}

void mountain(vec3 p) {
  vec3 q = turnY(p, .5);
  put(peak(q, 1.15), q.y > 1.22 + .09 * sin(5. * atan(q.z, q.x)) ? WHITE : MAIN);
  put(peak(turnY(p - vec3(1.15, 0, .35), .2), .62), PALE);
  put(rod(p, vec3(0, 1.8, 0), vec3(0, 2.5, 0), .035), WHITE);
  put(box(p - vec3(.28, 2.3, 0), vec3(.28, .19, .04), .03), ACCENT);
}

void parcel(vec3 p, vec3 size, float material) {
  put(box(p, size, .06), material);
  put(box(p, vec3(size.x * .2, size.yz + .008), .03), WHITE);
}

void parcels(vec3 p) {
  parcel(turnY(p - vec3(-.45, .5, 0), .15), vec3(.62, .5, .5), MAIN);
  parcel(turnY(p - vec3(.72, .36, .2), -.2), vec3(.42, .36, .4), ACCENT);
  parcel(turnY(p - vec3(-.3, 1.32, 0), -.2), vec3(.38, .31, .36), PALE);
}

void contract(vec3 p) {
  vec3 q = turnY(p - vec3(-.1, 1.05, 0), .22);
  put(box(q - vec3(0, 0, -.1), vec3(.74, 1, .05), .05), WHITE);
  lines(q, vec3(-.48, .66, -.03), .26, 4, .96, .04);
  vec3 seal = facing(q - vec3(.3, -.55, 0));
  put(drum(seal, .06, .24, .03), ACCENT);
  put(drum(seal, .08, .14, .02), WHITE);
  vec3 pen = turnZ(p - vec3(1, .95, .5), -.5);
  put(rod(pen, vec3(0, -.55, 0), vec3(0, .55, 0), .1), MAIN);
  put(cone(pen - vec3(0, -.86, 0), .015, .09, .26), DARK);
  put(drum(pen - vec3(0, -.3, 0), .05, .12, .03), ACCENT);
}

void diploma(vec3 p) {
  vec3 q = turnX(turnY(p - vec3(0, 1.3, 0), .65), -.12);
  put(box(q, vec3(.98, .06, .98), .05), MAIN);
  put(max(cone(q - vec3(0, -.5, 0), .55, .56, .4), q.y), MAIN);
  put(drum(q - vec3(0, .08, 0), .04, .1, .03), ACCENT);
  put(rod(q, vec3(0, .1, 0), vec3(.9, .08, .3), .03), ACCENT);
  put(rod(q, vec3(.9, .08, .3), vec3(.95, -.5, .32), .03), ACCENT);
  put(cone(q - vec3(.96, -.78, .32), .1, .05, .22), ACCENT);
  book(turnY(p - vec3(0, .17, 0), .25), vec3(.85, .17, .6), ACCENT);
  book(turnY(p - vec3(0, .48, 0), -.05), vec3(.72, .14, .52), PALE);
}

#define SHORT 0
#define LONG 1
#define BUN 2
#define BOB 3
#define PARTED 4

/** A colleague: `look` chooses the hair, `glasses` is 0 or 1. */
void person(vec3 p) {
  vec3 side = vec3(abs(p.x), p.yz);
  put(melt(cone(p - vec3(0, -.25, 0), .95, .42, .55), rod(p, vec3(0, .3, 0), vec3(0, .75, 0), .2), .1), MAIN);
  put(rod(p, vec3(0, .5, .02), vec3(0, .9, .02), .185), SKIN);
  put(ring(p - vec3(0, .58, .02), .22, .06), ACCENT);

  vec3 h = p - vec3(0, 1.42, .06), half_ = vec3(abs(h.x), h.yz);
  put(melt(egg(h, vec3(.5, .56, .5)), egg(h - vec3(0, -.24, .06), vec3(.36, .34, .36)), .14), SKIN);
  put(ball(half_ - vec3(.5, -.06, -.02), .1), SKIN);
  put(egg(half_ - vec3(.17, -.02, .475), vec3(.042, .055, .04)), DARK);
  put(ball(h - vec3(0, -.13, .51), .045), SKIN);
  put(rod(half_, vec3(0, -.295, .465), vec3(.095, -.25, .445), .02), MOUTH);
  put(rod(half_, vec3(.1, .11, .47), vec3(.23, .1, .425), .016), HAIR);

  float shell = egg(h - vec3(0, .05, -.05), vec3(.57, .62, .57));
  float face = egg(h - vec3(look == PARTED ? .12 : 0., -.22, .5), vec3(.43, .48, .44));
  float ends = h.y + (look == SHORT || look == PARTED ? .02 + .35 * smoothstep(0., -.5, h.z) : look == BUN ? .2 : .42);
  float hair = max(max(shell, -face), -ends);
  if (look == SHORT) hair = melt(hair, egg(h - vec3(.06, .48, .16), vec3(.44, .17, .36)), .12);
  if (look == PARTED) hair = melt(hair, egg(turnZ(h - vec3(-.1, .44, .2), .25), vec3(.45, .19, .34)), .1);
  if (look == BUN) hair = melt(hair, ball(h - vec3(0, .7, -.15), .22), .06);
  if (look == BOB) hair = melt(hair, egg(half_ - vec3(.44, -.28, -.04), vec3(.17, .4, .34)), .1);
  if (look == LONG) hair = melt(hair, max(egg(h - vec3(0, -.45, -.2), vec3(.6, .95, .36)), -h.y - 1.05), .08);
  put(hair * .85, HAIR);

  if (glasses == 0) return;
  put(ring(facing(half_ - vec3(.19, -.02, .52)), .135, .018), DARK);
  put(rod(h, vec3(-.05, 0, .54), vec3(.05, 0, .54), .016), DARK);
}
