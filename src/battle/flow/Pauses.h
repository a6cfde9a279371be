#pragma once
#include "lang/Held.h"

// What stops a fight for a while (lang/Held.h). Nobody else does.
void PauseMonsters(bool pause);  // and all timers and effects; heroes go on moving
void PauseFight(bool pause);     // heroes, too
void PauseBattle(bool pause);    // the same where a fight can stand; it is silent, and nobody leads the hero

// Another player is in this fight, or loads it. A room alone (AppGlobal::isInPvp) may have lost all others, and robots
// don't mind.
bool HasCompany();

// For what concerns this player alone, like a page that he reads: it counts while he has no company.
void PauseAlone(bool pause);        // the fight and its time
void PauseBattleAlone(bool pause);  // the fight: time goes on for whatever plays meanwhile
void StopTimeAlone(bool stop);      // time: what is heard goes on
void CheckIfAlone();                // others come and go

// The fight has its result: foes stand, but timers and effects go on, whatever else pauses it.
void EndFight(bool ended);

bool AreMonstersPaused();  // by any of these: whatever hurts or counts in a fight waits
bool AreStatesPaused();    // the same for what wears off, which it does after the result, too
bool IsBattlePaused();
