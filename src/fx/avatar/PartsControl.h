#pragma once
#include <tuple>
#include <vector>

#include "engine/scene/Component.h"
#include "fx/FadeTimer.h"

class Material;
class SkinnedMeshRenderer;

using StatusChange = std::tuple<int32, int32, int32>;  // from, to, and the job's style

void Wear(Handle<SkinnedMeshRenderer> renderer, Handle<Material> material);  // in all its places
void WearIfAny(Handle<SkinnedMeshRenderer> renderer, Handle<Material> material);

// One part of an outfit that changes with the weapon's status.
class PartsAnimCtrl : public Component {
 public:
  Handle<SkinnedMeshRenderer> render;
  virtual void BeginChange(const StatusChange&) {}  // it wears what fades
  virtual void EndChange(const StatusChange&) {}    // it wears the new look
  void SetFaded(float share);                       // 0: whole
  void Fields(FieldList& f) override;
};

// The same for what covers the eyes: a piece for each of the first two statuses, and one for the rest.
class BlinderAnimCtrl final : public PartsAnimCtrl {
 public:
  Handle<SkinnedMeshRenderer> render1, render2, render3;
  Handle<Material> mat1, mat2, mat3;
  Handle<Material> render1_1_2_fx, render2_1_2_fx, render2_2_3_fx, render3_2_3_fx, render2_2_4_fx, render3_2_4_fx;

  bool Init(const StatusChange& change, Action<> ended);
  void PlayAnim(float interval, float startPercent, bool from0To1);
  void PlayAnimImmediately(bool show);

  void Start() override;
  void OnDestroy() override { timer_.Stop(); }
  void Fields(FieldList& f) override;

 private:
  void Set(float faded);
  void Show(bool first, bool second, bool rest);
  void OnTime(float passed);
  void End();

  FadeTimer timer_;
  StatusChange change_;
  Action<> ended_;
  float interval_ = 0, time_ = 0, startPercent_ = 0;
  bool from0To1_ = false;
};

// The parts of an outfit, on its model.
class PartsControl final : public Component {
 public:
  Handle<PartsAnimCtrl> Cloth_1234, Body, Veil, Hose, Hair, Ring;
  Handle<BlinderAnimCtrl> Blinder;
  int32 FrameDelayWhen2To3 = 0;  // of 30 a second

  void Start() override;
  void Fields(FieldList& f) override {
    f("Cloth_1234", Cloth_1234, Optional)("Body", Body, Optional)("Veil", Veil, Optional)("Hose", Hose, Optional)(
        "Hair", Hair, Optional)("Ring", Ring, Optional)("Blinder", Blinder, Optional)("FrameDelayWhen2To3",
                                                                                      FrameDelayWhen2To3, Optional);
  }
};

// Fades a part from its old look into its new one. It is used for one change at a time.
class PartsVisibleAnim final : public Object {
 public:
  bool Init(Handle<PartsAnimCtrl> part, const StatusChange& change, Action<> ended);  // is there any?
  void PlayAnimShow(float interval, float startPercent) { Play(interval, startPercent, true); }
  void PlayAnimHide(float interval, float startPercent) { Play(interval, startPercent, false); }
  void PlayAnimImmediately(bool show);

 private:
  void Play(float interval, float startPercent, bool isShow);
  void OnTime(float passed);
  void End(float faded);

  FadeTimer timer_;
  Handle<PartsAnimCtrl> part_;
  StatusChange change_;
  Action<> ended_;
  float interval_ = 0, time_ = 0, startPercent_ = 0;
  bool isShow_ = false;
};
