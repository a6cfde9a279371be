#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class Animator;
class CustomScrollView;
class DiceRotate;
class DrawDragSelect;
class DrawHistory;
class DrawPoolRewardsShowPanel;
class DrawProbabilityPanel;
class ItemShowCompent;
class PackageShop;
class SoulCoreSpinePanel;

class DrawCardPanelControl final : public UIControlBase {
 public:
  // --- Draws
  Handle<SceneObject> btnOne, btnTen, btnOneToggle, btnTenToggle, btnAdd, btnDel, goTicketBase;
  Handle<InputField> inputDrawConst;
  Handle<Sprite> SprCost;
  Handle<SceneObject> goDownHandEff, goUpHandEff, guidePanel;  // hints at ten draws, at one; where the latter is taught

  // --- What the role owns
  Handle<Label> lbHighPieces, lbLowPieces, lbHighTicket, lbLowTicket, lbHighCurrency, lbLowCurrency;
  Handle<SceneObject> btnAddCurrency, btnAddLowCurrency, btnAddHighTrick;

  // --- The chosen pool
  Handle<Label> lbPoolName, lbDrawCount, lbTime, labPoolProcess, noPreviewYoke;
  Handle<Sprite> sprPoolProcess, sprMask;
  Handle<TextureWidget> sprUpIcon, sprBack;
  Handle<SceneObject> sprRoleCore, Process_Eff, backCloseAd;
  Handle<SoulCoreSpinePanel> spineParent;
  std::vector<Handle<ItemShowCompent>> upSoulCoreList;
  Handle<Grid> gridSoulCoreList;
  Handle<CustomScrollView> customScroll;
  Handle<DrawDragSelect> dragSelectPanel;

  // --- The reward for many draws
  Handle<Sprite> sprTotalProcess;
  Handle<Label> labTotalProcess;
  Handle<SceneObject> FanLi_Eff, Teature_Eff, btnGetTexture, goTip, btnCloseTip;
  Handle<SceneObject> goLottery, goChest, goDice, effChest, effOpen, btnLottery, btnCancelLottery;
  Handle<DiceRotate> diceRotate;
  Handle<Animator> chestAnimator, aniEff;

  // --- Ways to more
  Handle<SceneObject> btnReturn, btnExchange, btnShowRewards, btnDetial, btnShowAd, btnSpine, btnHistory, btnGift;
  Handle<SceneObject> btnGuideGift, btnPackageShop, btnYokePreview, btnPedestals;
  Handle<DrawPoolRewardsShowPanel> rewardPanel;
  Handle<DrawProbabilityPanel> probabilityPanel;
  Handle<DrawHistory> drawHistory;
  Handle<PackageShop> packageShop;  // template

  void CheckVal();  // of the number of draws, once it has been typed
  void InputVal();  // and while it is
  Action<> onShown;
  void OnEnable() override;
  void Fields(FieldList& f) override;
};
