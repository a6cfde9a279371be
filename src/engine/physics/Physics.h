#pragma once
#include <limits>
#include <optional>
#include <vector>

#include "engine/physics/Ray.h"
#include "engine/scene/Layers.h"
#include "lang/Handle.h"

class Collider;

struct RaycastHit {
  Vector3 point;
  Vector3 normal;  // away from what was hit
  float distance = 0;
  Handle<Collider> collider;
};

// Questions to the physics world. They see every object where it stands right now. Trigger volumes count too, except
// where it says otherwise.
class Physics {
 public:
  static constexpr float kUnlimited = std::numeric_limits<float>::infinity();
  static constexpr int32 kDefaultLayers = ~Layers::Mask(Layers::kIgnoreRaycast);

  // What a ray or a line meets first. A collider in which it starts doesn't count.
  static std::optional<RaycastHit> Raycast(const Ray& ray, float length = kUnlimited, int32 layers = kDefaultLayers);
  static std::optional<RaycastHit> Linecast(Vector3 from, Vector3 to, int32 layers = kDefaultLayers);
  // All that it meets, the nearest first.
  static std::vector<RaycastHit> RaycastAll(const Ray& ray, float length = kUnlimited, int32 layers = kDefaultLayers);

  static std::vector<Handle<Collider>> OverlapSphere(Vector3 center, float radius, int32 layers = kDefaultLayers);
  // Whether something solid stands in an unturned box.
  static bool CheckBox(Vector3 center, Vector3 halfSize, int32 layers = kDefaultLayers);

  // Who passes through whom. Questions and rays are not affected.
  static void IgnoreLayerCollision(int32 layerA, int32 layerB, bool ignore = true);
  static void IgnoreCollision(Handle<Collider> a, Handle<Collider> b, bool ignore = true);

  static inline Vector3 gravity{0, -9.8f, 0};  // stored only: nothing falls by itself
};
