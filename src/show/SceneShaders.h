/*
 * Turns placed bodies, sky and air into a finished picture, as GLSL text. A depth map drawn from
 * the sun tells the body and face shaders where light falls, the sky lies behind them, the shade
 * is worked out from the picture's depth, and the finish joins picture and shade. The strings have
 * no #version line and test SIMPLE, KIND, LAMPS and BENT, so these must stand before the text when
 * it is compiled. kShown and kAir bring their own uniforms into every program that starts with
 * them. A rich finish reads levels 2 to 5 of the picture, so its smaller copies must be made
 * first.
 */
#pragma once
#include <string>

// Shaders of the scene. Colours are linear until the last one turns them into what displays take; in the simplest
// picture everything is painted in those at once. Those of bodies, the sky and the last one exist in several kinds:
// without a graphics card a branch costs as much as what it passes over.
namespace SceneShaders {

// Linear colours as displays take them.
inline const std::string kShown = R"(
uniform vec4 grade;  // brightness, saturation, contrast, glow
vec3 Shown(vec3 c) {
  // The curve of films, and 1 / 2.2 of displays, in one: pow is slow.
  vec3 s = sqrt(max(c * grade.x, 0.0));
  c = min(s * (0.6298 + s * (1.4352 + s * 11.3001)) / (1.0 + s * (0.8142 + s * (1.8907 + s * 11.0525))), 1.0);
  c = mix(vec3(dot(c, vec3(0.3, 0.59, 0.11))), c, 1.12 * grade.y);
  return (c - 0.5) * grade.z + 0.5;
}
)";

// The air is the same for the sky and for things far away.
inline const std::string kAir = R"(
uniform vec3 sun, sunColor, skyTop, skyLow, groundColor; uniform vec2 fog; uniform float time;
vec3 Air(vec3 way) {
  float up = max(way.y, 0.0);
  vec3 c = mix(skyLow, skyTop, pow(smoothstep(0.0, 0.62, up), 0.55));
  float near = max(dot(way, sun), 0.0), near2 = near * near, near4 = near2 * near2;
  float near16 = near4 * near4 * near4 * near4, near64 = near16 * near16 * near16 * near16;  // pow is slow
  return c + sunColor * (0.10 * near2 * near4 + 0.30 * near64);
}
float Haze(float away) { return 1.0 - exp(-pow(max(away - fog.x, 0.0) * fog.y, 1.4)); }
vec3 Around(vec3 n) { return mix(groundColor, skyTop * 0.55 + skyLow * 0.5, n.y * 0.5 + 0.5) * 0.74; }
)";

inline const std::string kBodyVertex = R"(
layout(location=0) in vec3 corner;
layout(location=1) in vec4 row0; layout(location=2) in vec4 row1; layout(location=3) in vec4 row2;
layout(location=4) in vec4 color; layout(location=5) in vec4 more;
uniform mat4 view;
out vec3 world; flat out vec4 tint; flat out vec3 look; flat out vec3 side;  // linear colours, the first with its glow
void main() {
  vec4 c = vec4(corner, 1);
  world = vec3(dot(row0, c), dot(row1, c), dot(row2, c));
  tint = vec4(pow(color.rgb, vec3(2.2)), more.x); look = vec3(more.yz, color.a);
  side = pow(mod(floor(more.w / vec3(65536, 256, 1)), 256.0) / 255.0, vec3(2.2));
  gl_Position = view * vec4(world, 1);
})";

// The slope comes from differences of the world position between neighbouring pixels, so faces
// look flat and need no normals; it is turned to the eye, so either side can be seen. A negative
// look.y keeps a body from being hidden, a positive one is the share of cells, 16 to a unit, that
// are left out. Around the subject hiding fades in steps: within 0.8 of its size all pixels go, up
// to 1.1 three of four, up to 1.6 two of four. A lamp of range 8 has w = 1/64: at distance 4 its
// light is 0.75 squared, about 0.56, and from 8 on nothing.
inline const std::string kBodyFragment = kAir + kShown + R"(
in vec3 world; flat in vec4 tint; flat in vec3 look; flat in vec3 side;
uniform vec3 eye; uniform mat4 shadowView; uniform sampler2DShadow shadow;
uniform vec4 lamps[8], lampColors[8];  // with 1 / (range * range)
#if SIMPLE
const int lampCount = LAMPS;
#else
uniform int lampCount;
#endif
uniform vec4 subject;   // its middle and its size
uniform vec4 wall;      // positive before the one that it stands behind
uniform float opening;  // so much wider one sees it through that
out vec4 result;
float Random(vec2 p) {
  vec3 q = fract(p.xyx * 0.1031); q += dot(q, q.yzx + 33.33);
  return fract((q.x + q.y) * q.z);
}
// Wide surfaces are laid out in triangles of slightly different colour and slope.
vec2 Tile(vec2 p, float size) {
  vec2 s = vec2(p.x - p.y * 0.57735, p.y * 1.1547) / size, cell = floor(s), part = fract(s);
  bool isUpper = part.x + part.y > 1.0;
  return vec2(Random(cell + (isUpper ? vec2(0.37) : vec2(0))), Random(cell + (isUpper ? vec2(5.37) : vec2(5))));
}
float Shadowed(vec3 n) {
  vec4 p = shadowView * vec4(world + n * (0.05 + 0.2 * (1.0 - max(dot(n, sun), 0.0))), 1);
  if (abs(p.x) > 1.0 || abs(p.y) > 1.0) return 1.0;
  vec3 q = p.xyz * 0.5 + 0.5; float lit = 0.0;
#if SIMPLE
  return texture(shadow, vec3(q.xy, q.z - 0.0006));
#endif
  for (int y = -1; y <= 1; y++) for (int x = -1; x <= 1; x++)
    lit += texture(shadow, vec3(q.xy + vec2(x, y) * (1.1 / 2048.0), q.z - 0.0006));
  return mix(lit / 9.0, 1.0, smoothstep(0.8, 1.0, max(abs(p.x), abs(p.y))));
}
// What stands between the eye and the subject, or right before the eye, isn't there. It comes back towards the edge.
bool Hides() {
  if (subject.w <= 0.0) return false;
  vec3 way = subject.xyz - eye, part = world - eye;
  float share = dot(part, way) / dot(way, way);
  vec3 aside = (part - way * share) / share;
  float off = length(aside) / subject.w;
  vec2 pixel = mod(floor(gl_FragCoord.xy), 2.0);
  // Of a house beside the eye only beams would be left.
  bool isHouse = look.z > 0.0 && look.z < 1.0;
  float close = length(part) / (isHouse ? 0.75 : min(3.0, 0.5 * length(way)));
  bool isWall = dot(vec4(world, 1), wall) > look.z;
  if (isWall) off /= opening;
  // Of a foe who touches the hero what covers him goes, too: he would seem to wear its face.
  bool isFigure = look.z >= 1000.0, covers = isFigure && length(aside * vec3(1, 0.45, 1)) < 0.45;
  bool isBefore = share > 0.0 && share < (isWall ? 2.0 : 1.0 - (isFigure ? 0.3 : 0.75) / length(way));
  // Figures open in all their depth: without the back of a head one would see its face. Beside the subject they stay.
  if (isFigure && !covers) off /= clamp((look.z - 1000.55) * 2.5, 0.01, 1.0);
  if (close < 0.7 || (isBefore && off < 0.8)) return true;
  if (isBefore && off < 1.1) return pixel.x + pixel.y > 0.0;
  return (close < 1.0 || (isBefore && off < 1.6)) && pixel.x != pixel.y;
}
void main() {
#if SIMPLE
  const int kind = KIND;
#else
  int kind = int(look.x + 0.5);
#endif
  vec3 n = normalize(cross(dFdx(world), dFdy(world))), toEye = eye - world;  // needs the neighbours: before any discard
#if !SIMPLE || KIND == 0 || KIND == 3  // without any discard, what is covered already isn't lit
  if (kind != 1 && kind != 2 && look.y >= 0.0 && Hides()) discard;
  if (look.y > 0.0 && Random(floor(world.xy * 16.0) + floor(world.zx * 16.0) * 7.0) < look.y) discard;
#endif
  float away = length(toEye); toEye /= away;
  if (dot(n, toEye) < 0.0) n = -n;
  vec3 albedo = tint.rgb;
  float gloss = 0.0;
  if (kind == 1 && n.y > 0.8) {
    vec2 t = Tile(world.xz, 1.7), big = Tile(world.xz + 40.0, 9.0);
    float fade = 1.0 / (1.0 + away * 0.04);
    n = normalize(n + vec3(t.x - 0.5, 0, t.y - 0.5) * 0.22 * fade);
    albedo *= 0.94 + 0.12 * t.x * fade + 0.06 * big.x;
  } else if (kind == 2) {
    vec2 p = world.xz + vec2(sin(time * 0.6 + world.z * 0.3), cos(time * 0.5 + world.x * 0.25)) * 0.35;
    vec2 t = Tile(p, 2.3);
    float w = sin(time * 1.3 + t.x * 6.28), fade = 1.0 / (1.0 + away * 0.03);
    n = normalize(vec3((t.x - 0.5 + 0.2 * w) * 0.5 * fade, 1, (t.y - 0.5) * 0.5 * fade));
    float sight = pow(1.0 - max(dot(n, toEye), 0.0), 3.0);
    albedo *= 0.85 + 0.35 * t.x * fade;
    albedo = mix(albedo, mix(skyTop, skyLow, 0.25), 0.12 + 0.40 * sight);
    gloss = 1.2;
  }
  float lit = kind == 3 ? 1.0 : Shadowed(n);
  float direct = max(dot(n, sun), 0.0) * lit;
  vec3 light = sunColor * direct * 1.55 + Around(n);
  for (int i = 0; i < lampCount; i++) {
    vec3 way = lamps[i].xyz - world; float square = dot(way, way), falls = max(1.0 - square * lamps[i].w, 0.0);
    light += lampColors[i].rgb * (0.35 + 0.65 * max(dot(n, way) * inversesqrt(square), 0.0)) * falls * falls;
  }
  vec3 c = albedo * light;
  float rim = 1.0 - max(dot(n, toEye), 0.0); rim *= rim; rim *= rim;
  c += rim * (side + skyLow * 0.10 * (0.4 + lit));
#if !SIMPLE || KIND == 2
  c += gloss * sunColor * pow(max(dot(reflect(-sun, n), toEye), 0.0), 60.0) * lit;
#endif
  c += tint.rgb * tint.a;
  float haze = Haze(away);
  if (kind == 3) haze *= 0.55;
  c = mix(c, Air(-toEye), haze);
#if SIMPLE
  c = Shown(c);
#endif
  result = vec4(c, 1);
})";

// Whole bodies in the simplest picture, face by face: what falls on one is reckoned at its last corner.
inline const std::string kFaceVertex = kAir + kShown + R"(
layout(location=0) in vec3 corner;
layout(location=1) in vec4 row0; layout(location=2) in vec4 row1; layout(location=3) in vec4 row2;
layout(location=4) in vec4 color; layout(location=5) in vec4 more; layout(location=6) in vec3 slope;
uniform mat4 view, shadowView; uniform vec3 eye;
out vec3 place; flat out vec3 dim; flat out vec4 lit;  // the second is what the sun adds, with its distance to shadows
void main() {
  vec4 c = vec4(corner, 1);
  vec3 world = vec3(dot(row0, c), dot(row1, c), dot(row2, c)), toEye = eye - world;
  vec3 x = vec3(row0.x, row1.x, row2.x), y = vec3(row0.y, row1.y, row2.y), z = vec3(row0.z, row1.z, row2.z);
  vec3 n = normalize(cross(y, z) * slope.x + cross(z, x) * slope.y + cross(x, y) * slope.z);
  float away = length(toEye), haze = Haze(away), direct = max(dot(n, sun), 0.0);
  toEye /= away;
  float rim = 1.0 - max(dot(n, toEye), 0.0); rim *= rim; rim *= rim;
  vec3 own = pow(color.rgb, vec3(2.2));
  dim = mix(own * (Around(n) + more.x) + rim * skyLow * 0.04, Air(-toEye), haze);
  lit.rgb = Shown(dim + (own * sunColor * direct * 1.55 + rim * skyLow * 0.10) * (1.0 - haze));
  dim = Shown(dim);
  lit.rgb -= dim;
  lit.a = 0.0006 + (0.25 - 0.2 * direct) / max(direct, 0.2) / 120.0;
  place = (shadowView * vec4(world, 1)).xyz * 0.5 + 0.5;
  gl_Position = view * vec4(world, 1);
})";

// Goes with kFaceVertex, which has already turned both colours into displayed ones. lit.rgb is the
// difference between the sunlit and the shaded result, so a share of 1 gives exactly the sunlit
// colour and 0 the shaded one, without reckoning the curve for each pixel. lit.w moves the point
// towards the sun so that a face doesn't shade itself: about 0.001 where the sun stands straight
// above the face, about 0.011 where it only grazes it. Outside the map clamp changes place.xy, and
// the face counts as sunlit.
inline const std::string kFaceFragment = R"(
in vec3 place; flat in vec3 dim; flat in vec4 lit; uniform sampler2DShadow shadow; out vec4 result;
void main() {
  float share = texture(shadow, vec3(place.xy, place.z - lit.w));
  if (place.xy != clamp(place.xy, 0.0, 1.0)) share = 1.0;
  result = vec4(dim + lit.rgb * share, 1);
})";

// Reads the rows from the same locations as kBodyVertex and kFaceVertex, so the same instance data
// fits all three; a change of layout has to be made in each. The view set here must be the matrix
// that the others get as shadowView, or shadows come loose from their bodies. Those map its result
// to the depth map with * 0.5 + 0.5 and never divide by w, so it has to be a parallel projection,
// where w stays 1.
inline const std::string kShadowVertex = R"(
layout(location=0) in vec3 corner;
layout(location=1) in vec4 row0; layout(location=2) in vec4 row1; layout(location=3) in vec4 row2;
uniform mat4 view;
void main() {
  vec4 c = vec4(corner, 1);
  gl_Position = view * vec4(dot(row0, c), dot(row1, c), dot(row2, c), 1);
})";
// Writes no colour. Depth still comes from the position of the triangles, which is enough for a
// pass that only fills a depth map.
inline const std::string kNothing = "void main() {}";

// Covers the whole target with one triangle and needs no vertex data: numbers 0, 1 and 2 give the
// places (0, 0), (2, 0) and (0, 2), which lie at (-1, -1), (3, -1) and (-1, 3). What sticks out is
// clipped, so place runs from 0 to 1 over the visible part. It has to be drawn with three vertices
// starting at 0, as the corners come from gl_VertexID. The depth lies just before the far end:
// with a usual "less" test it passes where the depth was only cleared to 1, and stays behind
// nearer bodies.
inline const std::string kWholeVertex = R"(
out vec2 place;
void main() { place = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0; gl_Position = vec4(place * 2.0 - 1.0, 0.99999, 1); })";

// Finds the direction of each pixel by taking its point on the far plane back into the world. back
// must therefore be the inverse of the view matrix that the bodies are drawn with; the division by
// far.w undoes the perspective, and taking off the eye leaves only the direction. The sun is a
// disc by the cosine of the angle to it: full within about 1.6 degrees, gone at about 2.3. sun has
// to be of length 1 for this. Its colour counts threefold, so in a rich picture it can pass 1 and
// then feeds the glow of kFinishFragment.
inline const std::string kSkyFragment = kAir + kShown + R"(
in vec2 place; uniform mat4 back; uniform vec3 eye; out vec4 result;
void main() {
  vec4 far = back * vec4(place * 2.0 - 1.0, 1, 1);
  vec3 way = normalize(far.xyz / far.w - eye);
  vec3 c = Air(way) + sunColor * 3.0 * smoothstep(0.9992, 0.9996, dot(way, sun));
#if SIMPLE
  c = Shown(c);
#endif
  result = vec4(c, 1);
})";

// Passes a picture on as it is, alpha included, with no change of colour: what goes in must
// already be as the target wants it. If the sizes differ, the filter set on the texture decides
// how pixels are blended. place comes from kWholeVertex, so the whole picture fills the whole
// viewport.
inline const std::string kCopyFragment = R"(
in vec2 place; uniform sampler2D picture; out vec4 result;
void main() { result = texture(picture, place); })";

// Corners and folds get less light from around.
inline const std::string kShadeFragment = R"(
in vec2 place; uniform sampler2D depth; uniform vec2 planes, reach; out vec4 result;
vec3 At(vec2 p) {
  // This picture's pixels lie between four of the depth's: one of those counts, with its own place.
  vec2 size = vec2(textureSize(depth, 0));
  p = (floor(p * size + 0.25) + 0.5) / size;
  float z = texture(depth, p).r * 2.0 - 1.0;
  float d = 2.0 * planes.x * planes.y / (planes.y + planes.x - z * (planes.y - planes.x));
  return vec3((p * 2.0 - 1.0) * reach * d, d);
}
// Towards the side on which the ground goes on straight: on the other one the edge of a thin slab may lie.
vec3 Along(vec3 here, vec2 way) {
  vec3 a = At(place + way), b = At(place - way);
  vec3 bendA = At(place + way * 2.0) - 2.0 * a + here, bendB = At(place - way * 2.0) - 2.0 * b + here;
  return length(bendA) < length(bendB) ? a - here : here - b;
}
void main() {
  vec3 here = At(place);
  if (here.z > 60.0) { result = vec4(1); return; }
  vec2 pixel = 2.0 / vec2(textureSize(depth, 0));
  vec3 n = normalize(cross(Along(here, vec2(pixel.x, 0)), Along(here, vec2(0, pixel.y))));
  if (n.z > 0.0) n = -n;
  float spin = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715)))) * 6.28, dark = 0.0;
  float size = 0.45 / (here.z * reach.y * 2.0);
  for (int i = 0; i < 10; i++) {
    float a = spin + float(i) * 2.4, r = size * sqrt((float(i) + 0.5) / 10.0);
    vec3 way = At(place + vec2(cos(a) * reach.y / reach.x, sin(a)) * r) - here;
    float far = length(way);
    dark += max(dot(way / max(far, 1e-4), n) - 0.12, 0.0) * smoothstep(1.0, 0.25, far);
  }
  result = vec4(clamp(1.0 - dark / 10.0 * 2.1, 0.0, 1.0));
})";

// A picture of the simplest kind is finished, and only bent.
inline const std::string kFinishFragment = kShown + R"(
in vec2 place; uniform sampler2D picture, shade; uniform vec2 pixel, bend; uniform int isClear;
uniform vec4 blur, wave; uniform float vignette; out vec4 result;
vec2 Bent(vec2 p) {
  vec2 q = p - 0.5;
  p = 0.5 + q * (1.0 - bend.x * 0.5 * (1.0 - dot(q, q)));
  vec2 way = p - wave.xy; float far = length(way), ring = far - wave.z;
  if (wave.w > 0.0 && abs(ring) < 0.1) p += way / max(far, 0.001) * wave.w * cos(ring * 15.7);
  return p;
}
vec4 Seen(vec2 p) {
#if !BENT
  return textureLod(picture, p, 0.0);
#endif
  if (blur.z <= 0.0) return textureLod(picture, p, 0.0);
  vec4 sum = vec4(0); vec2 way = (p - blur.xy) * 0.12 * blur.z * min(length(p - blur.xy) * 2.0, 1.0);
  for (int i = 0; i < 10; i++) sum += textureLod(picture, p - way * float(i) / 10.0, 0.0);
  return sum / 10.0;
}
void main() {
#if BENT
  vec2 at = Bent(place);
#else
  vec2 at = place;
#endif
  vec4 own = Seen(at);
  if (BENT == 1 && bend.y > 0.0) own.rb = vec2(Seen(at + (at - 0.5) * 0.012 * bend.y).r, Seen(at - (at - 0.5) * 0.012 * bend.y).b);
  vec2 q = place - 0.5;
  float corner = isClear == 0 ? max(1.0 - dot(q, q) * vignette, 0.0) : 1.0;
#if SIMPLE
  result = vec4(own.rgb * corner, own.a);
#else
  float solid = isClear == 1 ? own.a : 1.0;
  vec3 c = own.rgb / max(solid, 0.01);
  // Its dice lie evenly among nine neighbours: four looks between them weigh all alike.
  float s = 0.0; vec2 size = vec2(textureSize(shade, 0)), middle = floor(at * size) + 0.5;
  for (int y = 0; y < 2; y++) for (int x = 0; x < 2; x++)
    s += texture(shade, (middle + (vec2(x, y) * 2.0 - 1.0) / 1.5) / size).r;
  c *= mix(vec3(0.30, 0.30, 0.42), vec3(1), s * 0.25);
  // Small copies of the picture are soft: what is very bright shines beyond its edges.
  for (int i = 2; i < 6; i++) {
    vec3 soft = vec3(0);
    for (int k = 0; k < 4; k++)
      soft += textureLod(picture, at + (vec2(k & 1, k >> 1) - 0.5) * pixel * exp2(float(i)), float(i)).rgb;
    soft *= 0.25;
    float most = max(max(soft.r, soft.g), max(soft.b, 1.0));  // of all three: a yellow lamp shines yellow, not red
    c += soft / most * min(most - 1.0, 1.2) * 0.28 * grade.w;
  }
  c = Shown(c * corner) + (fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584)))) - 0.5) / 255.0;
  result = vec4(c * solid, solid);
#endif
})";

}  // namespace SceneShaders
