/*
 * Sends a local web request, suspends until it is done, then either logs status and error or calls
 * back.
 */
#include "core/Singletons.h"

#include "core/Logger.h"
#include "engine/web/WebRequest.h"

Routine LoadFileFrom(std::string url, Action<const std::string&> loaded) {
  auto request = WebRequest::Local(url);
  request->Send();
  AWAIT(Done(request));
  if (request->HasFailed())
    Logger::Error(LoggerChannel::LOADING_CHANNEL, url, request->status, request->error);
  else
    loaded(request->data);
}
