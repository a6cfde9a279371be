// Two whole games that look at the same things: whatever either player does, both see the same afterwards.
#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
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
#include "net/NetDataMgr.h"
#include "net/send/Guild.h"
#include "net/send/Roles.h"
#include "net/send/Social.h"
#include "tests/account/GuestGame.h"
#include "tests/features/Growth.h"
#include "ui/SmallWords.h"

using namespace CClientSendMessage;

namespace {

class TwoFriends : public Growth {
 protected:
  static uint64 Other() { return Store()->roleId == 10001 ? 10002 : 10001; }
  static Handle<SocialFriendPanel> Page() { return GameUIRoots::Get<SocialScreen>()->control->friendPanel; }
  static Handle<SceneObject> Find(const char* name) { return Page()->object->FindBelow(name); }

  static std::string Row(const PlayerInfoItem& row) {
    auto text = [](Handle<Label> label) { return label ? Label::StripMarkup(label->Text()) + " " : ""; };
    auto picture = [](Handle<Sprite> sprite) { return sprite ? sprite->spriteName + " " : ""; };
    return text(row.lbName) + text(row.lbLevel) + picture(row.spHeadIcon) + picture(row.spCamp) + text(row.lbState);
  }
  static std::set<std::string> Rows(Handle<SceneObject> list) {
    std::set<std::string> rows;
    for (auto& row : list->GetAllBelow<PlayerInfoItem>()) rows.insert(Row(*row));
    return rows;
  }

  // All that must look the same to both.
  static std::string Look() {
    std::string seen = Friends()->IsInFriendDic(Other()) ? "friends" : "strangers";
    if (!Friends()->FriendAddList.empty() || !Friends()->FriendApplyList.empty()) seen += ", one has asked";
    for (auto& line : Find("friendChatPanel")->GetAllBelow<ConverseItem>())
      seen += "\n" + line->HeadIcon->spriteName + " " + line->PlayerName->Text() + ": " + line->ChatContext->Text();
    if (auto guild = GameUIRoots::Get<GuildScreen>(); guild && guild->control)
      for (auto& row : Rows(guild->control->guildInfoPanel->gridMemberList->object)) seen += "\nmember " + row;
    return seen;
  }
  // How the other stands among the friends, and how this player would.
  static std::string Friend() {
    auto rows = Rows(Find("gridFriendList"));
    return rows.empty() ? "nobody" : *rows.begin() + Find("lbFightForce")->Get<Label>()->Text();
  }
  static std::string Self() {
    auto& role = *Store()->RoleBaseInfo;
    auto info = MakeShared<FriendCacheInfo>();
    info->roleId = role.id();
    info->name = role.name();
    info->level = role.level();
    info->roleJob = role.role_job();
    info->camp = role.camp();
    info->isOnline = true;
    auto row = AddChild(Find("gridRecentChat"), Find("itemTemplate")->Get<PlayerInfoItem>());
    row->InitPlayerInfo(info, PlayerInfoType::FriendInfo);
    const std::string seen = Row(*row);
    DestroyNow(row->object);
    return seen + "[FFEB04]" + std::to_string(role.combat_power()) + "[-]";
  }

  static std::string Do(const std::string& what) {
    const std::vector<uint64> other = {Other()};
    if (what == "ask") SendFriendApplyAllReq(other);
    if (what == "refuse") SendFriendDisagreeReq(other);
    if (what == "agree") SendFriendAgreeAllReq(other);
    if (what == "remove") SendFriendDeleteReq(Other());
    if (what == "block") SendFriendBlackListAddReq(Other());
    if (what == "unblock") SendFriendBlackListRemove(Other());
    if (what == "choose a camp") SendRoleSwitchCampReq(2, false);
    if (what == "grow") Pass(1011);
    if (what == "talk") Page()->SelectFriend(Other());
    if (what == "write") {
      EXPECT_TRUE(Click(Find("friendChatPanel")->FindBelow("inputField")));
      Hands::Type("hello");
      Hands::Press(Keys::Return);
    }
    World::AdvanceFor(0.1f);
    return what == "self" ? Self() : what == "friend" ? Friend() : Look();
  }
  static void Open() {
    SocialScreen::OpenSocialScreenByType(1);
    ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<SocialScreen>()); }));
  }

 private:
  static Shared<FriendNetInfo> Friends() { return Store()->FriendInfo(); }
};

TEST_F(TwoFriends, SeeTheSameAfterEachChange) {
  GuestGame falk(server, "DoesWhatHeIsTold");
  Open();
  struct Step {
    bool isMine;
    const char *what, *becomes;
  };
  for (auto& [isMine, what, becomes] : std::initializer_list<Step>{{true, "ask", "strangers, one has asked"},
                                                                   {false, "refuse", "strangers"},
                                                                   {true, "ask", "strangers, one has asked"},
                                                                   {false, "agree", "friends"},
                                                                   {true, "talk", "friends"},
                                                                   {false, "talk", "friends"},
                                                                   {false, "choose a camp", "friends"},
                                                                   {true, "grow", "friends"},
                                                                   {false, "write", "friends"},
                                                                   {true, "write", "friends"},
                                                                   {false, "remove", "strangers"},
                                                                   {false, "ask", "strangers, one has asked"},
                                                                   {true, "agree", "friends"},
                                                                   {true, "block", "strangers"}}) {
    isMine ? Do(what) : falk.Ask(what);
    std::string mine, his;
    Play([&] { return (mine = Look()) == (his = falk.Ask("look")) && mine.starts_with(becomes); }, 5);
    EXPECT_EQ(mine, his) << "after " << what;
    EXPECT_TRUE(mine.starts_with(becomes)) << mine << " after " << what;
    if (becomes != std::string("friends")) continue;
    Play([&] { return Friend() == falk.Ask("self") && Self() == falk.Ask("friend"); }, 5);
    EXPECT_EQ(Friend(), falk.Ask("self")) << "after " << what;
    EXPECT_EQ(Self(), falk.Ask("friend")) << "after " << what;
  }
}

class Guest : public TwoFriends {
 protected:
  int32 Logic() const override { return atoi(getenv(GuestGame::kLogic)); }
  Account Player() const override { return {"falk", getenv(GuestGame::kToken)}; }
  NewRole Hero() const override { return {"Falk", 1006}; }
  ChosenRole Chosen() const override { return {"10002"}; }
};

TEST_F(Guest, DISABLED_DoesWhatHeIsTold) {
  Open();
  GuestGame::Obey(Do);
}

}  // namespace
