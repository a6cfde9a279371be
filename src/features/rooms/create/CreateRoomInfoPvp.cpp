/*
 * Sets up a duel, either as a new room or as a change to the player's own. Refresh builds the mode
 * picker and two rules for joining, then loads the limits of the last setting into them. SetModify
 * comes after it and fills in the mode, name and password of the room that stands. From there
 * isModify decides the way: both check the limits and send what Wanted gathers, but a change skips
 * the base's path for a new room.
 */
#include "features/rooms/create/CreateRoomInfoPvp.h"

#include <algorithm>

#include "core/Logger.h"
#include "data/Language.h"
#include "engine/physics/Collider.h"
#include "features/rooms/create/CreateRoomInfoControl.h"
#include "features/rooms/create/CreateRoomInfoScreen.h"
#include "features/session/MultiplayManager.h"
#include "ui/SmallWords.h"

void CreateRoomInfoPvp::Refresh() {
  Logger::Log(LoggerChannel::UI_CHANNEL, "The room of a duel is set up");
  auto& c = *Control();
  for (auto& row : {c.monsterLevel, c.getScoreSpeed, c.levelLimit, c.maxLayer}) Show(row, false);
  c.lbSwitchTitle->SetText(GetUIText("uiModeSelect"));

  Offers modes;
  // The value is the size before the entry is added, so the modes get 0, 1 and 2, which are also
  // their places in diffItems.
  for (const char* name : {"PvpFairAttrMode", "PvpRealAttrMode", "PvpFairMode"})
    modes.emplace_back(static_cast<int32>(modes.size()),
                       GetUIText(name) + GetUIText("uiColon") + GetUIText(std::string(name) + "Tips"));
  // selectPvpMode is read when the lambda runs, so a mode that SetModify sets after Refresh can
  // still be the one shown.
  CenterAfterLayout(c.diffCenter, 0.5f, [this] { return diffItems[static_cast<size_t>(selectPvpMode)]; });
  Fill(diffItems, c.diffGrid, c.diffItem, modes);
  for (auto& item : diffItems) item->txt->SetWidth(528);

  Show(c.diffSV, true);
  c.diffSV->GetPanel()->clipRegion = {0, 0, 500, 253};
  Show(c.layerSV, false);
  Show(c.layer2SV, false);
  // Only after the other two pickers are hidden, so that the grid is laid out for what is left.
  c.SelectGridSv->Reposition();
  auto touch = c.diffSVDrag->Get<BoxCollider>();
  touch->center = {85, 0, 0};
  touch->size = {500, 250, 0};
  Show(c.diffSVDrag, true);
  Show(c.layerSVDrag, false);
  Show(c.layerSVDrag2, false);

  fightLimitItem = AddRule("uiSoulForceLimit", 0);
  lvLimitItem = AddRule("uiLevelLimit", 1);
  c.tableLimit->Reposition();
  // Has to follow AddRule, because it writes into the two items made there.
  LoadSetting();
}

void CreateRoomInfoPvp::LoadSetting() {
  auto room = MultiplayManager::Instance()->GetRoomSetting();
  if (!room) return;
  lvLimitItem->Set(room->MatchingMinLevel, room->MatchingMaxLevel);
  fightLimitItem->Set(room->MatchingFightForce, room->MatchingFightForceMax);
}

void CreateRoomInfoPvp::SetModify(bool isModified) {
  isModify = isModified;
  auto room = MultiplayManager::Instance()->GetRoomSetting();
  if (!isModify || !room) return;
  // The mode becomes an index into diffItems, so a stored -1 turns into 0, and anything from Max
  // up into Max - 1.
  selectPvpMode = PvpAttrType{std::clamp(room->PvpMode, 0, static_cast<int32>(PvpAttrType::Max) - 1)};
  Control()->roomName->SetValue(room->RoomName);
  Control()->password->SetValue(room->RoomPasswordLock);
}

void CreateRoomInfoPvp::OndiffCenter(Handle<SceneObject> obj) {
  const int32 num = obj->Get<CreateRoomDiffItem>()->num;
  // A number outside the enum leaves the last mode as it was and only bars the way;
  // CheckCreateLegitimacy then refuses.
  canEnterMode = num < static_cast<int32>(PvpAttrType::Max);
  if (canEnterMode) selectPvpMode = PvpAttrType{num};
}

bool CreateRoomInfoPvp::CheckCreateLegitimacy() {
  auto refuse = [](const char* reason) {
    Tip(reason);
    return false;
  };
  if (!canEnterMode) return refuse("PushTipPvpTheModeNotOpen");
  // From 30 to 20 is refused, from 30 to 30 is fine, and from 30 to 0 has no upper limit. An empty
  // field reads as 0 and so sets no limit either.
  const auto isUpsideDown = [](const CreateRoomRuleItem& limits) {  // without a highest one any will do
    return limits.Max() > 0 && limits.Max() < limits.Min();
  };
  if (isUpsideDown(*lvLimitItem)) return refuse("PushTipPvpSettingLevelMaxContLessMin");
  if (isUpsideDown(*fightLimitItem)) return refuse("PushTipPvpSettingForceMaxContLessMin");
  // For a change only the password is checked, as the screen locks the name field meanwhile.
  return isModify ? IsFitForInvitations(*Control()->password) : CreateRoomInfo::CheckCreateLegitimacy();
}

void CreateRoomInfoPvp::OnClickCreateRoom(Handle<SceneObject> obj) {
  isModify ? ChangeRoomSetting() : CreateRoomInfo::OnClickCreateRoom(obj);
}

CustomRoomProperty CreateRoomInfoPvp::Wanted() const {
  CustomRoomProperty room;
  room.RoomName = RoomName();
  room.RoomPasswordLock = Password();
  room.MaxRoomNum = 2;
  room.PvpMode = static_cast<int32>(selectPvpMode);
  room.MatchingMinLevel = lvLimitItem->Min();
  room.MatchingMaxLevel = lvLimitItem->Max();
  room.MatchingFightForce = fightLimitItem->Min();
  room.MatchingFightForceMax = fightLimitItem->Max();
  return room;
}
void CreateRoomInfoPvp::StartGame() {
  const CustomRoomProperty room = Wanted();
  screen->OnClose();
  MultiplayManager::Instance()->PvpStartHostConnect(room);
}
void CreateRoomInfoPvp::ChangeRoomSetting() {
  if (!CheckCreateLegitimacy()) return;
  // Read before OnClose, while the fields are still on show.
  const CustomRoomProperty room = Wanted();
  screen->OnClose();
  MultiplayManager::Instance()->PvpChangeHostConnect(room);
}
void CreateRoomInfoPvp::CloseBtn(Handle<SceneObject> obj) {
  CreateRoomInfo::CloseBtn(obj);
  // The flag is cleared as it is read, so a change lasts for one opening only.
  if (!std::exchange(isModify, false)) MultiplayManager::Instance()->PopUI(true);  // a room that stands keeps its way
}
