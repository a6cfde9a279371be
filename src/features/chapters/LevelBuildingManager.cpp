/*
 * Keeps the usable buildings of a level, from placing to removal. A template is loaded, then
 * Register files its copy by row id and gives some types a behaviour object; InitTriggerEvent
 * builds the zone whose events carry the same id. Coming and going are passed on to the behaviour
 * of BuildingID, and IsInInteractionState lets one building be in use at a time. The plain kind is
 * collected by a button, the boss kind invites guild members and later asks the server for a
 * reward.
 */
#include "features/chapters/LevelBuildingManager.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/SceneDropingManager.h"
#include "com/com_drop_item.pb.h"
#include "content/ResourceManager.h"
#include "core/MessageDispatcher.h"
#include "core/common/SceneSearch.h"
#include "core/events/MSG_Invades.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_level_building.pb.h"
#include "engine/physics/CharacterController.h"
#include "features/challenges/DefBossManager.h"
#include "features/chapters/results/LuckyDrawControl.h"
#include "features/guild/InviteMemberControl.h"
#include "level/XoqComplexTrigger.h"
#include "level/XoqTriggerEvent.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "net/send/Quests.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

using Hidden = MessageDispatcher<MSG_Invades>;

static Handle<FightUICommonPanel> Panel() { return GameUIRoots::Get<FightUICommonPanel>(); }

void LevelBuildingManager::Awake() {
  AwakeDontDestroyOnLoad();
  Hidden::AddListener(MSG_Invades::Msg_HideAllInvades, On<&LevelBuildingManager::OnHideAll>(this));
}
void LevelBuildingManager::Init() {
  // Left at true from the last level, it would make the next EnterBulidingEditState return at
  // once.
  IsInInteractionState = false;
  levelBuildingDic.clear();
  levelBuildingGoDic.clear();  // they go with their scene
  levelBuildingTriggerGoDic.clear();
  DefBossManager::Instance()->ResetData();  // a boss left alive would win the next level's fights
}
// Unlike Init, which forgets the objects, this destroys them and their triggers while the scene
// lives on.
void LevelBuildingManager::DestroyAll() {
  for (auto* objects : {&levelBuildingGoDic, &levelBuildingTriggerGoDic})
    for (auto& [id, object] : std::exchange(*objects, {})) Destroy(object);
  levelBuildingDic.clear();
}

// ---- Placing them

void LevelBuildingManager::CreateLevelBuilding(int32 buildingId, Handle<SceneObject> place) {
  // The row is captured along, since Register needs it once the template has loaded. An unknown id
  // places nothing.
  if (auto row = DataManager::Instance()->GetLevelBuildingById(buildingId))
    CreateBuildingPrefab(place, row->prefab_res(), {this, [this, row](auto building) { Register(*row, building); }});
}

void LevelBuildingManager::CreateBuildingPrefab(Handle<SceneObject> posInfo, const std::string& prefabRes,
                                                Action<Handle<SceneObject>> created) {
  if (prefabRes.empty()) return;
  // The pose is read now and not in the callback, so the object that marks the place may be gone
  // by then. If the template can't be loaded, created is never called.
  ResourceManager::Instance()->LoadResource(prefabRes, [position = posInfo->Position(), rotation = posInfo->Rotation(),
                                                        created](auto, Handle<Object> loaded) {
    auto asset = loaded.As<SceneObject>();
    if (!asset) return;
    auto copy = asset->Copy(position, rotation);
    copy->SetActive(true);
    created(copy);
  });
}

// It comes up in the middle of a level: whoever stands there would be inside.
static void MoveHeroAway(Vector3 place) {
  constexpr float kRoom = 1.8f;  // from its middle
  auto hero = AppGlobal::m_MainPlayer;
  auto body = hero && hero->m_EntityGo ? hero->m_EntityGo->Get<CharacterController>() : nullptr;
  if (!body) return;
  const Vector3 way = (hero->GetPos() - place).Flat();
  const float distance = way.Length();
  // A hero 0.6 from the middle is moved 1.2 outwards. One exactly at the middle has no direction
  // to go, and dividing by 0 would spoil the vector, so he moves 1.8 forward. Height doesn't
  // count.
  if (distance < kRoom) body->Move((distance > 0 ? way / distance : Vector3::forward) * (kRoom - distance));
}

void LevelBuildingManager::Register(const Data::LevelBuilding& row, Handle<SceneObject> building) {
  auto parent = CommonUtil::Find("LevelBuilding");
  building->SetParent(parent ? parent : SceneObject::Create("LevelBuilding"));
  const int32 id = row.id();
  // A second building of the same id takes the place of the first, whose object would otherwise
  // stay in the scene without an entry.
  if (auto* old = levelBuildingGoDic.Find(id)) Destroy(*old);
  levelBuildingGoDic[id] = building;
  const Vector3 position = building->Position();
  MoveHeroAway(position);
  // The behaviours have to be owned by a shared_ptr, because the collect button takes
  // weak_from_this. Other types get an object but no behaviour, so nothing is called when the hero
  // enters them, and Remove passes them over.
  switch (static_cast<LevelBuildingType>(row.type())) {
    case LevelBuildingType::DefBoss: levelBuildingDic[id] = std::make_shared<LevelBuildingDefBoss>(id, position); break;
    case LevelBuildingType::Drop: levelBuildingDic[id] = std::make_shared<LevelBuildingItem>(id, position); break;
    default: break;
  }
}

void LevelBuildingManager::AddDropToList(int32 itemId, int32 itemCount, bool isEquip) {
  auto item = MakeShared<Proto::Com::InstanceDropItem>();
  item->set_data_id(itemId);
  item->set_item_count(itemCount);
  item->set_is_equip(isEquip);
  SceneDropingManager::Instance()->allDropItemList.push_back(item);
}

void LevelBuildingManager::CreateLotteryItem(Vector3 position) {
  for (auto& row : DataManager::Instance()->GetLevelBuildingListByType({LevelBuildingType::Lottery})) {
    if (levelBuildingDic.Find(row->id())) continue;
    if (row->id() == 0) return;
    auto place = SceneObject::Create();
    place->SetPosition(position);
    return CreateLevelBuilding(row->id(), place);
  }
}

// One event holds one moment and one action, so coming and going take a call each.
static void Tell(Handle<SceneObject> trigger, XoqTriggerEventType when, const char* channel,
                 XoqTriggerActionType action, const std::string& param) {
  auto event = trigger->Add<XoqTriggerEvent>();
  event->eventName = channel;
  event->triggerOn = when;
  event->action = action;
  event->count = -1;
  event->actionParams = {param};
}

void LevelBuildingManager::InitTriggerEvent(int32 buildingId, Vector3 position, Quaternion rotation) {
  constexpr float kSize = 2;
  const std::string id = std::to_string(buildingId);
  auto triggers = Scenes::FindComponent<XoqComplexTrigger>();
  auto trigger = SceneObject::Create("building" + id, triggers ? triggers->object : nullptr);
  trigger->SetPosition(position);
  auto box = trigger->Add<BoxCollider>();
  box->isTrigger = true;
  auto row = DataManager::Instance()->GetLevelBuildingById(buildingId);
  // With a target value the box keeps its default size and the object is turned and scaled
  // instead. Without one, or without a row, it is an unturned cube with sides of 2.
  if (row && !row->target_value().empty()) {
    trigger->SetRotation(rotation);
    trigger->localScale = Ex::ParseVector3(row->target_value());
  } else {
    box->size = Vector3::one * kSize;
  }
  Tell(trigger, XoqTriggerEventType::TriggerEnter, "HeroEvents", XoqTriggerActionType::EnterBuildingEditableState, id);
  Tell(trigger, XoqTriggerEventType::TriggerExit, "HeroEvents", XoqTriggerActionType::ExitBuildingEditableState, id);
  levelBuildingTriggerGoDic[buildingId] = trigger;
  // Needs the behaviour from Register, which runs after loading. A trigger made earlier goes
  // without the extra events.
  if (auto* building = levelBuildingDic.Find(buildingId)) (*building)->AddExtraTriggerEvent(trigger);
}

// ---- The hero at one of them

void LevelBuildingManager::EnterBulidingEditState(int32 buildingId) {
  // While the hero is at one building, entering another is ignored: at 5, a call for 7 leaves
  // BuildingID at 5.
  if (std::exchange(IsInInteractionState, true)) return;
  BuildingID = buildingId;
  if (auto* building = levelBuildingDic.Find(buildingId)) (*building)->EnterBulidingEditState();
}
// Takes no id: it closes the building noted on entry, and a second exit in a row does nothing.
void LevelBuildingManager::ExitBulidingEditState() {
  if (!std::exchange(IsInInteractionState, false)) return;
  if (auto* building = levelBuildingDic.Find(BuildingID)) (*building)->ExitBulidingEditState();
}

void LevelBuildingManager::RemoveBuildingPrefab(int32 buildingId, float delay) {
  StartRoutine(RemoveLater(buildingId, delay));
}
Routine LevelBuildingManager::RemoveLater(int32 buildingId, float delay) {
  AWAIT(Seconds(delay));
  Remove(buildingId);
  // Erased after Remove, which still needs the entry to close the interaction. From here on the
  // button's weak reference may find nothing.
  levelBuildingDic.erase(buildingId);
}
void LevelBuildingManager::OnHideAll() { StartRoutine(RemoveAllLater()); }
Routine LevelBuildingManager::RemoveAllLater() {
  AWAIT(Seconds(0.5f));
  // Walks a copy, so a change to the dictionary during an exit can't upset the loop. Unlike
  // RemoveLater, this leaves the behaviours in the dictionary.
  for (auto& [id, building] : Map(levelBuildingDic)) Remove(id);
}
void LevelBuildingManager::Remove(int32 buildingId) {
  auto* thing = levelBuildingGoDic.Find(buildingId);
  auto* building = levelBuildingDic.Find(buildingId);
  if (!thing || !building) return;
  // Copied before the exit is called, so that Destroy doesn't depend on a pointer into a map which
  // that call might change.
  auto gone = *thing;
  (*building)->ExitBulidingEditState();
  Destroy(gone);
  levelBuildingGoDic.erase(buildingId);
}

// ---- What they do

void LevelBuildingItem::EnterBulidingEditState() {
  // The button holds the building weakly: the panel doesn't keep a removed one alive, and a late
  // click on it does nothing.
  if (auto panel = Panel())
    panel->ShowBtnCollect(true, [self = weak_from_this()](auto) {
      if (auto building = self.lock()) building->OnBtnClick();
    });
}
void LevelBuildingItem::ExitBulidingEditState() {
  if (auto panel = Panel()) panel->ShowBtnCollect(false, nullptr);
}
void LevelBuildingItem::OnBtnClick() {
  Click();
  LevelBuildingManager::Instance()->RemoveBuildingPrefab(buildingId, 0);
  // Remove calls the exit of the behaviour and not that of the manager, so the flag has to be
  // cleared here. Otherwise no other building could be entered.
  LevelBuildingManager::Instance()->IsInInteractionState = false;
}

// Creating one has effects beyond the object itself: it raises the treasure count and starts the
// clock of the boss event, after the data of an earlier event has been reset.
LevelBuildingDefBoss::LevelBuildingDefBoss(int32 id, Vector3 position) : LevelBuildingItem(id, position) {
  constexpr int32 kCountDown = 300;  // s
  SceneDropingManager::treasureInInstance++;
  if (auto panel = Panel()) panel->UpdateTreasureCount();
  auto event = DefBossManager::Instance();
  event->ResetData();
  event->Init(kCountDown, id);
  event->StartTimeDownContinue();
}

void LevelBuildingDefBoss::EnterBulidingEditState() {
  if (state == State::InviteGuileMember) LevelBuildingItem::EnterBulidingEditState();  // not once its boss has come
}
void LevelBuildingDefBoss::ExitBulidingEditState() {
  LevelBuildingItem::ExitBulidingEditState();
  if (auto panel = Panel()) panel->HideInviteMemberUI();
}
// Added to the enter and exit events that every zone has: the same zone also switches a hint of
// the level on and off.
void LevelBuildingDefBoss::AddExtraTriggerEvent(Handle<SceneObject> trigger) {
  constexpr const char *kChannel = "LevelControllerEvents", *kHint = "Push_Check_DefBoss";
  Tell(trigger, XoqTriggerEventType::TriggerEnter, kChannel, XoqTriggerActionType::LevelController_EnableObj, kHint);
  Tell(trigger, XoqTriggerEventType::TriggerExit, kChannel, XoqTriggerActionType::LevelController_DisableObj, kHint);
}

void LevelBuildingDefBoss::OnBtnClick() {
  Click();
  // The base version is named on purpose, as the override would also hide the invitation that is
  // about to open. IsInInteractionState stays true, so walking away still closes that invitation.
  LevelBuildingItem::ExitBulidingEditState();
  const int32 level = Store()->InstEnterId();
  if (!DataManager::Instance()->GetDefBossInfoByLevelId(level))
    return Console::Error("No boss attacks the guild in level " + std::to_string(level));
  if (state == State::InviteGuileMember) Panel()->OpenInviteMemberUI();
}

static void Reward(const CNetRecvMsg& msg, Vector3 place) {
  auto reply = msg.GetMsgData<Proto::CS::DefBossFinishRes>();
  if (!reply) return;
  const std::vector<int32> numbers(reply->dicenum().begin(), reply->dicenum().end());
  // The quest advances only if the reply holds dice.
  if (!numbers.empty()) CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::DefBossGuild, 1, 0, 0);
  LuckyDrawControl::Items items;
  for (auto& item : reply->reward()) items.push_back(MakeShared<Proto::Com::InstanceDropItem>(item));
  // False means that the dice didn't take over the items, so they drop on the ground at once.
  if (!LuckyDrawControl::ShowDiceDefBoss(0, place, numbers, items))
    SceneDropingManager::Instance()->DropBoom(items, place);
}
void LevelBuildingDefBoss::OpenLoterryPanel(Vector3 place) {
  std::vector<std::string> members;
  for (uint64 id : DefBossManager::Instance()->InviteMemberList) members.push_back(std::to_string(id));
  auto panel = Panel();
  // The members travel as one text, 11 and 12 as "11,12". The callback captures the place alone,
  // so the building may be removed before the reply comes.
  CClientSendMessage::SendDefBossFinishReq(buildingId, Store()->InstanceSpaceId,
                                           panel ? panel->control->inviteMember->DiceCount() : 0, Join(members, ","),
                                           [place](const CNetRecvMsg& msg) { Reward(msg, place); });
}
// Removes the building without a click; as in LevelBuildingItem::OnBtnClick, the flag is cleared
// by hand.
void LevelBuildingDefBoss::RemoveLevelBuilding() {
  LevelBuildingManager::Instance()->RemoveBuildingPrefab(buildingId, 0);
  LevelBuildingManager::Instance()->IsInInteractionState = false;
}
