// Images of other players come into the level: at its invasion points, or announced by a warning.
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/InvasionSpots.h"
#include "battle/flow/SpawnAreas.h"
#include "battle/scene/SceneEventHandler.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/RoleLevel.h"
#include "data/TableEnums.h"
#include "data/data_abyss.pb.h"
#include "data/data_abyss_monster_group.pb.h"
#include "data/data_battle.pb.h"
#include "data/data_camp_addtion.pb.h"
#include "data/data_instance.pb.h"
#include "engine/scene/Random.h"
#include "features/chapters/InvadesPointCtrl.h"
#include "features/session/RelaySceneClient.h"
#include "features/session/modes/NetworkInstanceRankServer.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqComplexLevelManager.h"
#include "level/XoqGameComplexUtil.h"
#include "level/cameras/XoqFixedCamera.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "net/send/Quests.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"
#include "xml_data/data_XoqEmissionData.pb.h"

using namespace Proto::CS;

namespace {

// These numbers arrive as the second field of an invasion point and are read back from the panel
// when its image is called. Another number still makes a point, and its image is then created the
// way a bell's is.
enum PointKind : int32 { kBell = 1, kTomb = 2, kChaosGrave = 4 };
constexpr const char* kCamera = "Invade_XoqFixedCamera";
constexpr float kWarningAhead = 6.4f;  // s before the invader comes

// Gives 1 when the draw lies below the camp's chance and 2 otherwise. A camp without a row counts
// as 50, so a draw of 49 gives 1 and a draw of 50 gives 2.
int32 RandomSacrificeSavior() {
  auto camp = DataManager::Instance()->GetCampAddtionBycampid(Store()->RoleBaseInfo->camp());
  return Random::Range(0, 100) < (camp ? camp->sacrifice_combat() : 50) ? 1 : 2;
}

// What the image at a point is worth. Bells change the count at once.
int32 TreasureOf(int32 kind, int32 levelsAbove) {
  auto store = Store();
  auto tables = DataManager::Instance();
  const int32 level = store->InstEnterId();
  if (kind == kTomb) {
    CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::DigGrave, 1, level, 0);
    QevCollectClient::CallingTomb(level, store->InstanceSpaceId, store->LevelDif(), 0, 0);
    const int32 step = tables->GetTreasureUpDownNum(TreasureUpDownType::tomb);
    // Whole steps count, and a tomb is worth at least 1: with a step of 5, an image 12 levels
    // above gives 2, one 3 above or below the hero gives 1. A step of 0 is caught before the
    // division.
    return std::max(step == 0 ? 0 : levelsAbove / step, 1);
  }
  if (kind == kBell) {
    CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::RingBell, 1, level, 0);
    const int32 change = TreasureOfBell(levelsAbove);
    auto battle = BattleSceneManager::Instance();
    battle->SetTreasureNum(battle->TreasureNum() + change);
    QevCollectClient::CallingBell(level, store->InstanceSpaceId, store->LevelDif(), change);
  }
  // A bell ends here too: its change is already in the count, so the image itself carries 0.
  return 0;
}

// The monster level of the current instance picks the abyss row, and that row names the group
// whose battle is fought. The foe's level comes from the abyss row, not from the instance. If
// either row is missing, the grave stays empty without a message.
void OpenAbyssGrave(const FightUICommonPanel& panel, Handle<SceneObject> place) {
  auto tables = DataManager::Instance();
  auto instance = Store()->InstEnterData();
  auto abyss = tables->GetAbyssBydifficlut(instance->monster_level());
  auto group = abyss ? tables->GetAbyssMonsterGroupByid(abyss->monstergrop_id()) : nullptr;
  if (group)
    BattleSceneManager::Instance()->AbyssGraveCreateFoe(group->battle_id(), place, abyss->monster_level(),
                                                        panel.curreSacrificeSavior, panel.invadesIdenti);
}

void OpenChaosGrave(Handle<SceneObject> place) {
  auto store = Store();
  auto tables = DataManager::Instance();
  auto battle = BattleSceneManager::Instance();
  auto instance = tables->GetInstByIdByDiff(store->InstEnterId(), store->LevelDif());
  if (!instance || !tables->GetLevelCfg(Ex::ParseInt(instance->level_cfg_id()))) return;
  auto row = tables->GetBattleInfo(store->ChaosBattleId, battle->CurrentSceneLevel());
  // The battle row depends on the scene level reached so far. A missing row and a group that is no
  // number both end as -1, which means no foe.
  const int32 foe = row ? Ex::ParseInt(row->monstergroupid(), -1) : -1;
  if (foe != -1) battle->ChaosGraveCreateFoe(foe, place, instance->monster_level());
}

}  // namespace

// "name,kind,group,trigger[,scale]" each.
void SceneEventHandler::Level_Create_InvadesPoint(const Words& args) {
  auto store = Store();
  auto level = XoqComplexLevelConfig::Instance();
  auto instance = DataManager::Instance()->GetInstByIdByDiff(store->InstEnterId(), store->LevelDif());
  // The request after the loop covers all points at once. The last bell or tomb decides the type
  // asked for; other kinds leave it as it was.
  int32 maxLevel = 0, asked = 0;
  InvasionSpots spots;
  for (auto& arg : args) {
    const auto parts = Split(arg, ',');
    if (parts.size() < 4) {
      XoqGameComplexUtil::LogError("an invasion point lacks parameters");
      continue;
    }
    maxLevel = store->RoleBaseInfo->level() + 5;
    const int32 kind = Ex::ParseInt(parts[1]), group = Ex::ParseInt(parts[2]);
    if (kind == kBell || kind == kTomb) asked = kind;
    auto area = FirstSpawnPoint(group);
    // One group without spawn points ends the whole call: the points made before it stay, but no
    // images are requested.
    if (!area) return XoqGameComplexUtil::LogError("no spawn points for an invasion point: " + std::to_string(group));
    const Vector3 place = spots.Next(area);
    // The trigger moves to the very place the point gets, so that the hero sets it off where he
    // sees the point.
    level->RepositionTrigger(parts[3], place);
    InvadesPointCtrl::CreateInvadesByType({.type = kind,
                                           .position = place,
                                           .forward = area->Forward(),
                                           .name = parts[0],
                                           .refreshId = group,
                                           .triggerName = parts[3],
                                           .scale = parts.size() > 4 ? Ex::ParseFloat(parts[4], 1) : 1});
  }
  CClientSendMessage::SendInstanceLuanRuReq(instance->enter_level(), maxLevel, false, static_cast<int32>(args.size()),
                                            static_cast<InvatesType>(asked), false, 0, 0);
}

// Everything about the image is taken from the fight panel, not from the arguments, so the panel
// must already hold the point and role in question.
void SceneEventHandler::Level_Create_Foe_CombatNum(const Words&) {
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  if (!panel) return;
  auto place = FirstSpawnPoint(panel->invadesIdenti);
  if (!place) {
    place = SceneObject::Create("invader");
    place->SetPosition(panel->curreChangePos->Position());
  }
  const int32 kind = panel->curreCamp;
  // Without role info the other level counts as 0, so a hero of level 30 gets a difference of -30
  // and a tomb is worth its minimum of 1.
  const int32 theirs = panel->curreRoleInfo ? panel->curreRoleInfo->roleinfo().level() : 0;
  // This runs before the kind of foe is chosen because it also reports the quest and changes the
  // count for a bell. Graves of the abyss and of chaos make no use of the returned number.
  const int32 treasure = TreasureOf(kind, theirs - Store()->RoleBaseInfo->level());
  if (kind == kTomb && panel->isAbyssGrave)
    OpenAbyssGrave(*panel, place);
  else if (kind == kChaosGrave)
    OpenChaosGrave(place);
  else
    BattleSceneManager::Instance()->CreateM(
        {.mPos = place,
         .camp = static_cast<Data::Camp>(kind),
         .createType = kind == kTomb ? MonsterCreateType::Grave : MonsterCreateType::RingBell,
         .otherRoleInfoRes = panel->curreRoleInfo,
         .SacrificeSavior = panel->curreSacrificeSavior,
         .treasureNum = treasure,
         .refreshid = panel->invadesIdenti,
         .isFixedAI = panel->is_fixedAI});
  if (panel->curreChangePos) panel->luanruToFoeidDic.erase(panel->curreChangePos->name);
}

// ---- Announced: group, seconds, percent

void SceneEventHandler::Level_ShowLuanRu(const Words& args) {
  if (args.size() < 3 || AppGlobal::isJustCliect()) return;  // the host's invader comes to everybody
  // The test below is for a missing number, not for zero: a delay or percentage of 0 is accepted.
  const auto group = ParseNumber<int32>(args[0]), percent = ParseNumber<int32>(args[2]);
  const auto delay = ParseNumber<float>(args[1]);
  if (!group || !delay || !percent) return Console::Error("an invasion needs a group, seconds and a percentage");
  // Draws start at 1, so 0 percent lets nobody through. With 30 percent, a draw of 30 passes and
  // 31 ends the call.
  if (Random::Range(1, 101) > *percent) return;
  // No list at all is an error, while an empty one is normal: ShowInvader takes a hero out each
  // time.
  auto* heroes = Store()->invatesDic.Find(IT_Invates);
  if (!heroes) return Console::Error("nobody is there to invade");
  if (heroes->empty()) return;
  // Stays set through the warning until ShowInvader clears it, which it does on every way out.
  BattleSceneManager::Instance()->isLuanRuShowState = true;
  Invoke({this, [=, this] { ShowInvader(*group); }}, *delay);
  auto level = XoqComplexLevelConfig::Instance()->levelManager;
  // The camera is made once for the level; later announcements find it by name and reuse it.
  if (!level->object->Find(kCamera)) {
    auto camera = SceneObject::Create(kCamera, level->object);
    SceneObject::Create("virtualCamera", camera);
    camera->Add<XoqFixedCamera>()->heroName = "null";
  }
  // The room and the panel are looked up when the warning is due, not now, since either may have
  // changed by then.
  auto warn = [] {
    if (auto floor = RelaySceneClient::Room<NetworkInstanceRankServer>()) return floor->InvaderComesClientRpc();
    if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->ShowInvadeTip(1);
  };
  // With a delay of 10 seconds the warning comes after 3.6, which leaves 6.4 until the invader
  // stands there.
  Invoke(warn, *delay - kWarningAhead);
}

void SceneEventHandler::ShowInvader(int32 refreshGroupID) {
  auto battle = BattleSceneManager::Instance();
  if (battle->IsBattleFinish && battle->CurBattleIndex == 1) {
    battle->isLuanRuShowState = false;
    return Console::Error("the battle is over: nobody invades");
  }
  auto& heroes = Store()->invatesDic[IT_Invates];
  auto place = FirstSpawnPoint(refreshGroupID);
  // Cleared before the checks below, or a battle that ends without an invader would leave it set.
  battle->isLuanRuShowState = false;
  if (battle->IsOver() || !place || heroes.empty()) return;  // he would only stand behind the result
  // The hero is copied out before the erase, which would invalidate a reference to him. Taking him
  // off the list keeps the same image from invading twice.
  auto hero = heroes.front();
  heroes.erase(heroes.begin());
  battle->CreateM({.mPos = place,
                   .camp = Data::CampENERMY,
                   .createType = MonsterCreateType::LuanRu,
                   .otherRoleInfoRes = hero,
                   .SacrificeSavior = RandomSacrificeSavior(),
                   .refreshid = refreshGroupID});
}

// ---- Levels above and below the hero's, how many

void SceneEventHandler::Level_GetBossInvadesInfo(const Words& args) {
  if (args.size() < 2) return;
  const auto own = RoleLevel::Own();
  const int32 spread = Ex::ParseInt(args[0]);
  // The range is cut off at level 1 and at the last level: level 10 with a spread of 12 asks for 1
  // to 22. The type is the one under which Level_ShowLuanRu looks for its heroes.
  CClientSendMessage::SendInstanceLuanRuReq(std::max(own.level - spread, 1), std::min(own.level + spread, own.last),
                                            own.isPeak, Ex::ParseInt(args[1]), IT_Invates, false, 0, 0);
}

void SceneEventHandler::Level_ChangeTreasureNum(const Words& args) {
  if (args.empty()) return;
  auto battle = BattleSceneManager::Instance();
  const auto kind = static_cast<TreasureUpDownType>(Ex::ParseInt(args[0]));
  // The argument names a kind, and the table holds the amount; a negative amount lowers the count.
  battle->SetTreasureNum(battle->TreasureNum() + DataManager::Instance()->GetTreasureUpDownNum(kind));
}
