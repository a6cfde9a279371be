#pragma once
#include "level/XoqComplexBase.h"

// The level itself: its file lists the parts, which become its children.
class XoqComplexLevelManager final : public XoqComplexBase {
 public:
  std::vector<std::string> enemyCameraList;        // lock cameras of single monsters that it has got
  void LoadXML(const std::string& path) override;  // in place of the parts that it had
};
