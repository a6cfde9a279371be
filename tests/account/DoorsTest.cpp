// Every screen that the city leads to, on a player's own way: it opens, stands and closes, and the city is as before.
#include "account/ProxyUser.h"
#include "cs/cs_instance.pb.h"
#include "engine/scene/Time.h"
#include "lang/Console.h"
#include "lang/Text.h"
#include "tests/account/Road.h"
#include "tests/account/WayHome.h"
#include "tests/localserver/Client.h"

using namespace Proto::CS;

namespace {

// What he clicks, one after the other: the names of buttons.
struct Door {
  const char *screen, *way;
};
constexpr Door kDoors[] = {
    {"EquipBagScreen", "btnOpenBtnGrid btnBagRight"},
    {"SkillLinkScreen", "btnOpenBtnGrid btnSkillRight"},
    {"MailScreen", "btnOpenBtnGrid btnMailRight"},
    {"SoulCoreBagScreen", "btnOpenBtnGrid btnSoulcoreRight"},
    {"DrawCardPanel", "btnOpenBtnGrid btnDrawCardRight"},
    {"ChestLotteryScreen", "btnOpenBtnGrid btnDrawCardRight btnPedestals"},
    {"RoomScreen", "btnOpenBtnGrid btnMultiplayRight"},
    {"PassportScreen", "btnOpenBtnGrid btnPassportRight"},
    {"InstanceEntranceScreen", "btnOpenBtnGrid btnWanFaRight"},
    {"QuestScreen", "btnOpenBtnGrid btnTaskRight"},
    {"GuildGuideScreen", "btnOpenBtnGrid btnGuildRight"},
    {"GuildScreen", "btnOpenBtnGrid btnGuildRight"},
    {"ExchangeShopScreen", "btnOpenBtnGrid btnExchangeShopRight"},
    {"FashionScreen", "btnOpenBtnGrid btnFashionRight"},
    {"EventScreen", "btnOpenBtnGrid btnEventRight"},
    {"RankDetailPanelScreen", "btnOpenBtnGrid btnRankRight"},
    {"HandbookScreen", "btnOpenBtnGrid btnHandbookRight"},
    {"PayShopScreen", "btnOpenBtnGrid btnPayShopRight"},
    {"SocialScreen", "btnOpenBtnGrid btnFriend"},
    {"CampScreen", "btnOpenBtnGrid btnCampScreen"},
    {"StorageScreen", "btnOpenBtnGrid btnStorage"},
    {"WorldTreeRewardScreen", "btnOpenBtnGrid btnWorldTree"},
    {"RecCollocateScreen", "btnOpenBtnGrid btnEquipRecommand"},
    {"CastingFurnaceScreen", "btnOpenBtnGrid btnCastingRight"},
    {"SystemSettingV2Screen", "btnSetting"},
    {"RoleInfoScreen", "btnRoleInfo"},
    {"SevenDayPartyScreen", "btnSevenDay"},
    {"ActivityCalendarScreen", "btnActivityCalendar"},
    {"VersionActivityScreen", "btnVersionActivity"},
    {"ChargeRewardScreen", "btnChargeReward"},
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
    Play([] { return false; }, 1);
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
    for (auto& name : Split(way, ' '))
      EXPECT_TRUE(ClickOnceShown([&] { return WayHome::Find(*GameUIRoots::Instance->object, name); }, 5)) << name;
    auto& row = *ScreenRow::OfClass(screen);
    EXPECT_TRUE(Play([&] { return static_cast<bool>(GameUIRoots::GetUI(row.name)); }, 5));
    Play([] { return false; }, 0.2);
    EXPECT_TRUE(GameUIRoots::GetUI(row.name));
    home.steps.clear();
    EXPECT_TRUE(Play([&] { return home.IsThere(); }, 10)) << home.steps << '\n' << home.Change();
    EXPECT_FALSE(log.Has("abandoned"));
  }
}

}  // namespace
