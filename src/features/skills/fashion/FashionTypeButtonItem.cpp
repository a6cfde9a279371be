/*
 * Runs a button for one kind of fashion, with a chosen and an unchosen look. Init must come first,
 * as it stores the type and binds the click. A click changes nothing here: it sends a message with
 * the button, and the page answers by calling SetSelect.
 */
#include "features/skills/fashion/FashionTypeButtonItem.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_fashion_type.pb.h"
#include "engine/ui/Widgets.h"
#include "ui/SmallWords.h"

void FashionTypeButtonItem::Fields(FieldList& f) {
  f("spSelectIcon", spSelectIcon)("spUnSelectIcon", spUnSelectIcon)("lbSelectName", lbSelectName);
  f("lbUnSelectName", lbUnSelectName)("goSelect", goSelect)("goUnSelect", goUnSelect)("btnSelect", btnSelect);
  f("goRedPoint", goRedPoint);
}

void FashionTypeButtonItem::Init(Ptr<Data::FashionType> info) {
  typeInfo = info;
  const std::string name = GetUIText(info->type_name());
  lbSelectName->SetText(name);
  lbUnSelectName->SetText(name);
  spSelectIcon->spriteName = spUnSelectIcon->spriteName = info->type_icon();
  BindClick(btnSelect, On<&FashionTypeButtonItem::OnClickBtnTypeSelect>(this));
}

void FashionTypeButtonItem::OnClickBtnTypeSelect(Handle<SceneObject> go) {
  // Null means that the page made the choice itself, as ShowFirstType does, and no sound is
  // played.
  if (go) SoundManager::PlayUISound(UISoundID::SidebarNormalClick);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Fashion_Type_Select, 0, Handle<FashionTypeButtonItem>(this));
}

void FashionTypeButtonItem::SetSelect(bool isSelect, Handle<SceneObject> selectEffect) {
  // The effect is passed along only when choosing. Afterwards it stays below the old button,
  // hidden with goSelect, until the next one takes it.
  if (isSelect && selectEffect) {
    selectEffect->SetParent(goSelect, false);
    selectEffect->localScale = Vector3::one;
    selectEffect->localPosition = {0, -35, 0};
    selectEffect->SetActive(true);  // it has waited for its place
  }
  Show(goSelect, isSelect);
  Show(goUnSelect, !isSelect);
}

void FashionTypeButtonItem::SetRedPoint(bool isShow) { Show(goRedPoint, isShow); }
