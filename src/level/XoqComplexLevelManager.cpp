/*
 * Builds a level from its list of parts: each entry becomes a child with the component its class
 * type names, which then loads its own file. An unknown type is logged and passed over.
 */
#include "level/XoqComplexLevelManager.h"

#include "core/TransformExtension.h"
#include "level/LevelClasses.h"
#include "level/XoqGameComplexUtil.h"

void XoqComplexLevelManager::LoadXML(const std::string& path) {
  xmlPath = path;
  XmlDocument document;
  auto root = XoqGameComplexUtil::OpenFile(document, path, "levelManager");
  if (!root) return;
  // Part files lie beside the list: "/levels/a/main.xml" gives "/levels/a/", and a part named
  // "Shake" loads "/levels/a/Shake.xml".
  const std::string folder = path.substr(0, path.rfind('/') + 1);
  TransformExtension::DestroyImmediateAllChild(object);
  for (auto& part : root.Children()) {
    const std::string classType = part.Attribute("classType", ""), name = part.Attribute("name", "");
    const auto* type = FindLevelClass(classType);
    if (!type) {
      XoqGameComplexUtil::LogError(path + ": no part of levels is called \"" + classType + "\"");
      continue;
    }
    auto place = SceneObject::Create(name, object);
    place->Add(*type);
    // What is wrong in one file doesn't keep the level from its other parts.
    Guard("part of a level", [&] { place->Get<XoqComplexXMLInterface>()->LoadXML(folder + name + ".xml"); });
  }
}
