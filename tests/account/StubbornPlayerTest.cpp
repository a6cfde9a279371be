// Servers that answer badly, late or not at all. Whoever goes on touching what he is offered gets into the game.
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "account/ProxyUser.h"
#include "app/loading/LoadingPanel.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/QevPlayerPrefs.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "data/Language.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Device.h"
#include "engine/scene/Time.h"
#include "features/guide/GuideMgr.h"
#include "features/settings/SettingScreenV2Control.h"
#include "features/settings/SystemSettingV2RightButtons.h"
#include "features/settings/SystemSettingV2Screen.h"
#include "net/Frame.h"
#include "net/GatewayServer.h"
#include "net/NetDataMgr.h"
#include "net/records/Login.h"
#include "net/send/Levels.h"
#include "net/send/Login.h"
#include "tests/account/Road.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"

using namespace Proto::CS;

namespace {

// Drives login, hero creation, level entry and reconnection against a server whose replies are
// lost, refused, delayed or cut off, and checks that repeated attempts still lead into the game.
// The motor is Insist, which takes one step on whatever screen is open; the GetsTo methods call it
// from a Play condition until their goal is seen. Troubles are set on the server before the player
// acts, because they apply to replies yet to come. LostServer brings a server of its own, which
// can be destroyed and built again over the same folder and ports. The last test types a password
// and then searches the log and stored files for it.
class StubbornPlayer : public Road {
 protected:
  template <class Widget>
  static bool Touch(Handle<Widget> widget) {  // if he can
    if (!Hands::Obstacle(widget).empty()) return false;
    Hands::Click(widget);
    return true;
  }

  // Takes the next step, twice a second.
  void Insist() {
    // Play asks its condition far more often than a player would press, so this brake lets one
    // step through per half second: a step at 10.0 sets next_ to 10.5. It starts at 0, so the
    // first call acts at once.
    if (Time::unscaledTime < next_) return;
    next_ = Time::unscaledTime + 0.5;
    auto dialog = GameUIRoots::Get<PopDialogScreen>();
    if (dialog && dialog->control && (Touch(dialog->control->btnSignleYes) || Touch(dialog->control->btnYes))) return;
    if (auto accounts = GameUIRoots::Get<AccountLogin>()) {
      // The second button is tried only if the first can't be touched. The return comes either
      // way, so nothing behind the account window is touched while it is open.
      if (accounts->control) Touch(accounts->control->btnTourist) || Touch(accounts->control->AHLControl->BtnLogin);
      return;
    }
    auto login = Login();
    if (!login) return;
    auto fresh = login->goRoleCreatePanel;
    if (Hands::Obstacle(fresh->btnCreteRole).empty() && fresh->inputRoleName->Value().empty())
      fresh->inputRoleName->SetValue("Edda");
    // The order follows the way forward: make a hero, enter with the first one, or start from the
    // title. Touch reports whether it clicked, so the chain stops at the first success and a step
    // never presses two buttons.
    Touch(fresh->btnCreteRole) || Touch(login->RoleItem.at(0)->btnLogin) || Touch(login->btnStart);
  }
  bool GetsToTheCity() {
    return Play([&] { return Insist(), IsIn(GameAppState::MainCity); }, 120);
  }
  bool GetsToTheHeroes() {
    // The goal is tested before the step, unlike in GetsToTheCity: Insist would itself press this
    // login button and carry the player past the place where he should stop.
    return Play([&] { return CanClick(Login() ? Login()->RoleItem.at(0)->btnLogin : nullptr) || (Insist(), false); },
                60);
  }

  // The body of an answer.
  static std::string Packed(std::string_view json) {
    std::string bytes;
    // WriteText makes a whole frame, but only what follows the head is kept, so one helper serves
    // each row of the reply table, whatever its type.
    frame::WriteText(bytes, CT_Account, 0, json);
    return bytes.substr(frame::kHead);
  }

 private:
  double next_ = 0;  // s
};

TEST_F(StubbornPlayer, GetsToHisHeroesWhateverHappensToAReply) {
  const struct {
    int32 type, code;
    const char* refusal;
  } replies[] = {
      {CT_Account, CC_AccountRegisterRes, R"({"result":502701})"},
      {CT_Account, CC_LoginAccountRes, R"({"result":-173004})"},
      {CT_Account, CC_AccountLogoutRes, R"({"result":1})"},
      {CT_Account, CC_ServerListRes, R"({"result":1})"},
      {CT_Account, CC_SelectServerRes, R"({"result":1})"},
      {CT_System, CC_SyncPvRes, R"({"couldLogin":false})"},
  };
  for (const char* what : {"lost", "refused", "late"})
    for (auto& [type, code, refusal] : replies) {
      if (std::string(what) == "late" && code != CC_LoginAccountRes && code != CC_SelectServerRes) continue;
      SCOPED_TRACE(std::to_string(type) + "/" + std::to_string(code) + " " + what);
      Trouble trouble;
      // "lost" and "late" begin with the same letter, so the full word decides between them. No
      // copies means that the reply never arrives; a delay of 3.5 s leaves room for about seven
      // more steps of Insist before it does.
      if (*what == 'l') trouble = std::string(what) == "lost" ? Trouble{.copies = 0} : Trouble{.delay = 3.5};
      if (*what == 'r') trouble.body = Packed(refusal);
      server.Disturb(type, code, trouble);
      ASSERT_TRUE(GetsToTheHeroes());
      // Once more, from the account on.
      ASSERT_TRUE(Click([] { return Login()->RoleHideMask; }));
      ASSERT_TRUE(Click([] { return Login()->btnSwitchAcc; }));
      ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<AccountLogin>()); }));
    }
}

TEST_F(StubbornPlayer, FindsANewHeroInItsSlotWhenHeCouldNotEnterAtOnce) {
  server.Disturb(CT_Account, CC_RoleCreatRes, {.copies = 0});
  server.Disturb(CT_Account, CC_RoleLoginRes, {.body = Packed(R"({"result":1})")});
  server.Disturb(CT_Account, CC_RoleLoginRes, {.copies = 0});
  ASSERT_TRUE(GetsToTheCity());
  EXPECT_EQ(ProxyUser::Instance()->CharacterInfoLst.size(), 1u);
  EXPECT_EQ(Store()->RoleBaseInfo->name(), "Edda");
}

TEST_F(StubbornPlayer, BeginsALevelOnceHoweverOftenHePresses) {
  ASSERT_TRUE(GetsToTheCity());
  Untaught();
  OpenMap();
  ASSERT_TRUE(Click(Named("Level1011")));
  auto start = Named("startBtn");
  server.Disturb(CT_Instance, CC_InstanceEnterRes, {.delay = 0.5});
  // There is no half-second brake here: each time the condition is asked, the button is pressed if
  // it can be. The delayed reply keeps that window open, and the count below must still find one
  // answer from the server.
  auto press = [&] {
    if (CanClick(start())) Hands::Click(start());
    return HasEntered();
  };
  ASSERT_TRUE(Play(press, 60));
  Settle();
  EXPECT_EQ(std::ranges::count(server.Sent(), frame::CommandWord(CT_Instance, CC_InstanceEnterRes)), 1);
}

TEST_F(StubbornPlayer, ComesBackWhenHisAccountIsTakenWhileALevelLoads) {
  ASSERT_TRUE(GetsToTheCity());
  for (float after : {0.02f, 0.5f, 2.0f}) {
    Untaught();
    Store()->SetInstEnterId(1011);
    CClientSendMessage::SendInstanceEnter();
    ASSERT_TRUE(Play([] { return LoadingPanel::IsLoading; }));
    World::AdvanceFor(after);
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_AccLoginElseWhere, 0);
    ASSERT_TRUE(Play([&] { return Login() || (Insist(), false); }, 30)) << after;
    ASSERT_TRUE(GetsToTheCity()) << after;
  }
}

// ---- A server that goes, and comes back

class LostServer : public StubbornPlayer {
 protected:
  int32 Gateway() const override { return ports.gateway; }
  int32 Web() const override { return ports.web; }

  // On ports that the system gives to nobody else while it is away, and no other test of this kind takes.
  LostServer() {
    // The remainder is taken before the product, so process 12345 starts at 10000 + 2345 * 4 =
    // 19380 and takes 19380 to 19383. Starts lie between 10000 and 29996, below 32768, where Linux
    // by default begins to hand out ports. If a port is taken, the constructor throws, house stays
    // empty and the loop goes on with the next four.
    for (int32 port = 10000 + getpid() % 5000 * 4; !house; port += 4) {
      ports = {port, port + 1, port + 2, port + 3};
      try {
        house.emplace(folder, ports);
      } catch (const std::system_error&) {}  // taken
    }
  }

  const std::string folder = Device::persistentPath + "/server";
  std::optional<LocalServer> house;
  LocalServer::Ports ports;
};

TEST_F(LostServer, FindsThePlayerAgain) {
  Console::Recording log;
  ASSERT_TRUE(GetsToTheCity());
  const uint64 hero = Store()->roleId;
  auto entries = [&] { return std::ranges::count(house->Sent(), frame::CommandWord(CT_Account, CC_RoleLoginRes)); };
  const auto before = entries();
  // Kept to be compared after the cut: the same object means that the city was not loaded anew.
  // The log word checked below separates such a quiet return from the full login that follows the
  // logout.
  const auto place = AppGlobal::m_MainPlayer;
  Play([] { return false; }, 1);  // the server has got what a login leaves behind
  house->Cut();
  EXPECT_TRUE(Play([&] { return entries() > before; }));
  Play([] { return false; }, 1);
  EXPECT_TRUE(IsIn(GameAppState::MainCity));
  EXPECT_EQ(AppGlobal::m_MainPlayer, place);  // he stands where he stood
  EXPECT_EQ(Store()->roleId, hero);
  EXPECT_FALSE(log.Has("2ndlaunch"));

  house.reset();
  GuideMgr::Instance->object->SetActive(false);
  GameUIRoots::Open<SystemSettingV2Screen>();
  ASSERT_TRUE(Click([]() -> Handle<SceneObject> {
    auto settings = GameUIRoots::Get<SystemSettingV2Screen>();
    return settings ? settings->control->rightButtons->btnLogout : nullptr;
  }));
  EXPECT_FALSE(Play([&] { return Insist(), IsIn(GameAppState::MainCity); }, 10));
  house.emplace(folder, ports);
  ASSERT_TRUE(GetsToTheCity());
  EXPECT_EQ(Store()->roleId, hero);
  EXPECT_TRUE(log.Has("2ndlaunch"));
}

TEST_F(LostServer, MayBeSilentForLongWhileTheFirstHeroIsMade) {
  ASSERT_TRUE(GetsToTheHeroes());
  // Opening a FIFO for writing blocks until somebody opens it for reading, so a server that writes
  // to this name stands still. The reader opened later sets it free; O_NONBLOCK makes that open
  // return even if no writer is there. It stays open to the end, because writing to a pipe without
  // a reader fails.
  const std::string stuck = folder + "/last.new";  // its disk waits for a reader, and it says nothing meanwhile
  ASSERT_EQ(mkfifo(stuck.c_str(), 0600), 0);
  Others::KeepInStep(false);
  Play([&] { return Insist(), false; }, 8);
  const int reader = open(stuck.c_str(), O_RDONLY | O_NONBLOCK);
  EXPECT_TRUE(GetsToTheCity());
  GatewayServer::Reach(On<&CClientSendMessage::SendGetRoleListReq>());
  EXPECT_TRUE(Play([] { return ProxyUser::Instance()->CharacterInfoLst.size() == 1; }));
  close(reader);
}

// It has been away while a level loaded: what he wins there still counts.
TEST_F(LostServer, KnowsWhereThePlayerFights) {
  ASSERT_TRUE(GetsToTheCity());
  Untaught();
  OpenMap();
  auto start = Named("startBtn");
  for (int32 tries = 5; tries > 0 && !CanClick(start()); tries--) {
    ASSERT_TRUE(Click(Named("Level1011")));
    Play([&] { return CanClick(start()); }, 5);
  }
  auto entries = [&] {
    return std::ranges::count(house->Sent(), frame::CommandWord(CT_Instance, CC_InstanceEnterRes));
  };
  ASSERT_TRUE(Click(start));
  ASSERT_TRUE(Play([&] { return HasEntered() || entries() > 0; }, 60));
  house.reset();
  Play([] { return false; }, 2);
  house.emplace(folder, ports);
  ASSERT_TRUE(Play(HasEntered, 60));
  ASSERT_NO_FATAL_FAILURE(WinAndReturn());
  EXPECT_TRUE(Store()->IsInstancePass(1011, 1));
}

// ---- Secrets

TEST_F(StubbornPlayer, HasAPasswordThatNobodyElseReads) {
  const std::string password = "Harbour77";
  Console::Recording log;
  auto accounts = [] {
    auto screen = GameUIRoots::Get<AccountLogin>();
    return screen ? screen->control : nullptr;
  };
  // An ASSERT in a lambda leaves only the lambda. The callers therefore wrap it in
  // ASSERT_NO_FATAL_FAILURE, which ends the test itself.
  auto type = [](Handle<InputField> input, const std::string& text) {
    ASSERT_TRUE(Touch(input));
    Hands::Type(text);
    ASSERT_TRUE(Play([&] { return input->Value() == text; }));
  };
  ASSERT_TRUE(Click([] { return Login() ? Login()->btnStart : nullptr; }));
  ASSERT_TRUE(Play([&] { return accounts() && Touch(accounts()->btn2LoginPanel); }, 30));
  ASSERT_NO_FATAL_FAILURE(type(accounts()->inAccUname, "anna"));
  ASSERT_NO_FATAL_FAILURE(type(accounts()->inPassword, password));
  Hands::Press(Keys::Return);
  auto refusals = [] {
    return std::ranges::count(GameUIRoots::Instance->object->GetAllBelow<Label>(), GetUIText("uiLoginSubDesc_10"),
                              [](auto& label) { return label->Text(); });
  };
  ASSERT_TRUE(Play([&] { return refusals() > 0; }));
  EXPECT_FALSE(Play([&] { return refusals() > 1; }, 0.5)) << "told twice";
  EXPECT_TRUE(accounts()->inPassword->IsSelected());  // he goes on writing
  ASSERT_TRUE(Touch(accounts()->btnLogin));
  EXPECT_TRUE(Play([&] { return accounts()->inPassword->IsSelected(); })) << "by mouse, too";
  ASSERT_TRUE(Touch(accounts()->ReturnBtn));

  ASSERT_TRUE(Touch(accounts()->btn2Regiest));
  ASSERT_NO_FATAL_FAILURE(type(accounts()->RegisterControl->inNickname, "anna"));
  Hands::Press(Keys::Tab);
  Hands::Type(password);
  ASSERT_TRUE(Play([&] { return accounts()->RegisterControl->inPassword->Value() == password; }));
  ASSERT_TRUE(Touch(accounts()->RegisterControl->btnRegister));
  ASSERT_TRUE(Play([] { return AppGlobal::HaveAccountLogin() && !GameUIRoots::Get<AccountLogin>(); }, 30));
  EXPECT_EQ(ProxyUser::Instance()->AccountPassword(), password);  // for the next time

  EXPECT_FALSE(log.Has(password));
  // Preferences still held in memory must reach the disk first, or the search below would miss
  // them.
  QevPlayerPrefs::Instance()->Save();
  for (auto& entry : std::filesystem::recursive_directory_iterator(Device::persistentPath)) {
    if (!entry.is_regular_file()) continue;
    std::stringstream text;
    text << std::ifstream(entry.path()).rdbuf();
    EXPECT_EQ(text.str().find(password), std::string::npos) << entry.path();
  }
  const auto others = std::filesystem::perms::group_all | std::filesystem::perms::others_all;
  const auto kept = std::filesystem::status(Device::persistentPath + "/preferences").permissions();
  EXPECT_EQ(kept & others, std::filesystem::perms::none);
}

}  // namespace
