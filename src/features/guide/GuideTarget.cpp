/*
 * Points the player at the widget that the current tutorial step names and moves on once it is
 * used. CloneControl finds the target from the step's row, puts a copy of it (of the light, for a
 * map point) into mBtnCloneParent and places arrow, light and texts; LateUpdate then keeps them in
 * place. Using the copy runs the target's own handlers, and OnCloneEvent decides whether the step
 * is over. mGoCtrl holds the real widget and mGoClone the copy; either may be null.
 */
#include "app/loading/LoadingPanel.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_guide.pb.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/ui/Widgets.h"
#include "features/forge/RuneBagInfo.h"
#include "features/forge/casting/CastingFurnaceScreen.h"
#include "features/guide/GuideMgr.h"
#include "features/guide/GuideTypes.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using enum GuideType;

// ---- Finding it

// Children are searched in order; the path may begin at any depth.
Handle<SceneObject> GuideMgr::FindTransform(Handle<SceneObject> root, std::string_view path) {
  // A segment need only lie somewhere below the one before it: "Bag/Icon" also finds
  // Bag/Cell/Icon. The search goes deep first, so a match inside an earlier child wins over a
  // later direct child.
  if (!root || path.empty()) return nullptr;
  const size_t slash = path.find('/');
  for (SceneObject* child : root->Children()) {
    const bool isHere = child->name == path.substr(0, slash);
    if (isHere && slash == path.npos) return child;
    if (auto found = FindTransform(child, isHere ? path.substr(slash + 1) : path)) return found;
  }
  return nullptr;
}

// Brings an item into the view of the list.
static void ShowItem(const Grid& grid, int32 index, bool isVertical) {
  // Measures how far the item's end lies past the view, counting one item per row or column. With
  // cells 100 high, index 5 and a view of 400, that is 600 - 400 = 200.
  auto list = grid.object->GetAbove<ScrollView>();
  const Vector2 seen = list->GetPanel()->ViewSize();
  const auto count = static_cast<float>(index + 1);
  const float beyond = isVertical ? grid.cellHeight * count - seen.y : grid.cellWidth * count - seen.x;
  // The distance counts from the start of the list, so earlier scrolling is undone first.
  list->ResetPosition();
  if (beyond > 0) list->MoveRelative(isVertical ? Vector3{0, beyond} : Vector3{-beyond, 0});
  list->RestrictWithinBounds();
  list->UpdateScrollBars();
}

// By its path, or by its name alone: the first one that shows.
template <class T>
static Handle<SceneObject> FindWith(const std::string& name) {
  auto found = CommonUtil::Find(name);
  // A name with a slash gets no second search; a bare name may still match an object that carries
  // a T below the UI root.
  if (found || name.find('/') != name.npos) return found;
  for (auto& part : GameUIRoots::Instance->object->GetAllBelow<T>())
    if (part->object->name == name) return part->object;
  return nullptr;
}

// The index starts at 0 and counts active items only: with the first of three hidden, 0 means the
// second. The grid is handed back even when the item or the path below it is missing.
static Handle<SceneObject> FindGridSubControl(const std::string& gridName, int32 index, std::string_view path,
                                              Handle<Grid>& grid) {
  auto object = FindWith<Grid>(gridName);
  grid = object ? object->Get<Grid>() : nullptr;
  if (!grid) return nullptr;
  auto items = grid->GetChildList();
  std::erase_if(items, [](auto& item) { return !item->ActiveSelf(); });
  if (index < 0 || index >= std::ssize(items)) return nullptr;
  return GuideMgr::FindTransform(items[static_cast<size_t>(index)], path);
}

// "0" means no widget. Grid types need three parts: "Bag,2,Icon" is Icon in the third active item
// of Bag. Finding a grid item also scrolls its list, so even a call made as a mere check can move
// it.
Handle<SceneObject> GuideMgr::FindGuildControl() const {
  const std::string& controls = mCurrentGuideData->controls();
  if (controls == "0") return nullptr;
  const auto type = static_cast<GuideControlType>(mCurrentGuideData->control_type());
  if (type == GuideControlType::Normal) return FindWith<Collider>(controls);
  const auto parts = Split(controls, ',');
  if (type == GuideControlType::WorldMapNode) return CommonUtil::Find(parts[0]);
  const int32 index = Ex::ParseInt(parts.at(1));
  Handle<Grid> grid;
  auto target = FindGridSubControl(parts[0], index, parts.at(2), grid);
  if (!target)
    Logger::Error(LoggerChannel::NORMAL_CHANNEL, "The tutorial misses an item of the grid ", parts[0], ": ", controls);
  else
    ShowItem(*grid, index, type == GuideControlType::GridVert);
  return target;
}

// Takes any row, not just the current one, and answers false for grid and map rows without
// searching.
bool GuideMgr::IsButtonSeen(const Data::Guide& row) {
  return static_cast<GuideControlType>(row.control_type()) == GuideControlType::Normal &&
         FindWith<Collider>(row.controls());
}

Handle<SceneObject> GuideMgr::FindTarget() const {
  const auto parts = Split(mCurrentGuideData->controls(), ',');
  // Parts left out count as 0.
  auto number = [&](size_t i) { return i < parts.size() ? Ex::ParseInt(parts[i]) : 0; };
  switch (Type()) {
    case GuideType_BagItemDataId:
      Store()->LstBagEquipOrderAssistSortById(number(0));
      return EquipBagScreen::GetItemBtnByDataId(number(0));
    case GuideType_SoucoreBagItemId: return SoulCoreBagScreen::GetItemBtnByDataId(number(0), number(1), number(2));
    case GuideType_RuneBagItemId: return RuneBagInfo::GetRuneBtnByDataId(number(0));
    case GuideType_StrengBagItemId:
      return parts.size() < 2 ? nullptr : CastingFurnaceScreen::GetEquipByDataId(number(0), number(1));
    // There is nothing to point at: the null makes CloneControl stop with the mask left on.
    case GuideType_LockScreenWhenNav: Show(spMask, true); return nullptr;
    default: return FindGuildControl();
  }
}

// ---- Showing it

void GuideMgr::CloneControl() {
  if (LoadingPanel::IsLoading) return;  // it would lie over that
  // OnCloneEvent compares this with the row's controls before it moves on, then clears it, so that
  // a step is left only once.
  curGuidefinshtypeParam = mCurrentGuideData->controls();
  const bool goesOnByClick = Type() == GuideType_NpcOnly || Type() == GuideType_PressAnyKeyContinue;
  Show(spMask->object->Find("hint"), goesOnByClick);
  if (Type() == GuideType_NpcOnly) return ShowNpcOnly();
  auto target = FindTarget();
  // bNewGuide keeps its value here, since the step has not been shown.
  if (!target) return;
  mGoCtrl = target;
  isLeft_ = false;
  joystick_ = true;
  Console::Info("The tutorial points at " + target->name);
  mBtnCloneParent->object->SetActive(true);
  target->SetActive(true);
  // The former copy must go before mGoClone is overwritten, or it would stay in the holder.
  if (mGoClone) Destroy(mGoClone);
  Type() == GuideType_LightWorldMapPoint ? CopyMapPoint() : CopyTarget();
  ShowPointers();
  Show(spMask, mCurrentGuideData->bforce());
  mGoCtrlIsUiToggle = static_cast<bool>(target->Get<Toggle>());
  // The copy takes over the target's handlers, among them the OnCloneEvent that CopyTarget has
  // just added. A toggle's are not taken over; OnAddEventClick switches the toggle itself.
  if (auto listener = mGoCtrlIsUiToggle ? nullptr : target->Get<EventListener>()) {
    auto copy = EventListener::Of(mGoClone);
    copy->onPress = listener->onPress;
    copy->onClick = listener->onClick;
  }
  // Comes after the assignment above, which would otherwise replace it.
  if (Type() == GuideType_LightWorldMapPoint) EventListener::Of(mGoClone)->onClick.Add(On<&GuideMgr::OnMapPoint>(this));
  if (auto drag = mGoClone->Get<DragScroll>()) drag->SetEnabled(false);
  bNewGuide = false;
}

// If the row names a widget, the speaker appears only when that widget is found; with "0" he
// appears at once.
void GuideMgr::ShowNpcOnly() {
  if (mCurrentGuideData->controls() != "0" && !FindGuildControl()) return;
  Show(goArraw, false);
  Show(lbArrowText, false);
  ShowNpcText();
  auto& clicks = EventListener::Of(spMask->object)->onClick;
  // Removing first keeps a single subscription when the step is shown again; two could move on
  // twice with one click.
  clicks.Remove(On<&GuideMgr::OnNpcEvent>(this));
  clicks.Add(On<&GuideMgr::OnNpcEvent>(this));
  Show(spMask, true);
  bNewGuide = false;
}

// The name matters later, as OnCloneEvent compares it with the row's controls. The pose is reset
// so that place, turn and size come from the holder.
static void PutInto(Handle<SceneObject> copy, const std::string& name) {
  copy->name = name;
  copy->ResetLocalPose();
  copy->SetActive(true);
}

// Here the light's first child is copied, not the map point, and its tweens are stopped so that it
// stays still. The holder gets a box of 100 to take clicks.
void GuideMgr::CopyMapPoint() {
  auto& holder = *mBtnCloneParent->object;
  mGoClone = goLight->Child(0)->Copy(&holder);
  holder.localRotation = {};
  holder.localScale = Vector3::one * 0.8f;
  SetObject3DPosition(&holder);
  PutInto(mGoClone, mGoCtrl->name);
  mGoClone->GetOrAdd<BoxCollider>();
  holder.GetOrAdd<BoxCollider>()->size = Vector3::one * 100;
  if (auto tween = mGoClone->Get<ScaleTween>()) tween->SetEnabled(false);
  if (auto tween = mGoClone->Get<AlphaTween>()) tween->SetEnabled(false);
}

void GuideMgr::CopyTarget() {
  auto& holder = *mBtnCloneParent->object;
  mGoClone = mGoCtrl->Copy(&holder);
  PutInto(mGoClone, mGoCtrl->name);
  holder.localRotation = mGoCtrl->localRotation;
  auto& clicks = EventListener::Of(mGoCtrl)->onClick;
  // The real widget is subscribed to as well, so using it directly also counts for the step.
  clicks.Remove(On<&GuideMgr::OnCloneEvent>(this));
  clicks.Add(On<&GuideMgr::OnCloneEvent>(this));
  CoverTarget();
  auto box = holder.GetOrAdd<BoxCollider>();
  // The holder's box is 100 wider than the widget's: 200 by 80 becomes 300 by 80. The copy's own
  // box is emptied only after its size is read, and then no longer competes for clicks.
  if (auto own = mGoClone->Get<BoxCollider>()) {
    box->size = own->size + Vector3(100, 0, 0);
    box->center = own->center;
    own->size = {};
  } else {
    box->size = Vector3::one * 300;
    box->center = {};
  }
}

// Wherever it moves, and as large as it is shown there.
void GuideMgr::CoverTarget() {
  // Dividing by the parent's world scale turns the target's world scale into a local one: 0.01
  // under a parent of 0.005 gives 2. Only x is used, which presumes an evenly scaled parent.
  auto& holder = *mBtnCloneParent->object;
  holder.SetPosition(mGoCtrl->Position());
  holder.localScale = mGoCtrl->Scale() / holder.Parent()->Scale().x;
}

// Each step says one thing, beside its arrow or the speaker. Keys and language may change meanwhile.
void GuideMgr::WriteText() {
  // With an empty text the labels keep what they said before.
  if (!mCurrentGuideData || mCurrentGuideData->guide_text().empty()) return;
  for (auto& label : {lbNpcText, lbArrowText}) SetTxt(label, GetUIText(mCurrentGuideData->guide_text()));
}

void GuideMgr::ShowNpcText() {
  auto& row = *mCurrentGuideData;
  Show(goNpc, true);
  goNpc->localPosition = {static_cast<float>(row.head_posx()), static_cast<float>(row.head_posy()), 0};
  Show(lbNpcText, true);
  WriteText();
  lbNpcText->object->localPosition = {static_cast<float>(row.text_posx()), static_cast<float>(row.text_posy()), 0};
}

// The ring takes the size of the button that it stands around, and the finger points at its upper edge.
static void Surround(const SceneObject& button, const SceneObject& light) {
  auto box = button.Get<BoxCollider>();
  auto ring = light.FindBelow("ring"), edge = light.FindBelow("edge");
  if (!box || !ring || !edge) return;
  constexpr float kMargin = 12;
  // Converts from the button's space to the light's, so their scales may differ; subtracting the
  // middle leaves half the size. At equal scale a box of 200 by 80 gives half = (100, 40), a ring
  // of 224 by 104 and the edge at y = 52.
  auto at = [&](float side) { return light.InverseTransformPoint(button.TransformPoint(box->size * side)); };
  const Vector3 half = at(0.5f) - at(0);
  ring->Get<Sprite>()->SetSize(ToInt(2 * (half.x + kMargin)), ToInt(2 * (half.y + kMargin)));
  edge->localPosition.y = half.y + kMargin;
}

// Shows one pointer by the step's type and hides the other parts first, so that nothing of the
// last step remains. Types not listed leave everything as it stands.
void GuideMgr::ShowPointers() {
  auto& row = *mCurrentGuideData;
  enum class Pointer { None, Arrow, Light } pointer = Pointer::None;
  switch (Type()) {
    case GuideType_BagItemDataId:
    case GuideType_SoucoreBagItemId:
    case GuideType_RuneBagItemId:
    case GuideType_StrengBagItemId:
    case GuideType_ArrowOnly:
    case GuideType_ArrowAndNpc: pointer = Pointer::Arrow; break;
    case GuideType_ShowLight:
    case GuideType_GemPlateItemDataId:
    case GuideType_LightWorldMapPoint:
    case GuideType_PressAnyKeyContinue: pointer = Pointer::Light; break;
    default: return;
  }
  Show(goNpc, false);
  Show(lbNpcText, false);
  Show(lbArrowText, false);
  Show(goArraw, pointer == Pointer::Arrow);
  Show(goLight, pointer == Pointer::Light);
  if (pointer == Pointer::Light) {
    if (Type() != GuideType_LightWorldMapPoint) Surround(*mGoCtrl, *goLight);
    PlayLightTween();
    SetObjectPositon(goLight, Type() == GuideType_LightWorldMapPoint);
    if (Type() != GuideType_PressAnyKeyContinue || row.guide_text().empty() || row.guide_text() == "0") return;
    ShowNpcText();
    // ShowNpcText brings the speaker along, but here his words stand alone.
    return Show(goNpc, false);
  }
  if (Type() == GuideType_ArrowAndNpc) {
    SetObjectPositon(goArraw);
    return ShowNpcText();
  }
  // Bag steps ignore the row's arrow place and rotation.
  Type() == GuideType_ArrowOnly ? SetObjectPositon(goArraw) : PlaceInBag();
  Show(lbArrowText, true);
  WriteText();
  lbArrowText->object->localPosition = {static_cast<float>(row.text_posx()), static_cast<float>(row.text_posy()), 0};
}

// The arrow stands below the cell, which itself is hardly copied.
void GuideMgr::PlaceInBag() {
  if (auto none = mGoClone->Find("None")) Destroy(none);
  goArraw->SetLocalEulerAngles({0, 0, 180});
  // Copying a local position lines up only while arrow and holder share the same parent space.
  const Vector3 place = mBtnCloneParent->object->localPosition;
  goArraw->localPosition = {place.x, place.y - 80, 0};
  if (auto sprite = mGoClone->Get<Sprite>()) sprite->color.a = 0.02f;
}

// With arrow_postype 1 the offset counts from the target, with 0 from the parent's origin; other
// values change only the rotation. Each call starts from the anchor, so repeated ones from
// LateUpdate do not add up: a target at (300, -120) and an offset of (0, 60) give (300, -60) every
// time.
void GuideMgr::SetObjectPositon(Handle<SceneObject> pointer, bool isIn3D) {
  if (!pointer || !mCurrentGuideData || (isIn3D && !mGoCtrl)) return;
  auto& row = *mCurrentGuideData;
  pointer->SetLocalEulerAngles({0, 0, static_cast<float>(row.arrow_rotation())});
  Vector3 from;
  if (row.arrow_postype() == 1) {
    if (isIn3D)
      FollowOnScreen(pointer, mGoCtrl->Position());
    else
      pointer->SetPosition(mBtnCloneParent->object->Position());
    // Read back after the world position is set, because the offset is in the parent's local
    // units.
    from = pointer->localPosition;
  } else if (row.arrow_postype() != 0) {
    return;
  }
  pointer->localPosition = {from.x + static_cast<float>(row.arrow_posx()),
                            from.y + static_cast<float>(row.arrow_posy()), 0};
}

void GuideMgr::PlayLightTween() {
  lightEffTween->resetOnPlay = true;
  lightEffTween->Play(true);
}

// What the player has opened meanwhile may lie over the button.
bool GuideMgr::IsTargetCovered() const {
  auto camera = EventCamera::Main();
  auto own = mGoCtrl ? mGoCtrl->GetAbove<Panel>() : nullptr;
  if (!own || !camera || spMask->object->ActiveSelf()) return false;
  const Vector3 place = camera->WorldToScreenPoint(mGoCtrl->Position());
  // Pairs compare sortingOrder first and depth only when that is equal: (2, 10) lies above (1,
  // 50). Equal height does not count as covering.
  auto height = [](const Panel& panel) { return std::pair(panel.sortingOrder, panel.depth); };
  return std::ranges::any_of(
      Physics::RaycastAll(camera->ScreenPointToRay({place.x, place.y}), camera->farClipPlane, camera->cullingMask),
      [&](auto& hit) {
        // The tutorial's own panels are left out, and a hit counts only where the panel's clipping
        // lets it show.
        auto panel = hit.collider->object->template GetAbove<Panel>();
        return panel && !panel->object->IsChildOf(object) && height(*panel) > height(*own) &&
               panel->IsInClip(hit.point);
      });
}

// The parents are hidden, not the parts, so each part keeps its own active state for when the
// target is free again. This object itself is spared, as that would switch off the whole tutorial.
void GuideMgr::LateUpdate() {
  const bool isHidden = IsTargetCovered();
  for (auto& part : {mBtnCloneParent->object, goLight})
    if (auto holder = part->Parent(); holder && holder != object) holder->SetActive(!isHidden);
  if (mGoClone && mGoCtrl) trackLight3DPosition ? SetObject3DPosition(mBtnCloneParent->object) : CoverTarget();
  if (trackLightPosition) {
    if (mGoCtrl) Surround(*mGoCtrl, *goLight);  // it may still grow, as the map does when it opens
    SetObjectPositon(goLight);
  }
  if (trackArrowPosition) SetObjectPositon(goArraw);
  if (trackLight3DPosition) SetObject3DPosition(goLight);
}

// ---- Using it

void GuideMgr::OnAddEventClick(Handle<SceneObject>) {
  // Taken before any handler runs, since one may lead to another step and replace both.
  auto target = mGoCtrl, copy = mGoClone;
  auto handlers = [](Handle<SceneObject> object) -> Event<Handle<SceneObject>> {
    auto listener = object ? object->Get<EventListener>() : nullptr;
    return listener ? listener->onClick : Event<Handle<SceneObject>>();
  };
  // A toggle's handlers receive the toggle; other handlers receive the copy, and the copy's own
  // serve if the target has none.
  if (target && mGoCtrlIsUiToggle) {
    target->Get<Toggle>()->SetValue(true);
    handlers(target)(target);
  } else {
    auto clicks = handlers(target);
    (clicks.IsEmpty() ? handlers(copy) : clicks)(copy);
  }
  OnCloneEvent(nullptr);
}

// The component is told by its type's name, so renaming that type would end the message without an
// error.
void GuideMgr::OnMapPoint() {
  for (auto* component : mGoCtrl->Components())
    if (component->Type().name == "WorldMapProperty")
      MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_WorldMapClickLevel, 0, Handle<Component>(component));
}

void GuideMgr::OnAddEventPress(Handle<SceneObject>, bool pressed) {
  auto listener = mGoCtrl ? mGoCtrl->Get<EventListener>() : nullptr;
  if (!listener || listener->onPress.IsEmpty()) return;
  // Asked before the press handler runs, as that may change the events. While CopyTarget's
  // OnCloneEvent is subscribed, onClick is not empty and the step ends by the click instead.
  const bool isPressOnly = listener->onClick.IsEmpty();
  listener->onPress(mGoClone, pressed);
  if (isPressOnly) OnCloneEvent(nullptr);
}

void GuideMgr::OnCloneEvent(Handle<SceneObject>) {
  if (!mCurrentGuideData) return;
  auto& row = *mCurrentGuideData;
  if (mGoClone && mGoClone->name == row.controls()) DestroyNow(mGoClone);
  joystick_ = false;
  // A step that ends by something else than a click stays current; only light and copy are hidden.
  if (!EndsByClick(row)) {
    Show(goLight, false);
    Show(mBtnCloneParent, false);
  } else if (!curGuidefinshtypeParam.empty() && curGuidefinshtypeParam == row.controls()) {
    // Cleared before moving on: if the next step is shown within that call, clearing later would
    // wipe its value.
    curGuidefinshtypeParam.clear();
    CheckNextGuideStep();
  }
}

void GuideMgr::OnTargetEvent(Handle<SceneObject> button) {
  if (!mCurrentGuideData) return;
  // Clearing finds its widget through the current row, so it must come before the step changes.
  if (button->name == mCurrentGuideData->guide_finish_type_param()) ClearShowControlGuide();
  CheckNextGuideStep();
}

void GuideMgr::OnNpcEvent(Handle<SceneObject> mask) {
  if (!mCurrentGuideData) return;
  // Unsubscribing first lets one click move on by one step only.
  EventListener::Of(mask)->onClick.Remove(On<&GuideMgr::OnNpcEvent>(this));
  CheckNextGuideStep();
}

void GuideMgr::ClearShowControlGuide() {
  if (auto button = std::exchange(shownButton_, nullptr))
    EventListener::Of(button)->onClick.Remove(On<&GuideMgr::OnTargetEvent>(this));
  // The widget is moved far out of sight; its active state does not change.
  if (mCurrentGuideData && Type() == GuideType_ShowControls)
    if (auto target = FindGuildControl()) target->localPosition = Vector3::one * 10000;
  ResetMaskSizeTemp();
}

// ---- A mask of another size

static void Resize(Sprite& mask, Vector2 size) {
  // Picture and collider change together, so that clicks are caught just where the mask is seen.
  mask.SetSize(ToInt(size.x), ToInt(size.y));
  if (auto box = mask.Get<BoxCollider>()) box->size = {size.x, size.y, 0};
}
// With add, calls build up: a width of 1000 plus 100 twice is 1200. Only the first call stores the
// original, so ResetMaskSizeTemp returns to 1000 however many came between.
void GuideMgr::SetMaskSizeTemp(Vector3 position, Vector2 size, bool add) {
  const Vector2 present(static_cast<float>(spMask->Width()), static_cast<float>(spMask->Height()));
  if (!std::exchange(maskSizeChangeTemp, true)) {
    spMaskPosOri = spMask->object->localPosition;
    spMaskSizeOri = present;
  }
  spMask->object->localPosition = add ? spMask->object->localPosition + position : position;
  Resize(*spMask, add ? present + size : size);
}
// Does nothing unless the mask was changed, so ClearShowControlGuide can call it every time.
void GuideMgr::ResetMaskSizeTemp() {
  if (!std::exchange(maskSizeChangeTemp, false)) return;
  spMask->object->localPosition = spMaskPosOri;
  Resize(*spMask, spMaskSizeOri);
}
