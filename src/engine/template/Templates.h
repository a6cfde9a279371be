#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/scene/SceneObject.h"

// Object trees out of text files; README.md tells how they are written. A faulty text is given up with a message that
// names the file, the line and the field.
class Templates {
 public:
  // Something to copy from, exactly as the text says.
  static Handle<SceneObject> Read(std::string_view text, const std::string& file);

  // A tree of widgets. The control sits on its top even if the text doesn't say so, and what the fields of controls ask
  // for is made where the text doesn't have it.
  static Handle<SceneObject> ReadWidgets(std::string_view text, const std::string& file,
                                         const ComponentType* control = nullptr);
  // The same without any text.
  static Handle<SceneObject> MakeWidgets(const std::string& name, const ComponentType& control);

  // All trees of the text, into the active scene.
  static void ReadScene(std::string_view text, const std::string& file);

  // Gives up if the text has a mistake. Nothing stays of it.
  static void Check(std::string_view text, const std::string& file);

  // Textures, materials and the like by name, for a field that can hold them.
  static inline std::function<Object*(const FieldType& wanted, std::string_view name)> findAsset;
};
