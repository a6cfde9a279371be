/*
 * Shows headshots, frames and titles in three tabs, previews the chosen one and asks the server to
 * put it on. On loading, table rows are merged with the owned records into entries, and an item is
 * built for each. A click on an item leads to Select, which moves the selection and redraws the
 * preview and the details. Items and selection are kept per kind, with the kind's number as index,
 * so changing tabs loses nothing. The button just sends a request; what is worn changes in
 * HeadIconInfo, and success messages make the screen read it again.
 */
#include "features/friends/HeadIconSettingsScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "cs/cs_head_icon.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_headframes.pb.h"
#include "data/data_headshot.pb.h"
#include "data/data_item.pb.h"
#include "data/data_title.pb.h"
#include "engine/scene/Time.h"
#include "features/friends/HeadIconInfo.h"
#include "features/friends/HeadIconSettingsScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/send/HeadIcons.h"
#include "ui/DoubleClick.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/MainButton.h"

using enum HeadIconKind;

namespace {

Shared<HeadIconInfo> Info() { return Store()->HeadIconInfo(); }
const Proto::Com::RoleInfo& Self() { return *Store()->RoleBaseInfo; }

// Indexed by the number of the kind, so the order must stay that of HeadIconKind.
constexpr ItemRedPoint kMarks[] = {ItemRedPoint::NewHeadshot, ItemRedPoint::NewHeadframe, ItemRedPoint::NewTitle};
ItemRedPoint MarkOf(const HeadIconEntry& entry) { return kMarks[static_cast<size_t>(entry.kind)]; }

HeadIconEntry From(const Data::Headshot& row) {
  // The values are given by position and must follow the order of the fields in HeadIconEntry. A
  // lock state of 1 is open from the start; other values begin locked until EntriesOf finds a
  // record of ownership. The last field, that record, starts out empty.
  return {Headshot,
          row.headshot_id(),
          row.headshot_name(),
          row.headshot_des(),
          row.headshot_get_des(),
          row.headshot_lockstate() != 1,
          HeadIconInfo::IsDefaultHeadshot(row.headshot_id()),
          {}};
}
HeadIconEntry From(const Data::Headframes& row) {
  return {Headframe,
          row.headframes_id(),
          row.headframes_name(),
          row.headframes_des(),
          row.headframes_get_des(),
          row.headframes_lockstate() != 1,
          HeadIconInfo::IsDefaultHeadframe(row.headframes_id()),
          {}};
}
HeadIconEntry From(const Data::Title& row) {
  // No title is a default, hence the fixed false: wearing none is done by taking the title off.
  return {
      Title, row.title_id(), row.title_name(), row.title_des(), row.title_get_des(), row.title_lockstate() != 1, false,
      {}};
}
// These overloads let the template below read the lock state, whose field is named differently in
// each table.
int32 LockOf(const Data::Headshot& row) { return row.headshot_lockstate(); }
int32 LockOf(const Data::Headframes& row) { return row.headframes_lockstate(); }
int32 LockOf(const Data::Title& row) { return row.title_lockstate(); }

// The portraits that can be worn come first, then those that can still be had. Others stay a secret.
template <class Rows, class Records>
std::vector<HeadIconEntry> EntriesOf(const Rows& rows, const Records& records) {
  // Both lists keep the order of the table. Take rows A with lock state 0, B with 1, C with 0 but
  // owned, and D with 2: the result is B, C, A, and D is left out.
  std::vector<HeadIconEntry> free, locked;
  for (auto row : rows) {
    HeadIconEntry entry = From(*row);
    // Headshots of other jobs are dropped before ownership is looked at, so owning one doesn't
    // make it appear.
    if (entry.kind == Headshot && !HeadIconInfo::IsUseHeadshot(entry.id)) continue;
    for (auto& record : records)
      if (record.key() == entry.id) entry.owned = {record.value().get_time_stamp(), record.value().active_time()};
    // Ownership can open an entry but not lock one: a row that is open by its lock state stays
    // open without a record.
    entry.isLocked &= !entry.owned;
    if (!entry.isLocked)
      free.push_back(entry);
    else if (LockOf(*row) == 0)
      locked.push_back(entry);
  }
  free.insert(free.end(), locked.begin(), locked.end());
  return free;
}

}  // namespace

bool HeadIconEntry::IsWorn() const {
  // Asked of HeadIconInfo at each call and not stored, so the copies of an entry held by items
  // stay right when the server confirms a change.
  switch (kind) {
    case Headshot: return Info()->IsEquipHeadshot(id);
    case Headframe: return Info()->IsEquipHeadframes(id);
    case Title: return Info()->IsEquipTitle(id);
  }
  return false;
}

// Titles can also be taken off.
bool HeadIconEntry::CanChange() const { return !isLocked && (kind == Title || !IsWorn()); }

// Of one that can be worn. What everybody has isn't recorded, and never ends.
std::string HeadIconEntry::GetValidityTimeStr() const {
  constexpr int64 kHour = 3600, kDay = 24 * kHour;
  // This test also protects the next line: an entry with a record got it from HeadIconInfoRes, so
  // that reply exists. An entry opened by an item in the bag has no record and counts as
  // permanent.
  if (isDefault || !owned || owned->activeTime == -1) return GetUIText("uiPermanentValidity");
  // The end is the time of getting it plus its duration, measured against the time in the panel
  // reply. The figure therefore doesn't count down while the screen is open. The max turns a time
  // already past into 0.
  const int64 left = std::max<int64>(0, owned->since + owned->activeTime - Info()->HeadIconInfoRes->cur_time());
  if (left >= kDay) return GetUIText("uiRemainTimeDay", {std::to_string(left / kDay)});
  // Divisions round down: 200000 seconds show as 2 days and 7200 as 2 hours. Less than an hour, 0
  // included, shows as 1 hour.
  return GetUIText("uiRemainTimeHour", {std::to_string(std::max<int64>(left / kHour, 1))});
}

// ---- An entry

void HeadIconItem::Fields(FieldList& f) {
  f("btnSelect", btnSelect)("goSelect", goSelect)("goLock", goLock)("goRedPoint", goRedPoint)("spIcon", spIcon);
  // Optional because not each kind of item uses them: spHeadshot is the portrait inside a frame,
  // lbTitle the words of a title.
  f("spHeadshot", spHeadshot, Optional)("lbTitle", lbTitle, Optional);
}

void HeadIconItem::Init(const HeadIconEntry& entry, Action<Handle<HeadIconItem>> onClick) {
  // Unlock calls Init again on an item already in use, so what is shown must be set in both
  // directions, hidden as well as visible.
  entry_ = entry;
  clickCallback_ = std::move(onClick);
  if (entry.kind == Headshot)
    HeadIconInfo::SetHeadshotIcon(spIcon, entry.id, Self().role_job(), Self().skill_type());
  else if (entry.kind == Headframe)
    HeadIconInfo::SetHeadframesIcon(spIcon, entry.id);
  else
    HeadIconInfo::SetTitleIcon(spIcon, lbTitle, entry.id, true, 2.5f);
  Show(spHeadshot, !entry.isLocked);
  // An open frame is shown around the headshot worn now; ShowPreview later replaces it with the
  // chosen one. A worn id of 0 ends up as the default headshot of the own job.
  if (entry.kind == Headframe && !entry.isLocked) ShowHeadshot(Info()->EquipHeadshotId());
  Show(goLock, entry.isLocked);
  Show(goRedPoint, RedPointManager::Instance()->ItemRedPointState().CheckPointOneTrue(entry.id, MarkOf(entry)));
  // Starts unselected even when Init runs again, so callers that want the item selected must say
  // so afterwards.
  SetSelectState(false);
  BindClick(btnSelect, On<&HeadIconItem::OnClickSelect>(this));
}

void HeadIconItem::ShowHeadshot(int32 id) {
  HeadIconInfo::SetHeadshotIcon(spHeadshot, id, Self().role_job(), Self().skill_type());
}

void HeadIconItem::SetSelectState(bool isSelected) {
  isSelected_ = isSelected;
  Show(goSelect, isSelected);
  auto caption = object->GetBelow<CaptionTween>(true);
  if (!caption) return;
  // The caption scrolls while its item is selected. On leaving it is stopped and then put back to
  // its start, or the words would stay halfway.
  if (isSelected) return caption->StartMove();
  caption->StopMove();
  caption->ResetStartPosition();
}

void HeadIconItem::OnClickSelect() {
  // Clicking the chosen item again does nothing. Since Fill selects worn items without a click,
  // their red point also stays until another item has been chosen and this one is clicked.
  if (isSelected_) return;
  SoundManager::PlayUISound(UISoundID::HeadIconSelectItem);
  clickCallback_(this);
  RemoveRedPoint();
}

void HeadIconItem::RemoveRedPoint() {
  // The point is removed before the message goes out, because listeners read the new state. This
  // screen is one of them and updates the marks on its tabs.
  RedPointManager::Instance()->ItemRedPointState().RemovePoint(entry_.id, MarkOf(entry_));
  Show(goRedPoint, false);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0);
}

// ---- The screen

void HeadIconSettingsScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  // The items must exist before ShowKind at the end, which reads the selection. Headshots come
  // first, when there are no frames to redraw yet; the frames then draw the worn headshot
  // themselves in Init.
  for (auto kind : {Headshot, Headframe, Title}) Fill(kind);
  BindClick(control->btnClose, On<&HeadIconSettingsScreen::GoBack>(this));
  BindClick(control->btnMask, On<&HeadIconSettingsScreen::GoBack>(this));
  for (int32 i = 0; i < 3; i++)
    BindClick(control->tabs.at(static_cast<size_t>(i)), {this, [this, i] {
                                                           SoundManager::PlayUISound(UISoundID::HeadIconChangeToggle);
                                                           // The sound plays even for the open tab, but the tab
                                                           // isn't shown anew, which would throw the scroll
                                                           // position back to the start.
                                                           if (static_cast<HeadIconKind>(i) != kind_)
                                                             ShowKind(static_cast<HeadIconKind>(i));
                                                         }});
  BindClick(control->btnWear, On<&HeadIconSettingsScreen::OnClickWaerRequest>(this));
  Listen(UIMsg::HeadIcon_ChangeHeadshotSuccess, [this](auto&) { OnWorn("uiChangeHeadshotTips"); });
  Listen(UIMsg::HeadIcon_ChangeHeadframesSuccess, [this](auto&) { OnWorn("uiChangeHeadframesTips"); });
  Listen(UIMsg::HeadIcon_ChangeTitleSuccess, [this](auto&) {
    // Remembers when the title changed, so that OnClickWaerRequest can ignore a click that follows
    // closely. Headshots and frames don't need this, as a worn one can't be taken off.
    turnedAt_ = Time::unscaledTime;
    RefreshDetailPanel();
    // The tip depends on whether a title is worn now, so EquipTitle has to be updated before this
    // message is sent.
    UISuspendTextMgr::PushEither(static_cast<bool>(Info()->EquipTitle), "uiChangeTitleTips", "uiRemoveTitleTips");
  });
  Listen(UIMsg::HeadIcon_UpdateNetPlayerInfo, On<&HeadIconSettingsScreen::RefreshDetailPanel>(this));
  Listen(MsgConst::Msg_UpdateMaincityRedPoint, On<&HeadIconSettingsScreen::HandleUpdateRedPoint>(this));
  HandleUpdateRedPoint();
  // A currency refresh is the occasion to look in the bag for marks that have arrived.
  Listen(UIMsg::Refresh_Currency, On<&HeadIconSettingsScreen::Unlock>(this));
  auto showLevel = [this] { control->lbLevel->SetText(Store()->GetLevelShow()); };
  Listen(MsgConst::Msg_ServerRoleInfoChange, {this, showLevel});
  showLevel();
  ShowKind(Headshot);
}

void HeadIconSettingsScreen::Fill(HeadIconKind kind) {
  auto data = DataManager::Instance();
  // An empty reply stands in if none has come, so the lists below can be read. Entries open by
  // their lock state still appear as open.
  if (!Info()->HeadIconInfoRes) Info()->HeadIconInfoRes = MakeShared<Proto::CS::OpenHeadIconInfoPanelRes>();
  auto& owned = *Info()->HeadIconInfoRes;
  const auto index = static_cast<size_t>(kind);
  auto copyFrom = kind == Headshot    ? control->headshotItem
                  : kind == Headframe ? control->headframesItem
                                      : control->titleItem;
  auto entries = kind == Headshot    ? EntriesOf(data->HeadshotList(), owned.head_host_list())
                 : kind == Headframe ? EntriesOf(data->HeadframesList(), owned.head_frames_list())
                                     : EntriesOf(data->TitleList(), owned.title_list());
  for (auto& entry : entries) {
    auto item = AddChild(control->grids.at(index)->object, copyFrom);
    item->Init(entry, On<&HeadIconSettingsScreen::Select>(this));
    items_[index].push_back(item);
    if (!entry.IsWorn() || entry.isLocked) continue;
    // Written by index, because the tab being filled needn't be the open one. Select isn't used
    // here for that reason: it works on the current tab.
    selected_[index] = item;
    item->SetSelectState(true);
    ShowPreview(entry);
  }
  // The template has served its purpose once the copies are made and mustn't show up as an entry
  // itself.
  Show(copyFrom, false);
  control->grids[index]->Reposition();
}

// What has come since the page is open can be worn at once.
void HeadIconSettingsScreen::Unlock() {
  for (auto& items : items_)
    for (auto& item : items) {
      // Works on a copy, which Init then stores in the item. An entry opens when the bag holds at
      // least one item with the same id. The item keeps its place in the grid; it isn't moved up
      // among the open ones.
      HeadIconEntry entry = item->Entry();
      if (!entry.isLocked || Store()->GetRoleBagItemVoQtyByDataId(entry.id) < 1) continue;
      entry.isLocked = false;
      item->Init(entry, On<&HeadIconSettingsScreen::Select>(this));
      // Init has just cleared the selection, so it is restored here. If the item is also the one
      // in the open tab, Select runs again to bring the preview, the time and the button up to
      // date.
      item->SetSelectState(item == selected_[static_cast<size_t>(entry.kind)]);
      if (item == Selected()) Select(item);
    }
}

void HeadIconSettingsScreen::ShowKind(HeadIconKind kind) {
  // Set first, since Selected() and the detail panel go by the current kind.
  kind_ = kind;
  ShowOnly(control->grids, static_cast<int32>(kind));
  Show(control->goHeadPreview, kind != Title);
  // Headshots and frames share one preview; that of titles stays hidden until a title has been
  // chosen.
  Show(control->goTitlePreview, kind == Title && Selected());
  RefreshDetailPanel();
  control->scrollView->ResetPosition();
}

void HeadIconSettingsScreen::Select(Handle<HeadIconItem> item) {
  // Another choice lifts the wait left by the last title change, so the new one can be put on
  // right away.
  turnedAt_ = -1;
  // The former item is released before the new one is stored, as Selected() refers to the slot
  // that is overwritten next. At the first choice in a tab there is none.
  if (Selected()) Selected()->SetSelectState(false);
  Selected() = item;
  item->SetSelectState(true);
  Show(control->goTitlePreview, kind_ == Title);
  ShowPreview(item->Entry());
  RefreshDetailPanel();
}

// Frames are seen around the chosen headshot.
void HeadIconSettingsScreen::ShowPreview(const HeadIconEntry& entry) {
  if (entry.kind == Headshot) {
    HeadIconInfo::SetHeadshotIcon(control->spHeadshot, entry.id, Self().role_job(), Self().skill_type());
    // Locked frames are skipped, because their headshot is hidden.
    for (auto& frame : items_[static_cast<size_t>(Headframe)])
      if (!frame->Entry().isLocked) frame->ShowHeadshot(entry.id);
  } else if (entry.kind == Headframe) {
    HeadIconInfo::SetHeadsframsTextureWithLv(control->headframe, entry.id, control->lvFrame);
  } else {
    HeadIconInfo::SetTitleIcon(control->spTitle, control->lbTitle, entry.id, true, 2.2f);
  }
}

void HeadIconSettingsScreen::RefreshDetailPanel() {
  auto item = Selected();
  // In the title tab the button stays even with nothing chosen, so that a click can give the hint
  // to choose one. In the other tabs it is hidden then.
  Show(control->btnWear, item || kind_ == Title);
  const bool canChange = item && item->Entry().CanChange();
  MarkMain(*control->btnWear, canChange);
  // Dimmed but not hidden: OnClickWaerRequest answers a click that can't change anything with the
  // lock sound.
  SetAlpha(control->btnWear, canChange ? 1 : 0.6f);
  if (!item) {
    for (auto& label : {control->lbName, control->lbDesc, control->lbTime}) label->SetText("");
    if (kind_ == Title) control->lbWear->SetText(GetUIText("uiSelectTitle"));
    return;
  }
  auto& entry = item->Entry();
  control->lbName->SetText(GetUIText(entry.name));
  auto row = DataManager::Instance()->GetItemInfo(entry.id);
  // The name takes its colour from the quality of the item with the same id as the mark. If there
  // is no such item, a fixed colour is used.
  control->lbName->color = ToColor(row ? TextColorOf(static_cast<ItemOREquipQuality>(row->quality())) : 0xf2e8d1);
  control->lbDesc->SetText(GetUIText(entry.des));
  // A locked entry tells how to get it in the place where an open one tells how long it lasts.
  control->lbTime->SetText(entry.isLocked ? GetUIText(entry.getDes) : entry.GetValidityTimeStr());
  // The lock is tested first, then whether it is worn. Of the worn ones, a title offers to be
  // taken off, while the others just state that they are worn.
  control->lbWear->SetText(GetUIText(entry.isLocked    ? "uiLock"
                                     : !entry.IsWorn() ? "uiWear"
                                     : kind_ == Title  ? "uiBagBtnTakeOf"
                                                       : "uiWorn"));
}

// The server knows the default ones as 0.
void HeadIconSettingsScreen::OnClickWaerRequest() {
  if (IsSoonAfter(turnedAt_)) return;  // a second click would take off the title that the first one has put on
  auto item = Selected();
  const bool canWear = item && item->Entry().CanChange();
  // Played before the early returns, so a click that leads nowhere is heard too.
  SoundManager::PlayUISound(canWear ? UISoundID::HeadIconBtnWear : UISoundID::HeadIconBtnLock);
  if (!item) return Tip("uiSelectTitle");
  if (!canWear) return;
  auto& entry = item->Entry();
  const int32 id = entry.isDefault ? 0 : entry.id;
  if (kind_ == Headshot) return CClientSendMessage::SendChangeHeadshotReq(id);
  if (kind_ == Headframe) return CClientSendMessage::SendChangeHeadframesReq(id);
  // The same button puts a title on or takes it off. Nothing changes on the screen here; that
  // waits for the success message.
  entry.IsWorn() ? CClientSendMessage::SendRemoveTitleReq() : CClientSendMessage::SendChangeTitleReq(id);
}

void HeadIconSettingsScreen::OnWorn(const char* tip) {
  RefreshDetailPanel();
  Tip(tip);
}

void HeadIconSettingsScreen::HandleUpdateRedPoint() {
  auto marks = RedPointManager::Instance();
  // In the order of the tabs. The loop also stops at the number of marks the control has, so a
  // layout with fewer of them works.
  const bool on[] = {marks->EnableHeadshotRedPoint(), marks->EnableHeadframesRedPoint(), marks->EnableTitleRedPoint()};
  for (size_t i = 0; i < control->tabRedPoints.size() && i < 3; i++) Show(control->tabRedPoints[i], on[i]);
}

SCREEN(HeadIconSettingsScreen);
