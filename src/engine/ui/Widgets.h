/*
 * Brings in the widgets and controls with one include and keeps their type templates from being
 * compiled again in each user. The extern declarations at the end promise instantiations that
 * Widgets.cpp provides from the same COMMON_WIDGETS list.
 */
#pragma once
// All widgets, for screens and their controls.
#include "engine/scene/SceneObject.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/Tween.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/Widget.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/DragDropItem.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/Joystick.h"
#include "engine/ui/controls/PopupList.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"

// Nearly every screen asks for the types of these. Widgets.cpp compiles that once for all.
#define COMMON_WIDGETS(Each)                                                                                     \
  Each(Label) Each(Sprite) Each(Grid) Each(Button) Each(ScrollView) Each(TextureWidget) Each(Panel) Each(Toggle) \
      Each(Slider) Each(InputField)
// An extern template tells the compiler not to instantiate it here but to leave it to the linker.
// A class added to COMMON_WIDGETS gets both halves at once, since both macros go through that
// list.
#define COMPILED_ELSEWHERE(Class)                                  \
  extern template const ComponentType& ComponentType::Of<Class>(); \
  extern template const FieldType& TypeOf<Handle<Class>>();
COMMON_WIDGETS(COMPILED_ELSEWHERE)
extern template const FieldType& TypeOf<Handle<SceneObject>>();
// These handle types stand outside the list because they need only TypeOf and no ComponentType.
// Each needs its twin in Widgets.cpp.
extern template const FieldType& TypeOf<std::vector<Handle<SceneObject>>>();
