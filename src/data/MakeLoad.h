/*
 * Gives Table, which doesn't know its row class, three functions for that class: one makes the
 * list, one deletes it and one adds a row. The constructors pass them on together with the table's
 * source.
 */
#pragma once
#include <google/protobuf/arena.h>
#include <google/protobuf/message.h>

#include "data/Load.h"
#include "data/RowKind.h"

// Constructors of tables, for the one source that makes them. Every row's class must be known there.

template <class T>
const RowKind& RowKindOf() {
  // Table keeps only a reference to this, so it must be static.
  static constexpr RowKind kind = {
      [](size_t count) -> void* {
        auto* rows = new Rows<T>;
        rows->reserve(count);
        return rows;
      },
      [](void* rows) { delete static_cast<Rows<T>*>(rows); },
      [](void* rows, google::protobuf::Arena& arena) -> google::protobuf::Message* {
        // The arena frees the row; the list just points to it.
        T* row = google::protobuf::Arena::CreateMessage<T>(&arena);
        static_cast<Rows<T>*>(rows)->push_back(row);
        return row;
      },
  };
  return kind;
}

template <class T>
Load<T>::Load(std::string_view path) : Table(Source::Configuration, path, RowKindOf<T>()) {}

template <class T>
persistentData<T>::persistentData(std::string_view name) : Load<T>(Table::Source::Server, name, RowKindOf<T>()) {}
