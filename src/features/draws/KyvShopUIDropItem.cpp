/*
 * Lets the player drag a token onto a button and treats the drop as a click on it. While the drag
 * lasts, OnDragDropMove keeps the token within its limits and notes the toggle under the pointer
 * in lastToggle; the release clicks that button, may play a shine there and puts the token back.
 * The shine is loaded at its first use and then kept in trans for later drops.
 */
#include "features/draws/KyvShopUIDropItem.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "engine/ui/Widgets.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using Bus = MessageDispatcher<UIMsg>;

void KyvShopUIDropItem::Start() {
  DragDropItem::Start();
  Bus::AddListener(UIMsg::HideDrawGuide, On<&KyvShopUIDropItem::OnHideDrawGuide>(this));
}
void KyvShopUIDropItem::OnDestroy() {
  // The shine hangs below a layout of the UI root, not below the token, so it has to be destroyed
  // separately.
  if (trans) Destroy(trans);
}
// A message without data counts as 1 and shows the effect; 0 hides it.
void KyvShopUIDropItem::OnHideDrawGuide(const Message<UIMsg>& message) { Show(drawEff, message.data.Or(1) != 0); }

void KyvShopUIDropItem::OnDragDropStart() {
  SoundManager::PlayUISound(UISoundID::SoulContractDrag);
  Show(drawEff, false);
  DragDropItem::OnDragDropStart();
}

// What the coordinate can still go; false when it is cut.
static bool Limit(float place, float least, float most, float& delta) {
  const float wanted = delta;
  // At 90 with a most of 100, a delta of 30 becomes 10 and the result is false. A delta that fits
  // is left untouched, which is why the exact comparison works.
  delta = place + delta > most ? most - place : place + delta < least ? least - place : delta;
  return delta == wanted;
}

void KyvShopUIDropItem::OnDragDropMove(Vector2 delta) {
  delta = {delta.x * moveRatio.x, delta.y * moveRatio.y};
  move = Limit(object->localPosition.y, minY, maxY, delta.y);
  // With a ratio of 0 the token can't move sideways, and minX and maxX are not consulted.
  if (moveRatio.x > 0 && !Limit(object->localPosition.x, minX, maxX, delta.x)) move = false;
  auto below = EventCamera::HoveredObject();
  if (below && below->GetAbove<DropContainer>()) {
    if (auto toggle = below->GetBelow<Toggle>()) {
      toggle->SetValue(true);
      haveToggle = true;
      if (lastToggle != target) lastToggle = toggle;
    }
  } else if (haveToggle && move) {
    haveToggle = false;
    target->SetValue(true);
    lastToggle = nullptr;
  }
  DragDropItem::OnDragDropMove(delta);
}

void KyvShopUIDropItem::OnDragDropRelease(Handle<SceneObject> surface) {
  if (!cloneOnDrag && lastToggle && lastToggle != target) {
    ExUIEvent::ExecuteClickEvents(lastToggle->object->Parent());
    if (!isTurntable) Shine();
  }
  // The base class gets no surface, whatever the token was dropped on. The position is reset after
  // this call, so that the reset has the last word.
  DragDropItem::OnDragDropRelease(nullptr);  // it belongs to none of them
  if (!cloneOnDrag) object->localPosition = {};
  target->SetValue(true);
  Show(drawEff, true);
}

void KyvShopUIDropItem::Shine() {
  // The position is read now, because loading may take a while; the callback then needs nothing
  // from the button.
  const Vector3 place = std::exchange(lastToggle, nullptr)->object->Position();
  if (trans) return ShineAt(place);
  AttachAsset("arts/effect/$2d_prefeb/$UI_DrawCard/$Ui_DrawCardEff/DrawPanel_DrawTen_Shine_eff.prefab",
              GameUIRoots::Instance->fixedLayout5, {this, [this, place](Handle<SceneObject> shine) {
                                                      SoundManager::PlayUISound(UISoundID::SoulContractDissolve);
                                                      // A second drop during the first load starts another
                                                      // one, so an earlier shine may already be here.
                                                      if (trans) Destroy(trans);
                                                      trans = shine;
                                                      ShineAt(place);
                                                    }});
}

void KyvShopUIDropItem::ShineAt(Vector3 place) {
  // Hidden while it moves, so that the effect starts afresh at the new place.
  Show(trans, false);
  trans->SetPosition(place);
  Show(trans, true);
  if (!tween) tween = trans->GetBelow<AlphaTween>(true);  // its own, which ends it
  if (!tween) return;
  tween->ResetToBeginning();
  tween->PlayForward();
}

void KyvShopUIDropItem::Fields(FieldList& f) {
  DragDropItem::Fields(f);
  f("moveRatio", moveRatio, Optional)("target", target)("tween", tween, Optional)("drawEff", drawEff, Optional);
  f("maxY", maxY, Optional)("minY", minY, Optional)("maxX", maxX, Optional)("minX", minX, Optional);
  f("isTurntable", isTurntable, Optional);
}
