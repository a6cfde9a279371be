#pragma once
#include <memory>
#include <vector>

#include "Forward.h"
#include "features/items/equips/EquipBagItem.h"
#include "lang/Lang.h"
#include "net/StoreRecords.h"
#include "ui/Screen.h"

class EquipBagInfo;
class EquipBagScreenControl;
class RenderSettingEnvironmentData;
class ScrollView;
class Show3DRoleModel;
class WrapList;
enum class EquipBagInfoPanelType : int32;

namespace google::protobuf {
template <class T>
class RepeatedPtrField;
}

enum class BagSortType : int32 { BagSortType_Level, BagSortType_Quality };

// The hero with what he wears, and the equipment in his bag. It slides aside for his attributes.
class EquipBagScreen final : public Screen<EquipBagScreenControl> {
 public:
  // --- Kept while the program runs
  static inline int32 s_GridNumPreRow = 4;
  static inline EquipBagPanelType sBagPanelType{};
  static inline BagSortType sBagSortType = BagSortType::BagSortType_Quality;
  static inline EquipBagShowType sBagShowType = EquipBagShowType::EquipBagShowType_All;
  static inline EquipBagShowType sBagMultiResolveShowType{};  // none: it is closed

  static void SendWearEquip();                                  // tells the server of what has been put on
  static Handle<SceneObject> GetItemBtnByDataId(int32 dataId);  // for the tutorial; absent when it isn't in sight

  void UpdateBag(bool fromTop);  // everything; else the player stays where he has scrolled to
  void UpdateRoleEquip();
  void UpdateBagRows(bool fromTop);
  void UpdateEquipBagPageRedPoint();
  void FollowRunes();                  // some were set or taken out
  void ShowWearEffect(int32 wearPos);  // half a second later, for 3 s
  void HideBagList();                  // only what is worn stays
  void RuneBtnClick();

  // --- Details of a piece, beside what is worn in its place
  void ShowEquipInfoPanel(Shared<RoleBagItemVo> equipItem);
  void CloseEquipInfoPanel(bool unSelect);
  uint64 ShownEquip() const;  // 0: none

  // --- What the bag has for one place of the body
  void ShowEquipSift(int32 type);
  bool IsCurrentSiftSelectType(int32 type) const { return type == siftSelectType; }
  Shared<RoleBagItemVo> GetSiftEquipInfoByPos(int32 rowIndex, int32 colIndex) const;

  // --- Breaking down many
  bool ClickMultiResolveItem(uint64 id);  // whether it is chosen now
  bool IsChosenToResolve(uint64 id) const { return Has(lstMultiResolveChooseIds, id); }
  void ResolveItemGain(const google::protobuf::RepeatedPtrField<Proto::Com::PaybackItemInfo>& payback_list);

  void ShowUnlockRunePosCost(const std::string& cost, Action<> action);  // asks before a place for a rune opens

  // --- Attributes
  bool toAttribute = false;  // they are shown
  void OnBagAreaMove(bool show);
  void LeaveAttributes();

  EquipBagScreen();
  ~EquipBagScreen() override;
  void OnLoadSuccess() override;
  void InitLanguage() override;
  void OnClose() override;

 private:
  void BindButtons();
  void SetUpEquipBag();
  void UpdateRoleBaseInfo();
  void UpdateRole3DModel();
  void UpdateRedPoint();
  void FollowBag();
  void ChoosePage(EquipBagShowType page);
  void ShowSortName();
  void OnClickEquipSort();
  void UpdateSiftArea(bool fromTop);
  void InitRows(Handle<WrapList> list, EquipBagPanelType type);
  static void ShowRows(Handle<WrapList> list, Handle<ScrollView> view, size_t count, bool fromTop, int32 fewest = 5);
  void OnClickSiftClose();
  void OnClickInfoClose();
  void OnClickTipsClose();
  void OnClickUnlockRune(Action<> action);
  void OnDragBagToAttributes(Vector2 delta);
  void OnClickMoveToAttributes();
  void OnClickMoveToEquipbag();
  Routine BagAreaMove(bool show);
  void RCBtnClick();

  void BindResolve();
  void OnClickEquipMultiResolve();
  void OnSelectMultiResolveQualityChange(size_t quality);
  void OnClickEquipMultiResolveSure();
  bool DoMultiFenJie();
  void ChooseResolvePage(EquipBagShowType page);
  void UpdateMultiResolveArea();
  void OnClickEquipMultiResolveAreaSure();
  void DoMultiChooseFenJie();
  void CloseMultiResolveArea();
  void OnClickEquipResolveSure();

  std::vector<Handle<EquipBagItem>> roleEquips_;
  int32 shownLevel_ = 0;
  Handle<EquipBagInfo> mRoleEquipInfo, mBagEquipInfo;
  Shared<Show3DRoleModel> show3dRoleModel;
  std::unique_ptr<RenderSettingEnvironmentData> lightStore;  // of the scene
  bool unlockRuneMaterialEnough = false;
  int32 siftSelectType = 0;  // 0: none
  std::vector<Shared<RoleBagItemVo>> mSiftbagItems;
  std::vector<uint64> lstMultiResolveChooseIds;
  Handle<RoutineRun> bagAreaMove;
};
