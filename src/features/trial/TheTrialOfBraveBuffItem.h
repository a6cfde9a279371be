#pragma once
#include "engine/scene/SceneObject.h"

class Label;
class Sprite;
enum class TTOBItemType : int32;
struct WarriorTrialBuffVo;

enum class TTOBStoreType : int32 { Buy, Sell };  // a buff on offer, or one that the player owns

// A buff of the trial, explained.
class TheTrialOfBraveBuffItem : public Component {
 public:
  Handle<Sprite> spBuffIcon, spBg;
  Handle<Label> lbBuffName, lbBuffLevel, lbAttr;
  Handle<SceneObject> btnDrag;  // scrolls the list around it
  Shared<WarriorTrialBuffVo> buffInfo;
  virtual void UpdateBuffD(Shared<WarriorTrialBuffVo> info, TTOBStoreType storeType);
  void Fields(FieldList& f) override;
};

// With a price, to be bought or sold. Services of the store look the same.
class TheTrialOfBraveStoreBuffItem final : public TheTrialOfBraveBuffItem {
 public:
  Handle<SceneObject> btnBuySell;
  Handle<Label> lbGold, lbDiscount;
  TTOBStoreType storeType{};
  TTOBItemType itemType{};
  int32 price = 0;     // or what it brings
  float discount = 0;  // per cent of the price that are left; 0: none

  void UpdateBuff(Shared<WarriorTrialBuffVo> info, TTOBStoreType type, float discount);
  void SetPrice(TTOBItemType type, float discount);
  void OnClickBuy();
  void OnClickSell();
  void Fields(FieldList& f) override;

 private:
  float PriceAddVariable();  // by which each purchase makes the next one dearer
  int32 BasePrice();
  void BuyBuff();
  void BuyHp();
  void BuyEnergy();
  void BuyRevival();
  void BuyService(int32 code, float hp, float energy);
  float priceAddVariable = -1;
};

// Behind a small picture of a buff.
class TheTrialOfBraveBuffSmallItem final : public Component {
 public:
  Shared<WarriorTrialBuffVo> buffInfo;
};
