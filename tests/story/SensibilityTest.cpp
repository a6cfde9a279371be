/*
 * Checks how the feelings of characters change by deeds, spread to related ones, bring talks and
 * decide conditions. The fixture fills small tables and then calls Init on the shared manager,
 * which takes its starting numbers from them. Deeds are rows of sensibility_cfg, given by id, and
 * the tests follow their effect through feelings, signs and the log of talks.
 */
#include "story/SensibilityEventManager.h"

#include "com/com_role.pb.h"
#include "data/data_npc_relationship.pb.h"
#include "data/data_npc_sensibility.pb.h"
#include "data/data_sensibility_cds.pb.h"
#include "data/data_sensibility_cfg.pb.h"
#include "data/data_sensibility_event.pb.h"
#include "net/NetDataMgr.h"
#include "tests/data/Tables.h"

namespace {

class Sensibility : public TablesTest {
 protected:
  Sensibility() {
    Put<Data::NpcSensibility>("npc_sensibility", {"id: 'mara' npc_type: 2 sensibility: 10", "id: 'odd' npc_type: 2"});
    Put<Data::NpcRelationship>("npc_relationship", {"id: 'mara' weight: 2.5 relationship: 'odd'"});
    Put<Data::SensibilityEvent>("sensibility_event",
                                {"id: 1 type: 2 npc_id: 'mara' sensibility_rank: 15 event_type: 2 ploat_id: 501",
                                 "id: 2 type: 2 npc_id: 'mara' sensibility_rank: 5 event_type: 1 ploat_id: 502"});
    Put<Data::SensibilityCfg>("sensibility_cfg",
                              {"id: 1 sensibility_change: ',1,5;door,3,open'", "id: 2 sensibility_change: 'mara,2,5'"});
    // The rows must be in place before this, since Init reads the feelings the characters begin
    // with. It also resets the one manager that all these tests share.
    people->Init();
  }
  const Ptr<SensibilityEventManager> people = SensibilityEventManager::Instance();
};

TEST_F(Sensibility, DeedsReachFriendsAndBringTalks) {
  EXPECT_EQ(people->GetSensibility("mara"), 10);
  // Row 1 names nobody in its first part, so the name given here fills in: mara goes from 10 to
  // 15. Its second part sets the sign "door" to "open".
  people->SensibilityChange(1, "mara", true);
  EXPECT_EQ(people->GetSensibility("mara"), 15);
  EXPECT_EQ(people->GetSensibility("odd"), 3) << "a friend of hers";
  EXPECT_EQ(people->GetEventSign("door"), "open");
  // Row 2 names mara itself, so the name may stay empty. Her 15 falls to 10, while odd gains 3 as
  // before.
  people->SensibilityChange(2, "", true);
  EXPECT_EQ(people->GetSensibility("mara"), 10);
  EXPECT_EQ(people->GetSensibility("odd"), 6) << "what she loses, he gains";
  // Brings mara back to 15, the rank that event 1 asks for, and so its talk 501 can come.
  people->SensibilityChange(1, "mara", true);
  EXPECT_TRUE(people->TriggerSensilityEvent("mara"));
  EXPECT_EQ(people->GetEventSign("plotSensibility501"), "1");
  EXPECT_TRUE(people->IsTrigger("mara")) << "one talk a run";
  EXPECT_EQ(people->SensibilityEventLog(), std::vector<std::string>{"mara:501"});
  EXPECT_FALSE(people->MainCityTriggerSensilityEvent());
  people->ClearAllTrigger();
  EXPECT_FALSE(people->IsTrigger("mara"));
}

TEST_F(Sensibility, AnotherRoleIsAStranger) {
  people->SensibilityChange(1, "mara", true);
  auto store = Store();
  // With the cache and the role's signs gone, Init has just the table to go by, and mara is at 10
  // instead of 15.
  store->CacheClear();
  store->RoleBaseInfo->clear_sign_infos();
  people->Init();
  EXPECT_EQ(people->NpcEventsDic().at("mara").SenbilityNum, 10);
}

TEST_F(Sensibility, ConditionsCompareFeelingsAndSigns) {
  people->SaveEventSign("landfall", "looked");
  struct {
    const char* need;
    // Mara stands at 10 and odd at 0. "mara,10" shows that reaching the number is enough. In
    // "1,mara,10;2,odd,mara" the first part holds but 0 isn't above 10, and one failing part fails
    // the whole. Kind 5 compares a sign with a text, and an empty condition holds.
    bool holds;
  } cases[] = {{"mara,10", true},           {"mara,11", false},       {"1,mara,10;2,odd,mara", false},
               {"2,mara,odd", true},        {"3,odd,0", true},        {"4,mara,odd", false},
               {"5,landfall,looked", true}, {"5,landfall,no", false}, {"", true}};
  for (auto& row : cases) {
    Data::SensibilityCds cds;
    cds.set_sensibility_need(row.need);
    EXPECT_EQ(people->CheckSensibilityCds(&cds), row.holds) << row.need;
  }
}

}  // namespace
