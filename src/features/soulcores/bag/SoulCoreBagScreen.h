#pragma once
#include "features/items/ItemShowDetails.h"
#include "features/soulcores/bag/SoulCoreBagCultivate.h"
#include "ui/Screen.h"

class SkillLInkTips;
class SoulCoreBagInfo;
class SoulCoreBagScreenControl;
class SoulCoreBoxControl;

// All soul cores of the role, the selected one as a figure, and the panels on which it grows. It can also open with one
// core alone: from the screen of skill links, or as a page of the handbook.
class SoulCoreBagScreen final : public Screen<SoulCoreBagScreenControl> {
 public:
  static constexpr int32 s_GridNumPreRow = 4;  // cells in a row of every list
  static inline SoulCoreBagShowType sBagShowType = SoulCoreBagShowType::All;
  static inline SoulCoreSortType sBagSortType{};
  static inline bool sShowsMaterials = false;  // their tab is open
  static SoulCoreSortType Listed() {           // which of the store's lists: it has materials apart
    return sShowsMaterials ? SoulCoreSortType::BagSortType_Functional : sBagSortType;
  }
  static inline SoulCoreSortOrder sBagSortOrder{};

  Handle<SoulCoreBagInfo> mSoulCoreBagInfo;
  Handle<SoulCoreBagCultivate> mSoulCoreCultivate;
  Handle<SkillLInkTips> mSoulCoreFetterTips;  // kept until it closes

  void UpdateSoulCoreBag();
  void OpenCardCultivate(int32 id);
  static void ShowSoulInfoByHandbook(Shared<SoulCoreItemVo> core, bool needPlayVoice);

  void UpdateSoulcoreScreen(Shared<SoulCoreItemVo> itemVo, bool resetPanel);  // the store has changed
  void UpdateMonster3D(bool show);                                            // the selected core's figure
  void ShowBagSoulCoreInfo(Shared<SoulCoreItemVo> core);                      // details in a window of their own
  void ShowProtected(int32 id, bool protects);
  void ShowGrowupEffects(bool show);
  void ShowSkillUnlockEffects(const std::vector<int32>& skills);  // by index; they last 2.5 s
  // For the guide: the cell of a core, which comes to the front. In the bag, or among those that grow.
  static Handle<SceneObject> GetItemBtnByDataId(int32 dataId, int32 bagType, int32 selectType);

  void SoulCoreResolveWarning(Action<> sure, const std::vector<Shared<SoulCoreItemVo>>& cores);
  void SoulCoreResolveGainShow(const Map<int32, int32>& gains);
  void CloseBoxes(bool isByPlayer);

  void OnLoadSuccess() override;
  void InitLanguage() override;
  void FitScreen() override;
  void OnScreenIntro() override;
  void OnClose() override;

 private:
  enum class Mode { None, Bag, Cultivate };
  static inline Shared<SoulCoreItemVo> soulCoreHandboolSelect;  // the page of the handbook

  Shared<SoulCoreItemVo> Selected() const;

  // SoulCoreBagList.cpp
  void BindList();
  void Choose(size_t type);
  void ShowSort();
  void OnClickSort();
  void OnClickSortOrder();
  void UpdateBagRows(bool resetPanel);
  void ShowBagRows(bool resetPanel);
  void FollowBag();
  void UpdateBagInfo();
  void OnClickLast();
  void OnClickNext();
  void SelectAt(int32 row, int32 column);
  int32 Count() const;

  // SoulCoreBagActions.cpp
  void BindActions();
  void OnClickProtect();
  void OnClickResolve();
  void PreviewResolve(Shared<SoulCoreItemVo> core);
  void OpenPanel(SoulCorepBagPanelType panel);
  void OnClickStar(SoulCorepBagPanelType panel);
  void OnClickFuse();
  void OnClickMultiResolve();
  void OnClickCard();
  void ShowBox(Handle<SoulCoreBoxControl> box, Action<> sure);

  // SoulCoreBagMoves.cpp
  void BindMoves();
  void OnDrag(Vector2 delta);
  void OnBagAreaMove(bool toCultivate);
  void OnBagAreaToDraw(bool toDraw);
  Routine MoveBagArea(bool toCultivate);
  Routine MoveToDraw(bool toDraw);
  void ShowFigure(const Data::Soulcore& row, int32 coreId);
  float Width() const;
  float ListAway() const;
  float ButtonsAway() const;

  // SoulCoreBagHandbook.cpp
  void SetSoulInfoPanel();
  void OnClickOpenDialog();
  void OnClickOpenStoryVoice();
  void OnClickOpenStoryMovie();
  void HideHandbook(bool hide);

  Mode mode_ = Mode::None;
  ItemShowDetails pressed_;  // of the core under a long press
  Handle<RoutineRun> move_;
  bool isMoving_ = false, toCultivate_ = false, toDraw_ = false;
  bool isPulledBack_ = false;  // out of the view: the same pull leads no further
};
