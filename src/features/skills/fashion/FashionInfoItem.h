#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "lang/Pointers.h"

class Label;
class Sprite;
class TextureWidget;
struct FashionInfo;

// A fashion in a list of the wardrobe. Whoever listens to UIMsg::Fashion_Select hears which was chosen.
class FashionInfoItem final : public Component {
 public:
  Handle<TextureWidget> txIcon;
  Handle<Label> lbFashionName, lbPrice;
  Handle<Sprite> spPrice, spQuality;  // the icon of what unlocks it; the frame
  Handle<SceneObject> btnSelect, goSelect, goPrice, goEquip, goLock, goRedPoint;
  void Fields(FieldList& f) override;

  Shared<FashionInfo> info;
  void Init(Shared<FashionInfo> fashionInfo);  // absent: an empty cell
  void SetSelect(bool isSelect);
  void SetRedPoint(bool isShow);

 private:
  void ShowIcon();
  void ShowPrice();
  void OnClickBtnSelect();
};

class FashionInfoItemRow final : public Component {
 public:
  static constexpr size_t rowLimit = 3;
  std::vector<Handle<FashionInfoItem>> itemList;
  void Fields(FieldList& f) override { f("itemList", itemList, static_cast<int>(rowLimit)); }
  void UpdateRowInfo(const std::vector<Shared<FashionInfo>>& infoList);  // hidden without any
};
