#pragma once
#include "lang/FieldList.h"

struct SkillLeafInfo {
  int32 skillLeaf_id = 0;
  int32 level = 0;     // counts for leaves of layer 0
  int32 graduate = 0;  // counts for all others

  void Fields(FieldList& f);
};

struct SkillLinkInfo_ {
  Map<int32, Map<int32, int32>> data;  // link, position from 1: skill leaf, or 0
  int32 job = 0;                       // which of the job's skill sets is active

  void Fields(FieldList& f);
};
