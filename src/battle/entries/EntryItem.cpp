/*
 * Binds an affix's id and value to its table rows and keeps the state of its run: whether it is at
 * work, how often and when it began, and what value was drawn for it. The constructors pick the
 * function row or the attribute row by the type of the entry. OnEntryProcess opens a run and
 * OnEntryEnd closes it, while the two time checks measure from the ticks these leave behind.
 */
#include "battle/entries/EntryItem.h"

#include "app/AppGlobal.h"
#include "battle/entries/BuffItem.h"
#include "com/com_item.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_function_entry.pb.h"
#include "engine/scene/Random.h"
#include "net/StoreRecords.h"

namespace {

// Ticks are 100 ns, so a difference of 25,000,000 gives 2.5 seconds.
double SecondsSince(double time) { return (AppGlobal::CurServerTimeTick() - time) / 1e7; }

Shared<Proto::Com::EntryAttr> MakeEntry(const Data::Entry& row, int32 value) {
  auto entry = MakeShared<Proto::Com::EntryAttr>();
  entry->set_entry_id(row.id());
  entry->set_val(value);
  return entry;
}

}  // namespace

// Type 2 is per mille: a value of 150 becomes a share of 0.15. The cast comes before the division,
// as whole numbers would make 0 of it.
EntryAdd AmountOf(const Data::FunctionEntry& row, int32 value) {
  if (row.variable_type() == 2) return {0, static_cast<float>(value) / 1000};
  return {value, 0};
}

EntryItem::EntryItem(Shared<Proto::Com::EntryAttr> entry, Ptr<Data::Entry> row, bool needShowUi)
    : needShowUi(needShowUi), entryAttr(entry), EntryData(row) {
  // Without a row TrigerType stays 0 and neither detail row is looked up. Type() reads EntryData,
  // so it must not be asked of such an item.
  if (!EntryData) return;
  TrigerType = static_cast<ENTRY_TRIGGER_TYPE>(EntryData->trigger_event());
  if (Type() == ENTRY_TYPE::FUNC_ENTRY)
    functionEntryData = DataManager::Instance()->GetFunctionEntryById(EntryData->entry_pram());
  if (Type() == ENTRY_TYPE::ATTR_ENTRY)
    attributeEntryData = DataManager::Instance()->GetAttributeEntryById(EntryData->entry_pram(), 1);
}

EntryItem::EntryItem(Shared<Proto::Com::EntryAttr> entry, bool needShowUi)
    : EntryItem(entry, DataManager::Instance()->GetEntryById(entry->entry_id()), needShowUi) {}

EntryItem::EntryItem(Ptr<Data::Entry> row, int32 value, bool needShowUi)
    : EntryItem(MakeEntry(*row, value), row, needShowUi) {}

// EntryData only points at the row; ownRow_ shares its ownership, so that the row lasts as long as
// the item.
EntryItem::EntryItem(Shared<Data::Entry> ownRow) : EntryItem(Ptr(ownRow.Get()), 0) { ownRow_ = ownRow; }

ENTRY_TYPE EntryItem::Type() const { return static_cast<ENTRY_TYPE>(EntryData->entry_type()); }

ENTRY_FUCTION_TYPE EntryItem::Function() const {
  return static_cast<ENTRY_FUCTION_TYPE>(functionEntryData ? functionEntryData->function_type() : 0);
}

int32 EntryItem::FullVal() const {
  if (functionEntryData) return functionEntryData->variable_pramax();
  return attributeEntryData ? attributeEntryData->pram_max() : 0;
}

// Needs a function row, so it is not for affixes that raise an attribute.
EntryAdd EntryItem::Amount() { return AmountOf(*functionEntryData, EntryVal()); }

int32 EntryItem::EntryVal() {
  if (!functionEntryData || functionEntryData->pram_random_type() != 1) return entryAttr->val();
  // The first call after a start draws, and later ones return the same number until OnEntryProcess
  // clears the flag.
  if (!std::exchange(hasDrawn_, true))
    drawn_ = Random::Range(functionEntryData->variable_pram(), functionEntryData->variable_pramax() + 1);
  return drawn_;
}

Handle<EntityBase> EntryItem::EntryFrom() const { return buff ? buff->from : nullptr; }

void EntryItem::OnEntryProcess() {
  IsEnable = true;
  TriggerCount++;
  TriggerTime = StartTime = AppGlobal::CurServerTimeTick();
  hasDrawn_ = false;
}

// TriggerCount and TriggerTime stay, so the interval still runs from the last trigger and not from
// this end.
void EntryItem::OnEntryEnd() {
  IsEnable = false;
  StartTime = 0;
  if (buff) buff->SetBuffLeftCount(buff->BuffLeftCount() - 1);
}

void EntryItem::UpdateTriggerTime() { TriggerTime = AppGlobal::CurServerTimeTick(); }

// Unlike an end, this spends no count of the buff, and with TriggerTime at 0 the interval counts
// as passed.
void EntryItem::Clear() {
  IsEnable = false;
  raised = nullptr;
  TriggerCount = 0;
  TriggerTime = StartTime = 0;
}

// Triggered 2.5 seconds ago, an interval of 3 has not passed yet.
bool EntryItem::GetTimeSpane(float seconds) const { return TriggerTime == 0 || SecondsSince(TriggerTime) >= seconds; }

bool EntryItem::GetDurationTime(float seconds) const {
  return seconds < 0 || StartTime == 0 || SecondsSince(StartTime) <= seconds;
}
