#pragma once
#include <optional>
#include <vector>

#include "Forward.h"
#include "engine/render/Camera.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "features/soulcores/growth/SoulCoreUpItem.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/DragObject.h"
#include "ui/widgets/Show3DRoleModel.h"

enum class QevCollectBillingEntrance : int32;

// Sells the editions of the season: on its own screen, and on a page of the pay shop.
class PassportBuyPanel final : public UIControlBase {
 public:
  bool isInPayShop = false;
  Handle<SceneObject> btnClose, btnBuy, btnHaveBuy, btnBuyHigh, btnHaveBuyHigh;
  Handle<Label> lbNormalPrice, lbHighPrice, lbTimeCounter;
  std::vector<Handle<ItemShowCompent>> rewardItemListLeft, rewardItemListRight, buyRewardItemList;
  std::vector<Handle<Label>> lbLevelLeft, lbLevelRight;
  Handle<Grid> gridBuyReward;
  Handle<SceneObject> FullFitScreen;

  // What one of the rewards looks like
  Handle<Label> lbRewardName, lbRewardDes;
  Handle<SceneObject> fashionPanel, fashionParent, btnClosePreview;
  Handle<TextureWidget> texture3D;
  Handle<Camera> camera3D;
  Handle<DragObject> dragObject;
  Handle<SoulCoreSpinePanel> spinePanel;
  Handle<Panel> desPanel;

  void ShowScreen();              // over the season's screen
  void InitPayShopPassportBuy();  // in the pay shop
  void UpdateQevCollect(QevCollectBillingEntrance entrance);
  void OnClickBtnClose(Handle<SceneObject> button);  // none: without a sound
  void OnClose();                                    // its screen closes
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  using Cells = std::vector<Handle<ItemShowCompent>>;
  void ShowOffers();
  void FillRewards();
  void FillCells(const Cells& cells, const Map<int32, int32>& items);
  void Select(Handle<ItemShowCompent> cell);
  void Preview(int32 item);
  void PreviewFashion(Ptr<Data::FashionInfo> row);
  void Buy(Proto::CS::PassportBuyType edition);
  void TellOwned(Handle<SceneObject> button);
  Handle<ItemShowCompent> selected_;  // whose looks are shown
  std::optional<Show3DRoleModel> previewFashionModel;
};
