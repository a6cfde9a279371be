#pragma once
#include "Forward.h"
#include "lang/FieldList.h"

struct SoulCoreSkill {
  int32 lv = 0;
  int32 lvMax = 0;
  int32 bblv = 0;  // second level, compared when cores are fused or raised

  void Fields(FieldList& f) { f("lv", lv)("lvMax", lvMax)("bblv", bblv); }
};

// One soul core that a role owns.
struct SoulCoreInfo {
  int32 Id = 0;      // in the bag, from 1
  int32 DataId = 0;  // of its table row
  int32 exp = 0;
  int32 Lv = 0;
  int32 StarLv = 0;
  int32 ProgLv = 0;
  int32 Raise = 0;                                     // 1 once sublimated
  bool protect = false;                                // by the player
  Shared<SoulCoreSkill> sk1, sk2, sk3, sk4, sk5, sk6;  // absent while locked

  void Fields(FieldList& f) {
    f("Id", Id)("DataId", DataId)("exp", exp)("Lv", Lv)("StarLv", StarLv)("ProgLv", ProgLv)("Raise", Raise);
    f("protect", protect)("sk1", sk1)("sk2", sk2)("sk3", sk3)("sk4", sk4)("sk5", sk5)("sk6", sk6);
  }
};

// A soul core's place in a skill link.
struct SoulCoreLinkInfo {
  int32 id = 0;  // of the soul core; below 1 there is none
  int32 link_id = 0;
  int32 pos_id = 0;  // from 1
  int32 index = 0;   // 0 is the main slot, which 1 and 2 depend on

  void Fields(FieldList& f) { f("id", id)("link_id", link_id)("pos_id", pos_id)("index", index); }
};

// A soul core that a preset loadout lends.
struct SoulCoreLinkInfoLimit {
  Ptr<Data::Soulcore> soulcore;
  int32 link_id = 0;  // 0 base, 1 light chain, 2 heavy chain
  int32 pos_id = 0;   // from 1
  int32 soulcore_star = 0;
  int32 soulcore_skill_level = 0;
  int32 soulcore_skill_levelMax = 0;
  int32 soulcore_skill_bblv = 0;
};
