/*
 * Sets up an NPC from its table row: a friendly unit with level 1 and 1 HP, its talks, its names
 * and its quests. init loads the row through Init4Store first, as everything after it reads
 * npcProperty. Talks are chosen once, during init, by a draw and by the instances passed so far.
 * The quest lists are a snapshot that UpdateQuests renews and NpcTaskState reads.
 */
#include "battle/unit/UnitNpcInfo.h"

#include "battle/entity/player/EntityPlayerNPC.h"
#include "com/com_quest.pb.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/common/Draws.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_npc_property.pb.h"
#include "data/data_role_resource.pb.h"
#include "data/data_talk.pb.h"
#include "engine/scene/Random.h"
#include "level/XoqComplexLevelConfig.h"
#include "net/NetDataMgr.h"

namespace {

// The table keeps lengths as whole hundredths: 250 is 2.5.
float Units(int32 hundredths) { return static_cast<float>(hundredths) / 100; }

}  // namespace

Handle<EntityPlayerNPC> UnitNpcInfo::entity() const { return owner.As<EntityPlayerNPC>(); }

void UnitNpcInfo::init(int32 uid) {
  UnitBaseInfo::init(uid);
  Init4Store(uid);
  camp = UnitCamp::NEUTRAL_FRIENDLY;
  unitType = UnitType::Npc;
  SetLevel(1);
  RoleNetInfo().mutable_base_layer()->set_hp(1);
  SetHp(1);
  InitTalks();
  roleResource = DataManager::Instance()->GetRoleResource(npcProperty->res_id(), -1);
  RefreshName();
  UpdateQuests();
}

// Enough for what is read straight from the row, such as heights and radii. ModelPath also needs
// roleResource, which init sets. The id must be in the table, since the other methods don't check
// the row.
void UnitNpcInfo::Init4Store(int32 uid) {
  property_id = uid;
  npcProperty = DataManager::Instance()->GetNpcProperty(uid);
}

void UnitNpcInfo::InitTalks() {
  auto data = DataManager::Instance();
  const auto calls = Split(npcProperty->call_id(), ',');
  // One of the listed calls is drawn, then its lines are followed through next_talk_id: 11 -> 12
  // -> 0 gives two lines. The chain in the table has to end in 0; at a missing line the ones found
  // so far are kept.
  int32 call = Ex::ParseInt(calls[static_cast<size_t>(Random::Range(0, static_cast<int32>(calls.size())))]);
  while (call) {
    auto line = data->GetTalkByID(call);
    if (!line) {
      Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "There is no talk ", call);
      break;
    }
    CallString.push_back(line);
    call = line->next_talk_id();
  }
  if (const int32 first = npcProperty->first_talking_id()) FirstTalkData = data->GetAllTalkByID(first);
  if (npcProperty->talking_id().empty()) return;
  if (const int32 talk = TalkIdByInstances(npcProperty->talking_id())) TalkData = data->GetAllTalkByID(talk);
}

int32 TalkIdByInstances(const std::string& text) {
  const auto parts = Split(text, '|');
  if (parts.size() == 1) return Ex::ParseInt(parts[0]);
  if (parts.size() > 2) {
    Console::Error("An NPC's talks can't be read: " + text);
    return 0;
  }
  const auto talks = Split(parts[0], ',');
  size_t passed = 0;
  // For "101,102,103|2001,2002": nothing passed gives 101, 2001 passed gives 102, both give 103.
  // Counting stops at the first instance not passed, so 2002 without 2001 still gives 101. If more
  // are passed than there are further talks, the result is 0, for no talk.
  for (auto& instance : Split(parts[1], ',')) {
    if (!Store()->IsInstancePass(Ex::ParseInt(instance), 1)) break;
    passed++;
  }
  return passed < talks.size() ? Ex::ParseInt(talks[passed]) : 0;
}

void UnitNpcInfo::RefreshName() {
  TitleName = GetUIText(npcProperty->title());
  SetName(GetUIText(npcProperty->name()));
}

std::string UnitNpcInfo::ModelPath() const { return roleResource->prefab(); }
Vector3 UnitNpcInfo::NavPosition() const {
  const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(npcProperty->nav_refreshid());
  return places.empty() ? Vector3::zero : places[0]->Position();
}
float UnitNpcInfo::Height() const { return Units(npcProperty->height()); }
float UnitNpcInfo::CallRadius() const { return Units(npcProperty->call_radius()); }
float UnitNpcInfo::InteractionRadius() const { return Units(npcProperty->interaction_radius()); }
bool UnitNpcInfo::isCallSuccess() const { return CommonUtil::IsRadomTrue(npcProperty->call_random()); }

void UnitNpcInfo::UpdateQuests() {
  // Builds each list anew, so quests that are no longer open drop out. An id of 0 stands for no
  // quest and is skipped before the store is asked.
  auto collect = [](const std::string& ids, auto isOpen) {
    std::vector<Ptr<Data::Quest>> quests;
    for (auto& text : Split(ids, ','))
      if (const int32 id = Ex::ParseInt(text); id && isOpen(id)) quests.push_back(DataManager::GetTaskById(id));
    return quests;
  };
  auto net = Store();
  CurrentAcceptQuests = collect(npcProperty->accept_quest_id(), [&](int32 id) { return net->IsTaskCanAccept(id); });
  CurrentCompletedQuests = collect(npcProperty->completed_quest_id(), [&](int32 id) {
    return net->IsTaskCanCompleted(id, Proto::Com::TaskType::TaskType_Story);
  });
}

UnitNpcInfo::NPCTaskState UnitNpcInfo::NpcTaskState() const {
  // A quest to hand in goes before one to accept when there are both. The answer is as old as the
  // last UpdateQuests.
  if (!CurrentCompletedQuests.empty()) return NPCTaskState::FINISH_TASK;
  return CurrentAcceptQuests.empty() ? NPCTaskState::COMMON : NPCTaskState::ACCEPT_TASK;
}
