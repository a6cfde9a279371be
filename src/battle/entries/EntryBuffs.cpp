// The buffs of a fighter that bring affixes.
#include "app/GameAppStateManager.h"
#include "battle/entity/EntityBase.h"
#include "battle/entries/BuffItem.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/entries/TargetFilter.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/UnitBaseInfo.h"
#include "com/com_item.pb.h"
#include "data/DataManager.h"
#include "data/data_buff_entry.pb.h"
#include "data/data_selection_target.pb.h"

// It is there before its affixes come, since one of them may give it again.
void EntryControl::AddBuff(int32 id, int32 level, Handle<EntityBase> from) {
  auto row = GameAppStateManager::IsIn(GameAppState::MainCity)
                 ? nullptr
                 : DataManager::Instance()->GetbuffEntryByIdAndLevel(id, level);
  if (!row) return;
  if (auto present = BuffDic.Or(id)) {
    // A nonzero buff_refresh leaves the present buff as it is, its time included. Otherwise the
    // same level adds a stack, while another level, higher or lower, replaces the buff and begins
    // again with one stack.
    if (present->buffData->buff_refresh() != 0) return;
    if (present->buffData->level() == level) return ChangeBuffCount(*present, 1);
    DeleteBuff(id);
  }
  auto buff = MakeShared<BuffItem>(row, from, entity_);
  BuffDic[id] = buff;
  entity_->GetUnitInfo()->SetRoleBuffState(row->buff_state(), true);
  for (auto& item : buff->funList) AddEntry(item, false);
  buff->StartEffects();
}

void EntryControl::DeleteBuff(int32 id) {
  const auto buff = BuffDic.Or(id);
  if (!buff) return;
  // It leaves the dictionary before its affixes end, so that nothing they set off finds it there;
  // the local pointer keeps it alive meanwhile.
  BuffDic.erase(id);
  for (auto& item : buff->funList) RemoveEntry(item);
  const int32 state = buff->buffData->buff_state();
  // Several buffs may share a state, which is cleared only when no other buff still holds it.
  const bool stays = std::any_of(BuffDic.begin(), BuffDic.end(),
                                 [&](auto& other) { return other.value->buffData->buff_state() == state; });
  entity_->GetUnitInfo()->SetRoleBuffState(state, stays);
  buff->FinishBuff();
}

void EntryControl::CleanBuff() {
  // Goes over a copy, because DeleteBuff changes BuffDic.
  for (auto& [id, buff] : Map(BuffDic)) DeleteBuff(id);
}
void EntryControl::DispelBuffByType(BuffType type) {
  for (auto& [id, buff] : Map(BuffDic))
    if (buff->buffData->type_clear() && buff->buffData->type() == static_cast<int32>(type)) DeleteBuff(id);
}
void EntryControl::DispelBuffByState(int32 state) {
  for (auto& [id, buff] : Map(BuffDic))
    if (buff->buffData->type_clear() && buff->buffData->buff_state() == state) DeleteBuff(id);
}

void EntryControl::ChangeBuffCount(BuffItem& buff, int32 change) {
  const auto present = BuffDic.Or(buff.buffData->id());
  // The caller may still hold a buff that has been deleted or replaced under the same id; that one
  // must not change the new one.
  if (present.Get() != &buff || change == 0) return;
  if (change > 0) {
    // The time is renewed even when no stack fits any more. With a maximum of 5, a change of 2 at
    // 4 stacks becomes 1, and at 5 stacks only the renewal remains.
    buff.RecRefreshTime();
    change = std::min(change, buff.buffData->buffcount_max() - buff.buffTotalCount);
    if (change < 1) return;
  } else if (buff.buffTotalCount + change < 1) {
    return DeleteBuff(buff.buffData->id());
  }
  buff.buffTotalCount += change;
  for (auto& item : buff.funList) {
    const bool isAtWork = item->IsEnable;
    // Undone with the old value before the new one is set, or part of the old effect could stay
    // behind. It calls Apply rather than ProcessOneEntry, so that conditions are not paid again
    // and the affix keeps its place among those at work.
    if (isAtWork) Apply(item, false, false);
    item->entryAttr->set_val(buff.buffTotalCount * item->FullVal());
    if (!isAtWork) continue;
    item->OnEntryProcess();
    Apply(item, true, false);
  }
  buff.SetAroundBuffCount();
}

// By position: a buff that ends leaves its place to the next.
void EntryControl::AttenuateBuffs(ENTRY_TRIGGER_TYPE kind) {
  for (size_t i = 0; i < BuffDic.size(); i++) {
    const Shared<BuffItem> buff = BuffDic.At(i).value;
    if (buff->buffData->end_condition() == static_cast<int32>(kind)) buff->TriggerAttenuation();
  }
}

void EntryControl::UpdateBuffState() {
  for (size_t i = 0; i < BuffDic.size();) {
    const auto [id, buff] = BuffDic.At(i);
    // Takes for granted that 100 ms lie between two calls; another rhythm would stretch or shrink
    // the times of the buffs.
    buff->PassTime(100);
    if (buff->waitForDelete) DeleteBuff(id);
    // After a deletion the next buff has moved up to this position, so the index stays.
    if (i < BuffDic.size() && BuffDic.At(i).key == id) i++;
  }
}

// ---- Who gets them

void EntryControl::ChoseTarget(TargetSelection selection, std::vector<Handle<EntityBase>>& targets) const {
  if (entity_->GetUnitInfo()->Kyv2NewCamp == Data::Camp{}) selection = TargetSelection::All;
  // An empty list means that the caller names no candidates, and one is made here. A list that is
  // given is only narrowed.
  if (targets.empty()) {
    if (selection == TargetSelection::Self) return targets.push_back(entity_);
    targets = BattleLogicManager::Instance()->battleEntities;
  }
  std::erase_if(targets, [&](auto& other) { return !Ex::CheckTargetByCamp(entity_, other, selection); });
}

void EntryControl::Select(Ptr<Data::SelectionTarget> row, std::vector<Handle<EntityBase>>& targets) const {
  ChoseTarget(static_cast<TargetSelection>(row->target_selection()), targets);
  Ex::TargetFilter(row, targets, entity_, entity_->GetPos());
}

void EntryControl::SelectBuffTargetAddBuff(int32 id, int32 level, std::vector<Handle<EntityBase>> targets) {
  auto row = GameAppStateManager::IsIn(GameAppState::MainCity)
                 ? nullptr
                 : DataManager::Instance()->GetbuffEntryByIdAndLevel(id, level);
  if (!row) return;
  // Without a selection row the given targets stand as they are, and an empty list then gives the
  // buff to nobody.
  if (auto selection = DataManager::Instance()->GetSelectionTargetById(row->buff_selection()))
    Select(selection, targets);
  for (auto& target : targets) {
    auto affixes = target->GetUnitInfo()->EntryControl();
    // AddBuff needs the entity to reach the unit's states, so it must be set first.
    if (!affixes->GetEntity()) affixes->SetEntity(target);
    affixes->AddBuff(id, level, entity_);
  }
}
