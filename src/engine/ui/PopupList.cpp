/*
 * Keeps entries with data beside them; the choice is held as text, so Data finds it by the first
 * entry with that text.
 */
#include "engine/ui/PopupList.h"

void PopupList::Clear() {
  items.clear();
  itemData.clear();
}

void PopupList::AddItem(std::string text, Boxed data) {
  // Items filled in directly may lack data; this pads them, so the new data lands beside its own
  // item.
  itemData.resize(items.size());
  items.push_back(std::move(text));
  itemData.push_back(std::move(data));
}

void PopupList::SetValue(const std::string& text) {
  if (text == value_) return;
  value_ = text;
  onChange();
}

Boxed PopupList::Data() const {
  auto place = static_cast<size_t>(std::find(items.begin(), items.end(), value_) - items.begin());
  return place < itemData.size() ? itemData[place] : Boxed();
}
