/*
 * Reports the player's own moves to the server and walks actors along the ways that the server
 * sends. A move is reported only while sync is on, for an entity that is no mirror, and once the
 * last report is outdated by the limits that InitSycMove reads. In the other direction ServerMove
 * sets the first destination and queues further points in track_, while ServerMoveStop leads to a
 * final place. Both may raise catchUp_ to make up for a lag, and set moveType to ServerSync_Move
 * for the walk, which keeps it from being reported back.
 */
#include "app/GameAppStateManager.h"
#include "battle/entity/EntityBase.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "core/time/DateTime.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "features/session/NetPlayerManager.h"
#include "player/ServerAngle.h"
#include "player/ServerPoint.h"
#include "player/moves/MoveControl.h"

namespace {

// When a move is reported: after a turn of so many degrees and so much (squared) way, or after so many seconds.
struct Thresholds {
  float angle = 2, distance = 0.1f, seconds = 0.1f;
};
Thresholds& Limits() { return Global<Thresholds>(); }

constexpr float kNear = 0.04f, kFar = 36;  // squared: as good as there; too far to walk

bool IsOwnMove(MoveControl::MoveType type) {
  using enum MoveControl::MoveType;
  return type == TouchPT_Move || type == Joystick_Move || type == NAVMesh_Move;
}

}  // namespace

// "None:2:0.1:0.1,GuildCamp:...". The first entry that applies is the standard; one for the present state goes before
// it.
void MoveControl::InitSycMove() {
  if (!NetPlayerManager::IsSync) return;
  auto entries = Split(DataManager::Instance()->GetGlobalValue(GlobalType::SyncMoveParam, ""), ',');
  for (size_t i = 0; i < entries.size(); i++) {
    auto parts = Split(entries[i], ':');
    const bool applies =
        parts[0] == NameOf(GameAppState::None) || parts[0] == NameOf(GameAppStateManager::GetCurrentWorldState());
    if (!applies || parts.size() < 4) continue;
    Limits() = Thresholds{Ex::ParseFloat(parts[1]), Ex::ParseFloat(parts[2]), Ex::ParseFloat(parts[3])};
    // Entry 0 doesn't end the search: in GuildCamp the values of None are set first, then replaced
    // by those of the GuildCamp entry.
    if (i > 0) return;
  }
}

// ---- What the server is told

void MoveControl::SendLocalMove2Server(Vector3 fromPosition, Vector3 dest) {
  if (theOwner->IsMirror() || !NetPlayerManager::IsSync || !IsOwnMove(moveType)) return;
  const int32 angle = ServerAngle(Quaternion::LookRotation(dest - fromPosition, Vector3::up)).angle;
  if (!PreCheckForMoveSend(dest, angle)) return;
  sentDest_ = dest;
  sentAngle_ = angle;
  sentTime_ = DateTime::Now().Ticks();
  sentFrom_ = object->Position();
  NetPlayerManager::Instance()->C2SPlayerMove(theOwner->GetUnitInfo(), fromPosition, dest);
}

bool MoveControl::PreCheckForMoveSend(Vector3 dest, int32 angle) const {
  // A destination within 0.2 units of the reported one is no news, however much time has passed.
  if ((dest - sentDest_).SqrLength() < kNear) return false;
  // Whole degrees, the rest cut off: a difference of 25000 gives 2, which isn't above a limit of
  // 2.
  const auto turn = static_cast<float>(std::abs((sentAngle_ - angle) / 10000));
  const float moved = (object->Position() - sentFrom_).SqrLength();
  const float elapsed = static_cast<float>(DateTime::Now().Ticks() - sentTime_) / 10000000;
  return (turn > Limits().angle && moved > Limits().distance) || elapsed > Limits().seconds;
}

void MoveControl::SendLocalMoveStop2Server(Vector3 dest, eSYNC_MOVESTOPTYPE stopType) {
  if (theOwner->IsMirror() || !NetPlayerManager::IsSync) return;
  // For a normal stop moveType must still name the move that is ending, as Stop counts as no own
  // move.
  const bool isTold =
      stopType == eSYNC_MOVESTOPTYPE::NormalStop ? IsOwnMove(moveType) : moveType != MoveType::ServerSync_Move;
  if (isTold)
    NetPlayerManager::Instance()->C2SPlayerStop(theOwner->GetUnitInfo(), dest, object->EulerAngles(), stopType);
}

// ---- What the server says

bool MoveControl::ServerMove(const std::vector<ServerPoint>& iPosList) {
  if (iPosList.empty()) {
    Logger::Warn(LoggerChannel::FIGHTING_CHANNEL, "A way of the server has no points");
    return false;
  }
  if (iPosList.size() == 1) return ServerMoveStop(iPosList[0], eSYNC_MOVESTOPTYPE::NormalStop);
  track_.clear();
  for (size_t i = 2; i < iPosList.size(); i++) track_.push_back(iPosList[i].OnyraPosition());
  const Vector3 dest = iPosList[1].OnyraPosition();
  AdjustServerMove(iPosList[0].OnyraPosition(), dest);
  waitForServer_ = 1;
  moveType = MoveType::ServerSync_Move;
  SetMoveDest(dest);
  return true;
}

void MoveControl::AdjustServerMove(Vector3 start, Vector3 dest) {
  catchUp_ = 0;
  const float behind = (start - object->Position()).SqrLength();
  if (behind > kFar) return object->SetPosition(start);
  if (behind <= kNear) return;
  const float way = (dest - start).SqrLength();
  // He has further to go than the way is long, so he gets faster by that ratio: 5 units left on a
  // way of 4 give sqrt(25 / 16) - 1 = 0.25. A way near zero is no use as a divisor and gets the
  // most, 0.5.
  catchUp_ = way < kNear ? 0.5f : std::clamp(std::sqrt((dest - object->Position()).SqrLength() / way) - 1, 0.0f, 0.5f);
}

bool MoveControl::ServerMoveStop(const ServerPoint& stopPos, eSYNC_MOVESTOPTYPE stopType) {
  waitForServer_ = 0;
  const Vector3 place = stopPos.OnyraPosition();
  const float way = (place - object->Position()).SqrLength();
  // Nearer than 0.2 units or further than 6 he is put there at once; false says that no walk
  // follows.
  if (stopType == eSYNC_MOVESTOPTYPE::ObstructStop || way < kNear || way > kFar) {
    SetPosition(place);
    return false;
  }
  if (way > 2) catchUp_ = 0.5f;
  track_.clear();
  moveType = MoveType::ServerSync_Move;
  SetMoveDest(place);
  return true;
}

void MoveControl::ChangeToIdle() {
  if (theOwner->IsMirror()) theOwner->SetFaceDir(ServerAngle(lastNetPlayerSyncMoveStopAngle));
}
