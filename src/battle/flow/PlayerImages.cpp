// Other players as monsters: invaders, who lies in graves, whom a bell calls, and whose guild is plundered.
#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/skill/SoulManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "com/com_drop_item.pb.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/data_rolecombatinfo.pb.h"
#include "engine/scene/Random.h"
#include "features/challenges/DefBossManager.h"
#include "features/guild/GuildData.h"
#include "features/session/NetworkMonsterServer.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "net/records/GuildAltars.h"
#include "net/records/OtherRoles.h"
#include "net/send/Levels.h"
#include "net/send/Roles.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// The table row is found by three keys: the role's job, the job of its skill link (0 when it has
// no link data) and the camp. So one player may stand as a different monster when invading than
// when fighting as a friend. If no row fits, the three keys go to the error log and 0 comes back.
int32 MonsterOf(const Proto::CS::OtherRoleInfoRes& role, Data::Camp camp) {
  const int32 job = role.roleinfo().role_job();
  auto links = GetSkillLinkInfo(role);
  const int32 style = links ? links->job : 0;
  if (auto row = DataManager::Instance()->GetRoleCombatinfo(job, style, camp)) return row->monster_id();
  Console::Error("no monster stands for this role: " + std::to_string(job) + ":" + std::to_string(style) + ":" +
                 std::to_string(camp));
  return 0;
}

// The level follows who comes out of its invasion points.
void TellLevel(const ImageBirth& birth) {
  auto send = [&](XoqTriggerActionType action) {
    XoqEventManager::SendToLevel("LevelEvents", action, {std::to_string(birth.refreshid)});
  };
  // Kinds other than these three tell the level nothing.
  switch (birth.createType) {
    case MonsterCreateType::Grave: return send(XoqTriggerActionType::TombMonsterShow);
    case MonsterCreateType::LuanRu: return send(XoqTriggerActionType::InvadesMonsterShow);
    case MonsterCreateType::RingBell:
      send(XoqTriggerActionType::BellMonsterShow);
      // A bell has a second effect: the server hears whose image came, and in which instance and
      // difficulty.
      return CClientSendMessage::InvatesSendMailReq(Proto::CS::IT_Bell, true, 0,
                                                    birth.otherRoleInfoRes->roleinfo().id(), Store()->InstEnterId(),
                                                    Store()->LevelDif());
    default: return;
  }
}

}  // namespace

// The birth is taken by value because the monster id is filled in here. The routine gets its own
// copy too, since it reads the birth again after its delay, when the caller's variables may be
// gone.
void BattleSceneManager::CreateM(ImageBirth birth) {
  // The monster's kind and attributes both come from the role, and the routine reads it without
  // another check.
  if (!birth.otherRoleInfoRes) return Console::Error("no image without its player");
  birth.monsterID = MonsterOf(*birth.otherRoleInfoRes, birth.camp);
  StartRoutine(CreateMonsterLuanru(birth));
}

Routine BattleSceneManager::CreateMonsterLuanru(ImageBirth birth) {
  AWAIT(Seconds(birth.delay));
  // Looked up after the delay, by kind. A body that was loaded in advance only gets the player's
  // attributes; otherwise a new monster is built with model and attributes together.
  auto monster = AppGlobal::ActiveGameWrold->GetPreloadMonster(birth.monsterID);
  if (monster) {
    monster->isFixedAI = birth.isFixedAI;
    monster->monsterInfo->initPlayerAttr(birth.monsterID, birth.otherRoleInfoRes);
  } else {
    monster = AppGlobal::ActiveGameWrold->Make<EntityMonsterNormal>();
    monster->isFixedAI = birth.isFixedAI;
    monster->CreaterUserPlayerAttr(birth.monsterID, birth.otherRoleInfoRes, birth.camp);
  }
  // Sent while the refresh id, role, create type, place and hit points are still to be set, so a
  // listener must not count on them here.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_MonsterCreated, 0, monster);
  monster->SacrificeSavior = birth.SacrificeSavior;
  monster->treasureNum = birth.treasureNum;
  monster->refreshid = birth.refreshid;
  // -1 marks an image that belongs to no refresh point, so the level has nothing to react to.
  if (birth.refreshid != -1) TellLevel(birth);
  monster->isRoleMonster = static_cast<bool>(birth.otherRoleInfoRes);
  monster->otherRoleInfoRes = birth.otherRoleInfoRes;
  monster->monsterCreateType = birth.createType;
  const bool isPlundered = birth.createType == MonsterCreateType::Plunder;
  // Keeps the id of the plundered guild member on the monster.
  if (isPlundered) monster->tempInfo = birth.otherRoleInfoRes->roleinfo().id();
  UnitMonsterInfo& unit = *monster->monsterInfo;
  // CampNONE keeps the camp that the attributes gave. This must come before the camp test below,
  // which reads the unit and not the birth.
  if (birth.camp != Data::CampNONE) unit.Kyv2NewCamp = birth.camp;
  monster->setPosition(birth.mPos);
  monster->Show();
  if (unit.Kyv2NewCamp != Data::CampFRIENDLY) SetHaveBattleEntiy(true);
  BattleLogicManager::Instance()->AddEntity(monster);
  SoulManager::Instance()->CreateMonsterSoul(monster);
  // A plundered member takes no share of the level's drops, which are counted for its own
  // monsters. His rewards arrive through HandleMsgPlunder.
  if (!isPlundered) SceneDropingManager::Instance()->CreateMonsterDrop(monster);
  // hpPercent is a fraction of 1: 0.5 with a maximum of 2000 leaves 1000. The maximum is known
  // only after the attributes are set above.
  unit.SetHp(ToInt(birth.hpPercent * static_cast<float>(unit.HpMax())));
  DefBossManager::Instance()->OtherPlayerList.push_back(monster);
  const bool isOfAll = AppGlobal::isInPvp && birth.createType == MonsterCreateType::LuanRu;  // only the host has one
  if (isOfAll) NetworkMonsterServer::Share(monster);
}

// Builds an enemy image at once, without the delay, place, drops and registration that
// CreateMonsterLuanru adds. The role must not be null.
void BattleSceneManager::CreatImage(Shared<Proto::CS::OtherRoleInfoRes> otherRoleInfoRes, int32 IsSwitch) {
  auto monster = AppGlobal::ActiveGameWrold->Make<EntityMonsterNormal>();
  monster->CreaterUserPlayerAttr(MonsterOf(*otherRoleInfoRes, Data::CampENERMY), otherRoleInfoRes, Data::CampENERMY);
  Store()->IsSwitch = IsSwitch;
}

Handle<SceneObject> BattleSceneManager::GetRandomTransformAroundPlayer() {
  // The offset follows the world's axes, not the way the hero faces. With the hero at x 10 and z
  // 5, the place lies at x 8 to 12 and z 6 to 7, at his own height.
  return MarkPlace(
      AppGlobal::m_MainPlayer->GetPos() + Vector3{Random::Range(-2.0f, 2.0f), 0, Random::Range(1.0f, 2.0f)},
      Quaternion());
}

// ---- Guild plunder

void BattleSceneManager::CreateGuildPlunder(uint64 role_id, Handle<SceneObject> place) {
  // Kept in a member because the answer travels as a UI message that carries only the role.
  // HandleOtherRoleInfo reads the place from here, so it is that of the latest call.
  guildPlunderPos = place;
  auto come = [](const Shared<Proto::CS::OtherRoleInfoRes>& role) {
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::OtherRole_Info, 0, role);
  };
  CClientSendMessage::SendGetOtherRoleInfoReq(role_id, false, come, false);
}

void BattleSceneManager::HandleOtherRoleInfo(const Message<UIMsg>& message) {
  auto role = message.data.As<Shared<Proto::CS::OtherRoleInfoRes>>();
  // OtherRole_Info may concern a role that has nothing to do with plunder. Only members listed for
  // plunder become monsters.
  if (!role || !Store()->GuildNetInfo()->PlunderMemberDic.contains((*role)->roleinfo().id())) return;
  // Without a given place he comes up near the hero.
  CreateM({.mPos = guildPlunderPos ? guildPlunderPos : GetRandomTransformAroundPlayer(),
           .camp = Data::CampENERMY,
           .createType = MonsterCreateType::Plunder,
           .otherRoleInfoRes = *role});
}

void BattleSceneManager::HandleMsgPlunder(const Message<UIMsg>& message) {
  auto rewards = message.data.As<std::vector<ItemsItem>>();
  std::vector<Shared<Proto::Com::InstanceDropItem>> items;
  for (auto& reward : *rewards) {
    items.push_back(MakeShared<Proto::Com::InstanceDropItem>());
    items.back()->set_data_id(reward.Id);
    items.back()->set_item_count(reward.RealCount());
  }
  auto drops = SceneDropingManager::Instance();
  // The list grows with each message. It shares its item objects with the drop below, so a change
  // to one of them shows in both.
  drops->guildPlunderDropList.insert(drops->guildPlunderDropList.end(), items.begin(), items.end());
  drops->DropBoom(items, dropPos);
}
