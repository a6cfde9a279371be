#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "lang/Map.h"

Ptr<Data::Rune> RuneOf(const Data::Item& row);  // that the item is, if it is one
std::string FullName(const Data::Item& row);    // with its level, if it is a rune: all levels share a name

const std::vector<int32>& RuneGroupList(const Data::RuneWords& row);  // kinds of rune that form the word
const std::vector<int32>& RuneGroupPos(const Data::RuneWords& row);   // wear positions it works on; only 0: all

const Map<int32, int32>& ChestContent(const Data::ChestLottery& row);  // item and count of a prize
