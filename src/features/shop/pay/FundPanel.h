#pragma once
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "features/shop/ShopWords.h"
#include "ui/UIControlBase.h"

enum class UIMsg : int32;
template <class T>
struct Message;

// What a fund gives at one level.
class FundQuestItem final : public UIControlBase {
 public:
  Handle<Label> lbLevel;
  Handle<ItemShowCompent> templateReward;
  Handle<Grid> gridReward;
  Handle<SceneObject> templateUnlockEff, templateAbleClaimEff;

  void Init(Shared<FundQuestInfo> questInfo);
  Shared<FundQuestInfo> GetFundQuestInfo() const { return questInfo_; }
  void ShowLight(Handle<SceneObject> goLight);  // it is the level that the role has reached
  void SetRewardItemLockState(bool isShow);
  void UpdateUnlockEff(bool isShow);  // for a moment
  void Fields(FieldList& f) override;

 private:
  void OnClickReward(size_t place);
  Routine HideUnlockEff();
  Shared<FundQuestInfo> questInfo_;
  RewardCells rewards_;
};

// Funds: a free one and one that is bought once, for the role's levels or for its extra ones.
class FundPanel final : public UIControlBase {
 public:
  Handle<FundQuestItem> templateFreeQuest, templatePayQuest;
  Handle<Grid> gridFreeList, gridPayList;
  Handle<ScrollView> panelQuest;
  Handle<CenterOnChild> centerOn;  // of the paid row
  Handle<SceneObject> goBlock, goCurrLevelLight;
  Handle<SceneObject> btnClaimAll, btnClaimed, btnBuy, btnSold, btnFashionPreview;
  Handle<Label> lbPrice, lbBuyReward, lbSumReward;
  Handle<Panel> panelTxRole;
  Handle<SceneObject> txRoleNormal, txRoleHigh, txFrameBgNormal, txFrameBgHigh;

  // What has been claimed, and what the paid fund would add
  Handle<SceneObject> goRewardGetPanel, btnClose, btnBuyReward, itemInfoTra;
  Handle<ItemShowCompent> templateReward;
  Handle<Grid> gridReward, gridUnlockReward;

  void Init(Shared<ShopInfoManager> info);
  void AddListener();
  void RemoveListener();
  void InitFundInfo(bool isHigh);
  void UpdateQevCollect();
  void Fields(FieldList& f) override;
  void OnEnable() override;

 private:
  using Quests = std::vector<Shared<FundQuestInfo>>;
  Quests PaidQuests() const;
  void UpdateQuestItemList();
  void ShowWhatToClaim();
  void UpdateFundQuestItemList(Cells<FundQuestItem>& cells, bool isFree);
  void ShowWhatItBrings();
  void UpdateBtnState();
  void UpdateBuyLight();
  void OnClickBtnBuy();
  void OnClickBtnClaimed();
  void OpenRewardItemPanel(const Rewards& rewardDic);
  void OnShop_Fund_Buy(const Message<UIMsg>& message);
  void OnShop_Fund_Reward(const Message<UIMsg>& message);
  void OnShop_Fund_AllReward(const Message<UIMsg>& message);
  void OnItem_Select(const Message<UIMsg>& message);
  void EndUnlocking();
  Routine ShowUnlocked();
  void CenterOnCell(int32 index);

  Shared<ShopInfoManager> TempShopInfo;
  Ptr<Proto::CS::Fund_Info> freeFund_, paidFund_;
  bool isHigh_ = false;
  int32 currentLevelIndex = -1;  // of the last quest whose level the role has reached
  Cells<FundQuestItem> freeItemList, payItemList;
  RewardCells rewardShowItemList, unlockRewardShowItemList;
  Handle<SceneObject> goLights_[2], rewardLightEff;
  bool areLightsAsked_[2] = {};
};
