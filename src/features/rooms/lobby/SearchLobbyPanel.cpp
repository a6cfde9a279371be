/*
 * Narrows the lobby's rooms either by the beginning of their names or by the filters a subclass
 * applies in Accepts. The two ways exclude each other: ShowSearch swaps the filter bar for the
 * name field and empties the field on the way back, so the filters count again. A change of the
 * text makes LobbyScreen refresh its room list.
 */
#include "features/rooms/lobby/SearchLobbyPanel.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "engine/ui/Widgets.h"
#include "features/rooms/CustomRoomProperty.h"
#include "features/rooms/lobby/LobbyScreen.h"
#include "ui/DoubleClick.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

void SearchLobbyPanel::Fields(FieldList& f) {
  BaseLobbyPanel::Fields(f);
  f("filtrateBar", filtrateBar)("goSearchRoot", goSearchRoot)("btnSearch", btnSearch)("btnCancel", btnCancel);
  f("iptSearchRoom", iptSearchRoom);
}

void SearchLobbyPanel::UIBindLisenter() {
  BindClick(btnSearch, {this, [this] {
                          Click();
                          ShowSearch(true);
                        }});
  BindClick(btnCancel, {this, [this] {
                          if (IsDoubleClick()) return;  // "Quick join" may lie below
                          SoundManager::PlayUISound(UISoundID::BtnBack);
                          ShowSearch(false);
                        }});
  BindClick(btnQuickEnterRoom, {this, [this] {
                                  if (!IsDoubleClick()) QuickJoinRoom();
                                }});
  iptSearchRoom->onChange.Set(Action<>(this, [] { GameUIRoots::Get<LobbyScreen>()->RefreshRoomList(); }));
}

void SearchLobbyPanel::ShowSearch(bool on) {
  HideFilters();
  Show(filtrateBar, !on);
  Show(goSearchRoot, on);
  if (!on) iptSearchRoom->SetValue("");  // nobody would see what hides the rooms
}

// A search text that isn't empty decides alone: "ab" keeps "abc" and drops "cab" and "Abc",
// whatever Accepts would say. The caller's list stays whole, as a copy is thinned out.
void SearchLobbyPanel::FiltrateRoomList(const Rooms& rooms) {
  const std::string search = iptSearchRoom->Value();
  roomInfoList = rooms;
  std::erase_if(roomInfoList,
                [&](auto& room) { return search.empty() ? !Accepts(*room) : !room->RoomName.starts_with(search); });
}
