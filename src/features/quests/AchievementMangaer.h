/*
 * Gives achievements fixed numbers and offers static calls for reporting deeds, so callers need no
 * instance.
 */
#pragma once
#include "lang/Abandon.h"
#include "lang/Types.h"

// The numbers have gaps and nearly all are written out, so entries can be added without moving the
// others.
enum class ACHIEVEMENTKEY : int32 {
  PlayerDie = 4,
  AllGhost = 6,
  QTENum = 10,
  KillMonster = 11,
  // The one entry without a number: it takes 12, one after KillMonster. An unnumbered entry put
  // between them would push it to 13, the value of LowHpPass.
  ComboNumber,
  LowHpPass = 13,
  FiveBlock = 15,
  AllGhost5Level = 16,
  WatchDacne = 19,
  InlaidGem = 23,
  EST_Ending = 29,
  SHL_Ending = 30,
  BrokenBox = 35,
  GoldBox = 36,
  DifferemtDenth = 42,
  DieEnemyNum = 50
};

// Hears of deeds that achievements count.
class AchievementMangaer {
 public:
  // Accepts whatever key and number it is given and drops them, so a call has no effect on
  // progress.
  static void UpdateProgressByType(ACHIEVEMENTKEY, int32 /*number*/, bool /*isAccumulative*/) {}  // counts nothing here
  static void CheckSpecialAchievement(ACHIEVEMENTKEY type, int32 id) { NOT_SHOWN; }
  static void StartLevel() { NOT_SHOWN; }
  static void FinishLevel() { NOT_SHOWN; }
  static void CheckCommonAchievement(ACHIEVEMENTKEY type) { NOT_SHOWN; }
  static void CloseAchievementFun() { NOT_SHOWN; }  // its tips and timers
  static void CheckIsHaveFear() { NOT_SHOWN; }
  static void CheckTreasureWeapon(int32 id) { NOT_SHOWN; }
  static void UseMaxHp() { NOT_SHOWN; }
  static void UseLightAtack() { NOT_SHOWN; }
  static void UseHeavyAtk() { NOT_SHOWN; }
  static void UseComboSkill() { NOT_SHOWN; }
  static void UseOtherAtatac() { NOT_SHOWN; }
  static void CogMainHurt() { NOT_SHOWN; }
  static void MonsterMainHurt() { NOT_SHOWN; }
  static void SKillMonster(int32 hurtId) { NOT_SHOWN; }
};
