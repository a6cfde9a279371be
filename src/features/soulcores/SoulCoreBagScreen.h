#pragma once
#include "features/soulcores/SoulCoreBagInfo.h"
#include "net/StoreRecords.h"
#include "ui/ScreenBase.h"

struct SoulCoreItemVo;

enum class SoulCoreSortOrder : int32 { BagSortOrder_Positive = 0, BagSortOrder_Negative };

// Where soul cores grow: a panel for each way, with the cores that it uses up.
class SoulCoreBagCultivate : public Component {
 public:
  static inline SoulCoreSortType sBagSortType{}, sTempBagSortType{};  // the second: of the materials
  static inline SoulCoreSortOrder sBagSortOrder = SoulCoreSortOrder::BagSortOrder_Negative;
  static inline SoulCorepBagPanelType sCultivatePanelType{};  // the panel in front

  std::vector<int32> ChosenCores(SoulCorepBagPanelType panel) { NOT_BUILT; }
  void ShowPanel(SoulCorepBagPanelType panel) { NOT_SHOWN; }  // in place of the present one
  void UpdatePanel(bool isAtMost = false) { NOT_SHOWN; }
  void Close() { NOT_SHOWN; }  // with its entry of the title bar
};

// All soul cores of the role.
class SoulCoreBagScreen : public ScreenBase {
 public:
  static inline SoulCoreSortType sBagSortType{}, sTempBagSortType{};
  static inline SoulCoreSortOrder sBagSortOrder{};
  static inline int32 s_GridNumPreRow = 4;

  Handle<SoulCoreBagCultivate> mSoulCoreCultivate;
  void UpdateSoulcoreScreen(Shared<SoulCoreItemVo> selected, bool refresh) { NOT_SHOWN; }
  void SoulCoreResolveGainShow(const Map<int32, int32>& gains) { NOT_SHOWN; }
  void ShowProtected(int32 id, bool protects) { NOT_SHOWN; }
  void ShowGrowupEffects(bool show) { NOT_SHOWN; }
  void ShowSkillUnlockEffects(const std::vector<int32>& skills) { NOT_SHOWN; }  // by index; they last 2.5 s
  static Handle<SceneObject> GetItemBtnByDataId(int32 soulCoreId, int32 bagType, int32 selectType) { NOT_BUILT; }
  static void ShowSoulInfoByHandbook(Shared<SoulCoreItemVo> core, bool needPlayVoice) { NOT_BUILT; }
};
