/*
 * Shows the profile window for the player himself and for a second player, Falk, who acts through
 * a client of his own on the same server. Open asks for a role and keeps the window in the
 * fixture, where the tests find its pages and buttons by name. Most of the checks are about which
 * buttons a relation offers, and which of them is the main one, while friendship or blocking
 * changes under the open window. Others cover layers: what Escape closes, and what an invitation
 * may lie over.
 */
#include "com/com_role.pb.h"
#include "cs/cs_chat.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_friend.pb.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/forge/RoleInfoScreenControl.h"
#include "features/friends/FriendNetInfo.h"
#include "features/friends/NoticeMessageScreen.h"
#include "features/quests/QuestNetInfo.h"
#include "net/NetDataMgr.h"
#include "net/records/Friends.h"
#include "net/send/Social.h"
#include "tests/features/Growth.h"
#include "tests/localserver/Client.h"
#include "ui/widgets/MainButton.h"

using namespace Proto::CS;

namespace {

class RoleInfoTest : public Growth {
 protected:
  void Open(uint64 role) {
    RoleInfoScreen::ShowOtherRoleInfo(role, nullptr, nullptr, false);
    // The assignment inside the condition is intended: the wait both polls for the window and
    // stores it for the test.
    ASSERT_TRUE(Play([&] { return static_cast<bool>(screen = GameUIRoots::Get<RoleInfoScreen>()); }));
  }
  Handle<RoleInfoScreen> screen;
};

TEST_F(RoleInfoTest, ShowsThePlayerPageByPage) {
  Open(Store()->roleId);
  auto& control = *screen->control;
  auto isOpen = [](auto page) { return page->object->ActiveInHierarchy(); };
  EXPECT_TRUE(isOpen(control.roleInfoPanel));
  // The player looks at himself here.
  EXPECT_FALSE(control.roleInfoPanel->object->FindBelow("btnGroupRight")->ActiveSelf());
  ASSERT_TRUE(Click(control.roleInfoPanel->object->FindBelow("btnBattleLevel")));
  auto tips = control.roleInfoPanel->object->FindBelow("battleLevelTips");
  EXPECT_TRUE(tips->ActiveSelf());
  // Escape takes away just the tips; the window stays open, as the clicks that follow need it.
  Hands::Press(Keys::Escape);
  EXPECT_FALSE(tips->ActiveSelf());
  ASSERT_TRUE(Click(control.roleInfoPanel->object->FindBelow("btnEquip")));
  EXPECT_TRUE(isOpen(control.roleEquipPanel));
  EXPECT_FALSE(isOpen(control.roleInfoPanel));
  // The same button goes back one page while equipment or skills are shown, and closes the window
  // from the first page. Hence the two clicks in a row at the end.
  ASSERT_TRUE(Click(control.btnClose));
  ASSERT_TRUE(Click(control.roleInfoPanel->object->FindBelow("btnSkill")));
  EXPECT_TRUE(isOpen(control.roleSkillPanel));
  ASSERT_TRUE(Click(control.btnClose));
  ASSERT_TRUE(Click(control.btnClose));
  EXPECT_FALSE(GameUIRoots::Get<RoleInfoScreen>());
}

TEST_F(RoleInfoTest, AnInvitationLiesOverTheProfile) {
  auto invitations = GameUIRoots::Open<NoticeMessageScreen>();  // stays open after the first one
  // The panel's root is searched for a button below, so it has to exist first.
  ASSERT_TRUE(Play([&] { return static_cast<bool>(invitations->mPanelRoot); }));
  Open(Store()->roleId);
  GameUIRoots::ShowResponsePopupTips("Falk invites you", nullptr, nullptr, nullptr, 30, {});
  // Obstacle judges what is on the screen at that moment, so the popup gets a second to come up.
  World::AdvanceFor(1);
  EXPECT_EQ(Hands::Obstacle(invitations->mPanelRoot->FindBelow("btnAccept")), "");
}

TEST_F(RoleInfoTest, PeopleAreMetForTheFirstTimeOnce) {
  // A constexpr, so the lambda below can use it without a capture.
  constexpr int32 kSmith = 105;
  Store()->MeetNPC(kSmith);
  OwnedAfterLogin();
  EXPECT_TRUE(Play([] { return Store()->AlreadyKnownNPC(kSmith); }));  // who he is comes behind what he owns
}

TEST_F(RoleInfoTest, AStrangerCanBeBlocked) {
  Player falk(server, "ben", "Falk");
  ASSERT_TRUE(Play([] { return Store()->QuestInfo()->isInit; }));  // after them a login asks who is blocked
  falk.client.Send(CT_Chat, CC_ChatWorldMsgSendReq, R"({"Content":"rude words"})");
  // The message has to be there first, or its disappearance at the end would prove nothing.
  ASSERT_TRUE(Play([] { return Store()->worldMessageList.size() == 1; }));
  Open(falk.Id());
  auto page = screen->control->roleInfoPanel->object;
  auto find = [&](const char* name) { return page->FindBelow(name); };
  EXPECT_EQ(find("lbRoleName")->Get<Label>()->Text(), "Falk");
  EXPECT_TRUE(find("btnApply")->ActiveInHierarchy());
  EXPECT_FALSE(find("btnDelete")->ActiveInHierarchy());
  ASSERT_TRUE(Click(find("btnBlock")));
  auto friends = Store()->FriendInfo();
  friends->HandleFriendBlackListGetRes(MakeShared<ResFriendBlackList>());  // that answer comes late
  // The block is in the store right after the click, and an empty list that arrives now must not
  // wipe it out. ASSERT, because the first element is read next.
  ASSERT_EQ(friends->FriendBlackList.size(), 1u);
  EXPECT_EQ(friends->FriendBlackList[0]->name, "Falk");
  // Blocking swaps the two buttons in the window that is already open.
  EXPECT_TRUE(Play([&] { return find("btnReback")->ActiveInHierarchy(); }));
  EXPECT_FALSE(find("btnBlock")->ActiveInHierarchy());
  EXPECT_TRUE(IsMain(*find("btnReback")));  // he can't be asked before that
  EXPECT_TRUE(Play([] { return Store()->worldMessageList.empty(); })) << "his words go, too";
  EXPECT_FALSE(IsMain(*find("btnApply")));
}

TEST_F(RoleInfoTest, WhatAnotherWearsIsNoneOfOnesOwn) {
  Player falk(server, "ben", "Falk");
  Open(falk.Id());
  auto& control = *screen->control;
  ASSERT_TRUE(Click(control.roleInfoPanel->object->FindBelow("btnEquip")));
  ASSERT_TRUE(Click(control.roleEquipPanel->object->FindBelow("btnSelect")));
  // The mark checked next would mean nothing on a hidden panel, so this has to hold first.
  ASSERT_TRUE(control.equipDetailControl->object->ActiveInHierarchy());
  EXPECT_FALSE(control.equipDetailControl->spIsEquip->ActiveSelf());  // though both have the same number
}

TEST_F(RoleInfoTest, WhoeverEndsAFriendshipCanBeAskedAgain) {
  Player falk(server, "ben", "Falk");
  // Friendship takes two steps: Falk applies, then the player agrees. The application is awaited
  // in the store before it is answered, and the friendship before the profile is opened.
  falk.client.Send(CT_Friend, CC_FriendApplyAllReq, ToJson(ReqFriendIds{std::to_string(Store()->roleId)}));
  ASSERT_TRUE(Play([] { return !Store()->FriendInfo()->FriendApplyList.empty(); }));
  CClientSendMessage::SendFriendAgreeAllReq({falk.Id()});
  ASSERT_TRUE(Play([&] { return Store()->FriendInfo()->IsInFriendDic(falk.Id()); }));
  Open(falk.Id());
  auto page = screen->control->roleInfoPanel->object;
  ASSERT_TRUE(page->FindBelow("btnDelete")->ActiveInHierarchy());
  EXPECT_TRUE(IsMain(*page->FindBelow("btnSend")));
  // Falk ends it from his side. The profile stays open throughout and has to follow the news by
  // itself.
  falk.client.Send(CT_Friend, CC_FriendDeleteReq, ToJson(ReqFriendDelete{Store()->roleId}));
  EXPECT_TRUE(Play([&] { return page->FindBelow("btnApply")->ActiveInHierarchy(); }));
  EXPECT_FALSE(page->FindBelow("btnDelete")->ActiveInHierarchy());
  // The main button moves along with the relation: it was the chat while they were friends, and is
  // the application now.
  EXPECT_TRUE(IsMain(*page->FindBelow("btnApply")));  // Enter asks him
  EXPECT_FALSE(IsMain(*page->FindBelow("btnSend")));
}

}  // namespace
