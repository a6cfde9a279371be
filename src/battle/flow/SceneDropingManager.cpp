// Who carries which drops, and the drops that the server decides when somebody has died.
#include "battle/flow/SceneDropingManager.h"

#include "app/AppGlobal.h"
#include "app/GameRunner.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/EntitySceneDropItem.h"
#include "battle/entity/EntitySceneObj.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Heroes.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitSceneObjInfo.h"
#include "com/com_drop_item.pb.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/Util.h"
#include "core/ex/Collections.h"
#include "core/ex/Parse.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/data_instance_rank.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "data/rows/Levels.h"
#include "engine/scene/Random.h"
#include "features/chapters/results/LuckyDrawControl.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

using Bus = MessageDispatcher<MsgConst>;

namespace {

// Copies each item into an object of its own, so the result outlives the server message that it
// came from.
template <class List>
SceneDropingManager::Items ItemsOf(const List& list) {
  SceneDropingManager::Items items;
  for (auto& item : list) items.push_back(MakeShared<SceneDropingManager::Item>(item));
  return items;
}

Shared<SceneDropingManager::Item> ItemOf(const DataMgr::DropItem& drop) {
  auto item = MakeShared<SceneDropingManager::Item>();
  item->set_item_count(drop.Count);
  item->set_is_equip(drop.IsEquip);
  item->set_data_id(drop.Id());
  return item;
}

}  // namespace

void SceneDropingManager::Awake() {
  LuckyDrawControl::LuckyDrawFinish = true;
  Bus::AddListener(MsgConst::Msg_FinishBattle, On<&SceneDropingManager::OnFinishBattleHandler>(this));
}

void SceneDropingManager::CountOpened() {
  treasureOpenCount++;
  // The count goes up even while the panel isn't there; only the display is skipped.
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->UpdateTreasureCount();
}

// ---- The level's drops are cut into pieces, and each of its monsters takes some

void SceneDropingManager::InitDropping() {
  // Plans the drops of the whole level: first it counts who may receive something, then it cuts
  // the server's lists into pieces for them. Monsters and objects later take theirs through
  // TakeShare, so this has to run before they are created.
  auto tables = DataManager::Instance();
  auto store = Store();
  // Without this list the server has sent no drops yet, and nothing is planned.
  if (!store->WeakMonsterDrop) return;
  if (auto row = tables->GetLevelCfg(AppGlobal::nLevelID)) {
    brokenObj_.remaining = row->broken_obj_mount();
    // Three separate guards, so that trouble in one kind of drop is kept apart from the others and
    // from the counting below.
    Guard("soul images", [&] { initDeadOrAlive(*row); });
    Guard("chests", [&] { initCollectionDrop(*row); });
    Guard("drops of battles", [&] { InitBattleDrop(*row); });
  }
  const int32 sceneLevel = BattleSceneManager::Instance()->CurrentSceneLevel();
  Map<int32, int32> monsters;  // how many of each kind
  for (int32 id : GameRunner::CurrentLevelMonsters()) monsters[id]++;
  // The table is only the fallback for when the runner names no monsters.
  if (monsters.empty()) monsters = tables->GetLevelAllMonsters(AppGlobal::nLevelID, sceneLevel);
  for (auto& [id, count] : monsters) {
    if (auto row = tables->GetMonsterProperty(id)) {
      // Several kinds of monster can share one type, so the counts add up. Types without a share
      // are left out and get nothing.
      if (auto* share = ShareOf(row->type())) share->remaining += count;
    } else {
      Logger::Error(LoggerChannel::FIGHTING_CHANNEL, "Drops are planned for an unknown monster: " + std::to_string(id));
    }
  }
  for (auto [share, list] : {std::pair(&weak_, store->WeakMonsterDrop),
                             {&strong_, store->StrongMonsterDrop},
                             {&boss_, store->BossDrop},
                             {&brokenObj_, store->BrokenObjDrop}}) {
    // At least one receiver is required, because ComputeDrop divides by their number.
    if (share->remaining >= 1 && list) share->pieces = ComputeDrop(share->remaining, *list);
    // ComputeDrop puts the pieces of one item side by side and TakeShare takes from the front.
    // Mixing them keeps the first monsters from getting all of the same item.
    Ex::Rand(share->pieces);
  }
}

SceneDropingManager::Share* SceneDropingManager::ShareOf(int32 monsterType) {
  switch (monsterType) {
    case 1: return &weak_;
    case 2: return &strong_;
    case 3: return &boss_;
    default: return nullptr;
  }
}

// Splits each stack as evenly as whole numbers allow. 7 coins for 3 receivers give 2 each and 1
// over, so the pieces are 3, 2 and 2. 2 coins for 5 receivers give two pieces of 1, and the loop
// stops before it makes an empty one.
SceneDropingManager::Items SceneDropingManager::ComputeDrop(int32 receivers, const Proto::CS::InstanceDropList& list) {
  Items pieces;
  auto add = [&](const Item& item, int32 count) {
    pieces.push_back(MakeShared<Item>(item));
    pieces.back()->set_item_count(count);
  };
  for (auto& item : list.drop_list()) {
    const int32 each = item.item_count() / receivers, more = item.item_count() % receivers;
    // Equipment isn't stacked: each copy is a piece of its own, up to kMostPieces, however many
    // receivers there are.
    if (item.is_equip())
      for (int32 i = 0; i < std::min(item.item_count(), kMostPieces); i++) add(item, 1);
    else
      for (int32 i = 0; i < receivers && each + (i < more) > 0; i++) add(item, each + (i < more));
  }
  return pieces;
}

// More foes may fall, or things break, than were counted: each of those leaves one piece, while there are any.
std::optional<SceneDropingManager::Items> SceneDropingManager::TakeShare(Share& from) {
  // remaining drops below 0 when more come than were planned, so it is raised to 0 before it is
  // used as a divisor or a limit.
  const int32 size = static_cast<int32>(from.pieces.size()), receivers = std::max(from.remaining, 0);
  if (size == 0) return std::nullopt;
  // The remainder is given out by chance. With 7 pieces for 3 receivers, one gets 2, and in one
  // case out of three a third piece. With 2 pieces for 5, many get none. The last planned receiver
  // has a remainder of 0 and takes all that is left.
  int32 count = receivers == 0 ? 1 : size / receivers + (Random::Range(0, receivers) < size % receivers);
  const auto end = from.pieces.begin() + count;
  // Copied before the erase, which makes both iterators invalid.
  Items share(from.pieces.begin(), end);
  from.pieces.erase(from.pieces.begin(), end);
  from.remaining--;
  return share;
}

// The share is settled at birth, not at death. It waits in the unit's dropItems until
// MonsterDieDrop scatters it.
void SceneDropingManager::CreateMonsterDrop(Handle<EntityMonsterNormal> monster) {
  UnitMonsterInfo& unit = *monster->monsterInfo;
  auto* share = unit.monsterProperty ? ShareOf(unit.monsterProperty->type()) : nullptr;
  if (!share) return;
  // When no pieces are left, the unit's items stay as they were.
  if (auto items = TakeShare(*share)) unit.dropItems = std::move(*items);
}

void SceneDropingManager::CreateSceneObjDrop(Handle<EntitySceneObj> object) {
  if (auto items = TakeShare(brokenObj_)) object->sceneObjInfo->dropItems = std::move(*items);
}

void SceneDropingManager::MonsterDieDrop(Handle<EntityMonsterNormal> monster) {
  if (!monster->monsterInfo->dropItems.empty())
    DropBoom(monster->monsterInfo->dropItems, monster->EmissionLockPostion());
}

// Half a unit above the entity's origin and a little to the side. The x offset is a whole number
// because its bounds are integers, while z can take values in between.
static Vector3 Beside(const EntityBase& entity) {
  return entity.m_EntityGo->Position() +
         Vector3{static_cast<float>(Random::Range(-1, 1)), 0.5f, Random::Range(-1.0f, 1.0f)};
}

void SceneDropingManager::BrokenObjDrop(Handle<EntitySceneObj> object) {
  for (auto& item : object->sceneObjInfo->dropItems)
    EntitySceneDropItem::Create(item->item_id(), item->item_count(), Beside(*object), item->is_equip());
}

void SceneDropingManager::MonsterHurtDrop(Handle<EntityMonsterNormal> monster, int32 itemId, int32 count) {
  // The monster's planned items serve only as a condition here. What falls is the item named by
  // the caller, and the planned ones remain for its death.
  if (!monster->monsterInfo->dropItems.empty()) EntitySceneDropItem::Create(itemId, count, Beside(*monster), false);
}

// ---- Asked from the server

void SceneDropingManager::RolecombatDrop(Handle<EntityMonsterNormal> monster, int32 monsterLevel) {
  // The place is copied now, since the monster may be gone from the scene when the server answers.
  auto drop = [this, place = monster->EmissionLockPostion()](const CNetRecvMsg& msg) {
    auto reply = msg.GetMsgData<Proto::CS::TombFinishRes>();
    if (reply && reply->tombreward_size() > 0) DropBoom(reply->tombreward(), place);  // a duel's loser leaves nothing
  };
  // SacrificeSavior was put on the monster when the image was created and tells the server which
  // fight has ended.
  CClientSendMessage::SendTombFinishReq(monster->SacrificeSavior, monsterLevel, Store()->InstanceSpaceId, {this, drop});
}

void SceneDropingManager::InitBattleDrop(const Data::SceneCfg& row) {
  if (row.battle_drop().empty()) return;
  const auto groups = Util::GetIntArrayFromString(row.battle_drop(), ',').value_or(std::vector<int32>());
  auto store = Store();
  if (store->IsChaosInstance) {
    // A chaos level has one battle, with an id known only at run time. It takes the first group
    // and ignores the rest.
    if (!groups.empty()) battle_drop_[store->ChaosBattleId] = groups[0];
    return;
  }
  const auto& battles = BattleIDArr(row);
  // Battles and groups are paired by position, and the shorter list sets the end. Battles 5, 6, 7
  // with groups 0, 30 give only battle 6 a drop: 0 means none, and 7 has no partner.
  for (size_t i = 0; i < std::min(battles.size(), groups.size()); i++)
    if (groups[i] != 0) battle_drop_[battles[i]] = groups[i];
}

// The sender is the one whose fall ended the battle, and the data is the battle's id. The soul
// image is shown at once; the drop needs an answer from the server first.
void SceneDropingManager::OnFinishBattleHandler(const Message<MsgConst>& message) {
  auto last = message.sender.As<EntityBase>();
  if (!last) return;
  const int32 battle = message.data.Or(0);
  Vector3 place = last->GetPos();
  // The height comes from the nearest hero, so that the drop of a foe who died in the air or below
  // the ground lies where a hero stands.
  place.y = Heroes::Nearest(*last)->GetPos().y;
  Guard("a soul image", [&] { ShowSoulImage(battle, place + Vector3::up * 2); });
  // A battle without an entry gives 0, the same value that InitBattleDrop leaves out, so the
  // server is asked only for real groups.
  const int32 group = battle_drop_.Or(battle);
  if (group == 0) return;
  auto drop = [this, place](const CNetRecvMsg& msg) {
    if (auto reply = msg.GetMsgData<Proto::CS::BattleDropRes>()) DropBoom(reply->rewards(), place);
  };
  CClientSendMessage::SendBattleDropReq(Store()->InstanceSpaceId, group, {this, drop});
}

void SceneDropingManager::DropBoom(const google::protobuf::RepeatedPtrField<Item>& items, Vector3 position) {
  DropBoom(ItemsOf(items), position);
}

// For groups that are known from the local data: the items are drawn here, without a question to
// the server.
void SceneDropingManager::DropBoom(int32 groupId, Vector3 position) {
  Items items;
  for (auto& drop : DropItemByGroup(groupId)) items.push_back(ItemOf(drop));
  DropBoom(items, position);
}

// ---- Of the first pass

std::optional<std::vector<DataMgr::DropItem>> SceneDropingManager::GetFristDropList(const std::string& text) {
  // Items are separated by ';' and their two numbers by '$': "101$5;102$1" gives two items, one
  // from 101 and 5, the other from 102 and 1.
  std::vector<DataMgr::DropItem> items;
  for (auto& part : Split(text, ';')) {
    const auto fields = Split(part, '$');
    // One part with fewer than two fields discards the whole list, including the items already
    // read. Fields after the second are ignored.
    if (fields.size() < 2) {
      Console::Error("a drop of the first pass can't be read");
      return std::nullopt;
    }
    items.push_back({Ex::ParseInt(fields[0]), Ex::ParseInt(fields[1])});
  }
  return items;
}

void SceneDropingManager::PrepareFirstDrop(const std::string& text) {
  auto items = text.empty() ? std::nullopt : GetFristDropList(text);
  // All or nothing: an empty or unreadable text adds no item to firstDrop.
  if (!items) return;
  for (auto& item : *items) firstDrop.push_back(ItemOf(item));
}

// Adds the extra items for the first pass of a ranked level to the given list. Without a rank it
// changes nothing and marks nothing as passed.
void SceneDropingManager::RankFirstDrop(Items& items) {
  auto row = BattleSceneManager::Instance()->instanceRank;
  auto store = Store();
  if (!row) return;
  if (!store->IsInstancePass(store->InstEnterId(), store->LevelDif(), store->LevelRank)) {
    for (auto& part : Split(row->first_drop(), ';')) {
      const auto fields = Split(part, '$');
      // Stricter than GetFristDropList about the number of fields, but a part that doesn't fit is
      // only skipped and the others still count.
      if (fields.size() == 2) items.push_back(ItemOf({Ex::ParseInt(fields[0]), Ex::ParseInt(fields[1])}));
    }
  }
  // Must stay after the test above. Marked earlier, the level would already count as passed and
  // the first drop would never be given.
  store->SetInstancePass();
}
