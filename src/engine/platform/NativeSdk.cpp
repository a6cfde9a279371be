/*
 * Passes calls by name in both directions: out to registered functions, and back in to a listener
 * on a scene object.
 */
#include "engine/platform/NativeSdk.h"

#include "engine/scene/Scenes.h"

Boxed NativeSdk::Call(const std::string& method, const Args& args) const {
  auto* found = methods.Find(method);
  if (!found) Give("the native side has no method " + method);
  return (*found)(args);
}

void NativeSdk::Notify(const std::string& object, const std::string& operation, const std::string& text) {
  // A report for an object that is absent or has no listener is dropped.
  auto target = Scenes::Find(object);
  if (auto* listener = target ? target->Get<NativeListener>() : nullptr)
    Guard("native call", [&] { listener->OnNativeCall(operation, text); });
}
