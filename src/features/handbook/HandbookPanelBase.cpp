/*
 * Holds what the handbook pages have in common: the popups for choosing, the names of the choices,
 * opening and closing, the tabs and the list of sets. RefreshPanel puts up a waiting sign and, the
 * first time, wires the buttons and has the derived page build its entries. The page calls
 * ShowBuilt when these are ready, which takes the sign away and shows it. Choices come back from
 * the popups through callbacks, are remembered, and go on to the page's Filter or to the list of
 * sets.
 */
#include "features/handbook/HandbookPanelBase.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_handbook.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "features/handbook/HandbookScreen.h"
#include "lang/Text.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"
#include "ui/widgets/MainButton.h"

using enum UISoundID;

// ---- A choice

void PopupHandbook::Fields(FieldList& f) {
  f("equipPosSelectBtn", equipPosSelectBtn)("equipPosSelectLb", equipPosSelectLb)("icon", icon);
  f("equipPosSelect", equipPosSelect)("equipPosBtnGrid", equipPosBtnGrid)("plate", plate)("closeBnt", closeBnt);
}

void PopupHandbook::Init(int32 choices, OnSelectBack onSelectBack, SetItemLb setItemLb) {
  BindClick(closeBnt, {this, [this] { ShowList(false); }});
  BindClick(equipPosSelectBtn, On<&PopupHandbook::EquipPosSelectBtn>(this));
  SceneObject& list = *equipPosBtnGrid->object;
  for (int32 i = 0; i < choices; i++) {
    // Entries already in the list are used first and further ones are copied from the first, so
    // the list needs at least one child to copy from.
    auto entry = static_cast<size_t>(i) < list.ChildCount() ? list.Child(static_cast<size_t>(i))
                                                            : AddChild(&list, list.Child(0));
    entry->GetBelow<Label>(true)->SetText(setItemLb(i));
    // The number and both functions are captured by value, as the click comes long after Init has
    // returned.
    BindClick(entry, {this, [=, this] { Choose(i, setItemLb, onSelectBack); }});
  }
  equipPosBtnGrid->Reposition();
  constexpr int32 kRims = 7;
  // One cell for each choice plus the rims: six choices with cells 30 high would make 6 * 30 + 7 =
  // 187.
  plate->SetHeight(choices * ToInt(equipPosBtnGrid->cellHeight) + kRims);
  // Shows choice 0 without calling onSelectBack, so the owner has to start out from 0 as well.
  equipPosSelectLb->SetText(setItemLb(0));
  Show(equipPosSelect, false);
}

void PopupHandbook::Choose(int32 choice, SetItemLb setItemLb, const OnSelectBack& onSelectBack) {
  equipPosSelectLb->SetText(setItemLb(choice));
  // Called even if the same choice is picked again.
  onSelectBack(choice);
  SoundManager::PlayUISound(HandBookClickSelect);
  ShowList(false);
}

void PopupHandbook::EquipPosSelectBtn() {
  SoundManager::PlayUISound(HandBookOpenSelect);
  ShowList(!equipPosSelect->ActiveSelf());
}

void PopupHandbook::ShowList(bool show) {
  Show(equipPosSelect, show);
  // The icon turns within 0.1 s: upright while the list is open, upside down while it is closed.
  RotationTween::Begin(icon->object, 0.1f, {0, 0, show ? 0.0f : 180.0f});
}

// ---- Names of choices

static std::string All() { return GetUIText("uiEquipBagScreen_AllEquip"); }
// In this and the following functions 0 is the entry for all; other values are looked up as names.
std::string GetequipPosString(int32 pos) { return pos ? GetUIText(NameOf(RoleEquipType(pos))) : All(); }
std::string GetequipQuaString(int32 qua) {
  // The text key is the enum's name with its prefix exchanged, so a renamed enum value would no
  // longer find its text.
  return qua ? GetUIText(Replace(NameOf(ItemOREquipQuality(qua)), "ItemOREquipQuality_", "uiBagInfoQuality")) : All();
}
// Types above 5 share the name of 5, in line with the soul page's filter, which treats 5 to 9 as
// one group.
std::string GetSoulTypeString(int32 type) { return type ? GetUIText(NameOf(RoleSoulType(std::min(type, 5)))) : All(); }
std::string GetSoulQualityString(int32 quality) {
  // Indexed by quality. 4 and 5 are both "Orange", and anything above 6 falls back to the first
  // entry, "White".
  static constexpr const char* kNames[] = {"White", "White", "Blue", "Purple", "Orange", "Orange", "Red"};
  return quality ? GetUIText(std::string("uiBagInfoQuality") + kNames[quality <= 6 ? quality : 0]) : All();
}
std::string GetRuneTypeString(int32 type) { return type ? GetUIText(DataManager::typeRune.Or(type)) : All(); }
std::string GetRuneQualityString(int32 quality) {
  return quality ? GetUIText(DataManager::rareRune.Or(quality)) : All();
}

// ---- A page

void HandbookPanelBase::Fields(FieldList& f) {
  f("closeBtn", closeBtn)("selectLb", selectLb)("Tip", Tip)("unlockInfo", unlockInfo)("unlockSuitInfo", unlockSuitInfo);
  f("collectTaskBtn", collectTaskBtn)("rewardRedPoint", rewardRedPoint)("equipPosSelect", equipPosSelect);
  f("equipQuaSelect", equipQuaSelect)("equipGrid", equipGrid)("equipGridScrollView", equipGridScrollView);
  f("equipObj", equipObj)("suitObj", suitObj)("equipBtn", equipBtn)("suitBtn", suitBtn);
  f("handbookEquipSuitItem", handbookEquipSuitItem)("suitTable", suitTable);
  f("suitGridScrollView", suitGridScrollView)("suitSelect", suitSelect);
}

void HandbookPanelBase::OnEnable() {
  // Listens only while the page is enabled; OnDisable has to remove the very same pair of message
  // and handler.
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_HandBookCollectRewardSuccess,
                                           On<&HandbookPanelBase::RefreshRedPoint>(this));
}
void HandbookPanelBase::OnDisable() {
  MessageDispatcher<MsgConst>::RemoveListener(MsgConst::Msg_HandBookCollectRewardSuccess,
                                              On<&HandbookPanelBase::RefreshRedPoint>(this));
}

void HandbookPanelBase::RefreshPanel(Handle<SceneObject> clicked) {
  if (clicked) SoundManager::PlayUISound(HandBookCanBtn);
  UINetWaitting::WaitForSeconds(CreaItemWaitTag, 10, nullptr, true);
  Tip->SetText(GetUIText("uiHandbook_TipHandbook") + "/" + GetUIText(Says().title));
  // Set at each opening, because more may have been collected since the last one.
  unlockInfo->SetText(GetUIText(Says().itemCount, {std::to_string(Count())}));
  // From the second opening on, only the texts above are renewed. Building again would double the
  // click handlers, icons and sets.
  if (isBuilt_) return ShowBuilt();
  isBuilt_ = true;
  BindClick(closeBtn, On<&HandbookPanelBase::BackHomeClick>(this));
  BindClick(equipBtn, On<&HandbookPanelBase::CheckEquipHS>(this));
  BindClick(suitBtn, On<&HandbookPanelBase::CheckSuitHS>(this));
  BindClick(collectTaskBtn, On<&HandbookPanelBase::CheckCollectTaskHS>(this));
  MarkOpen(equipBtn, true);
  Show(suitBtn, HasSets());
  if (auto tabs = suitBtn->Parent()->Get<Grid>()) tabs->Reposition();
  // The popups are given the page's own counts and names, which is how one base class serves all
  // the kinds.
  equipPosSelect->Init(Says().types, On<&HandbookPanelBase::SelectType>(this), Says().typeName);
  equipQuaSelect->Init(Says().qualities, On<&HandbookPanelBase::SelectEquipQua>(this), Says().qualityName);
  suitSelect->Init(Says().types, On<&HandbookPanelBase::SuitSelect>(this), Says().typeName);
  // Starts a routine that ends in ShowBuilt, so nothing here has to show the page. The sets and
  // the red point do not wait for the icons.
  BuildItems();
  BuildSets();
  RefreshRedPoint();
}

void HandbookPanelBase::ShowBuilt() {
  UINetWaitting::RemoveByTag(CreaItemWaitTag);
  ShowPanelClick();
}
void HandbookPanelBase::ShowPanelClick() {
  hs->SetActiveHomePanel(false);
  Show(this, true);
  hs->CurrentPanel = this;
  hs->SetIniTaskRewardActive(Says().kind);
}
void HandbookPanelBase::BackHomeClick() {
  SoundManager::PlayUISound(BtnNormalClick);
  hs->SetActiveHomePanel(true);
  // The page is hidden, not destroyed, so its icons and sets are there at the next opening.
  Show(this, false);
  hs->HideTaskReward();
}
void HandbookPanelBase::RefreshRedPoint() { Show(rewardRedPoint, HasRedPoint()); }

// ---- Choices and tabs

void HandbookPanelBase::SelectType(int32 type) {
  type_ = type;
  // Both choices go along each time, so a new type keeps the quality: type 3 with quality 2
  // already chosen calls Filter(3, 2).
  Filter(type_, quality_);
  equipGridScrollView->ResetPosition();
  selectLb->SetText(Says().typeName(type));
}
void HandbookPanelBase::SelectEquipQua(int32 quality) {
  // The label names the type only and therefore stays as it is.
  quality_ = quality;
  Filter(type_, quality_);
  equipGridScrollView->ResetPosition();
}

void HandbookPanelBase::CheckEquipHS() { ShowTab(equipObj); }
void HandbookPanelBase::CheckSuitHS() { ShowTab(suitObj); }
void HandbookPanelBase::CheckCollectTaskHS() { ShowTab(nullptr); }
// A null tab stands for the collecting tasks, which the screen shows itself; both of the page's
// own objects are then hidden.
void HandbookPanelBase::ShowTab(Handle<SceneObject> tab) {
  SoundManager::PlayUISound(HandBookChangeMenu);
  Show(equipObj, tab == equipObj);
  Show(suitObj, tab == suitObj);
  hs->SetTaskRewardActive(!tab, Says().kind);
  MarkOpen(equipBtn, tab == equipObj);
  MarkOpen(suitBtn, tab == suitObj);
  MarkOpen(collectTaskBtn, !tab);
  // Items and sets each remember their own type. With 3 chosen for items and 0 for sets, changing
  // to the sets empties the label and changing back names type 3 again.
  const int32 type = tab == equipObj ? type_ : tab == suitObj ? setType_ : 0;
  selectLb->SetText(type ? Says().typeName(type) : "");
}

// ---- Sets

void HandbookPanelBase::BuildSets() {
  size_t whole = 0;
  for (auto& set : Sets()) {
    auto item = AddChild(suitTable->object, handbookEquipSuitItem);
    // Init must come before unlock is read below. The last argument is true on the soul page
    // alone.
    item->Init(set, Details(), suitGridScrollView, Says().kind == Proto::CS::soul);
    ShowSuit.push_back(item);
    whole += item->unlock;
  }
  // The template is hidden only after the copies have been made from it.
  Show(handbookEquipSuitItem, false);
  suitTable->Reposition();
  unlockSuitInfo->SetText(GetUIText(Says().setCount, {std::to_string(whole)}));
  // Opens the first set through its own click handler, as if the player had picked it; without
  // sets nothing is selected.
  if (!ShowSuit.empty()) ShowSuit[0]->BtnClick(ShowSuit[0]->object);
}

void HandbookPanelBase::SuitSelect(int32 type) {
  setType_ = type;
  // The first set that passes, in list order, is the one whose details are refreshed.
  Handle<HandbookSuitItemBae> first;
  for (auto& item : ShowSuit) {
    const bool isShown = item->SuitHaveEquipPos(type);
    Show(item, isShown);
    if (isShown && !first) first = item;
  }
  // If no set has a piece of this type, the details are hidden, so they do not go on describing a
  // set that is no longer listed.
  Show(Details(), static_cast<bool>(first));
  if (first) first->Refresh();
  suitTable->Reposition();
  suitGridScrollView->ResetPosition();
  selectLb->SetText(Says().typeName(type));
}
