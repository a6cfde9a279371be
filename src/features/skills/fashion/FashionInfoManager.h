#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"

struct LoadFashionInfo;

// A fashion in the wardrobe.
struct FashionInfo {
  Shared<Proto::Com::FashionNetInfo> info;  // absent for one that the account lacks
  Ptr<Data::FashionInfo> data;
  bool isShowSelf = true;  // otherwise it is another player's
  int32 Id() const;        // -1 for one that the account lacks
  int32 DataId() const;    // of its row
  bool IsHave() const { return static_cast<bool>(info); }
  Map<int32, int32> Price() const;  // what unlocks it: items and their counts
  int32 ConsumeBagCount() const;    // how much the role has of the first of them
  std::string GetTextColor() const;
};

// The fashions of the account, who wears them, and how they are put on. Each hero dresses for himself, and once more
// for his other style; each of them has two states with weapons of their own.
class FashionInfoManager {
 public:
  std::vector<Shared<FashionInfo>>& FashionInfoList() { return list_; }  // made anew by each reply
  static int32 Wearer(int32 roleJob, int32 skillType);  // by which number a hero in a style is known here
  static int32 Wearer();                                // the role in its present style
  std::vector<Shared<FashionInfo>> GetFashionListOnBody(int32 wearer);
  Shared<FashionInfo> GetFashionInfoById(int32 id);
  void PutOnFashion(Shared<FashionInfo> selected);  // both ask the server
  void PutOffFashion(Shared<FashionInfo> worn);

  // What has not been looked at is false. Kept on this device for the account.
  Map<int32, bool>& NewFashionDic();
  void AddNewFashion(int32 fashionId);
  void SetNewFashionInfo(int32 fashionId);  // it has been looked at

  // ---- What a model wears
  Shared<LoadFashionInfo> GetMyLoadFashionInfo();  // of the role, in its present job
  static Shared<LoadFashionInfo> GetLoadFashionInfo(const std::vector<const Proto::Com::FashionNetInfo*>& fashions,
                                                    int32 roleJob, int32 skillType);  // -1: the role's
  static Shared<LoadFashionInfo> GetLoadFashionInfo(const Proto::CS::OtherRoleInfoRes& role, int32 roleJob,
                                                    int32 skillType);
  static Shared<LoadFashionInfo> GetMonsterLoadFashionInfo(const std::vector<Ptr<Data::FashionInfo>>& rows,
                                                           int32 roleId, int32 jobId);
  static Shared<LoadFashionInfo> GetFashionInfo(const std::vector<Ptr<Data::FashionInfo>>& rows);

  void HandleFashionInfoGetRes(Shared<Proto::CS::FashionInfoGetRes> reply);
  void HandleFashionBuy(Shared<Proto::CS::FashionBuyRes> reply);
  void HandleFashionUpdateRes(Shared<Proto::CS::FashionUpateRes> reply);

 private:
  void DressHero();
  Proto::DB::AccFashionInfo* Own();  // on the chosen server
  void UpdateFashionInfoList();
  void SaveNew();

  Shared<Proto::CS::FashionInfoGetRes> info_;
  std::vector<Shared<FashionInfo>> list_;
  std::optional<Map<int32, bool>> new_;
};
