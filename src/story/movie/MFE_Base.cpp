/*
 * Fills story events from their XML elements, runs their timed changes and finds their classes by
 * name. LoadFrameEvent passes a visitor to the virtual Fields, so each subclass decides which
 * attributes are read. Once an event happens, it may hand callbacks to Over and After, and Update
 * drives both by the frame time. There is one slot for each, so a new call replaces what was
 * running.
 */
#include "story/movie/MFE_Base.h"

#include "core/common/Parsing.h"
#include "core/ex/Parse.h"
#include "engine/animation/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqLevelLogicInterface.h"
#include "story/XoqStoryMovie.h"

Handle<XoqLevelLogicInterface> Game() { return XoqComplexLevelConfig::Instance()->levelLogicInterface; }

namespace {

// What an element doesn't have stays as it is.
struct FromAttributes final : FieldList {
  const XmlNode& element;
  explicit FromAttributes(const XmlNode& node) : element(node) {}

  void Visit(const Field& field) override {
    if (!element.Has(field.name)) return;
    const std::string text = element.Attribute(field.name);
    // Vectors are told by their C++ type, the rest by kind. An enum comes as Int32 with names and
    // is read by name; a type that matches no branch is skipped.
    const auto& type = field.type;
    if (*type.type == typeid(Vector3))
      Set<Vector3>(field) = XoqGameComplexUtil::Vector3FromString(text);
    else if (*type.type == typeid(Vector2))
      Set<Vector2>(field) = XoqGameComplexUtil::Vector2FromString(text);
    else if (type.kind == FieldType::Text)
      Set<std::string>(field) = text;
    else if (type.kind == FieldType::Float)
      Set<float>(field) = Ex::ParseFloat(text);
    else if (type.kind == FieldType::Bool)
      Set<bool>(field) = Ex::ParseBool(text);
    else if (type.kind == FieldType::Int32)
      Set<int32>(field) = type.names ? CommonUtil::ParseName(type.names(), text) : Ex::ParseInt(text);
  }
  template <class T>
  static T& Set(const Field& field) {
    // The cast is unchecked, so T must be the type that Visit has just tested for.
    return *static_cast<T*>(field.value);
  }
};

}  // namespace

void MFE_Base::LoadFrameEvent(const XmlNode& element) {
  FromAttributes attributes(element);
  Fields(attributes);
}

// The event must sit on an object beneath the movie's, or there is nothing to find.
Handle<XoqStoryMovie> MFE_Base::Movie() const { return object->GetAbove<XoqStoryMovie>(); }

void MFE_Base::Over(float seconds, std::function<void(float)> show) {
  show_ = std::move(show);
  way_ = seconds;
  past_ = 0;
}

void MFE_Base::After(float seconds, Action<> then) {
  then_ = std::move(then);
  delay_ = seconds;
  waited_ = 0;
}

void MFE_Base::Stop() {
  show_ = nullptr;
  then_ = nullptr;
}

void MFE_Base::Update() {
  if (show_) {
    past_ += Time::deltaTime;
    // With way_ 2 and frames of 0.5 s the shares are 0.25, 0.5, 0.75 and 1. A way_ of 0 or less
    // gives 1 without a division.
    const float share = past_ < way_ ? past_ / way_ : 1;
    show_(share);
    // Clears the slot after the call, so a callback must not start another Over at its last share.
    if (share == 1) show_ = nullptr;
  }
  // Emptied before the call, so the action may itself start another After.
  if (then_ && (waited_ += Time::deltaTime) > delay_) std::exchange(then_, nullptr)();
}

Routine MFE_Base::ReturnTo(Handle<Animator> animator, std::string state) {
  // Lets the action that was just begun become the current one before its length is read.
  AWAIT(EndOfFrame());
  if (!animator) co_return;
  const auto now = animator->Current();
  if (now.loop) co_return;
  AWAIT(Seconds(now.length));
  if (animator) animator->Play(state);
}

const ComponentType* FindFrameEvent(std::string_view classType) {
  // Strings are compared whole, and the first row that matches wins.
  for (auto rows : {PoseEvents(), CameraEvents(), ItemEvents(), FlowEvents()})
    for (auto& row : rows)
      if (row.classType == classType) return &row.type();
  return nullptr;
}
