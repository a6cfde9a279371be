/*
 * Lends a record known only by its FieldType a Fields method, so that the template can collect it.
 */
#include "lang/FieldList.h"

std::vector<Field> FieldsOf(const FieldType& type, void* record) {
  struct {
    const FieldType& type;
    void* record;
    void Fields(FieldList& list) { type.fields(record, list); }
  } typed{type, record};
  return FieldsOf(typed);
}
