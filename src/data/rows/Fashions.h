#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/Maths.h"

Proto::Com::FashionType FashionTypeOf(const Data::FashionInfo& row);
bool IsAbleWear(const Data::FashionInfo& row, int32 jobId, int32 status);    // in weapon state 0: in any
bool HideEachOther(const Data::FashionInfo& a, const Data::FashionInfo& b);  // only one of them is seen
std::string GetRealFashionPath(const Data::FashionInfo& row, const Data::JobChange& jobInfo);
Color FashionColor(const Data::FashionInfo& row);
