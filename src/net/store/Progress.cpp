// What a new level brings, how levels are shown, and how far the role has come with a recommended build.
#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryMgr.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_equip.pb.h"
#include "data/data_equip_recommend.pb.h"
#include "data/data_function_open.pb.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "data/data_skill_chain.pb.h"
#include "data/data_skill_tree.pb.h"
#include "net/NetDataMgr.h"
#include "net/records/OldCacheRoleInfo.h"
#include "ui/GameUIRoots.h"
#include "ui/redpoints/RedPointManager.h"

namespace {

constexpr const char *kWhite = "[FFFFFF]", *kTop = "[91b9ff]", *kGreen = "[33E244]", *kSand = "[E2D2AE]";

// "2,1011;1020": each instance, after its difficulty if that isn't 1.
bool ArePassed(NetDataMgr& store, const std::string& conditions) {
  for (auto& condition : Split(conditions, ';')) {
    // Two parts are difficulty and instance in that order, so "2,1011" asks IsInstancePass(1011,
    // 2), while "1020" alone asks for difficulty 1. The first instance that isn't passed decides
    // for the whole list.
    const auto parts = Split(condition, ',');
    const bool isPassed = parts.size() == 2 ? store.IsInstancePass(Ex::ParseInt(parts[1]), Ex::ParseInt(parts[0]))
                                            : store.IsInstancePass(Ex::ParseInt(condition), 1);
    if (!isPassed) return false;
  }
  return true;
}

}  // namespace

// ---- A new level

// Within a level the player hears of it at the end.
void NetDataMgr::CheckLevelUnlock(int32 level) {
  // The listener gets no level, so it waits here; another rise before the end overwrites it, and
  // the latest level is told.
  tempLevel = level;
  OldCacheRoleInfo()->AddAllUnlockSkill(level);
  if (AppGlobal::nLevelID == AppGlobal::MainCityId() || AppGlobal::nLevelID == AppGlobal::GuildCampId)
    return FuncUnlockPoptip(level);
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Instance_Success_Finish, On<&NetDataMgr::HandleInstanceSuccessFinish>());
}

void NetDataMgr::HandleInstanceSuccessFinish() {
  // Taken off first, so that one rise is told once; the next CheckLevelUnlock outside the city
  // puts the listener back.
  MessageDispatcher<UIMsg>::RemoveListener(UIMsg::Instance_Success_Finish,
                                           On<&NetDataMgr::HandleInstanceSuccessFinish>());
  Store()->FuncUnlockPoptip(Store()->tempLevel);
}

// Collects the functions that have opened, sets red points for skills and slots that the new
// levels bring, shows the tips and then strikes the opened functions from the table.
void NetDataMgr::FuncUnlockPoptip(int32 level) {
  auto tables = DataManager::Instance();
  auto redPoints = RedPointManager::Instance();
  auto& skills = redPoints->SkillRedPointState();
  // The level before the rise. RiseTo sets the main player's level after CheckLevelUnlock, so
  // without a cached rise that still holds the old one. With neither, known equals level and no
  // skill counts as new.
  const int32 known = OldCacheRoleInfo()->HasRisen() ? OldCacheRoleInfo()->BeforeLv
                      : AppGlobal::m_MainPlayer      ? AppGlobal::m_MainPlayer->roleInfo->Level()
                                                     : level;
  // Open below and closed above: from 10 to 12, the levels 11 and 12 are new, but 10 isn't.
  auto isNew = [&](int32 needed) { return needed > known && needed <= level; };

  std::vector<int32> unlocked;
  std::vector<Ptr<Data::FunctionOpen>> shown;
  for (auto& [id, row] : tables->unlockFuntions) {
    if (row->role_level() <= 0) continue;
    // Type 1 opens by passed instances whatever the level is; the others wait for their role
    // level. A row without a positive level has been skipped before, type 1 included.
    if (row->type() == 1 ? !ArePassed(*this, row->type_param()) : level < row->role_level()) continue;
    // Just noted here, since erasing from the table during the loop over it would pull the current
    // entry away.
    unlocked.push_back(id);
    if (!row->unlock_tips().empty()) shown.push_back(row);
  }
  // The point's key joins type and id: id 5 of chain type 2 becomes 2005. This keeps types apart
  // as long as ids stay below 1000.
  for (auto& row : tables->GetSkillChain())
    if (isNew(row->unlock_level()))
      skills.AddPoint(row->id() + row->skillchain_type() * 1000, SkillRedPointType::UnlockSkillSlot);
  for (auto& row : tables->GetSkillTreeByJob(RoleJobId())) {
    if (row->unlock_level() == 0 || !isNew(row->unlock_level()) || !IsUnlockJob(row->job(), row->skill_type()))
      continue;
    if (ContainsSkillLeafTree(row->leaf_id()))
      skills.AddPoint(row->leaf_id(), SkillRedPointType::UnlockSkill);
    else
      skills.RemovePoint(row->leaf_id(), SkillRedPointType::UnlockSkill);
  }
  for (auto& row : shown) {
    if (row->unlock_type() != 1) continue;
    // The tip gets a copy, as setting type_param on the row itself would overwrite the conditions
    // that ArePassed reads. toldFunctions_ keeps the copy alive after this call, because the tip
    // is handed a plain pointer.
    toldFunctions_.push_back(MakeShared<Data::FunctionOpen>(*row));
    toldFunctions_.back()->set_type_param(GetUIText("新功能解锁"));
    GameUIRoots::ShowFuncUnlockPopTip(toldFunctions_.back().Get(), nullptr);
  }
  // Erasing is what keeps a function from being told again. It covers opened rows without a tip or
  // with another unlock_type too.
  for (int32 id : unlocked) tables->unlockFuntions.erase(id);
  redPoints->CheckSkillRedPoints();
  redPoints->CheckEmptyEquipPos();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0);
}

bool NetDataMgr::ContainsSkillLeafTree(int32 leaf) {
  // Both ends belong to a range: 109 is shown and 110 isn't, while {501, 501} stands for a single
  // leaf.
  static constexpr std::pair<int32, int32> kShown[] = {{101, 109}, {201, 209}, {301, 306},    {311, 316},
                                                       {401, 406}, {411, 416}, {501, 501},    {601, 601},
                                                       {701, 701}, {801, 829}, {10000, 10000}};
  return std::ranges::any_of(kShown, [leaf](auto& range) { return leaf >= range.first && leaf <= range.second; });
}

// ---- Texts of levels

std::string NetDataMgr::GetLevelShow(int32 level, int32 topLevel) {
  // At the maximum level the top level takes the place of the level; a top level below 1 leaves
  // the plain level.
  const bool isTop = topLevel >= 1 && level >= AppGlobal::MaxLevel;
  return isTop ? kTop + std::to_string(topLevel) : kWhite + std::to_string(level);
}
std::string NetDataMgr::GetLevelShow() { return GetLevelShow(*RoleBaseInfo); }
std::string NetDataMgr::GetLevelShow(const Proto::Com::RoleInfo& role) {
  return GetLevelShow(role.level(), role.top_level());
}

// Unlike GetLevelShow, this keeps both numbers: if 60 is the maximum, level 60 with top level 5
// reads "60 (5)" between the colour tags. colorAfter is added just when the bracket is there.
std::string NetDataMgr::GetLevelShow_2(int32 level, int32 topLevel, const std::string& colorAfter,
                                       const std::string& colorBefor, const std::string& topColor) {
  const std::string text = colorBefor + std::to_string(level);
  if (topLevel < 1 || level < AppGlobal::MaxLevel) return text;
  return text + " " + topColor + "(" + std::to_string(topLevel) + ")" + colorAfter;
}
std::string NetDataMgr::GetLevelShow_2(const Proto::Com::RoleInfo& role, const std::string& colorAfter) {
  return GetLevelShow_2(role.level(), role.top_level(), colorAfter, kWhite, kTop);
}

// Both levels share one number, the top level in the last four digits: 600012 is level 60 with top
// level 12.
std::string NetDataMgr::GetToplevelByRankLevel(int32 packed) { return GetLevelShow(packed / 10000, packed % 10000); }

std::string NetDataMgr::GetLevelShowByEquip(int32 level, int32 topLevel) {
  const int32 less = EquipLessLevel();
  // The reduction lowers what is needed, not what is shown: a piece of level 50 with 5 less is
  // reached at 45 and still reads 50. The lower bound of 0 covers a reduction greater than the
  // level.
  const bool isReached = RoleBaseInfo->level() >= std::max(level - less, 0);
  const std::string text = (!isReached ? kWarningTag : less > 0 ? kGreen : kSand) + std::to_string(level);
  if (topLevel < 1) return text;
  // The top level gets no such reduction and is compared as it is.
  return text + " " + (RoleBaseInfo->top_level() < topLevel ? kWarningTag : kTop) + "(" + std::to_string(topLevel) +
         ")";
}

int32 NetDataMgr::EquipLessLevel() { return EntryMgr()->equipLessLevel; }

int32 NetDataMgr::GetCreateEquipTopLevel() {
  auto row = DataManager::Instance()->GetHardmodeExlevelById(DifficultyMode());
  // Keeps the role's top level within the range of the difficulty: with 5 to 20, a top level of 3
  // gives 5 and 30 gives 20. The upper bound is applied last and wins if the two conflict.
  return std::min(std::max(RoleBaseInfo->top_level(), row->equiplevel_min()), row->equiplevel_max());
}

// ---- A recommended build: what the role already has of it

int32 NetDataMgr::GetRecommendProgress(const Data::EquipRecommend& row) {
  return SkillActiveCount(row) + EquipActiveCount(row) + WeaponActiveCount(row);
}

int32 NetDataMgr::SkillActiveCount(const Data::EquipRecommend& row) {
  const auto leaves = Split(row.recommend1_skill(), ','), cores = Split(row.recommend1_soulcore(), ',');
  // Skills and cores belong together by their place in the lists, so lists of different length
  // can't be paired and count as no progress.
  if (leaves.size() != cores.size()) {
    Console::Error("A recommended build has other numbers of skills and soul cores: " + std::to_string(row.id()));
    return 0;
  }
  int32 count = 0;
  for (size_t i = 0; i < leaves.size(); i++) {
    const int32 core = Ex::ParseInt(cores[i]);
    count += GetSkillisEquipByLeafid(Ex::ParseInt(leaves[i]));
    // A core id that ends in 0 is also met by the next id: 1230 counts with 1230 or 1231 owned,
    // but 1231 needs itself. Owning both still adds 1.
    count += IsHaveSoulCore(core) || (core % 10 == 0 && IsHaveSoulCore(core + 1));
  }
  return count;
}

int32 NetDataMgr::EquipActiveCount(const Data::EquipRecommend& row) {
  int32 count = 0;
  // A piece adds 1 whether it is worn, in the bag or both.
  for (auto& piece : DataManager::Instance()->GetAllEquipListBySuitID(Ex::ParseInt(row.recommend1_suit()), RoleJobId()))
    count += IsEquipOnBodyByDataid(piece->id()) || !GetItemVoByDataId(piece->id()).empty();
  return count;
}

// The listed weapons are alternatives: the first one owned with the wanted attribute gives 1, and
// more of them add nothing.
int32 NetDataMgr::WeaponActiveCount(const Data::EquipRecommend& row) {
  for (auto& id : Split(row.recommend1_weapon(), ','))
    if (IsHaveAttribute(GetItemVoByDataId(Ex::ParseInt(id)), row.recommend1_weapon_element())) return 1;
  return 0;
}
