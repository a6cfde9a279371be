/*
 * Answers questions about this client's identity by asking the web services, the platform layer or
 * CommonUtil anew on each call, and keeps no copy.
 */
#include "app/GameCommon.h"

#include "account/Identity.h"
#include "account/PlatformInteraction.h"
#include "net/web/WebServices.h"

const std::string& GameCommon::SECRET_KEY() { return WebServices::Get().SecretHashKey; }
bool GameCommon::isPrd() { return PlatformInteraction::Instance()->IsPrd(); }
// Derived from isPrd(), so the name and the flag agree.
std::string GameCommon::ENV() { return isPrd() ? "PRD" : "DEV"; }
int32 GameCommon::SERVER_ID() { return CommonUtil::GetServerID(); }
std::string GameCommon::Version() { return CommonUtil::GetGameVersion(); }
std::string GameCommon::Versions() { return PlatformInteraction::Instance()->FullControlVersionName(); }
std::string GameCommon::Channel() { return PlatformInteraction::Instance()->GameChannelName(); }
