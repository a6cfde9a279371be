/*
 * Runs the equipment screen: the hero with the pieces worn, the bag with its pages and sorting,
 * the list for one place on the body, the details of a piece and the slide over to the attributes.
 * Loading sets up the buttons, rows and body cells before UpdateBag fills them. After that,
 * messages lead to FollowBag or UpdateRoleBaseInfo. The lists hold a few rows that are reused, and
 * their cells fetch their pieces from the store or from mSiftbagItems. The static sBagPanelType
 * and siftSelectType tell which list is open and have to change together with the visible areas.
 */
#include "features/items/equips/EquipBagScreen.h"

#include "account/QevCollectClient.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "core/events/DayMsg.h"
#include "core/ex/Pairs.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "features/forge/RuneBagInfo.h"
#include "features/items/RoleBagItemVo.h"
#include "features/items/equips/EquipBagInfo.h"
#include "features/items/equips/EquipBagScreenControl.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "fx/scene/Environment.h"
#include "lang/Lists.h"
#include "net/NetDataMgr.h"
#include "net/send/Equips.h"
#include "net/send/Guild.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/DragObject.h"
#include "ui/widgets/MainButton.h"
#include "ui/widgets/Show3DRoleModel.h"
#include "ui/widgets/lists/StayScrolled.h"

class BagRoleInfo;
class RecCollocateScreen;

using enum BagSortType;
using enum EquipBagPanelType;
using enum EquipBagShowType;
using enum UISoundID;

EquipBagScreen::EquipBagScreen() = default;
EquipBagScreen::~EquipBagScreen() = default;

// ---- Opening and closing

void EquipBagScreen::OnLoadSuccess() {
  Listen(MsgConst::Msg_EquipChange, On<&EquipBagScreen::UpdateRoleBaseInfo>(this));
  Listen(UIMsg::Refresh_Currency, On<&EquipBagScreen::FollowBag>(this));
  Listen(DayMsg::NewDay, [this](auto&) {  // an answer about sockets may have been lost
    FollowRunes();
    // Read only after FollowRunes, which leaves this panel out and puts the pointer back; its
    // runes are refreshed here.
    auto panel = RuneBagInfo::equipBagInfo;
    if (!panel) return;
    panel->RuneUpdata();
    if (panel->mControl->RunePosRandom->ActiveSelf()) panel->RefreshRunePosRandom(false, false);
  });
  ScreenBase::OnLoadSuccess();
  auto& c = *control;
  auto store = Store();
  // Templates and panels that open later all start hidden.
  for (auto& hidden : {c.itemRowTemplate->object, c.goSiftArea, c.btnInfoClose, c.goCompare, c.btnTipsClose,
                       c.goMultiResolveTips, c.goMultiResolveArea, c.goGain, c.goUnlockRune, c.levelLimitTemplate,
                       c.lockTemplate, c.runePosTemplate->object, c.effectEquip, c.unlockRuneCost->object})
    Show(hidden, false);
  BindButtons();
  BindResolve();
  // The rows must exist before UpdateBag, which only sets their range.
  InitRows(c.wrapContent, EquipBagPanelType_Bag);
  InitRows(c.siftWrapContent, EquipBagPanelType_Sift);
  InitRows(c.multiResolveContent, EquipBagPanelType_Resolve);
  // Both detail panels arrive through a callback, perhaps later, and are stored in the member that
  // is passed in. Until then the members are empty, which is why their users check them.
  auto load = [this](Handle<SceneObject> place, Handle<EquipBagInfo> EquipBagScreen::*panel) {
    ItemShowDetails::LoadEquipInfo(
        place,
        Action<Handle<EquipBagInfo>>(this, [this, panel](Handle<EquipBagInfo> loaded) { this->*panel = loaded; }),
        nullptr, EquipBagInfoPanelType::BagPanel, false);
  };
  load(c.middlePoint, &EquipBagScreen::mRoleEquipInfo);
  load(c.rightPoint, &EquipBagScreen::mBagEquipInfo);
  // Creates the body cells and resets the page, both of which UpdateBag below relies on.
  SetUpEquipBag();
  show3dRoleModel = MakeShared<Show3DRoleModel>(c.goRoleParent, c.camera3D, c.texture3d, c.dragObject, 1500, 1024);
  if (auto& city = RenderSettingEnvironmentData::MainCityData(); city.IsKnown()) {
    // The light of the present scene is stored before that of the city replaces it, and OnClose
    // puts it back. Without data for the city, lightStore stays empty and nothing is changed.
    lightStore = std::make_unique<RenderSettingEnvironmentData>();
    lightStore->LoadFromCurrentScene();
    city.ApplyDataToScene();
  }
  UpdateBag(true);
  if (store->isLimitState) {
    Show(mPanelRoot, false);
    GameUIRoots::Open<BagRoleInfo>();
  } else {
    TittleBar::ShowTittle(true, On<&EquipBagScreen::GoBack>(this), GetUIText("uiEquipBagInfo_lbTipEquip"));
    TittleBar::instance->ShowOrHideResources(false);
  }
  QevCollectClient::SceneDuration(SceneDurationQevType::UIEquipment);
  UpdateEquipBagPageRedPoint();
  for (auto& [button, function] : {std::pair(c.RuneBtn, FunctionType::Rune), {c.RCBtn, FunctionType::RecCollocate}})
    Show(button, !store->isLimitState && DataManager::Instance()->IsFunctionOpen(function));  // a lent hero has his own
  UpdateRedPoint();
  // OnClose sends the counterpart, CampStroll.
  CClientSendMessage::SendMemberCurrentStateReq(GuildGameState::SharpenEquip, "", "");
}

void EquipBagScreen::InitLanguage() {
  ScreenBase::InitLanguage();
  control->roleInfo->InitLanguage();
  Listen(MsgConst::Msg_UpdateMaincityRedPoint, On<&EquipBagScreen::UpdateRedPoint>(this));
}

void EquipBagScreen::BindButtons() {
  auto& c = *control;
  for (size_t i = 0; i < c.tgPages.size(); i++)
    BindClick(c.tgPages[i],
              {this, [this, i] {
                 // The buttons must follow the order of the enum from EquipBagShowType_All on;
                 // UpdateEquipBagPageRedPoint counts the same way.
                 ChoosePage(EquipBagShowType(static_cast<int32>(EquipBagShowType_All) + static_cast<int32>(i)));
               }});
  BindClick(c.btnSort, On<&EquipBagScreen::OnClickEquipSort>(this));
  BindClick(c.btnSiftClose, On<&EquipBagScreen::OnClickSiftClose>(this));
  BindClick(c.btnInfoClose, On<&EquipBagScreen::OnClickInfoClose>(this));
  BindClick(c.btnTipsClose, On<&EquipBagScreen::OnClickTipsClose>(this));
  BindClick(c.btnToAttributes, On<&EquipBagScreen::OnClickMoveToAttributes>(this));
  BindClick(c.btnToEquipbag, On<&EquipBagScreen::OnClickMoveToEquipbag>(this));
  const Action<Handle<SceneObject>> showAttributes(this, [this](auto) { OnBagAreaMove(true); });
  BindClick(c.lbRoleName, showAttributes);
  BindClick(c.goRoleBasic, showAttributes);
  BindClick(c.RuneBtn, On<&EquipBagScreen::RuneBtnClick>(this));
  BindClick(c.RCBtn, On<&EquipBagScreen::RCBtnClick>(this));
  c.DragPanel->DragPanel = On<&EquipBagScreen::OnDragBagToAttributes>(this);
  const bool isLimited = Store()->isLimitState;
  Show(c.btnToAttributes, !isLimited);
  Show(c.btnToEquipbag, !isLimited);
}

void EquipBagScreen::SetUpEquipBag() {
  for (auto& cell : control->roleEquips) {
    auto item = cell->object->Add<EquipBagItem>();
    item->mControl = cell;
    // A negative row makes the cell a place on the body.
    item->rowIndex = -1;
    roleEquips_.push_back(item);
    // Counts from 1 and is used as RoleEquipType, so the order of roleEquips in the control
    // decides which place a cell stands for.
    item->colIndex = static_cast<int32>(roleEquips_.size());
  }
  // These are static and still hold the values of the last visit.
  sBagShowType = EquipBagShowType_All;
  sBagPanelType = EquipBagPanelType_Bag;
  sBagMultiResolveShowType = EquipBagShowType_None;
  control->tgPages[0]->SetValue(true);
  ShowSortName();
}

void EquipBagScreen::OnClose() {
  // If the screen is closed already or never got its control, there is nothing to take back.
  if (IsClosed() || !control) return ScreenBase::OnClose();
  sBagMultiResolveShowType = EquipBagShowType_None;
  if (TittleBar::instance) TittleBar::instance->ShowOrHideResources(true);
  QevCollectClient::SceneDuration(SceneDurationQevType::Camp);
  // Set only if OnLoadSuccess replaced the light.
  if (lightStore) lightStore->ApplyDataToScene();
  GameUIRoots::Close<BagRoleInfo>();
  GameUIRoots::Close<RuneBagInfo>();
  ScreenBase::OnClose();
  // Closing the bag counts as having seen its new pieces, so these two kinds of marks go for all
  // pieces, not just for those clicked.
  RedPointManager::Instance()->EquipRemoveOneTypePoint(EquipRedPoint::GetNewEquip);
  RedPointManager::Instance()->EquipRemoveOneTypePoint(EquipRedPoint::EquipToMaster);
  CClientSendMessage::SendMemberCurrentStateReq(GuildGameState::CampStroll, "", "");
  show3dRoleModel->Release();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::MainCityEquipMoreTip, 0);
}

// ---- The hero

void EquipBagScreen::UpdateBag(bool fromTop) {
  // With fromTop the list goes back to its start; otherwise it stays where it was scrolled.
  UpdateRoleEquip();
  UpdateRoleBaseInfo();
  UpdateRole3DModel();
  UpdateBagRows(fromTop);
}

void EquipBagScreen::UpdateRoleEquip() {
  for (auto& item : roleEquips_) item->UpdateEquipItem();
  // Drawing the body also sends the changes of clothing that have gathered in the store.
  SendWearEquip();
}

void EquipBagScreen::SendWearEquip() {
  auto store = Store();
  auto take = [](auto& changes) {
    std::vector<Shared<Proto::Com::WearEquipInfo>> list;
    // The exchange empties the store's collection while reading it, so each change is sent once,
    // even if this runs again right away.
    for (auto& [position, change] : std::exchange(changes, {})) list.push_back(change);
    return list;
  };
  const auto pieces = take(store->WearEquips), fashions = take(store->WearFathions);
  // Nothing is sent for an empty list, so the frequent calls from UpdateRoleEquip cost no request.
  if (!pieces.empty()) CClientSendMessage::SendEquipWear(pieces);
  if (!fashions.empty()) CClientSendMessage::SendFashionWear(fashions);
}

void EquipBagScreen::UpdateRoleBaseInfo() {
  using namespace Proto::CS;
  auto& c = *control;
  auto store = Store();
  auto attributes = store->RoleAttrInfo();
  auto show = [](Handle<Label> label, int32 value, EquipWashType type) {
    // Each attribute is formatted by its type; the fight level above is a plain number.
    label->SetText(Ex::SetValToStringType(value, type));
  };
  SetTxt(c.lbFightLevel, store->FightLevel());
  show(c.lbAttack, attributes.attack(), EWT_Damage);
  show(c.lbDefense, attributes.defense(), EWT_Defence);
  show(c.lbHp, attributes.hp(), EWT_Hp);
  c.lbRoleName->SetText(CommonUtil::Typed(store->RoleBaseInfo->name()));
  c.roleInfo->UpdateRoleInfo();
}

void EquipBagScreen::UpdateRole3DModel() {
  auto store = Store();
  if (show3dRoleModel)
    show3dRoleModel->UpdateRoleModel(store->RoleJobId(), store->JobSkillType(),
                                     store->FashionInfo()->GetMyLoadFashionInfo(), nullptr, 180, 1);
}

void EquipBagScreen::ShowWearEffect(int32 wearPos) {
  // Places count from 1, so place 3 is cell 2. A place of 0 or less becomes a huge number in
  // size_t and is caught by the same check as one that is too high.
  const auto place = static_cast<size_t>(wearPos - 1);
  if (place >= control->roleEquips.size()) return;
  auto glow = [this, icon = control->roleEquips[place]->spEquipIcon] {  // which hides when the piece is taken off
    Destroy(AddChild(icon->object, control->effectEquip), 3);
  };
  // The glow starts after half a second and is destroyed 3 seconds after it was added.
  control->Invoke(Action<>(this, glow), 0.5f);
}

void EquipBagScreen::HideBagList() {
  Show(control->bagRoot, false);
  Show(control->btnToAttributes, false);
}

// ---- The bag

void EquipBagScreen::InitRows(Handle<WrapList> list, EquipBagPanelType type) {
  constexpr size_t kRows = 8;  // a few more than are in sight
  while (list->object->ChildCount() < kRows) AddChild(list->object, control->itemRowTemplate);
  auto fill = [list = list.Get(), type](Handle<SceneObject> row, int32, int32 number) {
    // Numbers run downwards from 0, so the row for number 0 shows row 1 and that for -3 shows row
    // 4. Rows below minIndex lie past the end and are hidden.
    const bool isShown = number >= list->minIndex;
    Show(row, isShown);
    if (isShown) EquipBagItemRow::Of(row)->UpdateEquipRow(1 - number, type);
  };
  list->onInitializeItem.Add(Action<Handle<SceneObject>, int32, int32>(this, fill));
}

void EquipBagScreen::ShowRows(Handle<WrapList> list, Handle<ScrollView> view, size_t count, bool fromTop,
                              int32 fewest) {
  // Rounds up to full rows: with 5 cells in a row, 11 pieces need (11 + 4) / 5 = 3 rows.
  const int32 rows = (static_cast<int32>(count) + s_GridNumPreRow - 1) / s_GridNumPreRow;
  auto fill = [&] {
    // Short lists are filled up with empty rows. With 3 rows and at least 4 wanted, minIndex is
    // -3, and the numbers 0 to -3 make four rows.
    list->minIndex = 1 - std::max(rows, fewest);
    list->maxIndex = 0;
    list->SortBasedOnScrollMovement();
    const Vector2 way = view->GetPanel()->clipOffset;
    view->MoveRelative({way.x, way.y});  // to the start: marks that stand out above the first row don't count
  };
  // The fill always moves to the start, so a list that should stay where it was has to run it
  // through StayScrolled.
  if (fromTop)
    fill();
  else
    StayScrolled(view, fill);
}

static std::string CountText(size_t count) {
  // Gives for example "[ffffff]37[b7b2ad]/120", where the brackets hold the colours of the two
  // parts.
  return "[ffffff]" + std::to_string(count) + "[b7b2ad]/" + std::to_string(Store()->CurrentBagNum);
}

void EquipBagScreen::UpdateBagRows(bool fromTop) {
  auto& c = *control;
  auto store = Store();
  if (c.goEquipArea->ActiveSelf())  // a hidden list doesn't know how far it can be scrolled
    ShowRows(c.wrapContent, c.bagScrollView, static_cast<size_t>(store->GetRoleEquipCountByBagType(sBagShowType)),
             fromTop);
  // Counts the whole bag, whichever page is shown.
  c.lbBagCount->SetText(CountText(store->RoleBagEquips.size()));
  Show(c.resolveRedPoint, RedPointManager::Instance()->EnableBagEquipResolveRedPoint());
  // The list for one place is a selection made from the bag, so it has to be built again whenever
  // the bag is refreshed.
  if (sBagPanelType == EquipBagPanelType_Sift && siftSelectType > 0) UpdateSiftArea(fromTop);
  // After a broken line all pieces have come anew, perhaps without the protection that was clicked last.
  auto told = mBagEquipInfo ? mBagEquipInfo->mItemInfo : nullptr;
  if (!told || !told->eInfo) return;
  // The panel may still hold an old object for the piece, so the present one is looked up by id.
  // If the piece is gone, the panel is left as it is.
  auto own = store->GetRoleBagItemVoById(told->eInfo->item_info().id(), BagShowType::BagShowType_Item);
  if (own && own->eInfo && own->eInfo->is_protected() != mBagEquipInfo->mControl->tgProtect->Value())
    ShowEquipInfoPanel(own);
}

// Pieces may have come or gone, and the hero may have risen.
void EquipBagScreen::FollowBag() {
  const int32 level = Store()->RoleBaseInfo->level() + Store()->RoleBaseInfo->top_level();
  // The body and the attributes are redrawn only if the sum of both levels differs from the one
  // shown last, while the bag is refreshed each time.
  if (std::exchange(shownLevel_, level) != level) {
    for (auto& item : roleEquips_) item->UpdateEquipItem();
    UpdateRoleBaseInfo();
  }
  UpdateBagRows(false);
  UpdateEquipBagPageRedPoint();
}

// Two pieces may be compared, and what one has got is no longer within reach of the other.
void EquipBagScreen::FollowRunes() {
  FollowBag();
  // The pointer is shared with the rune screen, so it is kept over the loop and put back, whatever
  // RuneUpdata does with it. The chosen panel itself is skipped here.
  const auto chosen = RuneBagInfo::equipBagInfo;
  for (auto& panel : {mRoleEquipInfo, mBagEquipInfo})
    if (panel && panel != chosen && panel->mItemInfo) panel->RuneUpdata();
  RuneBagInfo::equipBagInfo = chosen;
  // Comes last, since both panels must show their new runes before their values are compared.
  if (mBagEquipInfo && mBagEquipInfo->mItemInfo) mBagEquipInfo->CompareFightValue(mRoleEquipInfo);
}

void EquipBagScreen::ChoosePage(EquipBagShowType page) {
  SoundManager::PlayUISound(page == sBagShowType ? NoClick : BtnNormalClick);
  if (std::exchange(sBagShowType, page) == page) return;
  // Without this, a cell on the new page that holds the piece in the details would be drawn as
  // selected.
  EquipBagItem::SetSelect(nullptr);
  UpdateBagRows(true);
}

void EquipBagScreen::ShowSortName() {
  control->lbSort->SetText(
      GetUIText(sBagSortType == BagSortType_Quality ? "uiEquipBagScreen_QualitySort" : "uiEquipBagScreen_LevelSort"));
}

void EquipBagScreen::OnClickEquipSort() {
  SoundManager::PlayUISound(BtnNormalClick);
  sBagSortType = sBagSortType == BagSortType_Quality ? BagSortType_Level : BagSortType_Quality;
  ShowSortName();
  // The store has to be sorted before the rows are filled, because the cells ask it for the piece
  // at their position.
  Store()->LstBagEquipOrderAssistSort();
  UpdateBagRows(true);
}

// Finds the button of the first cell in sight order whose piece has this table id. The list is
// first moved to its start and only active rows are searched, so a piece farther down gives null,
// as does a closed screen.
Handle<SceneObject> EquipBagScreen::GetItemBtnByDataId(int32 dataId) {
  auto screen = GameUIRoots::Get<EquipBagScreen>();
  if (!screen) return nullptr;
  screen->UpdateBagRows(true);
  for (auto* row : screen->control->wrapContent->object->Children())
    if (row->ActiveSelf())
      for (auto& item : EquipBagItemRow::Of(row)->bagItems)
        if (item->mBagItemVo && item->mBagItemVo->eData->id() == dataId) return item->mControl->btnEquipItem;
  return nullptr;
}

void EquipBagScreen::UpdateEquipBagPageRedPoint() {
  auto& marks = control->pageRedPoints;
  bool hasAny = false;
  // Mark 0 belongs to the page with everything and is lit if one of the others is, so the loop
  // starts at 1.
  for (size_t i = 1; i < marks.size(); i++) {
    const bool isMarked = RedPointManager::Instance()->CheckEquipRedPointByType(
        EquipBagShowType(static_cast<int32>(EquipBagShowType_All) + static_cast<int32>(i)), EquipRedPoint::GetNewEquip);
    Show(marks[i], isMarked);
    hasAny |= isMarked;
  }
  Show(marks[0], hasAny);
}

void EquipBagScreen::UpdateRedPoint() {
  Show(control->runeRedPoint, RedPointManager::Instance()->RuneCanUpgrade);
  Show(control->rcRedPoint, RedPointManager::Instance()->RcRedPoint());
}

// ---- What the bag has for one place of the body

void EquipBagScreen::ShowEquipSift(int32 type) {
  // Nothing happens if the list for this place is open already, or while pieces are being picked
  // for breaking down.
  if (type == siftSelectType || sBagPanelType == EquipBagPanelType_Resolve) return;
  Show(control->goEquipArea, false);
  Show(control->goSiftArea, true);
  control->lbSiftTitle->SetText(DataManager::Instance()->GetEquipTypeName(type));
  sBagPanelType = EquipBagPanelType_Sift;
  // Has to be set before UpdateSiftArea, which selects the pieces by it.
  siftSelectType = type;
  UpdateSiftArea(true);
}

void EquipBagScreen::UpdateSiftArea(bool fromTop) {
  mSiftbagItems.clear();
  // Takes from the whole bag in its present order, whatever page was open. The list must be
  // complete before ShowRows, as the cells read it through GetSiftEquipInfoByPos.
  for (auto& piece : Store()->GetBagEquipOrdeByType(EquipBagShowType_All))
    if (piece->eData->wear_pos() == siftSelectType) mSiftbagItems.push_back(piece);
  ShowRows(control->siftWrapContent, control->siftScrollView, mSiftbagItems.size(), fromTop);
  control->lbSiftCount->SetText(CountText(mSiftbagItems.size()));
}

Shared<RoleBagItemVo> EquipBagScreen::GetSiftEquipInfoByPos(int32 rowIndex, int32 colIndex) const {
  // Row and column count from 1: with 5 cells in a row, row 2 and column 3 give 5 + 3 - 1 = 7.
  // Positions past the end return null, which the cell draws as empty.
  const auto i = static_cast<size_t>((rowIndex - 1) * s_GridNumPreRow + colIndex - 1);
  return i < mSiftbagItems.size() ? mSiftbagItems[i] : nullptr;
}

void EquipBagScreen::OnClickSiftClose() {
  // Shown before UpdateBagRows, which fills the bag's list only while its area is active.
  Show(control->goEquipArea, true);
  Show(control->goSiftArea, false);
  sBagPanelType = EquipBagPanelType_Bag;
  // Zero stands for no place, so a click on the same place can open its list again.
  siftSelectType = 0;
  EquipBagItem::SetSelect(nullptr);
  UpdateBagRows(false);
}

// ---- Details

void EquipBagScreen::ShowEquipInfoPanel(Shared<RoleBagItemVo> equipItem) {
  // Before both panels have been loaded, a click shows no details.
  if (!equipItem || !mRoleEquipInfo || !mBagEquipInfo) return;
  auto& c = *control;
  auto show = [](Handle<EquipBagInfo> panel, Shared<RoleBagItemVo> piece) {
    Show(panel, true);
    Show(panel->mControl->btnInfoCloseMask, false);
    panel->UpdateEquipInfo(piece, EquipBagInfoPanelType::BagPanel);
  };
  // Clears both panels but keeps the selection, which the clicked cell has just set.
  CloseEquipInfoPanel(false);
  Show(c.btnInfoClose, true);
  auto worn = Store()->GetRoleEquipByWearPos(equipItem->eData->wear_pos(), false);
  if (worn) {
    // A piece that is worn itself is shown alone in the middle. Otherwise the worn one moves to
    // the left, without buttons, and the clicked one appears in the other panel for comparison.
    const bool isItself = worn->eInfo->item_info().id() == equipItem->eInfo->item_info().id();
    mRoleEquipInfo->object->SetParent(isItself ? c.middlePoint : c.leftPoint, false);
    // The panel changes its parent from call to call, so its offset is set back to zero.
    mRoleEquipInfo->object->localPosition = {};
    show(mRoleEquipInfo, worn);
    if (isItself) return;
    mRoleEquipInfo->ShowActions(false);
    Show(c.goCompare, true);
  }
  show(mBagEquipInfo, equipItem);
  // The worn piece must have been filled in by now, since its attribute labels are what the new
  // piece is compared with.
  mBagEquipInfo->AttrInfoCompare(static_cast<bool>(worn), mRoleEquipInfo->lbEquipAttributes);
  mBagEquipInfo->CompareFightValue(mRoleEquipInfo);
}

void EquipBagScreen::CloseEquipInfoPanel(bool unSelect) {
  Show(control->btnInfoClose, false);
  Show(control->goCompare, false);
  for (auto& panel : {mRoleEquipInfo, mBagEquipInfo}) {
    if (!panel || !panel->object->ActiveSelf()) continue;
    panel->Clear();
    Show(panel, false);
    // The selection goes only if a panel was really open; closing with none open leaves it alone.
    if (unSelect) EquipBagItem::SetSelect(nullptr);
  }
}

uint64 EquipBagScreen::ShownEquip() const {
  // The bag's panel is asked first, so in a comparison the clicked piece counts, not the worn one.
  // The result 0 means no details, and IsSelected relies on it.
  for (auto& panel : {mBagEquipInfo, mRoleEquipInfo})
    if (panel && panel->mItemInfo) return panel->mItemInfo->eInfo->item_info().id();
  return 0;
}

void EquipBagScreen::OnClickInfoClose() {
  SoundManager::PlayUISound(BtnBack);
  CloseEquipInfoPanel(true);
}

// ---- Small panels

void EquipBagScreen::OnClickTipsClose() {
  SoundManager::PlayUISound(BtnBack);
  for (auto& panel : {control->goMultiResolveTips, control->goGain, control->goUnlockRune, control->btnTipsClose})
    Show(panel, false);
}

// Shows what opening a rune place costs and keeps the action until the player agrees.
void EquipBagScreen::ShowUnlockRunePosCost(const std::string& cost, Action<> action) {
  auto& c = *control;
  Show(c.btnTipsClose, true);
  Show(c.goUnlockRune, true);
  BindClick(c.btnUnlockRuneCancel, On<&EquipBagScreen::OnClickTipsClose>(this));
  BindClick(c.btnUnlockRuneSure, {this, [this, action] { OnClickUnlockRune(action); }});
  // Starts as true, and a single item that falls short is enough to clear it: 5 needed and 3 owned
  // makes the whole cost too high.
  unlockRuneMaterialEnough = true;
  TransformExtension::DestroyImmediateAllChild(c.gridUnlockRune->object);
  for (auto& [item, count] : Ex::LeadingPairsOf(cost)) {
    AddChild(c.gridUnlockRune->object, c.unlockRuneCost)->InitItemWithNum(item, count, nullptr);
    if (Store()->GetRoleBagItemVoQtyByDataId(item) < count) unlockRuneMaterialEnough = false;
  }
  c.gridUnlockRune->Reposition();
  MarkMain(*c.btnUnlockRuneSure, unlockRuneMaterialEnough);
}

// The panel closes in either case. The action runs only if ShowUnlockRunePosCost found enough of
// everything; otherwise a tip tells what is wrong.
void EquipBagScreen::OnClickUnlockRune(Action<> action) {
  Show(control->btnTipsClose, false);
  Show(control->goUnlockRune, false);
  SoundManager::PlayUISound(unlockRuneMaterialEnough ? RuneDigAndResharpen : NoClick);
  if (unlockRuneMaterialEnough)
    action();
  else
    Tip("uiComposeLackMaterial");
}

// ---- Between bag and attributes

void EquipBagScreen::OnBagAreaMove(bool show) {
  // Asking for the attributes twice would add a second title. The way back isn't checked here but
  // in LeaveAttributes.
  if (Store()->isLimitState || (show && toAttribute)) return;
  // A move still under way is stopped, so that two routines don't pull at the same parts.
  if (bagAreaMove) control->StopRoutine(std::exchange(bagAreaMove, nullptr));
  toAttribute = show;
  if (show)
    TittleBar::ShowTittle(true,
                          {this,
                           [this] {
                             SoundManager::PlayUISound(BtnBack);
                             OnBagAreaMove(false);
                           }},
                          GetUIText("uiEquipBagScreen_lbTipAttribute"));
  else
    TittleBar::SetLittle(GetUIText("uiEquipBagInfo_lbTipEquip"));
  TittleBar::instance->ShowOrHideResources(false);
  bagAreaMove = control->StartRoutine(BagAreaMove(show));
}

void EquipBagScreen::LeaveAttributes() {
  if (!toAttribute) return;
  // The title bar's own back button only calls OnBagAreaMove. Coming from elsewhere, the entry
  // that was added with the attributes has to be taken off as well.
  OnBagAreaMove(false);
  TittleBar::PopCloseNoClick();
}
void EquipBagScreen::OnClickMoveToAttributes() {
  OnBagAreaMove(true);
  SoundManager::PlayUISound(ChangeEquipAndAttribute);
}
void EquipBagScreen::OnClickMoveToEquipbag() {
  LeaveAttributes();
  SoundManager::PlayUISound(ChangeEquipAndAttribute);
}

void EquipBagScreen::OnDragBagToAttributes(Vector2) {
  // The distance of the single drag step isn't used; the sign of PulledAside decides, below zero
  // for the bag and above zero for the attributes.
  const int32 side = PulledAside();
  if (side < 0) LeaveAttributes();
  if (!toAttribute && side > 0) OnBagAreaMove(true);
}

// Everything goes a little too far, and then some of it back.
Routine EquipBagScreen::BagAreaMove(bool show) {
  constexpr float kTime = 0.7f, kBackTime = 0.2f, kTooFar = 50;
  constexpr float kAway = 1500;  // beyond the widest display
  struct Way {
    Handle<PositionTween> tween;
    float y, attributes, attributesTooFar, bag, bagTooFar;  // where it stands, and how much further it goes first
  };
  auto& c = *control;
  // Each part has a place for either view. RoleEquipMove goes to 402 + 50 = 452 and back to 402
  // for the attributes, and to -50 and then 0 for the bag.
  const Way ways[] = {
      {c.RoleEquipMove, 0, 402, kTooFar, 0, -kTooFar},    {c.RoleShowAreaMove, 0, 152, kTooFar, -250, -kTooFar},
      {c.RoleInfoBasicMove, 0, 865, 0, 25, -kTooFar},     {c.BagPanelMove, -30, kAway, 0, 460, -kTooFar},
      {c.btnToAttributesMove, 35.2f, -kAway, 0, -655, 0}, {c.btnToEquipbagMove, 35.2f, 655, 0, kAway, 0},
      {c.BagRoleInfoMove, 0, -423, kTooFar, -kAway, 0},   {c.bgMove, 0, 86, 0, -316, 0}};
  auto move = [](const Way& way, float to, float seconds) {
    // Starts from where the part is now, so a move that was broken off turns round without a jump.
    way.tween->PlayFrom({way.tween->object->localPosition.x, way.y, 0}, {to, way.y, 0}, seconds);
  };
  for (auto& way : ways) move(way, show ? way.attributes + way.attributesTooFar : way.bag + way.bagTooFar, kTime);
  AWAIT(Seconds(kTime));
  // Tips of the attributes are closed only after these have slid away.
  if (!show) control->roleInfo->CloseAllTips();
  // Parts that didn't go too far stand in their place already.
  for (auto& way : ways)
    if ((show ? way.attributesTooFar : way.bagTooFar) != 0) move(way, show ? way.attributes : way.bag, kBackTime);
  AWAIT(Seconds(kBackTime));
  // The routine is done, so the next OnBagAreaMove has nothing to stop.
  bagAreaMove = nullptr;
}

// ---- Ways on

void EquipBagScreen::RuneBtnClick() {
  SoundManager::PlayUISound(BtnNormalClick);
  // The rune screen reads these shared values. They are emptied because it is opened here on its
  // own, not for a certain piece, and an earlier choice must not show up in it.
  RuneBagInfo::equipBagInfo = nullptr;
  RuneBagInfo::equipInfoVo = nullptr;
  RuneBagInfo::runeInfo = nullptr;
  RuneBagInfo::runePosInfo = nullptr;
  RuneBagInfo::runeBagInfoType = RuneBagInfoType::runeBtn;
  GameUIRoots::Open<RuneBagInfo>();
}
void EquipBagScreen::RCBtnClick() {
  SoundManager::PlayUISound(BtnNormalClick);
  GameUIRoots::Open<RecCollocateScreen>();
}

SCREEN(EquipBagScreen);
