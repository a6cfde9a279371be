#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"

class Button;
class DropItemInfo;
class Grid;
class InputField;
class Label;
class ScrollView;
class Sprite;
class TextureWidget;
struct RoleBagItemVo;

// The dialog in which the player says how many items of a stack he uses, and what he takes out of a gift with a choice.
// It stays open until whoever shows it hides it.
class CommonUseItem final : public Component {
 public:
  void InitItemId(Shared<RoleBagItemVo> itemVo);
  void InitItem(int32 itemId);  // only the cell
  void InitGift(const std::string& giftName);
  void ClosePanel(Handle<SceneObject> clicked = nullptr);
  bool IsOutdated() const;  // some have come or gone since

  Handle<Sprite> sprCurencyIcon;
  Handle<DropItemInfo> icon;
  Handle<Button> btnAdd, btnDel, btnMax, btnOne, btnUse;
  Handle<InputField> btnNum;
  Handle<TextureWidget> sprBack;
  Handle<Label> lbName, labGoodNumber, lbYesText, leftLabel, labShopDesc;
  Handle<SceneObject> labShopDescParent;
  Handle<Grid> itemGrid;
  Handle<ScrollView> itemScroll;
  Handle<SceneObject> itemPrefab;  // the first option, and what the others are copied from

  void Start() override;
  void OnEnable() override;
  void Fields(FieldList& f) override;

 private:
  void ShowOptions(int32 gift);
  void SetAmount(int32 amount);
  void OnBtnNumChange();
  void MarkUse();
  Ptr<Data::Optional> Chosen() const;
  void UseItem();
  int32 Amount() const;

  Shared<RoleBagItemVo> itemVoCache;
  int32 useAmount = 1, inputMax = 9999;
  std::vector<Handle<SceneObject>> itemShowList;
  std::vector<Ptr<Data::Optional>> itemOpts;
};
