/*
 * Answers permission requests a frame later, copying the scripted answer before it marks the
 * operation done.
 */
#include "engine/platform/Microphone.h"

#include "engine/scene/World.h"

Shared<Operation> Microphone::RequestAuthorization() {
  auto request = MakeShared<Operation>();
  RunOnMain([request] {
    Get().isAuthorized = Get().willAllow;
    request->isDone = true;
  });
  return request;
}
