#pragma once
#include <string>
#include <vector>

#include "core/Singletons.h"

class PatchableCtrl;

// Logic of a screen that is no component, so that another one can take its place.
class IPatchableLogic : public Object {
 public:
  std::string Path;            // of its template
  Handle<PatchableCtrl> Ctrl;  // on the top of the template's copy

  virtual void Bind(Handle<PatchableCtrl> ctrl) = 0;  // finds its widgets there, and keeps it in Ctrl
  virtual void Init() = 0;
  virtual void Update(float deltaTime) {}
  virtual void Close(bool hide) {}
};

class PatchableCtrl final : public Component {
 public:
  template <class T>
  Handle<T> Find(std::string_view path) const {
    auto found = object->Find(path);
    return found ? found->template Get<T>() : nullptr;
  }
};

// Steps the logics that want it, once a frame.
class PatchableLogicManager final : public MonoSingleton<PatchableLogicManager> {
 public:
  bool Regist(Handle<IPatchableLogic> logic);  // false when it is there already
  bool Cancel(Handle<IPatchableLogic> logic);
  void Update() override;

 private:
  std::vector<Handle<IPatchableLogic>> logicSet_;
};

// Gives a logic its widgets; the callback gets it, or nothing.
namespace PatchableLogicUtil {
using Loaded = Action<Handle<IPatchableLogic>>;
void LoadRes(Handle<IPatchableLogic> entity, Loaded callback);
void LoadRes(const std::string& path, Handle<IPatchableLogic> entity, Loaded callback);
void LoadRes(Handle<PatchableCtrl> ctrl, Handle<IPatchableLogic> entity, Loaded callback);
}  // namespace PatchableLogicUtil
