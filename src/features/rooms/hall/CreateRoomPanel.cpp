/*
 * Takes the settings of a new room and checks them against the host's own level and fight force.
 * Toggles show and hide the inputs, and the checks go by that visibility: a hidden input passes
 * whatever text it still holds. The mode's name comes from the property that BaseRoomPanel::Open
 * sets before Show.
 */
#include "features/rooms/hall/CreateRoomPanel.h"

#include "com/com_role.pb.h"
#include "core/common/Typed.h"
#include "data/Language.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/RoomScreen.h"
#include "lang/Numbers.h"
#include "net/NetDataMgr.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/UINetWaitting.h"

void CreateRoomPanel::Fields(FieldList& f) {
  f("iptRoomName", iptRoomName)("lbBattleMode", lbBattleMode)("btnGrid", btnGrid)("btnSetPassword", btnSetPassword);
  f("btnSetLevel", btnSetLevel)("btnSetPower", btnSetPower)("btnSetHonorFight", btnSetHonorFight)("iptGrid", iptGrid);
  f("iptPassword", iptPassword)("iptLevel", iptLevel)("iptPower", iptPower)("iptHonorFight", iptHonorFight);
  f("btnCreateRoom", btnCreateRoom);
}

std::string CreateRoomPanel::TittleContext() const { return GetUIText("创建房间"); }

void CreateRoomPanel::Show() {
  BaseRoomPanel::Show();
  SetBattleMode(lbBattleMode);
}
void CreateRoomPanel::SetRoomName(const std::string& name) { iptRoomName->SetValue(name); }

void CreateRoomPanel::BindUIListener() {
  auto bind = [this](Handle<Toggle> toggle, Handle<InputField> input) {
    // toggle and input are captured by value, as the click comes after bind has returned.
    BindClick(toggle, {this, [=, this] {
                         ::Show(input, toggle->Value());
                         // Closes the gap that a hidden input leaves, or makes room for one that
                         // is back.
                         iptGrid->Reposition();
                       }});
  };
  bind(btnSetPassword, iptPassword);
  bind(btnSetLevel, iptLevel);
  bind(btnSetPower, iptPower);
  bind(btnSetHonorFight, iptHonorFight);
  BindClick(btnCreateRoom, On<&CreateRoomPanel::OnClickCreateRoom>(this));
}

bool CreateRoomPanel::IsInputContextEmpty(Handle<InputField> input) const {
  // Spaces alone count as empty.
  return input->object->ActiveSelf() && Trim(input->Value()).empty();
}
bool CreateRoomPanel::IsInputContextLegal(Handle<InputField> input, int32 target) const {
  // The host has to meet his own limit: at level 30, an input of 30 passes and 31 fails. Text that
  // isn't an int32 fails too, after a tip of its own.
  if (!input->object->ActiveSelf()) return true;
  auto number = ParseNumber<int32>(input->Value());
  if (!number) Tip("PushTipInputIsIllegal", {CommonUtil::Typed(input->Value())});
  return number && target >= *number;
}

void CreateRoomPanel::OnClickCreateRoom(Handle<SceneObject>) {
  // The first failed check ends the call with its own message. Emptiness is tested before the
  // number, or an empty level would be reported as illegal input.
  if (IsInputContextEmpty(iptRoomName)) return Refuse("PushTipRoomNameContEmpty");
  if (IsInputContextEmpty(iptPassword)) return Refuse("PushTipRoomPasswordContEmpty");
  if (IsInputContextEmpty(iptLevel)) return Refuse("PushTipRoomNeedLevelContEmpty");
  if (!IsInputContextLegal(iptLevel, Store()->RoleBaseInfo->level())) return Refuse("PushTipSelfLevelUnderSetting");
  if (IsInputContextEmpty(iptPower)) return Refuse("PushTipRoomNeedForceContEmpty");
  if (!IsInputContextLegal(iptPower, Store()->FightForce())) return Refuse("PushTipSelfForceUnderSetting");
  UINetWaitting::WaitForSeconds(RoomScreen::ROOM_NET_WAITING_TAG, 15, nullptr, true);
}
