/*
 * Copies values by walking their FieldType, going down through items and records until plain
 * values or references are reached.
 */
#include "lang/FieldCopy.h"

namespace {

template <class T>
void Assign(const void* from, void* to) {
  *static_cast<T*>(to) = *static_cast<const T*>(from);
}

}  // namespace

void CopyField(const FieldType& type, const void* source, void* to, const Repoint& repoint) {
  void* from = const_cast<void*>(source);  // reached through the same functions as what is written
  switch (type.kind) {
    case FieldType::Bool: return Assign<bool>(from, to);
    case FieldType::Int32:
    case FieldType::UInt32:
    // These kinds share a size of four bytes, so the bits are copied unchanged; enumerations come
    // this way too.
    case FieldType::Float: return Assign<uint32>(from, to);
    case FieldType::Int64:
    case FieldType::UInt64:
    case FieldType::Double: return Assign<uint64>(from, to);
    case FieldType::Text: return Assign<std::string>(from, to);
    case FieldType::List:
    case FieldType::Maybe:
      // The items must exist before they are written. A Maybe has size 0 or 1, and a Shared gets a
      // new item here, so the copy doesn't share the source's.
      type.resize(to, type.size(from));
      for (size_t i = 0; i < type.size(from); i++) CopyField(*type.item, type.at(from, i), type.at(to, i), repoint);
      return;
    case FieldType::Dictionary:
      // Emptied first, so that keys missing in the source don't survive.
      type.resize(to, 0);
      for (size_t i = 0; i < type.size(from); i++)
        CopyField(*type.item, type.at(from, i), type.add(to, type.keyAt(from, i)), repoint);
      return;
    case FieldType::Record: return CopyFields(FieldsOf(type, from), FieldsOf(type, to), repoint);
    case FieldType::Reference: {
      Object* object = type.get(from);
      // Repoint is asked about null references too. An object of an unfitting class leaves the
      // field unchanged.
      type.set(to, repoint ? repoint(object) : object);
      return;
    }
  }
}

void CopyFields(const std::vector<Field>& from, const std::vector<Field>& to, const Repoint& repoint) {
  for (size_t i = 0; i < from.size() && i < to.size(); i++)
    CopyField(from[i].type, from[i].value, to[i].value, repoint);
}
