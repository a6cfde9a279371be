/*
 * Converts points between world, viewport and screen, and runs the cameras' frames. World points
 * first become view coordinates, which are right, up and distance ahead, and the viewport is the
 * step between those and pixels. RenderAll sorts the cameras by depth and gives each its turn;
 * Render runs callbacks, then filters, then the painter. Callbacks may destroy the camera or its
 * object, so handles are tested again between these steps.
 */
#include "engine/render/Camera.h"

#include <algorithm>

#include "engine/render/Painter.h"
#include "engine/scene/Device.h"
#include "engine/scene/SceneObject.h"

Handle<Camera> Camera::Main() {
  for (Camera* camera : All())
    if (camera->object->tag == "MainCamera") return camera;
  return nullptr;
}

Rect Camera::PixelRect() const {
  int32 width = targetTexture ? targetTexture->width : Display::width;
  int32 height = targetTexture ? targetTexture->height : Display::height;
  return {0, 0, static_cast<float>(width), static_cast<float>(height)};
}
float Camera::Aspect() const {
  Rect pixels = PixelRect();
  // A height of zero gives 1 instead of a division by zero.
  return pixels.height > 0 ? pixels.width / pixels.height : 1;
}

// --- projection ---

Matrix4x4 Camera::WorldToCamera() const {
  // The shift already flips z through its scale of -1, so the object's matrix keeps a scale of
  // one; flipping in both would turn the view backwards.
  if (shift_) return *shift_ * Matrix4x4::TRS(object->Position(), object->Rotation(), Vector3::one).Inverse();
  return Matrix4x4::TRS(object->Position(), object->Rotation(), {1, 1, -1}).Inverse();
}

// As seen from the camera: to the right, up and ahead of it.
static Vector3 Mirrored(Vector3 v) { return {v.x, v.y, -v.z}; }
Vector3 Camera::IntoView(Vector3 point) const {
  // Camera space looks along -z, so z is flipped to make the distance ahead positive.
  if (shift_) return Mirrored(WorldToCamera().MultiplyPoint(point));
  return object->Rotation().Inverse() * (point - object->Position());
}
Vector3 Camera::OutOfView(Vector3 seen) const {
  if (shift_) return WorldToCamera().Inverse().MultiplyPoint(Mirrored(seen));
  return object->Position() + object->Rotation() * seen;
}

// Half the height that it sees at some distance ahead.
static float Reach(const Camera& camera, float distance) {
  if (camera.orthographic) return camera.orthographicSize;
  // With 60 degrees at distance 10 this is 10 * tan(30 degrees), about 5.77.
  float reach = distance * std::tan(camera.fieldOfView / 2 * Maths::kRadians);
  // At distance 0 WorldToViewportPoint would divide by zero. Behind the camera the reach stays
  // negative, which mirrors x and y there; Sees therefore tests z as well.
  return reach == 0 ? 1e-6f : reach;
}

Vector3 Camera::WorldToViewportPoint(Vector3 point) const {
  Vector3 seen = IntoView(point);
  float reach = Reach(*this, seen.z);
  // With a reach of 5 and an aspect of 2, a point 5 to the right lands at 0.5 + 5 / 20 = 0.75.
  return {0.5f + seen.x / (2 * reach * Aspect()), 0.5f + seen.y / (2 * reach), seen.z};
}
Vector3 Camera::ViewportToWorldPoint(Vector3 point) const {
  float reach = Reach(*this, point.z);
  return OutOfView({(point.x - 0.5f) * 2 * reach * Aspect(), (point.y - 0.5f) * 2 * reach, point.z});
}

Vector3 Camera::ScreenToViewportPoint(Vector3 point) const {
  Rect pixels = PixelRect();
  return {point.x / pixels.width, point.y / pixels.height, point.z};
}
Vector3 Camera::ViewportToScreenPoint(Vector3 point) const {
  Rect pixels = PixelRect();
  return {point.x * pixels.width, point.y * pixels.height, point.z};
}
Vector3 Camera::WorldToScreenPoint(Vector3 point) const { return ViewportToScreenPoint(WorldToViewportPoint(point)); }
Vector3 Camera::ScreenToWorldPoint(Vector3 point) const { return ViewportToWorldPoint(ScreenToViewportPoint(point)); }

Ray Camera::ScreenPointToRay(Vector3 point) const {
  Vector3 near = ScreenToWorldPoint({point.x, point.y, nearClipPlane});
  // A second point one unit deeper gives the direction for both projections: perspective rays
  // spread outwards, orthographic ones run parallel.
  Vector3 far = ScreenToWorldPoint({point.x, point.y, nearClipPlane + 1});
  return {near, (far - near).Normalized()};
}

bool Camera::Sees(Vector3 point) const {
  Vector3 seen = WorldToViewportPoint(point);
  return seen.z >= nearClipPlane && seen.z <= farClipPlane && seen.x >= 0 && seen.x <= 1 && seen.y >= 0 && seen.y <= 1;
}

void Camera::RemoveCommandBuffer(CommandBuffer::Stage stage, const Shared<CommandBuffer>& buffer) {
  // Removes all entries with this stage and buffer, so one call undoes repeated additions.
  std::erase_if(buffers_, [&](auto& entry) { return entry.first == stage && entry.second == buffer; });
}

// --- frames ---

void Camera::RenderAll() {
  static std::vector<Handle<Camera>> turns;
  turns.clear();
  auto isBelow = [](float depth, const Handle<Camera>& other) { return depth < other->depth; };
  // upper_bound puts a camera after those of equal depth, so ties keep the order of All(): depths
  // 0, 1, 0 draw as first, third, second.
  for (Camera* camera : All())
    turns.insert(std::upper_bound(turns.begin(), turns.end(), camera->depth, isBelow), camera);
  // An earlier camera's callbacks may have destroyed or switched off a later one, so this is
  // tested at its turn and not while sorting.
  for (size_t i = 0; i < turns.size(); i++)
    if (turns[i] && turns[i]->IsActiveAndEnabled()) turns[i]->Render();
  if (Painter::finish) Painter::finish();
}

template <class T, class Call>
static void ForEach(Handle<SceneObject> object, const char* step, Call call) {
  // The object and the count are read anew in each round, since a callback may change the
  // components or destroy their object.
  for (size_t i = 0; object && i < object->Components().size(); i++) {
    auto* component = dynamic_cast<T*>(object->Components()[i]);
    if (component && component->IsActiveAndEnabled()) Guard(step, [&] { call(*component); });
  }
}

void Camera::Render() {
  // Taken before the first callback: if that destroys the camera, its members can't be read any
  // more.
  Handle<Camera> self = this;
  Handle<SceneObject> carrier = object;
  ForEach<Component>(carrier, "OnPreRender", [](Component& component) { component.OnPreRender(); });
  if (!self) return;

  if (carrier->Get<CameraFilter>()) {  // what they do to the picture is known before it is painted
    Rect pixels = PixelRect();
    auto width = static_cast<int32>(pixels.width), height = static_cast<int32>(pixels.height);
    auto source = RenderTexture::GetTemporary(width, height), destination = RenderTexture::GetTemporary(width, height);
    // Filters form a chain: after each one the textures trade places, so the next reads what the
    // last one wrote.
    ForEach<CameraFilter>(carrier, "OnRenderImage", [&](CameraFilter& filter) {
      filter.OnRenderImage(source, destination);
      std::swap(source, destination);
    });
    RenderTexture::ReleaseTemporary(source);
    RenderTexture::ReleaseTemporary(destination);
  }
  if (self && Painter::paint) Painter::paint(*this);
  // Goes by the carrier, so its other components are still called if just the camera is gone.
  ForEach<Component>(carrier, "OnPostRender", [](Component& component) { component.OnPostRender(); });
}

void Camera::Fields(FieldList& f) {
  f("fieldOfView", fieldOfView, Optional)("nearClipPlane", nearClipPlane, Optional);
  f("farClipPlane", farClipPlane, Optional)("orthographic", orthographic, Optional);
  f("orthographicSize", orthographicSize, Optional)("depth", depth, Optional)("cullingMask", cullingMask, Optional);
  f("clearFlags", clearFlags, Optional)("backgroundColor", backgroundColor, Optional);
  f("depthTextureMode", depthTextureMode, Optional)("allowMultisampling", allowMultisampling, Optional);
  f("targetTexture", targetTexture, Optional)("targetDepth", targetDepth, Optional);
}
