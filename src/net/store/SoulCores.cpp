// Soul cores: those in the bag, their places on skills, and the yokes that bind some of them.
#include "net/send/SoulCores.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entries/EntryMgr.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "core/ex/Parse.h"
#include "core/keys/SignValueConst.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_yoke.pb.h"
#include "features/skills/SkillLinkScreen.h"
#include "features/skills/SkillLinkSoulCoreItem.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCoreGrowth.h"
#include "net/records/SoulCoresAsked.h"
#include "net/send/Quests.h"
#include "net/send/Roles.h"
#include "net/store/Owned.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

using Core = Shared<SoulCoreItemVo>;
using Place = Shared<SoulCoreLinkInfo>;

// ---- The bag

void NetDataMgr::HandleSoulCoreBagRefresh(Shared<SoulcoreBagInfoRes> reply) {
  // A core counts as legendary by the origin_star of its table row, not by the star level it has
  // reached since.
  constexpr int32 kLegendStar = 4;
  // Returning before the clear keeps the stored bag, places and cost as they were.
  if (isLimitState || isInTrialRoom()) return;  // the role fights with lent ones
  ClearSoulCoreBag();
  MaxSoulCoreBagNum = reply->BagCount;
  int32 legends = 0;
  for (SoulCoreInfo& info : reply->bagInfos) {
    // Entries with an id below 1 never reach the table, and those without a row are dropped, so
    // every core in the bag has a usable sData.
    auto row = info.Id >= 1 ? DataManager::Instance()->GetSoulcoreInfo(info.DataId) : nullptr;
    if (!row) continue;
    legends += row->origin_star() >= kLegendStar;
    // The item's info points into the reply and shares its ownership, so the whole reply lives as
    // long as one of its cores does. Its bagInfos must therefore not be resized afterwards.
    if (!SoulCoreBagitems().contains(info.Id))
      LstSoulCoreBagOrderAssistAdd(MakeShared<SoulCoreItemVo>(SoulCoreItemVo{{reply, &info}, row}));
  }
  if (!reply->bagInfos.empty()) {
    std::vector<int32> ids;
    for (auto& [id, core] : SoulCoreBagitems()) ids.push_back(id);
    RedPointManager::Instance()->SoulCoreRedPointState().ClearRedundancy(ids);
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_RefreshDrawCardPoolRedPoint, 0);
  }
  // This has to follow the filling of the bag, because places whose core is not in it are dropped.
  // Cost and yokes are then worked out from the places.
  PlaceSoulCores(reply->linkInfos);
  LstSoulCoreBagOrderAssistSort();
  // False leaves SoulCoresOnSkillsTolevel as it was; a bag refresh does not renew that snapshot.
  SetSoulCoresCost(false);
  GetYokeList(YokeList);
  SetTestChangeJobSign(2);
  UpdateRoleAttrs();
  if (auto screen = GameUIRoots::Get<SoulCoreBagScreen>(); screen && screen->mSoulCoreCultivate) {
    screen->mSoulCoreCultivate->FollowBag();
    screen->UpdateSoulcoreScreen(nullptr, false);
  }
  TellOwned();

  // A sign that already has text blocks the event, so a milestone is told only while its sign is
  // empty. With 3 legends the call for 2 sends "02sheroes", while the call for 5 returns at once.
  auto tell = [&](int32 heroes, const char* sign) {
    if (legends < heroes || !GetSignStrValue(sign).empty()) return;
    CClientSendMessage::SaveRoleSignStrValue(sign, "true");
    PlatformSendGameEvent("0" + std::to_string(heroes) + "sheroes", "");
  };
  tell(2, SignValueConst::HoldLegendHero_2);
  tell(5, SignValueConst::HoldLegendHero_5);
}

int32 NetDataMgr::CurrentSoulCoreBagNum() { return static_cast<int32>(SoulCoreBagitems().size()); }
// A bag holding more than the limit is full too, and so is any bag while the limit is 0.
bool NetDataMgr::IsSoulCoreBagFull() { return CurrentSoulCoreBagNum() >= MaxSoulCoreBagNum; }
Core NetDataMgr::GetSoulCoreBagItemVoById(int32 id) { return SoulCoreBagitems().Or(id); }

// Here dataId is the id of the table row, which several cores can share, while the bag itself is
// keyed by the id of the single core.
int32 NetDataMgr::GetSoulCoreNumById(int32 dataId) {
  return static_cast<int32>(
      std::ranges::count_if(SoulCoreBagitems(), [=](auto& entry) { return entry.value->sData->id() == dataId; }));
}
bool NetDataMgr::IsHaveSoulCore(int32 dataId) { return GetSoulCoreNumById(dataId) > 0; }

Core NetDataMgr::GetSoulCoreInBagByLayer(int32 layer) {
  for (auto& [id, core] : SoulCoreBagitems())
    if (core->sData->layer() == layer) return core;
  return nullptr;
}

// ---- Places on skills

// Takes over the places that make sense, each core once.
void NetDataMgr::PlaceSoulCores(const std::vector<SoulCoreLinkInfo>& places) {
  // The old places go first, so an empty list takes every core off. Each accepted place is copied
  // and does not depend on the list afterwards.
  auto& placed = SoulCoresOnSkills();
  placed.clear();
  for (auto& place : places)
    if (place.id >= 1 && place.pos_id > 0 && SoulCoreBagitems().contains(place.id))
      placed.Add(place.id, MakeShared<SoulCoreLinkInfo>(place));
}

bool NetDataMgr::IsSoulCoreWearInSkillById(int32 id) { return SoulCoresOnSkills().contains(id); }
// Layer 0 forces the comparison by row, so another row of the same layer does not count here.
bool NetDataMgr::IsSoulCoresOnSkillsByDataid(int32 dataId) {
  return static_cast<bool>(GetSoulCoreWearInSkillByLayer(dataId, 0));
}

// Cores of one layer are one figure, and so are those of one row that has none.
Place NetDataMgr::GetSoulCoreWearInSkillByLayer(int32 dataId, int32 layer) {
  for (auto& [id, place] : SoulCoresOnSkills()) {
    auto core = GetSoulCoreBagItemVoById(id);
    // With layer 3, a core of any row in layer 3 matches and dataId is ignored. With layer 0, only
    // dataId decides. A place whose core has left the bag is passed over, so callers may look up
    // the core of a returned place without a null check.
    if (core && (layer >= 1 ? core->sData->layer() == layer : core->sData->id() == dataId)) return place;
  }
  return nullptr;
}

// The map is keyed by core, so finding who occupies a socket means walking all places. Link,
// position and slot must all agree; slot 0 is the main one.
Place NetDataMgr::GetSoulCoreSkilllinkItemVoByPos(int32 link, int32 position, int32 slot) {
  for (auto& [id, place] : SoulCoresOnSkills())
    if (place->link_id == link && place->pos_id == position && place->index == slot) return place;
  return nullptr;
}

// The infos are shared with the bag, not copied, so a change made through this list shows in the
// bag as well.
std::vector<Shared<SoulCoreInfo>> NetDataMgr::EquipedSoulcore() {
  std::vector<Shared<SoulCoreInfo>> cores;
  for (auto& [id, place] : SoulCoresOnSkills()) {
    if (auto core = GetSoulCoreBagItemVoById(id))
      cores.push_back(core->sInfo);
    else
      Console::Error("A soul core on a skill is not in the bag: " + std::to_string(id));
  }
  return cores;
}

bool NetDataMgr::IsSoulCorelectedById(int32 id) { return Has(lstUpgradeChooseItems, id); }

// False if the core is not in the bag or the leaf has no row for the role's job and skill type.
// Otherwise the core's star level takes part in the lookup of a switched leaf, so the answer can
// change as the core gains stars.
bool NetDataMgr::IsSoulCoreMatchableSoulSkill(int32 id, int32 leaf) {
  auto core = GetSoulCoreBagItemVoById(id);
  auto tables = DataManager::Instance();
  auto row = core ? tables->GetSkillLeafById(leaf, RoleJobId(), JobSkillType()) : nullptr;
  return row && tables->GetSwitchLeafIDByOldLeafID(core->sData->id(), RoleJobId(), JobSkillType(), row->id(),
                                                   core->sInfo->StarLv);
}

// Whether the core would complete a yoke: all its other figures are on skills.
bool NetDataMgr::IsSoulCoreCanFetter(int32 id) {
  auto core = GetSoulCoreBagItemVoById(id);
  if (!core || IsSoulCoreWearInSkillById(id) || core->sData->yoke_id() < 1) return false;
  const int32 dataId = core->sData->id(), layer = core->sData->layer();
  // Another core of the same figure is already on a skill, so this one would add nothing to the
  // yoke.
  if (GetSoulCoreWearInSkillByLayer(dataId, layer)) return false;
  // The core's own figure is excused and each other one must be placed. For a yoke of layers 1, 2
  // and 3, a core of layer 2 passes only when layers 1 and 3 are on skills.
  return std::ranges::all_of(DataManager::Instance()->GetSoulcoreListByYoke(core->sData->yoke_id()), [&](auto& row) {
    return (layer >= 1 ? row->layer() == layer : row->id() == dataId) ||
           GetSoulCoreWearInSkillByLayer(row->id(), row->layer());
  });
}

// ---- What cores on skills cost

int32 NetDataMgr::SoulNeedLess() { return EntryMgr()->soulNeedLess; }

// Must run after each change of places, as SoulCoresCost is a stored sum. The discount applies to
// each core and stops at 0: costs 5 and 1 with a discount of 2 give 3 + 0 = 3.
void NetDataMgr::SetSoulCoresCost(bool updateLevel) {
  SoulCoresCost = 0;
  for (auto& [id, place] : SoulCoresOnSkills())
    if (auto core = GetSoulCoreBagItemVoById(id)) SoulCoresCost += std::max(core->sData->cost() - SoulNeedLess(), 0);
  if (updateLevel) UpdateSoulCoresOnSkillsTolevel();
  auto marks = RedPointManager::Instance();
  marks->CheckEquipSoulCoreCanAdvanced();
  marks->CheckEquipSoulCoreCanUpgrade();
  marks->CheckEquipSoulCoreCanLvUp();
}

int32 NetDataMgr::SoulCoresCostMax() { return GetSoulCoreCostMax(RoleBaseInfo->level()); }
// The limit grows with the level up to a cap. With a start of 10, 2 per level and a cap of 50,
// level 15 gives 40, and level 30 gives 50 instead of 70.
int32 NetDataMgr::GetSoulCoreCostMax(int32 level) {
  auto value = [](GlobalType type) { return Ex::ParseInt(DataManager::Instance()->GetGlobalValue(type, "")); };
  return std::min(value(GlobalType::InitialCoreCost) + value(GlobalType::PerCoreCostUp) * level,
                  value(GlobalType::MaxCoreCost));
}
// The discount widens the limit once more, and reaching it exactly is still allowed: with a limit
// of 20 and a discount of 2, a cost of 22 is not full but 23 is.
bool NetDataMgr::IsSoulCoreCostFull() { return SoulCoresCost > SoulCoresCostMax() + SoulNeedLess(); }

// Sums the plain table costs without the discount, so the result is not comparable with
// SoulCoresCost while a discount applies.
int32 NetDataMgr::GetSoulCoreCost(const std::vector<Ptr<Data::Soulcore>>& cores) {
  int32 sum = 0;
  for (auto& row : cores) sum += std::max(row->cost(), 0);
  return sum;
}

// The dearest cores leave their skills first, until the others fit.
void NetDataMgr::CheckTakeOffSoulCore() {
  // Uses the same margin as IsSoulCoreCostFull, so it is above 0 exactly when that returns true.
  int32 over = SoulCoresCost - SoulCoresCostMax() - SoulNeedLess();
  std::vector<std::pair<int32, Place>> byCost;
  for (auto& [id, place] : SoulCoresOnSkills())
    if (auto core = GetSoulCoreBagItemVoById(id)) byCost.push_back({core->sData->cost(), place});
  Sort(byCost, [](auto& a, auto& b) { return a.first > b.first; });
  for (auto& [cost, place] : byCost) {
    if (over <= 0) return;
    // Subtracts what this core added to SoulCoresCost. If 3 over, with costs 6 and 4 and a
    // discount of 1, the first core frees 5 and the second stays.
    over -= std::max(cost - SoulNeedLess(), 0);
    // The lambda owns its place, which stays valid until the timer fires. The map is not touched
    // here; the core leaves it in HandleRoleSoulCoreUnequip.
    TimerBehaviour::After(0.05f, [place = place] {
      CClientSendMessage::SendSoulcoreUnequipReq(place->link_id, place->pos_id, place->index, place->id);
    });
  }
}

// ---- As they were on entering a level

void NetDataMgr::UpdateSoulCoresOnSkillsTolevel() {
  // The map is separate from the current places, but its cores are the same objects as in the bag,
  // so changes inside a core show here too.
  SoulCoresOnSkillsTolevel.clear();
  for (auto& [id, place] : SoulCoresOnSkills())
    if (auto core = GetSoulCoreBagItemVoById(id)) SoulCoresOnSkillsTolevel[id] = core;
}
void NetDataMgr::UpdateSoulCoreItemsTolevel() { SoulCoreItemsTolevel = SoulCoreBagitems(); }

// ---- Yokes

void NetDataMgr::GetYokeList(std::vector<Ptr<Data::Yoke>>& yokes) {
  if (isLimitState) return;
  std::vector<int32> seen = {0};
  std::vector<Ptr<Data::Yoke>> active;
  for (auto& [id, place] : SoulCoresOnSkills()) {
    auto core = GetSoulCoreBagItemVoById(id);
    const int32 yoke = core ? core->sData->yoke_id() : 0;
    // Several placed cores can share a yoke; it is checked only once.
    if (yoke < 1 || Has(seen, yoke)) continue;
    seen.push_back(yoke);
    if (auto state = EntryMgr::checkYokeActivedState(yoke); state.isActive) active.push_back(state.row);
  }
  // Replaced only at the end, and also by an empty result, so yokes no longer active disappear.
  yokes = std::move(active);
}

// Tells of the yoke that a core will complete. Its level is that of the weakest of them.
void NetDataMgr::ConfirmSoulCoresFetter(const SoulCoreItemVo& core) {
  auto tables = DataManager::Instance();
  const int32 yoke = core.sData->yoke_id();
  const auto members =
      yoke >= 1 ? tables->GetSoulcoreListByYoke(yoke) : decltype(tables->GetSoulcoreListByYoke(yoke))();
  if (members.empty()) return;
  int32 star = core.sInfo->StarLv;
  for (auto& row : members) {
    if (auto place = GetSoulCoreWearInSkillByLayer(row->id(), row->layer())) {
      // The minimum runs over the new core and all placed members: stars 5, 3 and 4 give 3.
      star = std::min(star, GetSoulCoreBagItemVoById(place->id)->sInfo->StarLv);
    } else if (core.sData->layer() > 0 ? row->layer() != core.sData->layer() : row->id() != core.sData->id()) {
      return;
    }
  }
  std::string name;
  // The last row that fits wins, so the rows must come in rising effect_star. With thresholds 1, 3
  // and 5, a star of 4 takes the name of the second row. Below the first threshold the name stays
  // empty and no tip appears.
  for (auto& level : tables->GetSoulcoreYokeInfo(yoke))
    if (level->effect_star() <= star) name = level->single_name();
  if (name.empty()) return;
  SoundManager::PlayUISound(UISoundID::SoulTriggerYoke);
  Tip("PushTipActivateCombo", {GetUIText(name)});
  CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::SoulCoreYoke, 1, yoke, 0);
}

// ---- Placing. The server only agrees; what was meant stands on the screens.

void NetDataMgr::ChangeSoulCoreInfo(Place select, Place target) {
  infoSelect = select;
  infoTarget = target;
}

// With the main slot go the two that depend on it.
void NetDataMgr::TakeFromSkill(const SoulCoreLinkInfo& place) {
  // The argument may be the very object the map holds, and erasing could free it, so the fields
  // needed later are copied first.
  const SoulCoreLinkInfo old = place;
  SoulCoresOnSkills().erase(old.id);
  if (old.index != 0) return;
  for (int32 slot : {1, 2})
    if (auto dependent = GetSoulCoreSkilllinkItemVoByPos(old.link_id, old.pos_id, slot))
      SoulCoresOnSkills().erase(dependent->id);
}

// What follows from a change of the cores on skills. Its socket shows it, if it is the selected one.
static void ShowPlacedCores(NetDataMgr& store, const SoulCoreLinkInfo& place) {
  store.SetSoulCoresCost(true);
  store.LstSoulCoreBagOrderAssistSort();
  store.UpdateRoleAttrs();
  store.GetYokeList(store.YokeList);
  auto screen = GameUIRoots::Get<SkillLinkScreen>();
  if (!screen) return;
  auto slot = SkillLinkSoulCoreItem::s_SelectBagItem;
  if (slot && slot->skillLinkID == place.link_id && slot->skillPosID == place.pos_id && slot->num == place.index) {
    slot->UpdateSoulCoreItem();
    slot->ShowChangeEffect(true);
  }
  screen->UpdateSkillLinkPanel();
  screen->UpdateSkillHun();
}

void NetDataMgr::HandleRoleSoulCoreEquip() {
  // The reply brings no data, so the place comes from the record of the request. It is copied so
  // that later steps work on one fixed value.
  const SoulCoreLinkInfo asked = SoulCoresAsked::Open().placed;
  auto core = GetSoulCoreBagItemVoById(asked.id);
  if (!core) return;
  auto screen = GameUIRoots::Get<SkillLinkScreen>();
  auto& placed = SoulCoresOnSkills();
  // Only the occupant leaves, not through TakeFromSkill, so replacing a main core keeps the cores
  // in slots 1 and 2.
  if (auto before = GetSoulCoreSkilllinkItemVoByPos(asked.link_id, asked.pos_id, asked.index)) placed.erase(before->id);
  // A core that moves is taken from its old socket first, with its dependents if that was a main
  // slot. Only a newly placed core can complete a yoke, so a move gives no tip.
  if (auto old = placed.Or(asked.id)) {
    TakeFromSkill(*old);
    if (screen) screen->RefreshSoulCores(old->link_id, old->pos_id);
  } else {
    ConfirmSoulCoresFetter(*core);
  }
  // Written last, because TakeFromSkill erases by this same id and would remove the new place.
  placed[asked.id] = MakeShared<SoulCoreLinkInfo>(asked);
  ShowPlacedCores(*this, asked);
  if (screen) screen->OnSoulCorePlaced();
}

void NetDataMgr::HandleRoleSoulCoreUnequip() {
  const SoulCoreLinkInfo asked = SoulCoresAsked::Open().taken;
  // If the core is already gone, nothing is erased, but the red points and screens are still
  // refreshed.
  if (SoulCoresOnSkills().contains(asked.id)) TakeFromSkill(asked);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0);
  ShowPlacedCores(*this, asked);
  if (auto screen = GameUIRoots::Get<SkillLinkScreen>()) screen->OnSoulCoreRemoved(asked.index == 0);
}

void NetDataMgr::HandleRoleSoulCoreExchange(const std::vector<SoulCoreLinkInfo>& places) {
  // The list is the complete new state, not a difference: a core absent from it loses its place.
  // The steps below read the rebuilt map.
  PlaceSoulCores(places);
  GetYokeList(YokeList);
  LstSoulCoreBagOrderAssistSort();
  SetSoulCoresCost(true);
  UpdateRoleAttrs();
  if (auto screen = GameUIRoots::Get<SkillLinkScreen>()) {
    screen->UpdateSkillLinkPanel();
    screen->UpdateSkillHun();
    screen->OnClickCloseSkillBag();
  }
}
