// Two whole games that look at the same things: whatever either player does, both see the same afterwards.
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "com/com_role.pb.h"
#include "core/keys/SignValueConst.h"
#include "data/Language.h"
#include "engine/input/Input.h"
#include "engine/ui/Widgets.h"
#include "features/friends/FriendNetInfo.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/friends/SocialScreen.h"
#include "features/friends/SocialScreenControl.h"
#include "features/friends/chat/ConverseItem.h"
#include "features/guild/GuildData.h"
#include "features/guild/GuildScreen.h"
#include "features/guild/GuildScreenControl.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/RoomerInfoItem.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "features/settings/GameSettingPage.h"
#include "net/NetDataMgr.h"
#include "net/relay/RelayManager.h"
#include "net/send/Guild.h"
#include "net/send/Roles.h"
#include "net/send/Social.h"
#include "tests/account/GuestGame.h"
#include "tests/features/Growth.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"

using namespace CClientSendMessage;

namespace {

// Everything here is static and answers in plain text, because the same Do runs in this game and,
// through Guest, in the other one. Two views are then equal just when their strings are.
class TwoFriends : public Growth {
 protected:
  // Roles 10001 and 10002 are each other's counterpart. Any further role, such as 10003, gets
  // 10001.
  static uint64 Other() { return Store()->roleId == 10001 ? 10002 : 10001; }
  static Handle<SocialFriendPanel> Page() { return GameUIRoots::Get<SocialScreen>()->control->friendPanel; }
  static Handle<SceneObject> Find(const char* name) { return Page()->object->FindBelow(name); }

  // Puts together what a row really draws, without colour markup, and adds the fight force from
  // the data behind it. Parts that a row lacks are left out. A row without friendInfo must have
  // guildMemberInfo, which is read unchecked.
  static std::string Row(const PlayerInfoItem& row) {
    auto text = [](Handle<Label> label) { return label ? Label::StripMarkup(label->Text()) + " " : ""; };
    auto picture = [](Handle<Sprite> sprite) { return sprite ? sprite->spriteName + " " : ""; };
    return text(row.lbName) + text(row.lbLevel) + picture(row.spHeadIcon) + picture(row.spCamp) + text(row.lbState) +
           std::to_string(row.friendInfo ? row.friendInfo->fightForce : row.guildMemberInfo->fightForce);
  }
  // A set, since the two games may list the same people in a different order. Rows that read alike
  // count once.
  static std::set<std::string> Rows(Handle<SceneObject> list) {
    std::set<std::string> rows;
    for (auto& row : list->GetAllBelow<PlayerInfoItem>()) rows.insert(Row(*row));
    return rows;
  }

  // All that must look the same to both.
  static std::string Look() {
    // The first line is only the standing between the two; the test cuts the text at the first
    // line break to compare it with the expected words.
    std::string seen = Friends()->IsInFriendDic(Other()) ? "friends" : "strangers";
    // A pending request may lie in either list, depending on who sent it. Both give the same
    // words, so that the asker and the asked look alike.
    if (!Friends()->FriendAddList.empty() || !Friends()->FriendApplyList.empty()) seen += ", one has asked";
    for (auto& line : Find("friendChatPanel")->GetAllBelow<ConverseItem>())
      seen += "\n" + line->HeadIcon->spriteName + " " + line->PlayerName->Text() + ": " + line->ChatContext->Text();
    // The guild counts only once its screen has been opened, which joining does. Member rows are
    // read even when the player is in no guild, so rows left standing on one side show up as a
    // difference.
    if (auto guild = GameUIRoots::Get<GuildScreen>(); guild && guild->control) {
      auto& page = *guild->control->guildInfoPanel;
      if (Store()->GuildNetInfo()->BeInGuild()) seen += "\nguild " + page.lbGuildFightForce->Text();
      for (auto& row : Rows(page.gridMemberList->object)) seen += "\nmember " + row;
    }
    // The closing line break ends the first line even when nothing follows, so that "strangers"
    // can be told from "strangers, one has asked".
    return seen + "\n";
  }
  // How the other stands among the friends, and how this player would.
  static std::string Friend() {
    // Takes the first row in order of text, which is enough as long as there is one friend at
    // most.
    auto rows = Rows(Find("gridFriendList"));
    return rows.empty() ? "nobody" : *rows.begin();
  }
  // Fills a friend's record from this player's own role and draws it with the template of the
  // friend list. The text thus takes the same way through InitPlayerInfo as the row the other
  // player sees, and the two can be compared letter by letter.
  static std::string Self() {
    auto& role = *Store()->RoleBaseInfo;
    auto info = MakeShared<FriendCacheInfo>();
    info->roleId = role.id();
    info->name = role.name();
    info->level = role.level();
    info->roleJob = role.role_job();
    info->camp = role.camp();
    info->fightForce = role.combat_power();
    // The other one sees this player while he is playing, so the row has to say that he is online.
    info->isOnline = true;
    auto row = AddChild(Find("gridRecentChat"), Find("friendRow")->FindBelow("itemTemplate")->Get<PlayerInfoItem>());
    row->InitPlayerInfo(info, PlayerInfoType::FriendInfo);
    const std::string seen = Row(*row);
    // The row is only there to be read, and must not stay behind among the recent chats.
    DestroyNow(row->object);
    return seen;
  }

  // Who sits in the room, as its cards say in any language.
  static std::string Cards() {
    std::string seen;
    // Cards are read in the order in which they are found, so a different order of seats counts as
    // a difference. A card without a user is an empty seat and is passed over.
    Scenes::WalkRoots([&](SceneObject& root) {
      for (auto& card : root.GetAllBelow<RoomerInfoItem>()) {
        if (!card->UserData()) continue;
        for (auto& label : {card->lbName, card->lbLv, card->lbFightForce}) seen += label->Text() + " ";
        seen += card->spHeadIcon->spriteName + (card->isReady->ActiveSelf() ? ", ready\n" : "\n");
      }
      return false;
    });
    return seen;
  }
  // The whole text of a label has to match; a label that merely contains the words doesn't count.
  static bool HasRead(const std::string& text) {
    return std::ranges::any_of(GameUIRoots::Instance->object->GetAllBelow<Label>(),
                               [&](auto& label) { return label->Text() == text; });
  }
  static std::string DoInRoom(const std::string& what) {
    if (what.starts_with("room 127")) EnterRoom(what.substr(5));
    if (what == "room, ready") GameNetPortal::Instance()->LocalUser()->IsReady.Set(true);
    if (what == "room, leave") TittleBar::InvokebtnClose();
    // Answers yes or no instead of the words themselves, because each game looks for the notice in
    // its own language.
    if (what == "room, closed") return HasRead(GetUIText("PushTipDisbandTeam")) ? "yes" : "no";
    // With the full stop the answer isn't empty even when no card is there.
    return Cards() + ".";
  }
  // The address has to be set before the transport starts. Joining happens later, in the callback
  // with the list of rooms, so the player isn't in the room yet when this returns. If no room is
  // called "Deck", nothing is joined.
  static void EnterRoom(const std::string& relay) {
    ProxyUser::Instance()->Relay.server = relay;
    GameAppStateManager::mCurrentGameAppState = GameAppState::MainCity;
    GameNetPortal::Instance()->StartLobbyRelayTransport("", [](const Map<std::string, RelayRoom>& rooms) {
      if (auto* deck = rooms.Find("Deck"))
        MultiplayManager::Instance()->StartClientConnect(CustomRoomProperty::Of(*deck), true);
    });
  }

  // Carries out one word of command and tells what is to be seen afterwards. A word that matches
  // no command, such as "look", changes nothing and just returns the view.
  static std::string Do(const std::string& what) {
    if (what.starts_with("room")) return DoInRoom(what);
    const std::vector<uint64> other = {Other()};
    if (what == "ask") SendFriendApplyAllReq(other);
    if (what == "refuse") SendFriendDisagreeReq(other);
    if (what == "agree") SendFriendAgreeAllReq(other);
    if (what == "remove") SendFriendDeleteReq(Other());
    if (what == "block") SendFriendBlackListAddReq(Other());
    if (what == "choose a camp") SendRoleSwitchCampReq(2, false);
    // Two levels are passed before the power is told, so that the number sent is the one after
    // growing.
    if (what == "grow") Pass(1011), Pass(1012), TellPower();
    if (what == "join") JoinTheRavens();
    if (what == "leave") SendGuildExitReq(Store()->roleId, Store()->GuildNetInfo()->guildId);
    if (what == "talk") Page()->SelectFriend(Other());
    // Writes as a player would, with click, keys and Return. The friend must have been selected by
    // "talk" before, or there is no conversation to write in.
    if (what == "write") {
      EXPECT_TRUE(Click(Find("friendChatPanel")->FindBelow("inputField")));
      Hands::Type("hello");
      Hands::Press(Keys::Return);
    }
    // Gives the screens a moment to take up the change before they are read.
    World::AdvanceFor(0.1f);
    return what == "self" ? Self() : what == "friend" ? Friend() : Look();
  }
  static void TellPower() { SendSyncRoleInfoReq(Store()->FightForce(), Store()->FightForce()); }  // as in the city
  // Both players ask for the guild with id 2, so they end up in the same one. The screen is opened
  // only after the server has let the player in, and from then on Look tells about the guild as
  // well.
  static void JoinTheRavens() {
    GuildSimpleInfo ravens;
    ravens.guildId = 2;
    SendGuildApplyReq({ravens}, 1);
    EXPECT_TRUE(Play([] { return Store()->GuildNetInfo()->BeInGuild(); }));
    Store()->SetSignStrValue(SignValueConst::FirstOpenGuildScreen, "true");  // no help over it
    GameUIRoots::Open<GuildScreen>();
  }
  // Has to come before any Do, since the commands and views look for their widgets on this screen.
  // The power is told at once, so that the first comparison of rows doesn't rest on an older
  // number.
  static void Open() {
    SocialScreen::OpenSocialScreenByType(1);
    ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<SocialScreen>()); }));
    TellPower();
  }

  static Shared<FriendNetInfo> Friends() { return Store()->FriendInfo(); }
};

// The first half goes through friendship, chat and guild with one guest; the second half fills a
// room that this player hosts for two guests.
TEST_F(TwoFriends, SeeTheSameAfterEachChange) {
  GuestGame falk(server, "DoesWhatHeIsTold");
  Open();
  falk.Ask("look");  // he is there
  struct Step {
    std::string who, what, becomes;
  };
  // Each step builds on the ones before, so the order matters: "talk" opens the chat for "write",
  // and "join" comes before "leave". Near the end both ask, and they become friends without
  // anybody agreeing.
  for (auto& [who, what, becomes] : std::vector<Step>{{"I", "ask", "strangers, one has asked"},
                                                      {"he", "refuse", "strangers"},
                                                      {"I", "ask", "strangers, one has asked"},
                                                      {"I", "grow", "strangers, one has asked"},
                                                      {"he", "agree", "friends"},
                                                      {"both", "talk", "friends"},
                                                      {"he", "write", "friends"},
                                                      {"I", "write", "friends"},
                                                      {"both", "choose a camp", "friends"},
                                                      {"both", "join", "friends"},
                                                      {"he", "grow", "friends"},
                                                      {"both", "leave", "friends"},
                                                      {"he", "remove", "strangers"},
                                                      {"both", "ask", "friends"},
                                                      {"I", "block", "strangers"}}) {
    SCOPED_TRACE(who + " " + what);
    // "both" passes this test and the next, so this player acts first and then Falk.
    if (who != "he") Do(what);
    if (who != "I") falk.Ask(what);
    std::string mine, his;
    // Play's result isn't used: the last two views stay in mine and his, and the checks below show
    // them if they never came to agree. The line break after becomes keeps "strangers" from
    // matching while a request is still open.
    Play([&] { return (mine = Look()) == (his = falk.Ask("look")) && mine.starts_with(becomes + "\n"); });
    EXPECT_EQ(mine, his);
    EXPECT_EQ(mine.substr(0, mine.find('\n')), becomes);
    if (what == "write") { EXPECT_FALSE(Friends()->IfHaveUnreadMsg()); }  // it stands there
    // Strangers have no row in each other's list, so there would be nothing to compare with Self.
    if (becomes != "friends") continue;
    Play([&] {
      mine = Friend() + "\n" + Self();
      his = falk.Ask("self") + "\n" + falk.Ask("friend");
      return mine == his;
    });
    EXPECT_EQ(mine, his);
  }

  const std::string relay = "127.0.0.1:" + std::to_string(server.GetPorts().relay);
  ProxyUser::Instance()->Relay.server = relay;
  // Three seats are enough for the host, Falk and Gisa. EnterRoom looks for the room by this very
  // name.
  MultiplayManager::Instance()->TeamBattleStartHostConnect({.RoomName = "Deck", .MaxRoomNum = 3});
  // The room stands once the host's own card is there; before that a guest might not find it in
  // the list.
  ASSERT_TRUE(Play([] { return Cards().find("Edda") != std::string::npos; }));
  GuestGame gisa(server, "DoesWhatHeIsTold", "gisa");
  std::string before = Do("room");
  // The last column names who sits in the room after the step and must therefore see the same
  // cards as the host. Falk drops out of it when he leaves and is back when he enters again.
  for (auto& [who, what, others] : std::vector<std::tuple<GuestGame*, std::string, std::vector<GuestGame*>>>{
           {&falk, "room " + relay, {&falk}},
           {&gisa, "room " + relay, {&falk, &gisa}},
           {&falk, "room, ready", {&falk, &gisa}},
           {&falk, "room, leave", {&gisa}},
           {&gisa, "room, ready", {&gisa}},
           {&falk, "room " + relay, {&falk, &gisa}}}) {
    who->Ask(what);
    std::string mine, theirs;
    EXPECT_TRUE(Play([&] {
      mine = Do("room");
      // Without the comparison with before, the old cards, which are still alike everywhere, would
      // pass before the change has arrived.
      return mine != before &&
             std::ranges::all_of(others, [&](auto* other) { return mine == (theirs = other->Ask("room")); });
    })) << what
        << "\n"
        << mine << "\n"
        << theirs;
    before = mine;
  }

  // Gisa has been ready since the table above; Falk has come in anew and says it again.
  falk.Ask("room, ready");
  auto canBegin = [] { return MultiplayManager::Instance()->IsAllPlayerReadly(); };
  ASSERT_TRUE(Play(canBegin));
  // The mark is set on the host's record of Falk, and no time passes before the check, so it has
  // to hold back the start at once.
  for (auto& [client, member] : GameNetPortal::Instance()->ConnectPlayerDic)
    if (member->UserName == "Falk") member->DisconnectType.Set(Leaving::SentAway);
  EXPECT_FALSE(canBegin());  // he would be taken along into the fight
  // When the host goes, the room is disbanded, and the guest who is left must be told so.
  Do("room, leave");
  EXPECT_TRUE(Play([&] { return gisa.Ask("room, closed") == "yes"; }, 10));
}

// The other side of the test. One class plays Falk or Gisa, depending on the account in the
// environment, which must be filled in before the game starts because it is read unchecked.
class Guest : public TwoFriends {
 protected:
  Guest() { Others::KeepInStep(false); }  // or hours pass for him while he waits for a word
  int32 Logic() const override { return atoi(getenv(GuestGame::kLogic)); }
  Account Who() const override { return {getenv(GuestGame::kPlayer), getenv(GuestGame::kToken)}; }
  NewRole Hero() const override { return IsFalk() ? NewRole{"Falk", 1006} : NewRole{"Gisa", 1003}; }
  // Falk has to be 10002, as Other counts on it when it looks for this player's friend.
  ChosenRole Chosen() const override { return {IsFalk() ? "10002" : "10003"}; }
  bool IsFalk() const { return Who().acc == "falk"; }
};

// GoogleTest passes over names that begin with DISABLED_, so this runs only when it is asked for,
// as GuestGame does by its name.
TEST_F(Guest, DISABLED_DoesWhatHeIsTold) {
  // Gisa plays in Chinese, so the room is also compared across two languages.
  if (!IsFalk()) SwitchWordsLanguage(LanguageType::zh_CN);
  Open();
  GuestGame::Obey(Do);
}

}  // namespace
