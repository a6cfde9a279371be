/*
 * Gives callers immediate-mode controls on top of lasting widgets. Each call in a frame claims the
 * next slot of the open window through Next, which reuses that slot's scene object or builds one.
 * Clicks and drags arrive by event, wait in the slot and are handed out by the next call that
 * claims it. LateUpdate hides the slots nobody claimed and rewinds the counts, so slots match from
 * frame to frame only while the calls keep their order. Begin, Row, Column and InRow move one
 * shared cursor for the window's controls, until End goes back to those that stand by themselves.
 */
#include "tools/DebugGui.h"

#include "engine/physics/Collider.h"
#include "engine/scene/Device.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/controls/InputField.h"
#include "lang/Text.h"
#include "ui/GameUIRoots.h"

static constexpr float kRowHeight = 22, kGap = 4, kFieldWidth = 110;
static constexpr int32 kFontSize = 14;

// Collects how far the window has been dragged since it was last told.
class DebugWindowTitle final : public Component, public PointerEvents {
 public:
  DebugGui::Control* control = nullptr;
  bool OnDrag(Vector2 delta) override {
    // Adds up, since several drags may come before Begin takes the sum and sets it back to zero.
    control->dragged = control->dragged + delta;
    return true;
  }
};

static Handle<Label> AddText(Handle<SceneObject> parent) {
  auto label = SceneObject::Create("text", parent)->Add<Label>();
  label->object->layer = parent->layer;
  label->object->localPosition = {kGap, -2, 0};
  label->pivot = Pivot::TopLeft;
  label->depth = 2;
  label->SetFontSize(kFontSize);
  return label;
}

// The next control of the open window: the one of the last frame, if it is of the same kind.
DebugGui::Control* DebugGui::Next(bool isInput, const std::string& text, Rect place, Color color) {
  if (!GameUIRoots::Instance) return nullptr;
  if (!top_) {
    top_ = SceneObject::Create("DebugGui", GameUIRoots::Instance->object);
    top_->ResetLocalPose();
    top_->layer = GameUIRoots::Instance->object->layer;
    auto panel = top_->Add<Panel>();
    panel->depth = 5000;
    panel->sortingOrder = 100;
  }
  auto& window = windows_[window_];
  // Slots are held by pointer because the click handler and the window title keep the address of
  // their Control, which must stay valid when the vector grows.
  if (window.told == window.controls.size()) window.controls.push_back(std::make_unique<Control>());
  Control* control = window.controls[window.told++].get();
  if (control->object && static_cast<bool>(control->input) != isInput) Destroy(control->object);
  // Also true when the kind has changed, as the handle to the input tells the kinds apart. The
  // reset drops the old slot's click and drag along with its handles.
  if (!control->object || static_cast<bool>(control->input) != isInput) {
    *control = {};
    control->object = SceneObject::Create(text, top_);
    control->object->layer = top_->layer;
    control->object->Add<BoxCollider>();
    auto back = control->object->Add<Sprite>();
    back->spriteName = "fill";
    control->back = back;
    control->back->pivot = Pivot::TopLeft;
    control->back->resizeCollider = true;
    control->label = AddText(control->object);
    if (isInput) {
      control->input = control->object->Add<InputField>();
      control->input->label = control->label;
    }
    EventListener::Of(control->object)->onClick.Add([control](auto) { control->clicked = true; });
  }
  if (control->object->name != text) control->clicked = false;  // meant another one
  control->object->name = text;
  control->object->SetActive(true);
  const float scale = control->object->GetAbove<UIRoot>() ? UIRoot::PixelsToUnits(*control->object) : 1;
  const Vector2 size{static_cast<float>(Display::width), static_cast<float>(Display::height)};
  control->object->localScale = Vector3::one * scale;
  // From pixels counted down from the top left to units counted up from the centre: on a 1280 by
  // 720 screen, (100, 50) becomes (-540, 310) before scaling.
  control->object->localPosition = Vector3(place.x - size.x / 2, size.y / 2 - place.y, 0) * scale;
  control->back->SetSize(ToInt(place.width), ToInt(place.height));
  control->back->color = Color{0.1f, 0.1f, 0.1f, 0.8f};
  control->label->color = color;
  // A field's label belongs to its InputField; the text given for it is only the object's name.
  if (!isInput) control->label->SetText(text);
  return control;
}

// Reading a click also clears it, so it counts once. Without a control there is no click.
bool DebugGui::Clicked(Control* control) { return control && std::exchange(control->clicked, false); }

bool DebugGui::Button(Rect place, const std::string& text) {
  return Clicked(Instance()->Next(false, text, place, Color::white));
}

void DebugGui::Box(Rect place, const std::string& text) { Instance()->Next(false, text, place, Color::white); }

void DebugGui::TextField(Rect place, std::string& value, Color color) {
  auto control = Instance()->Next(true, "field", place, color);
  if (!control) return;
  // While the field is selected its text flows into value, otherwise value flows into the field,
  // so the program can't overwrite what is being typed.
  if (control->input->IsSelected())
    value = control->input->Value();
  else if (control->input->Value() != value)
    control->input->SetValue(value);
}

void DebugGui::Toggle(Rect place, const std::string& text, bool& value) {
  // The colour is chosen before the click is taken, so a flipped toggle changes colour at the next
  // call.
  auto control = Instance()->Next(false, text, place, value ? Color::yellow : Color::white);
  if (Clicked(control)) value = !value;
}

void DebugGui::Begin(int32 id, const std::string& title, Rect& place) {
  auto gui = Instance();
  // Shifted by one to keep id 0 apart from window 0, which holds the controls outside of windows;
  // an id of -1 would land among them.
  gui->window_ = id + 1;
  if (auto control = gui->Next(false, title, {place.x, place.y, place.width, kRowHeight}, Color::white)) {
    control->object->GetOrAdd<DebugWindowTitle>()->control = control;
    place.x += control->dragged.x;
    // Subtracted because place.y grows downwards: a drag of (10, 5) takes a window from (100, 50)
    // to (110, 45). The title has already been placed, so it follows one frame after the rows.
    place.y -= control->dragged.y;
    control->dragged = {};
  }
  gui->next_ = {place.x, place.y};
  gui->column_ = 0;
  gui->place_ = place;
}

void DebugGui::Row(Color color) {
  auto gui = Instance();
  // Begin leaves the cursor on the title, so a Row must come before the first control: with the
  // title at y 100, the rows stand at 126, 152 and so on.
  gui->next_ = {gui->place_.x + gui->column_, gui->next_.y + kRowHeight + kGap};
  gui->color_ = color;
}

void DebugGui::Column(float x) {
  auto gui = Instance();
  gui->column_ = x;
  // Back to the height of the title. The new x only counts from the next Row on.
  gui->next_.y = gui->place_.y;
}

Rect DebugGui::InRow(float width) {
  const Rect place{next_.x, next_.y, width, kRowHeight};
  next_.x += width + kGap;
  return place;
}

float DebugGui::WidthOf(const std::string& text) {
  float width = 0;
  // The loop has no step of its own: NextCharacter moves at onwards.
  for (size_t at = 0; at < text.size();) width += Label::Advance(NextCharacter(text, at), kFontSize);
  return width + 2 * kGap;
}

void DebugGui::Text(const std::string& text) {
  auto gui = Instance();
  gui->Next(false, text, gui->InRow(WidthOf(text)), gui->color_);
}

bool DebugGui::Button(const std::string& text, bool works) {
  auto gui = Instance();
  // The click is taken before works is looked at, so one on a grey button is used up and can't
  // fire once the button works again.
  return Clicked(gui->Next(false, text, gui->InRow(WidthOf(text)), works ? gui->color_ : Color::gray)) && works;
}

void DebugGui::TextField(std::string& value, bool works) {
  // A field that doesn't work edits this copy, so typing in it never reaches value.
  std::string shown = value;
  TextField(Instance()->InRow(kFieldWidth), works ? value : shown, works ? Color::white : Color::gray);
}

void DebugGui::Toggle(const std::string& text, bool& value) { Toggle(Instance()->InRow(WidthOf(text)), text, value); }

void DebugGui::End() { Instance()->window_ = 0; }

void DebugGui::LateUpdate() {
  for (auto& [id, window] : windows_) {
    for (size_t i = window.told; i < window.controls.size(); i++)
      if (window.controls[i]->object) window.controls[i]->object->SetActive(false);
    window.told = 0;
  }
}

void DebugGui::OnDestroy() {
  if (top_) Destroy(top_);  // it hangs among the pages, which stay
}

Handle<SceneObject> DebugGui::Find(std::string_view caption) {
  auto top = Instance()->top_;
  if (!top) return nullptr;
  // Next names each object after its text. Hidden leftovers keep their names, hence the test for
  // active ones.
  for (auto child : top->Children())
    if (child->ActiveSelf() && child->name == caption) return child;
  return nullptr;
}
