#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

// A projectile of a story: it flies like those of fights, but harms nobody.
class XoqPlotEmission final : public Component {
 public:
  struct Flight {
    Handle<SceneObject> launcher, enermy;  // the latter may be absent
    std::string param;
    Vector3 launchPos, launchForward;
  };
  static Handle<XoqPlotEmission> Create(Flight flight, Shared<const Data::XoqEmissionData> data, Vector3 position,
                                        Vector3 forward);
  void EndPlotEmission();  // at once

  void Start() override;
  void Update() override;

 private:
  void Appear();
  void LoadResource();
  Routine ShowResource();
  bool Pause();
  bool Strike();
  bool Touches(int32 type) const;
  void Fly(float step);
  void ChooseSegment(float time);
  void Steer(float step);
  void Launch(const std::string& name);

  Flight flight_;
  Shared<const Data::XoqEmissionData> data_;
  Handle<SceneObject> resource_;
  float pastTime_ = 0, lastPastTime_ = 0, moveSpeed_ = 0;
  const Data::XoqEmissionFlying* segment_ = nullptr;
  Vector3 enermyPos_;  // when it was last seen
  std::vector<bool> othersLaunched_;
  bool isDisappear_ = false, isPaused_ = false;
};

// Launches them one after another, from where the launcher stood.
class XoqPlotEmissionGroup final : public Component {
 public:
  // Its copy of the data is used up.
  static Handle<XoqPlotEmissionGroup> Create(Handle<SceneObject> launcher, Handle<SceneObject> enermy,
                                             Shared<Data::XoqEmissionGroupData> data, std::string param);
  void Update() override;

 private:
  XoqPlotEmission::Flight flight_;
  Shared<Data::XoqEmissionGroupData> data_;
  float pastTime_ = 0;
};
