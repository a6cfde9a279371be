#include "features/city/MainCityScreenControl.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/ExUIEvent.h"
#include "core/TimeUtil.h"
#include "engine/scene/Time.h"
#include "player/ActorCtrl.h"
#include "player/moves/MoveControl.h"

void MainCityPanelScreenControl::OnEnable() {
  if (HaveBindClick(RightBtnPanelCloseMask->object)) ExecuteClickEvents(RightBtnPanelCloseMask->object);
}

void MainCityPanelScreenControl::Update() {
  constexpr int64 kInterval = 1000;
  const int64 now = TimeUtil::GetDateTime();
  if (now - lastTime_ > kInterval) {
    lastTime_ = now;
    infoUpdate();
  }
  auto hero = AppGlobal::m_MainPlayer;
  if (hero && hero->m_ActorCtrl && hero->m_ActorCtrl->_moveCtrl &&
      hero->m_ActorCtrl->_moveCtrl->moveType != MoveControl::MoveType::Stop)
    heroMoves();
  if (clickBtnResCDByKeyBoard > 0) clickBtnResCDByKeyBoard -= Time::deltaTime;
}

void MainCityPanelScreenControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
#define FIELD(name) (#name, name)
  f FIELD(spHeadIcon) FIELD(spHeadframe) FIELD(spLvFrame) FIELD(spTitle) FIELD(spCamp) FIELD(labelName);
  f FIELD(labelLevel) FIELD(labelExp) FIELD(labelFightForce) FIELD(lbTitle) FIELD(labelGold) FIELD(labelDiamond);
  f FIELD(labelHunyu) FIELD(labelBloodBottle) FIELD(lblLotteryNum) FIELD(ExpSlider) FIELD(labelGoldEff);
  f FIELD(btnRoleInfo) FIELD(btnGold) FIELD(btnJewel) FIELD(btnHunyu) FIELD(btnBloodBottle) FIELD(btnLotteryAdd);
  f FIELD(btnSwitchRole3) FIELD(grFuncIcons) FIELD(grDownFuncIcons) FIELD(gridTopRight) FIELD(btnRoleBag);
  f FIELD(btnSkill) FIELD(btnSoulCore) FIELD(btnDrawCard) FIELD(btnStorageDown) FIELD(btnShop) FIELD(btnExchangeShop);
  f FIELD(btnCasting) FIELD(mailBtn) FIELD(btnActivityTask) FIELD(btnQuest) FIELD(btnFashion) FIELD(btnEvent);
  f FIELD(btnRank) FIELD(btnHandbook) FIELD(btnChatSystem) FIELD(btnRecommend) FIELD(btnSetting);
  f FIELD(btnTopRightShop) FIELD(btnTopRightEvent) FIELD(btnGuideMovie) FIELD(btnVersionActivity);
  f FIELD(btnChargeReward) FIELD(btnPushGift) FIELD(btnZUDE) FIELD(btnGuild) FIELD(btnQuickBackMainCity);
  f("taRoleBag", taRoleBag, Optional)("btnSevenDay", btnSevenDay, Optional) FIELD(goBtnGroup) FIELD(goQuestPanel)
      FIELD(BtnRightArea) FIELD(passportRoot);
  f FIELD(lblActivity) FIELD(lblActivitySelect) FIELD(lblChest) FIELD(lblChestSelect) FIELD(lblPassport);
  f FIELD(lbFuncTask) FIELD(lbFuncTaskSelect) FIELD(lbFuncSkill) FIELD(lbFuncSkillSelect) FIELD(lbPushGiftTimeCounter);
  f FIELD(btnOpenBtnGrid) FIELD(RightBtnPanelCloseMask) FIELD(RightBtnPanel) FIELD(RightBtnPanelGrid) FIELD(goLockBtn);
  f FIELD(BtnFuncBtnsOpenRedPoint) FIELD(btnBagRight) FIELD(btnSkillRight) FIELD(btnMailRight) FIELD(btnSoulcoreRight);
  f FIELD(btnDrawCardRight) FIELD(btnMultiplayRight) FIELD(btnPassportRight) FIELD(btnWanFaRight) FIELD(btnTaskRight);
  f FIELD(btnGuildRight) FIELD(btnExchangeShopRight) FIELD(btnFashionRight) FIELD(btnEventRight) FIELD(btnRankRight);
  f FIELD(btnHandbookRight) FIELD(btnPayShopRight) FIELD(btnFriend) FIELD(btnCampScreen) FIELD(btnStorage);
  f FIELD(btnWorldTree) FIELD(btnEquipRecommand) FIELD(btnCastingRight) FIELD(MainCityBtnItem) FIELD(lbNPCFuncHead);
  f FIELD(lbNPCFuncBtnName) FIELD(btnFunc) FIELD(btnInteract) FIELD(btnStoryLevel) FIELD(recommendPanel);
  f FIELD(equipMoreTip) FIELD(goBagRedPoint) FIELD(goSkillRedPoint) FIELD(goSoulcoreRedPoint) FIELD(goCastingRedPoint);
  f FIELD(goQuestRedPoint) FIELD(goMailRedPoint) FIELD(exchangeRedPoint) FIELD(goDrawCardRedPoint);
  f FIELD(goPassportRedPoint) FIELD(goPassportTopRightRedPoint) FIELD(goActivityCalendarRedPoint);
  f FIELD(goHeadIconRedPoint) FIELD(goPayShopRedPoint) FIELD(goPayShopTopRightRedPoint) FIELD(goEventScreenRedPoint);
  f FIELD(goEventTopRightRedPoint) FIELD(goFashionScreenRedPoint) FIELD(goChargeRewardRedPoint) FIELD(goChatRedPoint);
  f FIELD(goFriendRedPoint) FIELD(goVersionActivityRedPoint) FIELD(goWanFaRedPoint);
  f FIELD(goMultiplayRedPoint) FIELD(btnCompose) FIELD(btnDiamondMall) FIELD(btnTimeLimitedMall);
  f FIELD(btnMysteriousMall) FIELD(goInviteMessage) FIELD(goCampTips) FIELD(btnCloseCampTips) FIELD(lbBelongCamp);
  f FIELD(lbAddSacrifice) FIELD(lbAddSavior) FIELD(questPanel) FIELD(goSurvey) FIELD(btnSurveyGO) FIELD(lbSurveyTitle);
  f FIELD(spRedpoint) FIELD(btnAllComplete) FIELD(trPushPopParent) FIELD(mainCityScroll) FIELD(roulette);
  f FIELD(rouletteSelect) FIELD(btnFuncBtnsHandle) FIELD(lbFuncBtnsHandle) FIELD(btnsGridAlpha) FIELD(IconHide);
  f FIELD(quitGameBtn) FIELD(IconTp) FIELD(IconTs);
  f("mainCityPushPops", mainCityPushPops, Optional)("clickBtnCDByKeyboard", clickBtnCDByKeyboard, Optional);
#undef FIELD
}
