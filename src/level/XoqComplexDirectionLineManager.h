#pragma once
#include "engine/scene/Maths.h"
#include "level/XoqComplexBase.h"

class LineRenderer;

// Shows the way: a smooth line through its points, or through some of them.
class XoqComplexDirectionLine final : public XoqComplexBase {
 public:
  std::vector<Vector3> points;
  // Draws it from one point to another, counted from 1. Other numbers mean the whole line.
  void SetStartAndEndOrder(int32 start, int32 end);
  void SetLineActive(bool show);
  void Fade(bool show);

  void Awake() override;

 private:
  Routine FadeInOut(bool show);
  void SetAlpha(float alpha);
  Handle<LineRenderer> lineRenderer_;
  Handle<RoutineRun> fade_;
};

// The lines of a level, its children.
class XoqComplexDirectionLineManager final : public XoqComplexBase {
 public:
  static Handle<XoqComplexDirectionLineManager> Instance() { return instance_; }
  void ChangeDirectionLineShow(int32 lineIndex, bool show, int32 start, int32 end);  // lines count from 1

  void LoadXML(const std::string& path) override;
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override;
  void Awake() override;

 private:
  static inline Handle<XoqComplexDirectionLineManager> instance_;
  std::vector<Handle<XoqComplexDirectionLine>> directionLines_;
};
