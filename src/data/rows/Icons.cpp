/*
 * Turns the icon texts of several row types into atlas and sprite names. Each IconRes picks the
 * column that its table uses; all but the one for equipment go through Icon and share its memo, so
 * a text that occurs in two tables is split once. The references returned point into memos that
 * last for the run.
 */
#include "data/rows/Icons.h"

#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/data_npc_func.pb.h"
#include "data/data_skill_hun.pb.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_soulcore_skill.pb.h"
#include "data/data_warrior_trial_buff.pb.h"
#include "data/data_warrior_trial_random.pb.h"
#include "data/rows/Texts.h"
#include "lang/Text.h"

namespace {
// "atlas,sprite"
AtlasSprite Read(const std::string& text) {
  auto parts = Split(text, ',');
  // Without a comma both names stay empty; parts after the second are dropped.
  return parts.size() < 2 ? AtlasSprite() : AtlasSprite{parts[0], parts[1]};
}
const AtlasSprite& Icon(const std::string& text) {
  static Memo<AtlasSprite> memo;
  return memo(text, Read);
}
}  // namespace

const AtlasSprite& IconRes(const Data::Equip& row) {
  // Equipment needs a memo of its own, because the same text gives another atlas here: "A,b"
  // becomes "Atlas/$Kyv2IconEquip/A" and "b".
  static Memo<AtlasSprite> memo;
  return memo(row.icon_res_1001(), [](const std::string& text) {
    AtlasSprite icon = Read(text);
    icon.atlas = "Atlas/$Kyv2IconEquip/" + icon.atlas;
    return icon;
  });
}
const AtlasSprite& IconRes(const Data::Item& row) { return Icon(row.icon_res()); }
const AtlasSprite& IconRes(const Data::NpcFunc& row) { return Icon(row.icon_res()); }
const AtlasSprite& IconRes(const Data::SkillHun& row) { return Icon(row.fusion_icon()); }
const AtlasSprite& IconRes(const Data::SkillTree& row) { return Icon(row.icon()); }
const AtlasSprite& IconRes(const Data::SoulcoreSkill& row) { return Icon(row.icon_res()); }
const AtlasSprite& IconRes(const Data::WarriorTrialBuff& row) { return Icon(row.icon()); }
const AtlasSprite& IconRes(const Data::WarriorTrialRandom& row) { return Icon(row.icon()); }
