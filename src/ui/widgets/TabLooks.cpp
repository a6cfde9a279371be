/*
 * Pieces for tabs and icons: text set one character to a label, a tab list whose lower parts
 * shift, an icon button and a background scale. SubTabList notes its resting places in Awake and
 * measures each shift from them, so repeated calls don't add up. UIFunctionIcon needs a
 * UIFunctionIconControl on the same object, which holds its sprite and button.
 */
#include "ui/widgets/TabLooks.h"

#include "core/ExUIEvent.h"
#include "core/Logger.h"
#include "engine/scene/Device.h"
#include "engine/ui/Widgets.h"
#include "ui/SmallWords.h"

void ArcText::SetText(const std::string& str) {
  std::vector<std::string> characters;
  for (size_t at = 0; at < str.size();) {
    const size_t start = at;
    // Moves at past one character, which may take several bytes; the loop ends only because at
    // grows.
    NextCharacter(str, at);
    characters.push_back(str.substr(start, at - start));
  }
  auto& children = object->Children();
  // Starts at 1, so the first child stays as it is.
  for (size_t i = 1; i < children.size(); i++) children[i]->SetActive(false);
  for (auto& layout : poslist) {
    // Four characters use only layouts with a count of 4. The checked at(i) below throws if a
    // layout holds fewer labels than its count.
    if (layout.count != static_cast<int32>(characters.size())) continue;
    for (size_t i = 0; i < characters.size(); i++) {
      layout.lbArr.at(i)->SetText(characters[i]);
      Show(layout.lbArr[i], true);
    }
  }
}

void SubTabList::Awake() {
  linePlace_ = subbtnBottomLine->localPosition;
  cornerPlace_ = bottomBanjiao->localPosition;
  innerPlace_ = innerLine->localPosition;
  height_ = bg->Height();
}
void SubTabList::SetLocalPos(float offset, int32 num) {
  const Vector3 by = {0, static_cast<float>(num) * offset, 0};
  subbtnBottomLine->localPosition = linePlace_ + by;
  bottomBanjiao->localPosition = cornerPlace_ + by;
  // The height grows by 100 for each num whatever the offset is: 3 adds 300, and 0 restores the
  // original.
  bg->SetHeight(height_ + num * 100);
}
void SubTabList::SetInnerLineLocalPos(Handle<SceneObject> line, float offset, int32 num) {
  line->localPosition = innerPlace_ + Vector3{0, static_cast<float>(num) * offset, 0};
}
void SubTabList::Fields(FieldList& f) {
  f("subTabList", subTabList, Optional)("subbtnBottomLine", subbtnBottomLine)("bottomBanjiao", bottomBanjiao);
  f("innerLine", innerLine)("bg", bg);
}

void UIFunctionIconControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("sp_funcIcon", sp_funcIcon)("btn_func", btn_func);
}

void UIFunctionIcon::Start() {
  BindClick(Get<UIFunctionIconControl>()->btn_func, On<&UIFunctionIcon::OnFunctionIconClick>(this));
}
void UIFunctionIcon::SetFuncIcon(const std::string& name) {
  Get<UIFunctionIconControl>()->sp_funcIcon->spriteName = name;
}
void UIFunctionIcon::OnFunctionIconClick(Handle<SceneObject> button) {
  Click();
  if (!callBack_) return;
  callBack_();
}
// Removing this component takes its whole object along.
void UIFunctionIcon::OnDestroy() { Destroy(object); }

void SetSpecialBgScale::Awake() {
  // A display 2400 wide with a safe area of 2000 gives 1.2, applied to all axes, so the height
  // grows too.
  object->localScale = object->localScale * (static_cast<float>(Display::width) / Display::SafeArea().width);
}
