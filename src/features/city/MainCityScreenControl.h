#pragma once
#include <vector>

#include "engine/ui/Widgets.h"
#include "features/city/MainCityPushPop.h"
#include "features/city/MainCityScroll.h"
#include "features/items/ItemShowCompent.h"
#include "features/quests/QuestTrackScreen.h"
#include "ui/UIControlBase.h"

class MainCityFuncBtnControl final : public UIControlBase {
 public:
  Handle<SceneObject> NormalIcon, SelectIcon;  // while it isn't pressed, and while it is
  Handle<Sprite> Icon;
  Handle<Label> LbFunc;
  Handle<SceneObject> redPoint, redPoint2;
  int32 id = 0;           // NPC function that it stands for
  bool showUnder = true;  // may stand in the lower bar
  int32 order = 0;        // place in the right menu

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("NormalIcon", NormalIcon)("SelectIcon", SelectIcon)("Icon", Icon)("LbFunc", LbFunc)("redPoint", redPoint);
    f("redPoint2", redPoint2)("showUnder", showUnder, Optional)("order", order, Optional);
  }
};

// Offers a better piece of equipment.
class RecommendControl final : public UIControlBase {
 public:
  Handle<Tween> tPos;
  Handle<Button> btnYes, btnNo;
  Handle<Label> lbItemName;
  Handle<ItemShowCompent> itemIcon;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("tPos", tPos, Optional)("btnYes", btnYes)("btnNo", btnNo)("lbItemName", lbItemName)("itemIcon", itemIcon);
  }
};

class MainCityPanelScreenControl final : public UIControlBase {
 public:
  // Who the hero is, and what he has
  Handle<Sprite> spHeadIcon, spHeadframe, spLvFrame, spTitle, spCamp;
  Handle<Label> labelName, labelLevel, labelExp, labelFightForce, lbTitle;
  Handle<Label> labelGold, labelDiamond, labelHunyu, labelBloodBottle, lblLotteryNum;
  Handle<Slider> ExpSlider;
  Handle<SceneObject> labelGoldEff;  // to copy from
  Handle<Button> btnRoleInfo, btnGold, btnJewel, btnHunyu, btnBloodBottle, btnLotteryAdd, btnSwitchRole3;

  // Below and above
  Handle<Grid> grFuncIcons, grDownFuncIcons, gridTopRight;
  Handle<Button> btnRoleBag, btnSkill, btnSoulCore, btnDrawCard, btnStorageDown, btnShop, btnExchangeShop, btnCasting,
      mailBtn, btnActivityTask, btnQuest, btnFashion, btnEvent, btnRank, btnHandbook, btnChatSystem, btnRecommend,
      btnSetting, btnTopRightShop, btnTopRightEvent, btnGuideMovie, btnVersionActivity, btnChargeReward, btnPushGift,
      btnZUDE, btnGuild, btnQuickBackMainCity, btnCompose, btnDiamondMall, btnTimeLimitedMall, btnMysteriousMall,
      btnSevenDay;
  Handle<Button> btnFuncBtnsHandle, IconHide, quitGameBtn;
  Handle<Label> lbFuncBtnsHandle;
  Handle<AlphaTween> btnsGridAlpha;
  std::vector<Handle<PositionTween>> IconTp;
  std::vector<Handle<AlphaTween>> IconTs;
  Handle<Tween> taRoleBag;  // blinks while the bag is full
  Handle<SceneObject> goBtnGroup, goQuestPanel, BtnRightArea, passportRoot, goInviteMessage;
  Handle<Label> lblActivity, lblActivitySelect, lblChest, lblChestSelect, lblPassport;
  Handle<Label> lbFuncTask, lbFuncTaskSelect, lbFuncSkill, lbFuncSkillSelect, lbPushGiftTimeCounter;

  // The menu on the right
  Handle<Button> btnOpenBtnGrid, RightBtnPanelCloseMask;
  Handle<Widget> RightBtnPanel;
  Handle<Grid> RightBtnPanelGrid;
  Handle<SceneObject> goLockBtn, BtnFuncBtnsOpenRedPoint;
  Handle<MainCityFuncBtnControl> btnBagRight, btnSkillRight, btnMailRight, btnSoulcoreRight, btnDrawCardRight,
      btnMultiplayRight, btnPassportRight, btnWanFaRight, btnTaskRight, btnGuildRight, btnExchangeShopRight,
      btnFashionRight, btnEventRight, btnRankRight, btnHandbookRight, btnPayShopRight, btnFriend, btnCampScreen,
      btnStorage, btnWorldTree, btnEquipRecommand, btnCastingRight;

  // At an NPC, and at things that can be used
  Handle<MainCityFuncBtnControl> MainCityBtnItem;  // to copy from
  Handle<Sprite> lbNPCFuncHead;
  Handle<Label> lbNPCFuncBtnName;
  Handle<Button> btnFunc, btnInteract, btnStoryLevel;

  // What the role's camp gives
  Handle<SceneObject> goCampTips, btnCloseCampTips;
  Handle<Label> lbBelongCamp, lbAddSacrifice, lbAddSavior;

  // Quests and offers
  Handle<QuestTrackScreen> questPanel;
  Handle<SceneObject> goSurvey, btnSurveyGO;  // a survey stands where the season's quest is
  Handle<Label> lbSurveyTitle;
  Handle<Sprite> spRedpoint;  // this NPC opens the next chapter
  Handle<Button> btnAllComplete;
  Handle<SceneObject> trPushPopParent;
  std::vector<Handle<MainCityPushPop>> mainCityPushPops;  // to copy from, the most urgent first
  Handle<MainCityScroll> mainCityScroll;

  // By keys and gamepad
  Handle<SceneObject> roulette, rouletteSelect;
  float clickBtnCDByKeyboard = 1;     // s between two of them
  float clickBtnResCDByKeyBoard = 0;  // that is left

  Handle<RecommendControl> recommendPanel;
  Handle<SceneObject> equipMoreTip;

  // Red points
  Handle<SceneObject> goBagRedPoint, goSkillRedPoint, goSoulcoreRedPoint, goCastingRedPoint, goQuestRedPoint,
      goMailRedPoint, goHandbookRedPoint, exchangeRedPoint, goDrawCardRedPoint, goPassportRedPoint,
      goPassportTopRightRedPoint, goActivityCalendarRedPoint, goHeadIconRedPoint, goPayShopRedPoint,
      goPayShopTopRightRedPoint, goEventScreenRedPoint, goEventTopRightRedPoint, goFashionScreenRedPoint,
      goChargeRewardRedPoint, goChatRedPoint, goFriendRedPoint, goVersionActivityRedPoint, goWanFaRedPoint,
      goMultiplayRedPoint, goCalendarFoldedRedPoint;

  Action<> infoUpdate;  // about once a second
  Action<> heroMoves;   // every frame in which he does

  void OnEnable() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  int64 lastTime_ = 0;  // server time, ms
};
