/*
 * Keeps damage as one float for each of six kinds, so that scaling loses no fractions until whole
 * points are asked for. The immunity marks are separate: resetting the damage leaves them, and
 * they don't change any value here.
 */
#pragma once
#include <array>

#include "data/TableEnums.h"

// The damage of one hit, by kind.
class TotalHurt {
 public:
  void ValAdd(float value, HurtType kind) { values_[Slot(kind)] += value; }
  void SetTotalVal(float value, HurtType kind) {
    values_ = {};
    ValAdd(value, kind);
  }
  void ClearTotalVal() { values_ = {}; }
  void TotalValMul(float factor);
  void operator+=(const TotalHurt& other);

  float Val(HurtType kind) const { return values_[Slot(kind)]; }
  int32 GetValByType(HurtType kind) const { return ToInt(Val(kind)); }
  int32 TotalVal() const;  // of the whole points of each kind

  // Kinds to which the defender is immune.
  void MarkHurt(HurtType kind) { Mark(kind, true); }
  bool CheckHurt(HurtType kind) const { return IsKind(kind) && marks_[static_cast<size_t>(kind)]; }
  void ClearHurtMark() { marks_ = {}; }

 private:
  // The unsigned cast turns negative numbers into huge ones, so one comparison checks both ends.
  static bool IsKind(HurtType kind) { return static_cast<uint32>(kind) < 6; }
  // Unknown kinds count as physical damage, but are never marked.
  static size_t Slot(HurtType kind) { return static_cast<size_t>(IsKind(kind) ? kind : HurtType::PHYSICS_TYPE); }
  void Mark(HurtType kind, bool on) {
    if (IsKind(kind)) marks_[static_cast<size_t>(kind)] = on;
  }

  std::array<float, 6> values_{};
  std::array<bool, 6> marks_{};
};
