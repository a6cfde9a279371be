#pragma once
#include "lang/Action.h"
#include "net/NetManager.h"

enum class MsgConst : int32;

// Requests to the game servers stand by theme in this folder. Nothing tells the caller how one has ended: the handlers
// of the replies do, in net/receive/.
namespace CClientSendMessage {

Ptr<NetProcessLayer> GatewayProcessLayer();
Ptr<NetProcessLayer> GameLogicProcessLayer();
Ptr<NetProcessLayer> GetNetProcessLayer();  // the battle server in fights across servers, otherwise the logic server

// To be called for what is really sent, before it is sent. If no reply comes in time, a tip says so and whoever listens
// for the event hears "timeout" ...
inline constexpr int32 commonTimeOut = 15;  // s
void CheckTimeout(int32 cmdType, int32 cmdCode, MsgConst msgId, int32 seconds = commonTimeOut, bool showAnimal = true);
// ... or the callback runs.
void CheckTimeout(int32 cmdType, int32 cmdCode, Action<int32> callback, int32 seconds = commonTimeOut,
                  bool showAnim = true);

// For such callbacks: the player can try again or go back to login, or only read that the network has failed.
void ShowNetFailedDialog(Action<> action);
void ShowCommonNetFailedDialog(int32 rc);

}  // namespace CClientSendMessage
