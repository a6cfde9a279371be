/*
 * Fills the panel that describes one piece of equipment: header, lines for base stats and affixes,
 * buttons, and the marks that compare it with another piece. UpdateEquipInfo is the entry; it
 * stores the piece, and the other methods then read mItemInfo. The lines are copies of template
 * rows kept in lbEquipAttributes, where each row carries its type or entry number, quality and
 * value. Sorting, effects and comparison work on these values and not on the texts, so a
 * comparison needs both panels to have been filled first.
 */
#include "features/items/equips/EquipBagInfo.h"

#include "app/AppGlobal.h"
#include "battle/entries/EquipEntries.h"
#include "battle/unit/FightForce.h"
#include "com/com_item.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_def.pb.h"
#include "data/DataManager.h"
#include "data/EntryTexts.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_attribute_score.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_streng_consum.pb.h"
#include "data/rows/Icons.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagItem.h"
#include "lang/Lists.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

using Proto::Com::EntryAttr;
using Proto::CS::EquipWashType;
using enum EquipBagInfoPanelType;

// ---- Who it is

void EquipBagInfo::UpdateEquipInfo(Shared<RoleBagItemVo> itemVo, EquipBagInfoPanelType infoPanelType) {
  if (!itemVo) return;
  mItemInfo = AppGlobal::roleBagItemVo = itemVo;
  auto& c = *mControl;
  const auto& piece = *itemVo->eInfo;
  IsEquipWearInbody = !stranger && Store()->IsEquipWearInbody(piece.item_info().id());  // his have the same numbers
  isProtected = piece.is_protected();
  Show(c.spHardMode, piece.difficulty() >= 1);
  if (piece.difficulty() >= 1)
    c.spHardMode->spriteName = DataManager::Instance()->GetHardModeIconName(piece.difficulty(), false).second;
  Show(c.spIsEquip, IsEquipWearInbody);
  Show(c.Bg, true);
  Show(c.btnBattleLevel, true);
  // The marks of an earlier comparison don't fit the new piece; CompareFightValue has to be called
  // again after this to bring them back.
  HideFightValueAdd();
  ShowHeader(infoPanelType);
  const EquipBagInfoPanelType without[] = {RoleInfo, MasterPanel, EvolutionNew,
                                           ExLvEvolutionNew};  // not his, or not yet
  Show(c.tgProtect, !Has(without, infoPanelType) && !IsEquipWearInbody);
  c.tgProtect->SetValue(infoPanelType != RoleInfo && isProtected);
  if (infoPanelType == EvolutionNew)
    UpdateAttrInfoEvolutionNew();
  else
    UpdateAttrInfo(infoPanelType);
  ShowSuit();
  RuneUpdata();
  // Comes after the header, lines, suit and runes, since the tables are laid out by what is in
  // them at this moment.
  LayOut();
  const bool isLimited = Store()->isLimitState;
  if (infoPanelType == BagPanel) ShowButtons();
  // Must follow ShowButtons: in the limited state it takes the actions away even from the bag
  // panel. Outside that state the bag and the role panel are left alone.
  if ((infoPanelType != BagPanel && infoPanelType != RoleInfo) || isLimited) ShowActions(false);
  Show(c.equipDescriptionPanel, false);
  Show(c.battleLevelDesc, false);
  c.equipHandleBtnGrid->Reposition();
}

void EquipBagInfo::ShowHeader(EquipBagInfoPanelType infoPanelType) {
  const bool isMaster = infoPanelType == MasterPanel;
  auto& c = *mControl;
  auto data = DataManager::Instance();
  const auto& row = *mItemInfo->eData;
  const auto* piece = mItemInfo->eInfo.Get();
  Color color;
  std::string frame, iconFrame;
  DataManager::GetQualityInfoColor(ItemOREquipQuality(row.quality()), color, frame, iconFrame);
  c.spInfoQuality->spriteName = frame;
  // Both sets of labels are coloured, though only one is shown, so the colour needn't depend on
  // the panel.
  for (auto& label : {c.lbEquipName, c.lbEquipType, c.lbMasterName, c.lbMasterType}) label->color = color;
  Show(c.goEquipInfoBasic, !isMaster);
  Show(c.goMasterInfo, isMaster);

  auto& icon = *(isMaster ? c.masterIcon : c.equipIcon);
  // For RoleInfo the icon is drawn from the table row alone; elsewhere the piece itself is passed,
  // with the two grids for its runes.
  if (infoPanelType == RoleInfo)
    ItemShowCompent::UpdateItemIcon(icon.spEquipIcon, IconRes(row), icon.spQualityBg, row.quality());
  else
    EquipBagItem::UpdateEquipIcon(mItemInfo, icon.spEquipIcon, icon.spQualityBg, icon.runeGrid1, icon.runeGrid2);
  const std::string prefix = piece && piece->equip_spec_info().is_master() ? GetUIText("uiEquip_lbExtreme") : "";
  (isMaster ? c.lbMasterName : c.lbEquipName)->SetText(prefix + GetUIText(row.name()));
  (isMaster ? c.lbMasterType : c.lbEquipType)
      ->SetText(data->getEquipQualityNickName(row.quality()) + " " + data->GetEquipTypeName(row.wear_pos()));
  if (isMaster) {
    const int32 full = Ex::GetEquipMaxVauelEntry(piece, Store()->RoleJobId(), mItemInfo->eData);
    const int32 all = Ex::GetEquipMasterForgeAllEntry(piece);
    // The share of full entries among all that count, as 3 of 4 fill 0.75 of the bar. A piece with
    // none would divide by zero, so it gets an empty bar.
    c.spMasterProgress->fillAmount = all == 0 ? 0 : static_cast<float>(full) / static_cast<float>(all);
    c.lbMasterProgress->SetText(std::to_string(full) + "/" + std::to_string(all));
    // The strengthening level and the required level below are written for the basic header only.
    return;
  }
  if (!piece) return;
  const int32 strength = piece->equip_grow_info().streng_level();
  c.lbEquipStrengthen->SetText(strength == 0 ? "" : "+" + std::to_string(strength));
  c.lbEquipRequireLevel->SetText(Store()->GetLevelShowByEquip(row.require_level(), piece->top_level()));
}

void EquipBagInfo::LayOut() {
  auto& c = *mControl;
  c.attributeTable->Reposition();
  c.infoTable->Reposition();
  c.scrollView->ResetPosition();
}

// ---- Its lines

void EquipBagInfo::ClearRows() {
  auto& c = *mControl;
  // The list is emptied before the objects go, so it never holds destroyed rows. A handle may
  // already be empty, hence the test.
  for (auto& row : std::exchange(lbEquipAttributes, {}))
    if (row) DestroyNow(row->object);
  // These three are the templates that the lines are copied from; they aren't lines themselves and
  // stay hidden.
  for (auto& row : {c.lbEquipMainAttribute, c.lbEquipEntryAttribute, c.lbEquipLegendAttribute}) Show(row, false);
}

// A text has its value behind its first colour.
static void SplitAttributeText(const std::string& text, EquipEntryControl& row, const std::string& otherwise) {
  const size_t from = text.find('[');
  if (from == std::string::npos) {
    row.lbEquipAttribute->SetText(text);
    return row.lbEquipAttributeValue->SetText(otherwise);
  }
  row.lbEquipAttribute->SetText(text.substr(0, from));
  // For "Attack [ff0000]12[-]" the name is "Attack " and the value "[ff0000]12": it runs from the
  // first bracket up to the second, and what follows is dropped. Without a second bracket the
  // count is too large and substr takes the rest of the text.
  row.lbEquipAttributeValue->SetText(text.substr(from, text.find('[', from + 1) - from));
}

// Each row enters lbEquipAttributes, through which ClearRows later destroys it; a row made in
// another way would stay on the panel. The value is emptied first because a text that isn't split
// writes only the name.
Handle<EquipEntryControl> EquipBagInfo::AddRow(Handle<EquipEntryControl> copyFrom, const std::string& text, bool splits,
                                               const std::string& otherwise) {
  auto row = AddChild(mControl->attributeTable->object, copyFrom);
  row->lbEquipAttributeValue->SetText("");
  if (splits)
    SplitAttributeText(text, *row, otherwise);
  else
    row->lbEquipAttribute->SetText(text);
  row->SetMax(false);
  Show(row->effect, false);
  lbEquipAttributes.push_back(row);
  return row;
}

// Takes the number of an entry that must be in the table. A colorQuality of 0 means the entry's
// own quality.
Handle<EquipEntryControl> EquipBagInfo::AddEntryRow(Handle<EquipEntryControl> copyFrom, int32 entryId, float value,
                                                    int32 colorQuality) {
  constexpr int32 kWithWord = 58;  // a function whose value isn't part of the text
  auto data = DataManager::Instance();
  auto entry = data->GetEntryById(entryId);
  const std::string valueText = DataManager::GetEntryValueColorText(value, entry);
  std::string otherwise;
  if (entry->entry_type() == static_cast<int32>(ENTRY_TYPE::FUNC_ENTRY))
    if (auto function = data->GetFunctionEntryById(entry->entry_pram()); function->function_type() == kWithWord)
      otherwise = valueText;
  const std::string text = GetUIText(entry->desc(), {valueText});
  // The mark for the best value makes sense only where the value can be read, in the description
  // or beside it.
  const bool showsValue = !otherwise.empty() || text.find(valueText) != std::string::npos;
  auto row = AddRow(copyFrom, text, true, otherwise);
  // The colour is put in front only after the split; done before, its bracket would be taken for
  // the start of the value.
  row->lbEquipAttribute->SetText(EntryColorTag(colorQuality ? colorQuality : entry->entry_quality()) +
                                 row->lbEquipAttribute->Text());
  row->entryID = entryId;
  // Keeps the entry's own quality even if another colour was asked for, so colorQuality has no
  // effect on the order in SortEntry.
  row->quality = entry->entry_quality();
  row->value = value;
  row->SetMax(showsValue && IsBestValue(value, entry));
  return row;
}

// Strengthened and purified can show together; the normal mark stands only where neither applies.
static void SetMarks(EquipEntryControl& row, bool isStrengthened, bool isPurified) {
  Show(row.spStrengthened, isStrengthened);
  Show(row.spPurified, isPurified);
  Show(row.spNormal, !isStrengthened && !isPurified);
}

// The order matters: the old rows go first, sorting needs all the new ones, and the last call
// clears comparison marks that the copies may carry.
void EquipBagInfo::UpdateAttrInfo(EquipBagInfoPanelType infoPanelType) {
  ClearRows();
  const auto& piece = *mItemInfo->eInfo;
  const auto& stats = piece.equip_spec_info().base_stats();
  if (infoPanelType == ExLvEvolutionNew)
    AddRange(piece.top_level(), piece.difficulty(), stats.empty() ? 0 : stats[0].val(), GetAttrStrengValue());
  else
    AddBaseAttributes();
  AddEntries();
  SortEntry();
  AttrInfoCompare(false, {});
}

void EquipBagInfo::AddBaseAttributes() {
  const auto& piece = *mItemInfo->eInfo;
  // The bonus is handed out once and is 0 from then on: stats of 100 and 40 with a bonus of 15
  // become 115 and 40.
  int32 bonus = GetAttrStrengValue();  // for the first alone
  for (auto& stat : piece.equip_spec_info().base_stats()) {
    const auto type = static_cast<EquipWashType>(stat.type());
    const auto value = static_cast<float>(stat.val() + std::exchange(bonus, 0));
    auto row = AddRow(mControl->lbEquipMainAttribute,
                      GetUIText(Ex::GetAttributeName(type)) + "  " +
                          DataManager::GetAttrValueColorText(value, type, stat.val(), mItemInfo->eData, piece),
                      true);
    row->attrType = stat.type();
    // Below the quality of the affixes, so that SortEntry puts the base stats in front.
    // PlayEffectEntry relies on this when it counts lines.
    row->quality = -1;
    row->value = value;
  }
}

// Turns the score of the present level into points of the first stat: 30 at 1.5 a point gives 20.
// Without a stat, a row or a score it is 0, so the stat is shown unraised.
int32 EquipBagInfo::GetAttrStrengValue() const {
  const auto& piece = *mItemInfo->eInfo;
  const auto& row = *mItemInfo->eData;
  if (piece.equip_spec_info().base_stats().empty()) return 0;
  auto data = DataManager::Instance();
  auto strength = data->GetEquipStrengConsumeInfo(piece.equip_grow_info().streng_level(), row.equip_level(),
                                                  row.wear_pos(), row.quality());
  if (!strength) {
    Console::Error("The table of strengthening has no row for this piece");
    return 0;
  }
  auto score = data->GetAttributeScoreInfo(piece.equip_spec_info().base_stats(0).type());
  return score ? ToInt(static_cast<float>(strength->streng_attribute_score()) / score->score()) : 0;
}

// What strengthening adds to an affix of the piece is shown with it; the rest has lines of its own. It can bring the
// same one twice: two lines of it couldn't be compared with another piece.
void EquipBagInfo::AddEntries() {
  auto& c = *mControl;
  const auto& spec = mItemInfo->eInfo->equip_spec_info();
  const auto& growth = mItemInfo->eInfo->equip_grow_info();
  auto isOwn = [&](int32 id) {
    auto has = [id](auto& info) {
      return std::ranges::any_of(info.entry_stats(), [id](auto& own) { return own.entry_id() == id; });
    };
    return has(spec.pre_entry_info()) || has(spec.post_entry_info());
  };
  Map<int32, int32> added;
  // Adds up repeated entries: the same one brought with 3 and with 4 counts as 7. If the piece has
  // it with 10 as well, a single line shows 17.
  for (auto& entry : spec.strength_entry_info().entry_stats()) added[entry.entry_id()] += entry.val();
  for (auto& [id, value] : added)
    if (!isOwn(id)) SetMarks(*AddEntryRow(c.lbEquipEntryAttribute, id, static_cast<float>(value), 0), true, false);
  for (auto* info : {&spec.pre_entry_info(), &spec.post_entry_info()})
    for (auto& entry : info->entry_stats()) {
      const int32 id = entry.entry_id();
      const bool isStrengthened = added.contains(id);
      auto row = AddEntryRow(c.lbEquipEntryAttribute, id, static_cast<float>(entry.val() + added.Or(id)), 0);
      SetMarks(*row, isStrengthened, growth.is_have_wash() && growth.wash_entry() == id);
      // If the piece has the same entry twice, only the first line gets the addition; the second
      // finds nothing left and shows its own value.
      added.erase(id);
    }
  for (auto& entry : spec.spe_entry_info().entry_stats())
    AddEntryRow(c.lbEquipLegendAttribute, entry.entry_id(), static_cast<float>(entry.val()), 4);
}

void EquipBagInfo::SortEntry() {
  Sort(lbEquipAttributes, [](auto& a, auto& b) { return a->quality < b->quality; });
  // Moving each row to the end in turn leaves the objects in the order of the list, lowest quality
  // first, which Reposition then lays out.
  for (auto& row : lbEquipAttributes) row->object->SetAsLastSibling();
  mControl->attributeTable->Reposition();
}

// For a base entry the index is the line's place counted from 1 in the sorted list; otherwise it
// is an entry number, and each line with that number lights up. The copied effect is removed after
// a second.
void EquipBagInfo::PlayEffectEntry(int32 index, bool isBaseEntry) {
  for (size_t i = 0; i < lbEquipAttributes.size(); i++) {
    auto& row = lbEquipAttributes[i];
    if (isBaseEntry ? static_cast<int32>(i + 1) != index : row->entryID != index) continue;
    Show(row->effect, true);
    Destroy(AddChild(row->effect, mControl->entryEffect), 1);
  }
}

// ---- Beside another piece

void EquipBagInfo::AttrInfoCompare(bool show, const Rows& current) {
  for (auto& row : lbEquipAttributes) {
    const bool isAttribute = row->attrType > 0;
    if (!show || (!isAttribute && row->entryID <= 0)) {
      ShowAttrCompareIcon(*row, false, false, true, "");
      continue;
    }
    auto other = std::ranges::find_if(current, [&](auto& one) {
      return isAttribute ? one->attrType == row->attrType : one->entryID == row->entryID;
    });
    if (other == current.end()) {
      ShowAttrCompareIcon(*row, true, false, true, "");
      continue;
    }
    // Counted from the other piece: with 120 here and 100 there it is -20, an upward arrow; with
    // 150 there it is 30, a downward arrow with the loss. Equal values show no mark.
    const float less = (*other)->value - row->value;
    ShowAttrCompareIcon(*row, less != 0, true, less < 0,
                        isAttribute
                            ? Ex::SetValToStringType(std::abs(less), static_cast<EquipWashType>(row->attrType), true)
                            : DataManager::GetEntryValueText(
                                  std::abs(less), DataManager::Instance()->GetEntryById(row->entryID), true));
  }
  mControl->attributeTable->Reposition();
}

void EquipBagInfo::ShowAttrCompareIcon(EquipEntryControl& row, bool show, bool have, bool add, const std::string& val) {
  Show(row.spNew, show && !have);
  Show(row.spCompare, show && have);
  // Returning here keeps the best-value mark that AddEntryRow has set. Only a comparison that
  // shows something takes it off.
  if (!show) return;
  row.SetMax(false);
  row.lbEquipAttributeForCompare->SetText(row.lbEquipAttribute->Text());
  if (!have) return;
  row.spCompare->spriteName = add ? "Pic_Arrow1" : "Pic_Arrow2";
  Show(row.lbCompareReduce, !add);
  if (!add) row.lbCompareReduce->SetText(val);
}

// One less than it is; -1 without a piece.
static float FightOf(const Shared<RoleBagItemVo>& piece) {
  float fight = -1;
  if (piece && piece->eInfo) Ex::CalculateEquipFightLevel(piece->eInfo.Get(), piece->eData, fight, true);
  return fight;
}

void EquipBagInfo::ShowFight() {
  mControl->lbEquipFight->SetText(std::to_string(mItemInfo ? mItemInfo->GetBaseBattleScore() : 0));
}

void EquipBagInfo::CompareFightValue(Handle<EquipBagInfo> lastEquipBagInfo) {
  auto& c = *mControl;
  const float now = FightOf(mItemInfo);
  HideFightValueAdd();
  auto show = [&](Handle<Label> label, const std::string& text) {
    label->SetText(text);
    // Placed behind the fight number at its present width, so ShowFight has to write that number
    // first or the label will sit in the wrong place.
    label->object->localPosition =
        c.lbEquipFight->object->localPosition + Vector3{static_cast<float>(c.lbEquipFight->Width()) + 80, 0, 0};
    Show(label, true);
  };
  // With nothing to compare against, the whole fight value counts as a gain from 0; the label
  // stays empty and the arrows tell it.
  if (!lastEquipBagInfo || !lastEquipBagInfo->mItemInfo) {
    show(c.lbFightAdd, "");
    return SetSpBattleCompare(0, ToInt(now));
  }
  const float before = FightOf(lastEquipBagInfo->mItemInfo);
  if (now < 0 || before < 0) return;
  // Rounded down in both directions: 20.5 becomes "+20", while -20.5 becomes "-21" and brings its
  // own sign. The offset in FightOf is the same on both sides and drops out. A loss shows only its
  // number, and equal values show nothing.
  const int32 difference = ToInt(std::floor(now - before));
  if (now > before) {
    show(c.lbFightAdd, "+" + std::to_string(difference));
    SetSpBattleCompare(ToInt(before), ToInt(now));
  } else if (now < before) {
    show(c.lbFightReduce, std::to_string(difference));
  }
}

void EquipBagInfo::HideFightValueAdd() {
  Show(mControl->lbFightAdd, false);
  Show(mControl->lbFightReduce, false);
  Show(mControl->spBattleCompare, false);
}

void EquipBagInfo::SetSpBattleCompare(int32 fightOld, int32 fightNew) {
  Show(mControl->spBattleCompare, true);
  if (mItemInfo)
    EquipBagItem::ShowArrows(*mItemInfo, fightOld, fightNew, mControl->spBattleCompare, mControl->spCompareCopy, 12);
}
