/*
 * Shows a guild on a page with tabs for members, news and applicants: the player's own, or another
 * one handed in as a reply. For the own guild, Init listens on the message bus, fills from stored
 * members if there are some, and asks the server; HandleGuildInfo fills again with the answer and
 * asks for news and applicants. Later messages change single rows. While otherGuildData is set,
 * the page belongs to the other guild and the notice can't be edited. Changed conditions of
 * joining go out through CommitJoinOption, which OnClose calls a last time, so the page has to be
 * closed by that method.
 */
#include "features/guild/GuildInfoPanel.h"

#include "app/AppGlobal.h"
#include "battle/scene/SceneEventTrigger.h"
#include "core/ExUIEvent.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "core/common/Widgets.h"
#include "data/DataManager.h"
#include "data/GameWords.h"
#include "data/Language.h"
#include "data/data_guild_dynamic.pb.h"
#include "data/data_guild_icon.pb.h"
#include "engine/physics/Collider.h"
#include "engine/ui/Widgets.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/guild/GuildData.h"
#include "features/guild/GuildScreen.h"
#include "features/guild/GuildScreenControl.h"
#include "features/guild/JoinLevel.h"
#include "net/NetDataMgr.h"
#include "net/records/Guild.h"
#include "net/records/ServerTimeRes.h"
#include "net/send/Guild.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"

using CommonUtil::Typed;
using Bus = MessageDispatcher<UIMsg>;

namespace {

// Asked for at each use, so a handler reads the store's present record and not one kept from the
// opening.
Shared<GuildData> Own() { return Store()->GuildNetInfo(); }

// Removes the row whose id is wanted, destroys its object and returns the handle, or null when no
// row has that id. The id getter is a parameter because member rows and applicant rows are told
// apart by different ids. The caller should use the result for comparison alone, as its object has
// been given to Destroy.
template <class Row>
Handle<Row> Take(std::vector<Handle<Row>>& rows, uint64 (Row::*id)() const, uint64 wanted) {
  auto found = std::ranges::find_if(rows, [&](auto& row) { return (row.Get()->*id)() == wanted; });
  if (found == rows.end()) return nullptr;
  // Copied before the erase, which makes the iterator invalid.
  auto row = *found;
  rows.erase(found);
  row->object->SetActive(false);
  Destroy(row->object);
  return row;
}

}  // namespace

// ---- News

void GuildDynamicItem::Fields(FieldList& f) { f("lbDateTime", lbDateTime)("lbDes", lbDes); }

void GuildDynamicItem::Init(Shared<NewGuildDynamicInfo> info) {
  dynamicInfo = info;
  lbDateTime->SetText(TimeHere(info->dynamicDate));
  lbDes->SetText(GetDynamicDes(*info));
}
void GuildDynamicItem::Init(const std::string& date, const std::string& content) {
  lbDateTime->SetText(TimeHere(date));
  // lbDateTime serves to lay out the time here: its text is read back and put above the content,
  // so it has to be set first.
  lbDes->SetText(lbDateTime->Text() + "\n" + content);
}

// Builds the sentence from the table row for this type of news. dynamic_param lists keys of
// paramDic in the order in which the text wants them: "2,1" passes the entry for 2 first and then
// the one for 1. A piece that is no number is looked up as key 0, and a type without a row gives
// an empty text.
std::string GuildDynamicItem::GetDynamicDes(const NewGuildDynamicInfo& info) {
  auto row = DataManager::Instance()->GetDynamicDataByType(info.dynamicType);
  if (!row) return "";
  std::vector<std::string> names;
  // With no keys the text gets no names at all, whatever Split would make of an empty string.
  if (!row->dynamic_param().empty())
    for (auto& number : Split(row->dynamic_param(), ','))
      names.push_back(Typed(info.paramDic.Or(ParseNumber<int32>(number).value_or(0))));
  return GetUIText(row->dynamic_content(), names);
}

// ---- The page

void GuildInfoPanel::Fields(FieldList& f) {
  f("lbGuildId", lbGuildId)("spGuildIcon", spGuildIcon)("lbGuildName", lbGuildName);
  f("lbGuildPresident", lbGuildPresident)("lbGuildMemberCount", lbGuildMemberCount);
  f("lbGuildFightForce", lbGuildFightForce)("lbGuildNotice", lbGuildNotice)("inputGuildNotice", inputGuildNotice);
  f("lbLevelLimit", lbLevelLimit)("lbApplyType", lbApplyType)("lbGuildActive", lbGuildActive);
  f("btnNoticeEdit", btnNoticeEdit)("btnGuildCancel", btnGuildCancel)("btnHall", btnHall);
  f("btnMemberList", btnMemberList)("btnDynamicList", btnDynamicList)("btnApplyList", btnApplyList);
  f("applyDot", applyDot)("goMemberListPanel", goMemberListPanel)("lbAlone", lbAlone);
  f("gridMemberList", gridMemberList)("itemTemplate", itemTemplate)("panelMemberList", panelMemberList);
  f("goBtnPanel", goBtnPanel)("btnCheck", btnCheck)("btnDismiss", btnDismiss)("btnCancelSelect", btnCancelSelect);
  f("btnPos", btnPos)("goDynamicListPanel", goDynamicListPanel)("gridDynamicList", gridDynamicList, Optional);
  f("tableDynamic", tableDynamic)("templateDynamic", templateDynamic)("goApplyListPanel", goApplyListPanel);
  f("gridApplyList", gridApplyList)("templateApply", templateApply)("goApplyOption", goApplyOption);
  f("inputLevelLimit", inputLevelLimit)("btnAdd", btnAdd)("btnSubtract", btnSubtract)("tgAutoAgree", tgAutoAgree);
  f("tgCheckApply", tgCheckApply);
}

bool GuildInfoPanel::WritesEnglish() { return AppGlobal::WordsLanguage == LanguageType::en; }

// icon_res has to hold two parts with a comma between them, as LoadSprite needs both. With a
// single part the sprite keeps its picture, just as it does for an id without a row.
void GuildInfoPanel::GuildIconLoad(int32 iconId, Handle<Sprite> sprite) {
  auto row = DataManager::Instance()->GetGuildIconById(iconId);
  const auto picture = row ? Split(row->icon_res(), ',') : std::vector<std::string>();
  if (picture.size() > 1) CommonUtil::LoadSprite(picture[0], picture[1], sprite);
}

std::string GuildInfoPanel::NoticeOf(const std::string& notice) {
  return GameWords(notice, "UIGuildScreen_DefaultNotice");
}

// Adding and removing share one list, so an event entered here is also given up again.
// InitOtherGuildInfo adds two of these by itself, and OnClose takes the whole list away in both
// cases.
void GuildInfoPanel::Listen(bool on) {
  auto set = [&](UIMsg event, Action<Msg> handler) {
    on ? Bus::AddListener(event, handler) : Bus::RemoveListener(event, handler);
  };
  set(UIMsg::Guild_Info, On<&GuildInfoPanel::HandleGuildInfo>(this));
  set(UIMsg::Guild_Notice_Change, On<&GuildInfoPanel::HandleNoticeChange>(this));
  set(UIMsg::Guild_Member_Add, On<&GuildInfoPanel::HandleMemberAdd>(this));
  set(UIMsg::Guild_Member_Reduce, On<&GuildInfoPanel::HandleMemberReduce>(this));
  set(UIMsg::Guild_Member_Select, On<&GuildInfoPanel::HandleMemberSelect>(this));
  set(UIMsg::Guild_Member_InfoChange, On<&GuildInfoPanel::HandleMemberInfoChange>(this));
  set(UIMsg::Guild_Apply_Add, On<&GuildInfoPanel::HandleApplyAdd>(this));
  set(UIMsg::Guild_Apply_Reduce, On<&GuildInfoPanel::HandleApplyReduce>(this));
  set(UIMsg::Guild_Apply_Option, On<&GuildInfoPanel::HandleApplyOption>(this));
}

// Wires the buttons for both kinds of guild; the callers then hide those that don't apply.
// joinLevel_ is fetched here as well, so CommitJoinOption can't do without this step.
void GuildInfoPanel::Bind() {
  BindClick(btnNoticeEdit, On<&GuildInfoPanel::OnClickBtnNoticeEdit>(this));
  BindClick(btnGuildCancel, On<&GuildInfoPanel::OnClickBtnGuildCancel>(this));
  BindClick(btnHall, On<&GuildInfoPanel::OnClickBtnHall>(this));
  // Each handler keeps its own copy of the tab, because the pair lasts for one turn of the loop
  // only.
  for (auto [button, tab] : {std::pair(btnMemberList, goMemberListPanel), std::pair(btnDynamicList, goDynamicListPanel),
                             std::pair(btnApplyList, goApplyListPanel)})
    BindClick(button, {this, [this, tab = tab] {
                         Click();
                         ShowTab(tab);
                       }});
  BindClick(btnCheck, On<&GuildInfoPanel::OnClickBtnCheck>(this));
  BindClick(btnDismiss, On<&GuildInfoPanel::OnClickBtnDismiss>(this));
  BindClick(btnCancelSelect, On<&GuildInfoPanel::OnClickBtnCancelSelect>(this));
  // CommitJoinOption reads the type from this toggle alone, so it is the one that listens.
  tgCheckApply->onChange.Set(On<&GuildInfoPanel::CommitJoinOption>(this));  // nobody else comes in unseen
  panelMemberList->onClipMove.Set(On<&GuildInfoPanel::PlaceActions>(this));
  joinLevel_ = JoinLevel::On(inputLevelLimit, btnAdd, btnSubtract);
  inputLevelLimit->onChange.Add({this, [this] {  // once he has typed or counted to the end
                                   // Each change drops the waiting call and starts the wait again:
                                   // typing 3 and then 5 within it commits 35 once, not 3 and 35.
                                   CancelInvoke();
                                   Invoke(On<&GuildInfoPanel::CommitJoinOption>(this), 1);
                                 }});
  // The templates are only models to copy. goApplyOption must be hidden too, because
  // ShowJoinOption takes a form that already shows as one the president may have changed, and
  // would leave old values in it.
  for (auto& copied : {itemTemplate->object, templateApply->object, templateDynamic->object, goBtnPanel, goApplyOption})
    Show(copied, false);
}

// Stored members may fill the page at once, but isFilled_ stays false until the server's answer.
// Until then the controls for joining don't hold the guild's values, and CommitJoinOption must not
// send them.
void GuildInfoPanel::Init() {
  otherGuildData = nullptr;
  isFilled_ = false;
  Bind();
  // InitOtherGuildInfo may have hidden these on the same panel.
  for (auto& button : {btnGuildCancel, btnMemberList, btnDynamicList, btnApplyList}) Show(button, true);
  Show(btnHall, static_cast<bool>(SceneEventTrigger::DoorOfHall()));
  Listen(true);
  ShowTab(goMemberListPanel);
  Show(gridApplyList, false);                             // nobody has said yet that it is empty
  if (!Own()->GuildMemberInfoList.empty()) Fill(*Own());  // otherwise it shows with the answer
  // Needed even when the page is filled already, since the answer leads to the requests for news
  // and applicants. Listening has begun above, so the answer finds its handler.
  CClientSendMessage::SendGuildInfoReq();
}

// The reply goes into a GuildData of its own, which leaves the player's stored guild alone.
// isFilled_ stays false here, so closing the page sends no conditions even if the player is
// president of his own guild.
void GuildInfoPanel::InitOtherGuildInfo(const ResGuildInfo& guild) {
  otherGuildData = MakeShared<GuildData>();
  otherGuildData->HandleGuildInfo(guild);
  isFilled_ = false;
  Bind();
  for (auto& button : {btnGuildCancel, btnHall, btnDynamicList, btnApplyList}) Show(button, false);
  Bus::AddListener(UIMsg::Guild_Member_Select, On<&GuildInfoPanel::HandleMemberSelect>(this));  // it may be his own
  Bus::AddListener(UIMsg::Guild_Member_Reduce, On<&GuildInfoPanel::HandleMemberReduce>(this));
  ShowTab(goMemberListPanel);
  Fill(*otherGuildData);
}

// The commit comes first, while isFilled_ still allows it; otherwise a level typed just before
// closing would be lost. A delayed call that fires afterwards finds the flag cleared and sends
// nothing.
void GuildInfoPanel::OnClose() {
  CommitJoinOption();
  isFilled_ = false;
  object->SetActive(false);
  Listen(false);
}

void GuildInfoPanel::ShowTab(Handle<SceneObject> tab) {
  selectPanel = tab;
  for (auto& other : {goMemberListPanel, goDynamicListPanel, goApplyListPanel}) Show(other, other == tab);
}

// HandleApplyOption notes the server's values before ShowJoinOption sets the controls, because
// setting a toggle may call CommitJoinOption, which compares with them. isFilled_ comes last for
// the same reason: nothing goes out while the form is first filled.
void GuildInfoPanel::HandleGuildInfo() {
  auto guild = Own();
  Fill(*guild);
  CClientSendMessage::SendGuildDynamicReq(guild->guildId);
  CClientSendMessage::SendGuildApplyListReq();
  HandleApplyOption();
  ShowJoinOption(*guild);
  isFilled_ = true;
}

void GuildInfoPanel::Fill(GuildData& guild) {
  object->SetActive(true);
  UpdateMemberItemList(guild);
  UpdateGuildBaseInfo(guild);
}

void GuildInfoPanel::ShowConditions(const GuildData& guild) {
  // Each type but 0 reads as automatic here, while ShowJoinOption moves the toggles for 0 and 1
  // only.
  lbApplyType->SetText(GetUIText(guild.operationType != 0 ? "UIGuildScreen_ApplyAuto" : "UIGuildScreen_ApplyCheck"));
  SetTxt(lbLevelLimit, guild.joinLevel);
}

void GuildInfoPanel::UpdateGuildBaseInfo(GuildData& guild) {
  GuildIconLoad(guild.guildIcon, spGuildIcon);
  SetTxt(lbGuildId, guild.guildId);
  lbGuildName->SetText(Typed(guild.guildName));
  lbGuildPresident->SetText(Typed(guild.guildPresidentName));
  UpdateMemberCount(guild);
  // The same limits as in the form for a new guild, so a notice written there also fits here.
  inputGuildNotice->characterLimit = WritesEnglish() ? 120 : 50;
  ShowNotice(guild.guildNotice);
  ShowConditions(guild);
  SetTxt(lbGuildActive, guild.guildActice);
  // Both tests are needed: the player can be president of his own guild while he looks at another.
  const bool mayWrite = !otherGuildData && Own()->IsPresident();
  Show(btnNoticeEdit, mayWrite);
  // The input field itself shows the notice, so its collider decides whether a touch can begin
  // writing. For members who aren't president it is switched off and the text can only be read.
  if (auto touched = inputGuildNotice->Get<Collider>()) touched->SetEnabled(mayWrite);
}

void GuildInfoPanel::UpdateMemberCount(const GuildData& guild) {
  // An empty list doesn't count as alone; exactly one member does, and only in the own guild.
  Show(lbAlone, !otherGuildData && guild.GuildMemberInfoList.size() == 1);
  lbGuildMemberCount->SetText(std::to_string(guild.GuildMemberInfoList.size()) + "/" +
                              std::to_string(Own()->GuildMemberMaxCount()));
  SetTxt(lbGuildFightForce, guild.guildFightForce);
}

// ---- Members

void GuildInfoPanel::UpdateMemberItemList(const GuildData& guild) {
  // The choice is remembered by id, since the list of rows is built anew below. 0 stands for no
  // choice, also when a member was selected but his actions have been hidden since.
  const uint64 chosen = selectMember && goBtnPanel->ActiveSelf() ? selectMember->GetMemberId() : 0;
  memberItemList = CommonUtil::InitGridList(
      guild.GuildMemberInfoList, gridMemberList, itemTemplate,
      [](const Shared<NewGuildMemberInfo>& member, Handle<PlayerInfoItem> row) { row->InitGuildMemberInfo(member); },
      true);
  gridMemberList->Reposition();
  auto row = std::ranges::find_if(memberItemList, [&](auto& item) { return item->GetMemberId() == chosen; });
  // A chosen member who is no longer in the guild leaves nothing selected, and the actions
  // disappear with him.
  selectMember = row == memberItemList.end() ? nullptr : *row;
  Show(goBtnPanel, static_cast<bool>(selectMember));
  PlaceActions();
}

// The message brings ids only, and the details come from the store, which must therefore know the
// members before the message is sent. An id it doesn't know gets no row.
void GuildInfoPanel::HandleMemberAdd(Msg message) {
  for (uint64 role : *message.data.As<std::vector<uint64>>()) {
    auto member = Own()->GetFromGuildMemberInfoList(role);
    if (!member) continue;
    memberItemList.push_back(AddChild(gridMemberList->object, itemTemplate));
    memberItemList.back()->InitGuildMemberInfo(member);
  }
  gridMemberList->Reposition();
  UpdateMemberCount(*Own());
  CClientSendMessage::SendGuildDynamicReq(Own()->guildId);
}

void GuildInfoPanel::HandleMemberReduce(Msg message) {
  auto gone = Take(memberItemList, &PlayerInfoItem::GetMemberId, *message.data.As<uint64>());
  // Someone without a row here changes neither the count nor the news.
  if (!gone) return;
  // Otherwise the actions would stay up for a member who has no row any more.
  if (gone == selectMember) Show(goBtnPanel, false);
  gridMemberList->Reposition();
  // The rows below have moved up, so the actions must follow their member after the grid has been
  // laid out.
  PlaceActions();
  UpdateMemberCount(*Own());
  CClientSendMessage::SendGuildDynamicReq(Own()->guildId);
}

void GuildInfoPanel::HandleMemberInfoChange(Msg message) {
  const uint64 role = *message.data.As<uint64>();
  auto row = std::ranges::find_if(memberItemList, [&](auto& item) { return item->GetMemberId() == role; });
  auto member = Own()->GetFromGuildMemberInfoList(role);
  // Drawn anew only if the member has both a row and a record; the row keeps its place in the
  // list.
  if (row != memberItemList.end() && member) (*row)->InitGuildMemberInfo(member);
}

void GuildInfoPanel::HandleMemberSelect(Msg message) {
  selectMember = message.data.As<PlayerInfoItem>();
  // Shown first, because PlaceActions does nothing while the panel is hidden. It may hide the
  // panel again if the row lies outside the visible part.
  Show(goBtnPanel, true);
  PlaceActions();
}
// They stand beside the member whom they mean, also when the list has moved.
void GuildInfoPanel::PlaceActions() {
  if (!selectMember || !goBtnPanel->ActiveSelf()) return;
  // clipOffset moves with the list, so the difference is the row's place in the window: a row at
  // -240 with an offset of -200 puts the actions at -40.
  TransformExtension::SetLocalY(btnPos, selectMember->object->localPosition.y - panelMemberList->clipOffset.y);
  // Once hidden they don't return when the row comes back into view, since the test above ends the
  // method; the member has to be selected again.
  if (!panelMemberList->IsInClip(selectMember->object->Position())) Show(goBtnPanel, false);
}

void GuildInfoPanel::OnClickBtnCheck() {
  // selectMember needs no test, as the button is offered with the actions of a selected member.
  GameUIRoots::Get<GuildScreen>()->ShowProfile(selectMember->GetMemberId());
  OnClickBtnCancelSelect();
}
void GuildInfoPanel::OnClickBtnDismiss() {
  // This only asks the server. The row goes when Guild_Member_Reduce arrives.
  CClientSendMessage::SendGuildMemberDismissReq(selectMember->GetMemberId());
  OnClickBtnCancelSelect();
}
void GuildInfoPanel::OnClickBtnCancelSelect() {
  Click();
  Show(goBtnPanel, false);
}

// ---- Notice and conditions of joining

// The player writes in the place where the notice stands.
void GuildInfoPanel::ShowNotice(const std::string& notice) {
  // The notice becomes the default text and not the value. The value thus stays empty until the
  // player writes something, and OnClickBtnNoticeEdit can tell from it that there is nothing to
  // send.
  inputGuildNotice->defaultText = NoticeOf(notice);
  lbGuildNotice->SetText(inputGuildNotice->defaultText);
  inputGuildNotice->UpdateLabel();
}
void GuildInfoPanel::HandleNoticeChange() {
  // What he typed must go, or it would cover the new notice, which is only the default text.
  inputGuildNotice->SetValue("");
  ShowNotice(Own()->guildNotice);
}

void GuildInfoPanel::OnClickBtnNoticeEdit() {
  if (!Own()->IsPresident()) return Refuse("PushTipLeaderModifyNotice");
  const std::string notice = inputGuildNotice->Value();
  if (notice.empty()) return Refuse("PushTipNoticeCannotEmpty");
  Click();
  // The yes answer carries a copy of the text, so what stood there at the click is sent. No
  // empties the field, which brings the standing notice back; after yes, HandleNoticeChange does
  // that.
  GameUIRoots::ShowDialogExImpl(
      GetUIText("UIPopTips_UpdateGuildDescTitle"), GetUIText("UIPopTips_SureUpdateGuildDesc"), PopDlgStyle::PS_YESNO,
      [notice] { CClientSendMessage::SendGuildNoticeChangeReq(notice); },
      Action<>(this, [this] { inputGuildNotice->SetValue(""); }));
}

void GuildInfoPanel::HandleApplyOption() {
  // The conditions as the server has them, against which CommitJoinOption compares. They are
  // renewed here and not when a change is sent, so a change counts as made only once the store has
  // it.
  originalApplyLevel = Own()->joinLevel;
  originalApplyType = Own()->operationType;
  ShowConditions(*Own());
}

void GuildInfoPanel::ShowJoinOption(const GuildData& guild) {
  const bool wasShown = goApplyOption->ActiveSelf();
  Show(goApplyOption, guild.IsPresident());
  if (wasShown) return;  // what the president has changed stays
  joinLevel_->Show(guild.joinLevel);
  // A type other than these two leaves both toggles as they are.
  if (guild.operationType != 0 && guild.operationType != 1) return;
  tgAutoAgree->SetValue(guild.operationType == 1);
  tgCheckApply->SetValue(guild.operationType == 0);
}

// Called after a pause in typing, by the toggle and on closing, so it decides for itself whether
// there is anything to send. An unfilled page or a field without a level gives nullopt and ends
// it.
void GuildInfoPanel::CommitJoinOption() {
  auto guild = Own();
  const auto level = isFilled_ ? joinLevel_->Shown() : std::nullopt;
  if (!level || !guild->BeInGuild() || !guild->IsPresident()) return;
  const int32 type = tgCheckApply->Value() ? 0 : 1;
  // With level 10 and type 1 on the server, a field at 20 is sent, while one set to 20 and back to
  // 10 before the commit sends nothing.
  if (type != originalApplyType || *level != originalApplyLevel)
    CClientSendMessage::SendGuildApplyOptionChangeReq(guild->guildId, *level, type);
}

void GuildInfoPanel::OnClickBtnGuildCancel() {
  Click();
  // If the last member leaves, the guild ends with him, so he is asked a different question.
  const char* question = Own()->GuildMemberInfoList.size() == 1 ? "UIPopTips_SureEndGuild" : "UIPopTips_SureLeaveGuild";
  // The ids are read when he says yes, not when the dialog opens.
  GameUIRoots::ShowDialogExImpl(GetUIText("UIPopTips_LeaveGuildTitle"), GetUIText(question), PopDlgStyle::PS_YESNO,
                                [] { CClientSendMessage::SendGuildExitReq(Store()->roleId, Own()->guildId); });
}

void GuildInfoPanel::OnClickBtnHall() {
  TittleBar::InvokebtnClose();
  // The door needs no test: Init shows the button only where the scene has one.
  SceneEventTrigger::DoorOfHall()->GoToHall();
}

// ---- Applicants and news

void GuildInfoPanel::InitGuildApplyList(const std::vector<Shared<NewGuildMemberInfo>>& applicants) {
  // Init hid the grid; from now on an empty one really means that nobody has applied.
  Show(gridApplyList, true);
  applyItemList = CommonUtil::InitGridList(
      applicants, gridApplyList, templateApply,
      [](const Shared<NewGuildMemberInfo>& applicant, Handle<PlayerInfoItem> row) {
        row->InitGuildApplyInfo(applicant);
      },
      true);
  MarkApplicants();
}
// Marks new applicants for the president, who alone can answer them.
void GuildInfoPanel::MarkApplicants() { Show(applyDot, !applyItemList.empty() && Own()->IsPresident()); }
void GuildInfoPanel::HandleApplyAdd(Msg message) {
  applyItemList.push_back(AddChild(gridApplyList->object, templateApply));
  // Unlike the message for a new member, this one carries the whole record, so the store isn't
  // asked.
  applyItemList.back()->InitGuildApplyInfo(*message.data.As<Shared<NewGuildMemberInfo>>());
  gridApplyList->Reposition();
  MarkApplicants();
}
void GuildInfoPanel::HandleApplyReduce(Msg message) {
  // An id without a row is passed over, and the grid is laid out once after all of them.
  for (uint64 role : *message.data.As<std::vector<uint64>>()) Take(applyItemList, &PlayerInfoItem::GetApplyId, role);
  gridApplyList->Reposition();
  MarkApplicants();
}

// Rows are kept and used again. With five rows and three pieces of news, the first three are
// filled and the other two hidden; eight pieces would add three rows.
void GuildInfoPanel::InitGuildDynamicList(const std::vector<Shared<NewGuildDynamicInfo>>& news) {
  while (dynamicItemList.size() < news.size())
    dynamicItemList.push_back(AddChild(tableDynamic->object, templateDynamic));
  for (size_t i = 0; i < dynamicItemList.size(); i++) {
    Show(dynamicItemList[i], i < news.size());
    if (i < news.size()) dynamicItemList[i]->Init(news[i]);
  }
  tableDynamic->Reposition();
}
