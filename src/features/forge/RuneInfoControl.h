/*
 * Holds the widget handles of the rune screen, from single cells up to the whole layout.
 * RuneBagItemRow groups bag cells, each RuneBagItem keeps the stack it shows, and ItemBtnEquipRune
 * does the same for a place on a piece. RuneInfoControl gathers the three areas: details, bag and
 * piece. The screen's own state, such as the piece and the present place, lives in the statics of
 * RuneBagInfo and not here.
 */
#pragma once
#include "features/forge/RuneWordsItem.h"
#include "ui/UIControlBase.h"

struct RoleBagItemVo;

// A stack of runes in the bag, or an empty cell.
class RuneBagItem final : public Component {
 public:
  // Static, so one selection is shared by the cells of all rows; a second choice replaces the
  // first instead of adding to it.
  static inline Handle<RuneBagItem> s_SelectBagItem;
  static void SetSelect(Handle<RuneBagItem> cell);
  Shared<RoleBagItemVo> mBagItemVo;
  uint64 mBagItemId = 0;
  int32 rowIndex = 1;
  Handle<SceneObject> btnItem;
  void UpdateRuneItem(Shared<RoleBagItemVo> vo);
  void OnClickEquipItem(Handle<SceneObject> button);  // absent: no player did
  void ShowEffectRuneBag();                           // for a second
  void Fields(FieldList& f) override;

 private:
  Handle<Sprite> spIcon, spQuality;
  Handle<SceneObject> goSelect, goEquiped, goEffect, redPoint;
  Handle<Label> lbLevel, lbNum;
};

class RuneBagItemRow final : public Component {
 public:
  std::vector<Handle<RuneBagItem>> items;
  // Binds four cells, the same number as RuneBagInfo::s_GridNumPreRow. The two are written
  // separately, so a wider row needs both changed.
  void Fields(FieldList& f) override { f("items", items, 4); }
};

// A place for a rune on the piece.
class ItemBtnEquipRune final : public Component {
 public:
  Shared<Proto::Com::RunePosInfo> runePos;
  void RefreshUI(Shared<Proto::Com::RunePosInfo> place);
  void OnBtnClick();
  void Fields(FieldList& f) override { f("icon", icon)("select", select); }

 private:
  Handle<Sprite> icon, select;
};

class RuneInfoControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose;

  // Details of a rune
  Handle<SceneObject> infoArea;
  Handle<Label> hint;  // in place of them
  Handle<Sprite> spType, spRuneIcon, spQualityBg, spTipsLine;
  Handle<Label> lbName, lbType, lbNumber, lbMainAttribute;
  Handle<SceneObject> runeWordObj, storyObj;
  Handle<RuneWordsItem> itemRuneWords;  // template
  Handle<TableLayout> runeWordsTable;
  Handle<SceneObject> btnRuneWordsRule, runeWordsRulePanel, besideRule;
  Handle<Label> lbStory;
  Handle<Grid> gridButtons;
  Handle<SceneObject> btnChange, btnUpLevel, btnUpLevelEquip, btnEquip, btnUnEquip;
  Handle<SceneObject> upLevelRedPoint;

  // The bag
  Handle<SceneObject> bagArea;
  // The order counts: a toggle is told from the others by its index alone.
  std::vector<Handle<Toggle>> tgTypes;  // all, attack, defence, resume, function
  Handle<Grid> gridBag;
  Handle<ScrollBar> bagBar;
  Handle<RuneBagItemRow> itemRow;  // template
  Handle<SceneObject> btnAllUp, allUpRedPoint, btnSort, btnOrder;
  Handle<Label> lbSort, lbBagCount;
  Handle<Sprite> spOrder;

  // The piece
  Handle<SceneObject> lineArea;
  Handle<RuneWordArea> runeWordArea;
  Handle<ItemBtnEquipRune> itemBtnRune;  // template
  Handle<Grid> gridLine;
  Handle<SceneObject> goLink1, goLink2;
  Handle<Sprite> spEquipIcon;

  void Fields(FieldList& f) override;
};
