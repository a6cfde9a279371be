#pragma once

// One affix of a unit.
struct EntryItem {
  bool IsEnable = false;  // at work now
};
