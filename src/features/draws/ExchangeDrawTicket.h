#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"

class Grid;
class Label;
class Sprite;
class Toggle;

// Turns currency into so many of another item, draw tickets as a rule. What diamonds are short of is paid with the
// premium currency; when that is short, too, the dialog sells a pack of it and goes on afterwards.
class ExchangeDrawTicket final : public Component {
 public:
  struct costItem {
    int32 id = 0, num = 0;
  };
  void InitQuickChange(int32 id, int32 needNum, Action<> callBackYes);  // runs once it has been exchanged
  void Init(int32 id, int32 needNum);                                   // the same for one currency alone
  void SecondSureShow(const std::string& text);                         // asks about the diamonds first
  void UseHunYuBuy();
  bool CanChange();  // prepares the request, too

  Handle<SceneObject> ExhchangeItem, btnYes, btnNo;
  Handle<Label> labChangeNum, labCostNum, labTitle, labChangeScale, labCostNum1;
  Handle<Sprite> sprCost, sprChange, sprCost1;
  Handle<Toggle> useHunYu;
  Handle<Grid> grid;

  Handle<SceneObject> BuyHunYuPanel, buyHunYu, cancleBtn, cancleBtn1;
  Handle<Label> lbTitle, lbNum, lbBtnBuyNum, lbCancle, lbBuy, firstCharge;
  Handle<Sprite> smallIcon, bigIcon;
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void Take(int32 needNum);
  void ShowExchange();
  void ShowFace(bool isBuying);
  void OnClickYes();
  void OnClickNo();
  void Exchange();
  void OnExchanged(bool isGranted);

  void ShowPack();
  void ShowFirstCharge();
  void OnClickBuy();
  void OnBought();
  void OnClickCancel();
  void Close();

  void OfferShop(int32 id);  // there is nothing to exchange for it
  void AskShop();
  void OnShopOpens();

  std::vector<costItem> costItems;
  Ptr<Proto::CS::HunYuShop> price;
  Ptr<Data::ItemExchange> info;
  Shared<Proto::CS::Kyv2_ExchangeReq> req;
  Action<> clickCallBack;
  int32 needHunyuNum = 0, costNum = 0, castId = 0, needNumber = 0, targetId = 1134;
  bool isSecond = false;
  bool isBuying_ = false;  // a pack, and goes on once the player has seen it
};
