#pragma once
#include "engine/scene/Component.h"

// Shows a short film on a widget.
class SkillPlayMovie final : public Component {
 public:
  std::string moviePath;
  void PlayMovie() { NOT_SHOWN; }
  void Fields(FieldList& f) override { f("moviePath", moviePath, Optional); }
};
