/*
 * Builds the handbook pages for equipment, soul cores and runes; HandbookPanelBase drives them
 * through Says, Sets, BuildItems and Filter. Equipment has a handful of row objects that are
 * renumbered and refilled as the list moves, and a filter starts them again from the first row.
 * Soul cores and runes get one icon for each entry, made over several frames, and a filter then
 * just shows or hides icons. The building routines run on the screen's control and end in
 * ShowBuilt, which makes the page visible. What counts as collected is asked of HandbookDataMgr.
 */
#include "features/handbook/HandbookPages.h"

#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_handbook.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_rune_words.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_suit.pb.h"
#include "data/data_yoke.pb.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/handbook/HandbookScreen.h"
#include "features/handbook/HandbookScreenControl.h"
#include "features/items/ItemShowCompent.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

using namespace Proto::CS;

static Ptr<HandbookDataMgr> Book() { return HandbookDataMgr::Instance(); }
static uint64 IdOf(int32 id) { return static_cast<uint64>(id); }

// ---- Equipment

constexpr int32 kPerRow = 10, kRowObjects = 6, kRowsInView = 5;

void HSEquipItemRow::Fields(FieldList& f) { f("iconGrid", iconGrid); }

// The object's name must hold the row number, counted from 1, before this is called. Row "3"
// starts at (3 - 1) * 10 = 20 and takes entries 20 to 29.
void HSEquipItemRow::UpdateRow(const Rows<Data::Equip>& all, Handle<ScrollView> scrollView) {
  if (itemShows.empty())
    for (int32 i = 0; i < kPerRow; i++) {
      // The icons are made once and then refilled, because the same row object shows many
      // different rows while the list moves.
      itemShows.push_back(ItemShowCompent::CopyItemShowCompent());
      TransformExtension::AttachChild(iconGrid->object, itemShows.back()->object, true);
      itemShows.back()->AddDragScrollView(scrollView);
    }
  size_t next = static_cast<size_t>((Ex::ParseInt(object->name) - 1) * kPerRow);
  for (auto& icon : itemShows) {
    // Icons past the end of the list are hidden: with 23 entries, row 3 fills three icons and
    // hides seven. The index stops there, so the rest of the row is hidden too.
    Show(icon, next < all.size());
    if (next >= all.size()) continue;
    const int32 id = all[next++]->id();
    icon->RefreshItem(id, 1, scrollView, true, false, true);
    icon->SetHandbookState(Book()->ContainsEquip(IdOf(id)));
  }
  iconGrid->Reposition();
}

void HandbookEquip::Fields(FieldList& f) {
  HandbookPanelBase::Fields(f);
  f("hSEquipSuitInfo", hSEquipSuitInfo)("hSEquipItemRow", hSEquipItemRow)("equipBar", equipBar)("loopScrollView",
                                                                                                loopScrollView);
}

const HandbookPanelBase::Words& HandbookEquip::Says() const {
  // The two numbers are how many choices the type and quality popups offer, with 0 standing for
  // all. Types therefore run from 0 to 10 here and qualities from 0 to 6.
  static constexpr Words kWords = {equip,
                                   "uiHandbook_BtnEquipHandbook",
                                   "uiHandbook_lbUnlockEquipTip",
                                   "uiHandbook_lbUnlockEquioSuitTip",
                                   GetequipPosString,
                                   GetequipQuaString,
                                   11,
                                   7};
  return kWords;
}
int32 HandbookEquip::Count() const { return Book()->EquipCount(); }
bool HandbookEquip::HasRedPoint() const { return RedPointManager::Instance()->HandbookRewardEquipRedPoint; }

// All suits, those of the highest level first.
std::vector<HandbookSet> HandbookEquip::Sets() const {
  // Pieces are looked up for the role's own job, so the members of a suit depend on who is
  // looking.
  const int32 job = Store()->RoleJobId();
  std::vector<std::pair<int32, HandbookSet>> sets;
  for (auto suit : DataManager::Instance()->GetSuitByHandbook()) {
    HandbookSet set = {suit->id(), GetUIText(suit->suit_name()), {}};
    const auto pieces = DataManager::Instance()->GetAllEquipListBySuitID(suit->id(), job);
    for (auto piece : pieces)
      set.members.push_back({piece->id(), piece->wear_pos(), Book()->ContainsEquip(IdOf(piece->id()))});
    // The first piece's level stands for the whole suit. A suit without pieces counts as level 0.
    sets.emplace_back(pieces.empty() ? 0 : pieces[0]->require_level(), set);
  }
  // Level decides first and the id breaks ties, both descending: level 60 with id 3 comes before
  // level 60 with id 2, and both before level 50 with id 9.
  std::ranges::stable_sort(
      sets, [](auto& a, auto& b) { return std::pair(a.first, a.second.id) > std::pair(b.first, b.second.id); });
  std::vector<HandbookSet> ordered;
  for (auto& set : sets) ordered.push_back(std::move(set.second));
  return ordered;
}

void HandbookEquip::BuildItems() {
  // One row object fills a whole line of this grid; the ten icons are laid out by the row's own
  // grid.
  equipGrid->maxPerLine = 1;
  showEquip = Book()->InitHandbookEquips();
  equipBar->onChange.Add(On<&HandbookEquip::OnChangeequipBar>(this));
  loopScrollView->onCellInVisible = On<&HandbookEquip::OnRowChanged>(this);
  UpdateRows();
}
void HandbookEquip::Filter(int32 type, int32 quality) {
  Book()->FiltHandbookEquips(showEquip, type, quality);
  UpdateRows();
}

// From the first row on, with as many row objects as are seen.
void HandbookEquip::UpdateRows() {
  // Rounds up, so that a last row that is not full still counts: 23 pieces give (23 + 9) / 10 = 3
  // rows, and none give 0.
  AllRowNum = (static_cast<int32>(showEquip.size()) + kPerRow - 1) / kPerRow;
  // The handle takes the share of the rows that is in view: 5 of 20 rows make 0.25. Up to five
  // rows fit at once, and the bar is hidden.
  equipBar->barSize = AllRowNum > kRowsInView ? static_cast<float>(kRowsInView) / static_cast<float>(AllRowNum) : 1;
  Show(equipBar, AllRowNum > kRowsInView);
  // Six objects cover the five rows in view and one more. A shorter list uses only as many as it
  // has rows.
  loopScrollView->visibleCount = std::min(AllRowNum, kRowObjects);
  loopScrollView->limitLow = 1;
  loopScrollView->limitHigh = AllRowNum;
  // Row objects are added but not removed here. After a narrower filter, LoadItemByFrame hides the
  // surplus, and a wider one can use it again.
  while (static_cast<int32>(mEquipRows.size()) < loopScrollView->visibleCount)
    mEquipRows.push_back(AddChild(equipGrid->object, hSEquipItemRow));
  Show(hSEquipItemRow, false);
  loopScrollView->clear();
  // A filter may be chosen while the rows of the last one are still loading. Without the stop, two
  // routines would fill the same rows and add the same cells.
  hs->control->StopRoutine(frameLoad);
  frameLoad = hs->control->StartRoutine(LoadItemByFrame());
}

// This panel is still hidden: the screen runs it.
Routine HandbookEquip::LoadItemByFrame() {
  // One row in each frame spreads out the cost, as a new row first has to make its ten icons.
  for (size_t i = 0; i < mEquipRows.size(); i++) {
    auto row = mEquipRows[i];
    const bool isUsed = static_cast<int32>(i) < loopScrollView->visibleCount;
    Show(row, isUsed);
    if (!isUsed) continue;
    // The name has to be set first: UpdateRow reads it to find which entries to show.
    row->object->name = std::to_string(i + 1);
    row->UpdateRow(showEquip, equipGridScrollView);
    loopScrollView->AddCell(row->object);
    AWAIT(NextFrame());
  }
  // The layout and the scroll position wait until the rows are in place. With no rows at all the
  // loop never waits, and the page is still shown.
  equipGrid->Reposition();
  equipGridScrollView->ResetPosition();
  SetBar(0);
  ShowBuilt();
}

void HandbookEquip::OnRowChanged(Handle<SceneObject> row) {
  // A missing row, or a name that gives no positive number, is left alone, since rows count from
  // 1.
  const int32 number = row ? Ex::ParseInt(row->name) : 0;
  if (number <= 0) return;
  row->Get<HSEquipItemRow>()->UpdateRow(showEquip, equipGridScrollView);
  // The bar follows the row that has just been refilled: of 20 rows, number 13 gives (13 - 6) /
  // (20 - 6) = 0.5. The first six rows keep it at 0. The divisor is at least 1 as long as the
  // number does not exceed AllRowNum.
  SetBar(number > kRowObjects ? static_cast<float>(number - kRowObjects) / static_cast<float>(AllRowNum - kRowObjects)
                              : 0);
}

void HandbookEquip::SetBar(float value) {
  // While the flag is up, OnChangeequipBar ignores any change that SetValue reports. Otherwise the
  // rows would be renumbered in the middle of a scroll that is only moving the bar along.
  isSettingBar_ = true;
  equipBar->SetValue(value);
  isSettingBar_ = false;
}

// The player has moved it: the rows stay where they are and show others.
void HandbookEquip::OnChangeequipBar() {
  if (isSettingBar_) return;
  // Turns the bar's value into the number of the top row, the reverse of OnRowChanged: with 20
  // rows, 0.5 gives 0.5 * 14 + 1 = 8, so the objects show rows 8 to 13. At 1 they show 15 to 20.
  // With six rows or fewer the maximum keeps the number at 1.
  int32 number = ToInt(equipBar->Value() * static_cast<float>(std::max(AllRowNum - kRowObjects, 0)) + 1);
  // Scrolling changes which object is on top, so numbers are given by height, highest first.
  // Sorting a copy leaves mEquipRows in its own order.
  auto rows = mEquipRows;
  std::ranges::sort(rows, [](auto& a, auto& b) { return a->object->localPosition.y > b->object->localPosition.y; });
  for (auto& row : rows) {
    // Surplus objects hidden by a narrower filter must not use up a number.
    if (!row->object->ActiveSelf()) continue;
    row->object->name = std::to_string(number++);
    row->UpdateRow(showEquip, equipGridScrollView);
  }
}

// ---- Soul cores and runes

void HandbookIcons::BuildItems() { hs->control->StartRoutine(CreaEquiptItem()); }

Routine HandbookIcons::CreaEquiptItem() {
  constexpr int32 kPerFrame = 20;
  // Has to come before the first Make, whose index refers to the order that Prepare sets up.
  const int32 count = Prepare();
  for (int32 i = 0; i < count; i++) {
    // Also waits before the very first icon, so the call that starts the routine is not held up.
    // 45 icons are made in batches of 20, 20 and 5.
    if (i % kPerFrame == 0) AWAIT(NextFrame());
    items_.push_back(Make(i));
  }
  AWAIT(NextFrame());
  equipGrid->Reposition();
  ShowBuilt();
}

void HandbookIcons::Filter(int32 type, int32 quality) {
  // Nothing is made or destroyed by a filter. The grid is laid out again afterwards because the
  // set of visible icons has changed.
  for (auto& item : items_) Show(item.icon, Passes(item, type, quality));
  equipGrid->Reposition();
}

void HandbookSoul::Fields(FieldList& f) {
  HandbookPanelBase::Fields(f);
  f("hSEquipSuitInfo", hSEquipSuitInfo);
}
const HandbookPanelBase::Words& HandbookSoul::Says() const {
  static constexpr Words kWords = {soul,
                                   "uiHandbook_BtnSoulHandbook",
                                   "uiHandbook_lbUnlockSoulcoreTip",
                                   "uiHandbook_lbUnlockYokeTip",
                                   GetSoulTypeString,
                                   GetSoulQualityString,
                                   6,
                                   5};
  return kWords;
}
int32 HandbookSoul::Count() const { return Book()->SoulCount(); }
bool HandbookSoul::HasRedPoint() const { return RedPointManager::Instance()->HandbookRewardSoulRedPoint; }

std::vector<HandbookSet> HandbookSoul::Sets() const {
  std::vector<HandbookSet> sets;
  for (auto yoke : DataManager::Instance()->GetSoulcoreYokeByHandbook()) {
    HandbookSet set = {yoke->id(), GetUIText(yoke->name()), {}};
    for (auto core : DataManager::Instance()->GetSoulcoreListByYoke(yoke->id()))
      set.members.push_back({core->id(), core->type(), Book()->ContainsSoul(IdOf(core->id()))});
    // A bond without soul cores is only logged; it still goes into the list, with no members.
    if (set.members.empty()) Console::Error("No soul core belongs to bond " + std::to_string(yoke->id()));
    sets.push_back(std::move(set));
  }
  // Highest id first. The projection compares the ids alone, so HandbookSet needs no ordering of
  // its own.
  std::ranges::stable_sort(sets, std::greater(), &HandbookSet::id);
  return sets;
}

int32 HandbookSoul::Prepare() { return static_cast<int32>(Book()->SortHandbookSoulcores().size()); }
HandbookIcons::Item HandbookSoul::Make(int32 index) {
  auto core = Book()->GetHandbookSouls(index);
  const uint64 id = IdOf(core->id());
  auto icon = ItemShowCompent::CopyItemShowSoulByHandbook(core->id(), 1, equipGrid->object, equipGridScrollView, true,
                                                          false, true);
  icon->SetHandbookSoulState(Book()->ContainsSoul(id));
  // Captures the icon and the id by value, because it is kept as a listener after Make has
  // returned.
  auto showActive = [icon, id] { icon->SetSoulCoreActiveMask(Book()->ContainsActiveSoul(id)); };
  showActive();  // and again when one is unlocked while the page stands
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Handbook_ActiveSuccess, {icon, showActive});
  return {core->type(), core->quality(), icon};
}
// Types from 5 on are materials; quality 5 is a better 4.
bool HandbookSoul::Passes(const Item& item, int32 type, int32 quality) const {
  // Choice 5 therefore also lets through a core of type 7, as both lie between 5 and 9, while
  // choice 3 matches type 3 alone. The popup's six choices end at 5, which so stands for the whole
  // group.
  const bool areMaterials = type >= 5 && type <= 9 && item.type >= 5 && item.type <= 9;
  return (type == 0 || type == item.type || areMaterials) &&
         (quality == 0 || quality == item.quality || (quality == 4 && item.quality == 5));
}

void HandbookRune::Fields(FieldList& f) {
  HandbookPanelBase::Fields(f);
  f("hSEquipSuitInfo", hSEquipSuitInfo);
}
const HandbookPanelBase::Words& HandbookRune::Says() const {
  static constexpr Words kWords = {rune,
                                   "uiHandbook_BtnRuneHandbook",
                                   "uiHandbook_lbUnlockRuneTip",
                                   "uiHandbook_lbUnlockRuneWordsTip",
                                   GetRuneTypeString,
                                   GetRuneQualityString,
                                   5,
                                   5};
  return kWords;
}
int32 HandbookRune::Count() const { return Book()->RuneCount(); }
bool HandbookRune::HasRedPoint() const { return RedPointManager::Instance()->HandbookRewardRuneRedPoint; }
// Decides only whether the tab button is shown; the base class builds the sets either way.
bool HandbookRune::HasSets() const { return DataManager::Instance()->IsFunctionOpen(FunctionType::RuneWords); }

std::vector<HandbookSet> HandbookRune::Sets() const {
  std::vector<HandbookSet> sets;
  for (auto word : DataManager::Instance()->GetShowRuneWordsByHandbook()) {
    HandbookSet set = {word->id(), GetUIText(word->name()), {}};
    for (auto one : DataManager::Instance()->GetRuneByRunewordsidHandbook(word->id()))
      set.members.push_back({one->item_id(), one->type(), Book()->ContainsRune(IdOf(one->id()))});
    sets.push_back(std::move(set));
  }
  std::ranges::stable_sort(sets, std::greater(), &HandbookSet::id);
  return sets;
}

int32 HandbookRune::Prepare() { return static_cast<int32>(Book()->SortHandbookRunes().size()); }
HandbookIcons::Item HandbookRune::Make(int32 index) {
  // Reads the list that Prepare has sorted; at() throws if the index lies outside it.
  auto one = Book()->HandbookRunes.at(static_cast<size_t>(index));
  auto icon = ItemShowCompent::CopyItemShowCompent(one->item_id(), 1, equipGrid->object, equipGridScrollView, true,
                                                   false, true);
  icon->SetHandbookState(Book()->ContainsRune(IdOf(one->id())));
  return {one->type(), one->rare(), icon};
}
bool HandbookRune::Passes(const Item& item, int32 type, int32 quality) const {
  // Both must match exactly, with 0 letting everything through; no types or qualities are grouped
  // as they are for soul cores.
  return (type == 0 || type == item.type) && (quality == 0 || quality == item.quality);
}
