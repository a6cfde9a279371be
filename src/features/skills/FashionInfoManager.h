#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

struct LoadFashionInfo;

// The fashions of the role, and how they are put on.
class FashionInfoManager {
 public:
  Shared<LoadFashionInfo> GetMonsterLoadFashionInfo(const std::vector<Ptr<Data::FashionInfo>>& rows, int32 roleId,
                                                    int32 jobId) {
    NOT_BUILT;
  }
  Shared<LoadFashionInfo> GetMyLoadFashionInfo() { NOT_BUILT; }  // of the role, in its present job
  std::vector<Ptr<Data::FashionInfo>> GetFashionListOnBody(int32 onlyJobId) { NOT_BUILT; }  // of a job
};
