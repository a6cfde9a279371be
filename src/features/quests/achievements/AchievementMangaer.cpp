/*
 * Turns what happens in play into progress of achievements, daily tasks and activity tasks. One
 * shared state holds the server's records by id, the flags of the level being played and the
 * counters. StartLevel clears the level's counts and opens counting, FinishLevel closes it, and
 * most Use methods do nothing in between levels. Achievements that collect different ids are
 * worked out here and sent in one message, while plain counts go to UpdateProgressByType and the
 * two task managers. A timer that renews itself adds the time played.
 */
#include "features/quests/achievements/AchievementMangaer.h"

#include <initializer_list>

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/FightRules.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_achievement.pb.h"
#include "com/com_ghost_god.pb.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "com/com_skill.pb.h"
#include "core/TimeUtil.h"
#include "core/TimerBehaviour.h"
#include "core/ex/Parse.h"
#include "cs/cs_achievement.pb.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/data_achievement.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_gem_stone.pb.h"
#include "data/data_ghost_god_base.pb.h"
#include "data/data_item.pb.h"
#include "data/data_skill_tree.pb.h"
#include "features/items/RoleBagItemVo.h"
#include "features/quests/AddupTaskManager.h"
#include "features/quests/DailyTaskManager.h"
#include "features/quests/achievements/GetNewAchievementScreen.h"
#include "fx/avatar/WeaponImprintEffectBase.h"
#include "net/NetDataMgr.h"
#include "net/send/Tasks.h"
#include "ui/GameUIRoots.h"

using enum ACHIEVEMENTKEY;

struct AchievementMangaer::State {
  Map<int32, Shared<Info>> acInfo;
  bool IsInitFinsh = false;  // the server has told them
  bool LevelStart = false;
  bool HardPassLevel = false;  // with light attacks alone, so far
  struct {
    int32 hp = 0, light = 0, heavy = 0, combo = 0;
  } used;  // in this level
  int32 skillKills = 0, MainHurtNum = 0, BossHurtNum = 0;
};
AchievementMangaer::State& AchievementMangaer::Get() { return *Singleton<State>::Instance(); }

static constexpr const char* kTimer = "ACHIEVEMENT";

// For an achievement the server has no record of: not got, with progress 0 and no details.
static Shared<Proto::Com::AchievementInfo> NewRecord(int32 id) {
  auto record = MakeShared<Proto::Com::AchievementInfo>();
  record->set_id(static_cast<uint64>(id));
  return record;
}
static void SetGot(Proto::Com::AchievementInfo& record) {
  record.set_is_got(true);
  record.set_get_time(static_cast<uint64>(TimeUtil::GetUnixTimestamp()));
}

// ---- Records

void AchievementMangaer::HandleAchievementTrap(Shared<Proto::CS::AchievementInfoTrap> trap) {
  auto& state = Get();
  // The server's list replaces everything known so far; it isn't merged.
  state.acInfo.clear();
  // Each entry points into the message and shares its ownership, so nothing is copied and the
  // whole message lives as long as one of its records is held.
  for (auto& record : *trap->mutable_achievement_infos())
    state.acInfo[static_cast<int32>(record.id())] = {trap, &record};
  StartAchievementTimer();
  state.IsInitFinsh = true;
}

Shared<AchievementMangaer::Info> AchievementMangaer::GetAchievementInfoByid(int32 id) { return Get().acInfo.Or(id); }

// Grants the achievement at once, without a look at its progress, so the caller decides when it is
// due.
void AchievementMangaer::UpdateOneAchievement(int32 id) {
  auto& record = Get().acInfo[id];
  if (!record) record = NewRecord(id);
  SetGot(*record);
  PlayerNewAchievement(id, "");
  CClientSendMessage::SendUpdateAchievementInfo({record});
}

void AchievementMangaer::CheckSpecialAchievement(ACHIEVEMENTKEY type, int32 id) {
  auto& state = Get();
  // Before the server's records are here, a fresh one would start at nothing and be sent as if it
  // were the true progress.
  if (!state.IsInitFinsh) return;
  std::vector<Shared<Info>> changed;
  for (auto row : DataManager::Instance()->GetAchievementsByType(static_cast<int32>(type))) {
    auto record = state.acInfo.Or(row->id());
    if (!record) record = NewRecord(row->id());
    if (record->is_got()) continue;
    const std::string text = std::to_string(id);
    // The details hold each id once, as text, and the progress is their number. With two weapons
    // noted, a third one makes it 3; the same weapon again leaves 3 against 3, so the record is
    // neither changed nor sent.
    if (!std::ranges::count(record->detail(), text)) record->add_detail(text);
    if (record->progress() >= record->detail_size()) continue;
    record->set_progress(record->detail_size());
    if (record->progress() >= row->achnumber()) {
      SetGot(*record);
      PlayerNewAchievement(row->id(), "");
    }
    // New records enter the map only here, once they have made progress.
    state.acInfo[row->id()] = record;
    changed.push_back(record);
  }
  if (!changed.empty()) CClientSendMessage::SendUpdateAchievementInfo(changed);
}

// ---- Time

void AchievementMangaer::StartAchievementTimer() {
  constexpr float kEvery = 120;                     // s
  TimerBehaviour::Instance()->RemoveTimer(kTimer);  // one runs, however often the server tells its records
  TimerBehaviour::After(kEvery, On<&AchievementMangaer::CountTime>(), true, kTimer);
}

void AchievementMangaer::CountTime() {
  // The same span in two units: achievements count seconds, tasks count minutes. Both must agree
  // with the delay in StartAchievementTimer.
  constexpr int32 kSeconds = 120, kMinutes = 2;
  auto tasks = AddupTaskManager::Instance();
  UpdateProgressByType(GameTime, kSeconds, true);
  tasks->Record(AddupTaskType::GAME_TIME, kMinutes);
  // Where the player is when the timer fires decides for the whole two minutes.
  if (GameAppStateManager::IsIn(GameAppState::MainCity)) {
    UpdateProgressByType(TimeInMainCity, kSeconds, true);
    tasks->Record(AddupTaskType::TIME_IN_MAINCITY, kMinutes);
  }
  // The timer is started anew after each round; without this call only the first two minutes would
  // count.
  StartAchievementTimer();
}

void AchievementMangaer::CloseAchievementFun() {
  auto timer = TimerBehaviour::Instance();
  timer->RemoveTimer(kTimer);
  timer->RemoveTimer(GetNewAchievementScreen::kTimer);
  if (auto news = GameUIRoots::Get<GetNewAchievementScreen>()) news->OnClose();
}

// ---- Levels

void AchievementMangaer::StartLevel() {
  auto& state = Get();
  state.used = {};
  state.LevelStart = state.HardPassLevel = true;
}
void AchievementMangaer::FinishLevel() {
  auto& state = Get();
  // HardPassLevel isn't touched here, so CheckHardPassLevel still gets the right answer after the
  // end of the level.
  state.used = {};
  state.LevelStart = false;
}

bool AchievementMangaer::GetLevelStartState() { return Get().LevelStart; }
void AchievementMangaer::CheckHardPassLevel() {
  if (Get().HardPassLevel && Store()->DifficultyMode() == Proto::Com::RDM_PeakNormal)
    UpdateProgressByType(ACHIEVEMENTKEY::HardPassLevel, 1, true);
}
void AchievementMangaer::StartSTCog() { Get().MainHurtNum = Get().BossHurtNum = 0; }
void AchievementMangaer::EndSTCog() { StartSTCog(); }

void AchievementMangaer::UseMaxHp() {
  // With false goes the count reached in this level, here 1, 2, 3 and so on; calls with true hand
  // over an amount to add.
  if (Get().LevelStart) UpdateProgressByType(HpMax, ++Get().used.hp, false);
}
void AchievementMangaer::UseLightAtack() {
  if (!Get().LevelStart) return;
  const int32 count = ++Get().used.light;
  UpdateProgressByType(LightMax, count, false);
  // The flag runs the other way in the task managers: here true goes with the running count, while
  // single steps are recorded with false or without it.
  AddupTaskManager::Instance()->Record(AddupTaskType::LIGHT_ATK, count, true);
}
void AchievementMangaer::UseHeavyAtk() {
  if (Get().LevelStart) AddupTaskManager::Instance()->Record(AddupTaskType::HEAVY_ATK, ++Get().used.heavy, true);
}
void AchievementMangaer::UseComboSkill() {
  if (!Get().LevelStart) return;
  const int32 count = ++Get().used.combo;
  if (DataManager::Instance()->GetCurrentInstType() != Proto::CS::IT_General) return;
  auto tasks = DailyTaskManager::Instance();
  const auto imprint = WeaponImprintEffectCtrl::OfOwnHero();
  if (imprint == Proto::Com::Fire) tasks->Record(DailyTaskType::FIRE, count, true);
  if (imprint == Proto::Com::Ice) tasks->Record(DailyTaskType::ICE, count, true);
}
// One such attack settles it for the rest of the level, as only StartLevel sets the flag again.
void AchievementMangaer::UseOtherAtatac() { Get().HardPassLevel = false; }
void AchievementMangaer::StartSkill(int32 skillId) {
  constexpr int32 kCountsItsKills = 1101;
  // Starting at 0 with each cast makes SkillHurt see the kills of a single cast and not a sum over
  // several.
  if (skillId == kCountsItsKills) Get().skillKills = 0;
}

// The state and the instance must both fit: 13001 for CogMainHurt, 13004 for MonsterMainHurt.
// Their counts go on until StartSTCog or EndSTCog clears them.
static bool IsInOfflineChallenge(int32 instance) {
  return GameAppStateManager::IsIn(GameAppState::BattleCOGOffline) && Store()->InstEnterId() == instance;
}
void AchievementMangaer::CogMainHurt() {
  if (IsInOfflineChallenge(13001)) UpdateProgressByType(COGMainHurtNum, ++Get().MainHurtNum, false);
}
void AchievementMangaer::MonsterMainHurt() {
  if (IsInOfflineChallenge(13004)) UpdateProgressByType(COGMonsterHurtNum, ++Get().BossHurtNum, false);
}

// ---- Kills: what the last hit was

void AchievementMangaer::SKillMonster(int32 hurtId) {
  using Daily = DailyTaskType;
  using Addup = AddupTaskType;
  // Sorts hit ids into kinds, each with a daily task, an activity task or both. The search ends at
  // the first kind that has the id, so an id listed twice would count only for the earlier one.
  static const struct {
    std::initializer_list<int32> hurts;
    std::optional<Daily> daily;
    std::optional<Addup> addup;
  } kinds[] = {
      {{1001,   1002,   1003,    1004,    1005,    811001,  811002,  811003,  811004,  811005,  821001,  821002, 821003,
        821004, 821005, 2001001, 2001002, 2001003, 2001004, 2001005, 2002001, 2002002, 2002003, 2002004, 2002005},
       Daily::KILL_WITH_2,
       {}},
      {{1011, 1012, 1013, 1014, 811011, 811012, 811013, 811014, 821011, 821012, 821013, 821014, 2001006, 2001007,
        2001008, 2001009, 2002006, 2002007, 2002008},
       Daily::KILL_WITH_4,
       {}},
      {{110100, 110101, 110105, 1001101, 1001102, 1001103, 1001111, 1001112, 1001113},
       Daily::KILL_WITH_1,
       Addup::USE_WITH_6},
      {{130101, 130102, 130103, 130104, 1001302, 1001322}, {}, Addup::USE_WITH_5},
      {{1019, 811019, 821019, 1028}, Daily::KILL_WITH_5, Addup::USE_WITH_2},
      {{1027, 811027, 821027}, Daily::KILL_WITH_6, Addup::USE_WITH_3},
      {{1017, 811017, 821017, 1018, 811018, 821018, 1022, 811022, 821022}, Daily::KILL_WITH_3, Addup::USE_WITH_1},
  };
  // These ids are in none of the kinds above, so a kill by a block counts here and finds nothing
  // in the loop.
  constexpr int32 kBlocks[] = {120101, 1001201, 1001211};
  if (std::ranges::count(kBlocks, hurtId)) {
    UpdateProgressByType(BlockKill, 1, true);
    AddupTaskManager::Instance()->Record(Addup::USE_WITH_4, 1);
  }
  for (auto& kind : kinds) {
    if (!std::ranges::count(kind.hurts, hurtId)) continue;
    // Hit 110101, for example, raises skillKills, then KILL_WITH_1 and USE_WITH_6; hit 130101 has
    // no daily task and records USE_WITH_5 alone.
    if (kind.daily == Daily::KILL_WITH_1) UpdateProgressByType(SkillHurt, ++Get().skillKills, false);
    if (kind.daily) DailyTaskManager::Instance()->Record(*kind.daily, 1, false);
    if (kind.addup) AddupTaskManager::Instance()->Record(*kind.addup, 1);
    return;
  }
}

// ---- Equipment

void AchievementMangaer::CheckTreasureWeapon(int32 id) {
  if (id >= 100161 && id <= 100165) UpdateProgressByType(TreasureEquip, 1, true);
  auto store = Store();
  // The row depends on job and difficulty and may be absent. Only weapons go on to the achievement
  // for different ones, which counts each id once.
  auto row = DataManager::Instance()->GetEquipInfo(id, store->RoleJobId(), store->DifficultyMode());
  if (row && row->wear_pos() == Proto::Com::EWP_Weapon) CheckSpecialAchievement(DifferentWeapon, id);
}
void AchievementMangaer::CheckIsHaveFear() {
  constexpr int32 kFear = 100163;
  for (auto& [id, piece] : Store()->EquipsOnBody())
    if (piece->eData && piece->eData->id() == kFear) UpdateProgressByType(FearKill, 1, true);
}
void AchievementMangaer::CheckFireGem(const Data::Item& item) {
  constexpr int32 kGem = 15, kFire = 7, kFireToo = 12;
  if (item.typedesc() != kGem) return;
  auto gem = DataManager::Instance()->GetGemStoneInfo(item.id());
  if (gem && (gem->stat_type1() == kFire || gem->stat_type1() == kFireToo)) UpdateProgressByType(FireGem, 1, true);
}

// ---- What the role has reached

bool AchievementMangaer::CheckGetAllSkill() {
  auto& learnt = Store()->SkillInfos();
  return std::ranges::all_of(DataManager::Instance()->GetSkillTree(), [&](auto row) {
    // The number before the first "|" decides: "1101|2" gives 1101, a skill that must be learnt,
    // while a leading 0 lets the row pass. Without a "|" the whole text is read.
    const bool isSkill = Ex::ParseInt(row->func_type().substr(0, row->func_type().find('|'))) != 0;
    return !isSkill || learnt.Find(row->id());
  });
}
bool AchievementMangaer::CheckGetAllGhost(uint32 level) {
  auto own = Store()->GhostGodList();
  // Each god of the table must be owned and have at least this level; one that is missing or lower
  // makes it false.
  return std::ranges::all_of(DataManager::Instance()->GhostGodList(), [&](auto row) {
    return std::ranges::any_of(own, [&](auto& god) { return god->id() == row->id() && god->level() >= level; });
  });
}
bool AchievementMangaer::CheckLowHpPass() {
  constexpr int32 kLow = 6;
  UnitRoleInfo& hero = *AppGlobal::m_MainPlayer->roleInfo;
  // Only a living hero counts, with less than 6 percent: 5 is low enough, 6 isn't. The main player
  // has to exist when this is asked.
  return !hero.IsDie && HpPercent(hero) < kLow;
}
