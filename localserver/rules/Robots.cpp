/*
 * Creates the robot players from a fixed table and gives them levels, equipment, story progress
 * and climbing scores. SeedRobots finds or adds each role; worn equipment is the sign that it has
 * been set up before, and then only its cloister level and story are set again. Everything derives
 * from the robot's level and its index in the table, so the order of the table matters.
 */
#include "localserver/rules/Robots.h"

#include "com/com_instance.pb.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_equip.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_instance.pb.h"
#include "localserver/Roles.h"
#include "localserver/Tables.h"
#include "localserver/rules/Goods.h"
#include "localserver/rules/Pieces.h"
#include "localserver/rules/Power.h"

namespace local {

namespace {

const ServerTable<Data::Equip> kEquips("equip");
const ServerTable<Data::Instance> kLevels("instance");

struct Robot {
  const char* name;
  int32 job, level;
};
constexpr Robot kTable[] = {
    {"Hild", kMaren, 3},    {"Torvald", kGorran, 5}, {"Ysolt", kSable, 8},     {"Garrick", kGorran, 12},
    {"Linnet", kMaren, 18}, {"Ragna", kSable, 27},   {"Oswin", kSable, 4},     {"Fenna", kMaren, 6},
    {"Ulric", kGorran, 10}, {"Sunniva", kSable, 15}, {"Brannoc", kGorran, 22}, {"Thessaly", kMaren, 30},
};
// Ids run from kFirstRobot over kRobots numbers, and the loop below indexes the table with them,
// so both must have the same size.
static_assert(std::size(kTable) == kRobots);

// Gives a robot one of three plain sets, by its level. Nothing of it is left to chance: clients rate power by it.
void Equip(Role& role) {
  struct Set {
    int32 fromLevel, first;
  };
  constexpr Set kSets[] = {{15, 10401001}, {6, 10301001}, {1, 10201001}};
  constexpr int32 kPieces = 6, kNextPlace = 1000;
  const int32 level = role.info->level();
  // The sets are sorted from the highest level down, so the first match is the best one. Level 12
  // misses 15 and takes the set from 6 on, with the pieces 10301001, 10302001 and so on to
  // 10306001. A level below 1 would match none.
  const Set& chosen = *std::ranges::find_if(kSets, [=](auto& set) { return level >= set.fromLevel; });
  std::vector<Goods> set;
  for (int32 i = 0; i < kPieces; i++) set.push_back({chosen.first + kNextPlace * i, 1});
  Endow(role, set);
  Dress(role);
  for (auto& piece : *role.worn->mutable_equip_infos()) {
    auto& spec = *piece.mutable_equip_spec_info();
    spec.clear_pre_entry_info();
    spec.clear_post_entry_info();
    spec.clear_spe_entry_info();
    // The top of the range replaces whatever value the piece was given.
    spec.mutable_base_stats(0)->set_val(RangeOf(*kEquips.Find(piece.item_info().data_id()), piece).most);
  }
  // Must come last: it rates the pieces as they are now.
  role.info->set_combat_power(MostPower(role));
}

// A robot has won the first levels of the story: one for every three levels of his own.
void Travel(Role& role, int32 count) {
  constexpr int32 kIntroduction = 100;  // a chapter
  auto& chapters = *role.chapters[0];
  chapters.clear_info();
  for (auto& level : kLevels.Rows()) {
    const bool isStory = level.chapter_type() == Proto::CS::IT_General && level.chapter_id() > kIntroduction;
    if (!isStory || level.diffcult() != 1) continue;
    // Tested before the level is added: a count of 1 adds the first level and returns at the
    // second.
    if (count-- == 0) return;
    auto& chapter = *chapters.add_info();
    chapter.set_chapter_id(level.chapter_id());
    auto& won = *chapter.add_instance_list();
    won.set_instance_id(level.id());
    won.set_pass_star(Proto::Com::StarThree);
  }
}

}  // namespace

void SeedRobots(Roles& roles) {
  for (int32 i = 0; i < kRobots; i++) {
    const uint64 id = kFirstRobot + static_cast<uint64>(i);
    const Robot& robot = kTable[i];
    Role* known = roles.Find(id);
    Role& role = known ? *known : roles.Add(id, "", robot.name, robot.job);
    role.info->set_endless_cloister_level(robot.level / 4);
    Travel(role, robot.level / 3);
    if (!role.worn->equip_infos().empty()) continue;
    // For Ysolt, with level 8 and index 2, floor 1 scores 40000 + 6000 + 2740 = 48740 and floor 2
    // scores 54740. The index keeps robots apart on the same floor.
    for (auto& climb : role.climbs)
      for (int32 floor = 1; floor <= robot.level / 4; floor++) climb[floor] = 40000 + 6000 * floor + 1370 * i;
    auto& info = *role.info;
    // Equip chooses the set and reckons the power by this level, so it has to be set first.
    info.set_level(robot.level);
    info.set_camp(i < kRobots / 2 ? 1 : 2);
    Equip(role);
    roles.Save(id);
  }
}

}  // namespace local
