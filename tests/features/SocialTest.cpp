/*
 * Plays friends, chat and head icons from the client's side, while a second client on the same
 * test server acts as the other player. What that player does reaches the role as messages, and
 * the tests play frames until the store or the open page shows it. Lost answers and repeated
 * logins check that the page catches up and keeps nobody waiting. The tests under Rules skip the
 * pages for the most part: they hand made-up data to the records and helpers and check order,
 * limits and wording.
 */
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/QevPlayerPrefs.h"
#include "core/UIMsg.h"
#include "cs/cs_chat.pb.h"
#include "cs/cs_friend.pb.h"
#include "cs/cs_head_icon.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Widgets.h"
#include "features/friends/FriendNetInfo.h"
#include "features/friends/FriendScreen.h"
#include "features/friends/FriendScreenControl.h"
#include "features/friends/HeadIconInfo.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/friends/SocialScreen.h"
#include "features/friends/SocialScreenControl.h"
#include "features/friends/chat/ConverseItem.h"
#include "features/guild/chat/ChatManager.h"
#include "features/guild/chat/ChatScreen.h"
#include "features/guild/chat/ChatScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/records/Chat.h"
#include "net/records/Friends.h"
#include "net/send/Roles.h"
#include "net/send/Social.h"
#include "tests/features/Growth.h"
#include "tests/localserver/Client.h"
#include "ui/UINetWaitting.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"

using namespace Proto::CS;

namespace {

// Open has to come before Find, because Find starts at the root panel of the screen that Open has
// stored.
class SocialTest : public Growth {
 protected:
  static Shared<FriendNetInfo> Friends() { return Store()->FriendInfo(); }
  void Open(int32 page) {
    SocialScreen::OpenSocialScreenByType(page);
    // The page isn't there as soon as it is asked for. The assignment inside the condition keeps
    // the handle once it appears, and the cast turns it into the yes or no that Play waits for.
    ASSERT_TRUE(Play([&] { return static_cast<bool>(screen = GameUIRoots::Get<SocialScreen>()); }));
    World::Advance(0.02f);
  }
  Handle<SceneObject> Find(const char* path) const {
    // Goes down one name at a time, each sought below the object found before. So world/btnSend
    // and camp/btnSend are told apart although the last name is the same. Each name but the last
    // must exist, since the next search starts from it.
    Handle<SceneObject> found = screen->mPanelRoot;
    for (auto& name : Split(path, '/')) found = found->FindBelow(name);
    return found;
  }
  static std::vector<Handle<PlayerInfoItem>> RowsOf(Handle<SceneObject> grid) {
    // Hidden rows are left out, so the size is the number of rows that the player sees.
    return grid->GetAllBelow<PlayerInfoItem>(false);
  }
  Handle<SocialScreen> screen;
};

TEST_F(SocialTest, FriendsAreFoundTalkedToAndBlocked) {
  // The other player. This client enters once to make a role and then again with that role's id,
  // which puts Falk into the game.
  Client falk(server.GetPorts().logic);
  Enter(server, falk, "ben");
  const std::string id = MakeRole(falk, "Falk");
  Enter(server, falk, "ben", id);

  // Who plays comes first. Robots take every friend.
  Open(1);
  ASSERT_TRUE(Click(Find("btnOpenFriendAdd")));
  auto proposed = Find("gridRecommenList");
  ASSERT_TRUE(Play([&] { return RowsOf(proposed).size() == 4; }));
  EXPECT_EQ(std::to_string(RowsOf(proposed)[0]->uid), id);
  EXPECT_EQ(EventCamera::SelectedObject(), Find("friendAddPanel/inputField"));  // he can type a name at once
  // Row 0 is Falk, who is to ask by himself further down. Row 1 is a robot and accepts, which
  // gives the first friend.
  ASSERT_TRUE(Click(RowsOf(proposed)[1]->btnAddFriend));
  ASSERT_TRUE(Play([] { return Friends()->FriendDic.size() == 1; }));
  EXPECT_TRUE(Friends()->FriendAddList.empty());

  // Where nobody is found, nobody is asked.
  ASSERT_TRUE(Click(Find("friendAddPanel/inputField")));
  Hands::Type("Nobody");
  Hands::Press(Keys::Return);  // searches, though there are golden buttons
  ASSERT_TRUE(Play([&] { return Find("goNoResultTip")->ActiveInHierarchy(); }));
  ASSERT_TRUE(Click(Find("btnApplyAll")));
  // Nothing is supposed to happen, so time has to pass before the unchanged count means anything.
  World::AdvanceFor(0.5f);
  EXPECT_EQ(Friends()->FriendDic.size(), 1u);

  // Others ask, and are greeted once they are accepted.
  falk.Send(CT_Friend, CC_FriendApplyAllReq, R"({"be_uids":"10001"})");
  ASSERT_TRUE(Click(Find("btnCloseFriendAdd")));
  // The tip names whoever is asking, so waiting for his name is also the wait for his request to
  // arrive.
  ASSERT_TRUE(Play([&] { return Find("lbNoFriendTip")->Get<Label>()->Text().find("Falk") != std::string::npos; }));
  ASSERT_TRUE(Click(Find("btnOpenFriendAdd")));  // right to whoever waits
  ASSERT_TRUE(Click(RowsOf(Find("friendApplyPanel/gridItemList"))[0]->btnAgree));
  ASSERT_TRUE(Play([] { return Friends()->FriendDic.size() == 2; }));
  // The proposals are hidden behind the requests now, so hidden rows are asked for as well. With
  // an empty list none_of would hold by itself, which is why the list is checked for rows below.
  const auto strangers = proposed->GetAllBelow<PlayerInfoItem>(true);  // he isn't proposed any more
  EXPECT_TRUE(std::ranges::none_of(strangers, [&](auto& row) { return std::to_string(row->uid) == id; }));
  EXPECT_FALSE(strangers.empty());
  EXPECT_EQ(falk.Wait(CT_Chat, CC_ChatFriendMsgTrap).GetMsgDataJson<TrapChatFriendMsg>()->Content,
            GetUIText("Friend_FirstTalk"));
  ASSERT_TRUE(Click(Find("btnCloseFriendAdd")));

  // What he types is text, whatever it looks like.
  falk.Send(CT_Chat, CC_ChatFriendMsgSendReq, R"({"Content":"[url=1_5_6][ff0000]hi[-][/url]","UserId":10001})");
  ASSERT_TRUE(Play([] { return Friends()->IfHaveUnreadMsg(); }));
  // Finds Falk by his id, as the place of a row depends on who is online and who has written. The
  // handle is empty if he isn't listed.
  auto row = [&] {
    for (auto& row : RowsOf(Find("gridFriendList")))
      if (std::to_string(row->uid) == id) return row;
    return Handle<PlayerInfoItem>();
  };
  // Each friend is chosen once before Falk, so that answers for the others are still on their way
  // when his chat opens and mustn't end up in it.
  for (auto& one : RowsOf(Find("gridFriendList"))) ASSERT_TRUE(Click(one->btnSelect));
  ASSERT_TRUE(Click(row()->btnSelect));
  auto chat = Find("friendChatPanel/gridMessageList");
  // Two lines: the greeting sent when he was accepted, and his own message.
  ASSERT_TRUE(Play([&] { return chat->ChildCount() == 2; }));
  auto& text = chat->Child(1)->Get<ConverseItem>()->ChatContext->Text();
  // Stripping the markup must change nothing, which means that no tag in his words is live. The
  // next check makes sure that the words themselves are still there.
  EXPECT_EQ(Label::StripMarkup(text), text);
  EXPECT_NE(text.find("hi"), std::string::npos);
  EXPECT_TRUE(Play([] { return !Friends()->IfHaveUnreadMsg(); }));

  Hands::Type("well met");  // at once, whomever he chose before
  ASSERT_TRUE(Click(Find("friendChatPanel/btnSend")));
  EXPECT_EQ(falk.Wait(CT_Chat, CC_ChatFriendMsgTrap).GetMsgDataJson<TrapChatFriendMsg>()->Content, "well met");
  EXPECT_TRUE(Play([&] { return chat->ChildCount() == 3; }));

  // A lost link logs the role in once more: the chat goes on, with what has been said meanwhile.
  CClientSendMessage::SendRoleLoginReq("10001");
  falk.Send(CT_Chat, CC_ChatFriendMsgSendReq, R"({"Content":"still there?","UserId":10001})");
  // Three lines before and one sent around the login. It may arrive by itself or with the list
  // that is fetched again, but it has to be there.
  EXPECT_TRUE(Play([&] { return chat->ChildCount() == 4; }));
  World::AdvanceFor(1);
  falk.Send(CT_Chat, CC_ChatFriendMsgSendReq, R"({"Content":"ah","UserId":10001})");
  EXPECT_TRUE(Play([&] { return chat->ChildCount() == 5; })) << chat->ChildCount();
  auto view = chat->GetAbove<ScrollView>();  // whoever reads older lines isn't torn away
  view->Scroll(1);
  // The position after scrolling away from the newest lines. One more line may shift it by no more
  // than 1.
  const float place = view->object->localPosition.y;
  falk.Send(CT_Chat, CC_ChatFriendMsgSendReq, R"({"Content":"oh","UserId":10001})");
  EXPECT_TRUE(Play([&] { return chat->ChildCount() == 6; }));
  EXPECT_NEAR(view->object->localPosition.y, place, 1);

  ASSERT_TRUE(Click(Find("friendChatPanel/btnBlackList")));
  ASSERT_TRUE(Click(GameUIRoots::Get<PopDialogScreen>()->control->btnYes));
  ASSERT_TRUE(Play([] { return Friends()->FriendBlackList.size() == 1; }));
  EXPECT_EQ(Friends()->FriendDic.size(), 1u);
  EXPECT_EQ(chat->GetAllBelow<ConverseItem>().size(), 0u);  // the chat is over
  EXPECT_FALSE(Find("friendChatPanel/btnSend")->ActiveSelf());
  falk.Send(CT_Chat, CC_ChatWorldMsgSendReq, R"({"Content":"and now?"})");
  // Once Falk has his own line back, the server has passed it on. The half second then gives it
  // time to reach the client, which has to drop it because he is blocked.
  falk.Wait(CT_Chat, CC_ChatWorldMsgTrap);
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(Store()->worldMessageList.empty());
  ASSERT_TRUE(Click(Find("btnClose")));
  EXPECT_FALSE(GameUIRoots::Get<SocialScreen>());

  // Empties the client's data, so that the two counts below can only come from the server.
  AppGlobal::CleanData();
  CClientSendMessage::SendRoleLoginReq(ChosenRole().charid);
  EXPECT_TRUE(Play([] { return Friends()->FriendDic.size() == 1 && Friends()->FriendBlackList.size() == 1; }));

  Open(1);
  ASSERT_TRUE(Click(Find("btnBlackList")));
  ASSERT_TRUE(Click(RowsOf(Find("gridBlackList"))[0]->btnSelect));
  EXPECT_TRUE(Find("lbBlackListTip")->ActiveSelf());
  ASSERT_TRUE(Click(Find("btnReback")));
  ASSERT_TRUE(Play([] { return Friends()->FriendBlackList.empty(); }));
  EXPECT_FALSE(Find("lbBlackListTip")->ActiveSelf());

  // The id came from the server as text. ParseNumber gives an optional, and the star requires that
  // it holds a number.
  CClientSendMessage::SendFriendBlackListAddReq(*ParseNumber<uint64>(id));
  ASSERT_TRUE(Play([&] { return RowsOf(Find("gridBlackList")).size() == 1; }));
  ASSERT_TRUE(Click(RowsOf(Find("gridBlackList"))[0]->btnSelect));
  // He is taken off the list, but the answer never arrives. The tip that belongs to the chosen row
  // has to vanish with the data of the next login.
  server.Disturb(CT_Friend, CC_FriendBlackListRemoveRes, {.copies = 0});
  ASSERT_TRUE(Click(Find("btnReback")));
  CClientSendMessage::SendRoleLoginReq("10001");  // the answer was lost with its link
  EXPECT_TRUE(Play([&] { return !Find("lbBlackListTip")->ActiveSelf(); }));
}

TEST_F(SocialTest, WhoHasAskedAllSeesOthers) {
  Open(1);
  ASSERT_TRUE(Click(Find("btnOpenFriendAdd")));
  auto proposed = Find("gridRecommenList");
  // Twelve others can be asked, four at a time: the rounds begin with 0, 4 and 8 friends, and
  // after the third nobody is left to propose.
  for (size_t friends = 0; friends < 12; friends += 4) {
    // Waits for the new friends and for the next four proposals together. With the friends alone
    // the click could still meet the old rows.
    ASSERT_TRUE(Play([&] { return Friends()->FriendDic.size() == friends && RowsOf(proposed).size() == 4; }))
        << friends;
    ASSERT_TRUE(Click(Find("btnApplyAll")));
  }
  EXPECT_TRUE(Play([this] { return Find("allAsked/words")->ActiveSelf(); }));
}

TEST_F(SocialTest, ChannelsShowWhatEverybodyWrites) {
  Open(1);
  ASSERT_TRUE(Click(Find("btnChat")));
  Find("world/inputField")->Get<InputField>()->SetValue("hello");
  ASSERT_TRUE(Click(Find("world/btnSend")));
  auto lines = Find("world/gridMessageList");
  ASSERT_TRUE(Play([&] { return lines->ChildCount() == 1; }));
  Find("world/inputField")->Get<InputField>()->SetValue("again");
  ASSERT_TRUE(Click(Find("world/btnSend")));  // too soon
  // What can't be sent yet stays in the field. Had it gone out, the count of two lines further
  // down would not fit.
  EXPECT_EQ(Find("world/inputField")->Get<InputField>()->Value(), "again");

  Player falk(server, "falk", "Falk");  // who isn't heard while her line is broken
  server.Disturb(CT_Chat, CC_ChatWorldMsgTrap, {.copies = 0}, 2);
  falk.client.Send(CT_Chat, CC_ChatWorldMsgSendReq, R"({"Content":"Where is Edda?"})");
  // Her line is in the server's list once she has this answer, so the list that is fetched next is
  // sure to contain it.
  falk.client.Wait(CT_Chat, CC_ChatWorldMsgSendRes);
  CClientSendMessage::SendChatMsgListGet(1);  // as it returns
  // The fetched list holds the first line as well, which is shown already. Only the missing one
  // may be added: 1 + 1 = 2.
  EXPECT_TRUE(Play([&] { return lines->ChildCount() == 2; })) << lines->ChildCount();

  CClientSendMessage::SendRoleSwitchCampReq(1, false);
  // The camp must have arrived in the store before its channel is used.
  ASSERT_TRUE(Play([] { return Store()->MyCamp() == 1; }));
  ASSERT_TRUE(Click(Find("camp/btnChannel")));
  EXPECT_FALSE(lines->ActiveInHierarchy());
  EXPECT_FALSE(Find("world/btnChannel")->FindBelow("glow"));  // it shines on the chosen one alone
  Find("camp/inputField")->Get<InputField>()->SetValue("for the tide");
  ASSERT_TRUE(Click(Find("camp/btnSend")));
  EXPECT_TRUE(Play([&] { return Find("camp/gridMessageList")->ChildCount() == 1; }));
}

// Whatever the server says or doesn't say, the screen opens, closes and leaves nobody waiting.
TEST_F(SocialTest, TroublesLeaveNoWait) {
  const std::string refused = R"({"result":1501,"errMsg":"","attach":{}})";
  // Lost, empty and refused answers in turn. They are set up before the page opens, because
  // opening it is what asks for these lists.
  for (const Trouble& trouble : {Trouble{.copies = 0}, Trouble{.body = "{}"}, Trouble{.body = refused}}) {
    for (int32 code : {CC_FriendRecommendListGetRes, CC_FriendRecentChatListGetRes})
      server.Disturb(CT_Friend, code, trouble);
    server.Disturb(CT_Chat, CC_ChatFriendMsgListGetRes, trouble);
    Open(1);
    World::AdvanceFor(1);
    // A refused answer may have raised a dialog, which would lie over the button that is clicked
    // next.
    GameUIRoots::CloseCurrentDialog();
    ASSERT_TRUE(Click(Find("btnClose")));
    EXPECT_FALSE(GameUIRoots::Get<SocialScreen>());
    Settle();  // all other answers have come
    // The waiting widget is sought even if hidden, since it may exist without being shown. What
    // counts is that its collider, which would catch the clicks, is off.
    EXPECT_FALSE(GameUIRoots::Instance->object->GetBelow<UINetWaitting>(true)->goBoxCollider->ActiveInHierarchy());
  }
}

TEST_F(SocialTest, ATeamTalksAmongItself) {
  ASSERT_TRUE(Click(GameUI::Show<FriendScreen>()->control->btnChat));
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<ChatScreen>()); }));
  EXPECT_FALSE(GameUIRoots::Get<FriendScreen>());
  auto& chat = *GameUIRoots::Get<ChatScreen>()->control;
  // The buttons are indexed by the value of the enum, so their order has to follow ChannelType.
  ASSERT_TRUE(Click(chat.btnToggle.at(static_cast<size_t>(::ChannelType::Team))));
  auto view = chat.chatView;
  view->SendInfo->SetValue("[b]to the left");
  ASSERT_TRUE(Click(view->btnSend));
  auto lines = view->tableMsgBox->object->GetAllBelow<ChatTemplateControl>();
  ASSERT_EQ(lines.size(), 1u);
  // A live tag would be gone after stripping. That the letters of the typed one are still found
  // shows that it was made plain text. Its opening bracket is left out of the search, as it may be
  // written differently.
  EXPECT_NE(Label::StripMarkup(lines[0]->lbContent->Text()).find("b]to the left"), std::string::npos);
  ASSERT_TRUE(Click(chat.btnClose));
  EXPECT_TRUE(Play([] { return !GameUIRoots::Get<ChatScreen>(); }));
}

TEST_F(SocialTest, TestersTypeCommands) {
  const int64 gold = Count(1001), iron = Count(2001);
  // The last two count: one gives five of 1001, the other names no number and gives one of 2001. A
  // number in letters or a command without any goods must add nothing, or the sums below would not
  // fit.
  for (const char* command : {"#2 1001 five", "#2", "#4 all", "#2 1001 5", "#2 2001"})
    EXPECT_EQ(ChatManager::Instance()->SendChatMessage({::ChannelType::World, command, "", 0, "", 0, {}}), "");
  EXPECT_TRUE(Play([&] { return Count(1001) == gold + 5 && Count(2001) == iron + 1; }));
  // Commands are no talk, so none of them may appear among the lines of the channel.
  EXPECT_TRUE(ChatManager::Instance()->GetMessageList(::ChannelType::World).empty());
}

// ---- Rules

FriendInfoTemp Player(uint64 id, bool isOnline) {
  FriendInfoTemp info;
  info.UserId = id;
  info.IsOnLine = isOnline;
  return info;
}

TEST_F(SocialTest, WhoHasWrittenComesFirst) {
  auto reply = MakeShared<ResFriendList>();
  reply->FriendList = {
      {Player(9, false), 0, 2}, {Player(5, true), 0, 0}, {Player(3, false), 0, 0}, {Player(12, true), 0, 1}};
  Friends()->HandleFriendListGetRes(reply);
  std::vector<uint64> order;
  for (auto& info : Friends()->GetFriendInfoList()) order.push_back(info->roleId);
  // Whoever has a last number above 0 leads, and within both halves those online come first. So
  // 12, online with 1, stands before 9, offline with 2: being online outweighs the larger number.
  EXPECT_EQ(order, (std::vector<uint64>{12, 9, 5, 3}));
}

TEST_F(SocialTest, OfflineTimesTellTheirLargestUnit) {
  // The cases sit at the borders. 3600 seconds are still 60 minutes, and only 3601 turn into an
  // hour; 86400 are still 24 hours. Days are rounded down, so 604799 give 6, and they stop at 7.
  // Anything below a minute, even a negative time, reads as 1 min.
  struct Case {
    int32 seconds;
    const char* text;
  } cases[] = {{-5, "1 min"},   {61, "1 min"},   {3600, "60 min"}, {3601, "1 h"},
               {86400, "24 h"}, {604799, "6 d"}, {604800, "7 d"},  {9999999, "7 d"}};
  // The expected texts are English. Only their beginning is compared, which leaves room for words
  // after the unit.
  AppGlobal::WordsLanguage = LanguageType::en;
  for (auto& [seconds, text] : cases)
    EXPECT_TRUE(PlayerInfoItem::GetOfflineTimeFormat(seconds).starts_with(text)) << seconds;
}

TEST_F(SocialTest, HeadsOfOthersAreAskedForOnce) {
  auto sprite = SceneObject::Create()->Add<Sprite>();
  // Counts on the server's side, by the answers it has sent, as the client's store can't tell how
  // often it has asked.
  auto asked = [&] {
    return std::ranges::count(server.Sent(), frame::CommandWord(CT_HeadIcon, CC_GetHeadIconInfoRes));
  };
  auto heads = Store()->HeadIconInfo();
  ASSERT_TRUE(Play([&] { return heads->EquipHeadshotId() > 0; }));  // with the own one all others are forgotten
  HeadIconInfo::SetNetPlayerHeadshot(9002, sprite, 1006, 0, false);
  for (int32 i = 0; i < 2; i++) HeadIconInfo::SetNetPlayerHeadshot(9002, sprite, 1006, 0, true);
  ASSERT_TRUE(Play([&] { return heads->ContainsNetPlayerInfo(9002); }));
  HeadIconInfo::SetNetPlayerHeadshot(9002, sprite, 1006, 0, true);
  EXPECT_EQ(sprite->spriteName, "Head_1006");
  // Four calls for the same player, three before the answer was known and one after it, have to
  // share a single answer.
  EXPECT_LE(asked(), 1);

  // Empty title data must still leave usable values: the head falls back to 11003 and the title to
  // 0.
  heads->SetEquipTitleInfo({}, false);
  EXPECT_TRUE(heads->IsEquipHeadshot(11003));  // of a new role
  EXPECT_EQ(heads->EquipTitleId(), 0);
}

TEST_F(SocialTest, ChannelsForgetOldLines) {
  auto store = Store();
  // Adds a line and returns whether it shows its time. The store sets that flag on the line
  // itself, which is shared, so it can be read right after the call.
  auto say = [&](int64 time, int32 channel = CT_WorldChannel) {
    auto line = MakeShared<ChatMessage>();
    line->crTime = time;
    line->msgType = channel;
    store->AddMessageToList(line);
    return line->ifShowSendTime;
  };
  store->worldMessageList.clear();
  EXPECT_TRUE(say(1000));
  // 300 after the line before is too soon to show the time again. The next line, at 1601, comes
  // 301 after this one and 601 after the last time shown.
  EXPECT_FALSE(say(1300));
  EXPECT_TRUE(say(1601));
  for (int32 i = 0; i < 60; i++) say(1601);
  // 3 + 60 = 63 lines were said, and the oldest 13 are gone.
  EXPECT_EQ(store->worldMessageList.size(), 50u);
  // This line followed another of the same time and so began without showing it. As the oldest one
  // left it has to show it now, or the list would begin without a time.
  EXPECT_TRUE(store->worldMessageList.front()->ifShowSendTime);
  say(0, CT_SystemChannel);  // nobody keeps those

  auto chat = ChatManager::Instance();
  Friends()->FriendBlackList = {FriendCacheInfo::Of(Player(7, true))};
  // The same words from a blocked role and from one that isn't: only the line of role 8 may be
  // kept.
  for (uint64 role : {7, 8}) chat->UpdateList({::ChannelType::World, "hi", "Ulf", role, "", 0, {}});
  EXPECT_EQ(chat->GetMessageList(::ChannelType::All).size(), 1u);
  chat->UpdateSysMsg({::ChannelType::TeamSys, "", "[b]Ulf", 8, "", 1, {"5", "3001"}});
  auto& link = chat->GetMessageList(::ChannelType::TeamSys).back()->msgContent;
  // The link is put together from the 1 and the values 5 and 3001. It has to stand whole at the
  // end, whatever the tag inside the name does to the text before it.
  EXPECT_TRUE(link.ends_with("[url=1_5_3001][/url]")) << link;
}

}  // namespace
