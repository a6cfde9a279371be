#include "app/loading/SceneTranistion.h"

#include "account/QevApplication.h"
#include "app/AppGlobal.h"
#include "app/loading/LoadingPanel.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "cs/cs_cog.pb.h"
#include "cs/cs_cog_offline.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"

class LoginScreen;
class RoleSelectScreen;

using To = SceneDestination;

// The way to a scene: its steps in this order.
struct SceneTranistion::Road {
  enum Step : uint32 {
    Loading = 1,  // the loading screen comes up
    Blank = 2,    // the old scene goes
    Settle = 4,   // one physics step
    Release = 8,  // what nobody refers to any more goes
    End = 16
  };
  SceneDestination to;
  uint32 steps;
  void (SceneTranistion::*load)();
  void (SceneTranistion::*prepare)() = nullptr;
};

const SceneTranistion::Road SceneTranistion::kRoads[] = {
    {To::Map, Road::Loading | Road::Blank | Road::Release, &SceneTranistion::LoadMapView},
    {To::TileWorldToMap, Road::Release, &SceneTranistion::LoadMapView},
    {To::MapToTileWorld, 0, nullptr},
    {To::TileWorldToTerritoryMap, Road::Release | Road::End, nullptr},
    {To::TerritoryMap, Road::Loading | Road::Blank | Road::Release | Road::End, nullptr},
    {To::TileWorld, Road::Loading | Road::Blank | Road::Settle | Road::Release, &SceneTranistion::LoadWorldViewIfRequired},
    {To::GuildCampSpace, Road::Loading | Road::Blank | Road::Settle | Road::Release,
     &SceneTranistion::LoadWorldViewIfRequired},
    {To::TileWorldToBattlePVE, Road::Loading | Road::Blank | Road::Settle | Road::Release | Road::End,
     &SceneTranistion::LoadBattlePVE},
    {To::TileWorldToBattlePVP, Road::Loading | Road::Blank | Road::Settle | Road::Release | Road::End,
     &SceneTranistion::LoadBattlePVP},
    {To::TileWorldToWorldBoss, Road::Loading | Road::Blank | Road::Release | Road::End,
     &SceneTranistion::LoadWorldBossScene},
    {To::TileWorldToBattleCOG, Road::Loading | Road::Blank | Road::Release | Road::End, &SceneTranistion::LoadBattlePVE,
     &SceneTranistion::TakeChallenge},
    {To::TileWorldToBattleCOGOffline, Road::Loading | Road::Blank | Road::Release | Road::End,
     &SceneTranistion::LoadBattlePVE, &SceneTranistion::TakeOfflineChallenge},
    {To::GuildMySpace, Road::Loading | Road::Blank | Road::Release | Road::End, &SceneTranistion::LoadGuildMySpace,
     &SceneTranistion::TakeGuildSpace},
};

void SceneTranistion::StartTransition(SceneDestination destination, Action<> onNavigationComplete,
                                      TransitionType transitionType) {
  Logger::Debug(LoggerChannel::UI_CHANNEL,
                "Scene transition Start: " + NameOf(destination) + " " + NameOf(transitionType));
  InitForDestination(destination, std::move(onNavigationComplete), transitionType);
}

void SceneTranistion::InitForDestination(SceneDestination dest, Action<> onNavigationComplete, TransitionType) {
  Destination = dest;
  onComplete_ = std::move(onNavigationComplete);
  switch (dest) {
    case To::Login: StartRoutine(ToLogin()); return;
    case To::ReLogin: StartRoutine(ToReLogin()); return;
    case To::SelectRole: StartRoutine(ToSelectRole()); return;
    case To::CreateRole: StartRoutine(ToCreateRole()); return;
    case To::StoryLevel: StartRoutine(ToStoryLevel()); return;
    case To::TerritoryMapToTileWorld:
    case To::BattlePVEToTileWorld: StartRoutine(BackToCity()); return;
    case To::Quit: GameUIRoots::Open<LoadingPanel>({.post = [] { QevApplication::LoadLevel("BlankScene"); }}); return;
    default: break;
  }
  for (const Road& road : kRoads)
    if (road.to == dest) StartRoutine(Travel(&road));
}

void SceneTranistion::Ended() {
  Logger::Debug(LoggerChannel::UI_CHANNEL, "Scene transition Ended: " + NameOf(Destination));
  onComplete_();
}

Routine SceneTranistion::Travel(const Road* road) {
  AWAIT(NextFrame());
  if (road->prepare) (this->*road->prepare)();
  if (road->steps & Road::Loading) AWAIT(ShowLoadingScreen());
  if (road->steps & Road::Blank) {
    QevApplication::LoadLevel("BlankScene");
    AWAIT(NextFrame());
  }
  if (road->steps & Road::Settle) AWAIT(FixedStep());
  if (road->steps & Road::Release) AWAIT(ReleaseUnused());
  if (road->load) (this->*road->load)();
  if (road->steps & Road::End) Ended();
}

Routine SceneTranistion::BackToCity() {
  AWAIT(Seconds(0.3f));
  LoadWorldViewIfRequired();
  AWAIT(NextFrame());
  AWAIT(NextFrame());
  AWAIT(ReleaseUnused());
  Ended();
}

// One that is already open starts anew: the manager would hand it back without a word.
Routine SceneTranistion::ShowLoadingScreen() {
  if (auto open = GameUIRoots::Get<LoadingPanel>()) {
    open->Reset();
    co_return;
  }
  auto isReady = MakeShared<bool>(false);
  auto screen = GameUIRoots::Open<LoadingPanel>({.post = [isReady] { *isReady = true; }});
  AWAIT(Until([isReady, screen] { return *isReady || !screen; }));
}

Routine SceneTranistion::ReleaseUnused() {
  ResourceManager::Instance()->Clear();
  AWAIT(NextFrame());
}

Routine SceneTranistion::ToLogin() {
  Logger::Debug(LoggerChannel::LOADING_CHANNEL, "The login screen opens");
  if (!GameUIRoots::GetUI("$Login/LoginScreen.prefab")) {
    auto isReady = MakeShared<bool>(false);
    auto screen = GameUIRoots::Open<LoginScreen>({.post = [isReady] { *isReady = true; }});
    while (!*isReady && screen) AWAIT(Seconds(0.1f));
  }
  AWAIT(Done(QevApplication::LoadLevelAsync("login")));
  if (auto camera = Camera::Main()) AppGlobal::SetMainCamera(camera->object);
  Quality::targetFrameRate = 30;
  Ended();
}

Routine SceneTranistion::ToReLogin() {
  AppGlobal::nLevelID = AppGlobal::MainCityId();
  GameUIRoots::RemoveUIs();
  AWAIT(Done(QevApplication::LoadLevelAsync("login")));
  GameUIRoots::Open<LoginScreen>();
  Logger::Debug(LoggerChannel::LOADING_CHANNEL, "The login screen opens again");
  Ended();
}

Routine SceneTranistion::ToSelectRole() {
  GameUIRoots::OpenUI("$RoleSelectScreen/RoleSelectScreen.prefab");
  Ended();
  co_return;
}

Routine SceneTranistion::ToCreateRole() {
  AppGlobal::nLevelID = AppGlobal::MainCityId();
  AWAIT(Done(QevApplication::LoadLevelAsync("login")));
  Ended();
}

Routine SceneTranistion::ToStoryLevel() {
  StoryLevelScreen2::ShowChapter(0, false, Proto::CS::InstanceType::IT_General);
  Ended();
  co_return;
}

void SceneTranistion::EnterChallenge(int32 instance) {
  Store()->SetInstEnterId(instance);
  AppGlobal::nLevelID = DataManager::Instance()->GetInstLevelId(instance);
}
void SceneTranistion::TakeChallenge() { EnterChallenge(Store()->COGBattleTrap->instance_id()); }
void SceneTranistion::TakeOfflineChallenge() { EnterChallenge(Store()->COGOfflineBattleTrap->instance_id()); }
void SceneTranistion::TakeGuildSpace() { AppGlobal::nLevelID = 10000; }
