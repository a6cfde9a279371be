#pragma once
#include "Forward.h"
#include "lang/Lang.h"

class BuffItem;
class EntityBase;
enum class ENTRY_FUCTION_TYPE : int32;
enum class ENTRY_TRIGGER_TYPE : int32;
enum class ENTRY_TYPE : int32;
struct EntryAdd;

// What a function affix of that value amounts to: points, or a share.
EntryAdd AmountOf(const Data::FunctionEntry& row, int32 value);

// One affix of a unit: a row of the table with a value. Times are ticks of 100 ns; 0 is never.
struct EntryItem {
  explicit EntryItem(Shared<Proto::Com::EntryAttr> entry, bool needShowUi = false);
  EntryItem(Ptr<Data::Entry> row, int32 value, bool needShowUi = false);
  explicit EntryItem(Shared<Data::Entry> ownRow);  // one that is in no table

  int32 UID = 0;                    // of one that summons, for other clients
  bool needShowUi = false;          // its name stands above the head
  Handle<BuffItem> buff = nullptr;  // that has brought it
  Shared<Proto::Com::EntryAttr> entryAttr;
  Ptr<Data::Entry> EntryData;
  ENTRY_TRIGGER_TYPE TrigerType{};
  Ptr<Data::FunctionEntry> functionEntryData;    // of affixes that do something
  Ptr<Data::AttributeEntry> attributeEntryData;  // of those that raise an attribute

  // What it has raised an attribute by since it began, which is what its end takes back: friends may have gone and
  // equipment changed in the meantime.
  Shared<Proto::Com::RoleAttrLayer> raised;

  bool IsEnable = false;  // at work now
  int32 TriggerCount = 0;
  double TriggerTime = 0;  // when it last began, or its interval did
  double StartTime = 0;    // since when it has been at work

  ENTRY_TYPE Type() const;
  ENTRY_FUCTION_TYPE Function() const;  // 0: it is no function

  int32 FullVal() const;  // the most that its row gives
  EntryAdd Amount();      // its value, as points or as a share
  int32 EntryVal();       // some draw it anew each time they begin
  Handle<EntityBase> EntryFrom() const;

  void OnEntryProcess();
  void OnEntryEnd();
  void UpdateTriggerTime();
  void ResetTriggerTime() { TriggerTime = 0; }
  void Clear();
  bool GetTimeSpane(float seconds) const;     // has so much passed since it was triggered?
  bool GetDurationTime(float seconds) const;  // has it been at work no longer than that? Below 0: no limit

 private:
  EntryItem(Shared<Proto::Com::EntryAttr> entry, Ptr<Data::Entry> row, bool needShowUi);

  Shared<Data::Entry> ownRow_;
  bool hasDrawn_ = false;
  int32 drawn_ = 0;
};
