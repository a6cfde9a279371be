/*
 * Builds trees of objects with components from indented text, for templates, widgets and scenes.
 * Reader works in steps whose order matters: Build makes objects and components and sets the
 * objects' own values, SetValues fills the components and follows their references, and Wire
 * completes them through Wiring. The public functions differ in how they make the top objects, how
 * many they allow and whether Wire makes what is missing. ReadAll runs their steps, puts file and
 * line into a failure and destroys the top objects made so far.
 */
#include "engine/template/Templates.h"

#include "engine/scene/Layers.h"
#include "engine/template/ComponentNames.h"
#include "engine/template/FieldText.h"
#include "engine/template/Wiring.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"

namespace {

// Where a copy of a template stands.
struct Copy {
  float x = 0, y = 0, z = 0, turn = 0, size = 1;
  // The order here is the order of values without names: "3 0 5 90" means x 3, y 0, z 5 and turn
  // 90, with size left at 1. Commas separate several copies on one line.
  void Fields(FieldList& f) { f("x", x)("y", y)("z", z)("turn", turn)("size", size); }
};

// What an object says of itself.
struct ObjectValues {
  Vector3 position, rotation, scale = Vector3::one;
  bool active = true;
  std::string layer, tag = "Untagged";
  std::string like;          // a template that it is a copy of
  std::string from;          // one of which copies stand below
  std::vector<Copy> copies;  // none: one, right here
  // "like" must be listed although FillChild has acted on it before, or ReadFields would refuse
  // the line as an unknown field.
  void Fields(FieldList& f) {
    f("position", position)("rotation", rotation)("scale", scale)("active", active)("layer", layer)("tag", tag);
    f("like", like)("from", from)("copies", copies);
  }
};

// Makes the objects and components of a text, then sets their values, so that every path can be followed.
class Reader {
 public:
  using MakeTop = Handle<SceneObject> (*)(std::string name);

  Reader(std::string_view text, const ComponentType* control) : lines_(ReadLines(text)), control_(control) {}

  // A top object is noted in tops_ before it is filled, so that ReadAll can destroy it if Fill
  // fails.
  void Build(MakeTop makeTop, int32 layer) {
    for (auto& line : lines_) {
      ForLine(line, [&] {
        if (!line.text.ends_with('/')) Give("the name of an object ends with a slash");
        tops_.push_back(makeTop(NameIn(line)));
      });
      Fill(*tops_.back(), line, layer, false);
    }
  }

  // Needs Build first. Depths of copied panels are shifted last, since the panel around them may
  // get its own depth from the text: 10 around and 2 in the copy make 12.
  void SetValues() {
    for (auto& [component, line] : components_) ForLine(*line, [&] { SetValues(*component, *line); });
    // Panels of copies are counted from the one they lie in.
    for (auto& copy : copies_)
      if (auto around = copy->Parent()->GetAbove<Panel>())
        for (auto& panel : copy->GetAllBelow<Panel>(true)) panel->depth += around->depth;
  }
  void Wire(bool makesMissing) {
    for (auto& [component, line] : components_) ForLine(*line, [&] { Wiring::Complete(*component, makesMissing); });
  }

  const std::vector<Handle<SceneObject>>& Tops() const { return tops_; }

 private:
  // The line must end with a slash, which is cut off: "Door/" gives "Door". Build checks this, and
  // Fill passes only such lines on as children.
  static std::string NameIn(const TextLine& line) { return line.text.substr(0, line.text.size() - 1); }

  static Handle<SceneObject> FindTemplate(std::string_view path) {
    // The hook may be unset; then no template is found and reading gives up.
    auto& find = Templates::findAsset;
    auto model = Handle<Object>(find ? find(TypeOf<Handle<SceneObject>>(), path) : nullptr).As<SceneObject>();
    if (!model) Give("there is no template " + std::string(path));
    return model;
  }

  // A copy has parts already, which the text changes.
  void FillChild(SceneObject& parent, const TextLine& line, bool isCopy) {
    const std::string name = NameIn(line);
    // Inside a copy, a part of this name is changed in place; if there is none, a new object is
    // made as usual.
    Handle<SceneObject> child = isCopy ? parent.Find(name) : nullptr;
    isCopy = static_cast<bool>(child);
    constexpr std::string_view kLike = "like: ";
    // Searched before other values are read, because it decides which object the rest of the lines
    // will fill.
    for (auto& part : line.below)
      if (part.text.starts_with(kLike)) {
        ForLine(part, [&] { child = FindTemplate(part.text.substr(kLike.size()))->Copy(&parent); });
        child->name = name;
        isCopy = true;
      }
    Fill(child ? *child : *SceneObject::Create(name, &parent), line, parent.layer, isCopy);
  }

  void Fill(SceneObject& object, const TextLine& line, int32 layer, bool isCopy) {
    // A line with a value is recognised first, then a slash marks a child, and what remains names
    // a component. Values may be copied as they are used up here, but components_ keeps pointers,
    // which must lead into lines_.
    std::vector<TextLine> values;
    std::vector<const TextLine*> components, children;
    for (auto& part : line.below) {
      std::string_view field, value;
      if (SplitValue(part.text, field, value))
        values.push_back(part);
      else
        (part.text.ends_with('/') ? children : components).push_back(&part);
    }
    // Set before the values so that a "layer" line can replace it. Children are filled last and
    // take the layer their parent ended up with.
    object.layer = layer;
    ForLine(line, [&] { SetValues(object, values); });
    for (auto* part : components) {
      ForLine(*part, [&] {
        // The given control comes before the tables, so it is found even if they do not know it.
        const ComponentType* type =
            control_ && control_->name == part->text ? control_ : ComponentNames::Find(part->text);
        if (!type) Give("there is no class of components called " + part->text);
        auto& own = object.Components();
        // In a copy, a component of the same type is reused and gets the new values. Elsewhere
        // naming a type twice adds two components.
        auto known = std::ranges::find_if(own, [&](auto* other) { return isCopy && &other->Type() == type; });
        components_.push_back({known == own.end() ? object.Add(*type) : *known, part});
      });
    }
    for (auto* part : children) FillChild(object, *part, isCopy);
  }

  void SetValues(SceneObject& object, const std::vector<TextLine>& lines) {
    // Starts from what the object has, so that values the text leaves out stay as they are, such
    // as those a copy got from its template.
    ObjectValues values;
    values.position = object.localPosition;
    values.rotation = object.LocalEulerAngles();
    values.scale = object.localScale;
    values.active = object.ActiveSelf();
    values.tag = object.tag;
    // No resolver is needed, since none of these fields is a reference.
    ReadFields(FieldsOf(values), lines, nullptr);
    object.localPosition = values.position;
    object.SetLocalEulerAngles(values.rotation);
    object.localScale = values.scale;
    object.SetActive(values.active);
    object.tag = values.tag;
    // FillChild handles "like" for children only, so at the top it would have no effect.
    if (!values.like.empty() && !object.Parent()) Give("only what stands below the top can be like another template");
    if (!values.from.empty()) PlaceCopies(object, values);
    // Without a name the object keeps the layer that Fill gave it.
    if (values.layer.empty()) return;
    object.layer = Layers::Find(values.layer);
    if (object.layer < 0) Give("there is no layer \"" + values.layer + "\"");
  }

  void PlaceCopies(SceneObject& object, const ObjectValues& values) {
    auto model = FindTemplate(values.from);
    // An empty list becomes one default Copy: position zero, no turn, size 1.
    for (const Copy& place : values.copies.empty() ? std::vector<Copy>(1) : values.copies) {
      auto copy = model->Copy(&object);
      copy->name = model->name;
      copy->localPosition = {place.x, place.y, place.z};
      // Position replaces the template's own, while turn and size add to it: a scale of 2 with
      // size 1.5 gives 3.
      copy->localRotation = Quaternion::Euler(0, place.turn, 0) * model->localRotation;
      copy->localScale = model->localScale * place.size;
      copies_.push_back(copy);
    }
  }

  void SetValues(Component& component, const TextLine& line) const {
    bool enabled = true;
    auto fields = FieldsOf(component);
    // Not a field of the component itself, so it is read into a local variable and applied after
    // the others. Without such a line it stays true.
    fields.push_back({"enabled", &enabled, TypeOf<bool>(), true, 0});
    ReadFields(fields, line.below, [&](const FieldType& type, void* value, std::string_view name) {
      bool isObject = type.type == &typeid(SceneObject);
      if (!isObject && !type.component) {
        Object* asset = Templates::findAsset ? Templates::findAsset(type, name) : nullptr;
        return asset && type.set(value, asset);
      }
      // Paths start at the root of the component's object, not at the object itself.
      auto object = Follow(component.object->Root(), name);
      if (!object || isObject) return object && type.set(value, object.Get());
      auto& parts = object->Components();
      // The first component that type.set accepts is taken, so the order on the object decides
      // between several that fit.
      return std::any_of(parts.begin(), parts.end(), [&](Component* part) { return type.set(value, part); });
    });
    component.SetEnabled(enabled);
  }

  // "." is the top itself, "Arm/Hand" is sought below it, and "/Door/Handle" starts at the top
  // object called Door in the same text. A "$" anywhere is checked before the slash. Null means
  // that nothing was found.
  Handle<SceneObject> Follow(Handle<SceneObject> top, std::string_view path) const {
    if (path == ".") return top;
    if (path.find('$') != std::string_view::npos) {  // another template
      Object* asset = Templates::findAsset ? Templates::findAsset(TypeOf<Handle<SceneObject>>(), path) : nullptr;
      return Handle<Object>(asset).As<SceneObject>();
    }
    if (!path.starts_with('/')) return top->Find(path);
    path.remove_prefix(1);
    size_t slash = path.find('/');
    for (auto& other : tops_)
      if (other->name == path.substr(0, slash))
        return slash == std::string_view::npos ? other : other->Find(path.substr(slash + 1));
    return nullptr;
  }

  // Must not change after construction, because components_ points to its lines.
  std::vector<TextLine> lines_;
  const ComponentType* control_;  // known without being in the tables
  std::vector<Handle<SceneObject>> tops_;
  std::vector<std::pair<Handle<Component>, const TextLine*>> components_;
  std::vector<Handle<SceneObject>> copies_;  // of other templates
};

// Nothing is left of a text that fails.
template <class Steps>
Handle<SceneObject> ReadAll(std::string_view text, const std::string& file, const ComponentType* control, Steps steps) {
  Handle<SceneObject> top;
  ForFile(file, [&] {
    // Made inside ForFile so that mistakes in the indents get file and line too, but outside the
    // inner try, as no object exists yet.
    Reader reader(text, control);
    try {
      steps(reader);
      if (!reader.Tops().empty()) top = reader.Tops()[0];
    } catch (...) {
      for (auto& made : reader.Tops()) DestroyNow(made);
      throw;
    }
  });
  return top;
}

constexpr int32 kDefaultLayer = 0;

// As long as nobody has drawn a screen, its parts stand there under their names.
void NameParts(SceneObject& top) {
  const auto parts = top.Children();
  // One part whose name does not start with a parenthesis is enough to leave the whole screen
  // without these labels.
  if (!std::ranges::all_of(parts, [](auto* part) { return part->name.starts_with('('); })) return;
  for (SceneObject* part : parts) {
    auto name = SceneObject::Create("name", part);
    name->layer = part->layer;
    name->localPosition = {0, -25, 0};
    auto label = name->Add<Label>();
    label->SetOverflow(Overflow::ShrinkContent);
    label->SetSize(100, 100);
    label->SetText(part->name);
  }
}

}  // namespace

Handle<SceneObject> Templates::Read(std::string_view text, const std::string& file) {
  return ReadAll(text, file, nullptr, [](Reader& reader) {
    reader.Build(&SceneObject::CreateTemplate, kDefaultLayer);
    // An empty text ends here as well, with no top object at all.
    if (reader.Tops().size() != 1) Give("a template has one object at its top");
    reader.SetValues();
    reader.Wire(false);
  });
}

Handle<SceneObject> Templates::ReadWidgets(std::string_view text, const std::string& file,
                                           const ComponentType* control) {
  return ReadAll(text, file, control, [&](Reader& reader) {
    reader.Build(&SceneObject::CreateTemplate, Layers::kUI);
    if (reader.Tops().size() != 1) Give("a template has one object at its top");
    SceneObject& top = *reader.Tops()[0];
    top.GetOrAdd<Panel>();
    auto& parts = top.Components();
    bool hasControl = std::any_of(parts.begin(), parts.end(), [&](auto* part) { return &part->Type() == control; });
    // Added after Build, so it is not among the reader's components and Wire would pass it by; it
    // is completed by itself below.
    Handle<Component> added = control && !hasControl ? top.Add(*control) : nullptr;
    reader.SetValues();
    if (added) Wiring::Complete(*added, true);
    reader.Wire(true);
    // Comes last so that parts made during wiring can be named too.
    NameParts(top);
  });
}

Handle<SceneObject> Templates::MakeWidgets(const std::string& name, const ComponentType& control) {
  // A single line with a slash is an object without contents, so panel, control and parts all come
  // from ReadWidgets.
  return ReadWidgets(name + "/", name, &control);
}

void Templates::ReadScene(std::string_view text, const std::string& file) {
  ReadAll(text, file, nullptr, [](Reader& reader) {
    // Create can take a parent as well, so the lambda gives it the shape of MakeTop. A scene may
    // have several top objects or none.
    reader.Build([](std::string name) { return SceneObject::Create(std::move(name)); }, kDefaultLayer);
    reader.SetValues();
    reader.Wire(false);
  });
}

void Templates::Check(std::string_view text, const std::string& file) {
  ReadAll(text, file, nullptr, [](Reader& reader) {
    reader.Build(&SceneObject::CreateTemplate, kDefaultLayer);
    reader.SetValues();
    reader.Wire(false);
    // ReadAll destroys objects only after a failure, so a successful check has to remove its own.
    // Any number of top objects is accepted here.
    for (auto& top : reader.Tops()) DestroyNow(top);
  });
}
