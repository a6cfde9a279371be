#pragma once
#include "lang/Abandon.h"
#include "lang/Types.h"

struct EntryAdd;

// What a skill leaf does at a level.
struct SkillAtrs {
  int32 hurt = 0;
  float cd = 0;  // s
  int32 sp_expend = 0;
};
inline SkillAtrs GetSkillAtrs(int32 leafId, int32 jobId, int32 leafLevel, const EntryAdd& skillCdEntryAdd) {
  NOT_BUILT;
}
