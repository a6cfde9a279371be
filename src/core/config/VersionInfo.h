#pragma once
#include "engine/scene/Component.h"

// A version text that a scene carries.
class VersionInfo final : public Component {
 public:
  std::string versionInfo;
  void Fields(FieldList& f) override { f("versionInfo", versionInfo, Optional); }
};
