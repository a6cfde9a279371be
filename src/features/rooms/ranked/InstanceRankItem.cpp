/*
 * Clones the icon that this component sits on, fills the clone with an item and marks rewards
 * given only the first time. The short copy makes an active clone with its click bound; the long
 * one builds on it.
 */
#include "features/rooms/ranked/InstanceRankItem.h"

#include "engine/physics/Collider.h"
#include "engine/ui/Sprite.h"
#include "features/items/ItemShowCompent.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

Handle<InstanceRankItem> InstanceRankItem::CopyInstanceRankItem() const {
  auto copy = object->Copy();
  copy->SetActive(true);
  copy->Get<ItemShowCompent>()->BindClick();
  return copy->Get<InstanceRankItem>();
}

Handle<InstanceRankItem> InstanceRankItem::CopyInstanceRankItem(int32 id, int32 num, Handle<SceneObject> p, bool click,
                                                                bool showName, bool _active) const {
  auto copy = CopyInstanceRankItem();
  auto icon = copy->Get<ItemShowCompent>();
  icon->SetItemIcon(id, num, p, showName, _active);
  icon->btnIcon->Get<Collider>()->SetEnabled(click);  // else a click goes to what the icon lies on
  return copy;
}

void InstanceRankItem::SetIsFirstDrop(bool isFirst) {
  Show(isFirstDrop, false);
  if (!isFirst || !isFirstDrop) return;
  // The mark appears from the callback handed to PictureSwitch, which holds the mark itself and
  // needs nothing of this component.
  CommonUtil::PictureSwitch(isFirstDrop, "pic_Rank_ShouTong", [mark = isFirstDrop] { Show(mark, true); });
}

void InstanceRankItem::Fields(FieldList& f) { f("isFirstDrop", isFirstDrop, Optional); }
