/*
 * Adds up a role's combat power from its levels, the pieces it wears and the soul cores it has
 * linked, each multiplied by a weight. The weights are text in the rating table, parsed anew at
 * each use; a type without a row yields an empty text. MostPower walks the role and hands each
 * piece or core to the PowerOf that fits it. All of this only reads the role, so whoever wants to
 * keep the result must store it.
 */
#include "localserver/rules/Power.h"

#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_equip.pb.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_system_rating.pb.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "lang/Text.h"
#include "localserver/Roles.h"
#include "localserver/Tables.h"
#include "localserver/rules/Goods.h"

using enum SystemRatingType;

namespace local {

namespace {

const ServerTable<Data::Equip> kEquips("equip");
const ServerTable<Data::Rune> kRunes("rune");
const ServerTable<Data::Soulcore> kSoulCores("soulcore");
const ServerTable<Data::SystemRating> kRatings("system_rating");

std::string Weights(SystemRatingType type) {
  auto row = std::ranges::find(kRatings.Rows(), static_cast<int32>(type), &Data::SystemRating::system_type);
  return row == kRatings.Rows().end() ? "" : row->per_rating();
}
int32 Weight(SystemRatingType type) { return Ex::ParseInt(Weights(type)); }
// With the text shown here, grade 2 gives 60, and grade 3, which isn't listed, gives 0.
int32 Weight(SystemRatingType type, int32 grade) {  // "1,20;2,60"
  for (auto& [id, weight] : ReadGoods(Weights(type)))
    if (id == grade) return weight;
  return 0;
}

int32 PowerOf(const Proto::Com::EquipInfo& piece) {
  auto* row = kEquips.Find(piece.item_info().data_id());
  if (!row) return 0;
  auto& spec = piece.equip_spec_info();
  auto& growth = piece.equip_grow_info();
  int32 power = Weight(EQUIP_LEVEL, row->equip_level()) + Weight(EQUIP_QUALITY, row->quality()) +
                growth.streng_level() * Weight(EQUIP_STRENGTH);
  // Only whole steps count: with the pair "5,30", an extra level of 12 adds 12 / 5 * 30 = 60, not
  // 72.
  for (auto& [levels, weight] : ReadGoods(Weights(EQUIP_TOPLEVEL))) power += piece.top_level() / levels * weight;

  const int32 affixes[] = {spec.pre_entry_info().entry_stats_size(), spec.post_entry_info().entry_stats_size(),
                           spec.spe_entry_info().entry_stats_size()};
  const auto ofAffixes = Split(Weights(EQUIP_ENTRY), ';');
  // Weights belong to the counts by position, so the array above must keep the order of the text.
  // Kinds of affixes beyond the end of the text add nothing.
  for (size_t i = 0; i < std::min(std::size(affixes), ofAffixes.size()); i++)
    power += affixes[i] * Ex::ParseInt(ofAffixes[i]);
  // Special affixes stay out of this sum. The others and the base stats count as forged the full
  // number of times, whatever has really been done to the piece.
  const int32 forged = affixes[0] + affixes[1] + spec.base_stats_size();
  power += forged * Ex::ParseInt(GlobalValue(GlobalType::MasterForgeTimesToFill)) * Weight(EQUIP_MASTER_STRENGTH);

  for (auto* link : {&growth.runelink1(), &growth.runelink2()})
    for (auto& place : *link)
      if (auto rune = std::ranges::find(kRunes.Rows(), place.runeid(), &Data::Rune::item_id);
          rune != kRunes.Rows().end())
        power += rune->level() * Weight(RUNE_LEVEL);
  return power;
}

int32 PowerOf(const SoulCoreInfo& core) {
  auto& row = *kSoulCores.Find(core.DataId);
  int32 sum = core.Lv * Weight(SOULCORE_LEVEL) + core.ProgLv * Weight(SOULCORE_ADVANCE_LEVEL) +
              core.StarLv * Weight(SOULCORE_START);
  for (auto& slot : SoulCoreUtils::SkillSlots(row, core))
    if (slot.star <= core.StarLv) sum += slot.skill->lv * Weight(SOULCORE_SKILL_LEVEL);
  // Multiplying first loses less to the whole-number division: 250 at a ratio of 120 makes 300.
  // The quality's own weight comes on top, unscaled.
  return sum * Weight(SOULCORE_QUALITY_RATIO, row.quality()) / 100 + Weight(SOULCORE_QUALITY, row.quality());
}

}  // namespace

int32 MostPower(const Role& role) {
  int32 power = role.info->level() * Weight(ROLE_LEVEL) + role.info->top_level() * Weight(ROLE_TOPLEVEL);
  for (auto& piece : role.worn->equip_infos())
    if (piece.equip_spec_info().wear_pos() != Proto::Com::EWP_TakeOff) power += PowerOf(piece);
  // A core counts once, even if several links have its id.
  for (auto& core : role.soulCores.bagInfos)
    if (std::ranges::count(role.soulCores.linkInfos, core.Id, &SoulCoreLinkInfo::id)) power += PowerOf(core);
  return power;
}

}  // namespace local
