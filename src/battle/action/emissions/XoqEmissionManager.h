#pragma once
#include <vector>

#include "core/Singletons.h"

class XoqEmission;
class XoqEmissionGroup;

// Every emission in flight, and the groups that launch them. It alone keeps them going.
class XoqEmissionManager {
 public:
  static Ptr<XoqEmissionManager> Instance() { return Singleton<XoqEmissionManager>::Instance(); }

  void Regist(Handle<XoqEmissionGroup> group) { groups_.push_back(group); }
  void Regist(Handle<XoqEmission> emission) { emissions_.push_back(emission); }
  void Update(float deltaTime, float unscaledDeltaTime);
  void ResetLst();  // ends them all

 private:
  std::vector<Handle<XoqEmissionGroup>> groups_;  // what has been destroyed goes with the next update
  std::vector<Handle<XoqEmission>> emissions_;
};
