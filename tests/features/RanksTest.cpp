/*
 * Drives the ranking window against a local server: a test opens it for one kind of ranking, waits
 * with Play until rows have come, then clicks and reads the widgets. Control and Row look the
 * window up afresh and give null when they find nothing, so they serve as conditions to wait on.
 * Two tests reach another guild's page through OpenRavens and check what lies on top there. Two
 * others leave the window aside and compare the power worked out from a hero's gear with what the
 * server states or accepts. The last one hands Sweep a table of answers, together with the action
 * that leads to each.
 */
#include <ctime>

#include "battle/unit/FightForce.h"
#include "com/com_instance_rank.pb.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/keys/SignValueConst.h"
#include "cs/cs_cog_offline.pb.h"
#include "cs/cs_combat_rank.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_endless_cloister.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_guild.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_team_battle.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "data/Language.h"
#include "engine/ui/Hands.h"
#include "features/forge/RoleInfoPanel.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/forge/RoleInfoScreenControl.h"
#include "features/friends/FriendNetInfo.h"
#include "features/friends/SocialScreen.h"
#include "features/friends/SocialScreenControl.h"
#include "features/guild/GuildScreen.h"
#include "features/ranks/RankDetailPanel.h"
#include "features/ranks/RankDetailPanelScreen.h"
#include "features/shop/pay/PayShopScreen.h"
#include "features/shop/pay/PayShopScreenControl.h"
#include "localserver/Session.h"
#include "localserver/replies/Roles.h"
#include "localserver/rules/Goods.h"
#include "localserver/rules/Pieces.h"
#include "localserver/rules/Power.h"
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
  // Fetched anew on each call and null when no screen is open, so a test can also use it to prove
  // that the window has closed.
  static Handle<RankDetailPanel> Control() {
    auto screen = GameUIRoots::Get<RankDetailPanelScreen>();
    return screen ? screen->control : nullptr;
  }
  // Compares just the end of the label, so whatever stands before the name does not matter, and
  // the first match wins. Without a screen or a match it gives null, which allows polling before
  // the list has come.
  static Handle<RankDetailItem> Row(const std::string& name) {
    if (Control())
      for (auto& row : Control()->GridRankList->object->GetAllBelow<RankDetailItem>())
        if (row->lbName->Text().ends_with(name)) return row;
    return nullptr;
  }
  // Another guild's page, out of the ranking.
  static void OpenRavens() {
    CClientSendMessage::SendRoleSwitchCampReq(1, false);  // guilds are of a camp
    // The request merely sets things going; the ranking is opened once the store shows the new
    // camp.
    ASSERT_TRUE(Play([] { return Store()->MyCamp() == 1; }));
    Store()->SetSignStrValue(SignValueConst::FirstOpenGuildScreen, "true");  // no help over it
    RankDetailPanelScreen::OpenRank(Kind::GuildActiveRank, 0);
    ASSERT_TRUE(Play([] { return static_cast<bool>(Row("Ravens")); }));
    ASSERT_TRUE(Click(Row("Ravens")->spIcon));
    ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<GuildScreen>()); }));
  }
};

TEST_F(Ranks, EverybodyStandsInThem) {
  // A second account makes a role on the same server, so the combat ranking has to list somebody
  // who has just come.
  Client falk(server.GetPorts().logic);
  Enter(server, falk, "ben");
  MakeRole(falk, "Falk");
  RankDetailPanelScreen::OpenRank(Kind::CombatRank, 0);
  ASSERT_TRUE(Play([] { return Row("Edda") && Row("Falk"); }));
  // std::stoi throws when the label does not begin with a number, so an empty label fails here as
  // well as a zero.
  EXPECT_GT(std::stoi(Row("Falk")->lbTime->Text()), 0);
  EXPECT_FALSE(Control()->awardBtn->ActiveSelf());

  // The buttons lie in the order of the enumeration, counted from 0: the kind with value 1 has
  // button 0. at() throws for a kind without a button.
  auto type = [](Kind type) { return Control()->rankMenuUICtrl->btnsType.at(static_cast<size_t>(type) - 1); };
  ASSERT_TRUE(Click(type(Kind::GuildActiveRank)));
  // The new rows alone would not do: Edda must have gone, which shows that the combat list was
  // replaced and not added to.
  ASSERT_TRUE(Play([] { return Row("Lanterns") && Row("Ravens") && !Row("Edda"); }));
  ASSERT_TRUE(Click(type(Kind::Sacrifice)));  // of invasions: with camps, a season and rewards
  // The button was hidden for the combat ranking, so its appearance is a sign that the new kind
  // has been taken up.
  ASSERT_TRUE(Play([] { return Control()->awardBtn->ActiveSelf(); }));
  EXPECT_EQ(Control()->rankMenuUICtrl->ITableSon->object->ChildCount(), 4u);
  ASSERT_TRUE(Click(Control()->awardBtn));
  EXPECT_EQ(Control()->rewardRuleGrid->object->ChildCount(), 4u);
  // Compared with the language table, so the test does not depend on the wording.
  EXPECT_EQ(Control()->myInfo->myselfRanklabel->Text(), GetUIText("uiRank_lbSacrificeNum"));
  ASSERT_TRUE(Click(Control()->rewardRuleCloseBtn));
  ASSERT_TRUE(Click(Control()->closeBtn));
  EXPECT_FALSE(Control());

  // What is told of the chosen one may come while it closes.
  RankDetailPanelScreen::OpenRank(Kind::CombatRank, 0);
  ASSERT_TRUE(Play([] { return static_cast<bool>(Row("Edda")); }));
  auto store = Store();
  // Emptied so that no profile from earlier is at hand when the row is chosen.
  store->OtherRoleInfoResDic.clear();
  // Choosing and closing follow each other without a frame between them, so the answer below meets
  // a screen that is on its way out. Nothing is expected afterwards; the test is that handling it
  // does no harm.
  Row("Edda")->eventCallback();
  GameUIRoots::Get<RankDetailPanelScreen>()->OnClose();
  OtherRoleInfoRes profile;
  profile.mutable_roleinfo()->set_id(store->roleId);
  Answer(CT_Role, CS_GetOtherRoleInfoRes, profile);
}

TEST_F(Ranks, TrialsOpenAmongHeroesOfHisLevel) {
  Store()->RoleBaseInfo->set_level(25);
  // -1 is no index of an entry, so the choice is left to the window: for level 25 the second of
  // two entries must come out selected.
  RankDetailPanelScreen::OpenRank(Kind::BossRush, -1);
  auto entries = [] { return Control()->rankMenuUICtrl->ITableSon->object->GetAllBelow<RankSonItem>(); };
  // entries() dereferences Control(), so the check for null has to stand first.
  ASSERT_TRUE(Play([&] { return Control() && entries().size() == 2; }));
  EXPECT_TRUE(entries()[1]->selected->ActiveSelf());

  Control()->object->SetActive(false);  // a profile lies over it when the season is told anew
  Control()->rankMenuUICtrl->ShowRank();
  Control()->object->SetActive(true);
  // The selection has to survive a refresh that ran while the panel was inactive.
  EXPECT_TRUE(entries()[1]->selected->ActiveSelf());
}

TEST_F(Ranks, AnotherGuildsPageLiesBelowTheShop) {
  // An ASSERT inside a helper leaves just the helper; this wrapper ends the test as well, before
  // it uses a guild page that did not open.
  ASSERT_NO_FATAL_FAILURE(OpenRavens());
  GameUIRoots::OpenChangeCurrency(1001, TittleBar::instance->object);
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<PayShopScreen>()); }));
  // An empty answer means that nothing lies over the close button.
  EXPECT_EQ(Hands::Obstacle(GameUIRoots::Get<PayShopScreen>()->control->btnClose), "");
}

TEST_F(Ranks, AChatWithAMemberOfAnotherGuildIsSeen) {
  ASSERT_NO_FATAL_FAILURE(OpenRavens());
  // Entered as a friend by hand, without the server, because the chat is reached through the send
  // button of his profile.
  Store()->FriendInfo()->FriendDic[local::kFirstRobot] = MakeShared<FriendCacheInfo>();
  GameUIRoots::Get<GuildScreen>()->ShowProfile(local::kFirstRobot);
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<RoleInfoScreen>()); }));
  ASSERT_TRUE(Click(GameUIRoots::Get<RoleInfoScreen>()->control->roleInfoPanel->object->FindBelow("btnSend")));
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<SocialScreen>()); }));
  EXPECT_EQ(Hands::Obstacle(GameUIRoots::Get<SocialScreen>()->control->btnFriend), "");
}

// Lists believe the server; rooms work it out of what he wears.
TEST_F(Ranks, WhoIsAlwaysThereHasOnePower) {
  // The robots' ids are consecutive: the loop ends at the first id that IsRobot refuses.
  for (uint64 id = local::kFirstRobot; local::IsRobot(id); id++) {
    Shared<OtherRoleInfoRes> profile;
    // The callback writes into a local variable of this round, so the wait below has to see the
    // answer before the round ends.
    CClientSendMessage::SendGetOtherRoleInfoReq(id, false, {[&](auto& known) { profile = known; }});
    ASSERT_TRUE(Play([&] { return static_cast<bool>(profile); }));
    EXPECT_EQ(Ex::CalcuteOtherRoleFightForce(*profile), profile->roleinfo().combat_power())
        << profile->roleinfo().name();
  }
}

// The server believes no claim beyond what a hero has, however he has grown.
TEST_F(Ranks, NobodyHasMorePowerThanHeWears) {
  using local::Roll;
  local::House house("");
  // Fifty random heroes, named by their index so that no two share a name.
  for (int32 i = 0; i < 50; i++) {
    local::Role& role = house.roles.Create("anna", std::to_string(i), 1003);
    role.info->set_level(Roll(1, 60));
    // Only a hero of level 60 can have a top level. Below that it stays 0, and so does that of his
    // pieces, which is rolled up to his own.
    role.info->set_top_level(role.info->level() == 60 ? Roll(0, 100) : 0);
    role.worn->Clear();
    // One piece for each of ten places; the place goes into the thousands of the id. Place 3 with
    // a roll of 103 gives 10300000 + 3000 + 1001 = 10304001.
    for (int32 place = 0; place < 10; place++)
      local::Endow(role, std::vector<local::Goods>{{Roll(103, 104) * 100000 + place * 1000 + 1001, 1}});
    local::Dress(role);
    for (auto& piece : *role.worn->mutable_equip_infos()) {
      piece.set_top_level(Roll(0, role.info->top_level()));
      auto& growth = *piece.mutable_equip_grow_info();
      growth.set_streng_level(Roll(0, 20));
      for (auto& rune : *growth.mutable_runelink1()) rune.set_runeid(60100 + Roll(0, 10));
    }
    for (auto& core : role.soulCores.bagInfos) {
      core.Lv = Roll(1, 80);
      core.StarLv = Roll(2, 8);
      if (Roll(0, 1)) role.soulCores.linkInfos.push_back({core.Id, 1, core.Id, 0});
    }
    const float power = Ex::CalcuteOtherRoleFightForce(ProfileOf(house, role));
    // The limit is a bracket around the real power. For a power of 1000 it must be at least 1000
    // and below 1300: too low would refuse honest heroes, too high would let false claims through.
    EXPECT_GE(MostPower(role), power);
    EXPECT_LT(MostPower(role), power * 1.2f + 100);  // as if a master had forged all of it
  }

  // Returns what the store holds after the server has had its say, which need not be what was
  // claimed.
  auto claim = [](int32 power) {
    CClientSendMessage::SendSyncRoleInfoReq(power, power);
    Settle();
    return Store()->RoleBaseInfo->combat_power();
  };
  const int32 own = Store()->FightForce();
  EXPECT_EQ(claim(own), own);
  // Integer arithmetic: with an own power of 1001 the bound is 5005 / 4 = 1251.
  EXPECT_LT(claim(INT32_MAX), own * 5 / 4);
}

TEST_F(Ranks, NobodyIsLeftWaiting) {
  // The result of Play is dropped, so a kind that does not get selected in time does not end the
  // sweep here.
  auto choose = [](Kind type) {
    RankDetailPanelScreen::OpenRank(type, 0);
    Play([&] { return Control() && Control()->rankMenuUICtrl->selectType == type; });
  };
  // Captures by value, because the returned function outlives the parameter.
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
  // A row names the message type, the answer and the action that leads to it. The guild ranking
  // stands here twice, since it has two answers to wait for: the season and the list.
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
