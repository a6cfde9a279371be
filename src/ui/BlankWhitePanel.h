#pragma once
#include "engine/scene/Component.h"

class AlphaTween;

// The whole display fades to white and back, as when the hero goes through a gate.
class BlankWhitePanel final : public Component {
 public:
  static void FadeIn(Action<> callback = nullptr);  // white until it fades out
  static void FadeOut(Action<> callback = nullptr);
  static void FadeInThenFadeOut(Action<> callback = nullptr);
  static inline int32 toMusic = 0;  // 1: with the music of a gate

  Handle<SceneObject> goSprites;
  Handle<AlphaTween> tweenFadeIn;  // says how long, and which sprite
  void Awake() override;
  void LateUpdate() override;
  void Fields(FieldList& f) override;

 private:
  Routine FadeInNow(Action<> callback);
  Routine FadeOutNow(Action<> callback);
  float Begin(float from, float to);  // gives its seconds
  int32 fades_ = 0;                   // the latest counts
  float alpha_ = 0;
  static inline Handle<BlankWhitePanel> instance_;
};
