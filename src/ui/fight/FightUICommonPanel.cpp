/*
 * Builds the combat panel up for a level, decides when its buttons may be seen, and takes it down
 * again. OnLoadSuccess runs a fixed list of steps that fill the widgets, bind buttons and
 * messages, start the routines and fit the panel to the kind of level. What is seen comes from two
 * things that ShowState joins: the panel's own state_ and a static count of those who hide the
 * buttons. OnClose undoes what the load has opened, pushed and placed in the scene, so a step
 * added to one often needs its counterpart in the other.
 */
#include "ui/fight/FightUICommonPanel.h"

#include "account/PlatformInteraction.h"
#include "app/GameAppStateManager.h"
#include "app/loading/LoadingPanel.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/scene/SacrificeSaviorScreen.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/ElementResistView.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnergyView.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "com/com_ghost_god.pb.h"
#include "content/ResourceManager.h"
#include "core/TimerBehaviour.h"
#include "cs/cs_instance.pb.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "data/data_role_init.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "engine/scene/Device.h"
#include "features/chapters/GreedBorderManager.h"
#include "features/chapters/results/LuckyDrawControl.h"
#include "features/city/MainCityScreen.h"
#include "features/forge/RoleJobManager.h"
#include "features/guide/GuideFightingPanel.h"
#include "features/guide/GuideMgr.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/TeamInfoPanel.h"
#include "features/session/MultiplayManager.h"
#include "features/session/modes/NetworkTeamBattleClient.h"
#include "features/settings/GameSystemSetting.h"
#include "net/NetDataMgr.h"
#include "ui/bars/HudTextManager.h"
#include "ui/bars/MonsterHpBarManager.h"
#include "ui/fight/Parts.h"

using namespace Proto::CS;
using namespace fight;

class PickDropItemPanel;
class PVPFightScreen;
class QTEScreenPanel;

namespace {

// Puts the static switches back, as they would otherwise outlive the panel. It then registers
// itself again, so that the next reset finds it too.
void ResetSwitches() {
  using Panel = FightUICommonPanel;
  Panel::EnableHPLock = Panel::EnableMpLock = Panel::EnableAIStop = Panel::EnableTestSkillLink = false;
  UnitMonsterInfo::Hurt9999 = false;
  Panel::QuickKeyBoard.clear();
  AtReset(ResetSwitches);
}
// Exists for its side effect: the comma expression registers the reset while the program's statics
// are set up, before any panel exists.
const bool isRegistered = (AtReset(ResetSwitches), true);

InstanceType LevelType() { return DataManager::Instance()->GetCurrentInstType(); }

void PlayNoClick() { SoundManager::PlayUISound(UISoundID::NoClick); }

}  // namespace

// ---- Load

// Binds a bar to a hero: the player's own or one of his team.
void FightUICommonPanel::BindEndurance(Handle<EnduranceView> view, Handle<EntityPlayerMain> player) {
  // Ties both ends: the view gets the unit to show and tells the player when a stagger is over,
  // and the player gets the view. RoleInfoUIInit uses it for the hero's bar and for that of his
  // single partner.
  view->Init(player->GetUnitInfo(), false, player->m_EntityGo,
             On<&EntityPlayerMain::OnStaggerExitHandler>(player.Get()));
  player->BindEnduranceView(view);
}

// A step that fails doesn't keep the others from a fight that needs them.
void FightUICommonPanel::OnLoadSuccess() {
  // Taken over before the steps run, because RoleInfoUIInit already binds players to these views.
  RoleEnduranceView = control->roleEnduranceView;
  RoleEnduranceOtherView = control->roleEnduranceOtherView;
  RoleEnergyView = control->roleEnergyView;
  using Panel = FightUICommonPanel;
  // The steps run in this order, and some build on earlier ones: InitForInstance and InitForDuel
  // hide treasure widgets that InitTreasure has filled, and PushAction comes last as OnClose takes
  // it back. Place a new step after those whose results it reads or overrides.
  static constexpr void (Panel::*kSteps[])() = {
      &Panel::BaseLoad,
      &Panel::RoleInfoUIInit,
      &Panel::OtherSystemInit,
      &Panel::EventListenInit,
      &Panel::InitStance,
      &Panel::InitTrialRoom,
      &Panel::StartUpdates,
      &Panel::adjustHitsCount,
      &Panel::StartLevel,
      &Panel::LoadLooks,
      &Panel::InitSkillLockState,
      &Panel::LoadElementBars,
      &Panel::CheckChangeJobBtnActivity,
      &Panel::HideUnused,
      &Panel::InitTreasure,
      &Panel::LoadDice,
      &Panel::InitForInstance,
      &Panel::CheckBattleLevelState,
      &Panel::InitForDuel,
      &Panel::InitSettings,
      &Panel::PushAction,
  };
  for (auto step : kSteps) Guard("load of the combat panel", [&] { (this->*step)(); });
}

// The widgets keep their height, and the display's whole width; on a high display the other way round.
void FightUICommonPanel::FitScreen() {
  auto widget = control->fitScreenWidget;
  auto root = control->object->GetAbove<UIRoot>();
  // Without the widget or a root above it the size stays as the layout has it.
  if (!widget || !root) return;
  const Rect safe = Display::SafeArea();
  const auto width = static_cast<float>(Display::width);
  if (root->fitHeight) {
    // The width follows from the height and the display's ratio. A widget 720 high on a display of
    // 2400 by 1080 gets a width of 720 * 2400 / 1080 = 1600.
    widget->SetWidth(ToInt(static_cast<float>(widget->Height()) * width / static_cast<float>(Display::height)));
  } else if (root->fitWidth) {
    // The order counts, since the height is worked out from the width just set. With a display
    // 1000 wide, a safe area of 900 by 1800 and a widget 1280 wide, the width becomes about 1152
    // and the height 1800 / 900 * 1152, about 2304.
    widget->SetWidth(ToInt(safe.width / width * static_cast<float>(widget->Width())));
    widget->SetHeight(ToInt(safe.height / safe.width * static_cast<float>(widget->Width())));
  }
}

void FightUICommonPanel::RoleInfoUIInit() {
  auto hero = Hero();
  UnitRoleInfo& role = Role();
  // Without a row for this hero and job both name labels keep what they show.
  if (auto row = DataManager::Instance()->GetRoleInitByRoleJob(role.property_id, role.JobSign)) {
    const std::string name = GetUIText(row->role_name());  // the hero's, not the player's: lists of members have that
    control->lbName->SetText(name);
    control->lbNameSimpleBar->SetText(name);
  }
  MainCityScreen::SetHeadIconNameByJob(control->spHeadIcon, role.property_id, role.JobSign);
  control->lbLevel->SetText("");
  if (Store()->IsSickleOnBody()) {
    control->Female->SetActive(true);
    LoadRoleSkillSickleIcon();
    ::Show(control->FemaleskillBtn[2], true);
  }
  SceneIntroInit();
  initAttackLongPress();
  CountPotions();
  SetHpMaxCanUse(hpMaxCount() > 0);
  BindEndurance(RoleEnduranceView, hero);
  control->SwitchBSRoot->SetActive(true);
  control->SwitchNormalRoot->SetActive(false);
  RoleEnergyView->Init(&role, On<&FightUICommonPanel::onEnergyEnough4BS>(this),
                       On<&FightUICommonPanel::onEnergyZero>(this), On<&FightUICommonPanel::onEnergyChange4Final>(this),
                       On<&FightUICommonPanel::onEnergyZero4Final>(this));
  // A hero alone has no other bar to bind, so this is the end for him.
  auto room = RelaySceneClient::Instance;
  if (!room || room->networkPlayerList.empty()) return;
  // The nest's client binds the bars of the whole team itself. Elsewhere there is one bar for one
  // partner, the first in the list, and only if his object already stands in the scene.
  if (LevelType() == IT_MultiplayerNest)
    room.As<NetworkTeamBattleClient>()->BindNetPlayerEnduranceView();
  else if (auto other = room->networkPlayerList[0]; other->m_EntityGo) {
    BindEndurance(RoleEnduranceOtherView, other);
    ::Show(RoleEnduranceOtherView, LevelType() != IT_Active);  // the trial's own display has him
  }
}

void FightUICommonPanel::OtherSystemInit() {
  auto data = DataManager::Instance();
  auto store = Store();
  const int32 level = store->InstEnterId(), difficulty = store->LevelDif();
  // The guide opens only outside debug mode, for a level, difficulty and job that have one, and
  // until the level has been passed. It listens to the fight itself only in level 1014 and not in
  // a boss battle.
  if (!data->CheckDebugModel() && data->CheckHaveFightGuide(level, difficulty, store->RoleJob()) &&
      !store->IsInstancePass(level, difficulty)) {
    auto guide = GameUIRoots::Open<GuideFightingPanel>().As<GuideFightingPanel>();
    if (guide && IsEntered(1014) && !AppGlobal::isEnterBossBattle(false)) guide->AddListenerFight();
  }
  if (GameUIRoots::Instance) GameUIRoots::Instance->uiCamera->allowMultiTouch = true;  // joystick and a button
  ShowAttackBtn(true);
  if (LevelType() == IT_LandOfLust) GreedBorderManager::Instance()->OpenManager();
  GameUIRoots::Open<QTEScreenPanel>();  // has to be there when a prompt comes
  HudTextManager::Instance()->Init();
  MonsterHpBarManager::Instance();
}

void FightUICommonPanel::InitStance() {
  // Comes before the icons, which are then set up for a hero back in his normal shape.
  if (Role().BInBSStatus()) SwitchNormal(1);  // he has won the floor before this one in his other shape
  InitSkillLinkIcon(0);
  InitExtraToughness(0);
}

void FightUICommonPanel::StartUpdates() {
  // Whoever hides the panel for a while ends its routines.
  auto gauges = std::make_shared<Handle<RoutineRun>>(StartRoutine(UpdateUI()));
  // The handle of the routine sits in a shared pointer because the callback both reads and
  // replaces it. In each frame an ended routine is started again, provided there is a hero for it
  // to read.
  control->UpdatePanel = Action<>(control, [this, gauges] {
    if (!*gauges && Hero()) *gauges = StartRoutine(UpdateUI());
    // This is the panel's own method; the control's Action of the same name is what calls it, from
    // the control's Update.
    UpdatePanel();
  });
  if (Store()->RoleBaseInfo->hpmax_open()) StartRoutine(adjustHpMax());
}

void FightUICommonPanel::StartLevel() {
  // The scene starts the level before the panel does. LevelStart also answers Msg_StartLevel, so
  // it has to bear being called more than once.
  BattleSceneManager::Instance()->OnLevelStart();
  LevelStart();
}

void FightUICommonPanel::LoadLooks() {
  BattleLogicManager::Instance()->LoadGhostMaterial("arts/character/$shadow/Materials/GhostMesh.mat");
  // Called only to begin the load of the portal's mark early; the result isn't needed yet.
  control->effectSuoding();
  ShowAttackBtn(true);
  GameUIRoots::Open<PickDropItemPanel>();
}

void FightUICommonPanel::LoadElementBars() {
  // One asset is loaded and copied four times. The bars are added in the order of the list: ice,
  // fire, poison, electric. The hero's values are fetched when the asset arrives, not when it is
  // asked for.
  LoadTemplate("Prefab/UI/$FightUICommon/$ElementBar/ElementBar.prefab", this, [this](Handle<SceneObject> bar) {
    auto loads = Role().erEntity();
    for (auto load : {loads->IceResist(), loads->FireResist(), loads->PoisonResist(), loads->ElectricResist()}) {
      AddChild(control->ResistRoot->object, bar)->Get<ElementResistView>()->Init(load.Get());
    }
  });
}

void FightUICommonPanel::HideUnused() {
  control->btnFastPass->SetActive(false);
  control->btnFightAuto->Parent()->SetActive(false);
  const auto spirit = Role().GetGhostGodSkill(Proto::Com::GGQ_PosOne);
  // Without a skill in the first place the icon is hidden and no picture is asked for.
  ShowGhostSkillIcon(static_cast<bool>(spirit));
  if (spirit) LoadIcon(spirit->id(), control->btnGhost, false);
  for (auto& mask : control->FemaleskillBtnMask) {  // from now on shown and hidden by their size
    // A mask that is already active is left with the size it has. The others become active at size
    // zero, so whether a mask is seen can no longer be told from its active flag.
    if (mask->object->ActiveSelf()) continue;
    mask->object->SetActive(true);
    mask->object->localScale = Vector3::zero;
  }
  AppGlobal::iAutoFightStage = 0;
  // Test switches are static, so each load clears these two again.
  EnableHPLock = UnitMonsterInfo::Hurt9999 = false;
}

void FightUICommonPanel::InitTreasure() {
  BindClick(control->PickCollition, On<&FightUICommonPanel::onClickChest>(this));
  BindClick(control->btnTreasureHelp, On<&FightUICommonPanel::OnClickBtnTreasureHelp>(this));
  // Runs once the boxes' effects are there, and only levels of the general type use it. The number
  // that OnBackBossBattle left behind is taken over if bossBattleLevel is set; at -1 the count
  // starts from 0.
  LoadEffectBoxNum(Action<>(this, [] {
    if (DataManager::Instance()->GetCurrentInstType() != IT_General) return;
    BattleSceneManager::Instance()->initTreasureNum(AppGlobal::bossBattleLevel == -1 ? 0 : AppGlobal::LastTreasureNum);
    // Used up, so the next level of this type doesn't start with the same treasures.
    AppGlobal::LastTreasureNum = 0;
  }));
  UpdateTreasureCount();
}

void FightUICommonPanel::LoadDice() {
  auto draw = control->luckyDraw;
  // A die or effect that is already there isn't loaded twice. The draw control is named as owner,
  // since both callbacks write into it and not into the panel.
  if (!draw->diceRotate)
    LoadTemplate("arts/scenes/common_scenes/prefab/$rin_dicepack/Rin_DicePack_D12.prefab", draw,
                 [draw](Handle<SceneObject> asset) {
                   // The die hangs under a parent of its own, and it is the parent that is
                   // switched off. OnClose destroys that parent, and the die goes with it.
                   draw->diceRotateParent = SceneObject::Create("diceParent");
                   draw->diceRotate = asset->Copy(draw->diceRotateParent);
                   draw->diceRotateParent->SetActive(false);
                 });
  if (!draw->diceEff)
    LoadTemplate("arts/effect/3d_prefeb/$common/Dice_Spin_eff.prefab", draw, [draw](Handle<SceneObject> asset) {
      draw->diceEff = asset->Copy();
      draw->diceEff->SetActive(false);
    });
}

// What belongs to the level that has been entered.
void FightUICommonPanel::InitForInstance() {
  auto store = Store();
  const bool isRanked = static_cast<bool>(BattleSceneManager::Instance()->instanceRank);
  if (AppGlobal::isEnterBossBattle(false)) {
    ::Show(control->lbInstanceTreasureCount, false);
    ::Show(control->LBtreasure, false);
    const int32 level = store->InstEnterId();
    // The plot opens only before level 1012 has been passed at difficulty 1. That holds for 1011
    // too: having passed 1011 alone doesn't stop it. Guides, duels and ranked levels go without
    // it.
    if (GuideMgr::BNotInGuide() && (level == 1011 || level == 1012) && !AppGlobal::isInPvp && !isRanked &&
        !store->IsInstancePass(1012, 1))
      StartRoutine(OpenPlot());
  }

  if (LevelType() == IT_MultiplayerNest || LevelType() == IT_Active) {  // where the hero's states stand, is the team
    control->ResistRoot->object->localPosition.x = -285;
    control->buffGrid->object->localPosition.x = -337;
  }
  if (LevelType() == IT_MultiplayerNest) {
    control->teamInfoPanel->object->SetActive(true);
    control->teamInfoPanel->Init(MultiBattleGameMode::TeamBattle);
  } else if (LevelType() == IT_Active && AppGlobal::isInPvp) {
    // In a duel of this type the panel moves, and both voice buttons are hidden. The key's caption
    // then takes the place of the microphone.
    control->teamInfoPanel->object->localPosition = {51, 27, 0};  // above the doors' names
    control->teamInfoPanel->object->SetActive(true);
    ::Show(control->teamInfoPanel->btnMicrophone, false);
    ::Show(control->teamInfoPanel->btnTeamSound, false);
    control->teamInfoPanel->Init(MultiBattleGameMode::BossRush);
    if (auto key = control->teamInfoPanel->object->Find("clickKey"))
      key->localPosition = control->teamInfoPanel->btnMicrophone->localPosition;
  }

  // Help belongs to ranked levels played without a duel; there CheckAutoHelp runs a little later
  // instead of during the load. In the other cases the button is hidden.
  if (!isRanked) {
    control->helpBtn->SetActive(false);
  } else {
    HideTreasureObj = true;
    control->treasureObj->SetActive(false);
    if (AppGlobal::isInPvp)
      control->helpBtn->SetActive(false);
    else
      After(2, "TimerBehavior", On<&FightUICommonPanel::CheckAutoHelp>(this));
  }

  // Asked once, at the load. If the download has ended by then, the button is neither bound nor
  // shown here.
  if (!PlatformInteraction::Instance()->IsVuvuruDownloadFinished()) {
    BindClick(control->btnLBDownLoad, On<&FightUICommonPanel::onClickLBDownLoad>(this));
    control->btnLBDownLoad->SetActive(true);
    isUpdateLBDownload = true;
  }
}

void FightUICommonPanel::InitForDuel() {
  // Follows InitForInstance, so in a duel the treasure stays hidden whatever that step has
  // decided.
  if (!GameAppStateManager::IsIn(GameAppState::BattlePVP)) return;
  GameUIRoots::Open<PVPFightScreen>();
  control->treasureObj->SetActive(false);
}

void FightUICommonPanel::InitSettings() {
  AppGlobal::GameSetting()->ApplyQualitySetting();
  ExecuteEffectFade();
  DoNotPopVersionActivityAfterMultiPlayerGames();
}

// ---- What it listens to

void FightUICommonPanel::EventListenInit() {
  // Buttons are bound before the messages below, whose handlers may show or hide them.
  BindButtons();
  BindAttacks();
  InitExitButton();
  ShowWays();
  GameAppStateManager::Instance()->AddFocusListener(On<&FightUICommonPanel::OnFocus>(this));
  // The listener hears of changes only, so the present state is handed over once by hand.
  OnFocus(GameAppStateManager::Instance()->hasFocus);

  // Potions are items of the bag, so both gaining and losing one calls for a new count.
  for (auto change : {MsgConst::Msg_BagAddItem, MsgConst::Msg_BagDelItem})
    Listen(change, On<&FightUICommonPanel::CountPotions>(this));
  Listen(MsgConst::Msg_SwitchNormal, On<&FightUICommonPanel::OnMsg_SwitchNormal>(this));
  Listen(MsgConst::Msg_EnterInteracArea, On<&FightUICommonPanel::OnMsg_EnterQTEArea>(this));
  // Some handlers serve two messages: the end of a prompt and leaving its place both lead to
  // OnMsg_EndQTE, and a death and a lost level both lead to PlayerDead. They have to bear being
  // called twice for one event.
  Listen(MsgConst::Msg_EndQTE, On<&FightUICommonPanel::OnMsg_EndQTE>(this));
  Listen(MsgConst::Msg_StartInterac_HideUI, On<&FightUICommonPanel::OnMsg_InQTEHideUI>(this));
  Listen(MsgConst::Msg_ExitInteracArea, On<&FightUICommonPanel::OnMsg_EndQTE>(this));
  Listen(MsgConst::Msg_StartInterac_NormalUI, On<&FightUICommonPanel::OnMsg_ShowNormalBattleUI>(this));
  Listen(MsgConst::Msg_ShowSceneIntro, On<&FightUICommonPanel::OnMsg_ShowSceneIntro>(this));
  Listen(MsgConst::Msg_Blood_Screen, On<&FightUICommonPanel::OnMsg_BloodScreen>(this));
  Listen(MsgConst::Msg_Riding_Up_Finish, On<&FightUICommonPanel::OnMsg_RidingUp>(this));
  Listen(MsgConst::Msg_Riding_Down_Finish, On<&FightUICommonPanel::OnMsg_RidingDown>(this));
  Listen(MsgConst::Msg_StartBS_UI, On<&FightUICommonPanel::OnMsg_StartBS_UI>(this));
  Listen(MsgConst::Msg_EndBS_UI, On<&FightUICommonPanel::OnMsg_EndBS_UI>(this));
  // The camera messages are answered in Cameras.cpp, where they set the names and the state that
  // the camera button works with.
  Listen(MsgConst::Msg_CameraChangeLock, On<&FightUICommonPanel::ChangeLockCamera>(this));
  Listen(MsgConst::Msg_CameraChangeFree, On<&FightUICommonPanel::ChangeFreeCamera>(this));
  Listen(MsgConst::Msg_StartLevel, On<&FightUICommonPanel::LevelStart>(this));
  Listen(MsgConst::Msg_EndLevel, On<&FightUICommonPanel::LevelEnd>(this));
  Listen(MsgConst::Msg_Player_Dead, On<&FightUICommonPanel::PlayerDead>(this));
  Listen(MsgConst::Msg_ChangeLockTarget, On<&FightUICommonPanel::ChangeLockTarget>(this));
  Listen(MsgConst::Msg_BattleStateChange, On<&FightUICommonPanel::ShowWays>(this));
  Listen(MsgConst::Msg_FinishBattle, On<&FightUICommonPanel::ShowInstanceRankMainPlayerDeadTips>(this));
  Listen(MsgConst::Msg_FinishBattle, On<&FightUICommonPanel::EndCallForHelp>(this));
  Listen(UIMsg::Room_RemoveRoomer, On<&FightUICommonPanel::ShowWays>(this));
  Listen(UIMsg::Room_RemoveRoomer, On<&FightUICommonPanel::ShowStyleButtons>(this));
  Listen(MsgConst::Msg_DefBossBattle, On<&FightUICommonPanel::OnMsg_DefBossBattleStart>(this));
  Listen(MsgConst::Msg_ChangeBattleUIStyle, On<&FightUICommonPanel::OnMsg_ChangeIconStyle>(this));
  Listen(MsgConst::Msg_LevelLost, On<&FightUICommonPanel::PlayerDead>(this));
  Listen(MsgConst::Msg_HandbookCollectMaterial, On<&FightUICommonPanel::OnMsg_HandbookCollectMaterial>(this));
}

void FightUICommonPanel::BindButtons() {
  using Panel = FightUICommonPanel;
  BindClick(control->btnFastPass, On<&Panel::onFastPass>(this));
  BindClick(control->btnExit, On<&Panel::onPressOpenExitUI>(this));
  BindClick(control->btnBackExitPantl, On<&Panel::onBackExitPantl>(this));
  BindClick(control->btnHelpPanel, On<&Panel::onHelpPanel>(this));
  BindClick(control->btnFightKeyBoard, On<&Panel::onFightKeyBoard>(this));
  BindClick(control->btnToDfault, On<&Panel::onBtnDefault>(this));
  BindClick(control->btnSave, On<&Panel::onBtnSave>(this));
  BindClick(control->btnExitKey, On<&Panel::onBtnKeyExit>(this));
  // The three buttons share a handler that takes no word of which was clicked.
  for (auto& button : {control->btnFightAuto, control->btnFightSemiAuto, control->btnFightManual})
    BindClick(button, On<&Panel::OnClickFightAuto>(this));
  BindClick(control->btnReBorn, On<&Panel::OnClickReborn>(this));
  BindClick(control->btnReBornQuit, On<&Panel::OnClickRebornQuit>(this));
  BindPress(control->SwitchBtn, On<&Panel::OnPressSwitch>(this));
  BindClick(control->DoFinalBtn, On<&Panel::doFinalSkill>(this));
  // Bound to press and release, as OnPressCamera waits for the release. ChangeCameraPanel on the
  // next line is a plain click and goes straight to the next target.
  BindPress(control->ChangeCamera, On<&Panel::OnPressCamera>(this));
  BindClick(control->ChangeCameraPanel, On<&Panel::ChangeTarget>(this));
  BindClick(control->BackMainCity, On<&Panel::OnClickLeave>(this));
  BindClick(control->btnBackWorld, On<&Panel::OnClickRest>(this));
  BindClick(control->btnAgain, On<&Panel::onFightAgain>(this));
  BindClick(control->btnToPause, On<&Panel::onToPause>(this));
  BindPress(control->btnGhost, On<&Panel::OnClickGhostSkill>(this));
  BindPress(control->btnHPMax, On<&Panel::OnClickHPAdd>(this));
  BindClick(control->btnSkillLink, On<&Panel::OnClickSkillLink>(this));
  for (auto& button : control->btnChangeJobs) BindClick(button, On<&Panel::OnClickChangeJob>(this));
  // Buttons that cool down answer a click with a sound.
  for (auto& mask : {control->SwitchCD, control->FemaleskillBtnMask[0]})
    if (auto button = mask->object->GetBelow<Button>(true))
      EventListener::Of(button->object)->onClick.Add(On<&PlayNoClick>());
}

void FightUICommonPanel::BindAttacks() {
  using Panel = FightUICommonPanel;
  auto &attacks = control->FemaleAttackBtn, &skills = control->FemaleskillBtn;
  // With a key map each button gets a handler of its own, and the keys are built as well. Without
  // one the attacks share one handler and the skills another, and QuickKeyBoard stays as it is.
  if (RoleJobManager::EnableKeyMap(Store()->RoleJobId())) {
    LoadRole3killIcon(0);
    BindPress(attacks[0], On<&Panel::onPressAttack>(this));
    BindPress(attacks[1], On<&Panel::onPressSkillLink>(this));
    BindPress(skills[0], On<&Panel::onPressComplexSkill>(this));
    for (auto& button : {skills[1], skills[3]}) BindPress(button, On<&Panel::onPressed>(this));
    // Whether the sickle is on the body is asked at each press and not when binding, because it
    // can change during the fight.
    BindPress(skills[2], {this, [this](Handle<SceneObject> go, bool pressed) {
                            Store()->IsSickleOnBody() ? onPressed(go, pressed) : onClickSwitchStatus(go, pressed);
                          }});
    BuildQuickKeyBoard();
  } else {
    for (auto& button : attacks) BindPress(button, On<&Panel::onPressComplexAttack>(this));
    for (auto& button : skills) BindPress(button, On<&Panel::onPressed>(this));
  }
  // The button for prompts is needed with either layout, so it is bound outside the branches.
  BindPress(control->QTEBtn, On<&Panel::onPressed>(this));
}

void FightUICommonPanel::InitLanguage() {
  ScreenBase::InitLanguage();
  control->lbBtnAgain->SetText(GetUIText("uiFightRetry"));
  control->lbBtnResume->SetText(GetUIText("uiFightContinue"));
  control->lbBtndefault->SetText(GetUIText("uiFightDefaultBtn"));
  control->lbBtnsave->SetText(GetUIText("uiFightSaveBtn"));
  control->lbBtnexit->SetText(GetUIText("uiCommonQuitBattle"));
  control->lbBattleLevelTip->SetText(GetUIText("UiFight_BattleLevelTip"));
  BindSettings();
}

// ---- Seen or not

static int32 buttonHolds = 0;
// Two things can take the buttons away: someone who holds them through HideFightButtons, and
// HideFight, which hides the whole display.
static bool AreButtonsHeld() { return buttonHolds > 0 || !FightUICommonControl::EnableUI; }

void HideFightButtons(bool hide) {
  // Holds are counted, so each true needs its false: after two holds and one release the buttons
  // are still away. The count is static and goes on without a panel; one that is opened later
  // reads it in its first ShowState.
  buttonHolds += hide ? 1 : -1;
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>(); panel && panel->control) panel->ShowState();
}

void FightUICommonPanel::ShowAttackBtn(bool show) { control->Female->SetActive(show); }

void FightUICommonPanel::ShowState() const {
  // Holds bear on the normal state alone. With one hold and a prompt on display, isHeld is false
  // and the prompt's root stays in sight. state_ itself isn't changed, so the last release brings
  // the right root back.
  const bool isHeld = state_ == eFightUIState::eNormalStateRoot && AreButtonsHeld();
  ShowOnly(control->tAllStateRoot, static_cast<int32>(isHeld ? eFightUIState::eNone : state_));
}

// What a foe who reels or a wall offers takes the place of the buttons, not of the moves: others may strike the hero.
// Nor does the final skill take them: they follow it.
bool fight::IsThere(const FightUICommonPanel& panel, Handle<SceneObject> button) {
  const auto buttons = panel.control->tAllStateRoot[0];
  const bool isFinal = Role().BInFinalStatus();
  const bool isOffered = panel.control->QTEBtn->ActiveInHierarchy();
  // In the ordinary case what is seen decides. The rest is for buttons below the normal root,
  // which may be switched off as a whole while their moves still count.
  if (!(isFinal || isOffered) || !button->IsChildOf(buttons)) return button->ActiveInHierarchy();
  // Climbs from the button to the root and asks each part for its own flag, leaving out the
  // root's, since that is the one switched off for a prompt. The test for a child above makes sure
  // that the climb meets the root.
  for (auto part = button; part != buttons; part = part->Parent())
    if (!part->ActiveSelf()) return false;
  // During the final skill only a hidden display stops the moves; held buttons don't. With an
  // offer both do.
  return isFinal ? FightUICommonControl::EnableUI : !AreButtonsHeld();
}

// A place that offers something takes the buttons away, not the menu; nor does it leave who climbs, or has fallen and
// watches.
bool FightUICommonPanel::IsMenuInReach() const {
  // That screen is allowed one hold. While it is open, 1 <= 1 lets the menu through and a second
  // hold doesn't; without it a single hold is enough to stop the menu, unless one of the
  // exceptions below applies.
  const int32 byChoice = GameUIRoots::Get<SacrificeSaviorScreen>() ? 1 : 0;  // that waits behind the menu
  return !LoadingPanel::IsLoading && control->object->ActiveInHierarchy() &&
         (state_ == eFightUIState::eQTEStateRoot || buttonHolds <= byChoice || Role().IsDie ||
          Hero()->CurrentMotionState == MotionState::CLIMB);
}

void FightUICommonPanel::SwitchState(eFightUIState state) {
  // Stored first, because ShowState reads it.
  state_ = state;
  ShowState();
  initFuncBtnLst();
  // An empty map means that this job has no keys, and writing to it would make it look as if it
  // had. In a filled one F is set to the prompt's button again after the list of buttons has been
  // renewed.
  if (!QuickKeyBoard.empty()) QuickKeyBoard['f'] = control->QTEBtn;
}

// ---- Connection lost

void FightUICommonPanel::OnConnectionStartRelogin() {
  ScreenBase::OnConnectionStartRelogin();
  // The tower is left out here, yet the flag is cleared after any relogin, which does no harm
  // where it wasn't set.
  if (LevelType() != IT_Tower) joystick_ = true;
}

void FightUICommonPanel::OnConnectionReloginOK() {
  ScreenBase::OnConnectionReloginOK();
  joystick_ = false;
}

// ---- The end

void FightUICommonPanel::OnClose() {
  // A panel that is already closed, or has no control, has nothing to undo; the lines below need
  // the control.
  if (IsClosed() || !control) return ScreenBase::OnClose();
  // Has to name the same method and object as AddFocusListener in EventListenInit, or the listener
  // isn't found.
  GameAppStateManager::Instance()->RemoveFocusListener(On<&FightUICommonPanel::OnFocus>(this));
  if (AppGlobal::iAutoFightStage == 2) OnClickFightAuto();
  if (isWaitJoin && !AppGlobal::isInPvp) GameNetPortal::Instance()->StopConnection(false);
  ShowPage(nullptr);  // each has pushed its keys
  // Takes back what PushAction, the last step of the load, has pushed. The pages came later, so
  // theirs go first.
  PopActionBtn();
  ScreenBase::OnClose();
  // Whoever else listens to these does it for a fight that is over.
  for (auto message : {MsgConst::Msg_SwitchNormal, MsgConst::Msg_EnterInteracArea, MsgConst::Msg_EndQTE,
                       MsgConst::Msg_StartInterac_HideUI, MsgConst::Msg_ExitInteracArea,
                       MsgConst::Msg_StartInterac_NormalUI, MsgConst::Msg_ShowSceneIntro})
    MessageDispatcher<MsgConst>::RemoveListener(message);
  if (effectSuoding) Destroy(effectSuoding);  // these three stand in the scene
  // Read after the base class has closed the screen, so control has to outlive that call. Either
  // part may be missing if its asset hadn't arrived.
  if (auto draw = control->luckyDraw)
    for (auto& part : {draw->diceRotateParent, draw->diceEff})
      if (part) Destroy(part);
  // The load opens the guide and the duel's screen only under conditions, but the closing here
  // doesn't ask which of them were opened.
  GameUIRoots::Close<GuideFightingPanel>();
  GameUIRoots::Close<QTEScreenPanel>();
  GameUIRoots::Close<PickDropItemPanel>();
  GameUIRoots::Close<PVPFightScreen>();
  // The hero may be gone before the panel is. If he is still there, his anger and combo go back to
  // zero and aren't carried into the next fight.
  if (Hero()) {
    Role().SetAnger(0);
    Role().SetComboNumber(0);
  }
  TimerBehaviour::Instance()->RemoveTimer("PlayHeartBeatTimer");
  // Counterpart of OtherSystemInit, which has brought up both managers, so the next panel sets
  // them up anew.
  HudTextManager::CloseManager();
  MonsterHpBarManager::CloseManager();
}

SCREEN(FightUICommonPanel);
