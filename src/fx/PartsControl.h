#pragma once
#include <tuple>

#include "engine/scene/Component.h"

using StatusChange = std::tuple<int32, int32, int32>;  // from, to, and the job's style

// One part of an outfit that changes with the weapon's status.
class PartsAnimCtrl : public Component {};

// The same for what covers the eyes.
class BlinderAnimCtrl final : public PartsAnimCtrl {
 public:
  bool Init(const StatusChange& change, Action<> ended) { NOT_BUILT; }
  void PlayAnim(float interval, float startPercent, bool from0To1) { NOT_SHOWN; }
  void PlayAnimImmediately(bool show) { NOT_SHOWN; }
};

// The parts of an outfit, on its model.
class PartsControl final : public Component {
 public:
  Handle<PartsAnimCtrl> Cloth_1234, Body, Veil, Hose, Hair, Ring;
  Handle<BlinderAnimCtrl> Blinder;
  int32 FrameDelayWhen2To3 = 0;  // of 30 a second

  void Fields(FieldList& f) override {
    f("Cloth_1234", Cloth_1234, Optional)("Body", Body, Optional)("Veil", Veil, Optional)("Hose", Hose, Optional)(
        "Hair", Hair, Optional)("Ring", Ring, Optional)("Blinder", Blinder, Optional)("FrameDelayWhen2To3",
                                                                                      FrameDelayWhen2To3, Optional);
  }
};

// Fades a part from its old look into its new one. It is used for one change at a time.
class PartsVisibleAnim final : public Object {
 public:
  bool Init(Handle<PartsAnimCtrl> part, const StatusChange& change, Action<> ended) { NOT_BUILT; }  // is there any?
  void PlayAnimShow(float interval, float startPercent) { NOT_SHOWN; }
  void PlayAnimHide(float interval, float startPercent) { NOT_SHOWN; }
  void PlayAnimImmediately(bool show) { NOT_SHOWN; }
};
