#pragma once
#include <functional>

#include "lang/FieldList.h"

// Which object a copied reference points to; the default keeps it.
using Repoint = std::function<Object*(Object*)>;

void CopyField(const FieldType& type, const void* from, void* to, const Repoint& repoint = nullptr);
// Field by field, down to the last record. Both have the same list of fields.
void CopyFields(const std::vector<Field>& from, const std::vector<Field>& to, const Repoint& repoint = nullptr);

template <HasFields T>
void CopyFields(const T& from, T& to) {
  CopyFields(FieldsOf(const_cast<T&>(from)), FieldsOf(to));
}
