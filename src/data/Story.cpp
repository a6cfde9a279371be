/*
 * Looks up the rows behind NPCs, their feelings, talks, plot choices, death tips and movies. Most
 * getters pass a key to a table and return its first matching row or all of them. The ones with
 * logic of their own decide whether an NPC or one of its functions is open, by asking the player's
 * Store about passed instances and active areas, follow a talk from part to part, or filter tips
 * by how a boss fight went.
 */
#include "data/DataManager.h"
#include "data/data_PlotDialog.pb.h"
#include "data/data_PlotDialogItem.pb.h"
#include "data/data_XianJiJiuShuSoulcore.pb.h"
#include "data/data_ZhuChengXianJiJiuShu.pb.h"
#include "data/data_dead_alive.pb.h"
#include "data/data_death_tips.pb.h"
#include "data/data_monster_angle_event.pb.h"
#include "data/data_movie_cfg.pb.h"
#include "data/data_movie_subtitle.pb.h"
#include "data/data_npc_audio.pb.h"
#include "data/data_npc_battle.pb.h"
#include "data/data_npc_deadalive.pb.h"
#include "data/data_npc_func.pb.h"
#include "data/data_npc_property.pb.h"
#include "data/data_npc_relationship.pb.h"
#include "data/data_npc_relics.pb.h"
#include "data/data_npc_sensibility.pb.h"
#include "data/data_picture_switch.pb.h"
#include "data/data_plotdialog_binary.pb.h"
#include "data/data_sensibility_cds.pb.h"
#include "data/data_sensibility_cfg.pb.h"
#include "data/data_talk.pb.h"
#include "data/rows/Levels.h"
#include "net/NetDataMgr.h"

// ---- NPCs

Ptr<Data::NpcAudio> DataManager::GetNPCaudioByid(int32 id, const std::string& animName) {
  return _npcAudios.First<&Data::NpcAudio::id, &Data::NpcAudio::animation>(id, animName);
}
Ptr<Data::NpcRelics> DataManager::GetNpcRelics(int32 npcId) {
  return _npcRelics.First<&Data::NpcRelics::npc_id>(npcId);
}
Ptr<Data::NpcBattle> DataManager::GetNpcBattleByMonsterId(int32 monsterId) {
  return _npcBattleData.First<&Data::NpcBattle::id>(monsterId);
}
// A missing row gives 0, which a caller can't tell from a row whose angle is 0.
float DataManager::GetAngle(int32 id) {
  auto row = _monsterAngles.First<&Data::MonsterAngleEvent::id>(id);
  return row ? row->angle() : 0;
}

// Two locks must be open: the instance in open_level, passed at difficulty 1, and the area in
// open_area. An open_level of 0 means there is no instance to pass, but the area still counts. An
// unknown NPC is closed.
bool DataManager::CheckNpcOpen(int32 npcId) {
  auto npc = GetNpcProperty(npcId);
  auto store = Store();
  if (!npc || (npc->open_level() != 0 && !store->IsInstancePass(npc->open_level(), 1))) return false;
  return store->AreaIsActive(npc->open_area());
}
// Lists the NPCs assigned to the area in the table, whether or not CheckNpcOpen would let the
// player meet them.
std::vector<int32> DataManager::GetNpcIDByOpenarea(int32 areaId) {
  std::vector<int32> ids;
  for (auto npc : _npcProperty.All<&Data::NpcProperty::open_area>(areaId)) ids.push_back(npc->id());
  return ids;
}

namespace {

// Both an empty text and "0" mean that no levels are set.
bool HasLevels(const std::string& levels) { return !levels.empty() && levels != "0"; }
// all_of is true for an empty list, so callers ask HasLevels first; otherwise a row without
// closing levels would count as closed. Each entry must be passed at its own difficulty.
bool ArePassed(const std::string& levels) {
  auto& needed = InstancesToPass(levels);
  return std::all_of(needed.begin(), needed.end(),
                     [](auto level) { return Store()->IsInstancePass(level.id, level.difficulty); });
}

}  // namespace

Ptr<Data::NpcFunc> DataManager::GetNPCFunc(int32 id) { return _npcFuncList.First<&Data::NpcFunc::id>(id); }
// Open unless something holds it back: a missing row or one without opening levels counts as open.
bool DataManager::IsNpcFuncOpen(int32 id) {
  auto row = GetNPCFunc(id);
  return !row || !HasLevels(row->open_level_id()) || ArePassed(row->open_level_id());
}
// The default is the reverse of IsNpcFuncOpen: without a row or closing levels nothing is closed.
// The two don't look at each other, so once the opening and the closing levels are all passed both
// return true, and a caller has to ask both.
bool DataManager::IsNpcFuncClose(int32 id) {
  auto row = GetNPCFunc(id);
  return row && HasLevels(row->close_level_id()) && ArePassed(row->close_level_id());
}

// ---- What they think of the player

Ptr<Data::NpcSensibility> DataManager::GetNPCSensibilityById(const std::string& id) {
  return _npcSensibilityDatas.First<&Data::NpcSensibility::id>(id);
}
const Rows<Data::NpcSensibility>& DataManager::GetAllNpcSensibilityList() { return _npcSensibilityDatas(); }
Rows<Data::NpcRelationship> DataManager::GetNPCRelationshipById(const std::string& id) {
  return _npcRelationship.All<&Data::NpcRelationship::id>(id);
}
const Rows<Data::SensibilityEvent>& DataManager::GetNpcEvent() { return _sensibilityEvent(); }
Ptr<Data::SensibilityCds> DataManager::GetSensibilityCdsById(int32 id) {
  return _sensibilityCdsDatas.First<&Data::SensibilityCds::id>(id);
}
Ptr<Data::SensibilityCfg> DataManager::GetSensibilityCfgById(int32 id) {
  return _sensibilityCfgDatas.First<&Data::SensibilityCfg::id>(id);
}
Rows<Data::SensibilityCds> DataManager::GetSensibilityCdsByType(int32 type) {
  return _sensibilityCdsDatas.All<&Data::SensibilityCds::cds_type>(type);
}

// ---- Talks and choices

Ptr<Data::Talk> DataManager::GetTalkByID(int32 talkId) { return _npctalk.First<&Data::Talk::talk_id>(talkId); }
// Follows the chain in a single pass, with talkId as the id wanted next. For rows 10 to 11, 11 to
// 12 and 12 to 0, a call with 10 collects all three, then looks for 0. After a match the wanted id
// moves on, so a second row with id 10 is skipped unless the chain leads back to it. A chain that
// loops still ends with the table.
Rows<Data::Talk> DataManager::GetAllTalkByID(int32 talkId) {  // each part stands after the one before it
  Rows<Data::Talk> talk;
  for (auto row : _npctalk()) {
    if (row->talk_id() != talkId) continue;
    talk.push_back(row);
    talkId = row->next_talk_id();
  }
  return talk;
}
std::vector<std::string> DataManager::GetAllTalkByBgID(int32 talkId) {
  std::vector<std::string> contents;
  for (auto row : GetAllTalkByID(talkId)) contents.push_back(row->talk_content());
  return contents;
}
Ptr<Data::PlotDialog> DataManager::GetPlotDialogById(int32 id) {
  return _plotDialogList.First<&Data::PlotDialog::id>(id);
}
Rows<Data::PlotDialog> DataManager::GetPlotDialogByRing(int32 ring) {
  return _plotDialogList.All<&Data::PlotDialog::ring>(ring);
}
Ptr<Data::PlotDialogItem> DataManager::GetPlotDialogItemById(int32 id) {
  return _plotDialogItemList.First<&Data::PlotDialogItem::id>(id);
}
// Rows differ by job as well as id, so both must match.
Ptr<Data::PlotdialogBinary> DataManager::GetPlotdialogBinary(int32 id, int32 job) {
  return _plotdialogBinaryList.First<&Data::PlotdialogBinary::id, &Data::PlotdialogBinary::job>(id, job);
}
Ptr<Data::DeadAlive> DataManager::GetDeadAliveData(int32 id) {
  return _deadAliveList.First<&Data::DeadAlive::doa_id>(id);
}
Ptr<Data::NpcDeadalive> DataManager::GetNpcDeadalive(int32 levelId, int32 difficulty) {
  return _npcDeadalive.First<&Data::NpcDeadalive::level_id, &Data::NpcDeadalive::diffcult>(levelId, difficulty);
}
Ptr<Data::XianJiJiuShuSoulcore> DataManager::GetXianJiJiuShuData(int32 id) {
  return _xianJiJiuShuSoulcoreList.First<&Data::XianJiJiuShuSoulcore::id>(id);
}
Ptr<Data::ZhuChengXianJiJiuShu> DataManager::GetZhuChengXianJiJiuShuData(int32 id) {
  return _zhuChengXianJiJiuShuSoulcoreList.First<&Data::ZhuChengXianJiJiuShu::id>(id);
}

// ---- Advice after a lost fight

Rows<Data::DeathTips> DataManager::GetDeathTipsByType(int32 type) {
  return _deathTipsDatas.All<&Data::DeathTips::tips_type>(type);
}
// Narrows the tips of one type to those whose time and health ranges fit the fight.
Rows<Data::DeathTips> DataManager::GetDeathTipsByType(float bossTime, float bossHp, int32 type) {
  // Brings both values to the scale of the table before comparing: a bossHp of 0.4 becomes 40 and
  // fits a row from 30 to 50.
  bossTime *= 100;
  bossHp *= 100;
  auto tips = GetDeathTipsByType(type);
  // Removes from a copy, so the table keeps its rows. The limits themselves still fit, since a tip
  // goes only when a value lies strictly outside.
  std::erase_if(tips, [&](auto row) {
    // A negative boss_time_less means no upper time limit. The health limits have no such
    // exception.
    const bool hasLatest = row->boss_time_less() >= 0;
    return bossTime < static_cast<float>(row->boss_time_greater()) ||
           (hasLatest && bossTime > static_cast<float>(row->boss_time_less())) ||
           bossHp < static_cast<float>(row->boss_hp_greater()) || bossHp > static_cast<float>(row->boss_hp_less());
  });
  return tips;
}

// ---- Pictures and movies

Ptr<Data::PictureSwitch> DataManager::GetPictureSwitchByID(const std::string& id) {
  return _pictureSwitchList.First<&Data::PictureSwitch::id>(id);
}
Ptr<Data::MovieCfg> DataManager::GetMovieCfgById(const std::string& id) {
  return _movieCfgList.First<&Data::MovieCfg::id>(id);
}
// Returns every row with the id, while GetMovieCfgById gives a single one.
Rows<Data::MovieSubtitle> DataManager::GetMovieSubtitleByID(const std::string& id) {
  return _movieSubtitleList.All<&Data::MovieSubtitle::id>(id);
}
const Rows<Data::ProducerList>& DataManager::GetAllProducerList() { return _producerList(); }
