// The orders in which screens show soul cores, and which of them a way of growing may use.
#include "battle/entries/EntryMgr.h"
#include "battle/unit/FightForce.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_exp.pb.h"
#include "data/data_soulcore_starup.pb.h"
#include "features/skills/SkillLinkSoulCoreItem.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "ui/redpoints/RedPointManager.h"

using Core = Shared<SoulCoreItemVo>;
using enum SoulCoreBagShowType;

namespace {

// The values count on from 4, so kExperience is 5 and kBreachMaterial 9. They are compared with
// the type column of the table, and types 1 to 4 are treated as one range, so a new name must not
// shift the others.
enum CoreType : int32 { kSkillCore = 4, kExperience, kSkillMaterial, kLimitMaterial, kLevelMaterial, kBreachMaterial };

// True for types below 1 as well. Code that uses the type as an offset into the lists has to test
// the lower bound itself.
bool Fights(const SoulCoreItemVo& core) { return core.sData->type() <= kSkillCore; }

bool IsSameFigure(const SoulCoreItemVo& a, const SoulCoreItemVo& b) {
  return SoulCoreUtils::IsSameFigure(*a.sData, *b.sData);
}

Ptr<Data::SoulcoreExp> ExpRow(const SoulCoreItemVo& core) {
  return DataManager::Instance()->GetSoulcoreExpInfo(core.sInfo->StarLv, core.sInfo->Lv, core.sData->quality());
}
bool CanGainLevels(const SoulCoreItemVo& core) {
  // A missing row and a price below 1 both mean that no further level can be bought at this star.
  auto row = ExpRow(core);
  return row && row->upgrade_exp() >= 1;
}

// What a star costs: so many cores of at least a star, of any kind, of one quality or of one figure.
struct Consumption {
  // The numbers match the type columns of the star table: 0, 1 and 2. A consumption with count 0
  // asks for nothing, which is also what a default-made one amounts to.
  enum Type : int32 { Any, SameQuality, SameFigure };
  int32 type, star, count;
};
std::array<Consumption, 3> Consumptions(const Data::SoulcoreStarup& row) {
  return {{{row.consunm1_type(), row.consum1_star(), row.consum1_count()},
           {row.consunm2_type(), row.consum2_star(), row.consum2_count()},
           {row.consunm3_type(), row.consum3_star(), row.consum3_count()}}};
}

void SortCores(std::vector<Core>& cores, SoulCoreSortType type, NetDataMgr& store) {
  using enum SoulCoreSortType;
  // Cores that bind with others are put forward only while one is being placed on a skill, and
  // only in the orders by quality and by level.
  const bool isPlacing = SoulCoreBagCultivate::sCultivatePanelType == SoulCorepBagPanelType::SoulCoreEquip;
  // Least first, so that each comparison costs no look-ups.
  using Key = std::array<int32, 9>;
  std::vector<std::pair<Key, Core>> keyed;
  for (auto& core : cores) {
    const SoulCoreInfo& info = *core->sInfo;
    // Smaller keys come first, so values that should lead with their highest are negated: quality
    // 5 becomes -5 and sorts before -4. The row id stays positive and runs upwards.
    const int32 quality = -core->sData->quality(), row = core->sData->id();
    const bool isTarget = store.targetId != 0 && row == store.targetId;
    const bool isByQuality =
        type != BagSortType_Level && type != BagSortType_StarLevel && type != BagSortType_ProgressLevel;
    const bool binds = isPlacing && (isByQuality || type == BagSortType_Level) && store.IsSoulCoreCanFetter(info.Id);
    // The first four places outrank the chosen order. A core of the target row gets its negated
    // id, below the 1 of the others, so several of them run from the highest id down. A bool
    // counts as 0 when false, hence the negations: worn cores come before the rest, then those
    // that bind. The fourth place brings selected cores forward, but is the same for all when
    // sorting by quality.
    Key key = {isTarget ? -info.Id : 1, !store.IsSoulCoreWearInSkillById(info.Id), !binds,
               isByQuality || !store.IsSoulCorelectedById(info.Id)};
    // The chosen value leads and the others settle ties. By level, a core of level 30, quality 4,
    // row 7, star 3 gives -30, -4, 7, -3 and then its negated progress.
    const std::array<int32, 5> rest =
        type == BagSortType_Level           ? std::array{-info.Lv, quality, row, -info.StarLv, -info.ProgLv}
        : type == BagSortType_StarLevel     ? std::array{-info.StarLv, quality, row, -info.Lv, -info.ProgLv}
        : type == BagSortType_ProgressLevel ? std::array{-info.ProgLv, quality, row, -info.Lv, -info.StarLv}
                                            : std::array{quality, -info.Lv, row, -info.StarLv, -info.ProgLv};
    // Four places are taken above and five values follow, which fills the nine of Key. A new
    // criterion has to change both sizes.
    std::ranges::copy(rest, key.begin() + 4);
    keyed.push_back({key, core});
  }
  // Keys alone are compared. Comparing whole pairs would let the pointers decide ties.
  Sort(keyed, [](auto& a, auto& b) { return a.first < b.first; });
  for (size_t i = 0; i < cores.size(); i++) cores[i] = keyed[i].second;
}

}  // namespace

// ---- The lists: all, then by type; materials have one of their own

std::vector<Core>& NetDataMgr::CoreList(SoulCoreBagShowType type) {
  return lstSoulCoreBagOrderAssistByType[static_cast<int32>(type)];
}

void NetDataMgr::AddCore(SoulCoreBagShowType all, const Core& core) {
  // The enum value serves as an offset: the list of all sits at first, and the lists for types 1
  // to 4 at first + 1 to first + 4. A core of type 3 goes to first and first + 3. Any type outside
  // that range goes to the list of all and to the materials. The enumerators must stay in this
  // order.
  const int32 first = static_cast<int32>(all), type = core->sData->type();
  CoreList(all).push_back(core);
  auto& materials = lstSoulCoreFunctionalOrderAssistByType[first];
  if (type >= 1 && type <= kSkillCore)
    lstSoulCoreBagOrderAssistByType[first + type].push_back(core);
  else if (!Has(materials, core))
    materials.push_back(core);
}

void NetDataMgr::SortCoreLists(SoulCoreBagShowType all, SoulCoreSortType type, SoulCoreSortType ofMaterials) {
  const int32 first = static_cast<int32>(all);
  // On the tab of materials only their own list is sorted, by the second sort type. The other
  // lists keep the order they had.
  if (type == SoulCoreSortType::BagSortType_Functional)
    return SortCores(lstSoulCoreFunctionalOrderAssistByType[first], ofMaterials, *this);
  SortCores(CoreList(all), type, *this);
  // The lists by type are refilled from the sorted list of all and so take over its order without
  // a sort of their own. Without clearing them first, each core would appear twice.
  for (int32 group = 1; group <= kSkillCore; group++) lstSoulCoreBagOrderAssistByType[first + group].clear();
  for (auto& core : CoreList(all))
    if (core->sData->type() >= 1 && Fights(*core))
      lstSoulCoreBagOrderAssistByType[first + core->sData->type()].push_back(core);
}

void NetDataMgr::LstSoulCoreBagOrderAssistAdd(Core core) {
  const int32 id = core->sInfo->Id;
  SoulCoreBagitems_[id] = core;
  AddCore(All, core);
  auto& marks = RedPointManager::Instance()->SoulCoreRedPointState();
  // A core that already has marks keeps them as they are and sends no message.
  if (marks.ContainsKey(id)) return;
  marks.AddPoint(id, 3);  // new, and with a story
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0);
}

void NetDataMgr::LstSoulCoreBagOrderAssistDelete(int32 id) {
  // A copy of the pointer, not a reference into the map: the entry is erased on the next line, yet
  // the lists below are still searched for this very object.
  const Core core = SoulCoreBagitems_.at(id);
  SoulCoreBagitems_.erase(id);
  SoulCoresOnSkills_.erase(id);
  // These are the lists that AddCore fills for All, written out as numbers. If a list is added
  // there or the enum moves, this line has to follow, or deleted cores stay visible.
  for (int32 type : {1, 2, 3, 4, 5}) std::erase(lstSoulCoreBagOrderAssistByType[type], core);
  std::erase(lstSoulCoreFunctionalOrderAssistByType[1], core);
  RedPointManager::Instance()->SoulCoreRedPointState().RemoveData(id);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0);
}

void NetDataMgr::LstSoulCoreBagOrderAssistSort() {
  SortCoreLists(All, SoulCoreBagScreen::Listed(), SoulCoreBagScreen::sBagSortType);
}
void NetDataMgr::LstSoulCoreCultivateOrderAssistSort() {
  SortCoreLists(Cultivate_All, SoulCoreBagCultivate::Listed(), SoulCoreBagCultivate::sBagSortType);
}
void NetDataMgr::LstBagSoulCoreOrderAssistSortById(int32 dataId) {
  // SortCores reads targetId, which is set for this one sort and then put back to 0, meaning no
  // target. Left set, it would keep pulling that row to the front in later sorts.
  targetId = dataId;
  LstSoulCoreBagOrderAssistSort();
  targetId = 0;
}
void NetDataMgr::LstBagSoulCoreCultivateOrderAssistSortById(int32 dataId) {
  targetId = dataId;
  LstSoulCoreCultivateOrderAssistSort();
  targetId = 0;
}

// ---- Questions

int32 NetDataMgr::GetSoulCoreCountByBagType(SoulCoreBagShowType type, SoulCoreSortType sort) {
  auto& lists = sort == SoulCoreSortType::BagSortType_Functional ? lstSoulCoreFunctionalOrderAssistByType
                                                                 : lstSoulCoreBagOrderAssistByType;
  // A list that was not made yet counts as empty.
  auto* list = lists.Find(static_cast<int32>(type));
  return list ? static_cast<int32>(list->size()) : 0;
}
// What the page lists: the tab of materials has a list of its own.
std::vector<Core>& NetDataMgr::GetSoulCoreItems(SoulCoreBagShowType type) {
  // Types after Material belong to the growth pages, which keep a sort setting of their own. This
  // relies on the order of the enum. The result is the stored list, not a copy, so the next sort
  // or refill changes it under the caller.
  const auto sort = type > Material ? SoulCoreBagCultivate::Listed() : SoulCoreBagScreen::Listed();
  auto& lists = sort == SoulCoreSortType::BagSortType_Functional ? lstSoulCoreFunctionalOrderAssistByType
                                                                 : lstSoulCoreBagOrderAssistByType;
  return lists[static_cast<int32>(type)];
}

Core NetDataMgr::GetSoulCoreInfoByPos(int32 row, int32 column, SoulCoreBagShowType type, int32 cellsPerRow) {
  const auto order = type > Material ? SoulCoreBagCultivate::sBagSortOrder : SoulCoreBagScreen::sBagSortOrder;
  auto& cores = GetSoulCoreItems(type);
  if (cellsPerRow < 1) cellsPerRow = SoulCoreBagScreen::s_GridNumPreRow;
  // Row and column count from 1. With 5 cells per row, row 2 and column 3 give position 3 + 5 * 1
  // = 8.
  const int32 position = column + cellsPerRow * (row - 1), size = static_cast<int32>(cores.size());
  if (position < 1 || position > size) return nullptr;
  // The descending order is not sorted separately but read from the back. Of 20 cores, position 8
  // is index 7 normally and index 12 in the negative order. Position 20 then gives index 0, so the
  // range tested above fits both ways.
  const int32 index = order == SoulCoreSortOrder::BagSortOrder_Negative ? size - position : position - 1;
  return GetSoulCoreBagItemVoById(cores[static_cast<size_t>(index)]->sInfo->Id);
}

// ---- Who may be chosen on the panel that is open

void NetDataMgr::LstSoulCoreOrderAssistCultivateAdd(Core core) { AddCore(Cultivate_All, core); }

// Fills the lists to choose from. Returns whether there is a core at all.
bool NetDataMgr::OfferCores(const std::function<bool(const SoulCoreItemVo&)>& isWanted) {
  // AddCore appends, so what the last panel offered has to go first. The loop runs over
  // neighbouring enum values from the list of all to the last type.
  for (int32 type = static_cast<int32>(Cultivate_All); type <= static_cast<int32>(Cultivate_Skill); type++)
    lstSoulCoreBagOrderAssistByType[type].clear();
  lstSoulCoreFunctionalOrderAssistByType[static_cast<int32>(Cultivate_All)].clear();
  for (auto& [id, core] : SoulCoreBagitems())
    if (isWanted(*core)) LstSoulCoreOrderAssistCultivateAdd(core);
  // With nothing to offer, the sort is spared, and false tells the caller that there is no
  // candidate.
  if (CoreList(Cultivate_All).empty()) return false;
  LstSoulCoreCultivateOrderAssistSort();
  return true;
}

bool NetDataMgr::IsFree(const SoulCoreItemVo& core) {
  // The condition for cores that would be used up. The lists for placing and for advancing don't
  // ask it, so they also show protected cores and those on skills.
  return !core.sInfo->protect && !IsSoulCoreWearInSkillById(core.sInfo->Id);
}

void NetDataMgr::LstSoulCoreOrderAssistEquipRefresh() {
  auto slot = SkillLinkSoulCoreItem::s_SelectBagItem;
  OfferCores([this, slot](auto& core) {
    auto place = SoulCoresOnSkills().Or(core.sInfo->Id);
    // Or gives an empty place for a core that is on no skill, so place is tested before it is
    // read. With no slot selected, nothing is held back and all fighting cores are offered.
    const bool isOfSkill = slot && place && place->link_id == slot->skillLinkID && place->pos_id == slot->skillPosID;
    // On the selected skill position, the core with the slot's own number is left out, and so is
    // one with index 0. For slot 2 of that position, a core with index 2 is hidden while one with
    // index 1 stays.
    return Fights(core) && !(isOfSkill && (place->index == slot->num || place->index == 0));  // none beside itself
  });
}

std::vector<int32> NetDataMgr::LstSoulCoreOrderAssistMultiResolvesRefresh() {
  OfferCores([this](auto& core) { return IsFree(core); });
  std::vector<int32> ids;
  // Read from the list of all, so materials are included. If nothing is free, the ids are empty.
  for (auto& core : CoreList(Cultivate_All)) ids.push_back(core->sInfo->Id);
  return ids;
}

bool NetDataMgr::LstSoulCoreOrderAssistUpgradeRefresh(const std::vector<int32>& chosen) {
  constexpr int32 kHighestLevel = 60, kCheapQuality = 2;
  lstUpgradeChooseItems = chosen;
  // Emptied before the early return below, so that no candidates of an earlier core are left to
  // pick.
  SoulCoreitemsQuickSelect.clear();
  const SoulCoreItemVo& grown = *soulCoreSelect;
  // Whether the skills are full is asked only if levels can rise at all, since the filter below
  // turns every core down otherwise.
  const bool canRise = CanGainLevels(grown), isFull = canRise && Ex::IsAllSkillFull(soulCoreSelect.Get(), -1);
  const bool isAtLimit =
      SoulCoreUtils::GetSouldCoreSkillTotalBBlv(grown) >= SoulCoreUtils::GetSkillTotalLimitAddMax(*grown.sData);
  const bool isAny = OfferCores([&](auto& core) {
    if (!canRise || !IsFree(core) || core.sInfo->Id == grown.sInfo->Id) return false;
    // Materials are offered while they can still do something: skill materials need the same
    // quality and skills that are not full, limit materials a total below its maximum, level
    // materials a level below 60. Breach materials are kept for stars. Everything else, fighting
    // and experience cores included, is accepted.
    switch (core.sData->type()) {
      case kSkillMaterial: return !isFull && core.sData->quality() == grown.sData->quality();
      case kLimitMaterial: return !isAtLimit;
      case kLevelMaterial: return grown.sInfo->Lv < kHighestLevel;
      case kBreachMaterial: return false;
      default: return true;
    }
  });
  if (!isAny) return false;
  // What may be picked in one go is narrower than what may be chosen by hand: experience cores of
  // any quality, others up to quality 2. A core of quality 4 that fights has to be selected by the
  // player.
  for (auto& core : CoreList(Cultivate_All))
    if (core->sData->type() == kExperience || core->sData->quality() <= kCheapQuality)
      SoulCoreitemsQuickSelect.push_back(core);
  Sort(SoulCoreitemsQuickSelect, [](auto& a, auto& b) {
    auto key = [](const Core& core) {
      // Lowest quality first, and within a quality the experience cores, as their false counts as
      // 0. An experience core of quality 2 thus follows a fighting one of quality 1 but precedes a
      // fighting one of quality 2. After that the higher level leads.
      return std::array{core->sData->quality(), int32{core->sData->type() != kExperience}, -core->sInfo->Lv,
                        core->sData->id(), -core->sInfo->StarLv};
    };
    return key(a) < key(b);
  });
  lstUpgradeChooseItems.clear();
  return true;
}

std::vector<Core> NetDataMgr::UpgradeQuickSelectSoulCoreInfoGet(int32 count, const std::vector<int32>& chosen) {
  std::vector<Core> picked;
  // Relies on the order that LstSoulCoreOrderAssistUpgradeRefresh left behind, so the picks come
  // from the cheap end. Cores already chosen don't count towards count, and the result is shorter
  // if the candidates run out.
  for (auto& core : SoulCoreitemsQuickSelect) {
    if (static_cast<int32>(picked.size()) >= count) break;
    if (!Has(chosen, core->sInfo->Id)) picked.push_back(core);
  }
  return picked;
}

bool NetDataMgr::LstSoulCoreOrderAssistFuseRefresh(const std::vector<int32>& chosen) {
  constexpr int32 kHighestLevel = 59;
  lstUpgradeChooseItems = chosen;
  const SoulCoreItemVo& grown = *soulCoreSelect;
  const bool isFull = Ex::IsAllSkillFull(soulCoreSelect.Get(), -1);
  const bool isAtLimit =
      SoulCoreUtils::GetSouldCoreSkillTotalBBlv(grown) >= SoulCoreUtils::GetSkillTotalLimitAddMax(*grown.sData);
  return OfferCores([&](auto& core) {
    const int32 type = core.sData->type();
    // These exclusions hold for each rule below. After them a single matching rule is enough, and
    // a core that fails one may still get in by a later one.
    if (!IsFree(core) || core.sInfo->Id == grown.sInfo->Id || type == kBreachMaterial) return false;
    if (type == kLevelMaterial && grown.sInfo->Lv <= kHighestLevel) return true;
    if (!isFull && type == kSkillMaterial && core.sData->quality() == grown.sData->quality()) return true;
    if (!isFull && Fights(core) && IsSameFigure(core, grown)) return true;
    if (!isAtLimit && type == kLimitMaterial) return true;
    // A cherished core of the same layer is accepted for one that is not cherished yet, even if
    // its skills are full and its limit is reached.
    return !grown.sData->is_cherish() && core.sData->is_cherish() && core.sData->layer() == grown.sData->layer();
  });
}

bool NetDataMgr::LstSoulCoreOrderAssistBreachRefresh(const std::vector<int32>& chosen) {
  lstUpgradeChooseItems = chosen;
  const SoulCoreItemVo& grown = *soulCoreSelect;
  // The row belongs to the star to be reached, hence one more than the present star. If there is
  // none, the three empty consumptions have count 0, fit no core, and the method returns false.
  auto row = DataManager::Instance()->GetSoulcoreStarupInfo(grown.sInfo->StarLv + 1);
  const auto consumptions = row ? Consumptions(*row) : std::array<Consumption, 3>();
  return OfferCores([&](auto& core) {
    if (!IsFree(core) || core.sInfo->Id == grown.sInfo->Id) return false;
    const bool hasStars =
        std::ranges::any_of(consumptions, [&](auto& one) { return one.star > 0 && core.sInfo->StarLv >= one.star; });
    const bool isOfQuality = core.sData->quality() == grown.sData->quality();
    return std::ranges::any_of(consumptions, [&](auto& one) {
      if (one.count <= 0) return false;
      // Breach materials are judged before the stars are, so they need none. They serve where any
      // kind will do, or where their quality equals that of the growing core.
      if (core.sData->type() == kBreachMaterial) return one.type == Consumption::Any || isOfQuality;
      if (!Fights(core) || !hasStars) return false;
      return one.type == Consumption::Any || (one.type == Consumption::SameQuality && isOfQuality) ||
             (one.type == Consumption::SameFigure && IsSameFigure(core, grown));
    });
  });
}
bool NetDataMgr::LstSoulCoreOrderAssistSublimationRefresh(const std::vector<int32>& chosen) {
  return LstSoulCoreOrderAssistBreachRefresh(chosen);
}

bool NetDataMgr::LstSoulCoreOrderAssistAdvancedRefresh() {
  return OfferCores([&](auto& core) {
    if (!Fights(core)) return false;
    // The selected core stays in the list even when it can advance no further. The tests below
    // would drop it otherwise.
    if (core.sInfo->Id == soulCoreSelect->sInfo->Id) return true;
    const int32 level = core.sInfo->ProgLv;
    // Quality up to 2 may advance from levels below 5, higher quality from levels up to 9. At
    // quality 2, level 4 still passes and needs a row for level 5, while level 5 is turned down
    // without a look-up.
    if (core.sData->quality() <= 2 ? level >= 5 : level > 9) return false;
    return static_cast<bool>(DataManager::Instance()->GetSoulcoreProgressConsum(core.sData->id(), level + 1));
  });
}

// ---- Whether a core on a skill could grow at once

bool NetDataMgr::CheckLevelUpSoulCoreAssist(const SoulCoreItemVo& core) {
  // Experience cores alone count here, although the upgrade panel would accept others too. So the
  // hint doesn't ask the player to give up cores that fight.
  return CanGainLevels(core) && std::ranges::any_of(SoulCoreBagitems(), [&](auto& entry) {
           return entry.value->sData->type() == kExperience && entry.key != core.sInfo->Id && IsFree(*entry.value);
         });
}

bool NetDataMgr::CheckBreachSoulCoreAssist(const SoulCoreItemVo& core) {
  auto tables = DataManager::Instance();
  const int32 star = core.sInfo->StarLv, quality = core.sData->quality();
  auto row = tables->GetSoulcoreStarupInfo(star + 1);
  // A star comes after the levels: as long as this star has a row for the next level, the answer
  // is no. The role's own levels and the table for this quality must allow the star as well.
  if (!tables->IsSoulcoreStarOpen(star + 1, RoleBaseInfo->level(), RoleBaseInfo->top_level()) ||
      !tables->ContainsNextStarLevel(star + 1, quality) ||
      tables->GetNextSoulcoreExp(star, core.sInfo->Lv + 1, quality))
    return false;
  // Ids already spoken for, beginning with the core itself. Each other core serves one consumption
  // only, so counts of 2 and 1 need three different cores.
  std::vector<int32> used = {core.sInfo->Id};
  auto fits = [&](const Consumption& one, const SoulCoreItemVo& other) {
    const bool isOfQuality = other.sData->quality() == quality;
    if (other.sData->type() == kBreachMaterial) return one.type == Consumption::SameQuality || isOfQuality;
    if (!Fights(other) || other.sInfo->StarLv < one.star) return false;
    return one.type == Consumption::SameQuality  ? isOfQuality
           : one.type == Consumption::SameFigure ? IsSameFigure(other, core)
                                                 : true;
  };
  for (const Consumption& one : Consumptions(*row)) {
    int32 taken = 0;
    for (auto& [id, other] : SoulCoreBagitems()) {
      // Stops as soon as the count is met. A consumption with count 0 takes no core and passes the
      // test after the loop.
      if (taken >= one.count) break;
      if (Has(used, id) || !IsFree(*other) || !fits(one, *other)) continue;
      used.push_back(id);
      taken++;
    }
    if (taken < one.count) return false;
  }
  return true;
}

// ---- Stars for many at once

std::vector<Shared<BreachShortcutRowData>> NetDataMgr::BreachShortcutExecution() {
  auto tables = DataManager::Instance();
  starLow = tables->GetSoulcoreConfigById(1, 2);
  qualityLow = tables->GetSoulcoreConfigById(2, 2);
  starUp = tables->GetSoulcoreConfigById(3, 16);
  qualityUp = tables->GetSoulcoreConfigById(4, 5);
  listCount = tables->GetSoulcoreConfigById(5, 10);
  auto &easy = CoreList(BreachShortcut_Easy), &smart = CoreList(BreachShortcut_Smart);
  easy.clear();
  smart.clear();
  SameCardsNumber.clear();
  for (auto& core : CoreList(All)) {
    core->sProcessingFlag = false;
    // Counted before the filter, so every core in the bag adds to its layer, even one that is no
    // candidate itself.
    SameCardsNumber[core->sData->layer()]++;
    const int32 star = core->sInfo->StarLv, quality = core->sData->quality();
    if (!Fights(*core) || star < starLow || star > starUp) continue;
    easy.push_back(core);
    if (quality >= qualityLow && quality <= qualityUp) smart.push_back(core);
  }
  // Needs a loop of its own, because the counts are final only after all cores have been seen.
  for (auto& core : smart) core->sSameCardsNumber = SameCardsNumber.Or(core->sData->layer(), 1);
  auto sort = [](std::vector<Core>& cores, bool isSmart) {
    Sort(cores, [isSmart](auto& a, auto& b) {
      auto key = [isSmart](const Core& core) {
        // Sorted from the strongest to the weakest, and PlanBreaches reads from the back. The
        // number of cores of the same layer matters in the smart list; the easy one puts 0 there,
        // so that level and row decide next.
        return std::array{core->sInfo->StarLv, core->sData->quality(),
                          core->sInfo->ProgLv, isSmart ? core->sSameCardsNumber : 0,
                          core->sInfo->Lv,     core->sData->id()};
      };
      return key(a) > key(b);
    });
  };
  sort(easy, false);
  sort(smart, true);
  auto plan = PlanBreaches(easy, false);
  // The smart way is tried only if the easy one finds no step at all. The two plans are not mixed.
  return plan.empty() ? PlanBreaches(smart, true) : plan;
}

// The weakest first, with the weakest materials. A core serves once. The easy way takes cores of the same figure only.
std::vector<Shared<BreachShortcutRowData>> NetDataMgr::PlanBreaches(std::vector<Core>& cores, bool isSmart) {
  auto tables = DataManager::Instance();
  std::vector<Shared<BreachShortcutRowData>> plan;
  // The index is tested before it is lowered, so the loop runs from the last core to index 0
  // without the unsigned value wrapping inside it. It also ends once listCount steps are planned.
  for (size_t i = cores.size(); i-- > 0 && static_cast<int32>(plan.size()) < listCount;) {
    const Core& target = cores[i];
    const int32 star = target->sInfo->StarLv;
    auto row = tables->GetSoulcoreStarupInfo(star + 1);
    if (target->sProcessingFlag || !row ||
        !tables->IsSoulcoreStarOpen(star + 1, RoleBaseInfo->level(), RoleBaseInfo->top_level()) ||
        !tables->GetSoulcoreExpInfo(star + 1, 10 * star + 10, target->sData->quality()))
      continue;
    auto step = MakeShared<BreachShortcutRowData>();
    step->mOrigin = target;
    // The consumption at index k fills the slot with the same index. A consumption that is passed
    // over leaves its slot null.
    Core* const materials[] = {&step->mMaterial1, &step->mMaterial2, &step->mMaterial3};
    const auto consumptions = Consumptions(*row);
    bool isComplete = true;
    for (size_t k = 0; k < 3 && isComplete; k++) {
      const Consumption& one = consumptions[k];
      // Each way looks at one group of consumptions: the easy one at those of the same figure, the
      // smart one at the others. A consumption of the same figure gives true == false for the easy
      // way and is kept, but true == true for the smart way and is passed over.
      if (one.count <= 0 || (one.type == Consumption::SameFigure) == isSmart) continue;
      auto fits = [&](const Core& core) {
        // The cores of this step are not flagged yet, so the target and the first two slots are
        // compared directly. The third slot is the last to be filled and needs no comparison. A
        // material may not exceed the target in quality or star: for a target of star 4 and a
        // consumption of star 3, stars 3 and 4 fit.
        return !core->sProcessingFlag && IsFree(*core) && core != target && core != step->mMaterial1 &&
               core != step->mMaterial2 && core->sInfo->StarLv >= one.star &&
               target->sData->quality() >= core->sData->quality() && star >= core->sInfo->StarLv &&
               ((isSmart && core->sData->layer() > 0) || IsSameFigure(*core, *target));
      };
      // Searching from the back finds the weakest core that fits.
      auto found = std::find_if(cores.rbegin(), cores.rend(), fits);
      isComplete = found != cores.rend();
      if (isComplete) *materials[k] = *found;
    }
    if (!isComplete || !step->mMaterial1) continue;
    // Flags are set only once the step is complete. Had they been set during the search, a step
    // given up halfway would block its cores for later targets. Empty slots are null and skipped.
    for (auto& core : {step->mOrigin, step->mMaterial1, step->mMaterial2, step->mMaterial3})
      if (core) core->sProcessingFlag = true;
    step->mResult = AfterBreach(*step);
    plan.push_back(step);
  }
  // The flags sit on the shared cores, not on the plan. They are cleared so that the smart way can
  // start afresh after the easy one.
  for (auto& core : cores) core->sProcessingFlag = false;
  return plan;
}

// A star more, and as many levels as the materials' experience buys. A cherished twin among them makes it cherished.
Core NetDataMgr::AfterBreach(const BreachShortcutRowData& step) {
  auto result = MakeShared<SoulCoreItemVo>();
  result->sData = step.mOrigin->sData;
  // A copy of the info, so that the preview can raise star and level without touching the core in
  // the bag. The table row is shared, and replacing it below changes the result's pointer alone.
  result->sInfo = MakeShared<SoulCoreInfo>(*step.mOrigin->sInfo);
  SoulCoreInfo& info = *result->sInfo;
  info.sk1 = info.sk2 = info.sk3 = info.sk4 = info.sk5 = info.sk6 = nullptr;
  info.StarLv++;
  int32 experience = info.exp;
  for (auto& core : {step.mMaterial1, step.mMaterial2, step.mMaterial3}) {
    if (!core) continue;
    // Each material gives back the experience listed for its own star, level and quality. Without
    // a row it adds nothing.
    if (auto row = ExpRow(*core)) experience += row->payback_exp();
    if (core->sData->is_cherish() && IsSameFigure(*core, *result)) result->sData = core->sData;
  }
  // StarLv is already the new star here, so a core going from star 2 to 3 may climb to level 30.
  while (info.Lv < 10 * info.StarLv) {
    // Looked up again in each round, as the price depends on the level just reached. With 250
    // experience and prices of 100, 120 and 140, two levels are bought, and the 30 left over don't
    // pay for the third.
    auto row = ExpRow(*result);
    if (!row || row->upgrade_exp() < 1 || experience < row->upgrade_exp()) break;
    experience -= row->upgrade_exp();
    info.Lv++;
  }
  return result;
}
