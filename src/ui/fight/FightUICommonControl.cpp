/*
 * Does the work of each frame for the combat panel's widgets and names those widgets for loading.
 * Update runs the invader's clock, then the panel's own UpdatePanel, and then carries the static
 * Enable switches over to the widgets by comparing them with those of the last frame. Other code
 * therefore only sets a switch, or calls HideFight, and the display follows. The shake of the
 * health bar is started by HpSlideShake and played by Update, frame by frame.
 */
#include "ui/fight/FightUICommonControl.h"

#include "battle/flow/BattleSceneManager.h"
#include "battle/scene/ChaosDrawNpcControl.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnergyView.h"
#include "data/Formatting.h"
#include "data/KnownIds.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "features/chapters/results/LuckyDrawControl.h"
#include "features/guild/InviteMemberControl.h"
#include "features/rooms/TeamInfoPanel.h"
#include "features/trial/fight/TTOBDoorBtnControl.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "ui/Holds.h"
#include "ui/SmallWords.h"
#include "ui/bars/BuffUiItem.h"
#include "ui/bars/HudTextScreen.h"
#include "ui/bars/MonsterHpBarManager.h"
#include "ui/bars/MonsterHpBarScreen.h"
#include "ui/bars/MonsterHpBarUI.h"
#include "ui/fight/FightUICommonPanel.h"
#include "ui/fight/FourAttributeScreenEffect.h"
#include "ui/fight/Parts.h"
#include "ui/fight/SoulUIControl.h"

using fight::IsEntered;

// ---- Every frame

void FightUICommonControl::Update() {
  if (invadeTime->ActiveInHierarchy()) {
    // The test comes before the time is taken off, so the clock is still seen once at zero: with
    // 0.01 s left and a frame of 0.02 s it falls to -0.01, is shown as 0 thanks to the max, and is
    // hidden in the next frame. The hero's death hides it at once.
    if (timeInvide < 0 || (AppGlobal::m_MainPlayer && AppGlobal::m_MainPlayer->roleInfo->IsDie)) {
      invadeTime->SetActive(false);
    } else {
      timeInvide -= Time::deltaTime;
      lbInvadeTime->SetText(Ex::FormatOnlyMs(std::max(ToInt(timeInvide * 1000), 0)));
    }
  }
  // Runs before the switches are applied, so a switch the panel changes now shows in this same
  // frame. It also runs in the first level, which returns right after it.
  UpdatePanel();
  if (IsEntered(kPrologue)) return;  // the first level shows things one after another
  ApplySwitches();
  if (slider_bg->object->ActiveInHierarchy()) slider_bg->fillAmount = slider_EffectFade->Value();
  DoHpSlideShake();
}

// The panel of another screen; absent while that isn't open.
template <class Screen>
static Handle<Panel> PanelOf() {
  // Three things can be absent: the screen, its root and the panel on that root. The result is
  // null then, and Enable passes over it.
  auto screen = GameUIRoots::GetUI(ScreenRow::Of<Screen>().name);
  return screen && screen->mPanelRoot ? screen->mPanelRoot->template Get<Panel>() : nullptr;
}
static void Enable(Handle<Panel> panel, bool on) {
  if (panel) panel->SetEnabled(on);
}

// Counts those who want the fight hidden, so one of them can't show it while another still hides
// it. Two calls with true make 2; the first false leaves 1 and the display hidden, the second
// brings 0 and shows it. Each true needs exactly one false. EnableUI is written anew at each call,
// so a value set directly lasts only until the next one.
void HideFight(bool hide) {
  static int32 holds = 0;
  holds += hide ? 1 : -1;
  FightUICommonControl::EnableUI = holds == 0;
}

void FightUICommonControl::ApplySwitches() {
  // The exchange stores the present switches before any return, so a change is handled in one
  // frame only. In a frame without a change nothing but the comparison is done.
  const Switches now{EnableUI, EnableButton, EnableNum, EnableHp}, old = std::exchange(seen_, now);
  if (now == old) return;
  // EnableUI stands above the switches for buttons and numbers. When it changes, these have to be
  // worked out again even if they haven't changed themselves.
  const bool isUINew = now.ui != old.ui;
  if (isUINew) {
    Enable(PanelOf<MonsterHpBarScreen>(), now.ui);
    Show(object->Find("head"), now.ui);
    // Hidden by its size, which leaves its active flag alone.
    object->Find("levelTip")->localScale = now.ui ? Vector3::one : Vector3::zero;
    // The panel's ShowState reads EnableUI through AreButtonsHeld, so it has to be asked again
    // whenever that changes.
    if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->ShowState();
    btnTreasureHelp->localPosition = {now.ui ? 0.0f : 10000.0f, 0, 0};  // out of sight
  }
  // A change of the buttons' switch while the whole display is hidden does nothing yet. Say
  // EnableButton goes off during that time: once EnableUI is back, isUINew leads here again, show
  // is true && false, and the buttons stay hidden.
  if (isUINew || (now.ui && now.button != old.button)) {
    const bool show = now.ui && now.button;
    Show(object->Find("NormalStateRoot/quitItem/GameObject"), show);
    Show(object->Find("NormalStateRoot/hudHitPointWidget/hudHitPoints"), show);
    Show(LockPoint, show);
  }
  if (isUINew || (now.ui && now.num != old.num)) Enable(PanelOf<HudTextScreen>(), now.ui && now.num);
  // The health switch doesn't depend on EnableUI and concerns the bars of bosses alone.
  if (now.hp == old.hp) return;
  for (auto& bar : MonsterHpBarManager::Instance()->MonsterHpBarList())
    if (bar && bar->IsBoss) bar->EnableHpbar(now.hp);
}

// ---- A hit shakes the health bar

void FightUICommonControl::HpSlideShake() {
  // The place of rest is taken once, at the first hit, while nothing has moved the bar yet. A hit
  // during a shake puts the bar back there first, so the shifts of several hits don't add up.
  if (!restPosition_) restPosition_ = hpSlider->localPosition;
  hpSlider->localPosition = *restPosition_;
  shakeTime_ = 0.1f;
  // Starts above the 0.01 s that a step waits for, so the first frame already moves the bar.
  stepTime_ = 0.03f;
  hpBarShineBg->style = TweenStyle::Once;
  // Rewound before it is switched on, so that a second hit plays the shine from its start again.
  hpBarShineBg->ResetToBeginning();
  hpBarShineBg->SetEnabled(true);
}

void FightUICommonControl::DoHpSlideShake() {
  // Zero until the first hit, so nothing below can read restPosition_ before HpSlideShake has set
  // it.
  if (shakeTime_ <= 0) return;
  shakeTime_ -= Time::deltaTime;
  if (shakeTime_ <= 0) {
    // The steps are random and don't cancel out, so the end has to put the bar back itself.
    hpSlider->localPosition = *restPosition_;
    return;
  }
  stepTime_ += Time::deltaTime;
  // At most one step in a bit over 0.01 s, however fast the frames are. Frames of 0.004 s add up
  // to 0.004, 0.008 and 0.012, so each third one moves the bar; with frames of 0.02 s each of them
  // does.
  if (stepTime_ <= 0.01f) return;
  stepTime_ = 0;
  constexpr float kWay = 3.75f;
  // Each step starts from where the last one ended and goes up to 3.75 along either axis.
  hpSlider->localPosition = hpSlider->localPosition + Vector3(Random::Range(-kWay, kWay), Random::Range(-kWay, kWay));
}

// ---- Portals and the boss

Handle<SceneObject> FightUICommonControl::effectSuoding() {
  // Loads at the first call and gives null until the asset is there, so callers have to cope with
  // null. A call before that asks for the load again.
  if (!portalMark_)
    fight::LoadTemplate("arts/effect/3d_prefeb/$common/JieSuan_ShiQu_XuanZHong_eff.prefab", this,
                        [this](Handle<SceneObject> asset) { portalMark_ = asset; });
  return portalMark_;
}

void FightUICommonControl::OnBackBossBattle() {
  Click();
  auto store = Store();
  auto refuse = [](const char* text) { Tip(text); };
  // The checks come before anything is changed or sent, and the first that fails gives the only
  // tip.
  if (store->IsBagFull()) return refuse("EcItemBagFull");
  if (store->IsSoulCoreCostFull()) return refuse("UITips_SoulcoreCostFull");
  auto scene = BattleSceneManager::Instance();
  scene->SetTreasureNum(3);
  // Kept outside the scene because InitTreasure of the next combat panel reads it. It has to be
  // stored before the message that enters the level goes out.
  AppGlobal::LastTreasureNum = scene->TreasureNum();
  CClientSendMessage::SendInstanceEnter();
}

void FightUICommonControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  // A number goes with a list and has to fit the indexes used elsewhere: the first of these two
  // roots is the one that IsThere takes for the parent of the buttons, and ShowState picks among
  // them by the panel's state.
  f("tAllStateRoot", tAllStateRoot, 2);
  f("Female", Female)("goAttackLink_Female", goAttackLink_Female)("tGAG", tGAG)("btnSkillLink", btnSkillLink);
  // The panel takes attacks 0 and 1 and skills 0 to 3 by index in BindAttacks, so neither the
  // counts nor the order can change alone.
  f("FemaleAttackBtn", FemaleAttackBtn, 2)("FemaleskillBtn", FemaleskillBtn, 4);
  f("FemaleskillBtnMask", FemaleskillBtnMask, 4)("spFemaleSkillBg", spFemaleSkillBg, 3);
  f("FemaleskillCD", FemaleskillCD, 4)("killBtns", killBtns, 2)("lockSkillBtn", lockSkillBtn, 6);
  f("btnChangeJobs", btnChangeJobs, 3)("Femaleskill3Btn", Femaleskill3Btn);
  f("ComboSkillCDMask", ComboSkillCDMask, Optional)("entryCdIcon", entryCdIcon)("BreakentryCdIcon", BreakentryCdIcon);
  f("SwitchentryCdIcon", SwitchentryCdIcon)("ComboSkillNum", ComboSkillNum, Optional);
  f("hitTitle", hitTitle)("hitValue", hitValue)("hitBG", hitBG)("hitline", hitline);
  f("lbName", lbName)("lbLevel", lbLevel)("lbNameSimpleBar", lbNameSimpleBar)("spHeadIcon", spHeadIcon);
  f("spHpStrands", spHpStrands, 1)("simpleHpBar", simpleHpBar, 1)("spHpStrandsRed", spHpStrandsRed);
  f("spHpStrandsLight", spHpStrandsLight)("hpBarShineBgSp", hpBarShineBgSp)("tHpFlashing", tHpFlashing);
  f("tMpFlashing", tMpFlashing)("tweenHpBar", tweenHpBar)("hpBarShineBg", hpBarShineBg)("hpSlider", hpSlider);
  f("ExplicitBar", ExplicitBar)("SimpleBar", SimpleBar)("LbBuff", LbBuff)("buffGrid", buffGrid);
  f("buffItemTemp", buffItemTemp);
  f("btnHPMax", btnHPMax)("HPMaxMask", HPMaxMask)("HPMaxMask2", HPMaxMask2)("HPMaxCount", HPMaxCount);
  f("HPMaxZero", HPMaxZero)("HPMaxFullEff", HPMaxFullEff)("HPMaxOnFullEff", HPMaxOnFullEff);
  f("HPMaxNoteEff", HPMaxNoteEff);
  f("roleEnduranceView", roleEnduranceView)("roleEnduranceOtherView", roleEnduranceOtherView);
  f("roleEnergyView", roleEnergyView)("unEnoughEnd", unEnoughEnd)("ResistRoot", ResistRoot);
  f("SwitchBtn", SwitchBtn)("SwitchCD_Point", SwitchCD_Point)("SwitchBSRoot", SwitchBSRoot);
  f("SwitchNormalRoot", SwitchNormalRoot)("DoFinalBtn", DoFinalBtn)("Skill1_CDPoint", Skill1_CDPoint);
  f("effectBaoozhao_Fire", effectBaoozhao_Fire)("SwitchCD", SwitchCD)("NormalSprite", NormalSprite);
  f("NormalSlider", NormalSlider)("NormalSpriteL", NormalSpriteL)("BsSprite", BsSprite);
  f("DoFinalBtnSprite", DoFinalBtnSprite)("SwitchCDLbl", SwitchCDLbl, Optional);
  f("btnGhost", btnGhost)("spGhostSkillMask", spGhostSkillMask)("lbGhostSkillCD", lbGhostSkillCD);
  f("goGhostBgRoot", goGhostBgRoot);
  f("QTEBtn", QTEBtn)("PickCollition", PickCollition)("jiaohu", jiaohu)("zhanSoul", zhanSoul);
  f("tTOBDoorBtn", tTOBDoorBtn)("chaosDrawNpcCtrl", chaosDrawNpcCtrl);
  // The three pictures are picked by index in SetCameraSetTodo: 0 while the view is free, 1 while
  // it is locked, 2 when it can only be reset.
  f("ChangeCamera", ChangeCamera)("ChangeCameraSprite", ChangeCameraSprite, 3)("LockPoint", LockPoint);
  f("ChangeCameraPanel", ChangeCameraPanel);
  f("btnExit", btnExit)("btnGiveUp", btnGiveUp)("btnFastPass", btnFastPass)("goExitPanelRoot", goExitPanelRoot);
  f("goExitPanel", goExitPanel)("goKeyBoardPanel", goKeyBoardPanel)("goHelpPanel", goHelpPanel);
  f("btnBackExitPantl", btnBackExitPantl)("BackMainCity", BackMainCity)("btnBackWorld", btnBackWorld);
  f("btnAgain", btnAgain)("btnToPause", btnToPause)("btnHelpPanel", btnHelpPanel);
  f("btnFightKeyBoard", btnFightKeyBoard)("btnToDfault", btnToDfault)("btnSave", btnSave)("btnExitKey", btnExitKey);
  f("lbBtnAgain", lbBtnAgain)("lbBtnResume", lbBtnResume)("lbBtndefault", lbBtndefault)("lbBtnsave", lbBtnsave);
  f("lbBtnexit", lbBtnexit)("tglGraphicHigh", tglGraphicHigh)("tglGraphicMiddle", tglGraphicMiddle);
  f("tglGraphicLow", tglGraphicLow)("btn_LowQuality", btn_LowQuality)("btn_MediumQuality", btn_MediumQuality);
  f("btn_HightQuality", btn_HightQuality)("btn_UltraQuality", btn_UltraQuality)("btn_EffectFade", btn_EffectFade);
  f("spEffectFade", spEffectFade)("btn_EffectDistortion", btn_EffectDistortion);
  f("spEffectDistortion", spEffectDistortion)("lbEffectFade", lbEffectFade)("slider_EffectFade", slider_EffectFade);
  f("slider_bg", slider_bg);
  f("btnFightAuto", btnFightAuto)("btnFightSemiAuto", btnFightSemiAuto)("btnFightManual", btnFightManual);
  f("goRebornTip", goRebornTip)("btnReBorn", btnReBorn)("btnReBornQuit", btnReBornQuit)("goDeathTips", goDeathTips);
  f("lbInstanceRankPlayerDeadTips", lbInstanceRankPlayerDeadTips)("sp2dDeathTip", sp2dDeathTip);
  f("sp2dBgBlood", sp2dBgBlood)("tBloodHint", tBloodHint, 5);
  f("warning", warning)("warningBG", warningBG)("spWarningName", spWarningName)("spWarningAbility", spWarningAbility);
  f("battleLevelTipIcon", battleLevelTipIcon)("timeSlider", timeSlider)("lbBattleLevelTip", lbBattleLevelTip);
  f("lbTimeInfo", lbTimeInfo)("lbTimeCounter", lbTimeCounter)("lbInvadeTime", lbInvadeTime);
  f("BLTipDownPos", BLTipDownPos)("BLTipUpPos", BLTipUpPos)("goBLvEffRoot", goBLvEffRoot);
  f("mSceneIntroTexRoot", mSceneIntroTexRoot)("goGreedTipInfo", goGreedTipInfo)("goTimeCounter", goTimeCounter);
  f("invadeTip", invadeTip)("invadeTime", invadeTime);
  f("treasureObj", treasureObj)("treasureBg", treasureBg)("treasureBgComplect", treasureBgComplect);
  f("btnTreasureHelp", btnTreasureHelp)("LBtreasure", LBtreasure)("treasureNum", treasureNum);
  f("lbInstanceTreasureCount", lbInstanceTreasureCount)("treasureSlider", treasureSlider)("luckyDraw", luckyDraw);
  f("lbInstanceHandbookCollectCount", lbInstanceHandbookCollectCount)("lbPing", lbPing, Optional);
  f("lbDownLoadPercent", lbDownLoadPercent)("goHandbookCollectEffect", goHandbookCollectEffect)("btnNpcFun", btnNpcFun);
  f("btnCollect", btnCollect)("trialRoomPanel", trialRoomPanel, Optional)("btnYoke", btnYoke)("helpBtn", helpBtn);
  f("btnLBDownLoad", btnLBDownLoad)("handbookCollectTweener", handbookCollectTweener);
  f("handbookProgress", handbookProgress)("spDownLoadIcon", spDownLoadIcon)("inviteMember", inviteMember);
  f("teamInfoPanel", teamInfoPanel)("fourAttributeScreenEffect", fourAttributeScreenEffect, Optional);
  f("KeyBoard", KeyBoard, 9)("headUIWidget", headUIWidget)("LbNameWidget", LbNameWidget);
  f("hpBarUIWidget", hpBarUIWidget)("hpBarForegroundUIWidget", hpBarForegroundUIWidget);
  f("hpBarForegroundRedUIWidget", hpBarForegroundRedUIWidget)("hpBarShineBgUIWidget", hpBarShineBgUIWidget);
  f("EnduranceViewWidget", EnduranceViewWidget)("EnduranceViewPicBarUIWidget", EnduranceViewPicBarUIWidget);
  f("EnergyViewWidget", EnergyViewWidget)("ChangeStyleButtonWidget", ChangeStyleButtonWidget);
  f("SimpleBarWidget", SimpleBarWidget)("btnTipU", btnTipU)("SimpleBarName", SimpleBarName);
  f("SimpleBarBtnTipU", SimpleBarBtnTipU)("SwitchRotateSp", SwitchRotateSp, 1)("SwitchBtnTipTab", SwitchBtnTipTab, 1);
  f("MouseBG", MouseBG)("rollSkill", rollSkill)("rollSkillForPC", rollSkillForPC)("SwitchRoot", SwitchRoot);
  f("SwitchRootForPC", SwitchRootForPC)("PoZhaoSkill", PoZhaoSkill)("PoZhaoForPC", PoZhaoForPC)("qinji", qinji);
  f("qinjiForPC", qinjiForPC)("zhongji", zhongji)("zhongjiForPC", zhongjiForPC)("changeCamera", changeCamera);
  f("changeCameraForPC", changeCameraForPC)("yokeSkill", yokeSkill)("yokeForPC", yokeForPC);
  f("doFinalSkill", doFinalSkill)("doFinalForPC", doFinalForPC);
  // A number rather than a widget; its member starts out at 400.
  f("EffectFadeSensitiveness", EffectFadeSensitiveness, Optional);
}
