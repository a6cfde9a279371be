/*
 * Fills the table with copies of btnTemple, one for each row of the data, whose click sends a
 * command with the row's id; AddBtn puts extra buttons with their own callback before them.
 */
#include "tools/GMBottonControl.h"

#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/data_gm_button.pb.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "net/send/GMCommands.h"
#include "ui/SmallWords.h"

void GMBottonInfo::Fields(FieldList& f) { f("lbName", lbName); }
void GMBottonControl::Fields(FieldList& f) { f("btnTemple", btnTemple)("table", table); }

void GMBottonInfo::Init(const Data::GmButton& info) {
  dataId = info.id();
  lbName->SetText(info.name());
  BindClick(object, On<&GMBottonInfo::onClick>(this));
}

// The row with id 7 sends "1 7".
void GMBottonInfo::onClick() { CClientSendMessage::SendGMCommandReq("1 " + std::to_string(dataId)); }

void GMBottonControl::Init() {
  for (auto& row : DataManager::Instance()->GetGMButtons()) AddChild(table->object, btnTemple)->Init(*row);
  table->Reposition();
}

Handle<GMBottonInfo> GMBottonControl::AddBtn(const std::string& name, Action<Handle<SceneObject>> eventCallback) {
  // Init isn't called on this copy, so its click is bound to eventCallback and not to onClick.
  auto button = AddChild(table->object, btnTemple);
  button->object->SetAsFirstSibling();
  button->lbName->SetText(name);
  BindClick(button->object, eventCallback);
  table->Reposition();
  return button;
}
