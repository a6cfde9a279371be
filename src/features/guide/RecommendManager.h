#pragma once
#include "core/Singletons.h"

struct RoleBagItemVo;

// Proposes equipment that is better than what is worn.
class RecommendManager {
 public:
  static Ptr<RecommendManager> Instance() { return Singleton<RecommendManager>::Instance(); }
  void AddEquipToRecommendList(Shared<RoleBagItemVo> piece) { NOT_SHOWN; }
};
