#pragma once
#include "engine/scene/Component.h"
#include "features/soulcores/SoulCorePanelType.h"
#include "net/StoreRecords.h"

class SoulCoreBagCultivateControl;
class SoulCoreBagInfo;
class SoulCoreBagScreen;
class SoulCoreGrowPanel;
struct SoulCoreItemVo;

enum class SoulCoreSortOrder : int32 { BagSortOrder_Positive = 0, BagSortOrder_Negative };

// Where soul cores grow: a panel for each way, with the list of the cores that it offers and the details of the one
// that grows.
class SoulCoreBagCultivate final : public Component {
 public:
  static inline SoulCoreBagShowType sBagShowType = SoulCoreBagShowType::Cultivate_All;
  static inline SoulCoreSortType sBagSortType{};
  static inline bool sShowsMaterials = false;  // their tab is open
  static SoulCoreSortType Listed() {           // which of the store's lists: it has materials apart
    return sShowsMaterials ? SoulCoreSortType::BagSortType_Functional : sBagSortType;
  }
  static inline SoulCoreSortOrder sBagSortOrder = SoulCoreSortOrder::BagSortOrder_Negative;
  static inline SoulCorepBagPanelType sCultivatePanelType{};  // the panel in front

  // For all lists of soul cores.
  static SoulCoreSortType NextSort(SoulCoreSortType sort);
  static SoulCoreSortOrder OtherOrder(SoulCoreSortOrder order);
  static const char* SortKey(SoulCoreSortType sort);
  static const char* OrderKey(SoulCoreSortOrder order);

  Handle<SoulCoreBagCultivateControl> mControl;
  Handle<SoulCoreBagScreen> soulCoreBag;
  Handle<SoulCoreBagInfo> mSoulCoreBagInfo;
  void SetUpSoulCoreCultivate();
  Handle<SoulCoreGrowPanel> PanelOf(SoulCorepBagPanelType type) const;  // absent for other types
  Handle<SoulCoreGrowPanel> Panel() const { return PanelOf(sCultivatePanelType); }
  bool IsGrowing(int32 coreId) const;  // on a panel that is open

  void ShowCultivatePanel(SoulCorepBagPanelType panelType);    // with an entry of the title bar
  void UpdateCultivatePanel(SoulCorepBagPanelType panelType);  // in place of the present one
  void UpdateBagRows(bool isNeedReposition);
  void OnSoulcoreSelect(Handle<SceneObject> parent);  // a material has been put there
  void OnClickClose(Handle<SceneObject> btn);         // absent: no player did
  void CloseWithTitle();                              // there is nothing left to do
  void FollowBag();                                   // all cores have been told anew
  void OnClose();
  Handle<SceneObject> GuideSortOrder(int32 dataId, bool isFree);  // brings a core to the front

  void Start() override;

 private:
  void Choose(size_t type);
  void OnClickSort();
  void OnClickSortOrder();
  void OnClickQuickSelect();
  void ShowSort();
};
