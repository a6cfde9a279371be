/*
 * Builds a tree of scene objects from an action file and writes the tree back as XML. Points and
 * areas hang below groups named like their elements, and actions with their events below an object
 * called events; saving finds the groups by the same names. Loading clears the old tree before it
 * looks at the root or the version, so a file that is turned down leaves it empty. An action can
 * also be loaded and saved alone, through the same ReadEvents and WriteEvents.
 */
#include "battle/action/editor/XoqActionEditor.h"

#include "battle/action/ActionAttributes.h"
#include "battle/action/editor/ActionEventBase.h"
#include "battle/action/editor/EditorParts.h"
#include "core/Logger.h"
#include "core/TransformExtension.h"
#include "core/ex/Parse.h"
#include "data/DataFiles.h"
#include "engine/files/Files.h"

namespace {

std::string Written(float value) { return ToText(value); }
std::string Written(int32 value) { return std::to_string(value); }
std::string Written(bool value) { return value ? "True" : "False"; }
// The text goes through the global Written so that vectors look alike everywhere: 1.5, 2 and 3
// become (1.5, 2.0, 3.0). Further decimals are lost on saving.
std::string Written(Vector3 value) {
  return ::Written('v', "(" + ToText(value.x) + "," + ToText(value.y) + "," + ToText(value.z) + ")");
}

template <class Part, class F>
void ReadParts(const XmlNode& root, const char* name, Handle<SceneObject> top, F&& readRest) {
  // The group is made before the list is looked for, so it exists even if the file has no such
  // list.
  auto group = SceneObject::Create(name, top);
  const XmlNode list = root.Child(name);
  if (!list) return;
  for (auto& element : list.Children()) {
    auto part = SceneObject::Create(element.Attribute("name"), group)->Add<Part>();
    const ActionAttributes attributes(element);
    attributes.Get("parentTransformName", part->parentTransformName).Get("deltaPos", part->deltaPos);
    readRest(attributes, *part);
  }
}

template <class Part, class F>
void WriteParts(XmlNode root, const char* name, const char* item, const SceneObject& top, F&& writeRest) {
  // A missing group still leaves its empty element in the file.
  XmlNode list = root.Add(name);
  auto group = top.Find(name);
  if (!group) return;
  // Parts are found by their component, so other objects in the group are not written.
  for (auto& part : group->GetAllBelow<Part>()) {
    XmlNode element = list.Add(item);
    element.Set("name", part->object->name)
        .Set("parentTransformName", part->parentTransformName)
        .Set("deltaPos", Written(part->deltaPos));
    writeRest(element, *part);
  }
}

void ReadEvents(const XmlNode& list, Handle<SceneObject> action) {
  for (auto& element : list.Children("actionEventItem"))
    ActionEventBase::parseEvents(element, SceneObject::Create(element.Attribute("name", ""), action));
}
void WriteEvents(XmlNode list, const SceneObject& action) {
  for (auto* event : action.Children()) ActionEventBase::AddEvents(list.Add("actionEventItem"), *event);
}

}  // namespace

void XoqActionEditor::LoadXML(const std::string& path) {
  xmlPath = path;
  // For models/hero.xml the name is hero. Without a slash, npos + 1 wraps to 0 and the name starts
  // at the front; without a dot the length is huge and substr stops at the end.
  const size_t name = path.rfind('/') + 1;
  object->name = path.substr(name, path.rfind('.') - name);
  XmlDocument document;
  CommonUtil::LoadXml(document, path);
  // Old groups must be gone before new ones of the same names are added, or saving could find the
  // wrong one.
  TransformExtension::DestroyImmediateAllChild(object);
  const XmlNode root = document.Root("actionEditor");
  if (!root) return Logger::Error(LoggerChannel::NORMAL_CHANNEL, "Not a file of actions: ", path);
  // Another version ends the loading without a message, unlike a wrong root.
  if (root.Attribute("Version", "") != VERSION) return;
  beHittedRadius = XoqActionUtil::Parse<float>(root.Attribute("beHittedRadius", ""));

  ReadParts<XoqVirtualPoint>(root, "virtualPoint", object, [](auto&, auto&) {});
  ReadParts<XoqGetHitArea>(root, "getHitArea", object,
                           [](auto& attributes, auto& area) { attributes.Get("radius", area.radius); });
  ReadParts<XoqColliderArea>(root, "colliderArea", object, [](auto& attributes, auto& area) {
    attributes.Get("radius", area.radius)
        .OrEmpty("areaType", area.areaType)
        .OrEmpty("area", area.area)
        .OrEmpty("angle", area.angle);
    area.IsDefaultCol = Ex::ParseBool(attributes.node.Attribute("isDefaultCol", ""));
  });
  auto events = SceneObject::Create("events", object);
  // Put on the common parent, so that it has the events of all actions below it.
  events->Add<ResetEvents>();
  for (auto& element : root.Child("events").Children()) {
    auto action = SceneObject::Create(element.Attribute("name", ""), events);
    action->Add<XoqActionItem>();
    ReadEvents(element, action);
  }
}

void XoqActionEditor::SaveXML(const std::string& path) {
  xmlPath = path;
  // A loaded tree has four children: three groups of parts and the events. With fewer than two
  // nothing is written and the file on disk stays, though the new path is already kept.
  if (object->ChildCount() < 2) return;
  XmlDocument document;
  XmlNode root = document.AddRoot("actionEditor");
  root.Set("beHittedRadius", Written(beHittedRadius)).Set("Version", VERSION);
  WriteParts<XoqVirtualPoint>(root, "virtualPoint", "vpItem", *object, [](auto&, auto&) {});
  WriteParts<XoqGetHitArea>(root, "getHitArea", "ghaItem", *object,
                            [](XmlNode& element, auto& area) { element.Set("radius", Written(area.radius)); });
  WriteParts<XoqColliderArea>(root, "colliderArea", "colItem", *object, [](XmlNode& element, auto& area) {
    element.Set("radius", Written(area.radius))
        .Set("areaType", Written(area.areaType))
        .Set("area", Written(area.area))
        .Set("angle", Written(area.angle))
        .Set("isDefaultCol", Written(area.IsDefaultCol));
  });
  XmlNode events = root.Add("events");
  if (auto actions = object->Find("events"))
    for (auto* action : actions->Children()) {
      XmlNode item = events.Add("eventItem");
      // Set hands back the node, so the events are written into the element that has just got its
      // name.
      WriteEvents(item.Set("name", action->name), *action);
    }
  ReplaceFile(path, document.ToText());
}

// Unlike the loading of a whole model, this takes a file of any version.
void XoqActionItem::LoadXML(const std::string& path) {
  xmlPath = path;
  TransformExtension::DestroyImmediateAllChild(object);
  XmlDocument document;
  CommonUtil::LoadXml(document, path);
  if (const XmlNode root = document.Root("ActionItem")) ReadEvents(root.Child("events"), object);
}

void XoqActionItem::SaveXML(const std::string& path) {
  // An action without events neither overwrites the file nor changes the kept path.
  if (object->ChildCount() == 0) return;
  xmlPath = path;
  XmlDocument document;
  XmlNode root = document.AddRoot("ActionItem");
  root.Set("Version", XoqActionEditor::VERSION);
  WriteEvents(root.Add("events"), *object);
  ReplaceFile(path, document.ToText());
}
