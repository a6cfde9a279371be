#include "localserver/rules/Robots.h"

#include "com/com_role.pb.h"
#include "localserver/Roles.h"

namespace local {

namespace {

struct Robot {
  const char* name;
  int32 job, level, power;
};
constexpr Robot kTable[] = {
    {"Hild", 1003, 3, 460},     {"Torvald", 1006, 5, 980},   {"Ysolt", 1009, 8, 1750},    {"Garrick", 1006, 12, 3100},
    {"Linnet", 1003, 18, 5600}, {"Ragna", 1009, 27, 11200},  {"Oswin", 1009, 4, 720},     {"Fenna", 1003, 6, 1240},
    {"Ulric", 1006, 10, 2300},  {"Sunniva", 1009, 15, 4200}, {"Brannoc", 1006, 22, 7900}, {"Thessaly", 1003, 30, 13800},
};
static_assert(std::size(kTable) == kRobots);

}  // namespace

void SeedRobots(Roles& roles) {
  for (int32 i = 0; i < kRobots; i++) {
    const uint64 id = kFirstRobot + static_cast<uint64>(i);
    if (roles.Find(id)) continue;
    const Robot& robot = kTable[i];
    Role& role = roles.Add(id, "", robot.name, robot.job);
    for (auto& climb : role.climbs)
      for (int32 floor = 1; floor <= robot.level / 4; floor++) climb[floor] = 40000 + 6000 * floor + 1370 * i;
    auto& info = *role.info;
    info.set_level(robot.level);
    info.set_combat_power(robot.power);
    info.set_camp(i < kRobots / 2 ? 1 : 2);
    roles.Save(id);
  }
}

}  // namespace local
