/*
 * Makes widget templates for a fixed table of paths, each on first request, and hands out the kept
 * one afterwards. A path outside the table gives null.
 */
#include "ui/WidgetTemplates.h"

#include "engine/template/Templates.h"
#include "lang/Statics.h"

namespace {
struct Row {
  std::string_view path;  // without its ending
  const ComponentType& (*type)();
};
using Made = std::unordered_map<std::string_view, Handle<SceneObject>>;  // kept: they can't be loaded again
}  // namespace

static constexpr Row kRows[] = {
    {"Prefab/UI/$EquipBagScreen/$ItemBagInfo/ItemBagInfo", &WidgetType<class ItemInfoControl>},
    {"Prefab/UI/$EquipBagScreen/$EquipBagInfo/EquipBagInfo", &WidgetType<class EquipInfoControl>},
    {"Prefab/UI/$EquipBagScreen/$DrawingBagInfo/DrawingBagInfo", &WidgetType<class DrawingBagInfoControl>},
    {"Prefab/UI/$SkillLinkScreen/SoulCoreBagInfo", &WidgetType<class SoulCoreInfoControl>},
    {"Prefab/UI/$SkillLinkScreen/SoulCoreFetterTips", &WidgetType<class SkillLInkTips>},
    {"Prefab/UI/$CommonPrefab/$SystemHelp/SystemHelp", &WidgetType<class SystemHelperDialog>},
    {"Prefab/UI/$CommonPrefab/UIItemToolTips", &WidgetType<class UIItemToolTips>},
    {"Prefab/UI/$CommonPrefab/UIEquipToolTips", &WidgetType<class UIEquipTooltips>},
};

Handle<Object> WidgetTemplates::Make(const std::string& path) {
  const std::string name = Replace(path, ".prefab", "");
  for (auto& row : kRows) {
    if (row.path != name) continue;
    // The key views the table's own text, which lasts as long as the program; a view of name would
    // dangle after the return. Being a reference, made also stores the new template in the map.
    auto& made = Global<Made>()[row.path];
    // Named after the last part of the path, such as UIItemToolTips.
    if (!made) made = Templates::MakeWidgets(name.substr(name.rfind('/') + 1), row.type());
    return made;
  }
  return nullptr;
}
