// What a piece could become, and the suit that it belongs to.
#include "battle/entries/EntryMgr.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_attribute_score.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_entry_drop_weight.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_legend_froge.pb.h"
#include "data/data_suit.pb.h"
#include "features/items/EntryText.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagInfo.h"
#include "lang/Lists.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

// ---- The greatest and the least that it can have

static int32 GetAttrScoreToValue(int32 score, int32 type, int32 extraLevel, int32 difficulty) {
  // The points become a whole number before the ratio is applied, and the result is made whole
  // again. A score of 96 at 8 for each point gives 12, and a ratio of 1.5 makes that 18. The type
  // must have a row in the score table.
  auto data = DataManager::Instance();
  const auto points = static_cast<float>(ToInt(static_cast<float>(score) / data->GetAttributeScoreInfo(type)->score()));
  return ToInt(data->GetEquipPeakRatio(extraLevel, difficulty) * points);
}

// A piece that exists keeps what it has, and what strengthening adds to it.
void EquipBagInfo::AddRange(int32 extraLevel, int32 difficulty, int32 own, int32 strength) {
  const auto& row = *mItemInfo->eData;
  const int32 type = Ex::ParseInt(row.attribute1_type());
  // Type 0 means that there is no main attribute, so no line is added.
  if (type == 0) return;
  // What the piece has can raise the lower end. If the table gives 20, the piece has 30 and
  // strength adds 5, the line starts at 35.
  const int32 least =
      strength + std::max(own, GetAttrScoreToValue(row.attribute1_score(), type, extraLevel, difficulty));
  // The random part is added to the score before it is converted, so it goes through the same
  // rounding and ratio.
  const int32 most = strength + GetAttrScoreToValue(row.attribute1_score() + row.attribute1_extra_random(), type,
                                                    extraLevel, difficulty);
  const auto kind = static_cast<Proto::CS::EquipWashType>(type);
  // The ends are compared as text below, so two values that read alike after formatting are shown
  // as one.
  const std::string from = Ex::SetValToStringType(least, kind), to = Ex::SetValToStringType(most, kind);
  AddRow(mControl->lbEquipMainAttribute,
         GetUIText(Ex::GetAttributeName(kind)) + " +" + (from == to ? from : GetUIText("{0}～{1}", {from, to})), false);
}

void EquipBagInfo::AddEntryCount() {
  const auto& row = *mItemInfo->eData;
  // A piece that can have no entries gets no line, rather than one that says zero.
  if (row.pre_entry_max() + row.post_entry_max() <= 0) return;
  // The two kinds are summed: 1 to 2 of one and 1 to 3 of the other read as 2 to 5.
  const int32 least = row.pre_entry_min() + row.post_entry_min(), most = row.pre_entry_max() + row.post_entry_max();
  const std::string text = least == most ? "uiEquipBagInfo_lbSureEntry" : "uiEquipBagInfo_lbRandomEntry";
  auto line = AddRow(mControl->lbEquipEntryAttribute,
                     "[479ccd]" + GetUIText(text, {std::to_string(least), std::to_string(most)}), false);
  // Of the three marks only the plain one fits, because this line stands for entries that are not
  // yet known.
  Show(line->spStrengthened, false);
  Show(line->spPurified, false);
  Show(line->spNormal, true);
}

void EquipBagInfo::addOneSpecEntry(int32 entryId) {
  auto entry = DataManager::Instance()->GetEntryById(entryId);
  // An id that the table lacks is passed over without a line.
  if (!entry) return;
  // Drawn when the piece is made: from what to what.
  const std::string value = "+" + Split(DataManager::Instance()->GetWashAttText(entryId), '|').back();
  auto row = AddRow(mControl->lbEquipLegendAttribute, EntryColorTag(4) + GetUIText(entry->desc(), {value}), false);
  row->entryID = entryId;
}

// Needs a piece that exists, since its level, difficulty and special entries are read from eInfo.
void EquipBagInfo::UpdateAttrInfoEvolutionNew() {
  ClearRows();
  const auto& piece = *mItemInfo->eInfo;
  // Own value and strength are left at 0, so the range is what the table allows and not what this
  // piece has reached.
  for (int32 i = piece.equip_spec_info().base_stats_size(); i > 0; i--) AddRange(piece.top_level(), piece.difficulty());
  AddEntryCount();
  // Special entries appear with the values the piece already has, unlike addOneSpecEntry, which
  // shows what may be drawn.
  for (auto& own : piece.equip_spec_info().spe_entry_info().entry_stats()) {
    auto entry = DataManager::Instance()->GetEntryById(own.entry_id());
    const std::string value = DataManager::GetEntryValueColorText(static_cast<float>(own.val()), entry);
    auto row = AddRow(mControl->lbEquipLegendAttribute, EntryColorTag(4) + GetUIText(entry->desc(), {value}), false);
    row->entryID = own.entry_id();
  }
  AttrInfoCompare(false, {});
}

void EquipBagInfo::UpdateInfoLegendForge(Shared<RoleBagItemVo> itemVo, Ptr<Data::LegendFroge> recipe) {
  // Without an item the panel keeps what it showed before.
  if (!itemVo) return;
  mItemInfo = itemVo;
  auto& c = *mControl;
  auto store = Store();
  const auto& row = *itemVo->eData;
  // May be null, for something that has yet to be made. The pointer stays good because mItemInfo
  // holds the item.
  const auto* piece = itemVo->eInfo.Get();
  for (auto& hidden : {c.btnBattleLevel, c.spHardMode->object, c.spIsEquip, c.tgProtect->object, c.runeArea->object,
                       c.equipDescriptionPanel->object})
    Show(hidden, false);
  ShowActions(false);
  ShowHeader(EquipBagInfoPanelType::BagPanel);
  HideFightValueAdd();
  // Set after ShowHeader, so this name is the one that stays.
  c.lbEquipName->SetText(GetUIText(row.name()));
  // The fallback for something not yet made: the role's own level and difficulty, where a mode of
  // 0 counts as 1. A piece that exists comes before the recipe, and the recipe before this.
  int32 extraLevel = store->GetCreateEquipTopLevel(), difficulty = std::max(store->DifficultyMode(), 1);
  if (piece) {
    extraLevel = piece->top_level();
    difficulty = piece->difficulty();
  } else if (recipe && recipe->equip_hardmode() > 0) {  // others make it for the role's own world
    extraLevel = recipe->equip_exlevel();
    difficulty = recipe->equip_hardmode();
  }
  if (piece) {
    // Strength 0 is left blank instead of being shown as a number.
    const int32 strength = piece->equip_grow_info().streng_level();
    c.lbEquipStrengthen->SetText(strength == 0 ? "" : std::to_string(strength));
  } else {
    c.lbEquipStrengthen->SetText("");
    c.lbEquipFight->SetText("???");
    c.lbEquipRequireLevel->SetText(store->GetLevelShowByEquip(row.require_level(), extraLevel));
  }

  ClearRows();
  AddRange(extraLevel, difficulty);
  AddEntryCount();
  if (auto pool =
          row.spe_entry_id() > 0 ? DataManager::Instance()->GetEntryDropWeightById(row.spe_entry_id()) : nullptr) {
    // The weights read like "101$50;102$30", with the id before the dollar sign. With a maximum of
    // 1 only 101 gets a line; the order in the table decides, not the weight.
    int32 left = row.spe_entry_max();
    for (auto& part : Split(pool->weight(), ';'))
      if (left-- > 0) addOneSpecEntry(Ex::ParseInt(Split(part, '$')[0]));
  }
  // Comes on top of the pool and does not count towards its maximum.
  if (recipe && recipe->entry_add() > 0) addOneSpecEntry(recipe->entry_add());
  AttrInfoCompare(false, {});
  ShowSuit();
  // Comes last, when the lines and the suit are in place.
  LayOut();
}

// ---- Suits

void EquipBagInfo::ShowSuit() {
  auto& c = *mControl;
  auto data = DataManager::Instance();
  auto store = Store();
  const int32 suit = mItemInfo->eData->suit_id();
  Show(c.goSplitLine, suit >= 1);
  Show(c.suitTable, suit >= 1);
  // The list is emptied as it is read, so no handle to a destroyed line stays in it. This comes
  // before the return for pieces without a suit, or the last suit's lines would remain.
  for (auto& line : std::exchange(lbEquipSuitAttributes, {})) DestroyNow(line->object);
  Show(c.lbSuitPartName, false);
  Show(c.lbSuitAttribute, false);
  if (suit < 1) return;
  // The job is that of the wearer, who may be another player. A piece not yet made has no
  // difficulty and passes -1.
  auto pieces = data->GetAllEquipListBySuitID(suit, stranger ? stranger->roleinfo().role_job() : store->RoleJobId(),
                                              mItemInfo->eInfo ? mItemInfo->eInfo->difficulty() : -1);
  auto bonuses = data->GetSuitAttrbySuitID(suit);
  // The name of the suit is read from the first bonus below, so an empty list must not get that
  // far.
  if (pieces.empty() || bonuses.empty()) return Console::Info("A suit has no pieces or no bonuses");
  Sort(pieces, [](auto& a, auto& b) { return a->wear_pos() < b->wear_pos(); });
  Sort(bonuses, [](auto& a, auto& b) { return a->wear_count() < b->wear_count(); });
  auto add = [&](Handle<TableLayout> table, Handle<Label> copyFrom, const std::string& text) {
    auto line = AddChild(table->object, copyFrom);
    line->SetText(text);
    // Remembered so that the next call can remove it.
    lbEquipSuitAttributes.push_back(line);
  };

  const EntryMgr& affixes = *store->EntryMgr();
  auto isWorn = [&](const Data::Equip& piece) {
    // For the player, a place listed in suitLessPos counts as worn even without the piece. For
    // another player only the equipment received counts, matched by its table id.
    if (!stranger) return store->IsEquipWearInbody(piece.id()) || Has(affixes.suitLessPos, piece.wear_pos());
    return std::ranges::any_of(stranger->equip_infos(),
                               [&](auto& info) { return info.item_info().data_id() == piece.id(); });
  };
  int32 worn = 0;
  for (auto& piece : pieces) {
    const bool counts = isWorn(*piece);
    worn += counts;
    add(c.suitNameTable, c.lbSuitPartName,
        (counts ? "[54b86a]" : "[80817B]") + GetUIText(piece->name()) + (counts ? "[E1E1E1] 【" : " 【") +
            data->GetEquipTypeName(piece->wear_pos()) + "】");
  }
  const auto count = static_cast<int32>(pieces.size());
  c.lbSuitName->SetText(GetUIText(bonuses[0]->suit_name()) + " 【" + std::to_string(worn) + " / " +
                        std::to_string(count) + "】");
  // With a minimum of 2 and an extra of 1, three worn pieces count as four for the bonuses, though
  // the title still says three. The extra comes from the player's own affixes, so it is not
  // applied to another player.
  const int32 effective = stranger || worn < affixes.suitNeedMin ? worn : worn + affixes.suitLessLevel;
  for (auto& bonus : bonuses) {
    // At least one piece must count as worn, so the extra alone cannot light a bonus.
    const bool isActive = worn >= 1 && effective >= bonus->wear_count();
    add(c.suitAttributeTable, c.lbSuitAttribute,
        (isActive ? "[54B86A]" : "[80817B]") + GetUIText("EquipBagInfo_LbSuit", {std::to_string(bonus->wear_count())}) +
            "    " + SuitBonusText(*bonus));
  }
  // The inner tables are laid out before the outer one, whose layout depends on their size.
  c.suitNameTable->Reposition();
  c.suitAttributeTable->object->SetAsLastSibling();
  c.suitAttributeTable->Reposition();
  c.suitTable->Reposition();
}
