#pragma once
#include <functional>
#include <string>

#include "lang/Boxed.h"
#include "lang/Map.h"
#include "lang/Statics.h"

// The native side of a phone, as an object whose methods are called by name. There is none on this machine; scripts and
// tests can put one together.
class NativeSdk {
 public:
  using Method = std::function<Boxed(const Args&)>;
  static NativeSdk& Get() { return Global<NativeSdk>(); }

  Map<std::string, Method> methods;
  bool IsPresent() const { return !methods.empty(); }
  Boxed Call(const std::string& method, const Args& args = {}) const;  // an unknown method is given up

  // What the native side reports: a call by name, with at most one text, to an object of the scene.
  static void Notify(const std::string& object, const std::string& operation, const std::string& text = "");
};

// A component that takes such reports.
class NativeListener {
 public:
  virtual ~NativeListener() = default;
  virtual void OnNativeCall(const std::string& operation, const std::string& text) = 0;
};
