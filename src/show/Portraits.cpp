/*
 * Draws small pictures of shapes for sprites and keeps them by sprite name. Of looks up the
 * sprite's line in a text file, starts loading its shape and gives 0 while there is no texture.
 * Once loaded, the name joins the waiting list, which DrawWaiting works off a few at a time. Draw
 * turns the shape, frames it and paints it into a texture of its own.
 */
#include "show/Portraits.h"

#include <chrono>
#include <fstream>
#include <optional>
#include <sstream>
#include <unordered_map>

#include "content/ResourceManager.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/RenderSettings.h"
#include "engine/render/Solid.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "show/Canvas.h"
#include "show/ScenePainter.h"

namespace {

// The path is empty if no line fits the sprite or its shape couldn't be loaded.
struct Portrait {
  std::string view, path;
  std::optional<int32> hero;      // whom it shows, where the path asks for one
  Handle<SceneObject> shape;      // while it waits to be drawn
  Handle<RenderTexture> texture;  // once it has been
  int32 pixels = 256;
};

constexpr const char* kHero = "{hero}";

// The file says how its lines look.
Portrait Find(const std::string& sprite) {
  // Read once, at the first question; later changes to the file aren't seen.
  static const std::vector<std::string> lines = [] {
    std::ifstream file(Device::streamingPath + "/Portraits.txt");
    std::vector<std::string> all;
    for (std::string line; std::getline(file, line);)
      if (!line.empty() && line[0] != '#') all.push_back(line);
    return all;
  }();
  // The first line that fits wins, so narrow names must stand above wide ones.
  for (auto& line : lines) {
    std::istringstream words(line);
    std::string name;
    Portrait found;
    // The path is the whole rest of the line and may contain blanks.
    std::getline(words >> name >> found.view >> std::ws, found.path);
    const size_t star = name.find('*');
    // With a star, just what stands before it is compared. For "Icon_*" the sprite "Icon_12" fits,
    // and 12 replaces the star in the path.
    if (star == std::string::npos ? name != sprite : !sprite.starts_with(name.substr(0, star))) continue;
    if (star != std::string::npos) found.path = Replace(found.path, "*", sprite.substr(star));
    if (found.path.find(kHero) != std::string::npos) {
      // Remembered so that Of notices when another hero is played.
      found.hero = Store()->RoleJobId();
      found.path = Replace(found.path, kHero, std::to_string(*found.hero));
    }
    return found;
  }
  return {};
}

// What a shape takes up, seen along a turn.
struct Extent {
  // Starts inside out, so that the first point sets both ends.
  Vector3 low = Vector3::one * 1e6f, high = Vector3::one * -1e6f;
  void Add(const SceneObject& object, const Matrix4x4& place) {
    if (auto solid = object.Get<Solid>())
      for (auto& part : solid->parts)
        for (int corner = 0; corner < 8; corner++) {
          // The three bits of the number choose the sides: 5 is 101, so x and z are at 0.5 and y
          // at -0.5.
          auto side = [&](int bit) { return corner >> bit & 1 ? 0.5f : -0.5f; };
          const Vector3 point = (place * part.Place()).MultiplyPoint({side(0), side(1), side(2)});
          low = {std::min(low.x, point.x), std::min(low.y, point.y), std::min(low.z, point.z)};
          high = {std::max(high.x, point.x), std::max(high.y, point.y), std::max(high.z, point.z)};
        }
    for (const SceneObject* child : object.Children())
      if (child->ActiveSelf())
        Add(*child, place * Matrix4x4::TRS(child->localPosition, child->localRotation, child->localScale));
  }
  Extent(const SceneObject& object, Quaternion turn) {
    // Turning the shape back by the camera's turn gives its size as the camera sees it: x across,
    // y up, z in depth.
    Add(object, Matrix4x4::TRS({}, turn.Inverse(), Vector3::one) * object.LocalToWorld());
  }
  Vector3 Size() const { return high - low; }
};

std::unordered_map<std::string, Portrait> portraits;
std::vector<std::string> waiting;  // they have their shapes

// A camera and a lamp that no scene knows.
void Draw(ScenePainter& painter, Portrait& portrait) {
  constexpr float kWide = 24;  // degrees
  static const auto studio = SceneObject::CreateTemplate("portraits");
  static const auto lamp = SceneObject::CreateTemplate("lamp")->Add<Light>();
  static const auto camera = studio->Add<Camera>();

  const SceneObject& shape = *portrait.shape;
  const bool isCore = portrait.view == "core";
  // Without such a bone the shape is framed as a whole, whatever the view says.
  const Handle<SceneObject> head = isCore || portrait.view == "whole" ? nullptr : shape.FindBelow("Bip001 Head");
  const float before = isCore ? 25 : 205;  // a little from the side
  Quaternion turn = Quaternion::Euler(8, before, 0);
  if (!head) {
    const Vector3 size = Extent(shape, {}).Size();
    const bool isFlat = size.z > 1.6f * size.x;  // seen from its broad side
    turn = isFlat ? Quaternion::Euler(0, 270, 0) : Quaternion::Euler(14, before, 0);
    const Vector3 seen = Extent(shape, turn).Size();
    // A flat bar 4 wide and 1 high, turned by 45 degrees, takes up about 3.5 both ways and fills
    // the square much better.
    if (seen.x > 3 * seen.y) turn = turn * Quaternion::Euler(0, 0, -45);  // long things lie from corner to corner
    if (seen.y > 3 * seen.x) turn = turn * Quaternion::Euler(0, 0, 45);
  }
  // Measured once more, as the turn may have changed since.
  const Extent extent(shape, turn);
  Vector3 middle = (extent.low + extent.high) / 2;
  float half = std::max(extent.Size().x, extent.Size().y) / 2 * 1.08f;
  if (head) {
    const float size = head->Scale().y;
    // Like the extent, in the axes of the camera, not of the world.
    middle = turn.Inverse() * head->Position() + Vector3::up * (0.1f * size);
    half = (portrait.view == "head" ? 0.34f : portrait.view == "wide" ? 0.8f : 0.48f) * size;
  }
  // At 12 degrees to each side, a half of 1 needs a distance of 4.7. Half the depth comes on top,
  // so that the front of the shape fits too, not just its middle.
  const float away = half / std::tan(kWide / 2 * Maths::kRadians) + extent.Size().z / 2;

  if (portrait.texture) DestroyNow(portrait.texture);  // the small one
  portrait.texture = new RenderTexture(portrait.pixels, portrait.pixels);
  camera->targetTexture = portrait.texture;
  camera->fieldOfView = kWide;
  // Both planes go with the distance, so tiny and huge shapes are cut off equally little.
  camera->nearClipPlane = away / 20;
  camera->farClipPlane = away * 3;
  camera->clearFlags = Camera::ClearFlags::Color;
  camera->backgroundColor = Color::clear;
  studio->localRotation = turn;
  // Back from the middle along the line of sight, then out of the camera's axes into the world.
  studio->localPosition = turn * (middle - Vector3::forward * away);
  // The lamp turns with the camera, so light falls from the same side in each picture.
  lamp->object->localRotation = turn * Quaternion::Euler(38, 35, 0);

  RenderSettings air;
  air.sun = lamp;
  air.shadowDistance = away / 0.6f;
  air.fog = true, air.fogColor = ScenePainter::kUsualHaze, air.fogDensity = 0;  // large things stand far off
  // The settings of the scene wait in air while the portrait is painted. Nothing may leave between
  // the two swaps, or the scene would keep the studio's light.
  std::swap(air, RenderSettings::Current());
  painter.Paint(*camera, -1, &shape);
  std::swap(air, RenderSettings::Current());
  Gl::Bind(0, Targets::PictureOf(portrait.texture.Get()));
  // Pictures are often shown smaller than they are drawn, and without smaller levels they would
  // flicker.
  glGenerateMipmap(GL_TEXTURE_2D);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
  // Marks it as drawn; a later, larger picture loads its shape anew.
  portrait.shape = nullptr;
}

}  // namespace

GLuint Portraits::Of(const std::string& sprite, float high) {
  constexpr int32 kLarge = 1024;
  auto [found, isNew] = portraits.try_emplace(sprite);
  Portrait& portrait = found->second;
  // A picture of 256 pixels is too rough from above 384 on. Once the size is set to 1024 this no
  // longer holds, so the large one is asked for once.
  const bool isRough =
      portrait.texture && portrait.pixels < kLarge && high > 1.5f * static_cast<float>(portrait.pixels);
  if (isNew || isRough || (portrait.hero && *portrait.hero != Store()->RoleJobId())) {  // another one plays now
    if (!isRough && portrait.texture) DestroyNow(portrait.texture);                     // it shows who played before
    // Find gives a fresh record without a texture, so the old one is carried over by hand.
    const auto small = portrait.texture;
    portrait = Find(sprite);
    portrait.texture = small;  // until the large one is there
    if (isRough) portrait.pixels = kLarge;
    if (!portrait.path.empty())
      ResourceManager::Instance()->LoadResource(portrait.path, [sprite](Shared<ResLoadParams>, Handle<Object> loaded) {
        // Looked up by name again, since the entry may have been dropped by the time loading ends.
        portraits[sprite].shape = loaded.As<SceneObject>();
        // After a failure the entry stays, with an empty path, so it isn't loaded again in each
        // frame.
        if (loaded)
          waiting.push_back(sprite);
        else
          portraits[sprite].path.clear();
      });
  }
  return portrait.texture ? Targets::PictureOf(portrait.texture.Get()) : 0;
}

bool Portraits::Has(const std::string& sprite) { return !portraits[sprite].path.empty(); }
bool Portraits::IsWide(const std::string& sprite) {
  const auto found = portraits.find(sprite);  // asked for before Of(), which loads what isn't there yet
  return found != portraits.end() && found->second.view == "wide";
}

void Portraits::DrawWaiting(ScenePainter& painter) {
  using Clock = std::chrono::steady_clock;
  constexpr auto kMost = std::chrono::milliseconds(5);
  static int32 drawnIn = 0;
  // One round per frame, however often this is called.
  if (waiting.empty() || std::exchange(drawnIn, Time::frameCount) == Time::frameCount) return;
  // The clock is read between pictures, so one that has begun is finished. If each takes 2 ms,
  // they begin at 0, 2 and 4, and the rest waits for the next frame.
  for (const auto begun = Clock::now(); !waiting.empty() && Clock::now() - begun < kMost;) {
    const std::string sprite = waiting.back();
    // Taken off before drawing, so a name is dealt with once. The latest comes first.
    waiting.pop_back();
    if (Portrait& portrait = portraits[sprite]; portrait.shape)
      Draw(painter, portrait);
    else
      portraits.erase(sprite);  // gone with its scene: asked for again
  }
}
