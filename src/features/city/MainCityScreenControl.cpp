/*
 * Runs the city panel's frame-by-frame work and lists the widgets that the screen works on. Update
 * turns frames into two callbacks that are set from outside: infoUpdate, paced by the server
 * clock, and heroMoves, which depends on the hero's current move type. It also counts down the
 * wait between two key presses, but doesn't start it. Fields pairs members with names for a
 * FieldList; state that arises only at run time, such as the callbacks and lastTime_, isn't in it.
 */
#include "features/city/MainCityScreenControl.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/ExUIEvent.h"
#include "core/TimeUtil.h"
#include "engine/scene/Time.h"
#include "player/ActorCtrl.h"
#include "player/moves/MoveControl.h"

// Enabling the panel acts like a click on the mask of the right menu and runs whatever handler is
// bound to it. The check covers an enable that comes before a handler was bound.
void MainCityPanelScreenControl::OnEnable() {
  if (HaveBindClick(RightBtnPanelCloseMask->object)) ExecuteClickEvents(RightBtnPanelCloseMask->object);
}

void MainCityPanelScreenControl::Update() {
  constexpr int64 kInterval = 1000;
  const int64 now = TimeUtil::GetDateTime();
  // lastTime_ starts at 0, so the first frame calls infoUpdate at once. The test is strict and the
  // overshoot isn't carried over: after a call at 5000 ms, a frame at 6000 does nothing, one at
  // 6016 calls and stores 6016, and the next call comes after 7016. Don't count these calls as
  // exact seconds.
  if (now - lastTime_ > kInterval) {
    lastTime_ = now;
    infoUpdate();
  }
  // A link of this chain may be missing, for instance while there is no hero, and then heroMoves
  // isn't called. The chain starts from AppGlobal in each frame, so a new hero is followed without
  // being registered here.
  auto hero = AppGlobal::m_MainPlayer;
  if (hero && hero->m_ActorCtrl && hero->m_ActorCtrl->_moveCtrl &&
      hero->m_ActorCtrl->_moveCtrl->moveType != MoveControl::MoveType::Stop)
    heroMoves();
  // Subtracts only while something is left, so it can end a little below zero: 0.010 less a frame
  // of 0.016 stays at -0.006. Test it with > 0, not for equality with 0.
  if (clickBtnResCDByKeyBoard > 0) clickBtnResCDByKeyBoard -= Time::deltaTime;
}

// The strings repeat the member names letter by letter, odd capitals included. A handle added to
// the class needs its pair here too, or it won't be in the list.
void MainCityPanelScreenControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("spHeadIcon", spHeadIcon)("spHeadframe", spHeadframe)("spLvFrame", spLvFrame)("spTitle", spTitle)("spCamp", spCamp)(
      "labelName", labelName);
  f("labelLevel", labelLevel)("labelExp", labelExp)("labelFightForce", labelFightForce)("lbTitle", lbTitle)(
      "labelGold", labelGold)("labelDiamond", labelDiamond);
  f("labelHunyu", labelHunyu)("labelBloodBottle", labelBloodBottle)("lblLotteryNum", lblLotteryNum)(
      "ExpSlider", ExpSlider)("labelGoldEff", labelGoldEff);
  f("btnRoleInfo", btnRoleInfo)("btnGold", btnGold)("btnJewel", btnJewel)("btnHunyu", btnHunyu)(
      "btnBloodBottle", btnBloodBottle)("btnLotteryAdd", btnLotteryAdd);
  f("btnSwitchRole3", btnSwitchRole3)("grFuncIcons", grFuncIcons)("grDownFuncIcons", grDownFuncIcons)(
      "gridTopRight", gridTopRight)("btnRoleBag", btnRoleBag);
  f("btnSkill", btnSkill)("btnSoulCore", btnSoulCore)("btnDrawCard", btnDrawCard)("btnStorageDown", btnStorageDown)(
      "btnShop", btnShop)("btnExchangeShop", btnExchangeShop);
  f("btnCasting", btnCasting)("mailBtn", mailBtn)("btnActivityTask", btnActivityTask)("btnQuest", btnQuest)(
      "btnFashion", btnFashion)("btnEvent", btnEvent);
  f("btnRank", btnRank)("btnHandbook", btnHandbook)("btnChatSystem", btnChatSystem)("btnRecommend", btnRecommend)(
      "btnSetting", btnSetting);
  f("btnTopRightShop", btnTopRightShop)("btnTopRightEvent", btnTopRightEvent)("btnGuideMovie", btnGuideMovie)(
      "btnVersionActivity", btnVersionActivity);
  f("btnChargeReward", btnChargeReward)("btnPushGift", btnPushGift)("btnZUDE", btnZUDE)("btnGuild", btnGuild)(
      "btnQuickBackMainCity", btnQuickBackMainCity);
  // taRoleBag and btnSevenDay carry the Optional mark, unlike their neighbours, so code that uses
  // them should allow for an empty handle.
  f("taRoleBag", taRoleBag, Optional)("btnSevenDay", btnSevenDay, Optional)("goBtnGroup", goBtnGroup)(
      "goQuestPanel", goQuestPanel)("BtnRightArea", BtnRightArea)("passportRoot", passportRoot);
  f("lblActivity", lblActivity)("lblActivitySelect", lblActivitySelect)("lblChest", lblChest)(
      "lblChestSelect", lblChestSelect)("lblPassport", lblPassport);
  f("lbFuncTask", lbFuncTask)("lbFuncTaskSelect", lbFuncTaskSelect)("lbFuncSkill", lbFuncSkill)(
      "lbFuncSkillSelect", lbFuncSkillSelect)("lbPushGiftTimeCounter", lbPushGiftTimeCounter);
  f("btnOpenBtnGrid", btnOpenBtnGrid)("RightBtnPanelCloseMask", RightBtnPanelCloseMask)("RightBtnPanel", RightBtnPanel)(
      "RightBtnPanelGrid", RightBtnPanelGrid)("goLockBtn", goLockBtn);
  f("BtnFuncBtnsOpenRedPoint", BtnFuncBtnsOpenRedPoint)("btnBagRight", btnBagRight)("btnSkillRight", btnSkillRight)(
      "btnMailRight", btnMailRight)("btnSoulcoreRight", btnSoulcoreRight);
  f("btnDrawCardRight", btnDrawCardRight)("btnMultiplayRight", btnMultiplayRight)("btnPassportRight", btnPassportRight)(
      "btnWanFaRight", btnWanFaRight)("btnTaskRight", btnTaskRight);
  f("btnGuildRight", btnGuildRight)("btnExchangeShopRight", btnExchangeShopRight)("btnFashionRight", btnFashionRight)(
      "btnEventRight", btnEventRight)("btnRankRight", btnRankRight);
  // btnFriend, btnCampScreen and btnStorage are MainCityFuncBtnControl like the "Right" entries,
  // though their names lack the suffix; btnStorageDown above is a plain Button.
  f("btnHandbookRight", btnHandbookRight)("btnPayShopRight", btnPayShopRight)("btnFriend", btnFriend)(
      "btnCampScreen", btnCampScreen)("btnStorage", btnStorage);
  f("btnWorldTree", btnWorldTree)("btnEquipRecommand", btnEquipRecommand)("btnCastingRight", btnCastingRight)(
      "MainCityBtnItem", MainCityBtnItem)("lbNPCFuncHead", lbNPCFuncHead);
  f("lbNPCFuncBtnName", lbNPCFuncBtnName)("btnFunc", btnFunc)("btnInteract", btnInteract)(
      "btnStoryLevel", btnStoryLevel)("recommendPanel", recommendPanel);
  f("equipMoreTip", equipMoreTip)("goBagRedPoint", goBagRedPoint)("goSkillRedPoint", goSkillRedPoint)(
      "goSoulcoreRedPoint", goSoulcoreRedPoint)("goCastingRedPoint", goCastingRedPoint);
  f("goQuestRedPoint", goQuestRedPoint)("goMailRedPoint", goMailRedPoint)("goHandbookRedPoint", goHandbookRedPoint)(
      "exchangeRedPoint", exchangeRedPoint)("goDrawCardRedPoint", goDrawCardRedPoint);
  f("goPassportRedPoint", goPassportRedPoint)("goPassportTopRightRedPoint", goPassportTopRightRedPoint)(
      "goActivityCalendarRedPoint", goActivityCalendarRedPoint);
  f("goHeadIconRedPoint", goHeadIconRedPoint)("goPayShopRedPoint", goPayShopRedPoint)(
      "goPayShopTopRightRedPoint", goPayShopTopRightRedPoint)("goEventScreenRedPoint", goEventScreenRedPoint);
  f("goEventTopRightRedPoint", goEventTopRightRedPoint)("goFashionScreenRedPoint", goFashionScreenRedPoint)(
      "goChargeRewardRedPoint", goChargeRewardRedPoint)("goChatRedPoint", goChatRedPoint);
  f("goFriendRedPoint", goFriendRedPoint)("goVersionActivityRedPoint", goVersionActivityRedPoint)("goWanFaRedPoint",
                                                                                                  goWanFaRedPoint);
  f("goMultiplayRedPoint", goMultiplayRedPoint)("goCalendarFoldedRedPoint", goCalendarFoldedRedPoint)(
      "btnCompose", btnCompose)("btnDiamondMall", btnDiamondMall)("btnTimeLimitedMall", btnTimeLimitedMall);
  // btnCloseCampTips is a SceneObject in spite of its prefix, as is btnSurveyGO below, so neither
  // has the members of a Button.
  f("btnMysteriousMall", btnMysteriousMall)("goInviteMessage", goInviteMessage)("goCampTips", goCampTips)(
      "btnCloseCampTips", btnCloseCampTips)("lbBelongCamp", lbBelongCamp);
  f("lbAddSacrifice", lbAddSacrifice)("lbAddSavior", lbAddSavior)("questPanel", questPanel)("goSurvey", goSurvey)(
      "btnSurveyGO", btnSurveyGO)("lbSurveyTitle", lbSurveyTitle);
  f("spRedpoint", spRedpoint)("btnAllComplete", btnAllComplete)("trPushPopParent", trPushPopParent)(
      "mainCityScroll", mainCityScroll)("roulette", roulette);
  f("rouletteSelect", rouletteSelect)("btnFuncBtnsHandle", btnFuncBtnsHandle)("lbFuncBtnsHandle", lbFuncBtnsHandle)(
      "btnsGridAlpha", btnsGridAlpha)("IconHide", IconHide);
  f("quitGameBtn", quitGameBtn)("IconTp", IconTp)("IconTs", IconTs);
  // clickBtnCDByKeyboard is the setting, with 1 s as its default in the class. The similarly named
  // clickBtnResCDByKeyBoard is the time left that Update counts down, and stays out of the list.
  f("mainCityPushPops", mainCityPushPops, Optional)("clickBtnCDByKeyboard", clickBtnCDByKeyboard, Optional);
}
