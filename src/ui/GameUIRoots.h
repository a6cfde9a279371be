#pragma once
#include <string>

#include "lang/Action.h"
#include "lang/Map.h"

// The screen manager.
class GameUIRoots {
 public:
  // The open screen of a template, or none.
  template <class T>
  static Handle<T> GetUI(const std::string& path) {
    return screens_.Or(path).template As<T>();
  }
  static void ShowDefDialog(const std::string& text, Action<> onYes) { NOT_BUILT; }

 private:
  static inline Map<std::string, Handle<Object>> screens_;
};
