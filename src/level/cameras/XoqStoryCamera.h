#pragma once
#include "engine/scene/SceneObject.h"
#include "level/XoqComplexBase.h"

// A flight from point to point that tells a story. Times in seconds.
struct XoqStoryPointData {
  Vector3 position, eluAngle;
  Vector3 startBezier, endBezier;  // handles of the curves that leave it and arrive at it, relative to it
  float stayTime = 0;
  bool isPause = false;  // goes on when it is told to
  float duration = 0;    // of the way to the next; of the last: until the usual camera is back
  float addRate = 0;     // the way gets faster
};

class XoqStoryCamera final : public XoqComplexBase {
 public:
  bool IsStart = false;
  void StartStory();
  void FinishStory(float duration);
  void ResumePause();

  void LoadXML(const std::string& path) override;
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override;
  void Awake() override;
  void Update() override;

 private:
  void Begin(size_t point);
  std::vector<XoqStoryPointData> points_;
  size_t currentIdx_ = 0;  // of the point where it is, or from which it comes
  float currentPastTime_ = 0, addPastTime_ = 0;
  bool isPause_ = false;
};
