#pragma once
#include <concepts>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "lang/Handle.h"
#include "lang/Map.h"
#include "lang/NamedEnum.h"
#include "lang/Pointers.h"

struct ComponentType;  // the engine's; this header only hands it on

// A class lists the fields that data can name once:
//
//   void Fields(FieldList& f) override { f("btnClose", btnClose)("lbTitle", lbTitle, Optional)("tabs", tabs, 4); }
//
// Templates, text files, JSON bodies and copies all walk that list.

class FieldList;
inline constexpr struct OptionalField {
} Optional;

template <class T>
concept HasFields = requires(T& value, FieldList& fields) {
  value.Fields(fields);
};

// What a field holds, and how to reach into it without knowing its C++ type.
struct FieldType {
  enum Kind {
    Bool,
    Int32,
    UInt32,
    Int64,
    UInt64,
    Float,
    Double,
    Text,
    List,        // item
    Dictionary,  // key, item
    Record,      // fields
    Maybe,       // item, when present: std::optional and Shared
    Reference    // to an object
  };
  Kind kind;
  const std::type_info* type = nullptr;

  const EnumNames& (*names)() = nullptr;                    // enumerations are Int32 with names
  void (*fields)(void* record, FieldList& list) = nullptr;  // Record

  const FieldType* item = nullptr;  // List, Dictionary, Maybe
  const FieldType* key = nullptr;   // Dictionary
  size_t (*size)(const void* list) = nullptr;
  void (*resize)(void* list, size_t size) = nullptr;  // List; a Dictionary can only be emptied, a Maybe made or dropped
  void* (*at)(void* list, size_t position) = nullptr;
  const void* (*keyAt)(const void* map, size_t position) = nullptr;
  void* (*add)(void* map, const void* key) = nullptr;  // the value under a key, new or old

  Object* (*get)(const void* field) = nullptr;         // Reference
  bool (*set)(void* field, Object* object) = nullptr;  // false when the object is of another class
  Object* (*make)() = nullptr;                         // a new object of the field's class; null for abstract ones
  const ComponentType* (*component)() = nullptr;       // when it is a class of components
};

template <class T>
const FieldType& TypeOf();

struct Field {
  const char* name;
  void* value;
  const FieldType& type;
  bool optional;
  int count;  // length that a list has in its default template
};

class FieldList {
 public:
  virtual ~FieldList() = default;

  template <class T>
  FieldList& operator()(const char* name, T& value, int count = 0) {
    Visit({name, &value, TypeOf<T>(), false, count});
    return *this;
  }
  template <class T>
  FieldList& operator()(const char* name, T& value, OptionalField, int count = 0) {
    Visit({name, &value, TypeOf<T>(), true, count});
    return *this;
  }

 protected:
  virtual void Visit(const Field& field) = 0;
};

// All fields of a record, object or component, in the order of its list.
template <HasFields T>
std::vector<Field> FieldsOf(T& record) {
  struct Collect final : FieldList {
    std::vector<Field> fields;
    void Visit(const Field& field) override { fields.push_back(field); }
  } collect;
  record.Fields(collect);
  return std::move(collect.fields);
}

// The same for a record that is only known by its type.
std::vector<Field> FieldsOf(const FieldType& type, void* record);

namespace field_type {

template <class T>
struct Of;

template <class T, FieldType::Kind K>
struct Plain {
  static FieldType Make() { return {.kind = K, .type = &typeid(T)}; }
};
template <>
struct Of<bool> : Plain<bool, FieldType::Bool> {};
template <>
struct Of<int32> : Plain<int32, FieldType::Int32> {};
template <>
struct Of<uint32> : Plain<uint32, FieldType::UInt32> {};
template <>
struct Of<int64> : Plain<int64, FieldType::Int64> {};
template <>
struct Of<uint64> : Plain<uint64, FieldType::UInt64> {};
template <>
struct Of<float> : Plain<float, FieldType::Float> {};
template <>
struct Of<double> : Plain<double, FieldType::Double> {};
template <>
struct Of<std::string> : Plain<std::string, FieldType::Text> {};

template <class E>
requires std::is_enum_v<E>
struct Of<E> {
  static_assert(sizeof(E) == sizeof(int32));
  static FieldType Make() {
    FieldType type{.kind = FieldType::Int32, .type = &typeid(E)};
    if constexpr (NamedEnum<E>) type.names = +[]() -> const EnumNames& { return NamesOf(E()); };
    return type;
  }
};

template <HasFields T>
struct Of<T> {
  static FieldType Make() {
    return {.kind = FieldType::Record, .type = &typeid(T), .fields = [](void* record, FieldList& list) {
              static_cast<T*>(record)->Fields(list);
            }};
  }
};

template <class T>
struct Of<std::vector<T>> {
  static_assert(!std::is_same_v<T, bool>, "items of vector<bool> have no address: use std::vector<int32>");
  using List = std::vector<T>;
  static FieldType Make() {
    return {.kind = FieldType::List,
            .type = &typeid(List),
            .item = &TypeOf<T>(),
            .size = [](const void* list) { return static_cast<const List*>(list)->size(); },
            .resize = [](void* list, size_t size) { static_cast<List*>(list)->resize(size); },
            .at = [](void* list, size_t i) -> void* { return &(*static_cast<List*>(list))[i]; }};
  }
};

template <class K, class V>
struct Of<Map<K, V>> {
  using M = Map<K, V>;
  static FieldType Make() {
    return {.kind = FieldType::Dictionary,
            .type = &typeid(M),
            .item = &TypeOf<V>(),
            .key = &TypeOf<K>(),
            .size = [](const void* map) { return static_cast<const M*>(map)->size(); },
            .resize = [](void* map, size_t) { static_cast<M*>(map)->clear(); },
            .at = [](void* map, size_t i) -> void* { return &static_cast<M*>(map)->At(i).value; },
            .keyAt = [](const void* map, size_t i) -> const void* {
              return &(static_cast<const M*>(map)->begin() + static_cast<std::ptrdiff_t>(i))->key;
            },
            .add = [](void* map, const void* key) -> void* {
              return &(*static_cast<M*>(map))[*static_cast<const K*>(key)];
            }};
  }
};

template <class T>
struct Of<std::optional<T>> {
  using M = std::optional<T>;
  static FieldType Make() {
    return {
        .kind = FieldType::Maybe,
        .type = &typeid(M),
        .item = &TypeOf<T>(),
        .size = [](const void* maybe) -> size_t { return static_cast<const M*>(maybe)->has_value(); },
        .resize = [](void* maybe,
                     size_t size) { size ? (void)static_cast<M*>(maybe)->emplace() : static_cast<M*>(maybe)->reset(); },
        .at = [](void* maybe, size_t) -> void* { return &**static_cast<M*>(maybe); }};
  }
};

template <class T>
struct Of<Shared<T>> {
  using M = Shared<T>;
  static FieldType Make() {
    return {.kind = FieldType::Maybe,
            .type = &typeid(M),
            .item = &TypeOf<T>(),
            .size = [](const void* maybe) -> size_t { return *static_cast<const M*>(maybe) ? 1 : 0; },
            .resize = [](void* maybe, size_t size) { *static_cast<M*>(maybe) = size ? MakeShared<T>() : M(); },
            .at = [](void* maybe, size_t) -> void* { return static_cast<M*>(maybe)->Get(); }};
  }
};

template <class T>
struct Of<Handle<T>> {
  static FieldType Make() {
    FieldType type{.kind = FieldType::Reference,
                   .type = &typeid(T),
                   .get = [](const void* field) -> Object* { return static_cast<const Handle<T>*>(field)->Get(); },
                   .set =
                       [](void* field, Object* object) {
                         auto* target = dynamic_cast<T*>(object);
                         if (object && !target) return false;
                         *static_cast<Handle<T>*>(field) = target;
                         return true;
                       }};
    if constexpr (std::is_default_constructible_v<T>) type.make = +[]() -> Object* { return new T; };
    if constexpr (requires { ComponentTypeOf(static_cast<T*>(nullptr)); })
      type.component = +[]() -> const ComponentType* { return &ComponentTypeOf(static_cast<T*>(nullptr)); };
    return type;
  }
};

}  // namespace field_type

template <class T>
const FieldType& TypeOf() {
  static const FieldType type = field_type::Of<T>::Make();
  return type;
}
