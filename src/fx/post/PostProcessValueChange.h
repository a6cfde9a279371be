#pragma once
#include <optional>

#include "engine/render/PostProcessing.h"

// Leads the focus and the colours of a profile over to others, and back.
class PostProcessValueChange final : public Component {
 public:
  Handle<PostProcessProfile> postValue;
  float dealy = 0, duration = 1;  // s
  float focalLengthTargetValue = 0, saturationValue = 0;

  void StartChange();
  void EndChange();  // at once
  void Reset();

  void Start() override;
  void Update() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  std::optional<PostProcessSettings> origin_;
  bool isRunning_ = false, hasChanged_ = false;
  float time_ = 0, waited_ = 0;  // s
};

// Copies what a timeline animates into the profile of the volume beside it.
class PostprocessingTimeline final : public Component {
 public:
  bool fogOpen = false;  // of the scene
  Bloom bloom;
  DepthOfField depthOfField;
  Vignette vignette;

  void Reset();  // takes over what the profile has
  void Update() override;
  void Fields(FieldList& f) override;
};
