/*
 * Runs a screen of four tabs over player lists held in the network store, with two more panels for
 * finding new friends. Loading binds the fixed buttons, then Update shows the chosen tab and calls
 * the four list methods, of which only the open tab's does any work. Each list is thrown away and
 * built again from the store, and its rows carry clicks that send requests. The four static flags
 * outlive the screen and feed both its red points and the Friend_Redpoint message.
 */
#include "features/friends/FriendScreen.h"

#include "com/com_social.pb.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "engine/scene/Time.h"
#include "features/friends/FriendScreenControl.h"
#include "features/guild/chat/ChatManager.h"
#include "features/guild/chat/ChatScreen.h"
#include "net/NetDataMgr.h"
#include "net/send/OldFriends.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using namespace CClientSendMessage;
using enum FriendScreenTag;
using Info = Shared<Proto::Com::FriendInfo>;
using Infos = std::vector<Info>;
using Clicked = Action<Handle<SceneObject>>;

static constexpr size_t kMostFriends = 50;
static constexpr int32 kMostGifts = 10;  // a day

// ---- What is new

void FriendScreen::SetNew(bool& flag, bool isNew) {
  // Stored before the message goes out, so that a listener who asks HasNew finds the new state.
  // While the screen is open nothing is sent from here; ShowRedPoints sends the message whenever
  // the open list is rebuilt.
  flag = isNew;
  if (!GameUIRoots::Get<FriendScreen>()) MessageDispatcher<UIMsg>::SendMessage(UIMsg::Friend_Redpoint, 0);
}
bool FriendScreen::HasNew() {
  return S_BFirendListHaveNew || S_BFirendPowerHaveNew || S_BFirendApplyHaveNew || S_BFirendBlackHaveNew;
}
void FriendScreen::ForgetNew() {
  // Clears the flags silently: unlike SetNew, it sends no Friend_Redpoint.
  S_BFirendListHaveNew = S_BFirendPowerHaveNew = S_BFirendApplyHaveNew = S_BFirendBlackHaveNew = false;
}
void FriendScreen::ShowRedPoints() {
  // The order has to match redPoints, FriendScreenTag and the flags in ChooseTab. The loop runs to
  // the size of redPoints, so that must not exceed these four entries.
  const bool isNew[] = {S_BFirendListHaveNew, S_BFirendPowerHaveNew, S_BFirendApplyHaveNew, S_BFirendBlackHaveNew};
  for (size_t i = 0; i < control->redPoints.size(); i++) Show(control->redPoints[i], isNew[i]);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Friend_Redpoint, 0);  // for the city's button
}

// ---- Lists

static Infos Friends(bool isBlocked) {
  // Friends and blocked players share one list in the store, and is_black tells them apart. The
  // result keeps the store's order and shares its records.
  Infos found;
  for (auto& info : Store()->mFriendInfoList)
    if (info->is_black() == isBlocked) found.push_back(info);
  return found;
}
static std::vector<uint64> IdsOf(const Infos& infos) {
  std::vector<uint64> ids;
  for (auto& info : infos) ids.push_back(info->role_id());
  return ids;
}
// Share(12, 50) gives "12/50".
static std::string Share(size_t count, size_t most) { return std::to_string(count) + "/" + std::to_string(most); }

// The callback binds and shows what only this list's rows have.
template <class List, class Fill>
static void ShowRows(List& list, const Infos& infos, Fill fill) {
  // The old rows go first, or each update would add the same players again behind them.
  TransformExtension::DestroyAllChild(list.grid->object);
  for (auto& info : infos) {
    auto row = AddChild(list.grid->object, list.itemTemplate);
    row->lbName->SetText(CommonUtil::Typed(info->role_name()));
    row->lbLevel->SetText(std::to_string(info->level()));
    row->lbFightForce->SetText(std::to_string(info->fighting_force()));
    row->lbGuildName->SetText(CommonUtil::Typed(info->guild_name()));
    // Called while infos is still being walked, but the clicks it binds run much later. They must
    // therefore capture the id or the shared record by value, not the loop's reference.
    fill(*row, info);
  }
  list.grid->Reposition();
}
static void OnClick(Handle<SceneObject> button, std::function<void()> act) {
  BindClick(button, Clicked([act](auto) { act(); }));
}

void FriendScreen::UpdateFriendInfoList() {
  // Update calls all four list methods, and this test lets only the open tab's go on. It also
  // keeps Update to one Friend_Redpoint message instead of four.
  if (mCurrentTag != FriendList) return;
  const Infos friends = Friends(false);
  const bool isInGuild = Store()->RoleSocialInfo->guild_id() != 0;
  ShowRows(*control->friendList, friends, [&](auto& row, const Info& info) {
    const uint64 id = info->role_id();
    // Both guild buttons go through this check: an offline friend brings a tip instead of a
    // request. The record is shared and the flag is read at the click, so a later change to the
    // same record counts.
    auto ofGuild = [info, id](void (*send)(uint64)) { info->offline_flag() ? Tip("UIFriendIsOffLine") : send(id); };
    Show(row.spOffline, info->offline_flag());
    Show(row.btnInviteGuild, isInGuild);
    Show(row.btnApplyGuild, !isInGuild);
    // The request waits in the dialog's callback, so the click alone deletes nobody.
    OnClick(row.btnDelete, [id] {
      GameUIRoots::ShowDialogEx(GetUIText("UIPopDialogTitleTips"), GetUIText("UIFriendYouWillDeleteThisFriend"),
                                PopDlgStyle::PS_YESNO, [id] { SendFriendRemoveReq({id}); });
    });
    OnClick(row.btnInviteGuild, [=] { ofGuild(&SendFriendInviteToGuildReq); });
    OnClick(row.btnApplyGuild, [=] { ofGuild(&SendFriendApplyToGuildReq); });
    OnClick(row.btnChat, [info] { ChatManager::OpenPrivateChat(info->role_name()); });
    OnClick(row.btnBlack, [id] { SendFriendAddToBlackReq({id}); });
  });
  control->friendList->lbFriendCount->SetText(Share(friends.size(), kMostFriends));
  Show(control->friendList->lbEmpty, friends.empty());
  ShowRedPoints();
}

static void ThankFor(size_t gifts) {
  // One gift is worth the global value: if that is 2, three gifts show 6. Callers show the tip
  // right after sending, without waiting for an answer.
  const int32 power = Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType{5}, ""));
  Tip("PushTipReceivePower", {std::to_string(power * static_cast<int32>(gifts))});
}
void FriendScreen::UpdateFriendPowerList() {
  if (mCurrentTag != Power) return;
  Infos friends = Friends(false);
  // Smaller keys come first: 0 for nothing to take and none sent, 1 for a gift to take, 2 for
  // nothing to take and one already sent. A waiting gift gives 1 whatever send_flag says, and the
  // stable sort keeps the store's order within each group.
  std::ranges::stable_sort(friends, {}, [](const Info& info) {
    return info->receive_flag() == 1 ? 1 : info->send_flag() ? 2 : 0;  // to whom none was sent, then who has sent some
  });
  ShowRows(*control->friendPower, friends, [](auto& row, const Info& info) {
    const uint64 id = info->role_id();
    const bool canGet = info->receive_flag() == 1;
    // Just one of the three is visible. A waiting gift hides the send button too, so a gift in
    // return is offered only once receive_flag is no longer 1.
    Show(row.btnGet, canGet);
    Show(row.btnSend, !canGet && !info->send_flag());
    Show(row.lbSent, !canGet && info->send_flag());
    OnClick(row.btnSend, [id] { SendFriendSendPowerReq({id}); });
    OnClick(row.btnGet, [id] {
      SendFriendReceivePowerReq({id});
      ThankFor(1);
    });
  });
  auto& view = *control->friendPower;
  // Shown as soon as there is one friend, even if nothing can be sent or taken; the handlers in
  // BindLists check for an empty list themselves.
  for (auto& button : {view.btnSendAll, view.btnGetAll}) Show(button, !friends.empty());
  Show(view.lbEmpty, friends.empty());
  view.lbReceived->SetText(Share(static_cast<size_t>(Store()->FriendPowerReciveTime), kMostGifts));
  ShowRedPoints();
}

void FriendScreen::UpdateFriendApplyList() {
  if (mCurrentTag != Apply) return;
  const Infos& applicants = Store()->FriendApplyInfoList;
  ShowRows(*control->friendApply, applicants, [](auto& row, const Info& info) {
    const uint64 id = info->role_id();
    // Here 0 accepts and 1 refuses, the reverse of the answers to guild applicants in
    // GuildPlayerInfoItem.cpp.
    OnClick(row.btnAgree, [id] { SendFriendReplyReq(0, {id}); });
    OnClick(row.btnRefuse, [id] { SendFriendReplyReq(1, {id}); });
  });
  auto& view = *control->friendApply;
  for (auto& button : {view.btnAgreeAll, view.btnRefuseAll}) Show(button, !applicants.empty());
  Show(view.lbEmpty, applicants.empty());
  view.lbFriendCount->SetText(Share(Friends(false).size(), kMostFriends));
  ShowRedPoints();
}

void FriendScreen::UpdateFriendBlackList() {
  if (mCurrentTag != BlackList) return;
  const Infos blocked = Friends(true);
  ShowRows(*control->friendBlack, blocked, [](auto& row, const Info& info) {
    // Unblocking uses the same request as deleting a friend, but without a question first.
    OnClick(row.btnRemove, [id = info->role_id()] { SendFriendRemoveReq({id}); });
  });
  Show(control->friendBlack->btnRemoveAll, !blocked.empty());
  Show(control->friendBlack->lbEmpty, blocked.empty());
  ShowRedPoints();
}

// ---- The screen

void FriendScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  OnClick(control->btnClose, [this] { OnClose(); });
  OnClick(control->btnChat, [this] {
    OnClose();
    GameUIRoots::Open<ChatScreen>();
  });
  // The index becomes the tag, so btnTabs must stand in the order of FriendScreenTag.
  for (size_t i = 0; i < control->btnTabs.size(); i++)
    OnClick(control->btnTabs[i], [this, i] { ChooseTab(static_cast<FriendScreenTag>(i)); });
  BindLists();
  BindPanels();
  // The first tab opens without ChooseTab, so its mark is cleared here, before Update draws the
  // red points.
  S_BFirendListHaveNew = false;
  Update();
}

void FriendScreen::BindLists() {
  auto& c = *control;
  // Only sends the request; the panel is opened by ShowFriendRecommendList.
  OnClick(c.friendList->btnRecommend, [] { SendFriendGetRecommendListReq(); });
  OnClick(c.friendList->btnAdd, [this] { Show(control->friendAdd, true); });
  OnClick(c.friendPower->btnSendAll, [] {
    if (auto ids = Store()->OnClickFriendOneKeySend(); !ids.empty()) SendFriendSendPowerReq(ids);
  });
  OnClick(c.friendPower->btnGetAll, [] {
    auto ids = Store()->OnClickFriendOneKeyGet();
    if (ids.empty()) return;
    SendFriendReceivePowerReq(ids);
    ThankFor(ids.size());
  });
  // The ids are read from the store at the click, so the answer goes to those who are applicants
  // then, even if the rows are older.
  auto reply = [](int32 flag) {
    auto ids = IdsOf(Store()->FriendApplyInfoList);
    if (!ids.empty()) SendFriendReplyReq(flag, ids);
  };
  OnClick(c.friendApply->btnAgreeAll, [=] { reply(0); });
  OnClick(c.friendApply->btnRefuseAll, [=] { reply(1); });
  OnClick(c.friendBlack->btnRemoveAll, [] {
    if (auto ids = IdsOf(Friends(true)); !ids.empty()) SendFriendRemoveReq(ids);
  });
}

void FriendScreen::ChooseTab(FriendScreenTag tag) {
  // Indexed by tag. The statement below also switches mCurrentTag, and both must happen before
  // Update, which picks the list and draws the red points from them.
  bool* const flags[] = {&S_BFirendListHaveNew, &S_BFirendPowerHaveNew, &S_BFirendApplyHaveNew, &S_BFirendBlackHaveNew};
  *flags[static_cast<size_t>(mCurrentTag = tag)] = false;
  Update();
}
void FriendScreen::Update() {
  Show(control->friendList, mCurrentTag == FriendList);
  Show(control->friendPower, mCurrentTag == Power);
  Show(control->friendApply, mCurrentTag == Apply);
  Show(control->friendBlack, mCurrentTag == BlackList);
  UpdateFriendInfoList();
  UpdateFriendPowerList();
  UpdateFriendApplyList();
  UpdateFriendBlackList();
}

// ---- Players to ask

void FriendScreen::BindPanels() {
  auto& recommend = *control->friendRecommend;
  auto& add = *control->friendAdd;
  for (auto* panel : {recommend.object.Get(), add.object.Get()}) panel->SetActive(false);
  OnClick(recommend.btnFresh, [] { SendFriendGetRecommendListReq(); });
  OnClick(recommend.goMask, [this] { HideRecommendations(); });
  OnClick(recommend.btnAddAll, [this] {
    std::vector<std::string> names;
    for (auto& info : Store()->FriendRecommendList) names.push_back(info->role_name());
    SendFriendAddReq(names);
    HideRecommendations();
  });
  OnClick(add.btnAdd, [this] { AddByName(); });
  OnClick(add.btnCancel, [this] {
    control->friendAdd->inputName->SetValue("");
    Show(control->friendAdd, false);
  });
}

void FriendScreen::ShowFriendRecommendList() {
  Show(control->friendRecommend, true);
  ShowRows(*control->friendRecommend, Store()->FriendRecommendList, [](auto& row, const Info& info) {
    // The click holds the shared record, so name and id stay readable even when the store drops
    // its own reference. The request goes by name, the removal by id.
    OnClick(row.btnAdd, [info] {
      SendFriendAddReq({info->role_name()});
      Store()->DeleteFriendFromRecommendList(info->role_id());
    });
  });
  // Without this a second call would leave two countdowns writing to the same label.
  control->StopRoutine(countDown_);
  countDown_ = StartRoutine(CountDown());
}
void FriendScreen::HideRecommendations() {
  control->StopRoutine(countDown_);
  Show(control->friendRecommend, false);
}
Routine FriendScreen::CountDown() {
  for (;;) {
    // The time left is asked for anew at each step, not counted down, so late wake-ups don't add
    // up. The cast cuts fractions: 1.6 shows "1s", 0.6 shows "0s", and the next step, at about
    // -0.4, writes "0s" again and ends.
    const double left = SecondsToNextRecommendation();
    control->friendRecommend->lbFreshTime->SetText(std::to_string(static_cast<int32>(left)) + "s");
    if (left <= 0) break;
    AWAIT(Seconds(1));
  }
}

void FriendScreen::AddByName() {
  const std::string name = control->friendAdd->inputName->Value();
  // After either refusal the panel stays open with the text in place, so that the player can
  // correct it. Only a name that was sent clears the field and closes the panel.
  if (name.empty()) return GameUIRoots::ShowDefDialog(GetUIText("UIInputIsEmpty"));
  if (DataManager::IsSensitiveWord(name, false))
    return GameUIRoots::ShowDefDialog(GetUIText("UIInputTextHaveSensitive"));
  SendFriendAddReq({name});
  control->friendAdd->inputName->SetValue("");
  Show(control->friendAdd, false);
}

SCREEN(FriendScreen);
