#pragma once
#include <unordered_map>
#include <vector>

#include "engine/render/ParticleSystem.h"
#include "engine/scene/SceneObject.h"

// What flies out of particle systems. They only say how; it is worked out here, and only for what is seen.
class Sparks {
 public:
  struct Spark {
    Vector3 place, speed;
    float age = 0, life = 1;  // s
    float size = 1, turn = 0, spin = 0;
    float luck = 0;  // 0 to 1: where it lies between two curves
    Color color;
    Color ColorNow(const ParticleSystem& system) const;
    float SizeNow(const ParticleSystem& system) const;
  };
  // Goes on to this moment (s). Place: of its object in the world.
  const std::vector<Spark>& Follow(const ParticleSystem& system, const Matrix4x4& place, double now);
  void Forget(double before);  // those that nobody has followed since

 private:
  struct Cloud {
    std::vector<Spark> sparks;
    Handle<const ParticleSystem> system;
    double last = 0;  // s
    float time = 0;   // since it began to play
    float owed = 0;   // parts of a spark
    Vector3 origin;
    int32 appearance = 0;
    bool wasPlaying = false;
  };
  static void Emit(Cloud& cloud, const Matrix4x4& place, int count);
  static void Step(Cloud& cloud, const Matrix4x4& place, float seconds);
  std::unordered_map<const ParticleSystem*, Cloud> clouds_;
};
