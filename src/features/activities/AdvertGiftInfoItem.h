#pragma once
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "features/shop/ShopWords.h"
#include "ui/UIControlBase.h"

class CNetRecvMsg;
struct PushGiftInfo;

// An offer: a pushed gift, or the package for the first draws, for sale or as a present.
class AdvertGiftInfoItem final : public UIControlBase {
 public:
  Handle<Sprite> spChest, spZUDE, lbIcon;
  Handle<SceneObject> btnBuy, btnSold, btnGuideBuyGx, goDes1, goDes2;  // the last two say what it is for
  Handle<Label> lbPrice, lbDiscount, lbTimeCounter, lbCount;
  Handle<ItemShowCompent> rewardItemTemplate;
  Handle<Grid> gridRewardList, gridRewardIconList;  // with names and counts; only what it is, by the picture
  Handle<Panel> parentPanel;                        // clips its effects
  bool isAbleClick = true;

  void Init(Shared<PushGiftInfo> info);
  void InitFirstDrawCard(QevCollectBillingEntrance entrance);
  void InitFirstDrawCardGuide();
  void SetTime(int32 seconds);
  Shared<PushGiftInfo> Gift() const { return info_; }
  const RewardCells& Rewards() const { return rewards_; }
  void Fields(FieldList& f) override;

 private:
  void ShowButton(Handle<SceneObject> button);
  void BuyGift();
  void BuyFirstDraws();
  void ClaimGuided();
  void OnGuidedClaimed(const CNetRecvMsg& msg);
  Shared<PushGiftInfo> info_;
  Shared<ChapterPackageInfo> package_;
  RewardCells rewards_, icons_;
  bool areEffectsAsked_ = false;
};
