/*
 * Rolls what a drop group yields for one job. DrawDrops rolls the chance of each line in the
 * group's row; a line that passes sends its weight group to DrawOne, which reads the choices
 * through ReadChoice and picks one by weight.
 */
#include "localserver/rules/Drops.h"

#include "com/com_drop_item.pb.h"
#include "core/ex/Parse.h"
#include "data/data_drop_group.pb.h"
#include "data/data_drop_weight_group.pb.h"
#include "lang/Text.h"
#include "localserver/Tables.h"
#include "localserver/rules/Pieces.h"

namespace local {

namespace {

const ServerTable<Data::DropGroup> kGroups("drop_group");
const ServerTable<Data::DropWeightGroup> kWeights("drop_weight_group");

struct Choice {
  Goods goods;
  int32 weight = 0;
};

// "1001$2$5$40": two to five of item 1001, with weight 40. "1&1001&1,2&1002&1,30": an item for each job.
Choice ReadChoice(const std::string& text, int32 job) {
  // The numbers from at up to end are id, count and perhaps an upper bound: "1001$2$40" has no
  // bound and gives exactly two.
  auto read = [](const std::vector<std::string>& numbers, size_t at, size_t end) {
    const int32 least = Ex::ParseInt(numbers[at + 1]);
    return Goods{Ex::ParseInt(numbers[at]), end > at + 2 ? Roll(least, Ex::ParseInt(numbers[at + 2])) : least};
  };
  Choice choice;
  const auto parts = Split(text, ',');
  if (parts.size() > 1) {
    // The weight counts even if no part names this job, so the odds are the same for all jobs.
    choice.weight = Ex::ParseInt(parts.back());
    for (auto& part : parts)
      if (const auto numbers = Split(part, '&'); numbers.size() > 2 && Ex::ParseInt(numbers[0]) == job)
        choice.goods = read(numbers, 1, numbers.size());
  } else if (const auto numbers = Split(text, '$'); numbers.size() > 2) {
    choice = {read(numbers, 0, numbers.size() - 1), Ex::ParseInt(numbers.back())};
  }
  return choice;
}

Goods DrawOne(int32 weightGroup, int32 job) {
  auto* row = kWeights.Find(weightGroup);
  if (!row) return {};
  std::vector<Choice> choices;
  int32 sum = 0;
  for (auto& part : Split(row->weight(), ';')) sum += choices.emplace_back(ReadChoice(part, job)).weight;
  int32 left = sum > 0 ? Roll(1, sum) : 0;
  // With weights 30 and 70 a roll of 31 leaves 1 after the first choice and -69 after the second,
  // which is taken.
  for (auto& choice : choices)
    if ((left -= choice.weight) <= 0) return choice.goods;
  return {};
}

}  // namespace

std::vector<Goods> DrawDrops(int32 group, int32 job) {
  constexpr int32 kCertain = 10000;
  std::vector<Goods> drops;
  auto* row = kGroups.Find(group);
  if (!row) return drops;
  for (auto& line : Split(row->probability(), ';')) {
    const auto numbers = Split(line, '$');
    // The second number is a chance in 10000: 2500 passes one time in four. Lines are rolled apart
    // from each other, so one group can give several drops or none.
    if (numbers.size() < 2 || Roll(1, kCertain) > Ex::ParseInt(numbers[1])) continue;
    if (const Goods goods = DrawOne(Ex::ParseInt(numbers[0]), job); goods.count > 0) drops.push_back(goods);
  }
  return drops;
}

void Write(Goods goods, Proto::Com::InstanceDropItem& drop) {
  drop.set_data_id(goods.id);
  drop.set_item_id(goods.id);
  drop.set_item_count(goods.count);
  drop.set_is_equip(IsEquipment(goods.id));
}

}  // namespace local
