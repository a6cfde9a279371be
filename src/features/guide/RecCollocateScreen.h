#pragma once
#include <array>

#include "Forward.h"
#include "ui/Screen.h"

class ItemShowCompent;
class RecCollocateControl;

// Builds that suit the hero's job and style, how much of each the player has, and rewards for that.
class RecCollocateScreen final : public Screen<RecCollocateControl> {
 public:
  void OnLoadSuccess() override;
  void RefreshUI(int32 order, bool MustRefresh);  // the build, 1 to 3

 private:
  void ShowRedPoints();
  void ShowProgress(const Data::EquipRecommend& row);
  void FollowOwned();
  void ShowSkills(const Data::EquipRecommend& row);
  void ShowEquips(const Data::EquipRecommend& row);
  void ShowWeapons(const Data::EquipRecommend& row);
  void ShowMovie(const Data::EquipRecommend& row);
  void ShowReward(const Data::EquipRecommend& row);
  void OnClickMovie(Handle<SceneObject>);
  void OnClickXiala(Handle<SceneObject>);
  void OnClickReward(Handle<SceneObject>);
  void OnMsgRCGetRewardRes();

  std::array<Ptr<Data::EquipRecommend>, 4> EquipRecommendS;  // by order
  int32 curorder = 0, rewardProgress = 0, rewardNextProgress = 0;
  size_t owned = 0;  // pieces and cores
  bool canAward = false, bigMovie = false, Xiala = false;
  Handle<ItemShowCompent> isc;  // the weapon
};
