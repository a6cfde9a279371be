#pragma once
#include <span>
#include <string>
#include <string_view>

#include "lang/Abandon.h"
#include "lang/TypeName.h"
#include "lang/Types.h"

class ScreenBase;
struct ComponentType;

// What is known of a screen before it is made.
struct ScreenRow {
  enum Flag : uint32 {
    Post = 1,
    Close = 2,
    Pre = 4,
    Loaded = 8,   // actions that it takes
    NoMask = 16,  // the rest stays in use while it is open
    NoScale = 32,
    SafeAreaScale = 64,
    NoMCamera = 128  // the scene's camera stands still meanwhile
  };
  struct Class {
    std::string_view name;
    ScreenBase* (*make)() = nullptr;
    const ComponentType& (*control)() = nullptr;
  };
  std::string_view name;
  Class type;
  uint32 flags = 0;

  static void AddControls();  // makes them known to templates
  static std::span<const ScreenRow> All();
  static const ScreenRow* Find(std::string_view name);
  static const ScreenRow* OfClass(std::string_view className);  // the first
  template <class T>                                            // declared is enough
  static const ScreenRow& Of() {
    static_assert(TypeName<T>().find_first_of("({") == std::string_view::npos,
                  "declare the class outside of functions");
    static const ScreenRow* row = OfClass(TypeName<T>());
    if (!row) Give("no row for " + std::string(TypeName<T>()));
    return *row;
  }
};

template <class T>
ScreenBase* MakeScreen();
template <class T>
const ComponentType& ControlOf();
template <class T>
inline constexpr ScreenRow::Class Built = {TypeName<T>(), &MakeScreen<T>, &ControlOf<T>};
