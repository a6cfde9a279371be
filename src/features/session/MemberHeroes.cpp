/*
 * Brings the members of a room into a level as heroes and parts the player's own hero from the
 * room again. SpawnAll makes the networked object of each member; Make creates the entity for it,
 * and Fill gives that its model and, through Arm, its attributes, skills and entries from the
 * member's role record. JoinFight then needs the finished model and role info to enter the battle.
 * KeepOwn takes the network components off the main hero so that he can outlast the connection.
 */
#include "features/session/MemberHeroes.h"

#include "app/AppGlobal.h"
#include "app/GameRunnerPvp.h"
#include "app/GameWorld.h"
#include "app/OtherRoles.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_ghost_god.pb.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "com/com_skill.pb.h"
#include "core/Logger.h"
#include "core/common/Renderers.h"
#include "core/ex/SceneChores.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/data_skill_tree.pb.h"
#include "engine/scene/Scenes.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/NetworkRoleClient.h"
#include "features/session/NetworkRoleData.h"
#include "features/session/NetworkRoleServer.h"
#include "features/session/NetworkUserData.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "fx/FourAttributeHitted.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "lang/SeededRandom.h"
#include "level/XoqComplexRefresh.h"
#include "net/NetDataMgr.h"
#include "net/records/OtherRoles.h"
#include "net/relay/RelayManager.h"
#include "player/ActorCtrl.h"
#include "player/input/InputManager.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

void MemberHeroes::SpawnAll(Action<NetworkRoleData&, NetworkUserData&> fill) {
  auto room = GameNetPortal::Instance()->NetManager();
  // The loop runs over a copy of the list, so a change among the clients while heroes are made
  // doesn't disturb it.
  for (auto& member : std::vector(room->ConnectedClients())) {
    auto player = member.player ? member.player->Get<NetworkUserData>() : nullptr;
    if (!player) {
      Console::Error("Member " + std::to_string(member.id) + " has no data, and gets no hero");
      continue;
    }
    auto hero = room->Make("NetworkHero")->Get<NetworkRoleData>();
    hero->RoleHpVariable.Set(1000);  // until its copies are there
    hero->RoleJobVariable.Set(player->JobId);
    hero->RoleInitVariable.Set(true);
    // The caller fills in after the defaults, so he may replace them, and before Spawn, so the
    // object enters the room with its values set.
    fill(*hero, *player);
    hero->Get<RelayObject>()->Spawn(member.id);
  }
}

Handle<EntityPlayerMain> MemberHeroes::Make(bool isOwner, Handle<SceneObject> playerObj, Loaded loaded) {
  auto hero = AppGlobal::ActiveGameWrold->Make<EntityPlayerMain>();
  hero->MLEntityObj = playerObj;
  hero->bIsNetPlayer = !isOwner;
  // The callback is stored before the early return, because heroes of other members need it too.
  hero->mInitCB = std::move(loaded);
  if (!isOwner) return hero;
  // From here on only the player's own hero is concerned: he becomes the main player and gets the
  // camera and the input.
  AppGlobal::m_MainPlayer = hero;
  GameRunner::TakeCamera();
  InputManager::Instance()->LoadInputResource();
  return hero;
}

// One skill for each leaf of the job's tree. What the role hasn't learnt counts as learnt once.
static std::vector<Shared<Proto::Com::SkillInfo>> SkillsOf(const Proto::CS::OtherRoleInfoRes& role, bool isFair) {
  const int32 job = role.roleinfo().role_job();
  Map<int32, SkillLeafInfo> leaves = GetDicSkillTree(role);
  for (auto& row : DataManager::Instance()->GetSkillTree())
    if (row->job() == job) leaves.Add(row->leaf_id(), {0, 1, 0});
  std::vector<Shared<Proto::Com::SkillInfo>> skills;
  for (auto& [id, leaf] : leaves) {
    auto row = DataManager::Instance()->GetSkillLeafById(id, job, role.roleinfo().skill_type());
    // A leaf without a row for this job and skill type yields no skill.
    if (!row) continue;
    auto skill = MakeShared<Proto::Com::SkillInfo>();
    skill->set_data_id(row->skill_id());
    // Fair modes put each skill at level 1. Otherwise level 0 falls back to graduate: level 0 with
    // graduate 1 gives 1, while level 4 stays 4.
    skill->set_level(isFair ? 1 : leaf.level == 0 ? leaf.graduate : leaf.level);
    skills.push_back(skill);
  }
  return skills;
}

void MemberHeroes::Fill(EntityPlayerMain& hero, const NetworkUserData& player, PvpAttrType mode) {
  // Without a record neither model nor attributes are made, so m_EntityGo can't be counted on
  // after this message.
  if (!player.mOtherRoleInfoRes)
    return Console::Error("There is no record of role " + std::to_string(player.UID) + ": its hero stays empty");
  const auto& role = *player.mOtherRoleInfoRes;
  const auto& info = role.roleinfo();
  hero.roleInfo->FightObjId = info.id();
  hero.CreateActualModel(info.role_job(), info.skill_type(),
                         FashionInfoManager::GetLoadFashionInfo(role, info.role_job(), info.skill_type()));
  Arm(hero, role, mode);
}

template <class T>
static std::vector<Shared<T>> CopiesOf(const google::protobuf::RepeatedPtrField<T>& records) {
  // Each record gets a shared copy of its own, which may outlive the reply it came from.
  std::vector<Shared<T>> copies;
  for (auto& record : records) copies.push_back(MakeShared<T>(record));
  return copies;
}

void MemberHeroes::Arm(EntityPlayerMain& hero, const Proto::CS::OtherRoleInfoRes& role, PvpAttrType mode) {
  // Both fair modes even out level, skills and attributes; they differ only in the cores, which
  // PvpFairMode clears below.
  const bool isFair = mode == PvpAttrType::PvpFairAttrMode || mode == PvpAttrType::PvpFairMode;
  // allEntries is filled only outside the fair modes. In those it reaches CalcuteFightLevel empty.
  UnitRoleInfo::EntryList entries, allEntries;
  AppGlobal::DependEntries cores;
  auto attributes = isFair ? AppGlobal::GetFairRoleAttrInfo(role, entries, cores)
                           : AppGlobal::GetOtherRoleAttrInfo(role, entries, cores, &allEntries);
  if (mode == PvpAttrType::PvpFairMode) cores.clear();

  UnitRoleInfo& unit = *hero.roleInfo;
  // The links are read once, since the entries and the skill links below must go by the same ones.
  const auto links = GetSkillLinkInfo(role)->data;
  unit.InitNetRoleInfo(attributes.Get());
  const auto& info = role.roleinfo();
  unit.InitBaseInfo(info.name(), isFair ? AppGlobal::kFairLevel : info.level(),
                    isFair ? 0 : info.top_level());  // the level counts in each blow
  unit.InitNetSkill(SkillsOf(role, isFair));
  // Ghost skills come from the role's own record and would upset the balance, so fair modes leave
  // them out.
  if (!isFair) unit.InitGhostSkill(CopiesOf(role.ghost_gods()));
  unit.InitEntryInfo(entries, cores, links);
  unit.InitSkillLink(links, Store()->SkillLinkCD);
  unit.CalcuteFightLevel(CopiesOf(role.equip_infos()), GetEquipedSoulCoreList(role), allEntries, role.roleinfo());
}

void MemberHeroes::StartLevel(Handle<EntityPlayerMain> hero) {
  InputManager::Instance()->SetMainRole(hero);
  SceneObject::Create("GameRunnerPvp")->Add<GameRunnerPvp>()->SetMainPlayer(hero);
  // Scene 0 keeps its lights. With 5 scenes this turns off those of 1 and 2, with a single scene
  // none.
  for (size_t extra = 1; extra < std::min<size_t>(Scenes::Count(), 3); extra++)
    Ex::SetAllLightEnable(Scenes::At(extra), false);
}

// Goes from client to member, to his networked object, to its entity. A missing link on the way
// gives null, as for a member whose hero hasn't been spawned.
Handle<EntityPlayerMain> MemberHeroes::Of(uint64 client) {
  auto player = GameNetPortal::Instance()->ConnectPlayerDic.Or(client);
  auto role = player && player->NetworkRole ? player->NetworkRole->Get<NetworkRoleServer>() : nullptr;
  return role ? role->EntityPlayer() : nullptr;
}

// Finds the hero who wears this model. A model that belongs to nobody is destroyed, so the caller
// must not use it after getting null.
Handle<EntityPlayerMain> MemberHeroes::OfModel(const std::vector<Handle<EntityPlayerMain>>& heroes,
                                               Handle<SceneObject> model) {
  auto hero = std::ranges::find_if(heroes, [&](auto& each) { return each && each->m_EntityGo == model; });
  if (hero != heroes.end()) return *hero;
  Destroy(model);
  return nullptr;
}

// The hero must have his model and role info by now; both are used without a check.
void MemberHeroes::JoinFight(EntityPlayerMain& hero) {
  UnitRoleInfo& unit = *hero.roleInfo;
  BattleLogicManager::Instance()->AddEntity(&hero);
  unit.EnergyLogic()->Init(unit.MaxEnergy(), unit.BSStatus(), unit.EntryControl()->BaseEnergy);
  hero.ShowHpBar();
  hero.m_EntityGo->GetOrAdd<FourAttributeHitted>();
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  if (!panel) return;  // it shows who is there when it opens
  panel->RoleEnduranceOtherView->Init(&unit, false, hero.m_EntityGo,
                                      On<&EntityPlayerMain::OnStaggerExitHandler>(&hero));
  hero.BindEnduranceView(panel->RoleEnduranceOtherView);
}

void MemberHeroes::KeepOwn(bool fightsOn) {
  auto hero = AppGlobal::m_MainPlayer;
  const auto stage = BattleSceneManager::Instance()->Stage();
  // Without fightsOn this works only from LevelStage::Ending on, so a hero isn't cut off in
  // mid-fight. With it, any stage but Left will do, as when the host goes on alone.
  if (!hero || (stage < LevelStage::Ending && !fightsOn) || stage == LevelStage::Left) return;
  auto server = hero->m_NetworkRoleServer;
  if (!server) return;
  // This comes before the test of the model, so the server part lets go even if the hero has a
  // model apart from the networked object.
  if (fightsOn) server->LetGo();
  if (server->object != hero->m_EntityGo) return;  // his model is his own already
  // The neighbours are fetched while the server part still stands, as they are reached through it.
  // It is also needed for the relay object, which goes first.
  auto client = server->Get<NetworkRoleClient>();
  auto data = server->Get<NetworkRoleData>();
  DestroyNow(server->Get<RelayObject>());  // the room forgets him
  DestroyNow(client);
  DestroyNow(server);
  DestroyNow(data);
}

void MemberHeroes::ShowSide(EntityPlayerMain& hero, Color light) {
  CommonUtil::ChangeColor(hero.m_EntityGo, light, 3);
  hero.m_ActorCtrl->materialChangeCtrl->Init();  // a hit doesn't take it away
}

// Shuffles the start points by the seed. Machines with the same seed and the same list get the
// same order, so they can place heroes by index without sending positions.
std::vector<Handle<SceneObject>> MemberHeroes::StartPoints(int32 seed) {
  auto points = XoqComplexRefresh::instance ? XoqComplexRefresh::instance->GetGroupPos(1) : XoqComplexRefresh::Points();
  if (points.empty()) Console::Error("The level has no start points for heroes");
  SeededRandom draw(seed);
  const auto count = static_cast<int32>(points.size());
  // Each place swaps with itself or a later one: of 3 points, the first draws among 0 to 2, the
  // second among 1 and 2. Places already drawn aren't touched again.
  for (int32 i = 0; i < count; i++)
    std::swap(points[static_cast<size_t>(i)], points[static_cast<size_t>(draw.Range(i, count))]);
  return points;
}

void MemberHeroes::Place(EntityBase& hero, const std::vector<Handle<SceneObject>>& points, size_t index) {
  // StartPoints may return an empty list after its error; the hero then stays where he is.
  if (points.empty()) return;
  // An index past the end takes the first point: with 4 points, index 5 gives point 0, which that
  // hero shares with the one at index 0.
  auto point = points[index < points.size() ? index : 0];
  hero.SetPosition(point->Position(), point->Forward());
}
