#pragma once
#include <optional>

#include "engine/scene/Maths.h"
#include "ui/UIControlBase.h"

class AlphaTween;
class Animator;
class BuffUiItem;
class ChaosDrawNpcControl;
class EnduranceView;
class EnergyView;
class FourAttributeScreenEffect;
class Grid;
class InviteMemberControl;
class Label;
class LuckyDrawControl;
class Panel;
class PositionTween;
class SceneObject;
class Slider;
class SoulUIControl;
class Sprite;
class Sprite2D;
class TTOBDoorBtnControl;
class TeamInfoPanel;
class TextureWidget;
class Toggle;
class Widget;

// The widgets of the combat panel. It moves the health bar when the hero is hit, and hides what scenes don't want seen.
class FightUICommonControl final : public UIControlBase {
 public:
  // ---- State roots: the whole touch layout, and that of interactions
  std::vector<Handle<SceneObject>> tAllStateRoot;
  // ---- Attacks and skills. Attacks: light, heavy; skills: three of the weapon, dodge
  Handle<SceneObject> Female, goAttackLink_Female, tGAG, btnSkillLink;
  std::vector<Handle<Sprite>> FemaleAttackBtn, FemaleskillBtn, FemaleskillBtnMask, spFemaleSkillBg;
  std::vector<Handle<Label>> FemaleskillCD;
  std::vector<Handle<SceneObject>> killBtns, lockSkillBtn, btnChangeJobs;
  Handle<Sprite> Femaleskill3Btn, ComboSkillCDMask, entryCdIcon, BreakentryCdIcon, SwitchentryCdIcon;
  Handle<Label> ComboSkillNum;
  // ---- Combo counter
  Handle<SceneObject> hitTitle;
  Handle<Label> hitValue;
  Handle<Animator> hitBG;
  Handle<Sprite> hitline;
  // ---- Hero: health and magic points. The simple bar stands in for the explicit one
  Handle<Label> lbName, lbLevel, lbNameSimpleBar;
  Handle<Sprite> spHeadIcon, spHpStrandsRed, spHpStrandsLight, hpBarShineBgSp, tHpFlashing, tMpFlashing;
  std::vector<Handle<Sprite>> spHpStrands, simpleHpBar;
  Handle<AlphaTween> tweenHpBar, hpBarShineBg;
  Handle<SceneObject> hpSlider;
  Handle<Panel> ExplicitBar;
  Handle<SceneObject> SimpleBar;
  Handle<Grid> LbBuff, buffGrid;
  Handle<BuffUiItem> buffItemTemp;
  // ---- Potion that heals completely
  Handle<Sprite> btnHPMax, HPMaxMask;
  Handle<Sprite2D> HPMaxMask2;
  Handle<Label> HPMaxCount;
  Handle<SceneObject> HPMaxZero, HPMaxFullEff, HPMaxOnFullEff, HPMaxNoteEff;
  // ---- Gauges
  Handle<EnduranceView> roleEnduranceView, roleEnduranceOtherView;
  Handle<EnergyView> roleEnergyView;
  Handle<SceneObject> unEnoughEnd;
  Handle<Grid> ResistRoot;
  // ---- Transformation and final skill
  Handle<SceneObject> SwitchBtn, SwitchCD_Point, SwitchBSRoot, SwitchNormalRoot, DoFinalBtn, Skill1_CDPoint,
      effectBaoozhao_Fire;
  Handle<Sprite> SwitchCD, NormalSprite, NormalSlider, NormalSpriteL, BsSprite, DoFinalBtnSprite;
  Handle<Label> SwitchCDLbl;
  // ---- Skill of the ghost gods
  Handle<Sprite> btnGhost, spGhostSkillMask;
  Handle<Label> lbGhostSkillCD;
  Handle<SceneObject> goGhostBgRoot;
  // ---- Interactions
  Handle<SceneObject> QTEBtn, PickCollition, jiaohu;
  Handle<SoulUIControl> zhanSoul;
  Handle<TTOBDoorBtnControl> tTOBDoorBtn;
  Handle<ChaosDrawNpcControl> chaosDrawNpcCtrl;
  // ---- Camera
  Handle<SceneObject> ChangeCamera, LockPoint, ChangeCameraPanel;
  std::vector<Handle<SceneObject>> ChangeCameraSprite;
  // ---- Battle menu and its pages
  Handle<SceneObject> btnExit, btnGiveUp, btnFastPass, goExitPanelRoot, goExitPanel, goKeyBoardPanel, goHelpPanel,
      btnBackExitPantl, BackMainCity, btnBackWorld, btnAgain, btnToPause, btnHelpPanel, btnFightKeyBoard, btnToDfault,
      btnSave, btnExitKey;
  Handle<Label> lbBtnAgain, lbBtnResume, lbBtndefault, lbBtnsave, lbBtnexit;
  Handle<Toggle> tglGraphicHigh, tglGraphicMiddle, tglGraphicLow, btn_LowQuality, btn_MediumQuality, btn_HightQuality,
      btn_UltraQuality;
  Handle<SceneObject> btn_EffectFade, spEffectFade, btn_EffectDistortion, spEffectDistortion;
  Handle<Label> lbEffectFade;
  Handle<Slider> slider_EffectFade;
  Handle<Sprite> slider_bg;
  // ---- Auto fight
  Handle<SceneObject> btnFightAuto, btnFightSemiAuto, btnFightManual;
  // ---- Death
  Handle<SceneObject> goRebornTip, btnReBorn, btnReBornQuit, goDeathTips, lbInstanceRankPlayerDeadTips;
  Handle<Sprite2D> sp2dDeathTip, sp2dBgBlood;
  std::vector<Handle<Sprite>> tBloodHint;
  // ---- Warnings, tips and clocks
  Handle<SceneObject> warning;
  Handle<TextureWidget> warningBG;
  Handle<Sprite> spWarningName, spWarningAbility, battleLevelTipIcon, timeSlider;
  Handle<Label> lbBattleLevelTip, lbTimeInfo, lbTimeCounter, lbInvadeTime;
  Handle<SceneObject> BLTipDownPos, BLTipUpPos, goBLvEffRoot, mSceneIntroTexRoot, goGreedTipInfo, goTimeCounter,
      invadeTip, invadeTime;
  // ---- Treasure
  Handle<SceneObject> treasureObj, treasureBg, treasureBgComplect, btnTreasureHelp, LBtreasure;
  Handle<Label> treasureNum, lbInstanceTreasureCount;
  Handle<Sprite> treasureSlider;
  Handle<LuckyDrawControl> luckyDraw;
  // ---- Modes
  Handle<Label> lbInstanceHandbookCollectCount, lbPing, lbDownLoadPercent;
  Handle<SceneObject> goHandbookCollectEffect, btnNpcFun, btnCollect, trialRoomPanel, btnYoke, helpBtn, btnLBDownLoad;
  Handle<PositionTween> handbookCollectTweener;
  Handle<Sprite> handbookProgress, spDownLoadIcon;
  Handle<InviteMemberControl> inviteMember;
  Handle<TeamInfoPanel> teamInfoPanel;
  Handle<FourAttributeScreenEffect> fourAttributeScreenEffect;
  // ---- With keyboard and mouse: captions of keys, and where widgets then stand
  std::vector<Handle<SceneObject>> KeyBoard;
  Handle<Widget> headUIWidget, LbNameWidget, hpBarUIWidget, hpBarForegroundUIWidget, hpBarForegroundRedUIWidget,
      hpBarShineBgUIWidget, EnduranceViewWidget, EnduranceViewPicBarUIWidget, EnergyViewWidget, ChangeStyleButtonWidget,
      SimpleBarWidget;
  Handle<SceneObject> btnTipU, SimpleBarName, SimpleBarBtnTipU, MouseBG;
  std::vector<Handle<SceneObject>> SwitchRotateSp, SwitchBtnTipTab;
  Handle<SceneObject> rollSkill, rollSkillForPC, SwitchRoot, SwitchRootForPC, PoZhaoSkill, PoZhaoForPC, qinji,
      qinjiForPC, zhongji, zhongjiForPC, changeCamera, changeCameraForPC, yokeSkill, yokeForPC, doFinalSkill,
      doFinalForPC;

  float EffectFadeSensitiveness = 400;  // pixels of a drag over the whole slider

  // ---- Parts of the fight's display that may be seen, for all panels
  static inline bool EnableUI = true, EnableButton = true, EnableAttack = true, EnableNum = true, EnableHp = true;

  Action<> UpdatePanel;  // every frame
  float timeInvide = 5;  // s that the clock of an invader still runs
  void HpSlideShake();
  void OnBackBossBattle();
  Handle<SceneObject> effectSuoding();  // marks a portal; absent until it has loaded

  void Update() override;
  void Fields(FieldList& f) override;

 private:
  struct Switches {
    bool ui, button, num, hp;
    bool operator==(const Switches&) const = default;
  };
  void ApplySwitches();
  void DoHpSlideShake();

  Switches seen_{true, true, true, true};  // in the last frame
  std::optional<Vector3> restPosition_;    // of the health bar
  float shakeTime_ = 0, stepTime_ = 0;     // s
  Handle<SceneObject> portalMark_;
};
