#pragma once
#include <string>

#include "Forward.h"
#include "lang/Lang.h"

// What achievements count.
enum class ACHIEVEMENTKEY : int32 {
  Platina = 0,
  GameTime,
  PlayerLevel,
  HpRecovery,
  PlayerDie,
  AllSkill,
  AllGhost,
  SubGold,
  CompoundGem,
  StrengthEquip,
  QTENum,
  KillMonster,
  ComboNumber,
  LowHpPass,
  EndlessCloister,
  FiveBlock,
  AllGhost5Level,
  ChallengeCog,
  CompoundGemFail,
  WatchDacne,
  EggMovie,
  TreasureEquip,
  FireGem,
  InlaidGem,
  PassLevel,
  PassDifficultLevel,
  GotoMainCity,
  BackToInit,
  FearKill,
  EST_Ending,
  SHL_Ending,
  StrengSpecial,
  TimeInMainCity,
  HpMax,
  LightMax,
  BrokenBox,
  GoldBox,
  BlockKill,
  SkillHurt,
  PassFinalLevel,
  HardPassLevel,
  DifferentWeapon,
  DifferemtDenth,
  PassQuickCog,
  PassSingleCog1,
  PassSingleCog2,
  PassSingleCog3,
  PassQuickCogNum,
  PassQuickCog1,
  PassQuickCog2,
  DieEnemyNum,
  COGMainHurtNum,
  COGMonsterHurtNum,
  CogLevelMax,
  CogLevel20up,
  CogLevel50up,
  CogLevel100up,
  PassQuickCog3,
};

// Hears of deeds that achievements and tasks count. The records are the server's: it counts most of them itself.
class AchievementMangaer {
 public:
  using Info = Proto::Com::AchievementInfo;
  static void HandleAchievementTrap(Shared<Proto::CS::AchievementInfoTrap> trap);  // all of them
  static Shared<Info> GetAchievementInfoByid(int32 id);                            // absent: nothing done yet
  static void UpdateOneAchievement(int32 id);                                      // the player has it now

  static void UpdateProgressByType(ACHIEVEMENTKEY, int32 /*number*/, bool /*isAccumulative*/) {}  // the server counts
  static void CheckCommonAchievement(ACHIEVEMENTKEY) {}
  static bool PlayerNewAchievement(int32 /*id*/, const std::string& /*tips*/) { return false; }  // no pop-up for now
  static void CheckSpecialAchievement(ACHIEVEMENTKEY type, int32 id);  // counts how many different ids there are

  static void StartLevel();
  static void FinishLevel();
  static bool GetLevelStartState();  // one is running
  static void CheckHardPassLevel();  // it has been won at its peak, with light attacks alone
  static void StartSTCog();          // a god challenge alone; its hits are counted anew
  static void EndSTCog();
  static void UseMaxHp();
  static void UseLightAtack();
  static void UseHeavyAtk();
  static void UseComboSkill();
  static void UseOtherAtatac();
  static void StartSkill(int32 skillId);
  static void CogMainHurt();
  static void MonsterMainHurt();
  static void SKillMonster(int32 hurtId);  // a monster has died of it
  static void CheckIsHaveFear();
  static void CheckTreasureWeapon(int32 id);  // it has come into the bag
  static void CheckFireGem(const Data::Item& item);

  // ---- What the role has reached
  static bool CheckGetAllSkill();
  static bool CheckGetAllGhost(uint32 level = 0);  // each of at least this level
  static bool CheckLowHpPass();                    // he stands with less than 6 percent of his health

  static void CloseAchievementFun();  // its tips and timers

 private:
  struct State;
  static State& Get();
  static void StartAchievementTimer();
  static void CountTime();
};
