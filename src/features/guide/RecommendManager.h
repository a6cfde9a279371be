#pragma once
#include <vector>

#include "core/Singletons.h"

struct RoleBagItemVo;

// Equipment in the bag that is better than what the hero wears.
class RecommendManager {
 public:
  static Ptr<RecommendManager> Instance() { return Singleton<RecommendManager>::Instance(); }

  std::vector<Shared<RoleBagItemVo>> EquipList;
  std::vector<Shared<RoleBagItemVo>> EquipListMore;  // better than good pieces
  bool IsBetter(const RoleBagItemVo& piece, const RoleBagItemVo& than) const { NOT_BUILT; }
  void AddEquipToRecommendList(Shared<RoleBagItemVo> piece) { NOT_SHOWN; }
  Shared<RoleBagItemVo> GetOneEquipFromEquipList() {
    NOT_SHOWN;
    return nullptr;
  }
};
