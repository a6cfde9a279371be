/*
 * Steps registered logics each frame, and binds a logic to a copy of its template. The LoadRes
 * overloads lead into each other: the one with a path drops an outdated copy, the next loads the
 * template, and the last binds, calls Init and answers.
 */
#include "content/PatchableLogic.h"

#include <algorithm>

#include "content/ResourceManager.h"
#include "engine/scene/Time.h"

bool PatchableLogicManager::Regist(Handle<IPatchableLogic> logic) {
  if (Has(logicSet_, logic)) return false;
  logicSet_.push_back(logic);
  return true;
}

bool PatchableLogicManager::Cancel(Handle<IPatchableLogic> logic) { return std::erase(logicSet_, logic); }

void PatchableLogicManager::Update() {
  std::erase(logicSet_, nullptr);
  // Goes over a copy, since an Update may register or cancel logics; the test catches one
  // destroyed earlier in the same pass.
  for (auto& logic : std::vector(logicSet_))
    if (logic) Guard("a patchable logic", [&] { logic->Update(Time::deltaTime); });
}

void PatchableLogicUtil::LoadRes(Handle<IPatchableLogic> entity, Loaded callback) {
  // Widgets that are still there are used again: only Init runs, and nothing is loaded.
  if (entity->Ctrl) {
    entity->Init();
    callback(entity);
    return;
  }
  ResourceManager::Instance()->LoadResource(entity->Path, [=](Shared<ResLoadParams>, Handle<Object> asset) {
    auto whole = asset.As<SceneObject>();
    Handle<PatchableCtrl> ctrl = whole ? whole->Copy()->Get<PatchableCtrl>() : nullptr;
    LoadRes(ctrl, entity, callback);
  });
}

void PatchableLogicUtil::LoadRes(const std::string& path, Handle<IPatchableLogic> entity, Loaded callback) {
  if (path.empty()) return;
  if (entity->Path != path) {
    // At once, so that Ctrl no longer holds the old copy when the next LoadRes tests it.
    if (entity->Ctrl) DestroyNow(entity->Ctrl->object);
    entity->Path = path;
  }
  LoadRes(entity, callback);
}

void PatchableLogicUtil::LoadRes(Handle<PatchableCtrl> ctrl, Handle<IPatchableLogic> entity, Loaded callback) {
  if (!ctrl || !entity) return callback(nullptr);
  entity->Bind(ctrl);
  entity->Init();
  callback(entity);
}
