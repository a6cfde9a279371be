#include "features/session/MultiplayManager.h"

#include "app/AppGlobal.h"
#include "features/rooms/CustomRoomProperty.h"

MultiplayerType MultiplayManager::BattleMode() const {
  return RoomProperty ? static_cast<MultiplayerType>(RoomProperty->BattleMode) : MultiplayerType::None;
}
bool MultiplayManager::IsInMultiplayBattle(MultiplayerType mode) const {
  return AppGlobal::isInPvp && BattleMode() == mode;
}
