/*
 * Lets a player pick a level from a sliding list and confirm it for the room. Init builds one item
 * per multiplayer nest, a click on an item goes through SelectLevel, and the confirm button writes
 * the level's id to the local network user. Selection and confirmation are kept apart, so closing
 * can undo a pick that was not confirmed.
 */
#include "features/rooms/hall/RoomLevelPanel.h"

#include "core/ExUIEvent.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/NetworkUserData.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

void RoomLevelItem::Fields(FieldList& f) { f("levelName", levelName)("select", select)("btnClick", btnClick); }
void RoomLevelItem::Init(Ptr<Data::Instance> instance, Handle<RoomLevelPanel> panel) {
  instData = instance;
  levelPanel = panel;
  levelName->SetText(GetUIText(instance->lv_name()));
  Select(false);
  BindClick(btnClick, On<&RoomLevelItem::OnClick>(this));
}
void RoomLevelItem::Select(bool on) { Show(select, on); }
void RoomLevelItem::OnClick() { levelPanel->SelectLevel(instData); }

void RoomLevelPanel::Fields(FieldList& f) {
  f("root", root)("tweener", tweener)("btnClose", btnClose)("btnConfig", btnConfig)("levelItem", levelItem);
  f("grid", grid)("levelDesc", levelDesc)("bossDrawing", bossDrawing);
}

void RoomLevelPanel::Init() {
  // A second call would add every row again, so a filled list ends it here.
  if (!items_.empty()) return;
  ::Show(levelItem, false);
  for (auto& row : DataManager::Instance()->GetInstancesByType(Proto::CS::IT_MultiplayerNest)) {
    items_.push_back(AddChild(grid->object, levelItem));
    items_.back()->Init(row, this);
  }
  grid->Reposition();
  BindClick(btnClose, On<&RoomLevelPanel::OnClickClose>(this));
  BindClick(btnConfig, On<&RoomLevelPanel::OnClickConfig>(this));
  tweener->onFinished.Set(On<&RoomLevelPanel::OnTweenFinished>(this));
}

void RoomLevelPanel::Open() {
  if (!selectItem && !items_.empty()) SelectLevel(items_[0]->InstData());
  Show(true);
}
void RoomLevelPanel::Show(bool isShow) {
  isTweenStart = isShow;
  ::Show(root, false);
  // Closing hides the content first and then shrinks the panel; the object itself stays active
  // until OnTweenFinished.
  if (!isShow) return tweener->PlayReverse();
  ::Show(object, true);
  // Puts the tween back at its start, so the panel opens from there even if it was left at another
  // width.
  tweener->Sample(0);
  tweener->PlayForward();
}
// After opening this reveals root; after closing it hides the whole object.
void RoomLevelPanel::OnTweenFinished() { ::Show(isTweenStart ? root : object, isTweenStart); }

void RoomLevelPanel::SelectLevel(Ptr<Data::Instance> instance) {
  // Matches by pointer, so the instance must be one that Init gave to an item. Null or a foreign
  // row leaves the selection as it is.
  auto found = std::ranges::find_if(items_, [&](auto& item) { return item->InstData() == instance; });
  if (found == items_.end()) return;
  // The first selection also becomes configInstance, which gives OnClickClose a level to return to
  // before anything is confirmed.
  if (selectItem)
    selectItem->Select(false);
  else
    configInstance = instance;
  selectItem = *found;
  selectItem->Select(true);
  levelDesc->SetText(GetUIText(instance->desc()));
  CommonUtil::LoadSprite("Prefab/UI/$LevelAndMap/$LevelPic/" + instance->lv_bosspic(), bossDrawing);
}

void RoomLevelPanel::OnClickClose() {
  Show(false);
  SelectLevel(configInstance);
}
void RoomLevelPanel::OnClickConfig() {
  if (!selectItem) return;
  GameNetPortal::Instance()->LocalUser()->SelectLevelId.Set(selectItem->InstData()->id());
  configInstance = selectItem->InstData();
}
