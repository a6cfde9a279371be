#pragma once
#include <string>

#include "engine/scene/Component.h"

// Templates of widgets that are no screens. What nobody has drawn is made from the fields of its control, as screens
// are. A row in WidgetTemplates.cpp names path and class; the class's source ends with WIDGET(Class).
class WidgetTemplates {
 public:
  static Handle<Object> Make(const std::string& path);  // absent for other paths
};

template <class T>
const ComponentType& WidgetType();
#define WIDGET(Class)                        \
  template <>                                \
  const ComponentType& WidgetType<Class>() { \
    return ComponentType::Of<Class>();       \
  }                                          \
  static_assert(true)
