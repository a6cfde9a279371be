#include "ui/fight/FightUICommonControl.h"

#include "audio/SoundManager.h"
#include "battle/scene/ChaosDrawNpcControl.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnergyView.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Widgets.h"
#include "features/challenges/TTOBDoorBtnControl.h"
#include "features/chapters/LuckyDrawControl.h"
#include "features/guild/InviteMemberControl.h"
#include "features/rooms/TeamInfoPanel.h"
#include "ui/bars/BuffUiItem.h"
#include "ui/fight/FourAttributeScreenEffect.h"
#include "ui/fight/SoulUIControl.h"

void FightUICommonControl::HpSlideShake() { NOT_SHOWN; }
void FightUICommonControl::OnBackBossBattle() { NOT_SHOWN; }
Handle<SceneObject> FightUICommonControl::effectSuoding() { NOT_BUILT; }
void FightUICommonControl::Update() { UpdatePanel(); }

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
