#pragma once
#include "Forward.h"
#include "lang/Lang.h"

struct EntryAdd;
struct SoulCoreInfo;

// What a leaf of the skill tree does at a level.
struct SkillAtrs {
  int32 hurt = 0;  // percent
  float cd = 0;    // ms
  int32 sp_expend = 0;
};
// What shows has a damage of its own in the tables.
SkillAtrs GetSkillAtrs(const Data::SkillTree& leaf, int32 leafLevel, const EntryAdd& skillCdEntryAdd, bool isuiShow);
SkillAtrs GetSkillAtrs(int32 leafId, int32 jobId, int32 style, int32 leafLevel, const EntryAdd& skillCdEntryAdd);
EntryAdd OwnSkillCdLess();  // what the role's affixes take off the cool-down of each skill

// Cool-downs of the skills of a link together, in ms; its positions hold leaves, or 0.
template <class LevelOf>
float SumOfSkillCds(const Map<int32, int32>& link, int32 jobId, int32 style, LevelOf leafLevel,
                    const EntryAdd& skillCdEntryAdd) {
  float sum = 0;
  for (auto& [position, leaf] : link)
    if (leaf) sum += GetSkillAtrs(leaf, jobId, style, leafLevel(leaf), skillCdEntryAdd).cd;
  return sum;
}

// What a leaf is for the role: its own row, or the one that the soul core in the main socket of its place puts there.
struct ShownLeaf {
  Shared<Data::SkillTree> row;  // absent without a row for the role's job
  bool isSwitched = false;
};
ShownLeaf ShownLeafOf(int32 leafId, int32 soulCoreId, int32 soulCoreStar);  // core 0: its socket is empty
ShownLeaf ShownLeafOf(int32 leafId, const Shared<SoulCoreInfo>& core);
