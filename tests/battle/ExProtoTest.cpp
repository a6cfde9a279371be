/*
 * Checks the helpers that turn data rows into attribute layers and a user component into a PVP
 * role. The tests fill a few columns by hand and compare the resulting fields, while Filled sets a
 * row through reflection so that the number of converted fields can be counted. No state passes
 * from one test to the next.
 */
#include "battle/unit/ExProto.h"

#include "com/com_role.pb.h"
#include "cs/cs_pvp_system.pb.h"
#include "data/data_role_exlv_property.pb.h"
#include "data/data_role_property.pb.h"
#include "engine/scene/SceneObject.h"
#include "features/session/NetworkUserData.h"

namespace {

// Every int32 column of a row, its number times ten.
template <class Row>
Row Filled() {
  Row row;
  for (int i = 0; i < Row::descriptor()->field_count(); i++) {
    auto* field = Row::descriptor()->field(i);
    // SetInt32 must not meet a repeated field or one of another type, so both are skipped and stay
    // unset.
    if (field->cpp_type() == field->CPPTYPE_INT32 && !field->is_repeated())
      row.GetReflection()->SetInt32(&row, field, 10 * field->number());
  }
  return row;
}

TEST(ExProto, LayersComeFromTheirRows) {
  Data::RoleProperty row;
  row.set_sp_base(100);
  row.set_sp_growup(20);
  row.set_item_drop_probability(5);
  row.set_crit_def(7);
  auto layer = ExProto::GetRoleAttrLayer(row);
  // Base plus one step of growth: 100 + 20.
  EXPECT_EQ(layer.sp(), 120);
  EXPECT_EQ(layer.item_drop_probability(), 5.0f);
  EXPECT_EQ(layer.crit_resis(), 7);

  // All 40 are filled, and only fight_force stays.
  layer.set_fight_force(5000);
  // Field numbers start at 1, so no filled column is zero and ListFields counts each one that was
  // copied.
  ExProto::InitRoleAttrLayer(layer, Filled<Data::RoleProperty>());
  std::vector<const google::protobuf::FieldDescriptor*> set;
  layer.GetReflection()->ListFields(layer, &set);
  EXPECT_EQ(set.size(), 41u);
  ExProto::ClearRoleAttrLayer(layer);
  set.clear();
  layer.GetReflection()->ListFields(layer, &set);
  EXPECT_EQ(set.size(), 1u);
  EXPECT_EQ(layer.fight_force(), 5000);
}

TEST(ExProto, ExtraLevelsAddUp) {
  Data::RoleExlvProperty gains;
  gains.set_phy_bonus(10);
  gains.set_toughness_base(2);
  gains.set_toughness_growup(3);
  gains.set_hit_probability(1);
  Proto::Com::RoleAttrLayer layer;
  layer.set_toughness(1);
  // Zero levels or no row at all must leave the layer as it was.
  ExProto::RoleAttrLayerAddExlvAttr(layer, &gains, 0);
  ExProto::RoleAttrLayerAddExlvAttr(layer, nullptr, 9);
  EXPECT_EQ(layer.toughness(), 1);
  ExProto::RoleAttrLayerAddExlvAttr(layer, &gains, 4);
  EXPECT_EQ(layer.phy_bonus(), 40);
  // Base and growth both count per level, on top of what was there: 1 + 4 * (2 + 3) = 21.
  EXPECT_EQ(layer.toughness(), 21);
  EXPECT_EQ(layer.hit_probability(), 4.0f);
}

TEST(ExProto, AUnionAddsOrReplaces) {
  Proto::Com::RoleAttrLayer layer;
  layer.set_hp(50);
  layer.set_frost_resistance(3);
  Data::RoleProperty row;
  row.set_hp(100);
  row.set_frost_resistance(7);
  // Health is summed, 50 + 100, but the resistance takes the row's 7 instead of growing to 10.
  ExProto::UnionRoleAttrLayer(layer, row);
  EXPECT_EQ(layer.hp(), 150);
  EXPECT_EQ(layer.frost_resistance(), 7);
}

TEST(ExProto, RoomMembersBecomePvpRoles) {
  EXPECT_FALSE(ExProto::GetPVPRoleInfo(nullptr));
  auto user = SceneObject::Create()->Add<NetworkUserData>();
  user->UID = 77;
  user->JobId = 2;
  auto info = ExProto::GetPVPRoleInfo(user);
  EXPECT_EQ(info->uid(), 77u);
  EXPECT_EQ(info->job_sign(), 2);
  EXPECT_TRUE(info->is_real_role());
  // The user component gives no rank, so the field stays unset rather than zero.
  EXPECT_FALSE(info->has_cur_rank());
}

}  // namespace
