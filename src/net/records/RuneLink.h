#pragma once
#include "Forward.h"

namespace google::protobuf {
template <class T>
class RepeatedPtrField;
}

using RuneLink = google::protobuf::RepeatedPtrField<Proto::Com::RunePosInfo>;  // places for runes on a piece, in order
