/*
 * Draws a piece of equipment in a cell and answers its clicks, for the rows of the bag's lists as
 * well as for the places on the body. A row gives its cells their position and list, and
 * UpdateEquipItem then fetches the piece for that position and fills or empties the cell. Since
 * cells are reused while a list scrolls, each update also has to undo what the last piece left
 * behind. Clicks are passed on to EquipBagScreen, which opens details, the list for one place or
 * the choice for breaking down. The selected cell is shared through s_SelectBagItem.
 */
#include "features/items/equips/EquipBagItem.h"

#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/UIMsg.h"
#include "data/DataManager.h"
#include "data/EquipPlaces.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "data/data_equip_arrow.pb.h"
#include "data/rows/Icons.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/items/equips/EquipBagScreenControl.h"
#include "net/NetDataMgr.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/ScreenKeys.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/DragObject.h"

using enum EquipBagPanelType;
using enum EquipRedPoint;
using enum UISoundID;

// ---- Any picture of a piece

static bool ShowsRunes(const RoleBagItemVo& piece) {
  // Rune places are drawn only if the piece has its own data with at least one entry in runelink1;
  // entries in runelink2 alone are not enough.
  auto store = Store();
  return piece.eInfo && !piece.eInfo->equip_grow_info().runelink1().empty() && store->GetRuneState(piece) &&
         !store->isLimitState;
}

// There are three cases: a locked place gets no picture, an open one with a runeid below 1 gets
// the picture for an empty place, and an open one with a rune gets the other.
void EquipBagItem::UpdateRunePos(Handle<Sprite> runePos, const Proto::Com::RunePosInfo& runeInfo) {
  runePos->spriteName = !runeInfo.isunlock() ? "" : runeInfo.runeid() < 1 ? "pic_WeiZhuangBei" : "pic_ZhuangBei";
}

// Without a piece the pictures stay as they are. Callers that want no runes may leave out either
// grid, and then only the icon and the frame are set.
void EquipBagItem::UpdateEquipIcon(Shared<RoleBagItemVo> mItemInfo, Handle<Sprite> icon, Handle<Sprite> qualityBg,
                                   Handle<Grid> runeGrid1, Handle<Grid> runeGrid2) {
  if (!mItemInfo) return;
  ItemShowCompent::UpdateItemIcon(icon, IconRes(*mItemInfo->eData), qualityBg, mItemInfo->eData->quality());
  if (!runeGrid1 || !runeGrid2) return;
  while (runeGrid1->object->ChildCount() > 1) DestroyNow(runeGrid1->object->Child(1));
  // The first grid keeps its child 0, from which the places of both grids are copied below, while
  // the second can be emptied completely.
  TransformExtension::DestroyImmediateAllChild(runeGrid2->object);
  const bool isShown = ShowsRunes(*mItemInfo) && runeGrid1->object->ChildCount() > 0;
  Show(runeGrid1, isShown);
  Show(runeGrid2, isShown);
  if (!isShown) return;
  auto copyFrom = runeGrid1->object->Child(0)->Get<Sprite>();
  auto& growth = mItemInfo->eInfo->equip_grow_info();
  for (auto& place : growth.runelink1()) UpdateRunePos(AddChild(runeGrid1->object, copyFrom), place);
  for (auto& place : growth.runelink2()) UpdateRunePos(AddChild(runeGrid2->object, copyFrom), place);
  // The template is hidden but stays in the grid as child 0, because the next call copies from it
  // again.
  Show(copyFrom, false);
  runeGrid1->Reposition();
  runeGrid2->Reposition();
}

// Can be called again for the same arrow: it first undoes the depth and the copies of the last
// call. With arrow_num 3, distance 6 and an arrow at depth 10, two copies are made at x 6 and 12;
// the arrow rises to 12 and the copies get 11 and 10. The next call finds two children and brings
// the arrow back to 10.
void EquipBagItem::ShowArrows(const RoleBagItemVo& piece, int32 fightOld, int32 fightNew, Handle<Sprite> arrow,
                              Handle<Sprite> copyFrom, float distance) {
  arrow->depth -= static_cast<int32>(arrow->object->ChildCount());  // it stands above its copies
  TransformExtension::DestroyImmediateAllChild(arrow->object);
  if (!piece.eInfo || !piece.eData) return;
  auto row = DataManager::Instance()->GetEquipArrow(piece.eData->quality(), piece.eData->equip_level(),
                                                    piece.eInfo->top_level(), fightOld, fightNew);
  if (!row) return Console::Info("No arrow fits this piece");
  std::vector<Handle<SceneObject>> copies;
  // The first arrow counts too, so arrow_num 1 makes no copy. All copies are made before one is
  // attached, since copyFrom may be the arrow itself and would otherwise be copied along with its
  // new children.
  for (int32 i = 1; i < row->arrow_num(); i++) copies.push_back(copyFrom->object->Copy());
  arrow->depth += static_cast<int32>(copies.size());
  for (size_t i = 0; i < copies.size(); i++) {
    TransformExtension::AttachChild(arrow->object, copies[i], true);
    copies[i]->localPosition = {distance * static_cast<float>(i + 1), 0, 0};
    copies[i]->localScale = Vector3::one;
    copies[i]->Get<Sprite>()->depth = arrow->depth - 1 - static_cast<int32>(i);
    // The last copy, farthest from the arrow, is half transparent.
    if (i + 1 == copies.size()) SetAlpha(copies[i], 0.45f);
    Show(copies[i], true);
  }
}

// ---- A cell

void EquipBagItem::Awake() {
  // OnClickEquipItem sends the first of these messages after it has removed the mark for new
  // pieces, so that the other cells drop theirs as well.
  for (auto change : {UIMsg::Equip_HideNewEquipRedPoint, UIMsg::Refresh_Currency})
    MessageDispatcher<UIMsg>::AddListener(change, On<&EquipBagItem::CheckRedPoint>(this));
}

// Needs a piece in the cell. An empty place on the body has no id, and CheckRedPoint uses its
// negative colIndex instead.
int32 EquipBagItem::Key() const { return static_cast<int32>(mBagItemVo->eInfo->item_info().id()); }

Shared<RoleBagItemVo> EquipBagItem::Find() {
  auto store = Store();
  // The screen may be absent for a place on the body or in the bag; the two other lists can't be
  // filled without it.
  auto* control = equipBagScreen ? equipBagScreen->control.Get() : nullptr;
  // Rows of all lists are copied from one template, so a cell of the sift or resolve list has to
  // be told which view its drag should scroll.
  auto scrollIn = [&](Handle<ScrollView> view) {
    if (mControl->dragScroll) mControl->dragScroll->scrollView = view;
  };
  if (bagType == EquipBagPanelType_Sift) {
    scrollIn(control->siftScrollView);
    return equipBagScreen->GetSiftEquipInfoByPos(rowIndex, colIndex);
  }
  if (bagType == EquipBagPanelType_Resolve) scrollIn(control->multiResolveScrollView);
  return store->GetEquipInfoByPos(
      rowIndex, colIndex,
      bagType == EquipBagPanelType_Resolve ? EquipBagScreen::sBagMultiResolveShowType : EquipBagScreen::sBagShowType,
      EquipBagScreen::s_GridNumPreRow);
}

// The order matters: Find sets the piece, and the lock, the selection and the drawing below depend
// on it.
void EquipBagItem::UpdateEquipItem() {
  if (!equipBagScreen) equipBagScreen = GameUIRoots::Get<EquipBagScreen>();
  mBagItemVo = Find();
  // For a place on the body colIndex is also its RoleEquipType, counted from 1. Cells of the lists
  // are never locked.
  isLock = IsOnBody() && !DataManager::Instance()->EquipPosWear_posUnlock(RoleEquipType(colIndex));
  auto& c = *mControl;
  const bool isFull = static_cast<bool>(mBagItemVo);
  const bool isSelected = IsSelected();
  // After scrolling or sorting another cell may hold the selected piece. It takes over here, so
  // that SetSelect later clears the frame of the right cell. The resolve list keeps its own choice
  // of many pieces and must not touch this one.
  if (isSelected && bagType != EquipBagPanelType_Resolve) s_SelectBagItem = this;  // the bag may have moved
  Show(c.spEquipSelect, isSelected);
  Show(c.spEquipIcon, isFull);
  Show(c.spQualityBg, isFull);
  Show(c.addicon, !isFull && !isLock && !Store()->isLimitState);
  c.btnEquipItem->GetOrAdd<EmptyCell>()->SetEnabled(!isFull && !IsOnBody());
  if (isFull)
    ShowPiece();
  else
    ShowEmpty();
  Show(object, true);
}

void EquipBagItem::ShowPiece() {
  auto& c = *mControl;
  auto store = Store();
  const auto& row = *mBagItemVo->eData;
  const auto& piece = *mBagItemVo->eInfo;
  auto& growth = piece.equip_grow_info();
  ItemShowCompent::UpdateItemIcon(c.spEquipIcon, IconRes(row), c.spQualityBg, row.quality());
  CheckRedPoint();
  // Only the lists mark a worn piece; on the body it would say nothing new.
  Show(c.spIsEquip, !IsOnBody() && store->IsEquipWearInbody(piece.item_info().id()));
  Show(c.spProtected, piece.is_protected());
  Show(c.spPurified, growth.is_have_wash());
  ShowCompare();
  Show(c.lbStrengthenedNum, growth.streng_level() > 0);
  Show(c.spStrengthened, growth.streng_level() > 0);
  SetTxt(c.lbStrengthenedNum, growth.streng_level());
  ShowRunes();
  // The cell may have been a locked place before, so a lock made by ShowEmpty is removed.
  ShowDecoration(goLock, nullptr, false);

  // In the resolve list a click only toggles the choice, and there is no long press. Elsewhere a
  // press and a drag are bound too, as the drag has to be able to call off the press.
  if (bagType == EquipBagPanelType_Resolve) {
    BindClick(c.btnEquipItem, On<&EquipBagItem::OnClickEquipMultiResolveItem>(this));
  } else {
    BindClick(c.btnEquipItem, On<&EquipBagItem::OnClickEquipItemShowEquipSift>(this));
    BindPress(c.btnEquipItem, {this, [this](auto, bool on) { OnPressEquipItem(on); }});
    c.btnEquipItem->GetOrAdd<DragObject>()->DragPanel = On<&EquipBagItem::OnDragEquipItem>(this);
  }
  // Counts the cells through from 1: with 5 in a row, row 3 and column 2 give 2 + 5 * 2 = 12. A
  // piece beyond MaxBagNum is drawn black.
  const bool hasRoom = colIndex + EquipBagScreen::s_GridNumPreRow * (rowIndex - 1) <= store->MaxBagNum;
  c.spEquipIcon->color = c.spQualityBg->color = hasRoom || IsOnBody() ? Color::white : Color::black;
}

// Compares the piece with the one worn in the same place. If 900 is worn, a piece of 1200 gets
// arrows for 900 to 1200, while one of 900 gets none, since it must be truly better. With nothing
// worn, any piece counts as better, starting from 0. A worn piece is not compared with itself.
void EquipBagItem::ShowCompare() {
  auto& c = *mControl;
  auto store = Store();
  const auto& row = *mBagItemVo->eData;
  const bool isWorn = IsOnBody() || store->IsEquipWearInbody(mBagItemVo->eInfo->item_info().id());
  auto worn = isWorn ? nullptr : store->GetRoleEquipByWearPos(row.wear_pos(), false);
  const int32 before = worn ? worn->GetBattleScore() : 0, now = isWorn ? 0 : mBagItemVo->GetBattleScore();
  const bool isBetter = !isWorn && (!worn || before < now);
  Show(c.spBattleCompare, isBetter);
  if (isBetter && c.spBattleCompare) ShowArrows(*mBagItemVo, before, now, c.spBattleCompare, c.spBattleCompare, 6);
  // EquipLessLevel lowers the demand: with require_level 55 and 5 less, level 50 is enough and
  // level 49 gets the mark.
  ShowDecoration(goLevelLimit, equipBagScreen ? equipBagScreen->control->levelLimitTemplate : nullptr,
                 !isWorn && store->RoleBaseInfo->level() < row.require_level() - store->EquipLessLevel());
}

void EquipBagItem::ShowRunes() {
  auto& c = *mControl;
  if (!c.runeGrid1 || !c.runeGrid2) return;
  const bool isShown = equipBagScreen && ShowsRunes(*mBagItemVo);
  Show(c.runeGrid1, isShown);
  Show(c.runeGrid2, isShown);
  if (!isShown) return;
  auto show = [&](std::vector<Handle<Sprite>>& sprites, Handle<Grid> grid, const RuneLink& link) {
    // The sprites are kept for the next piece. The vector only grows: after a piece with 5 places,
    // one with 3 reuses the first three and hides the other two.
    while (static_cast<int32>(sprites.size()) < link.size())
      sprites.push_back(AddChild(grid->object, equipBagScreen->control->runePosTemplate));
    for (size_t i = 0; i < sprites.size(); i++) {
      const auto place = static_cast<int32>(i);
      Show(sprites[i], place < link.size());
      if (place < link.size()) UpdateRunePos(sprites[i], link[place]);
    }
    grid->Reposition();
  };
  auto& growth = mBagItemVo->eInfo->equip_grow_info();
  show(RunePos_1, c.runeGrid1, growth.runelink1());
  show(RunePos_2, c.runeGrid2, growth.runelink2());
}

// Takes back what ShowPiece may have shown in this cell.
void EquipBagItem::ShowEmpty() {
  auto& c = *mControl;
  for (auto& part : {c.spIsEquip, c.spProtected, c.spPurified}) Show(part, false);
  for (Handle<Component> part :
       {Handle<Component>(c.lbStrengthenedNum), Handle<Component>(c.spStrengthened),
        Handle<Component>(c.spBattleCompare), Handle<Component>(c.runeGrid1), Handle<Component>(c.runeGrid2)})
    Show(part, false);
  CheckRedPoint();
  ShowDecoration(goLevelLimit, nullptr, false);
  ShowDecoration(goLock, equipBagScreen ? equipBagScreen->control->lockTemplate : nullptr, isLock);
  if (isLock)
    BindClick(c.btnEquipItem, On<&EquipBagItem::OnClickLocked>(this));
  else
    BindClick(c.btnEquipItem, On<&EquipBagItem::OnClickEquipItem>(this));
  // An empty action replaces the long press that ShowPiece bound for an earlier piece.
  BindPress(c.btnEquipItem, Action<Handle<SceneObject>, bool>());
}

// Makes the copy only when it is first needed and destroys it when it is not. Calls that change
// nothing are harmless: a decoration already there is kept, and without a template none is made.
void EquipBagItem::ShowDecoration(Handle<SceneObject>& decoration, Handle<SceneObject> copyFrom, bool show) {
  if (!show && decoration) DestroyNow(std::exchange(decoration, nullptr));
  if (!show || decoration || !copyFrom) return;
  decoration = copyFrom->Copy(object);
  Show(decoration, true);
}

bool EquipBagItem::IsSelected() const {
  const uint64 id = mBagItemVo ? mBagItemVo->eInfo->item_info().id() : 0;
  if (bagType == EquipBagPanelType_Resolve) return id && equipBagScreen->IsChosenToResolve(id);
  // A place on the body is selected as a cell. So while one is selected, no cell of the lists is,
  // even if it holds the piece whose details are shown.
  if (!s_SelectBagItem || IsOnBody() || s_SelectBagItem->IsOnBody()) return s_SelectBagItem.Get() == this;
  // In the lists the piece counts, not the cell, because a scrolled row soon holds other pieces.
  // An id of 0 stands for an empty cell and never matches.
  return s_SelectBagItem->bagType == bagType && id && equipBagScreen && equipBagScreen->ShownEquip() == id;
}

void EquipBagItem::ShowSelect(bool bSelect) { Show(mControl->spEquipSelect, bSelect); }

void EquipBagItem::SetSelect(Handle<EquipBagItem> item) {
  // The old cell loses its frame before the new one is stored, which also makes a null item a
  // plain way to clear the selection.
  if (s_SelectBagItem) s_SelectBagItem->ShowSelect(false);
  s_SelectBagItem = item;
  if (!item) return;
  // Selecting an empty place leaves the last piece in AppGlobal.
  if (item->mBagItemVo) AppGlobal::roleBagItemVo = item->mBagItemVo;
  item->ShowSelect(true);
}

// ---- Marks

void EquipBagItem::CheckRedPoint() {
  auto& marks = RedPointManager::Instance()->EquipRedPointState();
  if (!mBagItemVo) {
    ShowNew(false);
    // Places are looked up under negative keys, such as -3 for column 3.
    const bool hasPiece = marks.CheckPointOneTrue(-colIndex, EquipPosEmpty);  // for this place
    return Show(mControl->goRedPoint, IsOnBody() && !isLock && hasPiece && !Store()->isLimitState);
  }
  const bool isNew = marks.CheckPointOneTrue(Key(), GetNewEquip);
  ShowNew(isNew);
  // The mark for a new piece goes first; the red point appears only once that is gone.
  Show(mControl->goRedPoint,
       !isNew && !Store()->isLimitState &&  // a lent one can't be strengthened
           (marks.CheckPointOneTrue(Key(), EquipToMaster) || marks.CheckPointOneTrue(Key(), EquipStrengthen)));
}

void EquipBagItem::ShowNew(bool show) {
  // Created for the first new piece in this cell, then only shown or hidden.
  if (show && !newEquipSp) {
    auto mark = SceneObject::Create("newEquip", mControl->object);
    mark->layer = object->layer;
    mark->localPosition = {26.2f, 28.4f, 0};
    newEquipSp = mark->Add<Sprite>();
    newEquipSp->SetSize(60, 60);
    newEquipSp->depth = 11;
    CommonUtil::PictureSwitch(newEquipSp, "Img_Tips_New");
  }
  Show(newEquipSp, show);
}

// ---- Clicks

// The place on the body shows what the bag has for it.
void EquipBagItem::ShowSift() {
  // The selection has to be set before the list is filled, because its cells ask IsSelected while
  // they are drawn.
  SetSelect(this);
  equipBagScreen->LeaveAttributes();
  equipBagScreen->ShowEquipSift(colIndex);
}

// The first click on a filled place on the body opens the list for it, and a further click, with
// that list already open, shows the details. Cells of the lists go straight to OnClickEquipItem.
void EquipBagItem::OnClickEquipItemShowEquipSift() {
  if (!IsOnBody() || Store()->isLimitState || !equipBagScreen) return OnClickEquipItem();
  SoundManager::PlayUISound(BtnNormalClick);
  // Has to be read before ShowSift, which makes this place the current one.
  const bool isShown = equipBagScreen->IsCurrentSiftSelectType(colIndex) ||
                       EquipBagScreen::sBagPanelType == EquipBagPanelType_Resolve;  // its list stays
  ShowSift();
  if (isShown) equipBagScreen->ShowEquipInfoPanel(mBagItemVo);
}

void EquipBagItem::OnClickEquipItem() {
  SoundManager::PlayUISound(BtnNormalClick);
  if (!mBagItemVo) {
    if (IsOnBody() && equipBagScreen && !Store()->isLimitState) ShowSift();
    return;
  }
  SetSelect(this);
  auto marks = RedPointManager::Instance();
  marks->EquipHidePoint(Key(), EquipToMaster);
  CheckRedPoint();
  if (newEquipSp && newEquipSp->object->ActiveSelf()) {
    // Looking at one new piece takes the mark from all of them; the message makes the other cells
    // follow.
    marks->EquipRemoveOneTypePoint(GetNewEquip);
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::Equip_HideNewEquipRedPoint, 0);
  }
  if (!equipBagScreen) return;
  equipBagScreen->ShowEquipInfoPanel(mBagItemVo);
  equipBagScreen->UpdateEquipBagPageRedPoint();
}

void EquipBagItem::OnClickEquipMultiResolveItem() {
  SoundManager::PlayUISound(BtnNormalClick);
  // The frame follows the answer of the screen, which holds the chosen ids: true if the piece was
  // added, false if it was taken out again.
  if (mBagItemVo && equipBagScreen)
    ShowSelect(equipBagScreen->ClickMultiResolveItem(mBagItemVo->eInfo->item_info().id()));
}

void EquipBagItem::OnClickLocked() {
  ExFunctionOpen::CheckFunctionOpen(OpensPlace(RoleEquipType{colIndex}), GetUIText("UIUnlockTips_EquipCell"), true);
}

// ---- A long press is a click, unless the bag is scrolled

void EquipBagItem::OnPressEquipItem(bool pressed) {
  // A waiting press is stopped first, so at most one runs. Release and drag call this with false
  // just to stop it.
  if (press_) StopRoutine(std::exchange(press_, nullptr));
  if (pressed) press_ = StartRoutine(Press());
}
Routine EquipBagItem::Press() {
  AWAIT(RealSeconds(0.3f));
  // Cleared before the click, since the routine is about to end and the release that follows must
  // not stop it.
  press_ = nullptr;
  OnClickEquipItem();
}
void EquipBagItem::OnDragEquipItem(Vector2 delta) {
  // Only a vertical movement calls off the press; a purely sideways one doesn't.
  if (delta.y != 0) OnPressEquipItem(false);
}

// ---- A row

Handle<EquipBagItemRow> EquipBagItemRow::Of(Handle<SceneObject> row) {
  if (auto known = row->Get<EquipBagItemRow>()) return known;
  auto added = row->Add<EquipBagItemRow>();
  added->mControl = row->Get<EquipItemRowControl>();
  for (auto& cell : added->mControl->equipItems) {
    auto item = cell->object->Add<EquipBagItem>();
    item->mControl = cell;
    added->bagItems.push_back(item);
    // Taken after the cell was added, so columns count from 1.
    item->colIndex = static_cast<int32>(added->bagItems.size());
  }
  return added;
}

void EquipBagItemRow::UpdateEquipRow(int32 rowIndex, EquipBagPanelType bagType) {
  for (auto& item : bagItems) {
    // Position and list are set first, because UpdateEquipItem looks up the piece by them.
    item->rowIndex = rowIndex;
    item->bagType = bagType;
    item->UpdateEquipItem();
  }
}
