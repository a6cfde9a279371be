#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"

class EquipBagScreen;
class EquipItemControl;
class EquipItemRowControl;
struct RoleBagItemVo;

// The lists that the bag shows.
enum class EquipBagPanelType : int32 {
  EquipBagPanelType_Bag,
  EquipBagPanelType_Resolve,  // what may be broken down
  EquipBagPanelType_Sift      // for one place of the body
};

// A piece of equipment in the bag, or in its place on the body.
class EquipBagItem final : public Component {
 public:
  static inline Handle<EquipBagItem> s_SelectBagItem;
  static void SetSelect(Handle<EquipBagItem> item);

  Handle<EquipItemControl> mControl;
  int32 rowIndex = 1;                // from 1; below 0: a place on the body, ...
  int32 colIndex = 1;                // ... namely this one
  Shared<RoleBagItemVo> mBagItemVo;  // none: empty
  EquipBagPanelType bagType{};
  bool isLock = false;  // a place that isn't open yet

  void UpdateEquipItem();
  void ShowSelect(bool bSelect);
  bool IsSelected() const;
  void OnClickEquipItem();
  void Awake() override;

  // --- For any picture of a piece
  // Icon, quality frame and places for runes; the first child of the first grid is the template of a place.
  static void UpdateEquipIcon(Shared<RoleBagItemVo> mItemInfo, Handle<Sprite> icon, Handle<Sprite> qualityBg,
                              Handle<Grid> runeGrid1, Handle<Grid> runeGrid2);
  static void UpdateRunePos(Handle<Sprite> runePos, const Proto::Com::RunePosInfo& runeInfo);
  // As many arrows as a piece is stronger than another: copies beside the first, so many units apart.
  static void ShowArrows(const RoleBagItemVo& piece, int32 fightOld, int32 fightNew, Handle<Sprite> arrow,
                         Handle<Sprite> copyFrom, float distance);

 private:
  bool IsOnBody() const { return rowIndex < 0; }
  int32 Key() const;  // of its marks
  Shared<RoleBagItemVo> Find();
  void ShowPiece();
  void ShowEmpty();
  void ShowCompare();
  void ShowRunes();
  void CheckRedPoint();
  void ShowNew(bool show);
  void ShowDecoration(Handle<SceneObject>& decoration, Handle<SceneObject> copyFrom, bool show);
  void OnClickEquipItemShowEquipSift();
  void OnClickEquipMultiResolveItem();
  void OnClickLocked();
  void ShowSift();
  void OnPressEquipItem(bool pressed);
  void OnDragEquipItem(Vector2 delta);
  Routine Press();

  Handle<EquipBagScreen> equipBagScreen;
  Handle<Sprite> newEquipSp;
  std::vector<Handle<Sprite>> RunePos_1, RunePos_2;
  Handle<SceneObject> goLevelLimit, goLock;
  Handle<RoutineRun> press_;
};

// A row of the bag.
class EquipBagItemRow final : public Component {
 public:
  Handle<EquipItemRowControl> mControl;
  std::vector<Handle<EquipBagItem>> bagItems;
  void UpdateEquipRow(int32 rowIndex, EquipBagPanelType bagType);
  static Handle<EquipBagItemRow> Of(Handle<SceneObject> row);  // adds one at its first use
};
