#pragma once
#include "engine/scene/Component.h"

// A portal of the city: whoever stands in it can go to its chapter.
class PlayerDistanceCheck final : public Component {
 public:
  static inline bool NeedShowChapter = false;  // the hero stands in one
  int32 EnterChapter = 1;

  void OnTriggerEnter(Handle<Collider> other) override;
  void OnTriggerExit(Handle<Collider> other) override;
  void OnDestroy() override { NeedShowChapter = false; }

 private:
  void Offer(bool show);
  void Enter();
};
