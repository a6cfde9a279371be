/*
 * Lists goods for money, starts the payment for the one clicked, and shows afterwards how many
 * kDiamonds the bag holds.
 */
#pragma once
#include "Forward.h"
#include "ui/Screen.h"

class GodsFavorSalesControl;
struct PayStateInfo;

// Favour of the gods for money.
class GodsFavorSalesScreen final : public Screen<GodsFavorSalesControl> {
 public:
  void updateBottleCount();
  void OnLoadSuccess() override;

 private:
  void AddItemToGrid(Ptr<Data::Transactions> row);
  void onClickSalesItem(int32 id);
  void onSalesCallback(const PayStateInfo& result);
  void onReplenishPay();
};
