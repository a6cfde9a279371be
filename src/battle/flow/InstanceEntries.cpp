// Affixes that an instance gives to everybody in it.
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/FightRules.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_instance_Entry.pb.h"
#include "xml_data/data_XoqEmissionData.pb.h"

// Fills the four lists from scratch, so nothing of an earlier instance remains. It has to run
// before GetNowInstEntity, which merely reads them. Ids without a row are skipped.
void BattleLogicManager::InitNowInstEntity(const std::vector<int32>& ids) {
  for (auto* entries : {&friendEntry_, &playerEntry_, &netralEntry_, &enermyEntry_}) entries->clear();
  canLockEnemy = true;
  for (int32 id : ids) {
    auto row = DataManager::Instance()->GetInstanceEntry(id);
    if (!row) continue;
    // Takes groups such as "12;15" apart. Parts that aren't numbers are left out, and an id named
    // twice is added twice.
    auto add = [](const std::string& group, std::initializer_list<std::vector<int32>*> lists) {
      for (auto& part : Split(group, ';'))
        if (auto entry = ParseNumber<int32>(part))
          for (auto* entries : lists) entries->push_back(*entry);
    };
    add(row->entrygroup_friend(), {&friendEntry_});
    add(row->entrygroup_enemy(), {&enermyEntry_});
    add(row->entrygroup_player(), {&playerEntry_});
    add(row->entrygroup_neutral(), {&netralEntry_});
    add(row->entrygroup_all(), {&friendEntry_, &playerEntry_, &netralEntry_, &enermyEntry_});
  }
}

// The camp decides for monsters only: a friendly one gets the friends' entries, and one of a camp
// not listed here gets none. Whoever isn't an EntityMonsterNormal gets the player's entries,
// whatever his camp.
void BattleLogicManager::GetNowInstEntity(Handle<EntityBase> entity) {
  const std::vector<int32>* entries = &playerEntry_;
  if (entity.As<EntityMonsterNormal>()) {
    switch (CampOf(*entity)) {
      case Data::Camp::CampFRIENDLY: entries = &friendEntry_; break;
      case Data::Camp::CampENERMY: entries = &enermyEntry_; break;
      case Data::Camp::CampNEUTRAL: entries = &netralEntry_; break;
      default: return;
    }
  }
  for (int32 entry : *entries) AddEntry(entity, entry, true);
}

void BattleLogicManager::AddEntry(Handle<EntityBase> entity, int32 entryId, bool needShowUi) {
  if (entryId == 0 || !entity) return;
  auto affixes = entity->GetUnitInfo()->EntryControl();
  // A monster's affixes are told their owner before the entry is added, so that the entry finds
  // him there.
  if (entity.As<EntityMonsterNormal>()) affixes->SetEntity(entity);
  affixes->AddEntry(entryId, needShowUi);
}
