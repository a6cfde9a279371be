#pragma once
#include <vector>

#include "core/Singletons.h"

struct RoleBagItemVo;

// Equipment in the bag that is better than what the hero wears: at most one piece for each place and job.
class RecommendManager {
 public:
  static Ptr<RecommendManager> Instance() { return Singleton<RecommendManager>::Instance(); }

  std::vector<Shared<RoleBagItemVo>> EquipList;      // to be offered
  std::vector<Shared<RoleBagItemVo>> EquipListMore;  // in place of good pieces: those only get a mark
  static bool IsBetter(const RoleBagItemVo& piece, const RoleBagItemVo& than);
  void AddEquipToRecommendList(Shared<RoleBagItemVo> piece);
  void Refuse(const RoleBagItemVo& piece);           // the next login doesn't ask again
  bool IsRefused(const RoleBagItemVo& piece) const;  // it, or one as good
  bool HasBetter() const;                            // for the hero as he is now
  Shared<RoleBagItemVo> GetOneEquipFromEquipList();  // absent when there is none
};
