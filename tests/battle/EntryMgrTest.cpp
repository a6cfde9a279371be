/*
 * Checks how a role's affixes are gathered from what it wears and places: equipment, suits, soul
 * cores and their yokes. Wear and Place fill the same store that EntryMgr reads, and Attack has
 * everything summed up from there. Attributes that need no trigger end up in the equipment layer
 * of the role's attributes, while other affixes are kept for the fighter. Since the sum is made
 * afresh with each call, a test can change the store and ask again.
 */
#include "battle/entries/EntryMgr.h"

#include "battle/entries/EntryItem.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_skill.pb.h"
#include "data/data_suit.pb.h"
#include "data/data_yoke.pb.h"
#include "features/items/RoleBagItemVo.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "tests/data/Tables.h"

namespace {

// A role that wears what a test gives it. Affix 1 is 10 points of attack, 2 is 100 per mille of it, 3 waits for a hit.
class EntryMgrTest : public TablesTest {
 protected:
  EntryMgrTest() {
    Put<Data::AttributeEntry>("attribute_entry", {"id: 1 attribute_type: 2 pram_min: 10 pram_max: 10 pram_type: 1",
                                                  "id: 2 attribute_type: 2 pram_min: 100 pram_max: 100 pram_type: 2"});
    Put<Data::FunctionEntry>("function_entry", {"id: 1 function_type: 15 function_pram: '2' variable_pramax: 1",
                                                "id: 2 function_type: 37 variable_type: 1 function_pram: '0;2'",
                                                "id: 3 function_type: 35 variable_type: 2 variable_pram: 50",
                                                "id: 4 function_type: 5", "id: 5 function_type: 32"});
    Put<Data::Entry>(
        "entry",
        {"id: 1 entry_type: 1 entry_pram: 1 battle_level: 3", "id: 2 entry_type: 1 entry_pram: 2 battle_level: 4",
         "id: 3 entry_type: 1 entry_pram: 1 trigger_event: 5", "id: 4 entry_type: 3 entry_pram: 1",
         "id: 5 entry_type: 3 entry_pram: 2", "id: 6 entry_type: 3 entry_pram: 3 trigger_event: 14",
         "id: 7 entry_type: 3 entry_pram: 4", "id: 8 entry_type: 3 entry_pram: 5"});
    // The 'x' is no number and must be passed over without losing the 1 before it.
    Put<Data::Suit>("suit", {"id: 1 wear_count: 2 entry_id: '1,x'", "id: 1 wear_count: 3 entry_id: '2,7'"});
    Put<Data::Soulcore>(
        "soulcore",
        {"id: 1 yoke_id: 9 attribute1_type: 1 attribute1_add: 5 skill1_star: 2 skill1_id: 1", "id: 2 yoke_id: 9"});
    Put<Data::SoulcoreSkill>("soulcore_skill", {"id: 1 entry_id: '6' skill_upgrade: '20'"});
    Put<Data::SkillTree>("skill_tree", {"leaf_id: 77 skill_id: 700 job: 1003"});
    Put<Data::Yoke>("yoke", {"id: 9 effect_star: 1 effect: '1'", "id: 9 effect_star: 3 effect: '2'",
                             "id: 9 effect_star: 5 effect: '2,2'"});
    store->isCogLimitTag = true;  // without talents
    store->RoleBaseInfo->set_role_job(1003);
    store->RoleBaseInfo->set_level(10);
  }

  // Puts on one more piece. Its place is the number of pieces so far, so no call replaces an
  // earlier one.
  void Wear(std::initializer_list<int32> entries, int32 suit = 0) {
    auto piece = MakeShared<RoleBagItemVo>();
    equips.push_back(std::make_unique<Data::Equip>());
    piece->eData = equips.back().get();
    piece->eData->set_suit_id(suit);
    piece->eInfo = MakeShared<Proto::Com::EquipInfo>();
    for (int32 id : entries) {
      auto* entry = piece->eInfo->mutable_equip_spec_info()->mutable_pre_entry_info()->add_entry_stats();
      entry->set_entry_id(id);
      // Attributes get a value of 10, also affix 2, whose row would allow 100; functions get 1.
      entry->set_val(data->GetEntryById(id)->entry_type() == 1 ? 10 : 1);
    }
    store->EquipsOnBody()[equips.size()] = piece;
  }
  // A core counts when it is in the bag, sits on a skill and is linked to a leaf, so all three are
  // filled in.
  void Place(int32 core, int32 star, int32 skillLevel) {
    auto item = MakeShared<SoulCoreItemVo>();
    item->sData = data->GetSoulcoreInfo(core);
    item->sInfo = MakeShared<SoulCoreInfo>();
    item->sInfo->Id = item->sInfo->DataId = core;
    item->sInfo->Lv = 1;
    item->sInfo->StarLv = star;
    item->sInfo->sk1 = MakeShared<SoulCoreSkill>();
    item->sInfo->sk1->lv = skillLevel;
    store->SoulCoreBagitems()[core] = item;
    store->SoulCoresOnSkills()[core] = MakeShared<SoulCoreLinkInfo>(SoulCoreLinkInfo{core, 1, core, 0});
    // Leaf 77 leads to skill 700 for the job the role has, which is where the cooldown of the
    // core's skill shows up.
    store->SkillLinkDic()[1][core] = 77;
  }
  // Shares are taken of the base layer, and the result is read from the layer of the equipment.
  // The message is new each time, so earlier sums don't carry over.
  int32 Attack(int32 base) {
    Proto::Com::RoleAttrInfo attributes;
    attributes.mutable_base_layer()->set_attack(base);
    affixes->AddEntryAttr(attributes, true);
    return attributes.equip_layer().attack();
  }

  // These two are set before the body of the constructor runs, which already uses store. Their
  // order matters, as affixes comes from store.
  const Ptr<NetDataMgr> store = Store();
  const Shared<EntryMgr> affixes = store->EntryMgr();
  // The pieces point at these rows without owning them. Each row has its own allocation, so it
  // stays in place when the vector grows.
  std::vector<std::unique_ptr<Data::Equip>> equips;
};

TEST_F(EntryMgrTest, PlainAttributesAreSummedTheRestGoesToTheFighter) {
  Wear({1, 1, 3, 7});
  Wear({1, 2});
  EXPECT_EQ(Attack(1000), 40);  // 10 per mille of 1000, and three times 10
  std::vector<int32> handedOver;
  for (auto& entry : affixes->GetRoleTrggierEntry(false)) handedOver.push_back(entry->entry_id());
  EXPECT_EQ(handedOver, (std::vector{3, 7}));
  EXPECT_EQ(affixes->DicEntry.at(1)->val(), 30);
}

TEST_F(EntryMgrTest, SuitsMayCountMorePieces) {
  Wear({}, 1);
  Wear({}, 1);
  EXPECT_EQ(Attack(1000), 10);
  EXPECT_TRUE(affixes->GetRoleTrggierEntry(false).empty());
  // Affix 4 lets two pieces count as three. The suit then adds affix 2 at its full 100
  // thousandths, 100 of 1000, and affix 7 is the one kept for the fighter.
  Wear({4});
  EXPECT_EQ(Attack(1000), 110);  // those of three pieces, too
  EXPECT_EQ(affixes->GetRoleTrggierEntry(false).size(), 1);
  // With the third piece really there the same step is reached, and nothing is given twice.
  Wear({}, 1);
  EXPECT_EQ(Attack(1000), 110);
  EXPECT_EQ(affixes->fightLevel, 7);  // of both
}

TEST_F(EntryMgrTest, SoulCoresGiveAttributesSkillsAndYokes) {
  Place(1, 4, 3);
  EXPECT_EQ(Attack(1000), 10);
  EXPECT_EQ(store->DependSoulcoreEntry.at(1).at(1).at(0)->EntryVal(), 90);  // 50, and 20 for each further level
  // 90 thousandths, for the skill that the core is linked to.
  EXPECT_FLOAT_EQ(affixes->soulSkillCdLess.at(700).percentAdd, 0.09f);

  Place(2, 3, 0);  // completes the yoke, with three stars
  EXPECT_EQ(Attack(1000), 110);
  // The lowest star decides. Core 1 still has four, but with a core of none the step of three
  // stars is lost.
  store->SoulCoreBagitems().at(2)->sInfo->StarLv = 0;
  EXPECT_EQ(Attack(1000), 10);

  Wear({5, 8});  // 1 for each soul core, and they are a level higher
  // 10 as before, 2 for the two cores, and 5 for the further level of core 1, its attribute1_add.
  EXPECT_EQ(Attack(1000), 17);
}

}  // namespace
