// Stories, dialogues, pictures and sounds of a level.
#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/ShakeManager.h"
#include "battle/StateEventType.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Heroes.h"
#include "battle/scene/SceneEventHandler.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "features/settings/GameSystemSetting.h"
#include "fx/AnimCtrl.h"
#include "fx/EffectManager.h"
#include "fx/avatar/AvatarAnimControl.h"
#include "lang/Statics.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "player/ActorCtrl.h"
#include "player/BSFemaleController.h"
#include "player/MotionState.h"
#include "player/auto/PlayerAIeditor.h"
#include "story/MoviePlayScreen.h"
#include "story/PlotManager.h"
#include "story/SensibilityEventManager.h"
#include "story/movie/MFE_SetCameraEffect.h"
#include "ui/BlankWhitePanel.h"
#include "ui/GameUIRoots.h"
#include "ui/Holds.h"
#include "ui/SmallWords.h"
#include "ui/dialogs/CommonDialog.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

using Bus = MessageDispatcher<MsgConst>;

// Declared without its header because it only serves as the key for looking up the screen's name.
class SacrificeSaviorScreen;

namespace {

// Sent first by movies and dialogues alike, before they stop the hero.
void EndHeroCamera() { XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::HeroAnimEnd, {}); }

// Acts as if the stick were let go, so that he does not run on while the player has no control.
void StopHero() { AppGlobal::m_MainPlayer->SendEvent(StateEventType::FSM_EVENT_JOYSTICKEND); }

// One function for both directions, so that Hug can hold it through a single flag.
void HugHero(bool hugs) {
  HideFight(hugs);
  LeadHero(hugs);
}

// In his own form, with his own weapon, as soon as he stands still.
void BeHimself() {
  auto hero = AppGlobal::m_MainPlayer;
  Bus::SendMessage(MsgConst::Msg_EndBSImmediately, 0, hero);
  // The controller may be missing, and a hero who already carries his normal weapon is spared the
  // change.
  if (hero->BSFController && hero->BSFController->CurWeaponState != WeaponState::NORMAL)
    hero->ForceChangeMotionState(MotionState::SwitchWeapon, {WeaponState::NORMAL});
}

void PauseScreenEffects(bool pause) {
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->pauseScreenEff(pause);
}

void SetFadeMusic(const std::vector<std::string>& args) {
  // Written on every fade that takes arguments, so that a number from an earlier fade does not
  // linger: no argument sets 0.
  BlankWhitePanel::toMusic = args.empty() ? 0 : Ex::ParseInt(args[0]);
}

}  // namespace

// ---- A screen that is still to open is hidden as soon as it has

Routine SceneEventHandler::HideWhenOpen(std::string screen, MsgConst event) {
  // The name is taken by value because the routine outlives the call that started it. If the
  // screen is open already, the wait ends at its first check.
  AWAIT(Until([screen] { return static_cast<bool>(GameUIRoots::GetUI(screen)); }));
  Bus::SendMessage(event, 0);
}

void SceneEventHandler::HideScreens(bool withSacrifice) {
  // Earlier waits are dropped first, so that there is at most one for each screen and ShowScreens
  // can reach it.
  ShowScreens();
  hidesFightUI = StartRoutine(
      HideWhenOpen(std::string(ScreenRow::Of<FightUICommonPanel>().name), MsgConst::Msg_StartInterac_HideUI));
  if (withSacrifice)
    hidesSacrifice = StartRoutine(HideWhenOpen(std::string(ScreenRow::Of<SacrificeSaviorScreen>().name),
                                               MsgConst::Msg_StartInterac_Hidesacrifice));
}

// This brings no screen back by itself; it only calls off hides that are still waiting. The
// messages sent when a dialogue or a story ends do the showing.
void SceneEventHandler::ShowScreens() {
  StopRoutine(hidesFightUI);
  StopRoutine(hidesSacrifice);
}

// ---- Stories

void SceneEventHandler::StartMovie(bool _changeIdle) {
  EndHeroCamera();
  if (_changeIdle) BeHimself();
  PauseScreenEffects(true);
  if (_changeIdle) Heroes::StandStill(false);
  PlayerAIeditor::isInMovieStory = true;
  // The flag belongs to the class and would outlive a level that is left in the middle of a movie.
  AtReset([] { PlayerAIeditor::isInMovieStory = false; });
  movie_ = true;
  StartStory();
}

void SceneEventHandler::FinishMovie() {
  PlayerAIeditor::isInMovieStory = false;
  movie_ = false;
  // With 0 seconds, story_ and film_ still end inside a routine, while movie_ is already false
  // here.
  FinishStory(0);
  Heroes::StandStill(false);
  // A fallen hero may have been moved by the movie, so his death is played again to put him back
  // on the ground.
  if (auto hero = AppGlobal::m_MainPlayer; Heroes::IsFallen(hero))
    hero->m_ActorCtrl->m_AnimCtrl->Play("die");  // he has acted
  PauseScreenEffects(false);
}

void SceneEventHandler::StartStory() {
  // Otherwise the late end of the earlier story would clear the flags and bring back the fight
  // screen in the middle of this one.
  StopRoutine(endsStory);  // of the one before
  story_ = film_ = true;
  StopHero();
  HideScreens(false);
}

void SceneEventHandler::FinishStory(float duration) {
  // A hide that still waits could otherwise strike after the normal screen has returned. Stopping
  // the older end as well makes the newest duration count.
  StopRoutine(hidesFightUI);
  StopRoutine(endsStory);
  endsStory = StartRoutine(_FinishStory(duration));
}

Routine SceneEventHandler::_FinishStory(float duration) {
  AWAIT(Seconds(duration));
  // The story counts as running for the whole delay: after FinishStory(2) the flags fall and the
  // screen returns 2 seconds later.
  story_ = film_ = false;
  Bus::SendMessage(MsgConst::Msg_StartInterac_NormalUI, 0);
}

// ---- Dialogues

void SceneEventHandler::StartPlotDialog(int32 id) {
  if (BattleSceneManager::Instance()->IsOver()) return;  // its delayed lines are no longer true

  PlotManager::ClearCommonPlot();  // a line that still stands there gives way to what is said now
  // The callback for the end is passed first and the one for the start second; the guide below
  // keeps the same order.
  PlotManager::TriggerPlot(id, On<&SceneEventHandler::EndActionCallBack>(this),
                           On<&SceneEventHandler::StartActionCallBack>(this));
}

void SceneEventHandler::StartFightGuideDialog(int32 id) {
  auto row = DataManager::Instance()->GetFightGuideById(id);
  if (!row) return Console::Error("no such guide for fights: " + std::to_string(id));
  GameUIRoots::Instance->CommonDialog->ShowDialogHintPublic(row, On<&SceneEventHandler::EndActionCallBack>(this),
                                                            On<&SceneEventHandler::StartActionCallBack>(this));
}

// Runs when the dialogue really starts, not when it is asked for, so one that does not begin
// leaves the screens and the hero alone.
void SceneEventHandler::StartActionCallBack() {
  EndHeroCamera();
  Heroes::StandStill(false);
  dialogue_ = true;
  StopHero();
  // Unlike a story, a dialogue also hides the sacrifice screen, which is why its end sends a
  // message of its own for that.
  HideScreens(true);
}

void SceneEventHandler::EndActionCallBack() {
  AppGlobal::ResetTimerScale();
  // Waiting hides must go before the messages below, or one of them could hide a screen just shown
  // again.
  ShowScreens();
  dialogue_ = false;
  Bus::SendMessage(MsgConst::Msg_StartInterac_Showsacrifice, 0);
  Bus::SendMessage(MsgConst::Msg_StartInterac_NormalUI, 0);
  // Told last, so that a trigger waiting for the end finds dialogue_ false and the screens back.
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_End_PlotDialog, {});
}

// A sign of the role, and then what it may be, each followed by a dialogue. "a,b" stands for a sign with both in it:
// when one is missing, none of the rest is meant.
void SceneEventHandler::BranchPlotDialog(const Words& args) {
  if (args.size() < 3) return Console::Error("a branch needs a sign and a dialogue");
  const std::string sign = SensibilityEventManager::Instance()->GetEventSign(args[0]);
  // Arguments go in pairs from the second on; a sign left over without a dialogue is ignored. With
  // the sign "3,5", the pair "3" and 101 is passed over because a single sign must match the
  // whole, while "3,5" and 102 starts 102.
  for (size_t i = 1; i + 1 < args.size(); i += 2) {
    const int32 dialogue = Ex::ParseInt(args[i + 1]);
    if (args[i] == sign) return StartPlotDialog(dialogue);
    if (args[i].find(',') == std::string::npos) continue;
    // The order of the parts does not matter: "5,3" also fits the sign "3,5", since each part is
    // looked for by itself.
    for (auto& part : Split(args[i], ','))
      if (sign.find(part) == std::string::npos) return;
    StartPlotDialog(dialogue);
  }
}

void SceneEventHandler::ChangeSensibilityEvent(int32 id) {
  SensibilityEventManager::Instance()->SensibilityChange(id, "", true);
}

// A movie without a second argument gets 0 for it; an empty name plays nothing.
void SceneEventHandler::PlayMovie(const Words& args) {
  if (!args.empty() && !args[0].empty())
    MoviePlayScreen::PlayMoive(args[0], args.size() > 1 ? Ex::ParseFloat(args[1]) : 0, nullptr);
}

// ---- Pictures

void SceneEventHandler::FadeIn(const Words& args) {
  // The music has to be set before the fade is started.
  SetFadeMusic(args);
  BlankWhitePanel::FadeIn(nullptr);
}
void SceneEventHandler::FadeOut(const Words&) { BlankWhitePanel::FadeOut(nullptr); }
void SceneEventHandler::FadeInFadeOut(const Words& args) {
  SetFadeMusic(args);
  BlankWhitePanel::FadeInThenFadeOut(nullptr);
}
// These fades leave the music number alone, so the one from the level's last fade still stands.
void SceneEventHandler::PlayCameraEffect(const MFE_SetCameraEffect& event) {
  switch (event.cameraEffect) {
    case CamerEffectType::FadeInFadeOut: return BlankWhitePanel::FadeInThenFadeOut(nullptr);
    case CamerEffectType::FadeIn: return BlankWhitePanel::FadeIn(nullptr);
    case CamerEffectType::FadeOut: return BlankWhitePanel::FadeOut(nullptr);
    case CamerEffectType::Shake: return ShakeManager::Shake(event.param, 0);
  }
}

void SceneEventHandler::SetShadowType(const Words& args) {
  if (args.size() != 2) return;
  auto world = AppGlobal::ActiveGameWrold;
  // The first argument is the type that must be in force, the second the one to change to: "2" and
  // "0" switch to 0 only from 2, and any other setting is kept.
  if (static_cast<int32>(world->ShadowTypePre()) == Ex::ParseInt(args[0]))
    world->SetShadowTypePre(static_cast<SHADOWTYPE>(Ex::ParseInt(args[1])));
}
void SceneEventHandler::ResetShadowType() { AppGlobal::GameSetting()->ResetQualityShadowSetting(); }

void SceneEventHandler::SetFollowLightEnable(const Words& args) {
  if (args.empty()) return;
  auto hero = AppGlobal::m_MainPlayer;
  const bool isOn = Ex::ParseInt(args[0]) != 0;
  hero->SetIsFollowLightEnable(isOn);
  // Exactly two arguments set the brightness; otherwise it becomes 2. Switching off leaves it as
  // it was.
  if (isOn) hero->SetFollowLightIntensity(args.size() == 2 ? Ex::ParseFloat(args[1]) : 2);
}

void SceneEventHandler::Set_Fov(const Words& value) {
  if (!value.empty()) BattleSceneManager::Instance()->SetCamereFOV(Ex::ParseFloat(value[0]), true);
}

// Returns at once; the camera follows from the routine two seconds later, so the entity has to
// last until then.
void SceneEventHandler::ChangeCameraAndHideUi(Handle<EntityBase> entity) { StartRoutine(ChangeCamera(entity)); }
Routine SceneEventHandler::ChangeCamera(Handle<EntityBase> entity) {
  AWAIT(Seconds(2));
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) {
    panel->ReturnToFree();
    Show(panel->control->tHpFlashing, false);
  }
  // Set even when there is no fight panel, since the camera turns to the entity in either case.
  watches_ = true;
  XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::AllCamera_ChangeTarget,
                               {entity->m_EntityGo->name, ""});
}

void SceneEventHandler::Set_Hero_Visible(const Words& args) {
  if (args.size() != 1) return;
  const bool isVisible = Ex::ParseInt(args[0]) == 1;
  auto hero = AppGlobal::m_MainPlayer;
  // The level keeps a hero object besides the one of the player's entity, and both have to agree.
  // Any number but 1 hides them.
  if (auto object = XoqComplexLevelConfig::Instance()->hero()) object->SetActive(isVisible);
  hero->m_EntityGo->SetActive(isVisible);
  // He may have been hidden in the middle of a movement, so he comes back standing.
  if (isVisible) hero->ForceChangeMotionState(MotionState::IDLE);
}

// ---- Sounds, texts and assets

void SceneEventHandler::PlaySound(const std::string& sName) { SoundManager::PlaySound(sName); }
void SceneEventHandler::PlaySoundSnapshot(const std::string& sName) { SoundManager::PlaySnapshot(sName); }
// Each argument is "name,value"; one without a comma is skipped and the rest still count.
// Fractions are for SetSoundParam, as the value is read here as a whole number.
void SceneEventHandler::SetBGMParam(const Words& args) {
  for (auto& arg : args)
    if (const auto parts = Split(arg, ','); parts.size() > 1)
      SoundManager::SetLastBGMParamValue(parts[0], Ex::ParseInt(parts[1]));
}
void SceneEventHandler::SetSoundParam(const Words& args) {
  for (auto& arg : args)
    if (const auto parts = Split(arg, ','); parts.size() > 1)
      SoundManager::SetSoundParam(parts[0], Ex::ParseFloat(parts[1]));
}

std::string SceneEventHandler::GetLanguage(const std::string& key) { return GetUIText(key); }

void SceneEventHandler::LoadResource(int32 resourceType, const std::string& path, Action<Handle<Object>> callback) {
  // For an actor the path is a key to look up in the tables; otherwise it is used as it stands.
  enum Kind : int32 { Plain = -1, Effect = 1, Actor = 2 };
  if (resourceType == Effect)
    return EffectManager::Instance()->LoadEffect(path, [callback](Handle<SceneObject> asset) { callback(asset); });
  // With any other type the callback is not called, so a caller must not wait for it.
  if (resourceType != Plain && resourceType != Actor) return;
  ResourceManager::Instance()->LoadResource(
      resourceType == Actor ? DataManager::Instance()->GetActorPath(path) : path,
      [callback](Shared<ResLoadParams>, Handle<Object> asset) { callback(asset); });
}

// ---- Somebody hugs the hero, and heals it: a path, "animation,animation afterwards", the hero's, where the hero
// stands

void SceneEventHandler::PlayHug(const Words& args) {
  if (args.size() < 4) return;
  auto hero = AppGlobal::m_MainPlayer;
  auto friendly = CommonUtil::Find(args[0]);
  auto place = friendly ? friendly->FindBelow(args[3]) : Handle<SceneObject>();
  // Both the friend and the place are found before anything is changed, so a wrong path leaves the
  // hero unhealed and where he was.
  if (!place) return;
  if (hero->CurrentMotionState != MotionState::IDLE) hero->ForceChangeMotionState(MotionState::IDLE);
  hero->roleInfo->RecoverHP(1.0f, hero);
  EffectManager::Instance()->PlayEffect(hero, "role01@add blood", {0, 0, 0.6f}, 4);
  SoundManager::PlayUISound(UISoundID::RecoverHP);
  // As a trigger the body no longer pushes back, so the hero can be put right up against it.
  if (auto body = friendly->Get<Collider>()) body->isTrigger = true;
  hero->m_EntityGo->SetPosition(place->Position());
  hero->m_EntityGo->SetRotation(place->Rotation());
  const auto endurance = hero->roleInfo->ThisEnduranceSys();
  const auto stance = endurance ? endurance->CurStatus() : 0;  // the first message changes it at once
  Bus::SendMessage(MsgConst::Msg_SwitchNormal, 0, 0);
  // Gives back the stance read before the first message; without an endurance system that is 0.
  Bus::SendMessage(MsgConst::Msg_SwitchNormal, 3, stance);
  const auto animations = Split(args[1], ',');
  if (auto animator = friendly->Get<Animator>())
    AvatarAnimControl::Instance()->PlayOneAnimation(animator, animations[0], true,
                                                    animations.size() > 1 ? animations[1] : "");
  hero->m_ActorCtrl->m_AnimCtrl->Play(Split(args[2], ',')[0]);
  StartRoutine(Hug());
}

Routine SceneEventHandler::Hug() {
  // Held for as long as the routine runs, so the fight screen and the control of the hero are
  // given back when it ends, after he has returned to "standby".
  const Held<HugHero> hug(true);
  AWAIT(Seconds(3.5f));
  AppGlobal::m_MainPlayer->m_ActorCtrl->m_AnimCtrl->Play("standby");
}
