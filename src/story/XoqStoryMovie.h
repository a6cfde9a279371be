#pragma once
#include "level/XoqComplexBase.h"

// A scene that the level plays with actors, pictures and dialogues.
class XoqStoryMovie final : public XoqComplexBase {
 public:
  void LoadXML(const std::string& path) override { NOT_BUILT; }
};
