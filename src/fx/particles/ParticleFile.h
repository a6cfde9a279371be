#pragma once
#include <string_view>

#include "engine/scene/Maths.h"

class PSPlayer;
class ParticleSystem;
class ParticleSystemRenderer;
struct MinMaxCurve;
struct MinMaxGradient;
namespace Particles {
struct Burst;
struct SubEmitters;
}  // namespace Particles

// The stored form of an effect: its nodes, and for each particle system among them all of its settings, in the order in
// which their parts list them. Little-endian, without a header. A broken file is given up.
class ParticleFile {
 public:
  ParticleFile(std::string_view bytes, PSPlayer& player) : bytes_(bytes), player_(player) {}
  void Build();  // the effect of the player

 private:
  template <class T>
  T Read();
  size_t Count();  // of entries that follow
  AnimationCurve ReadKeys();
  Gradient ReadGradient();
  void Read(MinMaxCurve& curve);
  void Read(MinMaxGradient& gradient);
  void Read(Particles::Burst& burst);
  void ReadValue(const FieldType& type, void* value);
  void ReadReference(const FieldType& type, void* value);
  template <class Part>
  void ReadPart(Part& part);
  void ReadPart(Particles::SubEmitters& part);
  void Read(ParticleSystem& system);
  void Read(ParticleSystemRenderer& renderer);

  std::string_view bytes_;
  PSPlayer& player_;
};
