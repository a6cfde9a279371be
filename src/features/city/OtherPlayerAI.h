#pragma once
#include <string>
#include <vector>

#include "engine/scene/Listed.h"
#include "engine/scene/Maths.h"
#include "engine/scene/Routine.h"

class Animator;

// Somebody who walks about the city, so that the hero isn't alone there: between places on the ground, and now and then
// up the stairs. The way stands in the scene, below "npcsAndPlayers/pos1". Who hides other players hides him, too.
class CityWalker : public Listed<CityWalker> {
 public:
  bool isEnabledAI = true;
  float speed = 3;                         // units a second
  int32 upidx_start = 23, upidx_end = 26;  // stairs, among the places of the way
  int32 downidx_start = 30, downidx_end = 34;

  void Awake() override;
  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;
  void ani_ActSound() {}  // of its clips

 protected:
  virtual void Stand() = 0;
  virtual void Walk() = 0;
  virtual bool IsNameShown() const = 0;
  virtual float JitterOf(int32 number) const = 0;  // of a place, counted from 1

  bool IsIn(int32 i, int32 from, int32 until) const { return i >= from && i <= until; }
  bool IsStair(int32 i) const { return IsIn(i, upidx_start, upidx_end) || IsIn(i, downidx_start, downidx_end); }
  Handle<Animator> animator;

 private:
  struct PlayerPoint {
    Vector3 currentPosition;
    float stayTime = 0;  // s
  };
  void Reach();
  Vector3 Aside(Vector3 way) const;
  bool StandsBeforePlay() const;
  Routine CreateNpcName();

  std::string name_;
  std::vector<PlayerPoint> points_;
  int32 currentIdx_ = 0, nextIdx_ = 0;
  float currentPeriod_ = 0;
  bool isWalking_ = false, isSeen_ = true;
};

// One whose animator has a switch "run".
class OtherPlayerAI final : public CityWalker {
 public:
  static inline bool ShowNpcName = false;

 private:
  void Stand() override;
  void Walk() override;
  bool IsNameShown() const override { return ShowNpcName; }
  float JitterOf(int32 number) const override;
};

// One whose animator has states. He may wear wings, and then he flies.
class OtherNPCPlayerAI final : public CityWalker {
 public:
  static inline bool ShowNpcName = false;
  Handle<SceneObject> wingGO;  // to copy from
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void Stand() override;
  void Walk() override;
  bool IsNameShown() const override { return ShowNpcName; }
  float JitterOf(int32 number) const override;
  Handle<Animator> animatorWing_;
  bool isWing_ = false;
};
