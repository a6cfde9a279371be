// Between the layers of a trial: a store, doors to choose from, and the way through one of them.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/loading/SceneTranistion.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Heroes.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/unit/UnitRoleInfo.h"
#include "content/ResourceManager.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_scene_cfg.pb.h"
#include "data/data_warrior_trial_battlearea.pb.h"
#include "data/data_warrior_trial_random.pb.h"
#include "engine/physics/Collider.h"
#include "features/session/RelaySceneClient.h"
#include "features/session/modes/NetworkTTOBMgrServer.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/TheTrialOfBraveDoor.h"
#include "features/trial/TheTrialOfBraveTips.h"
#include "features/trial/TheTrialOfBraveTree.h"
#include "features/trial/fight/TTOBDoorBtnControl.h"
#include "features/trial/fight/TTOBFightUIControl.h"
#include "features/trial/fight/TTOBFightUIScreen.h"
#include "fx/EffectManager.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqComplexLevelManager.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "ui/BlankWhitePanel.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/fight/FightUICommonPanel.h"

class HeadIconSettingsScreen;
class RoleInfoScreen;
class SocialScreen;
class TheTrialOfBraveStoreScreen;

namespace {

constexpr const char* Store_Tree_DemoPath =
    "arts/scenes/scenefiles/pve_demowater/$birthplace_tree/prefab/Birthplace_Tree_eff_Demo.prefab";
constexpr const char* Door_DemoPath = "arts/effect/3d_prefeb/scene/$common/chuansongmen1_eff.prefab";
constexpr Vector3 Store_pos{-6.7f, 32.91f, 73.8f}, Door_pos{-4.38f, 34.78f, 67.7f};
constexpr float doorDistance = 7, kStoreTipHeight = 3, kDoorTipHeight = 1.9f;
constexpr Vector3 kReach{3, 5, 3.5f}, kReachOfLaterOne{2, 5, 2};
constexpr float kBreath = 0.01f;  // s between the stages of loading

template <class Then>
void LoadPrefab(const char* path, Then then) {
  // If the path yields no SceneObject, then is never called and nothing is made.
  auto put = [then](Shared<ResLoadParams>, Handle<Object> loaded) {
    if (auto asset = loaded.As<SceneObject>()) then(asset);
  };
  ResourceManager::Instance()->LoadResource(path, {BattleSceneManager::Instance(), put});
}

}  // namespace

// ---- Store and doors

void TTOBManager::InitStoreAndDoors() {
  // Builds everything anew for the doors the store data lists now. ShowStoreAndDoors later reuses
  // these objects from layer to layer instead of loading them again.
  areDoorsOpen = true;
  if (store) Destroy(store->object);
  LoadPrefab(Store_Tree_DemoPath, [this](Handle<SceneObject> asset) {
    auto tree = asset->Copy(Store_pos, Quaternion());
    tree->SetActive(true);
    store = tree->Add<TheTrialOfBraveTree>();
    // The tree component must be on the object by now, because AddTips fetches it to hand over the
    // mark. Id 0 stands for the store.
    AddTips(tree, 0);
  });
  for (auto& door : doors)
    if (door) Destroy(door->object);
  doors.clear();
  const size_t count = Store()->TheTrialOfBraveNextOrderDoors.size();
  for (size_t i = 0; i < count; i++)
    MakeDoor(i, PlaceOfDoor(i, count), kReach, [this](Handle<TheTrialOfBraveDoor> door) { doors.push_back(door); });
}

Vector3 TTOBManager::PlaceOfDoor(size_t door, size_t count) {
  // Doors stand 7 apart along x, counted from the middle one: three get -7, 0 and 7, two get -7
  // and 0. The casts to int32 come before the subtraction, as unsigned numbers would wrap round
  // for the doors on the left.
  return Door_pos +
         Vector3{doorDistance * static_cast<float>(static_cast<int32>(door) - static_cast<int32>(count / 2)), 0, 0};
}

void TTOBManager::MakeDoor(size_t number, Vector3 place, Vector3 reach, Action<Handle<TheTrialOfBraveDoor>> made) {
  // Everything is captured by value, since the prefab may arrive after MakeDoor has returned. The
  // number is set before UpdateDoor, so that the door is updated under its own number, and made
  // gets the door before its trigger area is added.
  LoadPrefab(Door_DemoPath, [=](Handle<SceneObject> asset) {
    auto portal = asset->Copy(place, Quaternion());
    portal->SetActive(true);
    auto door = portal->Add<TheTrialOfBraveDoor>();
    door->num = static_cast<int32>(number);
    door->UpdateDoor();
    made(door);
    auto area = portal->Add<BoxCollider>();
    area->isTrigger = true;
    area->size = reach;
  });
}

void TTOBManager::AddTips(Handle<SceneObject> target, int32 id) {
  // The mark is a child of the fixed layout and only follows its target, so the tree or door gets
  // a handle to it. An id below 1 makes the store's mark with a title; others are looked up as a
  // kind of door and get an icon.
  auto tips = AddChild(GameUIRoots::Instance->fixedLayout0, doorPrefab)->Get<TheTrialOfBraveTips>();
  tips->SetOffset(id < 1 ? kStoreTipHeight : kDoorTipHeight);
  if (id < 1) {
    tips->SetTitle(GetUIText("uiTheTrialOfBraveTips_lbStore"), target);
    target->Get<TheTrialOfBraveTree>()->tips = tips;
  } else {
    tips->SetIcon(id, target);
    target->Get<TheTrialOfBraveDoor>()->tips = tips;
  }
}

void TTOBManager::ShowStoreAndDoors(bool show) {
  // Tree and hero depend on this flag as well as on visibility: the tree offers nothing while it
  // is false.
  areDoorsOpen = show;
  isLayerWon = false;
  Console::Info(show ? "Shop and doors of the trial appear" : "Shop and doors of the trial go");
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>(); panel && AppGlobal::m_MainPlayer)
    panel->ShowInstanceRankMainPlayerDeadTips();  // who lies there can be revived now
  if (!show) {
    if (store) Show(store, false);
    for (auto& door : doors) Show(door, false);
    return;
  }
  if (auto display = GameUIRoots::Get<TTOBFightUIScreen>()) display->UpdateScreen();
  Show(store, true);
  const size_t count = Store()->TheTrialOfBraveNextOrderDoors.size();
  // Doors are kept in their slots. With three slots and two choices, the first two are placed anew
  // for a count of two and the third is only hidden, ready for a later layer. A slot whose door no
  // longer exists gets a new one.
  for (size_t i = 0; i < doors.size(); i++) {
    if (i >= count) {
      Show(doors[i], false);
    } else if (doors[i]) {
      Show(doors[i], true);
      doors[i]->object->SetPosition(PlaceOfDoor(i, count));
      doors[i]->UpdateDoor();
    } else {
      // The slot number is captured rather than a reference into the list, and the new door takes
      // the place of the lost one, so the order of the others stays.
      MakeDoor(i, PlaceOfDoor(i, count), kReachOfLaterOne,
               [this, i](Handle<TheTrialOfBraveDoor> door) { doors.at(i) = door; });
    }
  }
}

// ---- Through a door: each step belongs to the trial's display, and ends with it

// The host goes on, or home, without asking whether his guest has read enough.
void TTOBManager::ClosePages() {
  GameUIRoots::Close<TheTrialOfBraveStoreScreen>();
  GameUIRoots::Close<HeadIconSettingsScreen>();  // over his own profile
  GameUIRoots::Close<RoleInfoScreen>();
  GameUIRoots::Close<SocialScreen>();
  if (auto fight = GameUIRoots::Get<FightUICommonPanel>()) fight->onToPause(nullptr);  // its menu
}

void TTOBManager::TTOBNextLevelRes() {
  ClosePages();
  // Without the trial's screen there is nothing to carry the following steps. During a run it is
  // opened first and this method runs again afterwards; outside a run the message is only logged.
  if (!GameUIRoots::Get<TTOBFightUIScreen>()) {
    if (!bRuning) return Logger::Error(LoggerChannel::UI_CHANNEL, "The trial's screen isn't open");
    // A guest hears of the doors and of the host's choice at once when his machine or line has stood still.
    return void(GameUIRoots::Open<TTOBFightUIScreen>({.post = On<&TTOBManager::TTOBNextLevelRes>(this)}));
  }
  monsterDict.clear();
  StopRoutines();
  // Set before the fade begins, so that the tree can't be used while the display turns white. The
  // objects themselves go in OnStartPreloadNextlevel.
  areDoorsOpen = false;
  BlankWhitePanel::FadeIn({ms, [this] { OnStartPreloadNextlevel(); }});
}

void TTOBManager::OnStartPreloadNextlevel() {
  ShowStoreAndDoors(false);  // now that nobody sees them go
  auto tables = DataManager::Instance();
  random = tables->GetTTOBLevelConf(Store()->NextLevelConfID);
  auto area = tables->GetWarriorTrialBattlearea(Store()->NextLevelBossCount);
  // The field holds two numbers parted by a semicolon: "0.3;50" would give hp_perc 0.3 and
  // hp_recover 50. Both must be there, as at() throws on a missing one. Other kinds of door leave
  // the earlier values alone.
  if (random->type() == static_cast<int32>(TTOBDoorType::Recover)) {
    const auto drop = Split(random->hp_drop(), ';');
    hp_perc = Ex::ParseFloat(drop.at(0));
    hp_recover = Ex::ParseFloat(drop.at(1));
  }
  scene = tables->GetLevelCfg(area->scene_cfg_id());
  if (!scene) return;
  auto present = tables->GetLevelCfg(AppGlobal::nLevelID);
  // Two levels can share one scene resource. Then the map is there already, and only the level's
  // data has to be set up again.
  if (AppGlobal::nLevelID == scene->id() || (present && present->scene_res() == scene->scene_res()))
    return LoadSceneOneOk();
  GameAppStateManager::Instance()->mSceneTranistion->LoadScene(
      scene->scene_res(), ResLoadDelegate(ms, [this](auto...) { LoadSceneOneOk(); }), LoadSceneMode::Additive);
}

void TTOBManager::LoadSceneOneOk() {
  auto store = Store();
  // Changed only now, because the step before compares the new level with the one still present.
  AppGlobal::nLevelID = scene->id();
  BattleSceneManager::Instance()->InitSceneLevel(*scene);
  BattleLogicManager::Instance()->InstMonsterLevel =
      DataManager::Instance()->GetTTOBMonsterLevelByOrder(store->TheTrialOfBraveOrderID(), store->TTOBDiff, World());
  // Holds through the effect and monster stages. LoadMonsterOk ends it outside PvP only.
  BattleSceneManager::SetIsMonsterPreloading(true);
  if (ms) ms->control->StartRoutine(PreloadEffectsResources());
}

Routine TTOBManager::PreloadEffectsResources() {
  AWAIT(Seconds(kBreath));
  auto tables = DataManager::Instance();
  auto effects = tables->GetLevelOtherEffects(scene->id());
  // The effects of this scene at this level join the other ones in a single list, so that one
  // callback leads on to the monsters.
  for (int32 effect : tables->GetLevelEffects(scene->id(), scene->level())) effects.push_back(effect);
  EffectManager::Instance()->PreloadEffectsByIDs(
      effects, {ms, [this] { ms->control->StartRoutine(PreloadMonsterResources()); }});
}

Routine TTOBManager::PreloadMonsterResources() {
  AWAIT(Seconds(kBreath));
  // Only the server of a PvP room preloads monsters here; a guest, or a player alone, goes
  // straight on to LoadMonsterOk.
  if (AppGlobal::isInPvp && AppGlobal::isServer())
    BattleSceneManager::Instance()->PreloadEntityMonsters({}, {ms, [this] { LoadMonsterOk(); }});
  else
    LoadMonsterOk();
}

void TTOBManager::LoadMonsterOk() {
  if (!AppGlobal::isInPvp) BattleSceneManager::SetIsMonsterPreloading(false);
  // Cameras collected for the enemies of the layer before must not carry over into the new scene
  // data.
  XoqComplexLevelConfig::Instance()->levelManager->enemyCameraList.clear();
  BattleSceneManager::Instance()->ResetSceneData(scene->scene_info());
  ms->control->StartRoutine(NextLevel());
}

Routine TTOBManager::NextLevel() {
  Heroes::EachStanding([](auto& hero) { hero->roleInfo->EntryControl()->BeginFight(); });
  fightUI->SwitchState(eFightUIState::eNormalStateRoot);
  fightUI->ShowAttackBtn(true);
  // The white panel stays for another second after the heroes and controls are ready. The level
  // hears that loading has finished from the callback of FadeOut, and a room's server is told
  // after that; without a room nothing is sent.
  AWAIT(Seconds(1));
  Console::Info("The next layer is seen");
  BlankWhitePanel::FadeOut([] {
    XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_Loading_Finish);
    if (auto room = RelaySceneClient::Room<NetworkTTOBMgrServer>()) room->LayerLoadedServerRpc();
  });
  ms->UpdateScreen();
  fightUI->ShowGreedTipInfo(true);
  // Alone, the player's own countdown runs. In a room only the server starts one, so a guest
  // starts none here.
  if (!AppGlobal::isInPvp)
    ms->control->StartRoutine(TimeCountDown());
  else if (AppGlobal::isServer())
    ms->control->StartRoutine(TimeCountDownPVP());
}

// ---- What drops

void TTOBManager::BuffDrop() {
  SceneDropingManager::Instance()->TTOBDropBoom(TTOBItemType::Buff, lastMonsterPos, 1, true);
}
void TTOBManager::PickItem(TTOBItemType type) {
  // A dead hero gains nothing from it. The amount is the one read from the last Recover door.
  if (type == TTOBItemType::Hp && !AppGlobal::m_MainPlayer->roleInfo->IsDie) TTOBRecover(TTOBItemType::Hp, hp_recover);
}

int32 TTOBManager::GetMonsterID() {
  const auto& monsters = Store()->lstMonster;
  // The index moves on with every call, even past the end. With three monsters in the list, the
  // fourth call and those after it give 0, which means that none is left.
  const size_t next = static_cast<size_t>(monsterIndex++);
  return next < monsters.size() ? monsters[next] : 0;
}
