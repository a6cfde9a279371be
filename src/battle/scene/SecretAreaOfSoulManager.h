#pragma once
#include "core/MessageDispatcher.h"
#include "core/Singletons.h"

enum class MsgConst : int32;

// The soul secret area is scored by the objects that are broken in it.
class SecretAreaOfSoulManager {
 public:
  static Ptr<SecretAreaOfSoulManager> Instance() { return Singleton<SecretAreaOfSoulManager>::Instance(); }

  bool IsInSecretOfSoul = false;
  void Init();
  void Finish();
  void Exit() { Finish(); }
  int32 GetSecretAreaOfSoulScore() const { return breakDoorCount_; }

 private:
  void OnBreak(const Message<MsgConst>&) { breakDoorCount_++; }
  int32 breakDoorCount_ = 0;
};
