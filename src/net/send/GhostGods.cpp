#include "net/send/GhostGods.h"

#include "core/Logger.h"

static void Note(const char* request) { Logger::Debug(LoggerChannel::NET_CHANNEL, request); }

void CClientSendMessage::SendGhostGodChangePosReq(int32, int32) { Note(" GhostGodChangePosReq ok "); }
void CClientSendMessage::SendGhostGodLevelUpReq(int32, int32, int32) { Note(" SendGhostGodLevelUpReq ok "); }
void CClientSendMessage::SendGhostGodChipToGhotsReq(int32) { Note(" GhostGodChipReq ok "); }
