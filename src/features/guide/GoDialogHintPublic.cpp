/*
 * Shows a hint box from one row of the fight guide. Show fills the box, splits the text into pages
 * and starts a timer for mere advice; ClickNextBtn moves indexDesc on and ShowPage draws the page
 * it points at. Close runs the end action and hides the box, whether the timer or a caller asks
 * for it. A second, simpler box only switches its labels.
 */
#include "features/guide/GoDialogHintPublic.h"

#include "core/ExUIEvent.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_fight_guide.pb.h"
#include "engine/ui/Widgets.h"
#include "lang/Text.h"
#include "player/input/CustomInputManager.h"
#include "ui/SmallWords.h"

void GoDialogHintPublic::Awake() {
  CustomInputManager::Instance()->OnChange.Add(On<&GoDialogHintPublic::ShowPage>(this));
}

void GoDialogHintPublic::Show(Ptr<Data::FightGuide> row, Action<> ended, Action<> started) {
  ::Show(iconKey, false);
  endActionCallBack = std::move(ended);
  object->SetActive(true);
  icon->spriteName = row->head();
  lbName->SetText(GetUIText(row->head_name()));
  // The text "a|b|c" makes three pages, each a key that ShowPage looks up.
  descs = Split(row->desc(), '|');
  indexDesc = 0;
  ShowPage();
  BindClick(nextBtn, On<&GoDialogHintPublic::ClickNextBtn>(this));
  const Vector2 offset = Ex::ParseVector2(row->window_offset());
  object->localPosition = {offset.x, offset.y, 0};
  Frame(*row);
  started();
  shown_++;
  // A row without a guide message is advice and gets the timer; others stay until Close is called.
  isAdvice = row->guide_msg().empty();
  if (!isAdvice) return;
  // The timer remembers which showing it belongs to. If it was set in the 4th and the 5th has
  // begun, 4 is not 5 and the newer hint stays open.
  TimerBehaviour::After(static_cast<float>(row->close_timer()), Action<>(this, [this, shown = shown_] {
                          if (shown == shown_) Close();
                        }));
}

void GoDialogHintPublic::Frame(const Data::FightGuide& row) {
  auto target = CommonUtil::Find(row.select_object());
  auto widget = target ? target->Get<Widget>() : nullptr;
  ::Show(selectKuang, static_cast<bool>(widget));
  // Without a name that leads to a widget there is nothing to surround, and the frame stays
  // hidden.
  if (!widget) return;
  const Vector2 more = Ex::ParseVector2(row.object_offset());
  selectKuang->object->SetPosition(target->Position());
  // The offset enlarges the frame and does not move it: a widget of 100 by 40 with an offset of
  // 20, 10 gets a frame of 120 by 50.
  selectKuang->SetSize(widget->Width() + ToInt(more.x), widget->Height() + ToInt(more.y));
}

void GoDialogHintPublic::ClickNextBtn(Handle<SceneObject>) {
  // Adding to the index, not subtracting from the size, keeps this right for an empty list, where
  // an unsigned size() - 1 would wrap round. On the last page a click does nothing.
  if (indexDesc + 1 >= descs.size()) return;
  indexDesc++;
  ShowPage();
}

void GoDialogHintPublic::ShowPage() {
  // A change of input may call this before the first Show, when there are no pages yet.
  if (descs.empty()) return;
  lbDesc->SetText(GetUIText(descs[indexDesc]));
  nextBtn->SetActive(indexDesc + 1 < descs.size());
}

void GoDialogHintPublic::Close() {
  // Taken out before it runs, so an end action that calls Close itself finds nothing left to run.
  std::exchange(endActionCallBack, nullptr)();  // whoever closes it again has had it
  object->SetActive(false);
}

void GoDialogHintPublic::SetWinKeyTip(InputEventId inputEventId) {
  // Call this after Show, which hides the key picture each time.
  if (!object->ActiveSelf()) return;
  if (!iconKey) return Console::Info("The hint has no place for a key");
  const std::string key = CustomInputManager::Instance()->KeyCap(inputEventId);
  if (key.empty()) return Console::Info("No key is bound to event " + std::to_string(static_cast<int32>(inputEventId)));
  ::Show(iconKey, true);
  iconKey->spriteName = key;
}

void GoDialogHintPublic::Fields(FieldList& f) {
  f("icon", icon)("lbName", lbName)("lbDesc", lbDesc)("nextBtn", nextBtn)("selectKuang", selectKuang);
  f("iconKey", iconKey, Optional);
}

void GoDialog_demohint_1::Set() {
  for (auto& text : {LbDialog_letf, LbDialog_right}) ::Show(text, true);
  for (auto& text : {LbDialog_pc_left, LbDialog_pc_light}) ::Show(text, false);
}
void GoDialog_demohint_1::Fields(FieldList& f) {
  // A box may lack the heads, but the four labels are not optional, as Set switches them all.
  f("Icon_letf", Icon_letf, Optional)("Icon_right", Icon_right, Optional);
  f("LbDialog_letf", LbDialog_letf)("LbDialog_right", LbDialog_right);
  f("LbDialog_pc_left", LbDialog_pc_left)("LbDialog_pc_light", LbDialog_pc_light);
}
