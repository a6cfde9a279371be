#pragma once
#include <optional>
#include <string>
#include <vector>

#include "Forward.h"
#include "audio/ScreenMusic.h"
#include "core/UIMsg.h"
#include "data/KnownIds.h"
#include "ui/Screen.h"
#include "ui/TittleBar.h"

enum class MsgConst : int32;

class CNetRecvMsg;
class DrawCardPanelControl;
class LoadImageController;
class PackageShop;
class SkillLInkTips;

// Items that draws cost and bring.
enum DrawItemType : int32 {
  LowCurrency = kDiamonds,
  LowTicket = kLowTicket,
  HighTicket = kHighTicket,  // its draws count towards the reward for many
  LowPiece = kLowPiece,
  HighPiece = kHighPiece,
  HighCurrency = kHunYu,
  VersionCurrency = kTideShell
};

// Where soul cores are drawn: the player turns a ring of pools and draws from the one in front. It opens with the
// server's list of pools, which SendDrawCardInfoReq asks for.
class DrawCardPanel final : public Screen<DrawCardPanelControl> {
 public:
  using Pool = Shared<Proto::CS::DrawCardPoolInfo>;
  static inline int32 defaultUpId = 0;  // the pool with this core comes to the middle

  void UpdateOneDrawState(Shared<Proto::CS::ResDrawCardPoolList> reply);  // the pools by kind and age
  void ResetMidNum(int32 i);                                              // chooses one
  void UpdateDrawHistory();
  void SetActivity(bool show);
  Handle<SceneObject> GetGameobject() const { return mPanelRoot; }

  // --- The ring and the stage (DrawCardStage.cpp)
  void ShowPool(int32 type);                                       // the first common one; 0: the first of the others
  void ChangeSelectPool(const std::string& poolName);              // by its key, ...
  void ChangeSelectPoolForPopScreen(const std::string& poolName);  // or as it is called
  void CustomScrollReflash();
  void CustomScrollDisplay(bool display);
  void StartPoolSound(bool start);
  void ShowOneDrawGuide(bool show);  // only a single draw is offered

  // --- Ways to other screens (DrawCardLinks.cpp)
  void CheckGiftBtn(bool isForceShow);
  void HideGuideGiftBtn();
  void ShowRewards();  // of the pool, as a list
  void Preview(int32 soulCoreId);

  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  static Pool& selectPool();
  static bool IsUpPool(const Proto::CS::DrawCardPoolInfo& pool);
  void ChangeSelectPool(Pool pool);
  void UpdateLbDrawDes();
  void ShowPity();
  void StartCountDown();
  Routine CountDown();
  void InitCurrency();
  void RefreshFingerEff();

  // --- Draws
  void AddCount(int32 change);
  void OnClickOne();
  void OnClickTen();
  void DrawCard(int32 count);
  void DrawCardReq(int32 count);
  void OnMsg_ClickDrawAgain(const Message<MsgConst>& message);
  void ChangeProcess(const Message<UIMsg>& message);

  // --- The reward for many draws
  void ShowTotalProcess();
  void OnClickChest();
  void OnClickLottery();
  void OnClickCancelLottery();
  void CloseLottery();
  void OnMsg_GetReward(const Message<UIMsg>& message);
  Routine RollForReward(Shared<Proto::CS::ResGetTotalReward> reply);

  void BindLinks();
  void OnClickReturn();
  void InitCarousel();
  void OnMsg_CustomItem_Center(const Message<UIMsg>& message);
  void SetItemShow();
  void FillSlots();
  void Centre(const std::function<bool(const Proto::CS::DrawCardPoolInfo&)>& isWanted);
  void SetProcessEffPosition();
  void SetCenterEff();
  void UpdateUpPreview();
  void ShowCamera(bool isShow);
  void StartSound(bool start);
  std::optional<ScreenMusic> music_;
  std::optional<CoverTitle> title_;

  void BuyItem(int32 item);
  void ToShopPanel();
  void OnClickBtnPackage();
  void OnPackages(const CNetRecvMsg& msg);
  void ShowAd();
  void OnClickBtnYokePreview();
  void ShowYoke(int32 yoke);
  void SetCardsTouchable(bool on);
  void ShowDetail();
  void LoadBackground();
  Routine ShwoSpr();

  std::vector<Pool> pools;  // in the order of the ring
  Shared<Proto::CS::TotalDrawReward> reward;
  Pool lastDrawPool;
  Handle<RoutineRun> countDown_;
  bool isInLottery = false;  // the chest of the reward opens

  int32 midNumber = 0, nowCount = 0, lastIndex = -1;
  bool inGuide = false;
  std::vector<std::pair<Handle<SceneObject>, Handle<SceneObject>>> guideParents_;  // of what the guide has moved
  Handle<PackageShop> goPackageShop;
  Handle<SkillLInkTips> yokeTip;
  std::shared_ptr<LoadImageController> picture_;
};
