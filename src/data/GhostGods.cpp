/*
 * Finds the rows for ghosts, their qualities, levels, stars and chips, and chooses the colours and
 * sprite names they are shown with. Row lookups return null when nothing matches. The ghost list
 * is grouped by job on first use and kept, while the role's job is read again at each call.
 * Appearance comes from fixed arrays indexed by quality or property, with a bounds check in one
 * shared helper, so the order of their entries must follow those numbers.
 */
#include "com/com_role.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_function_open.pb.h"
#include "data/data_ghost_buff.pb.h"
#include "data/data_ghost_god_base.pb.h"
#include "data/data_ghost_god_grade_attr.pb.h"
#include "data/data_ghost_god_grade_exp.pb.h"
#include "data/data_ghost_god_star_up.pb.h"
#include "data/data_ghost_quailty.pb.h"
#include "data/data_item.pb.h"
#include "data/data_skill_rage_hurt_des.pb.h"
#include "engine/scene/Maths.h"
#include "net/NetDataMgr.h"

// ---- Rows

const Rows<Data::GhostGodBase>& DataManager::GhostGodList() {
  // The function returns a reference, so the empty result for a job without ghosts has to outlive
  // the call.
  static const Rows<Data::GhostGodBase> none;
  if (!DGhostGod) {
    Map<int32, Rows<Data::GhostGodBase>> byJob;
    for (auto row : _ghostGodList()) byJob[row->job_id()].push_back(row);
    // Set only once the map is complete. It holds all jobs, so a change of job needs no rebuild.
    DGhostGod = std::move(byJob);
  }
  auto* ghosts = DGhostGod->Find(Store()->RoleJobId());
  return ghosts ? *ghosts : none;
}
Ptr<Data::GhostGodBase> DataManager::GetGhostGodInfo(int32 ghostId) {
  return _ghostGodList.First<&Data::GhostGodBase::id>(ghostId);
}
Ptr<Data::GhostGodGradeAttr> DataManager::GetGhostGodAttr(int32 gradeId, int32 level) {
  return _ghostGodAttrList.First<&Data::GhostGodGradeAttr::id, &Data::GhostGodGradeAttr::level>(gradeId, level);
}
Ptr<Data::GhostGodGradeAttr> DataManager::GetGhostGodAttr(int32 ghostId, int32 quality, int32 level) {
  // Works in two steps: ghost and quality lead to a grade id, then the grade id and level lead to
  // the attributes. Null if either row is missing.
  auto row = GetGhostQualityInfo(ghostId, quality);
  return row ? GetGhostGodAttr(row->grade_attr_id(), level) : nullptr;
}
Ptr<Data::GhostQuailty> DataManager::GetGhostQualityInfo(int32 ghostId, int32 quality) {
  return _ghostQualityList.First<&Data::GhostQuailty::id, &Data::GhostQuailty::quailty>(ghostId, quality);
}
Ptr<Data::GhostGodGradeExp> DataManager::GetGhostGodExp(int32 level) {
  return _ghostGodExpList.First<&Data::GhostGodGradeExp::level>(level);
}
Ptr<Data::GhostGodStarUp> DataManager::GetGhostStarUp(int32 quality, int32 star) {
  return _ghostStarUpList.First<&Data::GhostGodStarUp::quaility, &Data::GhostGodStarUp::star>(quality, star);
}
Ptr<Data::GhostBuff> DataManager::GetGhostBuff(int32 level) {
  return _ghostBuffList.First<&Data::GhostBuff::id>(level);
}
Ptr<Data::SkillRageHurtDes> DataManager::GetGhostSkillHurtDes(int32 /*id*/, int32 level) {
  return _skillRageHurtDes.First<&Data::SkillRageHurtDes::id>(level);
}
int32 DataManager::GetGhostChipItemIdByGhostItemId(int32 ghostId) {
  constexpr int32 kGhostChip = 10;
  // A chip is an item of effect type 10 whose effect value is the ghost's id. Without one the
  // result is -1, so check before using it as an item id.
  auto item = _itemList.First<&Data::Item::effect_type, &Data::Item::effect_value>(kGhostChip, ghostId);
  return item ? item->id() : -1;
}

bool DataManager::IsGhostGodPosUnLock(Proto::Com::GhostGodPos pos, int32& unlockLevel) {
  constexpr int32 kLevelsBetweenSlots = 4;
  // Slot 1 opens with the function itself and each further one 4 levels later: from level 20 on,
  // slot 3 opens at 28. The level is written whether or not the slot is open, so callers can show
  // it. The row for Spirits must exist, as it is read without a check.
  unlockLevel = GetFunctionOpen(FunctionType::Spirits)->role_level() + kLevelsBetweenSlots * (pos - 1);
  return Store()->RoleBaseInfo->level() >= unlockLevel;
}

// ---- How they look

namespace {

template <class T, size_t N>
T At(const T (&values)[N], int32 at, T otherwise) {
  // Covers negative numbers as well as those past the end, so values from the server or the tables
  // can be passed in directly.
  return at >= 0 && at < static_cast<int32>(N) ? values[at] : otherwise;
}

}  // namespace

std::string DataManager::GetGhostGodQualityColorText(Proto::Com::GhostGodQuality quality, const std::string& text) {
  static constexpr const char* tags[] = {"", "[00dc3e]", "[0075ed]", "[BE0BC9]", "[db5b06]", "[ff0000]"};
  const std::string tag = At(tags, quality, "");
  // Quality 0 and unknown qualities have no tag, and then the closing "[-]" must be left out too.
  // Quality 2 gives "[0075ed]", the text and "[-]".
  return tag.empty() ? text : tag + text + "[-]";
}
Color DataManager::GetGhostPropertyColor(GhostGodProperty property) {
  // Colour parts run from 0 to 1, hence the division by 255.
  static constexpr Color colors[] = {
      {244 / 255.0f, 191 / 255.0f, 36 / 255.0f}, {17 / 255.0f, 142 / 255.0f, 231 / 255.0f},
      {255 / 255.0f, 79 / 255.0f, 0 / 255.0f},   {86 / 255.0f, 231 / 255.0f, 17 / 255.0f},
      {173 / 255.0f, 11 / 255.0f, 219 / 255.0f},
  };
  return At(colors, static_cast<int32>(property), Color::white);
}
std::string DataManager::GetGhostGodQualitySprite(int32 quality) {
  static constexpr const char* sprites[] = {
      "", "pic_gsth_qiu04", "pic_gsth_qiu03", "pic_gsth_qiu02", "pic_gsth_qiu01", "pic_gsth_qiu05"};
  return At(sprites, quality, "");
}
std::string DataManager::GetStarSprite(int32 quality) {
  static constexpr const char* sprites[] = {"", "pic_gs_lxj", "pic_gs_lsxj", "pic_gs_zxj", "pic_gs_csxj"};
  return At(sprites, quality, "");
}
std::string DataManager::GetGhostPropertySprite(int32 property) {
  static constexpr const char* sprites[] = {"pic_gsth_wuli", "pic_gsth_bing", "pic_gsth_huo", "pic_gsth_du",
                                            "pic_gsth_dian"};
  return At(sprites, property, "");
}
std::string DataManager::GetPropertyBall(int32 property) {
  static constexpr const char* sprites[] = {"pic_guishen_qiu05", "pic_guishen_qiu04", "pic_guishen_qiu03",
                                            "pic_guishen_qiu01", "pic_guishen_qiu02"};
  // An unknown property gets the first ball here, where the other sprite functions return an empty
  // name.
  return At(sprites, property, sprites[0]);
}
std::string DataManager::GetGhostPropertyRichText(const std::string& field, float baseValue, float buffValue) {
  // The bonus is added in green only when it is above 0; zero and negative values leave just the
  // base value.
  const std::string buff = buffValue > 0 ? "    [00aa00]+" + ToText(buffValue) + "[-]" : "";
  return "[727272]" + field + "[-]:    [ffffff]" + ToText(baseValue) + "[-]" + buff + "\n";
}
