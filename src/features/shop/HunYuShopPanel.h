#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/Cells.h"

// A pack of soul jade. The first purchase brings twice as much.
class HunYuItem final : public UIControlBase {
 public:
  Handle<Label> sale, text, text2, num, value;
  Handle<SceneObject> smallIcon, btn;
  Handle<Sprite> bigIcon;
  void SetHunYuItem(int32 money, Shared<Proto::CS::FirstCharge> fC, size_t index);
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("sale", sale)("text", text)("text2", text2)("num", num)("value", value)("smallIcon", smallIcon)("btn", btn);
    f("bigIcon", bigIcon);
  }

 private:
  void Buy();
  Ptr<Data::Transactions> priceData;
  Shared<Proto::CS::FirstCharge> firstCharge;
};

class HunYuShopPanel final : public UIControlBase {
 public:
  Handle<Grid> gird;
  Handle<HunYuItem> itemTemplate;
  void Init(Shared<Proto::CS::HunYuShopInfo> resShopInfo);
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("gird", gird)("itemTemplate", itemTemplate);
  }

 private:
  Cells<HunYuItem> cells_;
};
