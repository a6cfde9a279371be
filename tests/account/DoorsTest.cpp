// Every screen that the city leads to, on a player's own way: it opens, stands and closes, and the city is as before.
#include "account/ProxyUser.h"
#include "cs/cs_instance.pb.h"
#include "engine/scene/Time.h"
#include "lang/Console.h"
#include "lang/Text.h"
#include "engine/physics/Collider.h"
#include "net/send/Roles.h"
#include "player/input/CustomInputManager.h"
#include "tests/account/Road.h"
#include "tests/account/WayHome.h"
#include "tests/localserver/Client.h"

using namespace Proto::CS;

namespace {

// What he clicks, one after the other: the names of buttons. Some stand in the menu of the city.
struct Door {
  const char *screen, *way;
};
constexpr Door kDoors[] = {
    {"SystemSettingV2Screen", "btnSetting"},
    {"RoleInfoScreen", "btnRoleInfo"},
    {"SevenDayPartyScreen", "btnSevenDay"},
    {"ActivityCalendarScreen", "btnActivityCalendar"},
    {"VersionActivityScreen", "btnVersionActivity"},
    {"ChargeRewardScreen", "btnChargeReward"},
    {"RecommendScreen", "btnRecommend"},
    {"SoliderTaskScreen", "btnActivityTask"},
    {"AdvertGiftScreen", "btnPushGift"},
    {"AdvertGiftScreen", "btnZUDE"},
    {"InstanceEntranceScreen", "btnWanFaRight"},
    {"EquipBagScreen", "btnBagRight"},
    {"SkillLinkScreen", "btnSkillRight"},
    {"MailScreen", "btnMailRight"},
    {"SoulCoreBagScreen", "btnSoulcoreRight"},
    {"DrawCardPanel", "btnDrawCardRight"},
    {"ChestLotteryScreen", "btnDrawCardRight btnPedestals"},
    {"RoomScreen", "btnMultiplayRight"},
    {"PassportScreen", "btnPassportRight"},
    {"QuestScreen", "btnTaskRight"},
    {"GuildGuideScreen", "btnGuildRight"},
    {"GuildScreen", "btnGuildRight"},
    {"ExchangeShopScreen", "btnExchangeShopRight"},
    {"FashionScreen", "btnFashionRight"},
    {"EventScreen", "btnEventRight"},
    {"RankDetailPanelScreen", "btnRankRight"},
    {"HandbookScreen", "btnHandbookRight"},
    {"PayShopScreen", "btnPayShopRight"},
    {"SocialScreen", "btnFriend"},
    {"CampScreen", "btnCampScreen"},
    {"StorageScreen", "btnStorage"},
    {"WorldTreeRewardScreen", "btnWorldTree"},
    {"RecCollocateScreen", "btnEquipRecommand"},
    {"CastingFurnaceScreen", "btnCastingRight"},
};

class Doors : public Road {
 protected:
  // Somebody who has won the first chapter, without its fights.
  void SetUp() override {
    Road::SetUp();
    ASSERT_NO_FATAL_FAILURE(LogInAsGuest());
    ASSERT_NO_FATAL_FAILURE(GoToSlots());
    ASSERT_NO_FATAL_FAILURE(MakeRole("Edda"));
    ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity); }, 60));
    const std::string account = ProxyUser::Instance()->AccountID(), role = std::to_string(Store()->roleId);
    World::Reset();
    {
      Client client(server.GetPorts().logic);
      Enter(server, client, account, role);
      for (int32 level : {1011, 1012, 1013}) Win(client, level);
    }
    StartGame();
    ASSERT_NO_FATAL_FAILURE(GoToSlots());
    ASSERT_NO_FATAL_FAILURE(EnterWithRole());
    ASSERT_TRUE(Play([] { return WayHome::IsInCity() && GuideMgr::Instance; }, 60));
    Untaught();
    auto top = [] { return CustomInputManager::Instance()->GetTopPushKey(); };
    auto isCalm = [&, calmSince = Time::unscaledTime]() mutable {  // what tells of news at the start is closed
      if (auto close = WayHome::Find(*GameUIRoots::Instance->object, "btnClose")) {
        std::printf("closing %s\n", close->Path().c_str());
        Hands::Click(close), calmSince = Time::unscaledTime;
      }
      return Time::unscaledTime > calmSince + 3;
    };
    ASSERT_TRUE(Play(isCalm)) << top();
    CClientSendMessage::SendRoleSwitchCampReq(1, false);  // guilds ask for one
    ASSERT_TRUE(Play([] { return Store()->MyCamp() != 0; }));
  }
  static void Wait(double seconds) {  // of the game
    const double end = Time::unscaledTime + seconds;
    Play([end] { return Time::unscaledTime >= end; });
  }
  static void Win(Client& client, int32 level) {
    InstanceEnterReq enter;
    enter.set_enter_instance_id(level);
    enter.set_instance_difficult(1);
    client.Send(CT_Instance, CC_InstanceEnterReq, enter);
    InstanceLeaveReq leave;
    leave.set_uniqid(client.Wait(CT_Instance, CC_InstanceEnterRes).GetMsgData<InstanceEnterRes>()->uniqid());
    client.Send(CT_Instance, CC_InstanceLeaveReq, leave);
    client.Wait(CT_Instance, CC_InstanceLeaveRes);
  }
};

TEST_F(Doors, LeadSomewhereAndBack) {
  WayHome home;
  for (auto& [screen, way] : kDoors) {
    SCOPED_TRACE(screen);
    Console::Recording log;
    for (auto& name : Split(way, ' ')) {
      auto find = [&] { return WayHome::Find(*GameUIRoots::Instance->object, name); };
      if (auto menu = Named("btnOpenBtnGrid")(); !find() && Hands::Obstacle(menu).empty()) {
        Hands::Click(menu);
        Wait(0.5);  // it slides in
      }
      EXPECT_TRUE(ClickOnceShown(find, 5)) << name;
    }
    auto& row = *ScreenRow::OfClass(screen);
    EXPECT_TRUE(Play([&] { return static_cast<bool>(GameUIRoots::GetUI(row.name)); }, 5));
    Wait(1);
    EXPECT_TRUE(GameUIRoots::GetUI(row.name)) << "it has closed by itself";
    if (auto ui = GameUIRoots::GetUI(row.name)) {
      std::printf("TELL %s:", screen);
      for (auto& box : ui->mPanelRoot->GetAllBelow<Collider>())
        if (Hands::Obstacle(box->object).empty()) std::printf(" %s", box->object->name.c_str());
      std::printf("\n");
    }
    home.steps.clear();
    EXPECT_TRUE(Play([&] { return home.IsThere(); }, 10)) << home.steps << '\n' << home.Change();
    EXPECT_FALSE(log.Has("abandoned"));
  }
}

}  // namespace
