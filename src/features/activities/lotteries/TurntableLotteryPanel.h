#pragma once
#include <array>

#include "features/activities/events/EventPage.h"
#include "features/activities/lotteries/TurntableLotteryInfoManager.h"

class DrawHistory;
class DrawnCoreCard;
class Label;
class LotteryItem;
class PlayerInfoItem;
class RankRewardPanel;
class RotationTween;
class SoulCoreSpinePanel;
class ItemShowCompent;
class Sprite;
class Toggle;

// The event page of the turntable lottery: wheel and pointer turn against each other until they meet at the prize.
class TurntableLotteryPanel final : public EventPage {
 public:
  static Ptr<TurntableLotteryInfoManager> InfoManager();
  bool isEventEnable() override { return InfoManager()->IsActive(); }
  bool isEventHasRedPoint() override;
  void EventInitialize() override;

  void OnClickBtnSkilp();  // to the end of the draw; later ones leave the turning out, too

  struct Step {  // what belongs to one wheel
    Handle<SceneObject> panel, btnDrawOne, btnDrawTen, btnToken, btnHelp;
    Handle<SceneObject> tablePlace, timePlace, skipPlace;  // of the wheel, of its dates and of the toggle
    Handle<Label> lbCountToken, lbDrawCount;
    Handle<Sprite> spIconToken, spConsume;
    void Fields(FieldList& f);
  };
  std::vector<Step> steps;                               // two
  Handle<SceneObject> turnTable, turntableTra, pointer;  // the cells' parent, and what holds wheel and pointer
  Handle<LotteryItem> lotteryItemTemplate;
  Handle<RotationTween> trTurntable, trPointer;
  Handle<Label> lbTimeCounter;
  Handle<Toggle> tgSkip;
  Handle<SceneObject> btnSkip, goSkip, btnSoulCorePreview, btnSoulCoreSpine, btnRankReward, btnDrawHistory;
  Handle<SceneObject> btnClosePreview;
  Handle<SoulCoreSpinePanel> spinePanel;
  Handle<ItemShowCompent> stepTwoReward;
  std::vector<Handle<PlayerInfoItem>> rankItemList;
  Handle<PlayerInfoItem> myRankItem;
  Handle<RankRewardPanel> rankRewardPanel;
  Handle<DrawHistory> goDrawHistory;
  Handle<DrawnCoreCard> card;
  Handle<SceneObject> goPackage, goPurplePackage, goGoldPackage;
  Handle<TextureWidget> bg, bg2;
  Handle<Texture> pcTexture;

  std::vector<Handle<LotteryItem>> lotteryItemList;
  int32 currentStep = 0;

  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  enum Effect {
    RubLeft1,
    RubRight1,
    RubLeft2,
    CenterLight,
    SpecialGetLight,
    ItemArea,
    NormalLight,
    SpecialLight,
    kAll
  };
  using Data = Message<UIMsg>;

  // --- The wheel at rest
  void Listen();
  void UpdateTurntablePanel();
  void UpdateLotteryItemList();
  void ShowCounts();
  void InitTLRankList();
  void LightRank(Handle<SceneObject> row);
  void Draw(int32 step, bool isTen);
  void DrawOne1() { Draw(1, false); }
  void DrawTen1() { Draw(1, true); }
  void DrawOne2() { Draw(2, false); }
  void DrawTen2() { Draw(2, true); }
  void OnClickBtnAddToken();
  static void GoToShop();
  void OnClickBtnSystemHelp();
  void OnClickShowSoulCorePreview();
  void OnClickBtnDrawHistory();
  void OnClickBtnRankReward();
  void OnClickBtnClosePreview();
  void SetTurntableBGM(bool on);
  void OnPreview(const Data& message);
  void OnDraw(const Data& message);
  void OnDrawRecord(const Data& message);
  void OnItemGet(const Data& message);
  void OnItemSelect(const Data& message);
  void OnRedPointRefresh(const Data& message);

  // --- A draw (TurntableDraw.cpp)
  void LoadUIEff();
  void HideEff();
  void ShowEff(Effect effect, bool on) const;
  Routine RotateTurntable(std::vector<int32> idList);
  Routine Spin(int32 id);
  Handle<LotteryItem> GetLotteryItemById(int32 id) const;
  float AngleOf(int32 id, float wheel) const;
  size_t GetCurrentIndex() const;
  void MarkPrize(Handle<LotteryItem> cell);
  void OnTurntableRotateFinish();
  void OpenPackageAni(int32 itemId, int32 count);
  int32 TakeOutOfPackage(const Proto::CS::ItemUseGeneralRes& reply);  // what was in it
  void EndPackage();
  void EndUnturned();
  void OnRotateFinish();
  void TellPrizes();
  Routine ShowDrawSoulCoreList();
  void ShowDrawResult();
  void OnStepOneFinish();

  int32 soulCoreId = 0;
  float angleInterval = 45;
  Handle<SceneObject> goPreview, rankLight_;
  Shared<Proto::CS::ResShopTurntableLotteryDraw> resDraw;
  std::array<Handle<SceneObject>, kAll> effects_;
  Handle<RoutineRun> rotateCoro;
  bool hasMusic_ = false;
  bool isDrawing_ = false;  // from the reply until its rewards are shown
  bool hasNews_ = false;    // that came meanwhile: another round
  bool isRotate = false, isStepOneFinish = false, isOpeningPackage = false;
  size_t currentIndex = SIZE_MAX;
};
