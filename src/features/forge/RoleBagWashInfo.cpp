/*
 * Runs the page where a player pays to roll one affix of a piece anew and then keeps or drops what
 * came of it. UpdateScreen fills the page from itemVo and leads to Pick, which marks one affix and
 * lists what it can become. WashClick sends the roll; OnWsResult takes the answer and puts the
 * results in place of that list, to be kept, given up or rolled again. While results_ is set, the
 * piece's own affixes can't be picked, and a click on the way back asks first. itemVo has to be
 * set before anything is drawn.
 */
#include "features/forge/RoleBagWashInfo.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/unit/FightForce.h"
#include "com/com_item.pb.h"
#include "core/UIMsg.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_refresh.pb.h"
#include "data/rows/Icons.h"
#include "engine/scene/Time.h"
#include "features/forge/RoleBagWashInfoControl.h"
#include "features/guide/RecommendScreen.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/StrengthStPanel.h"
#include "features/items/equips/EquipBagScreen.h"
#include "lang/Text.h"
#include "net/send/Equips.h"
#include "ui/DoubleClick.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/widgets/MainButton.h"

using namespace Proto::CS;
using Proto::Com::EntryAttr;
using enum UISoundID;

// ---- An affix

void WashEntryItem::Fields(FieldList& f) {
  f("btn", btn)("bg", bg)("box", box)("mask", mask)("washIcon", washIcon, Optional)("point", point, Optional);
  f("pointShine", pointShine, Optional)("con", con)("num", num)("effect", effect, Optional);
}

// A row without washIcon falls back to the point: marksWash is then false, so a chosen row shows
// point and pointShine even when washed. With the icon, a chosen and washed row shows washIcon in
// their stead.
void WashEntryItem::SetState(State state, bool isWashed) {
  const bool isChosen = state == Change, marksWash = isChosen && isWashed && washIcon;
  Show(box, isChosen);
  Show(mask, state == Lock);
  Show(washIcon, marksWash);
  Show(point, !marksWash);
  Show(pointShine, isChosen && !marksWash);
  con->color = num->color = state == Lock ? Color{0.5f, 0.5f, 0.5f, 1} : Color::white;
}

// The value goes into a label of its own, num, and the sentence into con. num is emptied first
// because rows are used again, and the two early returns would otherwise leave an old value
// standing.
void WashEntryItem::SetText(const std::string& text, int32 quality) {
  const auto parts = Split(text, '|');
  const std::string color = EntryColorTag(quality);
  num->SetText("");
  if (parts.size() != 2) return con->SetText(color + GetUIText(parts[0]));
  std::string sentence = GetUIText(parts[0], {" [f7e5be]"});
  if (parts[0] == "EntryDesc050") return con->SetText(color + sentence + "[00ffff]" + parts[1]);  // an element
  // The percent sign moves from the sentence to the value: "Crit [f7e5be]%" with the value 12
  // gives con "Crit [f7e5be]" and num "12%". What follows the sign is dropped. Without a sign,
  // substr takes the whole sentence, since npos means up to the end.
  const size_t percent = sentence.find('%');
  num->SetText(parts[1] + (percent == std::string::npos ? "" : "%"));
  con->SetText(color + sentence.substr(0, percent));
}

// While the effect is still on, a further call does nothing. Otherwise the timer of the first call
// would cut the second one short.
void WashEntryItem::ShowEffect() {
  if (!effect || effect->ActiveSelf()) return;
  Show(effect, true);
  Invoke(Action<>(this, [this] { Show(effect, false); }), 1);
}

// ---- The screen

void RoleBagWashInfoControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("equipIcon", equipIcon)("equipQualityBox", equipQualityBox)("equipName", equipName)("equipType", equipType);
  f("equipLevel", equipLevel)("equipFightValue", equipFightValue)("equipRequireLevel", equipRequireLevel);
  f("washBtn", washBtn)("continueWash", continueWash)("OKWash", OKWash)("giveupWash", giveupWash);
  f("changeEntryGrid", changeEntryGrid)("targetEntryGrid", targetEntryGrid)("saveEntryGrid", saveEntryGrid);
  f("changeEntryItem", changeEntryItem)("targetEntryItem", targetEntryItem)("saveEntryItem", saveEntryItem);
  f("targetEntryPanl", targetEntryPanl)("saveEntryPanl", saveEntryPanl)("changeTip", changeTip)("targetTip", targetTip);
  f("costList", costList, 3)("costGrid", costGrid)("tipPanel", tipPanel)("OK", OK)("close", close);
}

// The element of a weapon is never rolled.
static bool IsElement(int32 entryId) {
  constexpr int32 kElement = 7;
  auto data = DataManager::Instance();
  auto row = data->GetEntryById(entryId);
  // An id without a row counts as no element, so such an affix stays in the lists.
  if (!row || row->entry_type() != static_cast<int32>(ENTRY_TYPE::FUNC_ENTRY)) return false;
  auto function = data->GetFunctionEntryById(row->entry_pram());
  return function && function->function_type() == kElement;
}

// Each entry points into the piece's own data and shares ownership of eInfo, which keeps that data
// alive as long as the entry is held. The pool is noted for each entry because the two lists have
// one each, and a roll has to name the right one.
std::vector<WashableEntry> RoleBagWashInfo::GetNeedWashEntry(const RoleBagItemVo& piece) {
  std::vector<WashableEntry> entries;
  auto& spec = *piece.eInfo->mutable_equip_spec_info();
  for (auto* list : {spec.mutable_pre_entry_info(), spec.mutable_post_entry_info()})
    for (EntryAttr& entry : *list->mutable_entry_stats())
      if (!IsElement(entry.entry_id())) entries.push_back({{piece.eInfo, &entry}, list->entry_pool()});
  return entries;
}

// Read from the piece and not from the page, so a piece that was washed earlier opens with its
// other rows locked.
bool RoleBagWashInfo::IsWashed() const { return itemVo->eInfo->equip_grow_info().is_have_wash(); }

void RoleBagWashInfo::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  itemVo = AppGlobal::roleBagItemVo;  // now: a shop above may show him others
  ShowTitle();
  BindClick(control->washBtn, On<&RoleBagWashInfo::WashClick_>(this));
  BindClick(control->continueWash, On<&RoleBagWashInfo::WashClick_>(this));
  BindClick(control->OK, On<&RoleBagWashInfo::WashClick>(this));
  BindClick(control->close, On<&RoleBagWashInfo::WashClick_close>(this));
  BindClick(control->OKWash, On<&RoleBagWashInfo::WashOKClick>(this));
  BindClick(control->giveupWash, On<&RoleBagWashInfo::WashGiveUpClick>(this));
  Listen(UIMsg::Refresh_Currency, On<&RoleBagWashInfo::OnOwned>(this));
  Show(control->tipPanel, false);
  // The templates stay hidden, and it is Fit that shows the copies made of them.
  for (auto& row : {control->changeEntryItem, control->targetEntryItem, control->saveEntryItem}) Show(row, false);
  // results_ is still null here, so this sets up the first view without touching turnedAt_.
  ShowResults(false);
  UpdateScreen();
}

void RoleBagWashInfo::ShowTitle() {
  TittleBar::ShowTittle(true, On<&RoleBagWashInfo::OnClickBack>(this), GetUIText("uiEquipWash_TipWash"), false, 1000,
                        2);
}

void RoleBagWashInfo::UpdateScreen() {
  auto data = DataManager::Instance();
  auto& row = *itemVo->eData;
  Color color;
  std::string background, frame;
  DataManager::GetQualityInfoColor(ItemOREquipQuality(row.quality()), color, background, frame);
  ItemShowCompent::SetItemIcon(control->equipIcon, IconRes(row));
  control->equipQualityBox->spriteName = frame;
  control->equipName->SetText(GetUIText(row.name()));
  control->equipType->SetText(data->getEquipQualityNickName(row.quality()) + " " +
                              data->GetEquipTypeName(row.wear_pos()));
  control->equipName->color = control->equipType->color = color;
  float fight = 0;
  Ex::CalculateEquipFightLevel(itemVo->eInfo.Get(), itemVo->eData, fight, true);
  control->equipFightValue->SetText(std::to_string(ToInt(fight)));
  const int32 level = itemVo->eInfo->equip_grow_info().streng_level();
  control->equipLevel->SetText(level < 1 ? "" : "+" + std::to_string(level));
  control->equipRequireLevel->SetText(std::to_string(row.require_level()));
  UpdateCosts();
  UpdataWashEntry();
  control->changeTip->SetText(GetUIText(IsWashed() ? "uiEquipWash_lbNoSelectEntry" : "uiEquipWash_lbSelectEntry"));
  control->changeTip->color = IsWashed() ? Color{243 / 255.0f, 41 / 255.0f, 25 / 255.0f, 1}
                                         : Color{190 / 255.0f, 190 / 255.0f, 190 / 255.0f, 1};
}

// Where the line broke after a roll, that is all one hears of it.
void RoleBagWashInfo::OnOwned() { results_ ? UpdateCosts() : UpdateScreen(); }

// Adds up the amounts by item, so an item named twice becomes one cost: 2 and 3 of the same item
// make 5. Pairs without an item or a count are left out. Without a row in the table the map is
// empty.
static Map<int32, int32> CostsOf(const Data::Equip& piece) {
  Map<int32, int32> costs;
  auto row = DataManager::Instance()->GetEquipWashCost(piece.equip_level(), piece.quality());
  if (!row) {
    Console::Error("The table of washing has no cost for this piece");
    return costs;
  }
  for (auto [item, count] :
       {std::pair(row->consum_id(), row->consum_count()), std::pair(row->consum2_id(), row->consum2_count()),
        std::pair(row->consum3_id(), row->consum3_count())})
    if (item > 0 && count > 0) costs[item] += count;
  return costs;
}

void RoleBagWashInfo::UpdateCosts() {
  auto costs = CostsOf(*itemVo->eData);
  // A widget beyond the last cost gets item 0 and count 0, so that it doesn't keep a cost from
  // before. CostsOf yields three costs at most, as many as costList has widgets.
  for (size_t i = 0; i < control->costList.size(); i++) {
    const bool isCost = i < costs.size();
    StrengthStPanel::CostUIUpdata(control->costList[i], isCost ? costs.At(i).key : 0, isCost ? costs.At(i).value : 0);
  }
  control->costGrid->Reposition();
  // CheckConsumeEnough gives the item that is lacking, or 0 when there is enough; WashClick relies
  // on the same.
  MarkMain(*control->washBtn, RecommendScreen::CheckConsumeEnough(costs) == 0);
}

// ---- The piece's own affixes

static void Fit(std::vector<Handle<WashEntryItem>>& rows, size_t count, Handle<Grid> grid,
                Handle<WashEntryItem> copyFrom) {
  while (rows.size() < count) rows.push_back(AddChild(grid->object, copyFrom));
  // Rows are never removed, only hidden, so a list of rows can be longer than what it shows. Loops
  // over the data must therefore go by the data's size and not by that of the rows.
  for (size_t i = 0; i < rows.size(); i++) Show(rows[i], i < count);
  grid->Reposition();
}

// Finds the picked affix again by its id, as its place may have changed: if 12 was picked in 11,
// 12, 13 and the piece now has 12, 14, the pick moves from row 1 to row 0. The old id has to be
// read before entries_ is replaced. Once the piece is washed, the id stored with it decides
// instead. If the id isn't found, the first row is picked.
void RoleBagWashInfo::UpdataWashEntry() {
  const int32 before = picked_ < entries_.size() ? entries_[picked_].entry->entry_id() : 0;
  const int32 wanted = IsWashed() ? itemVo->eInfo->equip_grow_info().wash_entry() : before;
  entries_ = GetNeedWashEntry(*itemVo);
  Fit(washEntryItems, entries_.size(), control->changeEntryGrid, control->changeEntryItem);
  size_t picked = 0;
  for (size_t i = 0; i < entries_.size(); i++) {
    auto& entry = entries_[i].entry;
    washEntryItems[i]->SetText(DataManager::Instance()->GetAttText(entry), entry->quailty());
    if (entry->entry_id() == wanted) picked = i;
    BindClick(washEntryItems[i]->btn, {this, [this, i] {
                                         // Both are looked up at the time of the click, so the
                                         // lock follows a later pick or wash.
                                         const bool isLocked = IsWashed() && i != picked_;
                                         if (isLocked || results_) return;  // one of them is to be chosen first
                                         SoundManager::PlayUISound(BtnNormalClick);
                                         Pick(i);
                                       }});
  }
  // Pick reads entries_[picked_] further down, so it must not run for a piece without such
  // affixes.
  if (!entries_.empty()) Pick(picked);
}

// picked_ has to be set before UpdataWashAllEntry, which takes the pool and the affix to keep from
// it.
void RoleBagWashInfo::Pick(size_t row) {
  picked_ = row;
  for (size_t i = 0; i < entries_.size(); i++)
    washEntryItems[i]->SetState(i == row     ? WashEntryItem::Change
                                : IsWashed() ? WashEntryItem::Lock
                                             : WashEntryItem::Normal,
                                IsWashed());
  UpdataWashAllEntry();
}

// What the picked one can become: the rest of its pool, without what the piece has already.
void RoleBagWashInfo::UpdataWashAllEntry() {
  auto ids = DataManager::Instance()->GetEntryIdByweightId(entries_[picked_].pool);
  // The picked affix itself stays in the list, as only the piece's other affixes are struck out.
  // With a pool of 11, 12, 13, 14 and a piece that has 11 and 13, picking 11 leaves 11, 12, 14.
  std::erase_if(ids, [this](int32 id) {
    if (IsElement(id)) return true;
    return id != entries_[picked_].entry->entry_id() &&
           std::ranges::any_of(entries_, [id](auto& own) { return own.entry->entry_id() == id; });
  });
  Fit(targetEntryItems, ids.size(), control->targetEntryGrid, control->targetEntryItem);
  for (size_t i = 0; i < ids.size(); i++) {
    auto entry = DataManager::Instance()->GetEntryById(ids[i]);
    targetEntryItems[i]->SetText(DataManager::Instance()->GetWashAttText(ids[i]), entry ? entry->entry_quality() : 0);
    targetEntryItems[i]->SetState(WashEntryItem::Normal, false);
  }
}

// ---- Rolling

// "Keep" and "Give up" lie where "Roll" does: a second click would lose what nobody has read yet, or pay once more.
bool RoleBagWashInfo::HasJustTurned() const { return IsSoonAfter(turnedAt_); }

// Bound to both "Roll" buttons. A piece that isn't washed yet gets the question first, because the
// roll binds it to the picked affix; the OK there calls WashClick directly.
void RoleBagWashInfo::WashClick_() {
  if (HasJustTurned()) return;
  SoundManager::PlayUISound(BtnNormalClick);
  if (IsWashed()) return WashClick();
  Show(control->tipPanel, true);
}
void RoleBagWashInfo::WashClick_close() { Show(control->tipPanel, false); }

// Nothing on the page changes here but the question, which is closed whatever happens next. The
// results appear only when the server's answer reaches OnWsResult.
void RoleBagWashInfo::WashClick() {
  Show(control->tipPanel, false);
  if (entries_.empty()) return Refuse("UIStrengthNoWashEquip");
  if (const int32 item = RecommendScreen::CheckConsumeEnough(CostsOf(*itemVo->eData))) {
    Refuse("uiComposeLackMaterial");
    if (!results_) RecommendScreen::OpenRecommendScreenByItemId(item);  // it leads away from them
    return;
  }
  // The others are gathered from the piece's data and not from entries_, which lacks the elements.
  // With 11 and 12 in one list, 13 in the other and 12 picked, 11 and 13 are sent.
  auto& spec = itemVo->eInfo->equip_spec_info();
  std::vector<int32> others;
  for (auto* list : {&spec.pre_entry_info(), &spec.post_entry_info()})
    for (auto& entry : list->entry_stats()) others.push_back(entry.entry_id());
  const int32 picked = entries_[picked_].entry->entry_id();
  // The picked id comes from these same lists, so find has something to return; erase must not be
  // given the end.
  others.erase(std::ranges::find(others, picked));
  SoundManager::PlayUISound(EquipWash);
  CClientSendMessage::SendEquipWashReq(itemVo->eInfo->item_info().id(), EWM_ValueNormal, entries_[picked_].pool, picked,
                                       others);
}

void RoleBagWashInfo::ShowResults(bool show) {
  // Has to come before results_ is cleared below: a change counts only if results appear or were
  // there to leave. The time is unscaled, so a change of game speed doesn't stretch or shorten the
  // wait.
  if (show || results_) turnedAt_ = Time::unscaledTime;
  for (auto& widget : {control->OKWash, control->giveupWash, control->continueWash, control->saveEntryPanl})
    Show(widget, show);
  if (!show) results_ = nullptr;
  Show(control->washBtn, !show);
  Show(control->targetEntryPanl, !show);
  control->targetTip->SetText(GetUIText(show ? "uiEquipWash_lbSelectSaveEntry" : "uiEquipWash_lbReplace"));
}

// With any code but 1 the page stays as it was. UpdateScreen comes first, so that the piece's own
// rows are up to date before the results cover the list of what can be had.
void RoleBagWashInfo::OnWsResult(Shared<WashAttrEquipRes> reply) {
  if (reply->code() != 1) return;
  UpdateScreen();
  ShowResults(true);
  UpdataWashSaveEntry(*reply);
  // ChooseResult reads results_, so the reply must be stored before the first result is chosen.
  results_ = reply;
  ChooseResult(0);
  Tip("uiEquipWash_TipWashSuccess");
  ShowEffectWsh();
}

void RoleBagWashInfo::UpdataWashSaveEntry(const WashAttrEquipRes& reply) {
  Fit(saveEntryItems, static_cast<size_t>(reply.entry_attrs_size()), control->saveEntryGrid, control->saveEntryItem);
  for (int32 i = 0; i < reply.entry_attrs_size(); i++) {
    auto& row = saveEntryItems[static_cast<size_t>(i)];
    auto& entry = reply.entry_attrs(i);
    // GetAttText is given a shared entry, but the reply is only borrowed here, so the row's text
    // is made from a copy.
    row->SetText(DataManager::Instance()->GetAttText(MakeShared<EntryAttr>(entry)), entry.quailty());
    BindClick(row->btn, {this, [this, i] {
                           SoundManager::PlayUISound(BtnNormalClick);
                           ChooseResult(static_cast<size_t>(i));
                         }});
  }
}

// entryAttr points into the reply and shares its ownership, so the chosen result outlives results_
// being cleared. A row beyond the end, as row 0 of an empty reply, leaves it null, and WashOKClick
// then only shows a tip.
void RoleBagWashInfo::ChooseResult(size_t row) {
  auto& entries = *results_->mutable_entry_attrs();
  entryAttr = row < static_cast<size_t>(entries.size()) ? Shared<EntryAttr>(results_, &entries[static_cast<int32>(row)])
                                                        : nullptr;
  for (size_t i = 0; i < saveEntryItems.size(); i++)
    saveEntryItems[i]->SetState(i == row ? WashEntryItem::Change : WashEntryItem::Normal, false);
}

void RoleBagWashInfo::WashOKClick() {
  if (HasJustTurned()) return;
  if (!entryAttr) return Tip("uiEquipWash_lbSelectEntry");
  // Sends both the result to keep and the affix that it replaces. The piece isn't changed here;
  // that shows after OnConfirmWsResult.
  CClientSendMessage::SendEquipWashSaveReq(itemVo->eInfo->item_info().id(), *entryAttr, *entries_[picked_].entry);
  showFinalSaveEntry();
}

// Until the server has answered, only the affix that the player keeps is shown.
void RoleBagWashInfo::showFinalSaveEntry() {
  // Only the panels change places. results_ stays set, so the piece's rows still can't be picked
  // and leaving still asks.
  Show(control->saveEntryPanl, false);
  Show(control->targetEntryPanl, true);
  Fit(targetEntryItems, 1, control->targetEntryGrid, control->targetEntryItem);
  targetEntryItems[0]->SetText(DataManager::Instance()->GetAttText(entryAttr), entryAttr->quailty());
}

// UpdateScreen fills the list of targets again, which showFinalSaveEntry had cut down to one row.
// It also settles picked_, so the effect has to come after it to play on the right row.
void RoleBagWashInfo::OnConfirmWsResult(Shared<ConfirmWashAttrRes> reply) {
  if (!reply->success()) return;
  ShowResults(false);
  UpdateScreen();
  Tip("uiEquipWash_TipReplaceSuccess");
  ShowEffectWsh();
}

void RoleBagWashInfo::WashGiveUpClick() {
  if (HasJustTurned()) return;
  ShowResults(false);
  // In that case the list of targets still holds the single row from showFinalSaveEntry and has to
  // be filled again.
  UpdateScreen();  // what he has kept may have no answer yet
}

void RoleBagWashInfo::ShowEffectWsh() {
  // A piece without affixes to roll has no row here, while picked_ is 0 all the same.
  if (picked_ < washEntryItems.size()) washEntryItems[picked_]->ShowEffect();
}

// A call without a clicked object skips the question and closes at once, even with results open.
void RoleBagWashInfo::OnClickBack(Handle<SceneObject> clicked) {
  if (clicked && results_) {  // they were paid for, and go with the page
    ShowTitle();
    return GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "uiEquipWash_lbLeave", PopDlgStyle::PS_YESNO,
                                                 {this, [this] {
                                                    // Cleared before the close is invoked, so that the
                                                    // question isn't asked a second time.
                                                    results_ = nullptr;
                                                    TittleBar::InvokebtnClose();
                                                  }});
  }
  // The bag may not be open; if it is, it gets its own title back and is refreshed before this
  // page goes.
  if (auto bag = GameUIRoots::Get<EquipBagScreen>()) {
    TittleBar::SetLittle(GetUIText("uiEquipBagInfo_lbTipEquip"));
    bag->UpdateBag(false);
  }
  OnClose();
}

SCREEN(RoleBagWashInfo);
