#pragma once
#include "level/cameras/CameraCurve.h"
#include "level/cameras/DragCamera.h"

class XoqComplexFollowArea;

// Its distance, angles and aside are written along the hero's way. What several curves say of one thing adds up.
class XoqComplexCamera final : public ReturningCamera {
 public:
  float exchangeDistance = 0;  // added to that of the curves
  std::string followAreaName;
  bool isAreaFollow = false;
  float fieldOfView = -1;  // 0 or less: the real camera keeps its own

  void LoadXML(const std::string& path) override;
  void Start() override;
  void Update() override { Drive(); }

 protected:
  float OwnHeading() override;
  void Move(float speed) override;
  void Show() override;

 private:
  Handle<XoqComplexFollowArea> followArea_;
  std::vector<Handle<XoqComplexLookDelta>> deltaPoints_;
  std::vector<Handle<XoqComplexDistance>> distances_;
  std::vector<Handle<XoqComplexEluX>> eluXs_;
  std::vector<Handle<XoqComplexEluY>> eluYs_;
  std::vector<Handle<XoqComplexEluZ>> eluZs_;
};
