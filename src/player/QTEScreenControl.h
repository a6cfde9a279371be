/*
 * Declares the controls of the screen for tests of quickness, with the fields that give them their
 * parts and times. QTEScreenControl holds a handle to each control, and QTEScreenPanel reaches
 * them through it. The action classes derive from the story ones and change at most the sounds, so
 * both kinds share one way of running. SliderQTEControl stands apart: messages open and close it,
 * and in between it judges a drag or a flick.
 */
#pragma once
#include <string>
#include <vector>

#include "core/MessageDispatcher.h"
#include "engine/physics/Collider.h"
#include "story/StoryQTE.h"
#include "ui/UIControlBase.h"

enum class QTEIndex : int32;

// A swipe in one of four directions.
class SliderQTEControl final : public Component, public PointerEvents {
 public:
  std::vector<Handle<Widget>> slider;  // by QTEIndex

  void OnMsg_SliderEnter(const Message<MsgConst>& message);
  void OnMsg_SliderExit();
  void Update() override;
  void OnDragStart() override;
  void OnDragEnd() override;
  void Fields(FieldList& f) override { f("slider", slider, 4); }

 private:
  // Needs curQTEIndex to be set, as that picks the entry of slider; an empty path gives the
  // direction's own object.
  Handle<SceneObject> Part(const char* path) const;  // of the present direction
  bool IsRight(Vector2 way) const;
  void Judge(bool isSuccess);
  Routine HideSoon();

  // Empty while no prompt is open. Drags and flicks then count for nothing, which also keeps a
  // prompt from being judged twice.
  std::optional<size_t> curQTEIndex;  // of the prompt that is open
  Vector2 startPos;                   // pixels
};

class ActionQuickHitQTEControl final : public StoryQuickHitQTEControl {
  void End(bool isPassed) override;
};
class ActionSeriesQTEControl final : public StorySeriesQTEControl {
  void SoundOfHit() override {}
};
class ActionSliderQTEControl final : public StorySliderQTEControl {};

class AcionQuickHitFakeQTEControl final : public Component {
 public:
  Handle<Animator> Hit;
  float startAnimTime = 0, endAnimTime = 0;  // s that it takes to come and go
  void StartQTE(float duration, const std::string& posString);
  void Fields(FieldList& f) override {
    f("Hit", Hit)("startAnimTime", startAnimTime, Optional)("endAnimTime", endAnimTime, Optional);
  }

 private:
  Routine Run(float duration);
};

class QTEScreenControl final : public UIControlBase {
 public:
  Handle<SliderQTEControl> sliderQTE;
  Handle<AcionQuickHitFakeQTEControl> aQuickHitFake;
  Handle<ActionQuickHitQTEControl> aQuickHit;
  Handle<ActionSeriesQTEControl> aSeriesHit;
  Handle<ActionSliderQTEControl> aSlider;
  Handle<StoryQuickHitQTEControl> sQuickHit;
  Handle<StorySeriesQTEControl> sSeriesHit;
  Handle<StorySliderQTEControl> sSlider;
  Handle<SceneObject> storyQTEteFail;
  Handle<Sprite2D> sp2dDeathTip;
  // Both count from the moment of failure, so by default the banner goes 1 s after the story was
  // told.
  float storyQTEteFailTimeStart = 1, storyQTEteFailTimeEnd = 2;  // s until the story goes on, and until it hides

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("sliderQTE", sliderQTE)("aQuickHitFake", aQuickHitFake)("aQuickHit", aQuickHit)("aSeriesHit", aSeriesHit);
    f("aSlider", aSlider)("sQuickHit", sQuickHit)("sSeriesHit", sSeriesHit)("sSlider", sSlider);
    f("storyQTEteFail", storyQTEteFail)("sp2dDeathTip", sp2dDeathTip);
    f("storyQTEteFailTimeStart", storyQTEteFailTimeStart, Optional);
    f("storyQTEteFailTimeEnd", storyQTEteFailTimeEnd, Optional);
  }
};
