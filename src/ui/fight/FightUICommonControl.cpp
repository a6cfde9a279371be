#include "ui/fight/FightUICommonControl.h"

#include "battle/flow/BattleSceneManager.h"
#include "battle/scene/ChaosDrawNpcControl.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnergyView.h"
#include "core/ex/Formatting.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "features/chapters/results/LuckyDrawControl.h"
#include "features/guild/InviteMemberControl.h"
#include "features/rooms/TeamInfoPanel.h"
#include "features/trial/fight/TTOBDoorBtnControl.h"
#include "net/send/Levels.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/bars/BuffUiItem.h"
#include "ui/bars/HudTextScreen.h"
#include "ui/bars/MonsterHpBarScreen.h"
#include "ui/bars/MonsterHpBarUI.h"
#include "ui/fight/FourAttributeScreenEffect.h"
#include "ui/fight/Parts.h"
#include "ui/fight/SoulUIControl.h"

using fight::IsEntered;

// ---- Every frame

void FightUICommonControl::Update() {
  if (invadeTime->ActiveInHierarchy()) {
    if (timeInvide < 0) {
      invadeTime->SetActive(false);
    } else {
      timeInvide -= Time::deltaTime;
      lbInvadeTime->SetText(Ex::FormatOnlyMs(ToInt(timeInvide * 1000)));
    }
  }
  UpdatePanel();
  if (IsEntered(1001)) return;  // the first level shows things one after another
  ApplySwitches();
  if (slider_bg->object->ActiveInHierarchy()) slider_bg->fillAmount = slider_EffectFade->Value();
  DoHpSlideShake();
}

// Other screens may not be open.
template <class Screen>
static Handle<Panel> PanelOf() {
  auto screen = GameUIRoots::GetUI(ScreenRow::Of<Screen>().name);
  return screen && screen->mPanelRoot ? screen->mPanelRoot->template Get<Panel>() : nullptr;
}
static void Enable(Handle<Panel> panel, bool on) {
  if (panel) panel->SetEnabled(on);
}

void FightUICommonControl::ApplySwitches() {
  const Switches now{EnableUI, EnableButton, EnableNum, EnableHp}, old = std::exchange(seen_, now);
  if (now == old) return;
  const bool isUINew = now.ui != old.ui;
  if (isUINew) {
    Enable(PanelOf<MonsterHpBarScreen>(), now.ui);
    Show(object->Find("NormalStateRoot/head"), now.ui);
    btnTreasureHelp->localPosition = {now.ui ? 0.0f : 10000.0f, 0, 0};  // out of sight
  }
  if (isUINew || (now.ui && now.button != old.button)) {
    const bool show = now.ui && now.button;
    Show(object->Find("NormalStateRoot/quitItem/GameObject"), show);
    Show(object->Find("NormalStateRoot/hudHitPointWidget/hudHitPoints"), show);
    Show(LockPoint, show);
  }
  if (isUINew || (now.ui && now.num != old.num)) Enable(PanelOf<HudTextScreen>(), now.ui && now.num);
  if (!now.ui || (!isUINew && now.hp == old.hp)) return;
  if (auto bars = GameUIRoots::Get<MonsterHpBarScreen>()) Show(bars->control->BossHpBarNormal, now.hp);
}

// ---- A hit shakes the health bar

void FightUICommonControl::HpSlideShake() {
  if (!restPosition_) restPosition_ = hpSlider->localPosition;
  hpSlider->localPosition = *restPosition_;
  shakeTime_ = 0.1f;
  stepTime_ = 0.03f;
  hpBarShineBg->style = TweenStyle::Once;
  hpBarShineBg->ResetToBeginning();
  hpBarShineBg->SetEnabled(true);
}

void FightUICommonControl::DoHpSlideShake() {
  if (shakeTime_ <= 0) return;
  shakeTime_ -= Time::deltaTime;
  if (shakeTime_ <= 0) {
    hpSlider->localPosition = *restPosition_;
    return;
  }
  stepTime_ += Time::deltaTime;
  if (stepTime_ <= 0.01f) return;
  stepTime_ = 0;
  constexpr float kWay = 3.75f;
  hpSlider->localPosition = hpSlider->localPosition + Vector3(Random::Range(-kWay, kWay), Random::Range(-kWay, kWay));
}

// ---- Portals and the boss

Handle<SceneObject> FightUICommonControl::effectSuoding() {
  if (!portalMark_)
    fight::LoadTemplate("arts/effect/3d_prefeb/$common/JieSuan_ShiQu_XuanZHong_eff.prefab", this,
                        [this](Handle<SceneObject> asset) { portalMark_ = asset; });
  return portalMark_;
}

void FightUICommonControl::OnBackBossBattle() {
  SoundManager::PlayUISound(UISoundID::BtnNormalClick);
  auto store = AppGlobal::NetData();
  auto refuse = [](const char* text) { UISuspendTextMgr::PushCommonTipText(CommonUtil::GetUIText(text)); };
  if (store->IsBagFull()) return refuse("EcItemBagFull");
  if (store->IsSoulCoreCostFull()) return refuse("UITips_SoulcoreCostFull");
  auto scene = BattleSceneManager::Instance();
  scene->SetTreasureNum(3);
  AppGlobal::LastTreasureNum = scene->TreasureNum();
  CClientSendMessage::SendInstanceEnter(store->InstEnterId());
}

void FightUICommonControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("tAllStateRoot", tAllStateRoot, 2);
  f("Female", Female)("goAttackLink_Female", goAttackLink_Female)("tGAG", tGAG)("btnSkillLink", btnSkillLink)(
      "FemaleAttackBtn", FemaleAttackBtn, 2)("FemaleskillBtn", FemaleskillBtn, 4)(
      "FemaleskillBtnMask", FemaleskillBtnMask, 4)("spFemaleSkillBg", spFemaleSkillBg, 3)(
      "FemaleskillCD", FemaleskillCD, 4)("killBtns", killBtns, 2)("lockSkillBtn", lockSkillBtn, 6)(
      "btnChangeJobs", btnChangeJobs, 3)("Femaleskill3Btn", Femaleskill3Btn)(
      "ComboSkillCDMask", ComboSkillCDMask, Optional)("entryCdIcon", entryCdIcon)("BreakentryCdIcon", BreakentryCdIcon)(
      "SwitchentryCdIcon", SwitchentryCdIcon)("ComboSkillNum", ComboSkillNum, Optional);
  f("hitTitle", hitTitle)("hitValue", hitValue)("hitBG", hitBG)("hitline", hitline);
  f("lbName", lbName)("lbLevel", lbLevel)("lbNameSimpleBar", lbNameSimpleBar)("spHeadIcon", spHeadIcon)(
      "spHpStrands", spHpStrands, 1)("simpleHpBar", simpleHpBar, 1)("spHpStrandsRed", spHpStrandsRed)(
      "spHpStrandsLight", spHpStrandsLight)("hpBarShineBgSp", hpBarShineBgSp)("tHpFlashing", tHpFlashing)(
      "tMpFlashing", tMpFlashing)("tweenHpBar", tweenHpBar)("hpBarShineBg", hpBarShineBg)("hpSlider", hpSlider)(
      "ExplicitBar", ExplicitBar)("SimpleBar", SimpleBar)("LbBuff", LbBuff)("buffGrid", buffGrid)("buffItemTemp",
                                                                                                  buffItemTemp);
  f("btnHPMax", btnHPMax)("HPMaxMask", HPMaxMask)("HPMaxMask2", HPMaxMask2)("HPMaxCount", HPMaxCount)(
      "HPMaxZero", HPMaxZero)("HPMaxFullEff", HPMaxFullEff)("HPMaxOnFullEff", HPMaxOnFullEff)("HPMaxNoteEff",
                                                                                              HPMaxNoteEff);
  f("roleEnduranceView", roleEnduranceView)("roleEnduranceOtherView", roleEnduranceOtherView)(
      "roleEnergyView", roleEnergyView)("unEnoughEnd", unEnoughEnd)("ResistRoot", ResistRoot);
  f("SwitchBtn", SwitchBtn)("SwitchCD_Point", SwitchCD_Point)("SwitchBSRoot", SwitchBSRoot)(
      "SwitchNormalRoot", SwitchNormalRoot)("DoFinalBtn", DoFinalBtn)("Skill1_CDPoint", Skill1_CDPoint)(
      "effectBaoozhao_Fire", effectBaoozhao_Fire)("SwitchCD", SwitchCD)("NormalSprite", NormalSprite)(
      "NormalSlider", NormalSlider)("NormalSpriteL", NormalSpriteL)("BsSprite", BsSprite)(
      "DoFinalBtnSprite", DoFinalBtnSprite)("SwitchCDLbl", SwitchCDLbl, Optional);
  f("btnGhost", btnGhost)("spGhostSkillMask", spGhostSkillMask)("lbGhostSkillCD", lbGhostSkillCD)("goGhostBgRoot",
                                                                                                  goGhostBgRoot);
  f("QTEBtn", QTEBtn)("PickCollition", PickCollition)("jiaohu", jiaohu)("zhanSoul", zhanSoul)(
      "tTOBDoorBtn", tTOBDoorBtn)("chaosDrawNpcCtrl", chaosDrawNpcCtrl);
  f("ChangeCamera", ChangeCamera)("ChangeCameraSprite", ChangeCameraSprite, 3)("LockPoint", LockPoint)(
      "ChangeCameraPanel", ChangeCameraPanel);
  f("btnExit", btnExit)("btnGiveUp", btnGiveUp)("btnFastPass", btnFastPass)("goExitPanelRoot", goExitPanelRoot)(
      "goExitPanel", goExitPanel)("goKeyBoardPanel", goKeyBoardPanel)("goHelpPanel", goHelpPanel)(
      "btnBackExitPantl", btnBackExitPantl)("BackMainCity", BackMainCity)("btnBackWorld", btnBackWorld)(
      "btnBackGuildCamp", btnBackGuildCamp)("btnAgain", btnAgain)("btnToPause", btnToPause)(
      "btnHelpPanel", btnHelpPanel)("btnFightKeyBoard", btnFightKeyBoard)("btnToDfault", btnToDfault)(
      "btnSave", btnSave)("btnExitKey", btnExitKey)("lbBtnAgain", lbBtnAgain)("lbBtnResume", lbBtnResume)(
      "lbBtndefault", lbBtndefault)("lbBtnsave", lbBtnsave)("lbBtnexit", lbBtnexit)("tglGraphicHigh", tglGraphicHigh)(
      "tglGraphicMiddle", tglGraphicMiddle)("tglGraphicLow", tglGraphicLow)("btn_LowQuality", btn_LowQuality)(
      "btn_MediumQuality", btn_MediumQuality)("btn_HightQuality", btn_HightQuality)(
      "btn_UltraQuality", btn_UltraQuality)("btn_EffectFade", btn_EffectFade)("spEffectFade", spEffectFade)(
      "btn_EffectDistortion", btn_EffectDistortion)("spEffectDistortion", spEffectDistortion)(
      "lbEffectFade", lbEffectFade)("slider_EffectFade", slider_EffectFade)("slider_bg", slider_bg);
  f("btnFightAuto", btnFightAuto)("btnFightSemiAuto", btnFightSemiAuto)("btnFightManual", btnFightManual);
  f("goRebornTip", goRebornTip)("btnReBorn", btnReBorn)("btnReBornQuit", btnReBornQuit)("goDeathTips", goDeathTips)(
      "lbInstanceRankPlayerDeadTips", lbInstanceRankPlayerDeadTips)("sp2dDeathTip", sp2dDeathTip)(
      "sp2dBgBlood", sp2dBgBlood)("tBloodHint", tBloodHint, 5);
  f("warning", warning)("warningBG", warningBG)("spWarningName", spWarningName)("spWarningAbility", spWarningAbility)(
      "battleLevelTipIcon", battleLevelTipIcon)("timeSlider", timeSlider)("lbBattleLevelTip", lbBattleLevelTip)(
      "lbTimeInfo", lbTimeInfo)("lbTimeCounter", lbTimeCounter)("lbInvadeTime", lbInvadeTime)(
      "BLTipDownPos", BLTipDownPos)("BLTipUpPos", BLTipUpPos)("goBLvEffRoot", goBLvEffRoot)(
      "mSceneIntroTexRoot", mSceneIntroTexRoot)("goGreedTipInfo", goGreedTipInfo)("goTimeCounter", goTimeCounter)(
      "invadeTip", invadeTip)("invadeTime", invadeTime);
  f("treasureObj", treasureObj)("treasureBg", treasureBg)("treasureBgComplect", treasureBgComplect)(
      "btnTreasureHelp", btnTreasureHelp)("LBtreasure", LBtreasure)("treasureNum", treasureNum)(
      "lbInstanceTreasureCount", lbInstanceTreasureCount)("treasureSlider", treasureSlider)("luckyDraw", luckyDraw);
  f("lbInstanceHandbookCollectCount", lbInstanceHandbookCollectCount)("lbPing", lbPing, Optional)(
      "lbDownLoadPercent", lbDownLoadPercent)("goHandbookCollectEffect", goHandbookCollectEffect)(
      "btnNpcFun", btnNpcFun)("btnCollect", btnCollect)("trialRoomPanel", trialRoomPanel, Optional)("btnYoke", btnYoke)(
      "helpBtn", helpBtn)("btnLBDownLoad", btnLBDownLoad)("handbookCollectTweener", handbookCollectTweener)(
      "handbookProgress", handbookProgress)("spDownLoadIcon", spDownLoadIcon)("inviteMember", inviteMember)(
      "teamInfoPanel", teamInfoPanel)("fourAttributeScreenEffect", fourAttributeScreenEffect, Optional);
  f("KeyBoard", KeyBoard, 9)("headUIWidget", headUIWidget)("LbNameWidget", LbNameWidget)(
      "hpBarUIWidget", hpBarUIWidget)("hpBarForegroundUIWidget", hpBarForegroundUIWidget)(
      "hpBarForegroundRedUIWidget", hpBarForegroundRedUIWidget)("hpBarShineBgUIWidget", hpBarShineBgUIWidget)(
      "EnduranceViewWidget", EnduranceViewWidget)("EnduranceViewPicBarUIWidget", EnduranceViewPicBarUIWidget)(
      "EnergyViewWidget", EnergyViewWidget)("ChangeStyleButtonWidget", ChangeStyleButtonWidget)(
      "SimpleBarWidget", SimpleBarWidget)("btnTipU", btnTipU)("SimpleBarName", SimpleBarName)(
      "SimpleBarBtnTipU", SimpleBarBtnTipU)("SwitchRotateSp", SwitchRotateSp, 1)("SwitchBtnTipTab", SwitchBtnTipTab, 1)(
      "MouseBG", MouseBG)("rollSkill", rollSkill)("rollSkillForPC", rollSkillForPC)("SwitchRoot", SwitchRoot)(
      "SwitchRootForPC", SwitchRootForPC)("PoZhaoSkill", PoZhaoSkill)("PoZhaoForPC", PoZhaoForPC)("qinji", qinji)(
      "qinjiForPC", qinjiForPC)("zhongji", zhongji)("zhongjiForPC", zhongjiForPC)("changeCamera", changeCamera)(
      "changeCameraForPC", changeCameraForPC)("yokeSkill", yokeSkill)("yokeForPC", yokeForPC)(
      "doFinalSkill", doFinalSkill)("doFinalForPC", doFinalForPC);
  f("EffectFadeSensitiveness", EffectFadeSensitiveness, Optional);
}
