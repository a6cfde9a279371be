/*
 * Shows runes in two views that share one detail area: the bag as a grid of cells, and the links
 * of one piece of equipment as buttons. Static members hold the mode, the piece, the place and the
 * rune; they must be set before the screen opens, and UpdataUIPanel picks the view from them.
 * Clicking a cell or a place updates them and redraws the details, whose buttons depend on the
 * mode. Actions on runes only send requests; messages and calls from outside then lead to the
 * refresh methods.
 */
#include "features/forge/RuneBagInfo.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "cs/cs_rune.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_rune_number.pb.h"
#include "data/data_rune_words.pb.h"
#include "data/rows/Icons.h"
#include "data/rows/Items.h"
#include "engine/scene/Time.h"
#include "features/forge/RuneInfoControl.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagInfo.h"
#include "net/NetDataMgr.h"
#include "net/send/Runes.h"
#include "ui/DoubleClick.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/Prices.h"

using namespace Proto::CS;
using enum RuneBagInfoType;
using enum UISoundID;
using Runes = Shared<RoleBagItemVo>;

namespace {

// Because of this minimum the first row exists even for an empty bag, and the code that clicks its
// first cell depends on that.
constexpr int32 kFewestRows = 4;

int32 RowsFor(size_t count) {
  // Rounds up: with 5 cells to a row, 11 runes need (11 + 5 - 1) / 5 = 3 rows. No runes give 0,
  // which the caller raises to the minimum.
  return (static_cast<int32>(count) + RuneBagInfo::s_GridNumPreRow - 1) / RuneBagInfo::s_GridNumPreRow;
}
// A reference to the store's own list for the present tab, so sorting it changes the order there
// too. runeBagType must be set first.
std::vector<Runes>& RunesOfBag() { return Store()->GetRuneBagItemVoSByType(RuneBagInfo::runeBagType); }
uint64 Piece() { return RuneBagInfo::equipInfoVo->eInfo->item_info().id(); }

// The bag that has what fits into the present place.
RuneBagType TypeOfPlace() {
  // The type number of a place is also the number of its bag tab. Without a chosen place the tab
  // with all runes is used.
  return RuneBagInfo::runePosInfo ? RuneBagType(RuneBagInfo::runePosInfo->postype()) : RuneBagType::all;
}
std::string TextOfKey(const Map<int32, std::string>& keys, int32 key) { return GetUIText(keys.Or(key)); }

}  // namespace

// ---- A cell of the bag

void RuneBagItem::Fields(FieldList& f) {
  f("btnItem", btnItem)("spIcon", spIcon)("spQuality", spQuality)("goSelect", goSelect)("goEquiped", goEquiped);
  f("goEffect", goEffect)("redPoint", redPoint)("lbLevel", lbLevel)("lbNum", lbNum);
}

void RuneBagItem::UpdateRuneItem(Runes vo) {
  mBagItemVo = vo;
  const uint64 id = vo ? vo->rInfo->item_info().id() : 0;
  // The effect is hidden just when the cell gets another stack. A refresh that leaves the same
  // stack here lets it play on.
  if (std::exchange(mBagItemId, id) != id) Show(goEffect, false);  // of the rune that was here
  BindClick(btnItem, On<&RuneBagItem::OnClickEquipItem>(this));
  btnItem->GetOrAdd<EmptyCell>()->SetEnabled(!vo);
  Show(goEquiped, false);
  // An update clears the selection mark, so whoever refreshes the cells has to select one again
  // afterwards.
  Show(goSelect, false);
  Show(redPoint, false);
  for (Handle<Component> part :
       {Handle<Component>(spIcon), Handle<Component>(spQuality), Handle<Component>(lbLevel), Handle<Component>(lbNum)})
    Show(part, static_cast<bool>(vo));
  if (!vo) return;
  auto item = DataManager::Instance()->GetItemInfo(vo->rInfo->item_info().data_id());
  if (!item) return;
  ItemShowCompent::UpdateItemIcon(spIcon, IconRes(*item), spQuality, item->quality());
  lbLevel->SetText("Lv." + std::to_string(vo->rData->level()));
  // Runes set in equipment still count in the stack, so they are taken off: 5 with 2 equipped
  // shows "x3".
  lbNum->SetText("x" + std::to_string(vo->rInfo->item_info().overlap_count() - vo->rInfo->equipnum()));
  // The second argument tells whether the rune sits on a piece; false asks about merging loose
  // ones.
  Show(redPoint, Store()->GetRuneUplevelState(vo->rData->item_id(), false) == RuneUplevelState::yes);
}

// One selection is shared by the cells. The old mark goes off before the new one goes on, so
// selecting the same cell twice leaves it marked. With null the mark is cleared, but AppGlobal
// keeps the last item.
void RuneBagItem::SetSelect(Handle<RuneBagItem> cell) {
  if (s_SelectBagItem) Show(s_SelectBagItem->goSelect, false);
  s_SelectBagItem = cell;
  if (!cell) return;
  AppGlobal::roleBagItemVo = Store()->GetRoleBagItemVoById(cell->mBagItemId, BagShowType::BagShowType_Item);
  Show(cell->goSelect, true);
}

void RuneBagItem::OnClickEquipItem(Handle<SceneObject> button) {
  // Code that picks a cell passes null, which keeps the click silent.
  if (button) SoundManager::PlayUISound(BtnNormalClick);
  SetSelect(mBagItemVo ? this : nullptr);
  auto screen = GameUIRoots::Get<RuneBagInfo>();
  if (!screen) return;
  // Set before the details are drawn, since both the buttons and the hint for an empty cell read
  // the mode.
  RuneBagInfo::runeBagInfoType = replace;
  screen->UpdataRuneInfoUIPanel(mBagItemVo ? mBagItemVo->rData : nullptr);
}

void RuneBagItem::ShowEffectRuneBag() {
  // While the effect is visible a further call does nothing, so no second timer is started that
  // could cut it short.
  if (goEffect->ActiveSelf()) return;
  Show(goEffect, true);
  Invoke(Action<>(this, [this] { Show(goEffect, false); }), 1);
}

// ---- A place on the piece

void ItemBtnEquipRune::RefreshUI(Shared<Proto::Com::RunePosInfo> place) {
  static const Map<int32, std::string> typeSelectNameDic = {
      {1, "icon_Ti_Light1"}, {2, "icon_Liu_Light1"}, {3, "icon_Ling_Light1"}, {4, "icon_Yuan_Light1"}};
  runePos = place;
  BindClick(object, On<&ItemBtnEquipRune::OnBtnClick>(this));
  EquipBagInfo::SetRuneIcon(place->isunlock(), place->runeid(), icon, place->postype(), nullptr);
  select->spriteName = typeSelectNameDic.Or(place->postype());
  // The mark appears on a click, or when RuneLinkAreaRefesh clicks the chosen button for the
  // player.
  Show(select, false);
}

void ItemBtnEquipRune::OnBtnClick() {
  // A locked place leads to unlocking and changes neither the chosen place nor the details.
  if (!runePos->isunlock()) return EquipBagInfo::UnLockRunePos(Piece(), *runePos);
  auto screen = GameUIRoots::Get<RuneBagInfo>();
  auto rune = DataManager::Instance()->GetRuneInfo(runePos->runeid());
  if (rune) screen->UpdataRuneInfoUIPanel(rune);
  RuneBagInfo::runePosInfo = runePos;
  RuneBagInfo::runeInfo = rune;
  // An empty place opens the bag: with runeInfo null, UpdataUIPanel takes the branch for the bag
  // and shows the tab that fits the place chosen just above.
  if (!rune) {
    RuneBagInfo::runeBagInfoType = runeLinkPanel;
    return screen->UpdataUIPanel();
  }
  for (auto& button : RuneBagInfo::itemBtnEquips) Show(button->select, button.Get() == this);
}

// ---- The screen

void RuneInfoControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("btnClose", btnClose);
  f("infoArea", infoArea)("hint", hint)("spType", spType)("spRuneIcon", spRuneIcon)("spQualityBg", spQualityBg);
  f("spTipsLine", spTipsLine)("lbName", lbName)("lbType", lbType)("lbNumber", lbNumber);
  f("lbMainAttribute", lbMainAttribute)("runeWordObj", runeWordObj)("storyObj", storyObj);
  f("itemRuneWords", itemRuneWords)("runeWordsTable", runeWordsTable)("btnRuneWordsRule", btnRuneWordsRule);
  f("runeWordsRulePanel", runeWordsRulePanel)("besideRule", besideRule)("lbStory", lbStory);
  f("gridButtons", gridButtons)("btnChange", btnChange);
  f("btnUpLevel", btnUpLevel)("btnUpLevelEquip", btnUpLevelEquip)("btnEquip", btnEquip)("btnUnEquip", btnUnEquip);
  f("upLevelRedPoint", upLevelRedPoint);
  f("bagArea", bagArea)("tgTypes", tgTypes, 5)("gridBag", gridBag)("bagBar", bagBar)("itemRow", itemRow);
  f("btnAllUp", btnAllUp)("allUpRedPoint", allUpRedPoint)("btnSort", btnSort)("btnOrder", btnOrder)("lbSort", lbSort);
  f("lbBagCount", lbBagCount)("spOrder", spOrder);
  f("lineArea", lineArea)("runeWordArea", runeWordArea)("itemBtnRune", itemBtnRune)("gridLine", gridLine);
  f("goLink1", goLink1)("goLink2", goLink2)("spEquipIcon", spEquipIcon);
}

// The link of the chosen place, or the first link if no place is chosen. Null means that there is
// no piece, so callers check the piece before using the result.
const RuneLink* RuneBagInfo::runePosInfos() {
  if (!equipInfoVo) return nullptr;
  auto& growth = equipInfoVo->eInfo->equip_grow_info();
  return runePosInfo && runePosInfo->runelink() != 1 ? &growth.runelink2() : &growth.runelink1();
}

void RuneBagInfo::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->btnAllUp, On<&RuneBagInfo::OnClickRuneAllUp>(this));
  BindClick(control->btnSort, On<&RuneBagInfo::OnClickRuneSortByLevel>(this));
  BindClick(control->btnOrder, On<&RuneBagInfo::OnClickRuneSortDownOrUp>(this));
  BindClick(control->btnChange, On<&RuneBagInfo::OnClickBtnRuneChange>(this));
  BindClick(control->btnUpLevel, On<&RuneBagInfo::OnClickBtnRuneUpLevel>(this));
  BindClick(control->btnUpLevelEquip, On<&RuneBagInfo::OnClickBtnRuneUpLevelEquip>(this));
  BindClick(control->btnEquip, On<&RuneBagInfo::OnClickBtnRuneEquip>(this));
  BindClick(control->btnUnEquip, On<&RuneBagInfo::OnClickBtnRuneUnEquip>(this));
  BindClick(control->btnClose, On<&RuneBagInfo::GoBack>(this));
  for (auto& button : {control->btnRuneWordsRule, control->besideRule})
    BindClick(button, On<&RuneBagInfo::RuneWordsRuleClick>(this));
  // The tabs stand in the order of RuneBagType, so the index is the type.
  for (size_t i = 0; i < control->tgTypes.size(); i++)
    BindClick(control->tgTypes[i], {this, [this, i] { SelectType(RuneBagType(i)); }});
  // These are templates: rows, buttons and words are made as copies of them, and the originals
  // stay hidden.
  for (Handle<Component> hidden : {Handle<Component>(control->itemRow), Handle<Component>(control->itemBtnRune),
                                   Handle<Component>(control->itemRuneWords)})
    Show(hidden, false);
  Show(control->runeWordsRulePanel, false);
  Listen(MsgConst::Msg_UpdateMaincityRedPoint, On<&RuneBagInfo::UpdateRedPoint>(this));
  Listen(UIMsg::EquippedUpgradeRes, On<&RuneBagInfo::RuneLinkAreaRefesh>(this));
  Listen(UIMsg::Refresh_Currency, On<&RuneBagInfo::FollowBag>(this));
  Listen(DayMsg::NewDay, On<&RuneBagInfo::FollowDay>(this));
  // Comes after the binding and hiding above, because drawing the first view already copies
  // templates and clicks a cell or a place.
  UpdataUIPanel();
}

void RuneBagInfo::InitLanguage() {
  control->lbSort->SetText(GetUIText(sortsByNumber_ ? "uiRuneBagInfo_NumSort" : "uiRuneBagInfo_levelSort"));
}

// Expects the static mode to be set. Where the links are shown, the details are drawn first and
// RuneLinkAreaRefesh may replace them with those of the chosen place.
void RuneBagInfo::UpdataUIPanel() {
  switch (runeBagInfoType) {
    case equipRune: UpdataRuneInfoUIPanel(runeInfo); return RuneLinkAreaRefesh();
    case replace: return UpdataRuneBagRows(TypeOfPlace());
    case equipRuneBtn: UpdataRuneInfoUIPanel(nullptr); return RuneLinkAreaRefesh();
    case runeBtn:
    case runeLinkPanel:
      // Without a rune there is nothing to describe, so the player is sent to the bag to pick one.
      if (!runeInfo) return UpdataRuneBagRows(TypeOfPlace());
      UpdataRuneInfoUIPanel(runeInfo);
      return RuneLinkAreaRefesh();
    case None: return;
  }
}

// ---- Details

void RuneBagInfo::UpdataRuneInfoUIPanel(Ptr<Data::Rune> rune) {
  if (std::exchange(showRune, rune) != rune) Show(control->runeWordsRulePanel, false);  // it covers the words
  Show(control->infoArea, static_cast<bool>(rune));
  Show(control->hint, !rune);
  if (!rune) {
    // An empty tab is worth saying only in the bag; otherwise the hint asks the player to choose.
    // The early return leaves the buttons and red points as they were.
    const bool hasNone = runeBagInfoType == replace && RunesOfBag().empty();
    return control->hint->SetText(GetUIText(hasNone ? "uiRuneBagInfo_lbNone" : "uiRuneBagInfo_lbChoose"));
  }
  auto data = DataManager::Instance();
  Color color;
  std::string background, frame;
  DataManager::GetQualityInfoColor(ItemOREquipQuality(rune->rare()), color, background, frame);
  if (auto item = data->GetItemInfo(rune->item_id())) {
    ItemShowCompent::SetItemIcon(control->spRuneIcon, IconRes(*item));
    control->lbName->SetText(FullName(*item));
    control->lbName->color = color;
    control->spType->spriteName = DataManager::typeSpNameRune.Or(rune->type());
  }
  auto number = data->GetRuneNumberByid(rune->id());
  if (number) control->lbNumber->SetText("No." + std::to_string(number->rune_number()));
  control->spQualityBg->spriteName = background;
  control->spTipsLine->color = color;
  control->lbType->SetText(TextOfKey(DataManager::rareRune, rune->rare()) +
                           TextOfKey(DataManager::typeRune, rune->type()) + GetUIText("uiEquipBagInfo_lbRuneDes"));
  control->lbType->color = color;
  control->lbMainAttribute->SetText(RoleBagItemVo::EffectOf(*rune));
  ShowButtons(rune);
  const auto words = data->GetRunewords_idByid(rune->id());  // some kinds are in none
  // Words need both a row that lists some and the opened function. In the other case the story
  // takes their place, so one of the two areas is visible.
  const bool hasWords = words && !words->empty() && data->IsFunctionOpen(FunctionType::RuneWords);
  Show(control->runeWordObj, hasWords);
  Show(control->storyObj, !hasWords);
  if (hasWords)
    RefreshRuneWords();
  else if (number)
    control->lbStory->SetText(GetUIText(number->rune_story()));
  // Depends on showRune, which was set at the top.
  UpdateRedPoint();
}

void RuneBagInfo::ShowButtons(Ptr<Data::Rune> rune) {
  // In these modes the rune is on the piece, so it can be changed, taken off or upgraded there. In
  // the bag it can be upgraded loose, and equipped if it fits.
  const bool isOnPiece =
      runeBagInfoType == equipRune || runeBagInfoType == equipRuneBtn || runeBagInfoType == runeLinkPanel;
  if (isOnPiece || runeBagInfoType == replace || runeBagInfoType == runeBtn) {
    // Needs a chosen place of the rune's own type, so the handler for equipping can use
    // runePosInfo.
    Show(control->btnEquip, runeBagInfoType == replace && runePosInfo && runePosInfo->postype() == rune->type());
    Show(control->btnUpLevel, !isOnPiece);
    Show(control->btnUpLevelEquip, isOnPiece);
    Show(control->btnChange, isOnPiece);
    Show(control->btnUnEquip, isOnPiece);
  }
  control->gridButtons->Reposition();
  ButtonAndTxt::ShowButtonLight(control->gridButtons, false);
}

// The words that it belongs to; the one that is active on the piece comes first.
void RuneBagInfo::RefreshRuneWords() {
  auto known = DataManager::Instance()->GetRunewords_idByid(showRune->id());
  // Copied, because the swap below would otherwise reorder the table's own list.
  auto words = known ? *known : std::vector<int32>();
  if (equipInfoVo) {
    auto active = std::ranges::find_if(words, [](int32 id) {
      return Store()->GetRuneWordsState(id, equipInfoVo->eInfo->equip_grow_info().runelink1(),
                                        equipInfoVo->eData->wear_pos());
    });
    // Swaps the active word with the first: {7, 8, 9} with 9 active becomes {9, 8, 7}. If none is
    // active, the order stays.
    if (active != words.end()) std::iter_swap(active, words.begin());
  }
  // The old words have to be gone at once, or Reposition would leave room for them.
  TransformExtension::DestroyImmediateAllChild(control->runeWordsTable->object);
  for (int32 id : words) AddChild(control->runeWordsTable->object, control->itemRuneWords)->UpdataUI(id);
  control->runeWordsTable->Reposition();
}

void RuneBagInfo::RuneWordsRuleClick() {
  SoundManager::PlayUISound(BtnNormalClick);
  Show(control->runeWordsRulePanel, !control->runeWordsRulePanel->ActiveSelf());
}

void RuneBagInfo::UpdateRedPoint() {
  // False as well when no rune is shown, so both upgrade buttons are then faded.
  auto canMerge = [this](bool isEquipped) {
    return showRune && Store()->GetRuneUplevelState(showRune->item_id(), isEquipped) == RuneUplevelState::yes;
  };
  Show(control->allUpRedPoint, RedPointManager::Instance()->RuneCanUpgrade);
  Show(control->upLevelRedPoint, canMerge(false));
  // A faded button can still be pressed; Upgrade then tells the player why nothing happens.
  SetAlpha(control->btnUpLevel, canMerge(false) ? 1 : 0.6f);
  SetAlpha(control->btnUpLevelEquip, canMerge(true) ? 1 : 0.6f);
}

// ---- The piece

void RuneBagInfo::RuneLinkAreaRefesh() {
  if (!equipInfoVo) return Console::Error("There is no piece whose runes could be shown");
  const bool hasWords = DataManager::Instance()->IsFunctionOpen(FunctionType::RuneWords);
  Show(control->runeWordArea, hasWords);
  // Relies on the check for the piece at the top, since it uses the link without testing it for
  // null.
  if (hasWords) UpdataRuneWordPanel();
  ItemShowCompent::SetItemIcon(control->spEquipIcon, IconRes(*equipInfoVo->eData));
  Show(control->bagArea, false);
  Show(control->lineArea, true);

  auto info = equipInfoVo->eInfo;
  auto& growth = *info->mutable_equip_grow_info();
  const bool hasSecond = growth.runelink2_size() > 0;
  Show(control->goLink1, growth.runelink1_size() > 0);
  Show(control->goLink2, hasSecond);
  // A second link needs room, so the first link and the grid of buttons both move left by about
  // 62.
  control->goLink1->localPosition = {hasSecond ? 124.4f : 186.7f, 115.5f};
  control->gridLine->object->localPosition = {hasSecond ? -58.4f : 4, 42.3f};
  // The first link exactly fills a line, so the buttons of the second start on a new one.
  control->gridLine->maxPerLine = growth.runelink1_size();

  // The list is emptied before its buttons are destroyed, so that it holds no handles to dead
  // objects.
  itemBtnEquips.clear();
  TransformExtension::DestroyImmediateAllChild(control->gridLine->object);
  for (auto* link : {growth.mutable_runelink1(), growth.mutable_runelink2()})
    for (int32 i = 0; i < link->size(); i++) {
      auto button = AddChild(control->gridLine->object, control->itemBtnRune);
      button->object->name = "rune_" + std::to_string(i + 1);
      // The pointer refers to one place but shares ownership with the whole info, so the place
      // stays valid while a button or runePosInfo uses it.
      button->RefreshUI({info, &(*link)[i]});
      itemBtnEquips.push_back(button);
    }
  control->gridLine->Reposition();

  auto chosen = std::ranges::find_if(itemBtnEquips, [](auto& button) {
    // With no place chosen yet, the first one that has a rune is taken; otherwise the same link
    // and position are looked up again among the new buttons.
    if (!runePosInfo) return button->runePos->runeid() != 0;
    return button->runePos->runelink() == runePosInfo->runelink() &&
           button->runePos->runepos() == runePosInfo->runepos();
  });
  // Points to the place in the present info, since the old object may belong to data from before
  // an update.
  if (chosen != itemBtnEquips.end()) runePosInfo = (*chosen)->runePos;
  // An empty place isn't clicked here, because its click would open the bag and leave the view
  // that is being drawn.
  chosen != itemBtnEquips.end() && runePosInfo->runeid() ? (*chosen)->OnBtnClick() : UpdataRuneInfoUIPanel(nullptr);
}

// The words that the present link can form: the active one, then those whose runes are there, then the longest.
void RuneBagInfo::UpdataRuneWordPanel() {
  auto store = Store();
  const RuneLink& link = *runePosInfos();
  const int32 wearPos = equipInfoVo->eData->wear_pos();
  // False sorts before true, so the two tests are negated and the length is negative. An active
  // word of two runes therefore stands before an inactive one of four; the id decides between
  // equals.
  std::vector<std::tuple<bool, bool, int32, int32>> order;
  for (auto word : DataManager::Instance()->GetRuneWordsByRunePosType(link, wearPos))
    order.emplace_back(!store->GetRuneWordsState(word->id(), link, wearPos),
                       !store->GetRuneWordFinishByRuneword(*word, equipInfoVo->eInfo),
                       -static_cast<int32>(RuneGroupList(*word).size()), word->id());
  std::ranges::sort(order);
  std::vector<int32> ids;
  for (auto& word : order) ids.push_back(std::get<3>(word));
  control->runeWordArea->Refresh(ids);
}

// ---- The bag

void RuneBagInfo::UpdataRuneBagRows(RuneBagType type) {
  Show(control->bagArea, true);
  Show(control->lineArea, false);
  Show(control->runeWordArea, false);
  // Must precede sorting and filling, as both fetch the list through this type.
  runeBagType = type;
  for (size_t i = 0; i < control->tgTypes.size(); i++) control->tgTypes[i]->SetValue(type == RuneBagType(i));
  SortBag();
  updateRuneBagRows(RunesOfBag());
  // Selects the first cell silently, which sets the mode to replace and draws the details, or the
  // hint if the tab is empty.
  mRuneRows[0]->items[0]->OnClickEquipItem(nullptr);
}

void RuneBagInfo::updateRuneBagRows(const std::vector<Runes>& runes) {
  const auto rows = static_cast<size_t>(std::max(RowsFor(runes.size()), kFewestRows));
  while (mRuneRows.size() < rows) mRuneRows.push_back(AddChild(control->gridBag->object, control->itemRow));
  // Rows are reused and only the difference is added or removed at the end, so cells from before
  // can show other runes now.
  while (mRuneRows.size() > rows) {
    DestroyNow(mRuneRows.back()->object);
    mRuneRows.pop_back();
  }
  control->gridBag->Reposition();
  size_t next = 0;
  for (size_t i = 0; i < rows; i++)
    for (auto& cell : mRuneRows[i]->items) {
      cell->rowIndex = static_cast<int32>(i) + 1;
      // Cells beyond the last rune are filled with null and so become empty ones.
      cell->UpdateRuneItem(next < runes.size() ? runes[next] : nullptr);
      next++;
    }
  auto store = Store();
  control->lbBagCount->SetText("[ffffff]" + std::to_string(store->RuneBagCount()) + "[b7b2ad]/" +
                               std::to_string(store->CurrentBagNum));
}

// Runes may have come or gone. What the player reads about stays.
void RuneBagInfo::FollowBag() {
  // The view of the piece isn't built from the bag, so it needs nothing here.
  if (!control->bagArea->ActiveSelf()) return;
  SortBag();
  updateRuneBagRows(RunesOfBag());
  // Refilling cleared the mark, and sorting may have moved the rune, so its cell is searched by
  // table row. If it's gone, nothing is selected while the details remain.
  RuneBagItem::SetSelect(FindCell([this](auto& one) { return one.mBagItemVo && one.mBagItemVo->rData == showRune; }));
  UpdateRedPoint();
}

// The last answer may have been lost: the piece has what was set, and what a merging took can't be merged again.
void RuneBagInfo::FollowDay() {
  if (!control->bagArea->ActiveSelf()) return Store()->HandleRuneReplaceRes();
  FollowBag();
  // Without a selection the described rune is no longer in this tab, so the first cell is taken
  // instead.
  if (!RuneBagItem::s_SelectBagItem) mRuneRows[0]->items[0]->OnClickEquipItem(nullptr);
}

// Goes through the cells in the order they are shown and returns the first match, or null.
Handle<RuneBagItem> RuneBagInfo::FindCell(const std::function<bool(const RuneBagItem&)>& isIt) const {
  for (auto& row : mRuneRows)
    for (auto& cell : row->items)
      if (isIt(*cell)) return cell;
  return nullptr;
}

// The next press mustn't take other runes than the last one.
void RuneBagInfo::ShowMerged(uint64 made) {
  // Remembered before the rows are drawn, because that clicks the first cell and thereby changes
  // showRune.
  const auto merged = showRune;
  UpdataRuneBagRows(runeBagType);
  // If runes of the merged kind are left, they stay selected and can be merged again. Otherwise
  // the result is selected, and if that isn't in this tab either, the first cell stays.
  auto cell = FindCell([&](auto& one) { return one.mBagItemVo && one.mBagItemVo->rData == merged; });
  if (!cell) cell = FindCell([&](auto& one) { return one.mBagItemId == made; });
  if (cell) cell->OnClickEquipItem(nullptr);
}

void RuneBagInfo::ShowRuneComEffect(int32 stack, bool setBar) {
  auto cell = FindCell([=](auto& one) { return one.mBagItemId == static_cast<uint64>(stack); });
  if (!cell) return;
  const int32 rows = RowsFor(RunesOfBag().size());
  // Scrolling matters from five rows on, and for cells in row 4 or below. Row 4 of 8 sets the bar
  // to 4 / 8 = 0.5, while row 3 sets it to 0.
  const bool isBelow = rows >= 5 && cell->rowIndex >= 4;
  if (setBar) control->bagBar->SetValue(isBelow ? static_cast<float>(cell->rowIndex) / static_cast<float>(rows) : 0);
  cell->ShowEffectRuneBag();
}

// Brings a rune to the top of the grid and returns its button, or null if the screen isn't open or
// the present tab lacks the rune.
Handle<SceneObject> RuneBagInfo::GetRuneBtnByDataId(int32 dataId) {
  auto screen = GameUIRoots::Get<RuneBagInfo>();
  if (!screen) return nullptr;
  // A copy, so that the unusual order doesn't reach the store's list.
  auto runes = RunesOfBag();
  // Stable, so the other runes keep their order behind the wanted one.
  std::ranges::stable_partition(runes, [=](auto& stack) { return stack->rData->item_id() == dataId; });
  screen->updateRuneBagRows(runes);
  screen->mRuneRows[0]->items[0]->OnClickEquipItem(nullptr);
  auto cell = screen->FindCell([=](auto& one) { return one.mBagItemVo && one.mBagItemVo->rData->item_id() == dataId; });
  return cell ? cell->btnItem : nullptr;
}

void RuneBagInfo::SelectType(RuneBagType type) {
  if (type == runeBagType) {
    // Clicking the active tab may have switched it off, so it is set on again; a tab has to stay
    // active.
    control->tgTypes[static_cast<size_t>(type)]->SetValue(true);
    return SoundManager::PlayUISound(NoClick);
  }
  SoundManager::PlayUISound(BtnNormalClick);
  RuneBagItem::SetSelect(nullptr);
  UpdataRuneBagRows(type);
}

void RuneBagInfo::SortBag() {
  auto number = [this](const Data::Rune& rune) {
    // When sorting by level this gives 0 for every rune, so the first part of the key is equal and
    // the level decides. Runes without a number count as 0 too.
    if (!sortsByNumber_) return 0;
    auto row = DataManager::Instance()->GetRuneNumberByid(rune.id());
    return row ? row->rune_number() : 0;
  };
  // The direction turns number and level around, but not the tie-breakers: type rises and rarity
  // falls either way. Downwards, levels 3 and 5 become -3 and -5, so 5 comes first.
  const int32 way = sortsUp_ ? 1 : -1;
  auto key = [&](const Runes& stack) {
    auto& rune = *stack->rData;
    return std::tuple(way * number(rune), way * rune.level(), rune.type(), -rune.rare());
  };
  std::ranges::stable_sort(RunesOfBag(), std::less(), key);
}
void RuneBagInfo::OnClickRuneSortByLevel() {
  SoundManager::PlayUISound(BtnNormalClick);
  sortsByNumber_ = !sortsByNumber_;
  InitLanguage();
  // Drawing again sorts the list, and also selects the first cell instead of the one chosen
  // before.
  UpdataRuneBagRows(runeBagType);
}
void RuneBagInfo::OnClickRuneSortDownOrUp() {
  SoundManager::PlayUISound(BtnNormalClick);
  sortsUp_ = !sortsUp_;
  control->spOrder->flip = sortsUp_ ? Flip::None : Flip::Vertical;
  UpdataRuneBagRows(runeBagType);
}

// ---- What is done with runes

void RuneBagInfo::Upgrade(bool isEquipped) {
  if (IsSoonAfter(offeredAt_)) return;  // a second click on "Change" would use up runes
  const auto state = Store()->GetRuneUplevelState(showRune->item_id(), isEquipped);
  // The faded upgrade buttons lead here; the player is told whether the level or the number of
  // runes is the reason, and nothing is sent.
  if (state == RuneUplevelState::maxLevel || state == RuneUplevelState::noEnoughNum)
    return Refuse(state == RuneUplevelState::maxLevel ? "uiRuneBagInfo_TipRuneLevelMax"
                                                      : "uiRuneBagInfo_TipRuneNoCombine");
  SoundManager::PlayUISound(SkillSoulUpgrade);
  // A rune on the piece is named by its place, a loose one by its item id. The view isn't changed
  // here; EquippedUpgradeRes later redraws the links.
  if (isEquipped)
    CClientSendMessage::SendEquippedUpgradeReq(Piece(), runePosInfo->runelink(), runePosInfo->runepos());
  else
    CClientSendMessage::SendRuneOneCompoundReq(showRune->item_id());
}

void RuneBagInfo::OnClickRuneAllUp() {
  // The call without arguments asks about the bag as a whole, and the request is sent only after
  // the player agrees.
  if (!Store()->GetRuneUplevelState()) return Refuse("UIRuneBagInfo_NotEnoughTips");
  GameUIRoots::ShowDialogExWithLanguage("uiPopDialogTips", "UIRuneBagInfo_SureAutoUplevelTips", PopDlgStyle::PS_YESNO,
                                        On<&CClientSendMessage::SendRuneAllCompoundReq>());
}

void RuneBagInfo::OnClickBtnRuneChange() {
  // Noted before the buttons for the bag appear, as Upgrade compares against this time.
  offeredAt_ = Time::unscaledTime;
  SoundManager::PlayUISound(BtnNormalClick);
  UpdataRuneBagRows(TypeOfPlace());
}
// Needs a piece and a chosen place. The rune is given by item id, and 0 stands for taking one off.
void RuneBagInfo::SendReplace(int32 runeItem, RuneReplaceType type) {
  CClientSendMessage::SendRuneReplaceReq(Piece(), runePosInfo->runelink(), runePosInfo->runepos(), runeItem, type);
}
void RuneBagInfo::OnClickBtnRuneEquip() {
  if (IsDoubleClick()) return;
  SoundManager::PlayUISound(RuneEquip);
  // The kind of request depends on the place: an empty one is filled, an occupied one has its rune
  // replaced.
  SendReplace(showRune->item_id(), runePosInfo->runeid() == 0 ? RRT_Equip : RRT_Replace);
}
void RuneBagInfo::OnClickBtnRuneUnEquip() {
  if (IsDoubleClick()) return;
  SoundManager::PlayUISound(BtnTakeOf);
  SendReplace(0, RRT_UnEquip);
}

// What it showed mustn't outlive the tables.
void RuneBagInfo::OnClose() {
  // The fields cleared below are static and would survive the screen. The mode and the bag tab
  // aren't reset, so whoever opens it again sets the mode along with the piece.
  ScreenBase::OnClose();
  equipInfoVo = nullptr;
  runePosInfo = nullptr;
  runeInfo = nullptr;
}

SCREEN(RuneBagInfo);
