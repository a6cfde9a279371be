/*
 * Plain records whose Fields method names each member to a FieldList, so one listing serves
 * whatever walks the record. Requests list just their own members, while replies put those of
 * WebRecBase in front.
 */
#pragma once
#include <vector>

#include "net/records/SkillLinks.h"
#include "net/records/SoulCores.h"
#include "net/records/WebRecBase.h"

// Skill links and skill tree, as the client asks and the server answers.

struct ReqSkillUnload {
  int32 link_id = 0, pos_id = 0, skillLeaf_id = 0;
  void Fields(FieldList& f) { f("link_id", link_id)("pos_id", pos_id)("skillLeaf_id", skillLeaf_id); }
};
struct ReqSkillExchange {
  int32 link_id = 0, pos1_id = 0, pos2_id = 0, skillLeaf1_id = 0, skillLeaf2_id = 0;
  void Fields(FieldList& f) {
    f("link_id", link_id)("pos1_id", pos1_id)("pos2_id", pos2_id);
    f("skillLeaf1_id", skillLeaf1_id)("skillLeaf2_id", skillLeaf2_id);
  }
};
struct ReqSkillUp {
  int32 skillLeaf_id = 0, addlevel = 0;
  void Fields(FieldList& f) { f("skillLeaf_id", skillLeaf_id)("addlevel", addlevel); }
};
struct ReqSkillReset {
  int32 skillLeaf_id = 0;
  void Fields(FieldList& f) { f("skillLeaf_id", skillLeaf_id); }
};
struct ReqChangeJobSign {
  int32 job = 0, job_sign = 0;
  void Fields(FieldList& f) { f("job", job)("job_sign", job_sign); }
};

struct ResSkillLinkInfo : WebRecBase {
  SkillLinkInfo_ data;
  // Being optional, it keeps a reply without this list apart from one whose list is empty.
  std::optional<std::vector<SoulCoreLinkInfo>> linkInfos;  // soul cores on the skills
  void Fields(FieldList& f) {
    // Fields isn't virtual and this one hides that of the base: without this call result, errMsg
    // and attach would be left out.
    WebRecBase::Fields(f);
    f("data", data)("linkInfos", linkInfos);
  }
};
// A type of its own with the same members; Fields is inherited.
struct ResSkillUnload : ResSkillLinkInfo {};
struct ResSkillLeafAllInfo : WebRecBase {
  Map<int32, SkillLeafInfo> data;  // by leaf
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("data", data);
  }
};
struct ResSkillLvup : WebRecBase {
  SkillLeafInfo data;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("data", data);
  }
};
