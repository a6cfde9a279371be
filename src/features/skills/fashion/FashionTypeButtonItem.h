#pragma once
#include "Forward.h"
#include "engine/scene/Component.h"
#include "lang/Pointers.h"

class Label;
class Sprite;

// A kind of fashion, or all of them, beside the wardrobe's list. Whoever listens to UIMsg::Fashion_Type_Select hears
// which was chosen.
class FashionTypeButtonItem final : public Component {
 public:
  Handle<Sprite> spSelectIcon, spUnSelectIcon;
  Handle<Label> lbSelectName, lbUnSelectName;
  Handle<SceneObject> goSelect, goUnSelect, btnSelect, goRedPoint;
  void Fields(FieldList& f) override;

  Ptr<Data::FashionType> typeInfo;
  void Init(Ptr<Data::FashionType> info);
  void OnClickBtnTypeSelect(Handle<SceneObject> go);  // absent: silently
  void SetSelect(bool isSelect, Handle<SceneObject> selectEffect = nullptr);
  void SetRedPoint(bool isShow);
};
