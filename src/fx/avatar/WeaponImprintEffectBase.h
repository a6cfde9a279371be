#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Material;
class ParticleSystem;
enum class MsgConst : int32;
namespace Proto::Com {
enum ImprintType : int;
}
template <class T>
struct Message;

// The glow of a weapon with an element; it grows with its owner's combo.
class WeaponImprintEffectBase : public Component {
 public:
  uint64 fightObjId = 0;  // the owner

  void Init(uint64 owner) { fightObjId = owner; }
};

class WeaponImprintEffectCtrl final : public WeaponImprintEffectBase {
 public:
  Proto::Com::ImprintType Type{};
  AnimationCurve MaterialCurve, ParticleCurve;          // by the glow's share
  float TrailThreshold = 50;                            // trails appear above it
  int32 ImprintEffectUpSpeed = 20;                      // per cent for each hit
  int32 ImprintEffectDownSpeed = 20;                    // per cent a second, once the combo is over
  std::vector<Handle<SceneObject>> UnImprintParticals;  // these parts don't follow

  static Proto::Com::ImprintType OfOwnHero();  // of what he holds now

  int32 scale() const { return scale_; }  // per cent
  void SetScale(int32 percent);

  void Awake() override;
  void OnEnable() override;
  void Start() override;
  void Update() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  void OnCombo(const Message<MsgConst>& message);
  struct Particles {
    Handle<ParticleSystem> system;
    float least, most;  // of their sizes
  };
  Handle<Material> material_;
  std::vector<Particles> particles_;
  std::vector<Handle<SceneObject>> trails_;
  int32 scale_ = -1;
  bool isFading_ = false;
  float fading_ = 0;  // the scale, with its fraction
};
