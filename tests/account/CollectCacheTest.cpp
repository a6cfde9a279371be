#include <gtest/gtest.h>

#include "account/collect/QevCollectCodes.h"
#include "account/collect/QevCollectPostCache.h"
#include "core/QevPlayerPrefs.h"
#include "lang/Statics.h"

namespace {

using enum QEV_COLLECT_OPC;

// What each run leaves is submitted by a later one, until it has been taken.
TEST(CollectCache, KeepsTheLatestOfEachKindAndAllPurchases) {
  ResetStatics();
  NormalPrefs prefs;
  prefs.DeleteAll();
  {
    QevCollectPostCache run(prefs);
    run.CacheRequest(Kyv2_OPC_LOGIN_GAME, 100, "login 1");
    run.CacheRequest(Kyv2_OPC_LOGIN_GAME, 200, "login 2");
    run.CacheRequest(OPC_IAP, 100, "gems");
    run.CacheRequest(OPC_IAP, 101, "more gems");
    run.CacheRequest(Kyv2_OPC_EXIT_GAME, 300, "exit");
    run.CacheRequest(Kyv2_OPC_OPEN_SCREEN, 300, "bag");
    run.ClearRequest(Kyv2_OPC_OPEN_SCREEN, 300);
  }
  QevCollectPostCache(prefs).CacheRequest(Kyv2_OPC_LOGIN_GAME, 400, "login 3");

  std::string submitted;
  bool isTaken = false;
  QevCollectPostCache::Submit submit([&](const std::string& records, auto taken, auto refused) {
    submitted = records;
    isTaken ? taken("") : refused("no server");
  });
  for (bool taken : {false, true}) {
    isTaken = taken;
    submitted.clear();
    QevCollectPostCache(prefs).SummitCachedData(submit);
    for (const char* text : {"login 3", "\"gems\"", "more gems", "exit"})
      EXPECT_NE(submitted.find(text), std::string::npos) << text << " in " << submitted;
    for (const char* text : {"login 1", "login 2", "bag"}) EXPECT_EQ(submitted.find(text), std::string::npos) << text;
  }
  submitted.clear();
  QevCollectPostCache(prefs).SummitCachedData(submit);
  EXPECT_EQ(submitted, "");
}

}  // namespace
