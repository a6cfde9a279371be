#pragma once
#include <vector>

#include "lang/Abandon.h"
#include "lang/Types.h"

// A grid of bits, all clear at first. Places outside are given up.
class BitMatrix {
 public:
  BitMatrix(int32 xSize, int32 ySize) : y_(ySize), data_(static_cast<size_t>(xSize * ySize)) {}

  std::vector<bool>::reference operator[](int32 index) { return data_.at(static_cast<size_t>(index)); }
  bool operator[](int32 index) const { return data_.at(static_cast<size_t>(index)); }
  std::vector<bool>::reference operator()(int32 x, int32 y) { return (*this)[x * y_ + y]; }
  bool operator()(int32 x, int32 y) const { return (*this)[x * y_ + y]; }

 private:
  int32 y_;
  std::vector<bool> data_;
};
