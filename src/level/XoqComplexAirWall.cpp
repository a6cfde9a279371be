/*
 * Builds the unseen walls and fighting areas of a level as children of one object. LoadXML
 * replaces the children by those of the file, Start sets their tags, layers and colliders and
 * hides them, and ProcessEvent switches them by name when a message arrives on the channel that
 * Awake has joined.
 */
#include "level/XoqComplexAirWall.h"

#include "core/TagManager.h"
#include "core/TransformExtension.h"
#include "core/ex/Parse.h"
#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "level/ConstComplexEvent.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqTriggerActionType.h"

using namespace XoqGameComplexUtil;

static void Place(SceneObject& object, const XmlNode& node) {
  object.SetPosition(VectorIn(node, "position"));
  object.SetEulerAngles(VectorIn(node, "rotation"));
  object.localScale = VectorIn(node, "scale");
}

void XoqComplexAirWall::Awake() { AddTriggerReciever(object, ConstComplexEvent::AllAirwallEvents); }

void XoqComplexAirWall::LoadXML(const std::string& path) {
  xmlPath = path;
  XmlDocument document;
  auto root = OpenFile(document, path, "AirWall");
  if (!root) return;
  Place(*object, root.Child("airWallTransform"));
  // Old walls go first, or a second load would leave two of the same name and an event would
  // switch both.
  TransformExtension::DestroyImmediateAllChild(object);
  for (auto& node : root.Child("airWalls").Children()) Guard("wall of a level", [&] { LoadWall(node); });
}

void XoqComplexAirWall::LoadWall(const XmlNode& node) {
  auto wall = SceneObject::Create(TextIn(node, "name"), object);
  Place(*wall, node);
  if (node.Child("tag")) wall->tag = TextIn(node, "tag");
  if (node.Child("layer")) wall->layer = Ex::ParseInt(TextIn(node, "layer"));
  AddCollider(wall, TextIn(node, "colliderType"));
  wall->SetActive(Ex::ParseBool(TextIn(node, "active")));
}

void XoqComplexAirWall::Start() {
  for (SceneObject* wall : object->Children()) {
    auto collider = wall->Get<Collider>();
    if (!collider) continue;
    // Only walls without a tag of their own become air walls; a tag from the file is kept along
    // with its layer.
    if (wall->tag == "Untagged") {
      wall->tag = TagManager::AirWall;
      wall->layer = TagManager::AirWallLayer;
    }
    const bool isArea = wall->tag == TagManager::FightingArea;
    if (isArea) wall->layer = TagManager::FightingAreaLayer;
    // The hero can walk into a fighting area, which only reports him, while other walls stay
    // solid.
    collider->isTrigger = isArea;
    if (auto renderer = wall->Get<MeshRenderer>()) renderer->SetEnabled(false);
  }
}

void XoqComplexAirWall::ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) {
  // Open means switched on: OpenAirwall puts the wall in the way and CloseAirwall takes it out.
  if (action != XoqTriggerActionType::OpenAirwall && action != XoqTriggerActionType::CloseAirwall) return;
  for (SceneObject* wall : object->Children())
    if (Has(args, wall->name)) wall->SetActive(action == XoqTriggerActionType::OpenAirwall);
}
