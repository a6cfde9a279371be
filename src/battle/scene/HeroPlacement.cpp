// Where the hero stands, and what it can do in this part of the level.
#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Heroes.h"
#include "battle/scene/SceneEventHandler.h"
#include "battle/skill/SkillUseCtrl.h"
#include "core/ex/Parse.h"
#include "core/ex/SceneChores.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "engine/scene/Scenes.h"
#include "features/chapters/results/PickDropItemPanel.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/cameras/XoqFixedFollowCamera.h"
#include "player/ActorCtrl.h"
#include "player/auto/PlayerAIeditor.h"
#include "player/moves/ClimbingManager.h"
#include "player/moves/JumpingManager.h"
#include "player/moves/RidingManager.h"
#include "story/CameraDragCtrl.h"
#include "ui/GameUIRoots.h"

// Hero first, camera second, so that the camera is set up for the new place.
void SceneEventHandler::SetPlayerBornPos(Handle<SceneObject> pos) {
  auto hero = AppGlobal::m_MainPlayer;
  hero->SetPosition(pos->Position(), pos->Forward());
  if (hero->FollowCamera) hero->FollowCamera->initVirtualCamera();
}

// A guest of a trial and the allies come to the second place.
void SceneEventHandler::TransferHero(int32 refreshGroupID, int32 enableScene) {
  const bool isTrial = DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_Active;
  // A group without places moves nobody, but the scene is still switched below.
  if (const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(refreshGroupID); !places.empty()) {
    // A group with a single place uses it for everybody.
    auto second = places[places.size() > 1 ? 1 : 0];
    auto place = isTrial && AppGlobal::isJustCliect() ? second : places[0];
    auto hero = AppGlobal::m_MainPlayer->m_EntityGo;
    hero->SetPosition(place->Position());
    hero->SetForward(place->Forward());
    Heroes::StepAside();
    BattleLogicManager::Instance()->TransferHero(second);
  }
  SetCurEnableScene(enableScene);
  // Outside a trial, drops that still lie about are picked for the player on the way.
  if (!isTrial)
    if (auto drops = GameUIRoots::Get<PickDropItemPanel>()) Guard("the drops", [&] { drops->PickAllItem(); });
  CameraDragCtrl::Instance()->OnClickReset();
}

void SceneEventHandler::HeroEnterClimbingStartArea(int32 refreshGroupID) {
  ClimbingManager::Instance()->EnterClimbingStartArea(refreshGroupID);
}
void SceneEventHandler::HeroLeaveClimbingStartArea() { ClimbingManager::Instance()->LeaveClimbingStartArea(); }
void SceneEventHandler::HeroEnterClimbingEndArea(const Words& value) {
  ClimbingManager::Instance()->EnterClimbingEndArea(value);
}
void SceneEventHandler::HeroEnterJumpingStartArea(const Words& args) {
  JumpingManager::Instance()->EnterJumpingStartArea(args);
}
void SceneEventHandler::HeroLeaveJumpingStartArea() { JumpingManager::Instance()->LeaveJumpingStartArea(); }
void SceneEventHandler::HeroEnterJumpingEndArea() { JumpingManager::Instance()->EnterJumpingEndArea(); }
void SceneEventHandler::HeroRidingFinish() { StartRoutine(finishRiding()); }
Routine SceneEventHandler::finishRiding() {
  // The ride ends after this frame, when whatever called HeroRidingFinish has returned.
  AWAIT(EndOfFrame());
  RidingManager::Instance()->FinishRiding();
}

void SceneEventHandler::EnableGravity(bool isEnable) { BattleSceneManager::EnableGravity(isEnable); }

Handle<SceneObject> SceneEventHandler::GetMainPlayerVP(const std::string& vpName) {
  // Without a hero the handle is empty, so callers have to test it.
  return AppGlobal::m_MainPlayer ? AppGlobal::m_MainPlayer->GetVirtualPoint(vpName) : Handle<SceneObject>();
}

void SceneEventHandler::Level_RecoverPlayerHp(const Words& args) {
  // A missing or unreadable number heals nothing, instead of counting as 0.
  if (const auto percent = args.empty() ? std::nullopt : ParseNumber<float>(args[0]))
    AppGlobal::m_MainPlayer->m_ActorCtrl->skillUseCtrl->RecoverHp(*percent);
}

void SceneEventHandler::Level_CheckFightingArea(const Words& value) {
  // "1" turns the check on and any other number turns it off; without a value it stays as it was.
  if (!value.empty()) AppGlobal::IsCheckFightingArea = Ex::ParseInt(value[0]) == 1;
}

void SceneEventHandler::SetIsStartAutoFighting(bool isAutoFighting) {
  // Does nothing for a hero without playerAI.
  auto mind = AppGlobal::m_MainPlayer->playerAI;
  if (mind) isAutoFighting ? mind->StartAI(false) : mind->EndAI();
}

// Only one of the scenes of a level has light and a camera.
void SceneEventHandler::SetCurEnableScene(int32 scene) {
  // Scenes are counted from 1 here and from 0 in Scenes, so scene 2 is At(1). Asking for the
  // current scene changes nothing, and a number outside 1 to Count is refused before anything has
  // been switched.
  if (scene == _curEnableScene) return;
  if (scene < 1 || scene > static_cast<int32>(Scenes::Count()))
    return Console::Error("no such scene in the level: " + std::to_string(scene));
  auto cameraOf = [](const Scene& of) {
    // Just the roots are searched: a camera below another object isn't found.
    for (auto* root : of.roots)
      if (root->tag == "MainCamera") return Handle<SceneObject>(root);
    return Handle<SceneObject>();
  };
  Scene& before = Scenes::At(static_cast<size_t>(_curEnableScene) - 1);
  Scene& now = Scenes::At(static_cast<size_t>(scene) - 1);
  Scenes::SetActive(now);
  Ex::SetAllLightEnable(before, false);
  Ex::SetAllLightEnable(now, true);
  if (auto camera = cameraOf(before)) camera->SetActive(false);
  // Both AppGlobal and the level's configuration are told of the main camera; if one were left
  // out, it would keep the camera that has just been switched off.
  if (auto camera = cameraOf(now)) {
    camera->SetActive(true);
    AppGlobal::SetMainCamera(camera);
    XoqComplexLevelConfig::Instance()->SetMainCamera(camera);
  }
  // Set last, since finding the scene before needs the old number. Leave puts it back to 1.
  _curEnableScene = scene;
}
