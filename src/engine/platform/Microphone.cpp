#include "engine/platform/Microphone.h"

#include "engine/scene/World.h"

Shared<Operation> Microphone::RequestAuthorization() {
  auto request = MakeShared<Operation>();
  RunOnMain([request] {
    isAuthorized = willAllow;
    request->isDone = true;
  });
  return request;
}
