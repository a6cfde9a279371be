/*
 * Builds loadouts from default rows: the equipment, the two skill chains and the soul cores. Rows
 * of other tables are fetched through the lookups that the caller passes in.
 */
#include "data/rows/Presets.h"

#include "data/data_god_Skill_default.pb.h"
#include "data/data_god_equip_default.pb.h"
#include "data/rows/Texts.h"
#include "net/records/SoulCores.h"

std::array<Ptr<Data::Equip>, 10> TEquipArr(const Data::GodEquipDefault& row, const EquipLookup& getEquipInfo) {
  // The order here fixes the order of the result: lightarm comes out at index 0, living at 9.
  // There must be as many ids as the array has places.
  const int32 ids[] = {row.lightarm(), row.heavyarm(), row.helmet(), row.armor(), row.boots(),
                       row.ornament(), row.remain(),   row.relic(),  row.chaos(), row.living()};
  std::array<Ptr<Data::Equip>, 10> equips;
  for (size_t i = 0; i < equips.size(); i++) equips[i] = getEquipInfo(ids[i], row.role_id(), 0);
  return equips;
}

Map<int32, Map<int32, int32>> SkillLinkDic(const Data::GodSkillDefault& row) {
  auto chain = [](const std::string& text) {
    Map<int32, int32> skills;
    // The size before the insertion plus 1 is the position, so "11;12" gives 1: 11 and 2: 12. An
    // empty text gives 1: 0.
    for (int32 skill : Numbers(text, ';')) skills[static_cast<int32>(skills.size()) + 1] = skill;
    return skills;
  };
  return {{1, chain(row.lightchain_skill())}, {2, chain(row.heavychain_skill())}};
}

Map<int32, Shared<SoulCoreLinkInfoLimit>> ScLimit(const Data::GodSkillDefault& row,
                                                  const SoulcoreLookup& getSoulcoreInfo) {
  Map<int32, Shared<SoulCoreLinkInfoLimit>> cores;
  int32 link = 0;
  // The order sets the link number: base 0, light chain 1, heavy chain 2, the last two as in
  // SkillLinkDic.
  for (auto* text : {&row.base_soulcore(), &row.lightchain_soulcore(), &row.heavychain_soulcore()}) {
    int32 position = 0;
    for (int32 id : Numbers(*text, ';')) {
      // Counted before empty places are skipped, so a gap keeps its place: "0;7" puts core 7 at
      // position 2.
      position++;
      if (id == 0) continue;
      int32 level = row.soulcore_skill_level();
      cores.Add(id, MakeShared<SoulCoreLinkInfoLimit>(SoulCoreLinkInfoLimit{getSoulcoreInfo(id), link, position,
                                                                            row.soulcore_star(), level, level, level}));
    }
    link++;
  }
  return cores;
}

const std::vector<int32>& ShowSoulcore(const Data::GodSkillDefault& row) { return Numbers(row.show_soulcore(), ';'); }
