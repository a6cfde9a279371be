#include "engine/template/Wiring.h"

#include <deque>

#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Layers.h"
#include "engine/ui/HeardOnly.h"
#include "engine/ui/Widgets.h"
#include "lang/Text.h"

namespace {

bool IsForObjects(const FieldType& type) {
  return type.kind == FieldType::Reference && type.type == &typeid(SceneObject);
}
bool IsForComponents(const FieldType& type) { return type.kind == FieldType::Reference && type.component; }

// Whether there is anything in it that can be wired.
bool HasReferences(const FieldType& type) {
  if (type.kind == FieldType::List) return HasReferences(*type.item);
  if (type.kind != FieldType::Record) return IsForObjects(type) || IsForComponents(type);
  return false;
}

bool IsControl(const ComponentType& type) { return Wiring::IsControl(type); }

bool HasControl(const SceneObject& object) {
  for (Component* component : object.Components())
    if (IsControl(component->Type())) return true;
  return false;
}

// The nearest below with this name. What stands below another control is that control's own.
SceneObject* FindOwn(const SceneObject& top, std::string_view name) {
  std::deque<const SceneObject*> waiting{&top};
  for (; !waiting.empty(); waiting.pop_front()) {
    if (waiting.front() != &top && HasControl(*waiting.front())) continue;
    for (SceneObject* child : waiting.front()->Children()) {
      if (child->name.starts_with('(')) continue;  // a holder: made for another field
      if (child->name == name) return child;
      waiting.push_back(child);
    }
  }
  return nullptr;
}

// --- what is made where nothing is ---

Handle<SceneObject> MakeObject(const std::string& name, SceneObject& parent) {
  auto object = SceneObject::Create(name, &parent);
  object->layer = parent.layer;
  if (Lower(name).find("template") != std::string::npos) object->SetActive(false);
  return object;
}

// In a holder of its own: hiding the parent hides nothing else. Those of a screen stand side by side.
Handle<SceneObject> MakeHeld(const std::string& name, SceneObject& top) {
  auto holder = MakeObject("(" + name + ")", top);
  holder->SetActive(Lower(name).find("template") == std::string::npos);
  if (!top.Parent()) {
    constexpr int32 kPerRow = 12;
    constexpr float kStep = 110;
    int32 place = static_cast<int32>(top.ChildCount()) - 1;
    holder->localPosition = {static_cast<float>(place % kPerRow) * kStep - 605,
                             260 - static_cast<float>(place / kPerRow) * kStep};
  }
  return MakeObject(name, *holder);
}

// What can be seen and touched has a picture and a collider. Touches find a collider without a picture where the lowest
// thing that it holds lies.
void GiveBody(SceneObject& object) {
  Handle<Widget> widget = object.Get<Widget>();
  const bool isTouchable = static_cast<bool>(object.Get<Collider>());
  if (!widget) {
    auto held = object.GetAllBelow<Widget>(true);
    widget = object.Add<Sprite>();
    auto depth = [](auto& part) { return part->depth; };
    if (isTouchable && !held.empty()) widget->depth = depth(*std::ranges::min_element(held, {}, depth));
  }
  if (isTouchable) return;
  object.Add<BoxCollider>()->size = {100, 100, 0};
  object.Add<HeardOnly>();
  if (widget->Width() <= 0) return;
  widget->resizeCollider = true;
  widget->SetSize(widget->Width(), widget->Height());
}

// For fields that take a component of any kind.
const ComponentType& ToAdd(const ComponentType& wanted) {
  if (wanted.make) return wanted;
  static const std::unordered_map<const ComponentType*, const ComponentType*> kinds = {
      {&ComponentType::Of<Tween>(), &ComponentType::Of<AlphaTween>()},
      {&ComponentType::Of<Collider>(), &ComponentType::Of<BoxCollider>()},
      {&ComponentType::Of<Arranger>(), &ComponentType::Of<Grid>()},
      {&ComponentType::Of<Renderer>(), &ComponentType::Of<MeshRenderer>()},
  };
  auto found = kinds.find(&wanted);
  if (found == kinds.end()) Give("a " + wanted.name + " can't be made: the text has to say which kind");
  return *found->second;
}

Component& AddWith(SceneObject& object, const ComponentType& wanted) {
  Component& component = *object.Add(ToAdd(wanted));
  if (dynamic_cast<Tween*>(&component)) component.SetEnabled(false);  // played when the screen wants it
  if (dynamic_cast<ScrollView*>(&component)) object.GetOrAdd<Panel>();
  return component;
}

bool IsPartOfButton(const SceneObject& object) {
  return object.Get<Widget>() && object.Parent() && object.Parent()->Get<Collider>();
}

// It moves from one button to the next and would lie over them.
bool IsHighlight(const SceneObject& object) {
  return object.Get<Widget>() && (object.name.ends_with("Effect") || object.name.ends_with("Eff"));
}

bool IsTouched(const Component& component) {
  return !dynamic_cast<const Arranger*>(&component) && !dynamic_cast<const ScrollView*>(&component);
}

// --- one component ---

class Wirer {
 public:
  Wirer(bool makesMissing) : makesMissing_(makesMissing) {}

  void Complete(Component& component) {
    auto fields = FieldsOf(component);
    // Controls come first: what stands below them is not for the others.
    for (bool isForControls : {true, false})
      for (auto& field : fields)
        if (HasReferences(field.type) && IsForControl(field.type) == isForControls) Fill(field, *component.object);
  }

 private:
  static bool IsForControl(const FieldType& type) {
    if (type.kind == FieldType::List) return IsForControl(*type.item);
    return type.component && IsControl(*type.component());
  }

  void Fill(const Field& field, SceneObject& top) {
    bool isList = field.type.kind == FieldType::List;
    if (isList ? field.type.size(field.value) > 0 : field.type.get(field.value) != nullptr) return;
    SceneObject* object = FindOwn(top, field.name);
    if (!object && (field.optional || PointAbove(field, top))) return;
    if (!object && !makesMissing_) Give(std::string(field.name) + " is not set");
    if (!object) object = MakeHeld(field.name, top).Get();
    if (isList)
      FillList(field, *object);
    else
      Point(field.type, field.value, *object);
  }

  // A row that asks for the control of its list gets the one that it hangs below.
  static bool PointAbove(const Field& field, const SceneObject& top) {
    if (!IsForComponents(field.type) || !IsForControl(field.type)) return false;
    for (const SceneObject* above = &top; above; above = above->Parent().Get())
      for (Component* component : above->Components())
        if (field.type.set(field.value, component)) return true;
    return false;
  }

  void FillList(const Field& field, SceneObject& object) {
    if (object.ChildCount() == 0)
      for (int32 i = 0; i < field.count; i++) MakeObject(std::to_string(i), object);
    field.type.resize(field.value, object.ChildCount());
    for (size_t i = 0; i < object.ChildCount(); i++)
      Point(*field.type.item, field.type.at(field.value, i), *object.Child(i));
  }

  void Point(const FieldType& type, void* value, SceneObject& object) {
    // Texts and panels that somebody has placed are touched only if he says so, and so are the pictures on a button and
    // what waits for things that come later.
    const bool isOnlySeen = object.Get<Label>() || object.Get<Panel>() || IsPartOfButton(object) ||
                            IsHighlight(object) || object.name.ends_with("Parent");
    if (IsForObjects(type)) {
      type.set(value, &object);
      if (makesMissing_ && object.ChildCount() == 0 && !isOnlySeen) GiveBody(object);
      return;
    }
    for (Component* component : object.Components()) {
      if (!type.set(value, component)) continue;
      if (makesMissing_ && IsTouched(*component) && !isOnlySeen) GiveBody(object);
      return;
    }
    if (!makesMissing_) Give(object.Path() + " has no " + type.component()->name);
    Component& component = AddWith(object, *type.component());
    type.set(value, &component);
    if (IsTouched(component) || dynamic_cast<Widget*>(&component)) GiveBody(object);
    Complete(component);
  }

  bool makesMissing_;
};

}  // namespace

void Wiring::Complete(Component& component, bool makesMissing) { Wirer(makesMissing).Complete(component); }

bool Wiring::IsControl(const ComponentType& type) {
  static std::unordered_map<const ComponentType*, bool> known;
  auto [entry, isNew] = known.try_emplace(&type, false);
  if (!isNew || !type.make) return entry->second;
  std::unique_ptr<Component> sample(type.make());
  for (auto& field : FieldsOf(*sample))
    if (!field.optional && HasReferences(field.type)) entry->second = true;
  return entry->second;
}
