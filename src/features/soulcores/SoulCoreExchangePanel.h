#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"

// The page of the exchange shop that sells soul cores. Diamonds bring other ones before the next day does.
class SoulCoreExchangePanel final : public Component {
 public:
  void ShowGoods();  // as the server has told last
  void Init(Shared<Proto::CS::ExchangeTabInfo> info, Proto::CS::ShopIndex index);
  static void SendRefreshSoulcorePanelMessage();  // asks the player before

  Handle<Grid> gird;  // its first child is copied for further goods
  Handle<Label> nextRefreshTime, refreshTimes;
  Handle<SceneObject> refreshBtn;
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override;

 private:
  void OnClickRefresh();
  void OnRefreshed();
  void OnSecond(int32 left);
  Shared<Proto::CS::ExchangeTabInfo> info_;
};
