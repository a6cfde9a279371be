// Monsters die: groups are filled up, others follow them, and with the last the battle is won.
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/action/FSMMessage.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Heroes.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_drop_item.pb.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "cs/cs_event.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/TableEnums.h"
#include "data/data_abyss.pb.h"
#include "data/data_battle.pb.h"
#include "data/data_foe.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_role_resource.pb.h"
#include "features/challenges/DefBossManager.h"
#include "features/guild/GuildData.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/quests/QuestNetInfo.h"
#include "features/session/RelaySceneClient.h"
#include "fx/EffectManager.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "net/send/Guild.h"
#include "net/send/Levels.h"
#include "net/send/Quests.h"
#include "net/send/Unsent.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// Books the death of monsters and carries a battle from one group to the next until it is won.
// OnMonsterDieHandler rewards special foes, then finds the group in enemyList: one with foes left
// may call the next, an empty one goes to GroupIsOver. That starts the groups which waited for it
// or, when nobody must be killed any more, ends the battle through FinishBattleWithSendEvent. The
// drop is asked of the server, and OnFoeFinishDropHandler scatters it at dropPos, which therefore
// has to be set before the request.
constexpr const char* kHealEffect = "npc_Odalf_hh_hit_eff";
constexpr float kPlunderCountDown = 10;  // s

void RewardForImage(QuestCompleteType deed, int32 level) {
  CClientSendMessage::SendQuestInfoUpdateReq(deed, 1, level, 0);
  for (auto& hero : Heroes::OfOurSide()) {
    hero->roleInfo->RecoverHP(0.3f, hero);
    EffectManager::Instance()->PlayEffect(hero, kHealEffect, Vector3::up, 1);
  }
}

bool IsFriendly(const FoeData& group) {
  auto monster = DataManager::Instance()->GetMonsterProperty(group.roleid);
  auto resource = monster ? DataManager::Instance()->GetRoleResource(monster->role_res_id(), -1) : nullptr;
  // If either row is missing the group counts as hostile, and so it can keep a battle going.
  return resource && resource->camp() == Data::CampFRIENDLY;
}

bool MustBeKilled(const BattleSceneManager::Foes& groups) {
  // Groups that haven't been started count as well, as long as they have foes left; one such group
  // is enough.
  return std::ranges::any_of(groups, [](auto& entry) {
    return entry.value->foe->isneedkilled() && entry.value->leftMount() > 0 && !IsFriendly(*entry.value);
  });
}

// His helpers may outlive him.
bool HadBoss(const BattleSceneManager::Foes& groups) {
  return std::ranges::any_of(groups, [](auto& entry) {
    auto row = DataManager::Instance()->GetMonsterProperty(entry.value->roleid);
    return row && row->monster_type() == static_cast<int32>(MonsterType::BOSS);
  });
}

bool ArePassed(const BattleSceneManager::Foes& groups, const std::string& batches) {
  // All the groups named have to be empty: "3,5" holds as soon as neither 3 nor 5 has anyone left.
  // An unknown id is logged and doesn't hold anybody up.
  for (auto& part : Split(batches, ',')) {
    auto* before = groups.Find(Ex::ParseInt(part));
    if (!before)
      Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "A foe waits for an unknown group: " + part);
    else if ((*before)->leftMount() != 0)
      return false;
  }
  return true;
}

}  // namespace

void BattleSceneManager::OnMonsterDieHandler(const Message<MsgConst>& message) {
  // Without a number in the message it is 0, which the check for strays below takes for a monster
  // that belongs to no group.
  const int32 groupId = message.data.Or(0);
  auto monster = message.sender.As<EntityMonsterNormal>();
  // Comes before the search for the battle, since special foes may belong to none and would
  // otherwise miss their reward at the return below.
  if (monster) Guard("the reward for a special foe", [&] { RewardSpecialFoe(monster); });

  auto battle = std::ranges::find_if(enemyList, [&](auto& entry) { return entry.value.contains(groupId); });
  Logger::Debug(LoggerChannel::FIGHTING_CHANNEL, "monster die " + std::to_string(groupId));
  CheckFriendState();
  if (battle == enemyList.end()) {
    // Amid a wave its next foes may still be on their way.
    if (IsBattleFinish) SetHaveBattleEntiy(CheckFightEntiy());
    if (groupId)  // helpers, invaders and the like are of none
      Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "A monster has died that belongs to no battle");
    return;
  }
  const int32 battleId = battle->key;
  const Foes groups = battle->value;  // the same records, whatever becomes of the list
  auto group = groups.at(groupId);
  // Counted before leftMount is asked, so that this death is included.
  group->dieMount++;
  dieMonster_[group->roleid]++;
  QuestNetInfo::killCount++;
  CClientSendMessage::SendInstanceNtf(Proto::CS::ET_KillMonster, group->roleid, 1);
  Logger::Warn(LoggerChannel::FIGHTING_CHANNEL, "dieMount " + std::to_string(group->dieMount));
  if (group->leftMount() != 0) {
    // With isCreateAll nothing more has to be called; the group just waits for the remaining
    // deaths.
    if (!group->isCreateAll()) StartRoutine(CreateMonster(MonsterOrder::Next(*group)));
    return;
  }
  GroupIsOver(battleId, groups, *group, monster);
}

void BattleSceneManager::GroupIsOver(int32 battleId, const Foes& groups, const FoeData& group,
                                     Handle<EntityMonsterNormal> killed) {
  if (!group.foe->msg_noti().empty())
    BattleLogicManager::Instance()->SendStateEvent(group.foe->msg_noti(), Vector3::zero, nullptr, 0,
                                                   FSMMessageType::ALL, FSMMessageTarget::ALL, FSMExcuteType::MESSAGE,
                                                   "", "");
  if (MustBeKilled(groups)) {
    for (auto& [id, waiting] : groups) {
      // Skips groups that have been started or have nobody left, and those marked "0", which no
      // death calls in from here.
      if (waiting->isInit || waiting->leftMount() == 0 || waiting->foe->passedbatches() == "0") continue;
      if (!ArePassed(groups, waiting->foe->passedbatches())) continue;
      // Set before the routine starts, or the next death could call the same group a second time.
      waiting->isInit = true;
      MonsterOrder order = MonsterOrder::First(*waiting);
      order.bloodEnable = true;
      order.fourattribute = -1;
      StartRoutine(CreateMonster(order));
    }
    return;
  }
  // In PvP an emptied field doesn't end the battle here.
  if (GameAppStateManager::IsIn(GameAppState::BattlePVP)) return;
  FinishBattleWithSendEvent(killed, battleId);
  // Set even if other battles remain in enemyList; the call above sets it only when the list has
  // become empty.
  IsBattleFinish = true;
}

void BattleSceneManager::RewardSpecialFoe(Handle<EntityMonsterNormal> monster) {
  switch (monster->monsterCreateType) {
    case MonsterCreateType::AbyssGrave:
      // Until the grave is complete nothing below happens: no drop, no healing and no message to
      // the level.
      if (!BattleLogicManager::Instance()->AbyssGraveComplete()) break;
      // Not his level: that changes with the world, and likenesses have the same.
      if (auto abyss = DataManager::Instance()->GetAbyssBydifficlut(Store()->InstEnterData()->monster_level()))
        SceneDropingManager::Instance()->RolecombatDrop(monster, abyss->monster_level());
      SceneDropingManager::CountOpened();
      for (auto& hero : Heroes::OfOurSide()) hero->roleInfo->HPMax();
      XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::TombMonsterDie,
                                   {std::to_string(monster->refreshid)});  // the grave is done with
      break;
    case MonsterCreateType::LuanRu: RewardForImage(QuestCompleteType::CampLuanru, 0); break;
    case MonsterCreateType::Grave: RewardForImage(QuestCompleteType::CampGrave, Store()->InstEnterId()); break;
    case MonsterCreateType::Plunder: EndPlunder(monster->tempInfo.Or<uint64>(0), monster->EmissionLockPostion()); break;
    default: break;
  }
}

void BattleSceneManager::EndPlunder(uint64 member, Vector3 place) {
  auto guild = Store()->GuildNetInfo();
  // A member is paid for once: he is erased below, and a second call for him ends here.
  if (!guild->PlunderMemberDic.contains(member)) return;
  dropPos = place;
  guild->PlunderMemberDic.erase(member);
  auto instance = Store()->InstEnterData();
  // The countdown starts only when the last member has fallen, which is why the erasing comes
  // first.
  if (instance && instance->chapter_type() == Proto::CS::IT_GuildPlunder && guild->PlunderMemberDic.empty())
    if (auto panel = GameUIRoots::Get<FightUICommonPanel>())
      guildPlunderFinishCoro = StartRoutine(panel->StartTimeCountTask(kPlunderCountDown));
  const bool isFirst = std::exchange(guild->isFirstPlunder, false);  // another may fall before the answer is there
  isFirst ? CClientSendMessage::SendGuildHURewardFirstPlunderReq(member)
          : CClientSendMessage::SendGuildHURewardPlunderReq(member);
}

// ---- Won

void BattleSceneManager::FinishBattleWithSendEvent(Handle<EntityMonsterNormal> killed, int32 groupId) {
  auto store = Store();
  auto hero = AppGlobal::m_MainPlayer;
  AppGlobal::IsCheckFightingArea = false;
  SetHaveBattleEntiy(CheckFightEntiy());
  isFirstMonsterCreate = false;
  hero->SetHeroYPosInScene(nullptr);
  if (auto* groups = enemyList.Find(groupId)) {
    // Asked before the erasing, which makes the pointer invalid.
    if (HadBoss(*groups)) BattleLogicManager::Instance()->BossFightEnd();
    enemyList.erase(groupId);
  }
  // -1 stands for no single battle but ends them all; otherwise the fight is over only when the
  // last entry has gone.
  if (groupId == -1 || enemyList.empty()) {
    IsBattleFinish = true;
    enemyList.clear();
  }
  auto defence = DefBossManager::Instance();
  // While the defence runs, neither the level nor the server hears of a finished battle; the
  // defence is told instead, and only if a monster's death was the cause.
  if (!defence->BattleStart) {
    if (DataManager::Instance()->GetCurrentInstType() != Proto::CS::IT_Active)
      StartRoutine(SendToSceneEditorBattleFinish(groupId));
    const bool isWon = groupId != -1;  // not by leaving, nor by the clock
    if (isWon && !store->IsCollectLimit) {
      // Remembered now, because the reply comes later and the hero may have moved on by then.
      dropPos = hero->GetPos();
      CClientSendMessage::SendBattleFoeFinishReq(store->InstEnterId(), store->LevelDif(), store->InstanceSpaceId,
                                                 CurBattleIndex);
    }
  } else if (killed) {
    defence->DefBossBattleFinish(killed->EmissionLockPostion());
  }
  Message<MsgConst> finish;
  finish.type = MsgConst::Msg_FinishBattle;
  finish.data = groupId;
  if (killed) finish.sender = killed;
  MessageDispatcher<MsgConst>::SendMessage(std::move(finish));
  // Called directly and not by CheckFriendState, so the allies turn to their leaders even if
  // fighters are left.
  BattleLogicManager::Instance()->FinishBattle(hero);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_FightGuideHideInfo, 0);
  BattleLogicManager::Instance()->ClearMonsterAIEvent(-1);
}

Routine BattleSceneManager::SendToSceneEditorBattleFinish(int32 id) {
  // Waits for the end of the frame, so the level hears of it after the rest of
  // FinishBattleWithSendEvent has run.
  AWAIT(EndOfFrame());
  // Only the host of a PvP game goes by way of the network server; everyone else tells his own
  // level.
  if (AppGlobal::isInPvp && AppGlobal::isServer())
    RelaySceneClient::Instance->netServer->BattleFinishServerRpc(id);
  else
    XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::LevelBattleFinish, {std::to_string(id)});
}

void BattleSceneManager::FinishBattle() {
  AppGlobal::SetGameTimeSpeed(normalTimeScale);
  foeDic.clear();
  enemyList.clear();
}

void BattleSceneManager::OnFoeFinishDropHandler(const Message<MsgConst>& message) {
  auto reply = message.data.As<Shared<Proto::CS::BattleFoeFinishRes>>();
  if (!reply || !*reply) return;
  // Handbook pages are counted besides being dropped: they stay in the list that DropBoom gets.
  for (auto& item : (*reply)->drop_reward())
    if (item.data_id() == kHandbookPage) SetHandbookDrop(item);
  SceneDropingManager::Instance()->DropBoom((*reply)->drop_reward(), dropPos);
}

void BattleSceneManager::SetHandbookDrop(const Proto::Com::InstanceDropItem& item) {
  auto handbook = HandbookDataMgr::Instance();
  // The limit is checked before adding, so one stack may pass it. With 7 in the bag, 2 counted and
  // a cost of 10, a stack of 3 raises the count to 5; the next page finds 12 and adds nothing.
  if (handbook->HandbookBagCount() + handbook->InstMaterialCount < handbook->HandbookCostCount())
    handbook->InstMaterialCount += item.item_count();
}
