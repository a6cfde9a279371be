#pragma once
#include "lang/Map.h"
#include "lang/Types.h"

struct EntryAdd;

// What a skill leaf does at a level.
struct SkillAtrs {
  int32 hurt = 0;  // percent
  float cd = 0;    // ms
  int32 sp_expend = 0;
};
SkillAtrs GetSkillAtrs(int32 leafId, int32 jobId, int32 leafLevel, const EntryAdd& skillCdEntryAdd);

// Cool-downs of the skills of a link together, in ms; its positions hold leaves, or 0.
template <class LevelOf>
float SumOfSkillCds(const Map<int32, int32>& link, int32 jobId, LevelOf leafLevel, const EntryAdd& skillCdEntryAdd) {
  float sum = 0;
  for (auto& [position, leaf] : link)
    if (leaf) sum += GetSkillAtrs(leaf, jobId, leafLevel(leaf), skillCdEntryAdd).cd;
  return sum;
}
