/*
 * Serves the parts of a level with what they share: receivers for channels, lookup by path,
 * reading of their XML files and a curve. The typed readers build on TextIn, and both vector
 * readers on Numbers. Malformed values end in one of two ways: a log entry with a zero result, or
 * Give, which gives up the element being read.
 */
#include "level/XoqGameComplexUtil.h"

#include "core/Logger.h"
#include "data/DataFiles.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Scenes.h"
#include "engine/template/ComponentNames.h"
#include "lang/Text.h"
#include "level/XoqTriggerReciever.h"

namespace XoqGameComplexUtil {

Handle<XoqTriggerReciever> AddTriggerReciever(Handle<SceneObject> go, const std::string& eventName) {
  auto receiver = go->Add<XoqTriggerReciever>();
  // Set only after Add, so the receiver may already be enabled without a name; its Register waits
  // for one.
  receiver->eventName = eventName;
  return receiver;
}

void RemoveTriggerReciever(Handle<SceneObject> go, const std::string& eventName) {
  // Only the first match goes: a name that was added twice has to be removed twice.
  for (auto receiver : go->GetAll<XoqTriggerReciever>())
    if (receiver->eventName == eventName) return Destroy(receiver);
}

Handle<SceneObject> Find(std::string_view path) {
  if (path.starts_with('/')) path.remove_prefix(1);
  const size_t slash = path.find('/');
  auto root = Scenes::Find(path.substr(0, slash));
  // "/root/child/below" finds "root" in the scene and "child/below" under it. Without a slash the
  // whole text is the root's name.
  return root && slash != std::string_view::npos ? root->Find(path.substr(slash + 1)) : root;
}

void LogWarning(const std::string& message) { Logger::Warn(LoggerChannel::EDITOR_CHANNEL, message); }
void LogError(const std::string& message) { Logger::Error(LoggerChannel::EDITOR_CHANNEL, message); }

XmlNode OpenFile(XmlDocument& document, const std::string& path, const char* root) {
  CommonUtil::LoadXml(document, path);
  auto node = document.Root(root);
  if (!node) LogError("loading type error");
  return node;
}

std::string TextIn(const XmlNode& node, const char* child) { return node.Child(child).Text(); }

float FloatIn(const XmlNode& node, const char* child) {
  auto value = ParseNumber<float>(TextIn(node, child));
  if (!value) Give(std::string("no number in the XML element \"") + child + "\"");
  // Relies on Give not returning, as there is no value to read after it.
  return *value;
}

bool BoolIn(const XmlNode& node, const char* child) {
  const std::string word = Lower(Trim(TextIn(node, child)));
  if (word != "true" && word != "false")
    Give(std::string("neither true nor false in the XML element \"") + child + "\"");
  return word == "true";
}

Vector3 VectorIn(const XmlNode& node, const char* child) { return Vector3FromString(TextIn(node, child)); }

// Zeros unless there are so many numbers in brackets.
static std::array<float, 3> Numbers(std::string_view text, size_t count, const char* error) {
  std::array<float, 3> numbers{};
  if (text.empty()) return numbers;
  std::string even(text);
  for (char& c : even)
    if (c == '(' || c == ')') c = ',';
  // "(1.5, 0, -2)" has become ",1.5, 0, -2,", which makes five parts: an empty one at each end and
  // three numbers between. Hence count + 2 below, and i + 1 to skip the first. "1,2,3" without
  // brackets makes three parts and is refused.
  const auto parts = Split(even, ',');
  if (parts.size() != count + 2) {
    LogError(error + std::string(text));
    return numbers;
  }
  for (size_t i = 0; i < count; i++) {
    const auto value = ParseNumber<float>(parts[i + 1]);
    if (!value) Give("no vector: " + std::string(text));
    numbers[i] = *value;
  }
  return numbers;
}

Vector3 Vector3FromString(std::string_view text) {
  const auto [x, y, z] = Numbers(text, 3, "Vector3FromString parse error ");
  return {x, y, z};
}
Vector2 Vector2FromString(std::string_view text) {
  const auto numbers = Numbers(text, 2, "Vector2FromString parse error ");
  return {numbers[0], numbers[1]};
}

Handle<Collider> AddCollider(Handle<SceneObject> go, std::string_view type) {
  // Without a dot rfind gives npos, and adding 1 wraps to 0, so a bare name is taken whole.
  const auto* known = ComponentNames::Find(type.substr(type.rfind('.') + 1));
  auto collider = known ? go->Add(*known).As<Collider>() : nullptr;
  if (!collider) Give("no collider: " + std::string(type));
  return collider;
}

Vector3 BezierPoint(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) {
  const Vector3 begin = p0 + p1, end = p3 + p2;
  // Coefficients of the cubic, chosen so that t = 0 gives p0 and t = 1 gives p3. In one dimension,
  // 0, 1, -1 and 4 make begin 1, end 3, c 3, b 3 and a -2; t = 0.5 then gives -0.25 + 0.75 + 1.5 =
  // 2.
  const Vector3 c = (begin - p0) * 3, b = (end - begin) * 3 - c, a = p3 - p0 - c - b;
  return a * (t * t * t) + b * (t * t) + c * t + p0;
}

}  // namespace XoqGameComplexUtil
