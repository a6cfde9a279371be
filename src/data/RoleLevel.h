#pragma once
#include <string>

#include "Forward.h"
#include "lang/Types.h"

// How far a role has come. Behind the last level peak levels count, and have an experience of their own.
struct RoleLevel {
  bool isPeak = false;
  int32 level = 0, last = 0;  // of that kind
  int32 exp = 0, need = 0;    // on the way to the next one; 0 are needed when there is none

  static RoleLevel Of(const Proto::Com::RoleInfo& role);
  static RoleLevel Own();
  bool IsHighest() const { return isPeak && level >= last; }
  std::string ExpText() const;  // "120/900", or that there is no next one
  float ExpShare() const;
};
