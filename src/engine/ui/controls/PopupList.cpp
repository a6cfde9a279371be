/*
 * Builds the list out of scene objects under the button when it opens and destroys it when it
 * closes, so a change to the items shows at the next opening. Each entry is named after its text,
 * and a click on it brings that name back as the new value. A static handle keeps at most one list
 * open.
 */
#include "engine/ui/controls/PopupList.h"

#include "engine/physics/Collider.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UIRoot.h"

Handle<PopupList> PopupList::open;

void PopupList::Clear() {
  items.clear();
  itemData.clear();
}

void PopupList::AddItem(std::string text, Boxed data) {
  // Items that came without data, such as those of Fields, get empty data first, so that the new
  // pair lands at the same index.
  itemData.resize(items.size());
  items.push_back(std::move(text));
  itemData.push_back(std::move(data));
}

void PopupList::SetValue(const std::string& text) {
  if (text == value_) return;
  value_ = text;
  if (auto label = object->GetBelow<Label>(true)) label->SetText(text);
  onChange();
}

Boxed PopupList::Data() const {
  auto place = static_cast<size_t>(std::find(items.begin(), items.end(), value_) - items.begin());
  return place < itemData.size() ? itemData[place] : Boxed();
}

void PopupList::Open() {
  if (open) open->Close();
  open = this;
  Rect button = {-50, -20, 100, 40};
  if (auto widget = Get<Widget>()) button = widget->LocalRect();

  list_ = SceneObject::Create("list", object);
  list_->layer = object->layer;
  auto panel = list_->Add<Panel>();
  if (auto below = object->GetAbove<Panel>()) panel->sortingOrder = below->sortingOrder;
  panel->depth = std::numeric_limits<int32>::max();  // over all around it
  // y points up: a button from -20 to 20 puts the first entry's middle at -40 and the next at -80.
  float top = button.y;
  for (auto& text : items) {
    auto item = SceneObject::Create(text, list_);
    item->layer = object->layer;
    item->localPosition = {button.Center().x, top - button.height / 2};
    item->Add<BoxCollider>()->size = {button.width, button.height, 0};
    auto label = item->Add<Label>();
    label->SetText(text);
    label->depth = 2;
    if (auto look = Get<Sprite>()) {
      auto back = SceneObject::Create("back", item)->Add<Sprite>();
      back->object->layer = object->layer;
      back->spriteName = look->spriteName;
      back->SetSize(look->Width(), look->Height());
    }
    EventListener::Of(item)->onClick.Add(On<&PopupList::OnChoose>(this));
    top -= button.height;
  }
  if (auto root = object->GetAbove<UIRoot>()) {  // a long one begins higher, or its last entries couldn't be reached
    // top is now the lower edge of the last entry; if it lies 0.2 below the bottom, the list goes
    // up by 0.2, turned into local units.
    const float bottom = root->object->Position().y - 1, missing = bottom - object->TransformPoint({0, top}).y;
    if (missing > 0) list_->localPosition.y = object->InverseTransformVector({0, missing}).y;
  }
}

void PopupList::Close() {
  // OnDisable comes here too, and then the open list may be another's.
  if (open == Handle<PopupList>(this)) open = nullptr;
  if (list_) Destroy(list_);
  list_ = nullptr;
}

void PopupList::OnChoose(Handle<SceneObject> item) {
  Close();
  SetValue(item->name);
}

void PopupList::Fields(FieldList& f) { f("items", items, Optional)("value", value_, Optional); }
void PopupList::OnClick() { open == Handle<PopupList>(this) ? Close() : Open(); }
