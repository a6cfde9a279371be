#pragma once
#include <string>
#include <string_view>

#include "core/Xml.h"
#include "engine/scene/Maths.h"
#include "lang/Handle.h"

class Collider;
class SceneObject;
class XoqTriggerReciever;

// What the parts of levels have in common.
namespace XoqGameComplexUtil {

// Lets a part of the level hear a channel; its object gets a receiver for each.
Handle<XoqTriggerReciever> AddTriggerReciever(Handle<SceneObject> go, const std::string& eventName);
void RemoveTriggerReciever(Handle<SceneObject> go, const std::string& eventName);

// By its names from the top of the scene, "/root/child/below". Only the root must be active.
Handle<SceneObject> Find(std::string_view path);

// The log of levels.
void LogWarning(const std::string& message);
void LogError(const std::string& message);

// The top element of a part's file. Nothing, and an error, unless it is called so.
XmlNode OpenFile(XmlDocument& document, const std::string& path, const char* root);

// What stands in an element's child. One that is missing or holds something else is given up.
std::string TextIn(const XmlNode& node, const char* child);
float FloatIn(const XmlNode& node, const char* child);
bool BoolIn(const XmlNode& node, const char* child);  // "true" or "false" in any case
Vector3 VectorIn(const XmlNode& node, const char* child);

// "(1.5, 0, -2)". Another shape is logged and gives zero; a part that is no number is given up.
Vector3 Vector3FromString(std::string_view text);
Vector2 Vector2FromString(std::string_view text);

// By the name of its class, with or without names before it that are separated by dots. Another one is given up.
Handle<Collider> AddCollider(Handle<SceneObject> go, std::string_view type);

// Where a curve is at a time of 0 to 1. The handles p1 and p2 are relative to the ends.
Vector3 BezierPoint(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t);

}  // namespace XoqGameComplexUtil
