// Between the stages of a boss's life: quick-time events and rides. And how the hero wakes a sleeping monster.
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/VectorString.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/FightRules.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/Logger.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_monster_property.pb.h"
#include "data/data_role_qte_action.pb.h"
#include "data/data_role_riding.pb.h"
#include "engine/physics/Collider.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/session/NetworkMonsterServer.h"
#include "features/session/NetworkRoleServer.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqTriggerEvent.h"

namespace {

// The name ties two methods together: AddAwakeEventTrigger creates a child of the model under it,
// and HandleTriggerAwakeMonsterEvent finds that child by it to destroy it.
constexpr const char* kAwakeTrigger = "Monster_Event_Trigger";

// The entry of a stage, counted from 1, in a list separated by commas.
std::optional<std::string> EntryOfStage(const std::string& list, int32 stage) {
  // With "11:21,12:22", stage 2 gives "12:22", while stages 0 and 3 give nothing. Callers take
  // nothing to mean that the stage has no event.
  const auto entries = Split(list, ',');
  if (list.empty() || stage < 1 || stage > static_cast<int32>(entries.size())) return std::nullopt;
  return entries[static_cast<size_t>(stage - 1)];
}

struct QteActions {
  int32 monster = 0, player = 0;
};
// An entry reads "monster:player", so "12:22" gives action 12 to the monster and 22 to the hero.
// The table must write both halves, as each is read without a test.
std::optional<QteActions> QteActionsOf(const UnitMonsterInfo& boss) {
  auto entry = EntryOfStage(boss.monsterProperty->qte_actions(), boss.CurHpStage);
  if (!entry) return std::nullopt;
  const auto actions = Split(*entry, ':');
  return QteActions{Ex::ParseInt(actions.at(0)), Ex::ParseInt(actions.at(1))};
}

// Null has two causes: the stage has no entry, which is normal and stays silent, or the table
// lacks a row for this hero and series, which is logged. Callers must test for it.
Ptr<Data::RoleQteAction> QteRow(const UnitMonsterInfo& boss, Handle<EntityPlayerMain> player) {
  const auto actions = QteActionsOf(boss);
  if (!actions) return nullptr;
  const int32 role = player->roleInfo->property_id;
  auto row = DataManager::Instance()->GetRoleQteAction(role, actions->player);
  if (!row)
    Console::Error("There is no quick-time action for hero " + std::to_string(role) + ", series " +
                   std::to_string(actions->player));
  return row;
}

// Unlike QteRow this doesn't look at the stage: one row for the hero and the monster's role_res_id
// serves both getting up and getting down.
Ptr<Data::RoleRiding> RidingRow(const UnitMonsterInfo& boss, Handle<EntityPlayerMain> player) {
  const int32 role = player->roleInfo->property_id;
  auto row = DataManager::Instance()->GetRoleRidingAction(role, boss.monsterProperty->role_res_id());
  if (!row)
    Console::Error("There is no riding action for hero " + std::to_string(role) + " on monster " +
                   std::to_string(boss.monsterProperty->id()));
  return row;
}

// Place and angles, separated by a comma; zero for anything else.
void ReadCamera(const std::string& text, Vector3& pos, Vector3& eluangle) {
  // Text without exactly two parts leaves both vectors as they were, so callers clear them first.
  // Angles are in hundredths too: "150|0|0,0|9000|0" gives the place (1.5, 0, 0) and the angles
  // (0, 90, 0).
  const auto parts = Split(text, ',');
  if (parts.size() != 2) return;
  pos = ParseVectorString(parts[0]);
  eluangle = ParseVectorString(parts[1]);
}

// Each call adds a component of its own, so one object can answer entering and leaving on several
// channels.
void AddTrigger(Handle<SceneObject> place, const char* channel, XoqTriggerEventType when, XoqTriggerActionType action,
                const std::string& param) {
  auto trigger = place->Add<XoqTriggerEvent>();
  trigger->eventName = channel;
  trigger->triggerOn = when;
  trigger->action = action;
  trigger->count = -1;
  trigger->actionParams = {param};
}

}  // namespace

// ---- Quick-time events

void EntityMonsterNormal::InitQTEPos() {
  // The entry is the id of a group of places in the level, and the monster moves to the first of
  // them. Without an entry or a place it stays where it is.
  auto group = EntryOfStage(monsterInfo->monsterProperty->qte_pos(), monsterInfo->CurHpStage);
  if (!group) return;
  const auto places = XoqComplexLevelConfig::Instance()->GetGroupPosByID(Ex::ParseInt(*group));
  if (!places.empty()) setPosition(places[0]);
}

Vector3 EntityMonsterNormal::GetQTEDistance(Handle<EntityPlayerMain> player, int32& direc) {
  // Set before the lookup, because without a row nothing else writes it. With a row,
  // ParseVectorString overwrites it: "150|0|-50|-1" gives (1.5, 0, -0.5) and -1.
  direc = 1;
  auto row = QteRow(*monsterInfo, player);
  return row ? ParseVectorString(row->pos(), &direc) : Vector3::zero;
}

void EntityMonsterNormal::GetQTECameraInit(Handle<EntityPlayerMain> player, Vector3& pos, Vector3& eluangle) {
  pos = eluangle = Vector3::zero;
  if (auto row = QteRow(*monsterInfo, player)) ReadCamera(row->camera_pos(), pos, eluangle);
}

void EntityMonsterNormal::StartQTE(Handle<EntityPlayerMain> player) {
  const auto actions = QteActionsOf(*monsterInfo);
  if (!actions) return;
  // Each side gets its own action number from the same entry. The hero's event also carries this
  // monster, so that his state knows its partner.
  ForceSendEvent(StateEventType::FSM_EVENT_QTE_START, {actions->monster});
  player->SendEvent(StateEventType::FSM_EVENT_QTE_START, {actions->player, this});
  SetShadowVisible(false);
  // The number of entries marks the last event: with "11:21,12:22" the message goes out at stage 2
  // and not at stage 1.
  const auto stages = Split(monsterInfo->monsterProperty->qte_actions(), ',').size();
  if (monsterInfo->CurHpStage == static_cast<int32>(stages))
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_BeginLastQTE, 0);
}

void EntityMonsterNormal::FinishQTE() {
  // A monster that died during the event gets no finish event, but its shadow, hidden by StartQTE,
  // comes back either way.
  if (!monsterInfo->IsDie) ForceSendEvent(StateEventType::FSM_EVENT_QTE_FINISH);
  SetShadowVisible(true);
}
void EntityMonsterNormal::FailQTE() { ForceSendEvent(StateEventType::FSM_EVENT_QTE_FAIL); }

void EntityMonsterNormal::resumeQTEHP(int32 hpPercent) {
  // The share is added to the health that is left; the percentage isn't the new level of health.
  monsterInfo->SetHp(monsterInfo->Hp() + HpShare(*monsterInfo, hpPercent));
  Logger::Debug(LoggerChannel::FIGHTING_CHANNEL, "Hp restored after a quick-time action:", monsterInfo->Hp());
}

void EntityMonsterNormal::EnterNextStage(int32 hurtPercent) {
  UnitMonsterInfo& info = *monsterInfo;
  if (info.CurHpStage > info.MaxHpStage)
    return Logger::Warn(LoggerChannel::FIGHTING_CHANNEL, "A monster is already in its last stage: ", info.CurHpStage,
                        " ", info.MaxHpStage);
  // The stage goes up before the loss is taken, so whatever reads CurHpStage from here on, such as
  // the lookups by stage above, finds the new entry.
  info.CurHpStage++;
  const int32 loss = HpShare(info, hurtPercent);
  info.SetHp(info.Hp() - loss);
  // Health below 1 counts as death. The flag is set before ShowLoss and Die, and the loss is shown
  // even when it kills.
  info.IsDie = info.Hp() < 1;
  ShowLoss(loss);
  if (info.IsDie) Die();
}

// ---- Riding

Vector3 EntityMonsterNormal::GetRidingDistance(Handle<EntityPlayerMain> player, bool isUp, int32& direc) {
  direc = 1;
  auto row = RidingRow(*monsterInfo, player);
  if (!row) return Vector3::zero;
  // For "100|0|0,0|0|-200|-1" getting up gives (1, 0, 0) with direction 1, and getting down gives
  // (0, 0, -2) with direction -1. With fewer than two parts the result is zero and the direction
  // stays 1.
  const auto parts = Split(row->pos(), ',');  // up, down
  if (parts.size() >= 2) return ParseVectorString(parts[isUp ? 0 : 1], &direc);
  Console::Error("A riding position can't be read: " + row->pos());
  return Vector3::zero;
}

void EntityMonsterNormal::GetRidingCameraInit(Handle<EntityPlayerMain> player, bool isUp, Vector3& pos,
                                              Vector3& eluangle) {
  // Cleared first, since a missing row or text that ReadCamera can't split would otherwise leave
  // the caller's old values in place.
  pos = eluangle = Vector3::zero;
  if (auto row = RidingRow(*monsterInfo, player))
    ReadCamera(isUp ? row->up_camera_pos() : row->down_camera_pos(), pos, eluangle);
}

// All three riding events take this path: the monster is forced into the event, the hero gets it
// with the monster as its parameter, and then the network is told if need be.
void EntityMonsterNormal::Ride(StateEventType event, Handle<EntityPlayerMain> player) {
  ForceSendEvent(event);
  player->SendEvent(event, {this});
  // Once he is up, all windows know on whom.
  const bool areUp = !m_NetworkMonsterServer || std::exchange(m_NetworkMonsterServer->isRidden, true);
  // The first call on a networked monster finds isRidden still false, sets it and sends nothing
  // here. Later calls, such as fighting or getting down, find it true and pass the event on. The
  // list can be empty because the monster is known by then. A mirror doesn't send.
  if (areUp && player->m_NetworkRoleServer && !player->IsMirror())
    player->m_NetworkRoleServer->JXSendEventparams(event, {});
}
void EntityMonsterNormal::StartRiding(Handle<EntityPlayerMain> player) {
  Ride(StateEventType::FSM_EVENT_RIDING_UP, player);
}
void EntityMonsterNormal::FinishRiding(Handle<EntityPlayerMain> player) {
  Ride(StateEventType::FSM_EVENT_RIDING_DOWN, player);
  // The same message that StartQTE sends at its last entry. Here it follows the getting down,
  // whatever the stage.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_BeginLastQTE, 0);
}
void EntityMonsterNormal::EnterRidingFighting(Handle<EntityPlayerMain> player) {
  Ride(StateEventType::FSM_EVENT_RIDING_FIGHTING, player);
}

// ---- Waking

void EntityMonsterNormal::AddAwakeEventTrigger() {
  if (!m_EntityGo) return Console::Error("A trigger can't be added: the monster has no model");
  auto place = SceneObject::Create(kAwakeTrigger, m_EntityGo);
  // The box is centred half a unit up and is 3 units wide each way, so in height it reaches from
  // -1 to 2 around the model's origin.
  place->localPosition = {0, 0.5f, 0};
  auto area = place->Add<BoxCollider>();
  area->isTrigger = true;
  area->size = Vector3::one * 3;

  using enum XoqTriggerEventType;
  using enum XoqTriggerActionType;
  // Monster 1203 is announced as "monsterTrigger$1203".
  const std::string who = "monsterTrigger$" + std::to_string(monsterInfo->property_id);
  AddTrigger(place, "SceneInteraction", TriggerEnter, SI_Enter_JHArea, who);
  AddTrigger(place, "SceneInteraction", TriggerExit, SI_Exit_JHArea, who);
  // Entering switches the object of this name on and the next line switches it off on leaving, so
  // the two names must stay equal.
  AddTrigger(place, "LevelControllerEvents", TriggerEnter, LevelController_EnableObj, "Push_check_RecieveMonster");
  AddTrigger(place, "LevelControllerEvents", TriggerExit, LevelController_DisableObj, "Push_check_RecieveMonster");

  // Both listeners stay until the monster is woken. Removal has to name the same method and object
  // as here.
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_TriggerAwakeMonsterEvent,
                                           On<&EntityMonsterNormal::HandleTriggerAwakeMonsterEvent>(this));
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_CheckMonsterInfoEvent,
                                           On<&EntityMonsterNormal::HandleCheckMonsterInfoEvent>(this));
}

void EntityMonsterNormal::HandleTriggerAwakeMonsterEvent() {
  // The listeners go before the model is tested, so that they are removed even if the model has
  // gone. Waking therefore works once for each trigger added.
  MessageDispatcher<MsgConst>::RemoveListener(MsgConst::Msg_TriggerAwakeMonsterEvent,
                                              On<&EntityMonsterNormal::HandleTriggerAwakeMonsterEvent>(this));
  MessageDispatcher<MsgConst>::RemoveListener(MsgConst::Msg_CheckMonsterInfoEvent,
                                              On<&EntityMonsterNormal::HandleCheckMonsterInfoEvent>(this));
  if (!m_EntityGo) return Console::Error("The monster's model is gone");
  if (auto trigger = m_EntityGo->Find(kAwakeTrigger)) Destroy(trigger);
}

// No listener is removed here, so the player can look at the monster again and again until it is
// woken.
void EntityMonsterNormal::HandleCheckMonsterInfoEvent() { RoleInfoScreen::SetNpcRoleInfo(this); }
