#pragma once
#include <string>

#include "Forward.h"
#include "core/Singletons.h"

struct PayStateInfo;
using EventResultWithPayStateInfo = Action<const PayStateInfo&>;

// Purchases of the sales screens. The platform tells each result as a text: "SUCCESS;0;20003;A1" has the failure code,
// the transaction and the order.
class KyvIAPManager final : public BehaviorSingleton<KyvIAPManager> {
 public:
  EventResultWithPayStateInfo OnPayCallBack;  // of the last purchase

  void Awake() override { AwakeDontDestroyOnLoad(); }
  void init() {}
  void BuyItemTrigger(Ptr<Data::Transactions> buyInfo, EventResultWithPayStateInfo PayCallBack);
  void replenishPay();  // what has been paid and not delivered yet
  void SMSPurchaseResult(const std::string& resultString);
  static void onBudanCallback(const PayStateInfo& payInfo);  // delivers
  static std::string getDefaultOrderId(const std::string& pid, bool isDebugPay);

 private:
  static void OnBillingStart();
  static void OnBillingEnd();
  void PurchaseResultProc(PayStateInfo payStateInfo);
};
