#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

struct LoadFashionInfo;

// A fashion in the wardrobe.
struct FashionInfo {
  Shared<Proto::Com::FashionNetInfo> info;  // absent for one that the account lacks
  Ptr<Data::FashionInfo> data;
  int32 DataId() const { NOT_BUILT; }  // of its row
};

// The fashions of the role, and how they are put on.
class FashionInfoManager {
 public:
  std::vector<Shared<FashionInfo>>& FashionInfoList() { NOT_BUILT; }  // of the account
  Map<int32, bool>& NewFashionDic() { NOT_BUILT; }                    // fashion -> the player has looked at it
  Shared<LoadFashionInfo> GetMonsterLoadFashionInfo(const std::vector<Ptr<Data::FashionInfo>>& rows, int32 roleId,
                                                    int32 jobId) {
    NOT_BUILT;
  }
  Shared<LoadFashionInfo> GetLoadFashionInfo(const Proto::CS::OtherRoleInfoRes& role, int32 jobId, int32 skillType) {
    NOT_BUILT;
  }
  Shared<LoadFashionInfo> GetMyLoadFashionInfo() { NOT_BUILT; }  // of the role, in its present job
  std::vector<Ptr<Data::FashionInfo>> GetFashionListOnBody(int32 onlyJobId) { NOT_BUILT; }  // of a job
};
