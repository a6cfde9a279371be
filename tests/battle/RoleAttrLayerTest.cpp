/*
 * Tests the arithmetic on layers of role attributes: raising them by a wash type, as an amount or
 * as a share, reading one back, and summing the layers of a role. The sum also yields the fight
 * force, which is weighted by a score table and written back into the base layer.
 */
#include "battle/unit/RoleAttrLayer.h"

#include "com/com_role.pb.h"
#include "cs/cs_equip.pb.h"
#include "data/data_attribute_score.pb.h"
#include "tests/data/Tables.h"

namespace {

using namespace Proto::CS;
using Proto::Com::RoleAttrInfo;
using Proto::Com::RoleAttrLayer;

class RoleAttrLayerTest : public TablesTest {};

TEST_F(RoleAttrLayerTest, RaisesByType) {
  RoleAttrLayer layer;
  layer.set_attack(101);
  AddAttrByEquipWashType(layer, EWT_FullResis, 5);
  AddAttrByEquipWashType(layer, EWT_AllResistance, 7);
  AddAttrByEquipWashType(layer, EWT_None, 9);
  // One type may raise several fields: 5 on each of four reductions makes 20, and 7 on two
  // resistances makes 14. EWT_None adds nothing.
  EXPECT_EQ(layer.ice_reduction() + layer.fire_reduction() + layer.poison_reduction() + layer.electric_reduction(), 20);
  EXPECT_EQ(layer.frost_resistance() + layer.electrified_resistance(), 14);
  EXPECT_EQ(layer.phy_reduction(), 0);

  // Shares are in thousandths. 151.5 and 50.5 round up to 152 and 51. A share below -90000 is
  // ignored, while -90000 itself still counts: 101 - 9090 = -8989.
  const std::pair<int32, int32> shares[] = {{500, 152}, {-500, 51}, {-90001, 101}, {-90000, -8989}};
  for (auto [share, attack] : shares) {
    RoleAttrLayer copy = layer;
    AddAttrPercentByEquipWashType(copy, EWT_Damage, share);
    EXPECT_EQ(copy.attack(), attack) << share;
  }

  layer.set_item_drop_probability(1);
  layer.set_gold_drop_probability(0.75f);
  EXPECT_EQ(GetAttrByType(layer, EWT_Damage), 101);
  EXPECT_EQ(GetAttrByType(layer, EWT_ItemDropProbability), -1);
  // The result is an integer, so 0.75 is cut to 0; -1 is the answer for types that can't be read
  // this way.
  EXPECT_EQ(GetAttrByType(layer, EWT_GoldDropProbability), 0);
  EXPECT_EQ(GetAttrByType(layer, EWT_FullResis), -1);
}

TEST_F(RoleAttrLayerTest, AShareOfOtherLayersCanBeTakenOffAgain) {
  RoleAttrLayer base, equip, append;
  base.set_attack(60);
  equip.set_attack(41);
  append.set_attack(7);
  // The share is taken of 60 + 41 and not of the 7 already there. 50.5 counts as 51 in both
  // directions, or the bonus would leave a remainder.
  AddAttrPercentByEquipWashType(append, base, equip, EWT_Damage, 500);
  EXPECT_EQ(append.attack(), 7 + 51);
  AddAttrPercentByEquipWashType(append, base, equip, EWT_Damage, -500);
  EXPECT_EQ(append.attack(), 7);
}

TEST_F(RoleAttrLayerTest, OnlyTheRolesOwnLayerCountsForTheFightForce) {
  Put<Data::AttributeScore>("attribute_score", {"attribute_type: 1 score: 0.5", "attribute_type: 4 score: -2"});
  RoleAttrInfo info;
  info.mutable_base_layer()->set_hp(3);
  info.mutable_base_layer()->set_attack(10);
  // Speed has no score and adds nothing, attack counts fully without a row, and the old fight
  // force is replaced.
  info.mutable_base_layer()->set_speed(1000);
  info.mutable_base_layer()->set_fight_force(12345);
  info.mutable_equip_layer()->set_attack(500);
  info.mutable_equip_append_layer()->set_hit_probability(0.5f);
  const RoleAttrLayer sum = BaseSumLayer(info);
  EXPECT_EQ(sum.attack(), 510);
  EXPECT_EQ(sum.hit_probability(), 0.5f);
  EXPECT_EQ(sum.fight_force(), 11);  // 1.5 and 10, rounded down
  EXPECT_EQ(info.base_layer().fight_force(), 11);

  info.mutable_base_layer()->set_crit(6);
  // 11.5 - 6 * 2 = -0.5 goes down to -1, not towards zero.
  EXPECT_EQ(FightForce(info), -1);  // -0.5
}

}  // namespace
