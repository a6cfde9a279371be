#pragma once
#include "engine/ui/Grid.h"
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

// Everything about a leaf of the skill tree, and what can be done with it.
class SkillLeafDetail final : public Component {
 public:
  Handle<Grid> normalBtn;  // buttons
  // Level 0 is the role's own; the core stands in the main socket of the leaf's slot, 0 for none.
  void UpdateInfo(int32 leafid, int32 skillLevel, bool needUpdatetData, int32 soulCoreId, bool showBtn,
                  int32 soulCoreStarlv) {
    NOT_SHOWN;
  }
  void Fields(FieldList& f) override { f("normalBtn", normalBtn); }
};
