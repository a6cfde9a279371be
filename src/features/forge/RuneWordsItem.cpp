/*
 * Fills the entry of a rune word for a piece, for the rune screen or for the handbook, and lets a
 * click on the rune screen set the word's runes. The piece and its link come from the statics of
 * RuneBagInfo, which have to be set before an entry is filled. Each way of filling runs ShowRunes,
 * ShowName and ShowEntries; on the rune screen the flags found on the way are kept and later
 * decide what CheckBtnClick does. RuneWordArea builds the list of such entries anew for a set of
 * ids.
 */
#include "features/forge/RuneWordsItem.h"

#include "com/com_item.pb.h"
#include "core/ExUIEvent.h"
#include "core/common/Widgets.h"
#include "cs/cs_rune.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_rune_words.pb.h"
#include "data/rows/Icons.h"
#include "data/rows/Items.h"
#include "features/forge/RuneBagInfo.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"
#include "net/send/Runes.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

using Proto::CS::RRT_Replace;

namespace {

constexpr Color kNotThere = {232 / 255.0f, 47 / 255.0f, 33 / 255.0f, 1};
// Larger than any level at which a line opens, so every line counts as reached. ShowEntries tests
// for it by name, because it must not be printed or looked up as a real level.
constexpr int32 kAllLevels = INT32_MAX;

const Shared<RoleBagItemVo>& Piece() { return RuneBagInfo::equipInfoVo; }
// The piece is tested first because runePosInfos() is null without one and is dereferenced here.
bool IsActive(int32 word) {
  return Piece() && Store()->GetRuneWordsState(word, *RuneBagInfo::runePosInfos(), Piece()->eData->wear_pos());
}
// Has no test for a piece, so it is called only where IsActive has already said yes.
int32 LevelOf(int32 word) { return Store()->GetRuneWordsLevel(word, *RuneBagInfo::runePosInfos()); }

template <class T>
void LayOut(const std::vector<Handle<T>>& children) {
  // The arranger is looked for on the parent of the first child, so the list must not be empty:
  // at(0) throws then. A parent without an arranger is left alone.
  if (auto arranger = children.at(0)->object->Parent()->template Get<Arranger>()) arranger->Reposition();
}

}  // namespace

void RuneWordsItem::Fields(FieldList& f) {
  f("runeSpGrid", runeSpGrid, 4)("runeArrtGrid", runeArrtGrid, 3)("tip", tip)("tip_limit", tip_limit);
  f("CheckBtn", CheckBtn, Optional)("CheckTip", CheckTip, Optional)("CheckTipLb", CheckTipLb, Optional);
}

// An inactive word goes on with level 0, which leaves the lines that open at level 1 or later
// grey.
void RuneWordsItem::UpdataUI(int32 id) {
  auto word = DataManager::Instance()->GetRuneWordsInfo(id, 1);
  ShowRunes(*word, false);
  ShowName(*word, true);
  ShowEntries(id, IsActive(id) ? LevelOf(id) : 0);
}

void RuneWordsItem::UpdataUIRuneBag(int32 id) {
  BindClick(CheckBtn, On<&RuneWordsItem::CheckBtnClick>(this));
  runeWords_lv1 = DataManager::Instance()->GetRuneWordsInfo(id, 1);
  // Has to be known before ShowRunes, which takes every rune as present when the word is active,
  // and before the test for better runes, which needs a piece.
  activeRunewords = IsActive(id);
  haveMoreLevel = activeRunewords && Store()->GetRuneWordsMore(*RuneBagInfo::runePosInfos(), runeWords_lv1);
  ShowRunes(*runeWords_lv1, true);
  ShowName(*runeWords_lv1, true);
  ShowEntries(id, activeRunewords ? LevelOf(id) : 0);
  CheckTipLb->SetText(GetUIText(activeRunewords
                                    ? haveMoreLevel ? "RuneBagInfo_lbRuneWordsUpdate" : "RuneBagInfo_lbRuneWordsHave"
                                : haveAll ? "RuneBagInfo_lbRuneWordsCanHave"
                                          : "RuneBagInfo_lbRuneWordsNoHave"));
  // Lit under the same condition as CheckBtnClick goes on: an active word needs better runes in
  // the bag, an inactive one needs all its runes.
  Show(CheckTip, activeRunewords ? haveMoreLevel : haveAll);
}

void RuneWordsItem::UpdataUIHandbook(int32 id) {
  auto word = DataManager::Instance()->GetRuneWordsInfo(id, 1);
  ShowRunes(*word, false);
  ShowName(*word, false);
  ShowEntries(id, kAllLevels);
}

void RuneWordsItem::ShowRunes(const Data::RuneWords& word, bool marksMissing) {
  auto data = DataManager::Instance();
  auto store = Store();
  const std::vector<int32>& kinds = RuneGroupList(word);
  // Starts true and is cleared by the first rune found nowhere. Without marksMissing nothing is
  // checked and it stays true, so it means something only after UpdataUIRuneBag.
  haveAll = true;
  for (size_t i = 0; i < runeSpGrid.size(); i++) {
    Show(runeSpGrid[i], i < kinds.size());
    if (i >= kinds.size()) continue;
    auto rune = data->GetRuneInfoByIDLevel(kinds[i], 1);
    if (auto item = rune ? data->GetItemInfo(rune->item_id()) : nullptr)
      ItemShowCompent::SetItemIcon(runeSpGrid[i], IconRes(*item));
    if (!marksMissing) continue;
    // For an inactive word the colour follows the bag alone, while haveAll also accepts a rune
    // already on the piece. Such a rune is drawn black and still does not stand in the way of the
    // button.
    const bool isThere = activeRunewords || !store->GetRuneBagItemVoById(kinds[i]).empty();
    runeSpGrid[i]->color = isThere ? Color::white : Color::black;
    if (!isThere && !(Piece() && store->EquipHaveRuneByid(*Piece()->eInfo, kinds[i]))) haveAll = false;
  }
  LayOut(runeSpGrid);
}

void RuneWordsItem::ShowName(const Data::RuneWords& word, bool withRepeat) {
  const std::vector<int32>& positions = RuneGroupPos(word);
  // A 0 in front means that the word can form on any piece. The list needs at least one entry,
  // since at(0) throws on an empty one.
  const bool isLimited = positions.at(0) != 0;
  Show(tip_limit, isLimited);
  if (isLimited) {
    std::string names;
    for (int32 pos : positions) names += (names.empty() ? "" : "/") + DataManager::Instance()->GetEquipTypeName(pos);
    tip_limit->SetText(names + GetUIText("uiEquipBagInfo_lbRunePosLimit"));
    // The limit is shown in any case; it flickers in red only if the piece at hand is worn in none
    // of the listed places.
    if (Piece() && !Has(positions, Piece()->eData->wear_pos())) CommonUtil::AddLableFlicker(tip_limit, kNotThere);
  }
  const bool isRepeated = withRepeat && Store()->RuneWordsRepeat(word.id());
  tip->SetText(GetUIText(word.name()) + (isRepeated ? GetUIText("runeWordRepeatTip") : ""));
}

// A line for each level at which something new comes, with its value at the word's level, or else at that one.
void RuneWordsItem::ShowEntries(int32 id, int32 level) {
  auto data = DataManager::Instance();
  const auto levels = data->GetRuneWordsLevelInfo(id);
  size_t line = 0;
  for (auto& [opensAt, byLevel] : levels) {
    if (line >= runeArrtGrid.size()) break;
    // With a word at level 5, a line that opens at 3 takes the entry for 5, or the one for 3 if
    // there is none for 5. At level 1 the same line takes the entry for 3 and is grey, as a view
    // of what is to come.
    const int32 entryId = byLevel.Or(level == kAllLevels ? opensAt : std::max(level, opensAt), byLevel.Or(opensAt));
    const bool isLit = level >= opensAt;
    auto entry = data->GetEntryById(entryId);
    const std::string desc = entry ? entry->desc() : "";
    std::string text;
    // The first line carries the word's own level, at least 1, so an inactive word reads "Lv.1"
    // and one at level 5 "Lv.5". Later lines carry the level at which they open, and their value
    // is put into the text.
    if (line == 0) {
      text = "Lv." + std::to_string(level == kAllLevels ? opensAt : std::max(level, 1)) + GetUIText("uiColon") +
             GetUIText(desc);
    } else {
      const auto value = static_cast<float>(RoleBagItemVo::GetRuneEntryVal(entryId));
      text = "Lv." + std::to_string(opensAt) + GetUIText("uiColon") +
             GetUIText(desc, {DataManager::GetRuneEntryValueColorText(value, false, isLit, entryId, 0)});
    }
    runeArrtGrid[line++]->SetText((isLit ? "[d7c8a6]" : "[737373]") + text);
  }
  // Entries are reused, so labels beyond the last line written are hidden, or they would keep
  // earlier text.
  for (size_t i = 0; i < runeArrtGrid.size(); i++) Show(runeArrtGrid[i], i < line);
  LayOut(runeArrtGrid);
}

void RuneWordsItem::CheckBtnClick() {
  // An active word without better runes has nothing to send and returns silently; an inactive one
  // that lacks runes tells the player why.
  if (activeRunewords && !haveMoreLevel) return;
  if (!activeRunewords && !haveAll) return Refuse("uiRune_TipRunewodLack");
  Click();
  const int32 link = RuneBagInfo::runePosInfo ? RuneBagInfo::runePosInfo->runelink() : 1;
  std::vector<Shared<Proto::CS::EquipRuneReplaceInfo>> places;
  int32 place = 0;
  for (int32 kind : RuneGroupList(*runeWords_lv1)) {
    // Counted before the skip below, so the number stays the rune's position in the word, from 1.
    // If the second of three has no candidate, places 1 and 3 are sent.
    place++;
    auto best = Store()->GetRuneBagItemVoMaxLevelById(kind, Piece()->eInfo);
    if (!best) continue;
    places.push_back(MakeShared<Proto::CS::EquipRuneReplaceInfo>());
    places.back()->set_equiprunelinkid(link);
    places.back()->set_equipruneposid(place);
    places.back()->set_rune_data_id(best->rData->item_id());
  }
  if (places.empty()) return;
  // Holds copies of the places and of the piece's id, because the dialog may call it after this
  // method has returned, when the screen may be about another piece.
  auto send = [places, piece = Piece()->eInfo->item_info().id()] {
    CClientSendMessage::SendRuneMultipleReplaceReq(piece, places, RRT_Replace);
  };
  // Forming a word that already counts as active once or more needs the player's consent. An
  // active word that only gets better runes is sent without asking.
  if (!activeRunewords && Store()->GetActiveRuneWordsCount(runeWords_lv1->id()) >= 1)
    return GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "uiPopDialog_runeWordRepeatTip",
                                                 PopDlgStyle::PS_YESNO, send);
  send();
  Tip("uiRune_TipRunewodBest");
}

// ---- The list

void RuneWordArea::Fields(FieldList& f) { f("runeWordTable", runeWordTable)("runeWordsItem", runeWordsItem); }

void RuneWordArea::Refresh(const std::vector<int32>& ids) {
  // Old entries go before new ones are added, so an empty list of ids leaves an empty table.
  TransformExtension::DestroyImmediateAllChild(runeWordTable->object);
  for (int32 id : ids) AddChild(runeWordTable->object, runeWordsItem)->UpdataUIRuneBag(id);
  Show(runeWordsItem, false);
  runeWordTable->Reposition();
}
