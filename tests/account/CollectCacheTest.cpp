/*
 * Checks which records outlive a run of the game. Four caches stand for four runs and share one
 * set of preferences; each submits what it finds there before it adds its own records.
 */
#include <gtest/gtest.h>

#include "account/collect/QevCollectCodes.h"
#include "account/collect/QevCollectPostCache.h"
#include "core/QevPlayerPrefs.h"
#include "lang/Statics.h"

namespace {

using enum QEV_COLLECT_OPC;

// What a run leaves is submitted by the next ones, until it has been taken.
TEST(CollectCache, KeepsTheLatestOfEachKindAndAllPurchases) {
  ResetStatics();
  NormalPrefs prefs;
  prefs.DeleteAll();
  bool isTaken = false;
  // Hands back the records that were submitted, or an empty string if there was nothing to submit.
  // isTaken is captured by reference, so changing it later decides how the next submissions end.
  auto submit = [&](QevCollectPostCache& run) {
    std::string submitted;
    run.SummitCachedData(QevCollectPostCache::Submit([&](const std::string& records, auto taken, auto refused) {
      submitted = records;
      isTaken ? taken("") : refused("no server");
    }));
    return submitted;
  };
  QevCollectPostCache first(prefs);
  EXPECT_EQ(submit(first), "");
  first.CacheRequest(Kyv2_OPC_LOGIN_GAME, 100, "login 1");
  first.CacheRequest(Kyv2_OPC_LOGIN_GAME, 200, "login 2");
  first.CacheRequest(OPC_IAP, 100, "gems");
  first.CacheRequest(OPC_IAP, 101, "more gems");
  first.CacheRequest(Kyv2_OPC_EXIT_GAME, 300, "exit");
  first.CacheRequest(Kyv2_OPC_OPEN_SCREEN, 300, "bag");
  first.ClearRequest(Kyv2_OPC_OPEN_SCREEN, 300);

  QevCollectPostCache second(prefs);
  // "login 2" has replaced "login 1", whereas both purchases are there, though they are of one
  // kind. "bag" was cleared by its kind and time.
  EXPECT_EQ(submit(second), R"(["login 2","gems","more gems","exit"])");
  second.CacheRequest(Kyv2_OPC_LOGIN_GAME, 400, "login 3");

  isTaken = true;
  QevCollectPostCache third(prefs);
  EXPECT_EQ(submit(third), R"(["login 3","exit"])");
  third.CacheRequest(Kyv2_OPC_LOGIN_GAME, 500, "login 4");
  QevCollectPostCache fourth(prefs);
  // The third run's submission was taken, so "exit" is gone and just the login cached after it is
  // left.
  EXPECT_EQ(submit(fourth), R"(["login 4"])");
}

}  // namespace
