// A cutscene in the middle of a level, which stands still meanwhile.
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/FightRules.h"
#include "battle/flow/Heroes.h"
#include "battle/scene/SceneEventHandler.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "core/Logger.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "data/DataManager.h"
#include "data/data_foe.pb.h"
#include "data/data_instance.pb.h"
#include "engine/render/Shader.h"
#include "engine/timeline/TimelineDirector.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Sprite.h"
#include "fx/FourAttribute.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "player/MotionState.h"
#include "ui/GameUIRoots.h"

namespace {

constexpr const char* kOverlay = "Prefab/UI/$Login/TimeLineTempUIRoot.prefab";
constexpr const char* kDemo = "timeline/monster_l010_demo_timeline";
// Means that the looks stay as they are. It differs from an absent value, which keeps the cutscene
// from starting.
constexpr int32 kNoElement = -1;

// The look of the foes that the cutscene announces; the last group counts. Absent: there is no such battle.
std::optional<int32> ElementOf(int32 battleIndex) {
  const int32 battle = BattleOfLevel(battleIndex);
  if (battle == 0) return std::nullopt;
  int32 element = kNoElement;
  const int32 level = BattleSceneManager::Instance()->CurrentSceneLevel();
  // Each pass overwrites the one before: groups with 1 and then 3 give 3. An empty list leaves
  // kNoElement, and the cutscene still plays.
  for (auto foe : DataManager::Instance()->GetBattleFoeInfoList(battle, level)) element = foe->four_attribute();
  return element;
}

void TellCameras(XoqTriggerActionType action) { XoqEventManager::SendToLevel("AllRealCameraEvents", action, {}); }

}  // namespace

// Call it with true and later with false: the second call turns back what the first has switched,
// and also clears what SkipTimeLine leaves behind, the skip flag and the raised game speed.
void ShowTimelineAlone(bool show) {
  auto roots = GameUIRoots::Instance;
  HoldJoystick(show);
  GameUIRoots::CanEscape = !show;
  ApplyTimerScale();
  roots->UIBlackSprite->object->SetActive(show);
  roots->mainCamera->object->SetActive(!show);
  ShaderGlobals::Values().SetFloat("DitherClipOffset", show ? -10 : 0);
  if (show) return;
  AppGlobal::isSkip = false;
  AppGlobal::SetGameTimeSpeed(1);
}

// A bid of -1 means that no battle belongs to the cutscene, so neither the monster level nor the
// element is looked up.
void SceneEventHandler::PlayTimeline(const std::string& path, float time, int32 bid) {
  if (auto instance = DataManager::Instance()->GetInstById(Store()->InstEnterId(), -1); instance && bid != -1)
    BattleLogicManager::Instance()->InstMonsterLevel = instance->monster_level();
  const auto element = bid == -1 ? kNoElement : ElementOf(bid);
  if (!element) return;
  // Set only after the last early return, because EndTimeLine alone clears it here.
  timeline_ = true;
  ResourceManager::Instance()->LoadResource(kOverlay, {this, [=, this](Shared<ResLoadParams>, Handle<Object> loaded) {
                                                         StartTimeline(path, time, *element, loaded.As<SceneObject>());
                                                       }});
}

// Each job may have a variant of its own.
Handle<SceneObject> SceneEventHandler::DisplayTimeline(bool isDisplay) {
  // With the path "cut/a" and job 3 it tries "cut/a" and then "cut/a_3". Hiding takes the same
  // way, so it reaches the object that was shown.
  auto object = Level_DisplaySceneObj(_path, isDisplay);
  return object ? object : Level_DisplaySceneObj(_path + "_" + std::to_string(Store()->RoleJobId()), isDisplay);
}

void SceneEventHandler::StartTimeline(const std::string& path, float time, int32 element, Handle<SceneObject> overlay) {
  // If the overlay failed to load, the cutscene starts all the same, only without a skip button.
  if (overlay) {
    rootSkip = overlay->Copy();
    rootSkip->name = overlay->name;
    rootSkip->SetActive(true);
    if (auto skip = rootSkip->FindBelow("Skip")) {
      BindClick(skip, On<&SceneEventHandler::SkipTimeLine>(this));
      skip->SetActive(true);
      if (auto key = skip->Find("keyBoard")) key->SetActive(false);
    }
  }
  // Must come before DisplayTimeline, which reads the path from this field. EndTimeLine needs both
  // values again.
  _path = path;
  _time = time;
  auto object = DisplayTimeline(true);
  // May stay empty; SkipTimeLine then counts no time as left.
  timeline = object ? object->Get<TimelineDirector>() : Handle<TimelineDirector>();
  if (object && element != kNoElement)
    for (auto& look : object->GetAllBelow<FourAttribute>()) look->SetAttribute(element);
  Heroes::StandStill();
  auto place = CommonUtil::Find("Collider");
  // Kept in a field so that EndTimeLine can show the same object again without searching for a
  // hidden one.
  core = place ? place->Find("JieSuan_SoulCore_eff/JieSuan_SoulCore_eff1/position") : Handle<SceneObject>();
  if (core) core->SetActive(false);
  TellCameras(XoqTriggerActionType::StopRealCamera);
  SoundManager::SetSceneMusicEvent(SceneMusicSetEvent::ToTimelineAndBoss);
  // The sound is heard from the camera during the cutscene; EndTimeLine gives the listener back to
  // the hero.
  if (GameAppStateManager::IsIn(GameAppState::BattlePVE)) SoundManager::AddSoundListener(AppGlobal::MainCamera());
  BattleLogicManager::Instance()->PlayTimeline(AppGlobal::m_MainPlayer->m_EntityGo);
  // The end comes from this timer, not from the director, so it also comes when no timeline was
  // found.
  Invoke(On<&SceneEventHandler::EndTimeLine>(this), time);
  if (path == kDemo) QevCollectClient::UpdateGuideStep(GuideStepCollect::Guide_TriggerPlotMV);
}

// The rest of the scene runs so fast that it takes about a second.
void SceneEventHandler::SkipTimeLine() {
  GameUIRoots::Instance->mainCamera->object->SetActive(true);
  // At 4 s of 12 s, 8 s are left and the speed becomes 8. With nothing left the speed isn't
  // touched, as 0 would stop the game.
  const float left = timeline ? timeline->Duration() - timeline->Time() : 0;
  if (left > 0) AppGlobal::SetGameTimeSpeed(left);
  AppGlobal::isSkip = true;
}

void SceneEventHandler::EndTimeLine() {
  if (core) core->SetActive(true);
  if (rootSkip) Destroy(rootSkip);
  rootSkip = nullptr;
  if (auto movie = CommonUtil::Find("TimeLineTempUIRootMovie")) Destroy(movie);
  // Relies on _path being unchanged since the start.
  DisplayTimeline(false);
  timeline_ = false;
  auto fight = BattleLogicManager::Instance();
  fight->EndTimeline();
  TellCameras(XoqTriggerActionType::ResumeRealCamera);
  // Passes the full length given at the start, even after a skip.
  if (fight->isInBossFight) fight->BossTimeDel(_time);
  // Sent after timeline_ is cleared, so a level that answers with another cutscene doesn't have
  // its new flag wiped.
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_Recieve_Play_TimeLine_Finish, {});
  if (GameAppStateManager::IsIn(GameAppState::BattlePVE)) SoundManager::AddSoundListenerToHero();
}
