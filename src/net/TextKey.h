#pragma once
#include <string>

#include "lang/Types.h"

namespace google::protobuf {
class EnumDescriptor;
template <class E>
const EnumDescriptor* GetEnumDescriptor();
}  // namespace google::protobuf

// Under which a value of a protocol enumeration stands in the language table: EC_RoleGoldNoEnough of ErrorCode is
// "EcRoleGoldNoEnough", ErrorCodeNone "None", an undeclared number its digits.
std::string TextKey(const google::protobuf::EnumDescriptor* enumeration, int32 value);

template <class E>
std::string TextKey(E value) {
  return TextKey(google::protobuf::GetEnumDescriptor<E>(), static_cast<int32>(value));
}
