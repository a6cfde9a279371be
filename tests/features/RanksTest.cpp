#include <ctime>

#include "battle/unit/FightForce.h"
#include "com/com_instance_rank.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_cog_offline.pb.h"
#include "cs/cs_combat_rank.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_endless_cloister.pb.h"
#include "cs/cs_guild.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/Language.h"
#include "features/ranks/RankDetailPanel.h"
#include "features/ranks/RankDetailPanelScreen.h"
#include "localserver/rules/Robots.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"
#include "tests/features/Sweep.h"
#include "tests/localserver/Client.h"
#include "tests/net/Answer.h"

using namespace Proto::CS;

namespace {

using Kind = ::RankType;

class Ranks : public Growth {
 protected:
  static Handle<RankDetailPanel> Control() {
    auto screen = GameUIRoots::Get<RankDetailPanelScreen>();
    return screen ? screen->control : nullptr;
  }
  static Handle<RankDetailItem> Row(const std::string& name) {
    if (Control())
      for (auto& row : Control()->GridRankList->object->GetAllBelow<RankDetailItem>())
        if (row->lbName->Text().ends_with(name)) return row;
    return nullptr;
  }
};

TEST_F(Ranks, EverybodyStandsInThem) {
  Client falk(server.GetPorts().logic);
  Enter(server, falk, "ben");
  MakeRole(falk, "Falk");
  RankDetailPanelScreen::OpenRank(Kind::CombatRank, 0);
  ASSERT_TRUE(Play([] { return Row("Edda") && Row("Falk"); }));
  EXPECT_GT(std::stoi(Row("Falk")->lbTime->Text()), 0);
  EXPECT_FALSE(Control()->awardBtn->ActiveSelf());

  auto type = [](Kind type) { return Control()->rankMenuUICtrl->btnsType.at(static_cast<size_t>(type) - 1); };
  ASSERT_TRUE(Click(type(Kind::GuildActiveRank)));
  ASSERT_TRUE(Play([] { return Row("Lanterns") && Row("Ravens") && !Row("Edda"); }));
  ASSERT_TRUE(Click(type(Kind::Sacrifice)));  // of invasions: with camps, a season and rewards
  ASSERT_TRUE(Play([] { return Control()->awardBtn->ActiveSelf(); }));
  EXPECT_EQ(Control()->rankMenuUICtrl->ITableSon->object->ChildCount(), 4u);
  ASSERT_TRUE(Click(Control()->awardBtn));
  EXPECT_EQ(Control()->rewardRuleGrid->object->ChildCount(), 4u);
  EXPECT_EQ(Control()->myInfo->myselfRanklabel->Text(), GetUIText("uiRankReward_lbScore"));
  ASSERT_TRUE(Click(Control()->rewardRuleCloseBtn));
  ASSERT_TRUE(Click(Control()->closeBtn));
  EXPECT_FALSE(Control());

  // What is told of the chosen one may come while it closes.
  RankDetailPanelScreen::OpenRank(Kind::CombatRank, 0);
  ASSERT_TRUE(Play([] { return static_cast<bool>(Row("Edda")); }));
  auto store = Store();
  store->OtherRoleInfoResDic.clear();
  Row("Edda")->eventCallback();
  GameUIRoots::Get<RankDetailPanelScreen>()->OnClose();
  OtherRoleInfoRes profile;
  profile.mutable_roleinfo()->set_id(store->roleId);
  Answer(CT_Role, CS_GetOtherRoleInfoRes, profile);
}

// Lists believe the server; rooms work it out of what he wears.
TEST_F(Ranks, WhoIsAlwaysThereHasOnePower) {
  for (uint64 id = local::kFirstRobot; local::IsRobot(id); id++) {
    Shared<OtherRoleInfoRes> profile;
    CClientSendMessage::SendGetOtherRoleInfoReq(id, false, {[&](auto& known) { profile = known; }});
    ASSERT_TRUE(Play([&] { return static_cast<bool>(profile); }));
    EXPECT_EQ(Ex::CalcuteOtherRoleFightForce(*profile), profile->roleinfo().combat_power())
        << profile->roleinfo().name();
  }
}

TEST_F(Ranks, NobodyIsLeftWaiting) {
  auto choose = [](Kind type) {
    RankDetailPanelScreen::OpenRank(type, 0);
    Play([&] { return Control() && Control()->rankMenuUICtrl->selectType == type; });
  };
  auto open = [&](Kind type) { return [=] { choose(type); }; };
  // Its list is asked for once the season is known.
  auto openEntry = [&](Kind type) {
    return [=] {
      choose(type);
      Play([] { return Control()->rankMenuUICtrl->ITableSon->object->ChildCount() > 0; });
    };
  };
  auto close = [] {
    if (auto screen = GameUIRoots::Get<RankDetailPanelScreen>()) screen->OnClose();
  };
  Sweep(server, [] {}, close,
        {{CT_CombatRank, CC_CombatRankRes, open(Kind::CombatRank)},
         {CT_Invade, CC_InvadeSeasonInfoRes, open(Kind::Score)},
         {CT_Invade, CC_InvadeRankListRes, openEntry(Kind::Help)},
         {CT_COG_OfflineJson, CC_COG_OfflineRankSeasonRes, open(Kind::COG)},
         {CT_EndlessCloister, CC_EndlessSeasonInfoRes, open(Kind::EndLess)},
         {CT_WarriorTrail, CC_TTOBSeasonInfoRes, open(Kind::BossRush)},
         {CT_GuildRank, CC_GuildSeasonInfoRes, open(Kind::GuildActiveRank)},
         {CT_GuildRank, CC_GuildRankInfoRes, open(Kind::GuildActiveRank)},
         {CT_TeamBattle, CC_TeamBattleSeasonInfoRes, open(Kind::TeamBattleRank)},
         {CT_InstanceRank, Proto::Com::CC_InstanceRankSeasonInfoRes, open(Kind::InstanceRankSynthRank)}});
}

}  // namespace
