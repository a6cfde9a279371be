#pragma once
#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

class Grid;
class Label;
class Sprite;

// A button with a caption, and with what a click costs: red while the role can't pay it.
class ButtonAndTxt final : public Component {
 public:
  void InitLanguage(const std::string& langId);
  void SetCost(int32 itemId, int32 costNum);  // below 0: nothing
  bool CanPay() const;
  void SetReady(bool isReady);  // golden then, as long as the role can pay
  void SetTotal(int32 total);
  void SetFuseTotal(int32 total);
  // The last of the visible buttons is the one that the player is to take.
  static void ShowButtonLight(Handle<Grid> grid, bool isFixedSpIcon);

  Handle<Sprite> spIcon, spTxt, spCost;
  Handle<Label> lbTxt, lbNum, lbTotalNum;
  Handle<SceneObject> goCost;
  std::string langTextID;
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  void SetLight(bool isLight, bool isFixedSpIcon);
  void Refresh();
  int32 mItemId = 0, mcostNum = 0;
  std::optional<bool> isReady_;  // absent: it keeps its look
};

// Labels that follow the role's diamonds and gold.
class CommonDiamandChangeListen final : public Component {
 public:
  void SetValue(int32 v);
};
class CommonGoldChangeListen final : public Component {
 public:
  void SetValue(int32 v);
};

// What an order costs altogether.
class CommonBuyOneItem final : public Component {
 public:
  void SetCurrency(int32 priceId, int32 price);  // -1: energy, 0: real money, 1: nothing; or an item
  void SetTotalPrice(bool useMoney, int32 totalPrice);

  Handle<Label> labTotalCost;
  Handle<Sprite> costSpr;
  void Fields(FieldList& f) override { f("labTotalCost", labTotalCost)("costSpr", costSpr); }
};

// An icon with a count.
class PriceItem final : public Component {
 public:
  void Init(int32 id, int32 count);
  int32 Id() const { return id_; }
  void SetId(int32 id);
  int32 Count() const { return count_; }
  void SetCount(int32 count);

  Handle<Sprite> spIcon;
  Handle<Label> lbCount;
  void Fields(FieldList& f) override { f("spIcon", spIcon)("lbCount", lbCount); }

 private:
  int32 id_ = 0, count_ = 0;
};
