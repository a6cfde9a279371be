#pragma once
#include <vector>

#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "features/items/equips/EquipBagInfo.h"

struct RoleBagItemVo;
enum class EquipBagShowType : int32;

// What the furnace is used for, and where a cell stands.
enum class ForgeType : int32 {
  None,
  EvolveForge,  // into the next piece
  LegendForge,  // out of a drawing
  MasterForge,  // by swallowing others
  MasterForgeLeftBag,
  MasterForgeRightBag,
  ExLvEvolveForge  // an extra level
};

// A piece of equipment or a drawing in a cell of the furnace.
class CastingFurnaceItem final : public Component {
 public:
  enum Mark { None, Selected, Target, Chosen };
  Shared<RoleBagItemVo> mBagItemVo;  // none: an empty cell
  Handle<SceneObject> btnItem;
  Handle<Sprite> spEquipIcon;
  Handle<SceneObject> addicon;  // in empty cells, if at all

  void UpdateItem(Shared<RoleBagItemVo> itemVo, Mark mark = None);
  void SetMark(Mark mark);
  void Bind(Action<Handle<CastingFurnaceItem>> click, Action<Handle<CastingFurnaceItem>> longPress = nullptr);
  void Fields(FieldList& f) override;

 private:
  void OnClickItem();
  void OnPress(bool pressed);
  Routine Press();
  void ShowRunes(const Proto::Com::EquipInfo& piece);
  Handle<Sprite> spQuality, spMark;
  Handle<SceneObject> goEquiped, goProtected, goWashed, redPoint;
  Handle<Label> lbStreng;
  std::vector<Handle<Sprite>> runeGrid1, runeGrid2;
  Action<Handle<CastingFurnaceItem>> click_, longPress_;
  bool isPressed_ = false;
};

class CastingFurnaceItemRow final : public Component {
 public:
  std::vector<Handle<CastingFurnaceItem>> items;
  void Fields(FieldList& f) override { f("items", items, 4); }
};

// A bag with a filter for parts of the body: all, weapons, armour, jewellery.
class ForgeBag final : public Component {
 public:
  using Items = std::vector<Shared<RoleBagItemVo>>;
  using Fill = Action<Handle<CastingFurnaceItem>, const Shared<RoleBagItemVo>&>;
  void Init(Handle<CastingFurnaceItemRow> rowTemplate, Fill fill);
  void ShowAll(Items items);  // without a filter
  void Show(Items items);     // with the present one, where the player has scrolled to
  void ToStart();
  const Items& Shown() const { return shown_; }
  const Items& All() const { return items_; }
  std::vector<Handle<CastingFurnaceItem>> Cells() const;  // those that hold something, in order
  Handle<SceneObject> BringToFront(size_t place);         // of those shown; its button
  void Fields(FieldList& f) override;

 private:
  void Choose(size_t filter);
  void UpdateRows();
  std::vector<Handle<Toggle>> tgTypes;
  Handle<ScrollView> scrollView;
  Handle<Grid> grid;
  Handle<CastingFurnaceItemRow> rowTemplate_;
  Fill fill_;
  Items items_, shown_;
  size_t filter_ = 0;
  std::vector<Handle<CastingFurnaceItemRow>> rows_;
};

// The details of a piece, loaded below its object at their first use.
class PieceDetails final : public Component {
 public:
  void Show(Shared<RoleBagItemVo> piece, EquipBagInfoPanelType type);
  void Show(Shared<RoleBagItemVo> drawing, Ptr<Data::LegendFroge> recipe);  // what it would become
  void Hide();
  Handle<EquipBagInfo> panel;  // absent until it has loaded

 private:
  void Load();
  void Refresh();
  bool isLoading_ = false, isShown_ = false;
  Shared<RoleBagItemVo> piece_;
  EquipBagInfoPanelType type_{};
  Ptr<Data::LegendFroge> recipe_;
};
