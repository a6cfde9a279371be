#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "ui/Holds.h"

class Button;
class DropItemInfo;
class GoodItem;
class Grid;
class InputField;
class Label;
class ScrollView;
class Sprite;
class TableLayout;
class TextureWidget;

// The purchase dialog: what is sold, how many the player wants, and what that costs. Each fill shows it:
//
//   GameUIRoots::Instance->CommonBuyItem->InitExchangeItem(1134);
//
// When the player can't pay, it shows him the way to more.
class CommonBuyItem final : public Component {
 public:
  // From a cell of the pay shop or of an exchange shop. The texts, which may be empty, say how long and how often.
  void InitGoodId(Proto::CS::ShopIndex index, Handle<GoodItem> goodItem, int32 activityId, const std::string& time,
                  const std::string& times, int32 leftTimes);
  void InitGoodId(Handle<GoodItem> goodItem, const std::string& time, const std::string& times, int32 leftTimes);
  void InitExchangeItem(int32 id);  // an item for another, as the exchange table has it
  void InitExchangePassportExp();
  void InitExchangeInstanceRankItem();                                   // the ticket of ranked instances, for energy
  void InitItem(int32 itemId, bool itemFromShop);                        // an item of the normal shop
  void InitGift(const std::string& giftName);                            // its name alone
  void AddShopHideObj(const std::vector<Handle<SceneObject>>& objects);  // hidden if the player goes to the pay shop
  void AddShopHideObj(Handle<SceneObject> object);

  // Buys goods of an exchange shop; the cell is up to date afterwards. `answered` runs in any case.
  static void Exchange(const GoodItem& cell, int32 count, Action<> answered);

  int32 GetBuyNum() const;
  void ClosePanel(Handle<SceneObject> clicked = nullptr);  // in the next frame

  Handle<DropItemInfo> icon;
  Handle<Button> btnAdd, btnDel, btnMax, btnOne, btnBuy;
  Handle<InputField> btnNum;
  Handle<TextureWidget> sprBack;
  Handle<Sprite> btncClose, currencyIcon;
  Handle<Label> leftLabel, labShopDesc, labShopFrom, labLeftTimes, labLeftTime, labMoney, rmbIcon, labGoodNumber;
  Handle<SceneObject> labShopDescParent, fromBackSpr;
  Handle<ScrollView> descScroll, fromScroll;
  Handle<Grid> itemGrid;
  Handle<TableLayout> rightTable;

  void Start() override;
  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  Held<HoldJoystick> joystick_;
  enum class Kind { Item, Goods, ExchangeGoods, Exchange, PassportExp, RankTicket };
  void Open(Kind kind, int32 leftTimes);
  void Finish(const std::string& time = "", const std::string& times = "");
  void FollowShelves();
  void FollowOffers();
  void ShowThing(int32 id);
  void ShowDetial(const std::string& description);
  void ShowContents(const std::string& items);
  void SetCurrency(int32 priceId, int32 price);
  void SetCount(int64 count);
  void ChangeInputValue(bool add);
  void SetInputMax();
  void CheckInput();
  void SetPriceString();
  bool CanPay(int64 total) const;
  int64 GetTotalPrice(int32 count) const;
  int32 Owned() const;
  bool PaysOrAdvises(int32 count);
  void CurrencyNotEnougth(int64 needed);
  void BuyItem();
  void BuyGoods(int32 count);
  Routine Close();

  Kind kind_ = Kind::Item;
  Handle<GoodItem> goodItem;  // of an exchange shop
  Proto::CS::ShopIndex index_{};
  int32 goodsId_ = 0;  // its cell may show others by now
  int32 activityId = 0, Itemid = 0;
  int32 priceId = 0, price = 0, leftTimes_ = 0, powerNum = 1;
  std::vector<Handle<SceneObject>> hideObjs;
};
