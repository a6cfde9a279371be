#pragma once
#include <deque>
#include <vector>

#include "Forward.h"
#include "features/items/ItemShowVo.h"
#include "ui/Screen.h"

class GetItemAnimeScreenControl;
class ItemShowCompent;

// Rewards out of a chest, one after another. Packages with soul cores among them open on the spot, and each core has a
// card of its own.
class GetItemAnimeScreen final : public Screen<GetItemAnimeScreenControl> {
 public:
  static void ShowGetReward(const std::vector<ItemShowVo>& itemList, Action<> onCloseCallback = nullptr);
  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  void SetShowReward(const std::vector<ItemShowVo>& itemList);
  void PrepareIcons(size_t count);
  Routine ShowReward();
  void OnMsgItem_Get(const Proto::CS::ItemUseGeneralRes& reply);
  void SetCardShow(const Data::Soulcore& core);
  void ShowCharacter(Handle<SceneObject> character, const Data::Soulcore& core);
  Routine ShowCard(int32 quality);
  void SetRoleBackEff(int32 quality);
  void OnClickClose();

  std::deque<ItemShowVo> rewardList;  // still to be shown
  std::vector<Handle<ItemShowCompent>> itemList_;
  Action<> onCloseCallback_;
  bool isAbleClick = false;  // all has been shown
  bool isOpeningPackage = false, isShowSoulCore = false;
};
