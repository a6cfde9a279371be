/*
 * Tests what the game remembers of accounts and time: the list of earlier logins, the server's
 * clock as it runs on in the game, the entries used up in ranked modes, and the comparison of
 * versions. The objects are single instances, and their state carries over from step to step
 * within a test. The order of the calls is therefore part of what each test says.
 */
#include "account/ProxyUser.h"

#include "account/AccountSystem.h"
#include "account/PlatformInteraction.h"
#include "core/QevPlayerPrefs.h"
#include "engine/scene/World.h"

namespace {

using Names = std::vector<std::string>;

TEST(ProxyUser, RemembersTheAccountsOfThisDevice) {
  auto user = ProxyUser::Instance();
  EXPECT_EQ(user->HistoryAccount(), Names{""});
  user->AddHistoryAccount("anna", "1");
  user->AddHistoryAccount("ben", "2");
  user->AddHistoryAccount("anna", "3");
  user->AddHistoryAccount(" ", "4");
  // Anna's second login moves her to the end and replaces her password; the blank name is not
  // taken.
  EXPECT_EQ(user->HistoryAccount(), (Names{"ben", "anna"}));
  EXPECT_EQ(user->GetHistoryAccountPass("anna"), "3");
  EXPECT_EQ(QevPlayerPrefs::Instance()->GetString(ProxyUser::NewestAccountPasswordPrefsKey(), ""), "anna;3");
  user->ClearHistoryAccount("ben");
  EXPECT_EQ(user->HistoryAccount(), Names{"anna"});
  EXPECT_EQ(user->GetHistoryAccountPass("ben"), "");

  user->SetAccountID("7");
  PlatformInteraction::Instance()->channel.isPrd = true;  // other servers, other accounts
  // The history is kept apart for each kind of server, so here it starts empty, as it did at
  // first.
  EXPECT_EQ(user->HistoryAccount(), Names{""});
  EXPECT_EQ(QevPlayerPrefs::Instance()->GetString("AccountID_PRD", ""), "");
}

TEST(ProxyUser, IsTheServersClock) {
  DateTime::SetUtcNow(DateTime(2024, 5, 1));
  auto user = ProxyUser::Instance();
  user->GetServerTime(1'000'000);
  World::Advance(90.7f);
  // Whole seconds count: 90.7 seconds add 90.
  EXPECT_EQ(user->ServerTime(), 1'000'090);
}

TEST(AccountSystem, CountsEntriesIntoARankedModeUntilTheNextDay) {
  // The mode stands in the upper 16 bits and its part in the lower: kRank is mode 2, part 0, and
  // kOther is mode 2, part 1.
  constexpr int32 kRank = 2 << 16, kOther = kRank + 1;
  auto account = AccountSystem::Instance();
  // Refused as long as no entry for this mode has been added.
  EXPECT_FALSE(account->SetUsedTimes(kRank, 3));
  account->AddRankInfo(kRank, 1, 20);
  EXPECT_TRUE(account->SetUsedTimes(kRank, 3));
  EXPECT_FALSE(account->SetUsedTimes(kOther, 3));
  account->SetLastRefreshTime(kRank, 20);
  // The same day keeps the count, while day 21 sets it back to 0.
  EXPECT_EQ(account->GetUsedTimes(2, 0), 3);
  account->SetLastRefreshTime(kRank, 21);
  EXPECT_EQ(account->GetUsedTimes(2, 0), 0);
}

TEST(ProxyUser, ComparesVersionsByTheirFirstThreeParts) {
  // Parts are compared as numbers: 6 is less than 10, though "6" sorts after "10" as text.
  EXPECT_TRUE(ProxyUser::IsOlder("0.6.5.9", "0.10.0"));
  EXPECT_FALSE(ProxyUser::IsOlder("0.6.5.1", "0.6.5.9"));
  EXPECT_FALSE(ProxyUser::IsOlder("1.0.0", "0.9.9"));
  EXPECT_FALSE(ProxyUser::IsOlder("1.0", "2.0.0"));  // nobody is sent away for a damaged answer
}

}  // namespace
