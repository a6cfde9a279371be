/*
 * Keeps a trial's layout as plain values that can be copied, compared and listed by name through
 * Fields.
 */
#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "lang/FieldList.h"
#include "lang/Types.h"

// A trial's layout, as the host shares it.
struct EnterWarriorRes {
  std::vector<int32> doors, bossCounts;
  int32 ttobCureOrderID = 0;  // the present layer
  int32 Store = 0;
  std::string uniqid;

  EnterWarriorRes() = default;
  EnterWarriorRes(const Proto::CS::EnterWarriorRes& reply, int32 ttobCureOrderID);
  // All five members count: two layouts that differ in a single door are unequal.
  bool operator==(const EnterWarriorRes&) const = default;
  void Fields(FieldList& f) {
    f("doors", doors)("bossCounts", bossCounts)("ttobCureOrderID", ttobCureOrderID)("Store", Store)("uniqid", uniqid);
  }
};
