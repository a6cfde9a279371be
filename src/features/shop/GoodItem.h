#pragma once
#include "Forward.h"
#include "engine/scene/Component.h"

// A cell of a shop's list of goods.
class GoodItem : public Component {
 public:
  Ptr<Proto::CS::Shop_goods> goodInfo;                           // in the pay shop
  Shared<Proto::CS::ExchangeNormalGood> exchangeGoodNormalGood;  // in an exchange shop
  Ptr<Data::NormalGoods> normalGood;

  static int32 TransactionIdToPrice(int32 transactionId) { NOT_BUILT; }  // in money
  void InitInfo(const Proto::CS::ExchangeGood& good, Proto::CS::ShopIndex shop) { NOT_SHOWN; }
  void BuyItem() { NOT_BUILT; }  // a purchase is under way: takes its reply and closes the purchase dialog
};
