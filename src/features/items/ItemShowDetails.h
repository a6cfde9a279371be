#pragma once
#include "Forward.h"
#include "lang/Action.h"
#include "lang/Pointers.h"

class EquipBagInfo;
class EquipDrawingInfo;
class ItemInfoControl;
class SceneObject;
class SoulCoreBagInfo;
enum class EquipBagInfoPanelType : int32;
enum class SoulCorepBagPanelType : int32;
struct RoleBagItemVo;
struct SoulCoreItemVo;

enum class ItemShowType : int32 {
  ItemShowType_None,
  ItemShowType_Exp,
  ItemShowType_Gold,
  ItemShowType_Item,
  ItemShowType_Equip,
  ItemShowType_Soulcore,
  ItemShowType_Drawing  // an item, beside what it makes
};

// The details that a tap on an icon opens. Whoever has an icon sets what he wants to hear of.
class ItemShowDetails {
 public:
  Handle<SceneObject> infoParent;  // where they open; none: in the fourth layer, above all screens
  Handle<ItemInfoControl> itemInfo;
  Handle<EquipBagInfo> equipInfo;
  Handle<SoulCoreBagInfo> soulcoreInfo;
  Handle<EquipDrawingInfo> drawingInfo;
  Action<Handle<ItemInfoControl>> callItemInfo;
  Action<Handle<EquipBagInfo>> callEquipInfo;
  Action<Handle<SoulCoreBagInfo>> callSoulcoreInfo;
  Action<> closeInfo;

  // Of a bare item or piece, or of one in the bag by its id.
  void OpenDetails(Handle<Object> owner, ItemShowType type, int32 dataId, uint64 infoId);
  void OpenSoulcore(Handle<Object> owner, Shared<SoulCoreItemVo> core);

  // For others: the panel hangs below the parent, and closes only when they destroy it.
  static void LoadItemInfo(Handle<SceneObject> parent, Action<Handle<ItemInfoControl>> callback, int32 itemId,
                           bool isActive);
  static void LoadEquipInfo(Handle<SceneObject> parent, Action<Handle<EquipBagInfo>> callback,
                            Shared<RoleBagItemVo> itemVo, EquipBagInfoPanelType infoPanelType, bool isActive);
  static void LoadLegendFrogeInfo(Handle<SceneObject> parent,
                                  Action<Handle<EquipBagInfo>, Ptr<Data::LegendFroge>> callback,
                                  Ptr<Data::LegendFroge> legendFroge, Shared<RoleBagItemVo> itemVo,
                                  EquipBagInfoPanelType infoPanelType, bool isActive);
  static void LoadEquipDrawingInfo(Handle<SceneObject> parent, Action<Handle<EquipDrawingInfo>> callback, int32 itemId,
                                   bool isActive);
  static void LoadSoulcoreInfo(Handle<SceneObject> parent, Action<Handle<SoulCoreBagInfo>> callback,
                               Shared<SoulCoreItemVo> itemVo, SoulCorepBagPanelType infoPanelType, bool isActive);

 private:
  void OnCallEquipInfo(Handle<EquipBagInfo> panel, int32 dataId, uint64 infoId);
  template <class Control>
  void Lift(const Control& control) const;
  void OnCloseInfo();
};
