/*
 * Checks which entities a row of target selection lets through: by camp, by distance, and by a
 * condition on health, states, tags or buffs. Small fighters with a unit and a position of their
 * own take the place of full entities, so no scene or model is needed. Passes fills in a row and
 * hands it with the condition to Ex::CheckTargetCondition, while camp and distance are asked of Ex
 * directly. A condition is text, and the row's screen number decides how it is read.
 */
#include "battle/entries/TargetFilter.h"

#include <gtest/gtest.h>

#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entries/BuffItem.h"
#include "battle/entries/EntryControl.h"
#include "battle/skill/ElementResist.h"
#include "battle/unit/UnitBaseInfo.h"
#include "com/com_role.pb.h"
#include "data/TableEnums.h"
#include "data/data_buff_entry.pb.h"
#include "data/data_selection_target.pb.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// A unit with chosen health and nothing from the tables. The maximum goes into the base layer
// first, since current health is set against it.
struct Unit final : UnitBaseInfo {
  Unit(int32 hp, int32 hpMax) {
    RoleNetInfo().mutable_base_layer()->set_hp(hpMax);
    // The result is dropped: the call is made for its effect on the unit before SetHp.
    HpMax();
    SetHp(hp);
    // The checks of elements reach through this entity, so it must exist.
    erEntity_ = std::make_unique<ElementResistEntity>();
  }
};

// Works over both kinds of entity, so the same helpers serve players and monsters. The unit is a
// member, and handles to it are good for as long as the fighter lives.
template <class Base>
struct Fighter final : Base {
  explicit Fighter(int32 current, int32 maximum = 1000, Vector3 position = {})
      : unit(current, maximum), position(position) {}
  Unit unit;
  Vector3 position;
  // The method is const but has to give out a unit that can be changed. The cast is sound because
  // the fighters here are not const objects.
  Handle<UnitBaseInfo> GetUnitInfo() const override { return const_cast<Unit*>(&unit); }
  Vector3 GetPos() const override { return position; }
};
using Player = Fighter<EntityBase>;
using Monster = Fighter<EntityMonsterNormal>;

// The row's target object follows from the last argument: 1 with someone to compare to, 0 without.
bool Passes(int32 screen, const char* condition, EntityBase& entity, EntityBase* compared = nullptr) {
  Data::SelectionTarget row;
  row.set_target_screen(screen);
  row.set_target_object(compared ? 1 : 0);
  return Ex::CheckTargetCondition(&row, condition, &entity, compared);
}

TEST(TargetFilter, ByCamp) {
  Player owner(1), other(1);
  other.unit.Kyv2NewCamp = owner.unit.Kyv2NewCamp = Data::CampFRIENDLY;
  // Joins the names of all selections that accept the target, in the order of the list, so that
  // one string shows both what passes and what does not.
  auto passing = [&](EntityBase& target) {
    std::string names;
    for (auto selection : {TargetSelection::Self, TargetSelection::FriendTagrget, TargetSelection::EnemyTarget,
                           TargetSelection::All, TargetSelection::FriendAndSelf})
      if (Ex::CheckTargetByCamp(&owner, &target, selection)) names += NameOf(selection) + " ";
    return names;
  };
  EXPECT_EQ(passing(owner), "Self All FriendAndSelf ");
  EXPECT_EQ(passing(other), "FriendTagrget All FriendAndSelf ");
  other.unit.Kyv2NewCamp = Data::CampENERMY;
  EXPECT_EQ(passing(other), "EnemyTarget All ");
}

TEST(TargetFilter, KeepsThoseNearEnoughInTheirOrder) {
  // Distances from the origin are 5, about 5.1 (the root of 26) and 1.
  Player near(1, 1, {3, 4, 0}), far(1, 1, {3, 4, 1}), nearer(1, 1, {1, 0, 0});
  Data::SelectionTarget row;
  row.set_selection_area(5);
  std::vector<Handle<EntityBase>> entities = {&near, &far, &nearer};
  Ex::TargetFilter(&row, entities, nullptr, Vector3::zero);
  // Exactly 5 is still inside. The list is filtered in place and not sorted: the one at 5 stays
  // ahead of the one at 1.
  EXPECT_EQ(entities, (std::vector<Handle<EntityBase>>{&near, &nearer}));
  // An area of 0 sets no limit, so even a point 1000 away will do.
  row.set_selection_area(0);
  EXPECT_TRUE(Ex::CheckFilter(&row, &far, nullptr, {1000, 0, 0}));
  // Without a row nobody is chosen, and the list is emptied.
  Ex::TargetFilter(nullptr, entities, nullptr, Vector3::zero);
  EXPECT_TRUE(entities.empty());
}

TEST(TargetFilter, ByAttribute) {
  // Has no health at all but a maximum of 500, which shows that comparisons go by the maximum.
  Player compared(0, 500);
  // A third field of 2 makes the amount thousandths, 0 makes it plain. "4;1;2;300" allows 300 of
  // 1000 and not 301. Against the other's 500, "1;1;0;100" needs more than 600, "2;1;2;100" less
  // than 500 - 50 = 450, and "7;1;0;10;500" accepts 490 but not 511.
  struct {
    const char* condition;
    int32 current;
    bool isRelative, passes;
  } cases[] = {
      {"4;1;2;300", 300, false, true},     {"4;1;2;300", 301, false, false},  // at most 30 % of its maximum
      {"5;1;0;300", 300, false, true},     {"6;1;0;300", 300, false, false},
      {"7;1;2;100;200", 200, false, true}, {"7;1;2;100;200", 201, false, false},
      {"1;1;0;100", 601, true, true},      {"1;1;0;100", 600, true, false},  // above the other's maximum + 100
      {"2;1;2;100", 449, true, true},      {"2;1;2;100", 450, true, false},
      {"7;1;0;10;500", 490, true, true},   {"7;1;0;10;500", 511, true, false},
      {"9;1;0;100", 100, false, false},
  };
  for (auto& c : cases) {
    Player player(c.current);
    EXPECT_EQ(Passes(1, c.condition, player, c.isRelative ? &compared : nullptr), c.passes)
        << c.condition << " at " << c.current;
  }
  Console::Recording log;
  // One field short: the answer is no, with a message that holds the row's id, which is 0 as none
  // was set.
  EXPECT_FALSE(Passes(1, "4;1;2", compared));
  EXPECT_TRUE(log.Has("selection of targets is misconfigured: 0"));
}

TEST(TargetFilter, ByStateTagAndBuff) {
  Player player(1);
  Monster monster(1);
  EXPECT_TRUE(Passes(0, "", player));
  // Screen 0 asks for nothing and accepts everyone; an unknown screen accepts nobody.
  EXPECT_FALSE(Passes(6, "0", player));

  EXPECT_FALSE(Passes(2, "0", player));
  player.unit.SetRoleBuffState(3, true);
  // 0 stands for whichever state, but needs at least one: it failed before state 3 was set. Text
  // that is no number fails as well.
  EXPECT_TRUE(Passes(2, "0", player) && Passes(2, "3", player));
  EXPECT_FALSE(Passes(2, "4", player) || Passes(2, "x", player));

  player.unit.erEntity()->FireResist()->ERStatus = ELEMENT_RESIST_STATUS::NORMAL;
  // The codes act as if the hundreds named the element and the rest its status, with 0 for
  // whichever: 102, 100, 2 and 0 fit this unit, while 202 and 200 ask for another element and 1
  // for another status.
  for (auto code : {"0", "102", "2", "100"}) EXPECT_TRUE(Passes(3, code, player)) << code;
  for (auto code : {"202", "1", "200", ""}) EXPECT_FALSE(Passes(3, code, player)) << code;

  // A player has no tag, and the monster none as yet, so even 0, which takes whichever tag there
  // is, fails for both.
  EXPECT_FALSE(Passes(4, "0", player) || Passes(4, "0", monster));
  monster.monsterTag = 7;
  EXPECT_TRUE(Passes(4, "0", monster) && Passes(4, "7", monster));
  EXPECT_FALSE(Passes(4, "8", monster));

  Data::BuffEntry other, row;
  row.set_type(12);
  // This row keeps the default type and comes first, so the search has to go on past it. Buffs are
  // matched by the type in their row, 12, and not by their key, 2.
  player.unit.EntryControl()->BuffDic[1] = MakeShared<BuffItem>(&other, nullptr, nullptr);
  player.unit.EntryControl()->BuffDic[2] = MakeShared<BuffItem>(&row, nullptr, nullptr);
  EXPECT_TRUE(Passes(5, "12", player));
  EXPECT_FALSE(Passes(5, "13", player));
}

}  // namespace
