/*
 * Checks how another player's attributes and affix effects are worked out from his role message
 * and the data tables. Equipment and soul cores feed the attribute layers; effects that are not
 * plain attributes come out in entries, and those tied to a linked skill or a yoke in depend,
 * under two keys. The fixture supplies small round table values, so the expected sums can be
 * followed by hand.
 */
#include "app/OtherRoles.h"

#include "battle/entries/EntryItem.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_login.pb.h"
#include "data/Tables.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_attribute_score.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_global.pb.h"
#include "data/data_role_property.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_progress_consum.pb.h"
#include "data/data_soulcore_skill.pb.h"
#include "data/data_streng_consum.pb.h"
#include "data/data_suit.pb.h"
#include "data/data_yoke.pb.h"
#include "net/records/SoulCores.h"

namespace {

using Proto::Com::EntryAttr;
using Cores = std::vector<Shared<SoulCoreInfo>>;
using Places = std::vector<Shared<SoulCoreLinkInfo>>;

// Affixes 1 and 2 raise health by points and per mille, 3 gives the weapon an element, 5 and 6 go with a linked skill.
struct OtherRoleAttributes : TablesTest {
  OtherRoleAttributes() {
    Put<Data::RoleProperty>("role_property", {"id: 1003 level: 30 hp: 1000"});
    Put<Data::Entry>("entry", {"id: 1 entry_type: 1 entry_pram: 11", "id: 2 entry_type: 1 entry_pram: 12",
                               "id: 3 entry_type: 3 entry_pram: 21", "id: 4 entry_type: 3 entry_pram: 22",
                               "id: 5 entry_type: 1 entry_pram: 11 trigger_event: 13",
                               "id: 6 entry_type: 3 entry_pram: 22 trigger_event: 14"});
    // Affixes 1 and 5 both point to row 11, which adds points, and affix 2 to row 12, which adds
    // per mille.
    Put<Data::AttributeEntry>("attribute_entry", {"id: 11 attribute_type: 1 pram_type: 1 pram_max: 10",
                                                  "id: 12 attribute_type: 1 pram_type: 2"});
    Put<Data::FunctionEntry>("function_entry",
                             {"id: 21 function_type: 7", "id: 22 function_type: 5 variable_pram: 40"});
    // Job and level must match the role_property row above, from which the base layer takes its
    // 1000 health.
    role.mutable_roleinfo()->set_role_job(1003);
    role.mutable_roleinfo()->set_level(30);
  }

  // Adds one more piece with the given pairs of affix id and value. Pieces pile up over several
  // calls until equip_infos is cleared.
  void Wear(std::initializer_list<std::pair<int32, int32>> entries) {
    auto* piece = role.add_equip_infos();
    for (auto [id, value] : entries) {
      auto* entry = piece->mutable_equip_spec_info()->mutable_pre_entry_info()->add_entry_stats();
      entry->set_entry_id(id);
      entry->set_val(value);
    }
  }

  Proto::CS::OtherRoleInfoRes role;
  std::vector<Shared<EntryAttr>> entries, all;
  AppGlobal::DependEntries depend;
};

TEST_F(OtherRoleAttributes, AShareCountsOnlyWhatCameBeforeIt) {
  // In this order the share is taken from 1000 + 100, so 100 per mille gives 110 and the layer
  // 210. In the reverse order below it sees only the base 1000 and gives 100, for 200 in all.
  // Affix 99 has no table row and is dropped, which leaves three in all.
  Wear({{1, 100}, {2, 100}, {4, 7}, {99, 1}});
  auto attributes = AppGlobal::GetOtherRoleAttrInfo(role, entries, depend, &all);
  EXPECT_EQ(attributes->base_layer().hp(), 1000);
  EXPECT_EQ(attributes->equip_layer().hp(), 100 + 110);
  ASSERT_EQ(entries.size(), 1u);  // attributes are counted already
  EXPECT_EQ(entries[0]->entry_id(), 4);
  EXPECT_EQ(all.size(), 3u);

  role.clear_equip_infos();
  Wear({{2, 100}, {1, 100}});
  EXPECT_EQ(AppGlobal::GetOtherRoleAttrInfo(role, entries, depend)->equip_layer().hp(), 100 + 100);
}

// Whoever looks at him wears nothing.
TEST_F(OtherRoleAttributes, PiecesCountAsForgedAndAsASuit) {
  Put<Data::Equip>("equip", {"id: 7 suit_id: 5 wear_pos: 1 quality: 2 equip_level: 3", "id: 8 suit_id: 5 wear_pos: 2"});
  Put<Data::Suit>("suit", {"id: 5 wear_count: 2 entry_id: '3'"});
  // Matches piece 7 by position, quality, level and strengthening. Its score of 50, at 5 for a
  // point of health, adds 50 / 5 = 10; piece 8 finds no row and keeps its plain 100.
  Put<Data::StrengConsum>("streng_consum",
                          {"wear_pos: 1 quality: 2 equip_level: 3 streng_level: 2 streng_attribute_score: 50"});
  Put<Data::AttributeScore>("attribute_score", {"attribute_type: 1 score: 5"});
  for (int32 id : {7, 8}) {
    auto* piece = role.add_equip_infos();
    piece->mutable_item_info()->set_data_id(id);
    piece->mutable_equip_grow_info()->set_streng_level(2);
    auto* stat = piece->mutable_equip_spec_info()->add_base_stats();
    stat->set_type(1);
    stat->set_val(100);
  }
  EXPECT_EQ(AppGlobal::GetOtherRoleAttrInfo(role, entries, depend)->equip_layer().hp(), 100 + 10 + 100);
  // Both pieces belong to suit 5, which reaches its wear_count of 2 and brings in affix 3.
  ASSERT_EQ(entries.size(), 1u);
  EXPECT_EQ(entries[0]->entry_id(), 3);
}

TEST_F(OtherRoleAttributes, SoulCoresBringAttributesAndTheSkillsOfTheMainSlot) {
  // The attribute types name affixes: 1 is plain health, while 5 has a trigger event and therefore
  // ends up in depend. Both skill slots use skill 70, but the second needs five stars.
  Put<Data::Soulcore>("soulcore", {"id: 500 attribute1_type: 1 attribute1_add: 3 attribute2_type: 5"
                                   " skill1_id: 70 skill2_id: 70 skill2_star: 5"});
  Put<Data::SoulcoreProgressConsum>("soulcore_progress_consum", {"id: 500 progress_level: 1"
                                                                 " attribute1_ratio: 150 attribute2_ratio: 100"});
  // Only the 6 in the affix list is a number; the x must be skipped without losing the 6.
  Put<Data::SoulcoreSkill>("soulcore_skill", {"id: 70 entry_id: '6;x' skill_upgrade: '2;1'"});
  // The second core has a DataId without a table row and must contribute nothing.
  role.set_equiped_soulcore(
      R"([{"Id":8,"DataId":500,"Lv":2,"StarLv":4,"ProgLv":1,"sk1":{"lv":3},"sk2":{"lv":1}}, {"Id":9,"DataId":77}])");
  // Links core 8 to skill 1 at position 2 and returns the values found there. depend is reused
  // between calls, so the shorter second result also shows that earlier contents are dropped.
  auto values = [&](int32 index) {
    role.set_soulcore_link(R"([{"id":8,"link_id":1,"pos_id":2,"index":)" + std::to_string(index) + "}]");
    AppGlobal::GetOtherRoleAttrInfo(role, entries, depend, &all);
    std::vector<int32> values;
    for (auto& item : depend[1][2]) values.push_back(item->entryAttr->val());
    return values;
  };
  // The 10 comes from affix 5. Skill 70 at level 3 is two levels above the first, each worth 2, so
  // affix 6 gives 40 + 4 = 44. With index 1 the core is not in the main slot and the skill falls
  // away.
  EXPECT_EQ(values(0), (std::vector<int32>{10, 40 + 2 * 2}));  // its second skill opens with the fifth star
  // Integer arithmetic: 150 * 13 / 100 is 19.5 and is cut to 19.
  EXPECT_EQ(all[0]->val(), 150 * (3 + 10) / 100);
  EXPECT_EQ(values(1), std::vector<int32>{10});
  EXPECT_TRUE(entries.empty());
}

// As at home: affix 7 raises all cores by its value, 8 gives health for each core of type 1, 9 for any.
TEST_F(OtherRoleAttributes, CherishedCoresGiveMoreAndAffixesRaiseThem) {
  Put<Data::Entry>("entry", {"id: 1 entry_type: 1 entry_pram: 11", "id: 7 entry_type: 3 entry_pram: 32",
                             "id: 8 entry_type: 3 entry_pram: 37", "id: 9 entry_type: 3 entry_pram: 38"});
  // The rows for affixes 8 and 9 differ only in the first number of function_pram, where 1 asks
  // for cores of type 1 and 0 accepts any.
  Put<Data::FunctionEntry>("function_entry", {"id: 32 function_type: 32",
                                              "id: 37 function_type: 37 variable_type: 1"
                                              " function_pram: '1;1'",
                                              "id: 38 function_type: 37 variable_type: 1"
                                              " function_pram: '0;1'"});
  Put<Data::Soulcore>("soulcore", {"id: 500 type: 1 attribute1_type: 1 attribute1_add: 10",
                                   "id: 501 type: 1 attribute1_type: 1 attribute1_add: 10 is_cherish: true"});
  Put<Data::Global>("global", {"id: 80 value: '120'"});
  auto health = [&](int32 core) {
    role.set_equiped_soulcore(R"([{"Id":8,"Lv":2,"StarLv":1,"DataId":)" + std::to_string(core) + "}]");
    return AppGlobal::GetOtherRoleAttrInfo(role, entries, depend)->equip_layer().hp();
  };
  // A core at level 2 has its 10 plus one step of 10, which makes 20. The cherished one gets 120
  // percent of that, 24.
  EXPECT_EQ(health(500), 10 + 10);
  EXPECT_EQ(health(501), 24);
  Wear({{7, 3}, {8, 100}, {9, 1000}});
  // Affix 7 lifts the core from level 2 to 5, four steps above the first, so it gives 10 + 40 =
  // 50. The single core then earns 100 and 1000 from affixes 8 and 9, for 1150 in all.
  EXPECT_EQ(health(500), 10 + 4 * 10 + 100 + 1000);
}

TEST_F(OtherRoleAttributes, AYokeIsAsHighAsItsLowestMember) {
  Put<Data::Soulcore>("soulcore",
                      {"id: 1 yoke_id: 9", "id: 2 yoke_id: 9 cherish_id: 20", "id: 20 yoke_id: 9 is_cherish: true"});
  // The tiers are deliberately out of order, so the highest one reached has to be searched for,
  // not taken from the first match.
  Put<Data::Yoke>("yoke", {"id: 9 effect_star: 4", "id: 9 effect_star: 2 effect: '4'", "id: 9 effect_star: 6"});
  auto core = [](int32 dataId, int32 star) {
    SoulCoreInfo info;
    info.DataId = dataId;
    info.StarLv = star;
    return MakeShared<SoulCoreInfo>(info);
  };
  // First case: core 20 stands in for core 2, and the lowest star, 3, reaches the tier of 2.
  // Second: a member is lacking, so the yoke is inactive, yet the 5 stars of the one present still
  // name tier 4; DataId 0 is ignored. Third: both are there, but one star is below the lowest
  // tier.
  const struct {
    Cores cores;
    bool isActive;
    int32 star;
  } cases[] = {
      {{core(1, 6), core(20, 3)}, true, 2}, {{core(1, 5), core(0, 9)}, false, 4}, {{core(1, 1), core(2, 6)}, false, 0}};
  for (auto& [cores, isActive, star] : cases) {
    auto [active, tier] = AppGlobal::checkYokeActivedState(9, cores);
    EXPECT_EQ(active, isActive);
    EXPECT_EQ(tier ? tier->effect_star() : 0, star);
  }
  AppGlobal::GetEntryInSoulCore(cases[0].cores, {}, depend);
  ASSERT_EQ(depend[AppGlobal::kYokeLink][9].size(), 1u);
  // Tier 2 names affix 4, whose function row supplies the 40.
  EXPECT_EQ(depend[AppGlobal::kYokeLink][9][0]->entryAttr->val(), 40);
}

TEST_F(OtherRoleAttributes, InDuelsOnlyTheFirstWeaponElementCounts) {
  Wear({{1, 100}});
  Wear({{3, 1}, {4, 5}, {3, 2}});
  Wear({{3, 3}});
  std::vector<Shared<Proto::Com::EquipInfo>> pieces;
  for (auto& piece : role.equip_infos()) pieces.push_back(MakeShared<Proto::Com::EquipInfo>(piece));
  auto attributes = AppGlobal::GetPVPRoleAttrInfo(1003, 0, 30, 0, pieces, entries);
  EXPECT_EQ(attributes->base_layer().hp(), 1000);
  // Affix 1 would add 100 health, but a duel leaves the equipment layer at zero; only the base
  // layer counts.
  EXPECT_EQ(attributes->equip_layer().hp(), 0);
  ASSERT_EQ(entries.size(), 2u);
  // The value 2 occurs only in the middle piece, so the last piece's element has not displaced it.
  EXPECT_EQ(entries[1]->val(), 2);
}

}  // namespace
