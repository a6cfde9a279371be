#pragma once
#include <vector>

#include "audio/UISoundID.h"
#include "battle/action/QTEEventData.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Widgets.h"

// Tests of quickness, in story movies and fights. They run in real time, as the game stands or crawls meanwhile.

struct QuickHitData {
  float Duration = 0;  // s
  Vector3 HitPos;      // of the mark, on the screen of these tests
  int32 HitCount = 0;
};
struct SliderData {
  float Duration = 0;
  float SliderRot = 0;   // where to, degrees; 90 is up
  int32 AngleRange = 0;  // how far off it may be
};

class StoryQTEControl : public Component {
 public:
  void Exit();  // without a result
  void Update() override;

 protected:
  void Begin(Action<> successCB, Action<> failCB);
  void Count(float seconds);  // until it has failed
  void Pass(UISoundID sound);
  void Fail();
  virtual void End(bool isPassed) = 0;  // hides it, in its own time
  bool IsRunning() const { return isRunning_; }
  Routine After(float seconds, Action<> then);
  float timeLeft_ = -1;

 private:
  Action<> successCB_, failCB_;
  bool isRunning_ = false;
};

// A mark to be tapped.
class StoryHitControl : public StoryQTEControl {
 public:
  Handle<Animator> Hit;
  float startAnimTime = 0, endAnimTime = 0;  // s that it takes to come and go
  void Awake() override;
  void Update() override;
  void Fields(FieldList& f) override {
    f("Hit", Hit)("startAnimTime", startAnimTime, Optional)("endAnimTime", endAnimTime, Optional);
  }

 protected:
  void ShowMark(Vector3 position, float seconds);
  void End(bool isPassed) override;
  virtual void OnHit() = 0;
  explicit StoryHitControl(const char* animations) : animations_(animations) {}
  void Play(char phase) { Hit->Play(std::string(animations_) + phase, 0); }

 private:
  const char* animations_;  // followed by 1, 2 and 3: it comes, waits and goes
};

// A mark to be tapped as often as the row says.
class StoryQuickHitQTEControl : public StoryHitControl {
 public:
  StoryQuickHitQTEControl() : StoryHitControl("QTE QuickHit") {}
  void StartQTE(const QuickHitData& data, Action<> successCB, Action<> failCB);

 private:
  void OnHit() override;
  void ShowLeft();
  int32 countLeft_ = 0;
};

// Marks to be tapped one after the other.
class StorySeriesQTEControl : public StoryHitControl {
 public:
  StorySeriesQTEControl() : StoryHitControl("QTE Hit") {}
  void StartQTE(const std::vector<SeriesHitPointData>& points, Action<> successCB, Action<> failCB);

 private:
  void OnHit() override;
  virtual void SoundOfHit();  // but for the last
  void Next();
  std::vector<SeriesHitPointData> data_;
  size_t curIndex_ = 0;  // of the mark that is shown
};

// A swipe in the right direction.
class StorySliderQTEControl : public StoryQTEControl, public PointerEvents {
 public:
  Handle<Sprite> Fill;  // the time that is left
  Handle<SceneObject> spHand, SuccessEff;
  float successEndTime = 0.5f;

  void StartQTE(const SliderData& data, Action<> successCB, Action<> failCB);
  void Update() override;
  void OnDragStart() override;
  void OnDragEnd() override;
  void Fields(FieldList& f) override {
    f("Fill", Fill)("spHand", spHand)("SuccessEff", SuccessEff)("successEndTime", successEndTime, Optional);
  }

 private:
  void Judge(Vector2 way);
  void End(bool isPassed) override;
  SliderData data_;
  std::optional<Vector2> startPos_;  // of the swipe, in pixels
};
