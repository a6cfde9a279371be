/*
 * Holds the loaded scenes and carries out requests to load others. Load calls merely queue a
 * request; FinishLoads later makes the scene, lets source fill it while it is closed, then opens
 * it and wakes its objects. Two scenes stand outside the list, so replacing loads pass them by:
 * kept, which searches visit last, and templates, which they don't visit.
 */
#include "engine/scene/Scenes.h"

#include <algorithm>

#include "engine/render/RenderSettings.h"

namespace {

struct Request {
  std::string name;
  bool isAdditive;
  Shared<Operation> operation;
};

// Held by pointer, so that active and the scene_ of roots stay valid when the vector grows.
std::vector<std::unique_ptr<Scene>> scenes;
Scene kept{"DontDestroyOnLoad", {}, true};
Scene templates{"", {}, false};
Scene* active = nullptr;
std::vector<Request> requests;

// Asks for the last root anew each time, since callbacks may add or remove roots; it relies on
// DestroyNow taking the root off the list.
void DestroyAll(Scene& scene) {
  while (!scene.roots.empty()) DestroyNow(Handle<SceneObject>(scene.roots.back()));
}

}  // namespace

std::function<bool(const std::string& name)> Scenes::source;

std::vector<Handle<SceneObject>> Scene::Roots() const { return {roots.begin(), roots.end()}; }

void Scenes::Load(const std::string& name) { LoadAsync(name); }
Shared<Operation> Scenes::LoadAsync(const std::string& name) {
  return requests.emplace_back(Request{name, false, MakeShared<Operation>()}).operation;
}
Shared<Operation> Scenes::LoadAdditive(const std::string& name) {
  return requests.emplace_back(Request{name, true, MakeShared<Operation>()}).operation;
}
bool Scenes::IsLoading() { return !requests.empty(); }

void Scenes::FinishLoads() {
  // The queue is emptied first, so a load requested by source or a callback waits for the next
  // call instead of changing the list being walked.
  for (auto& request : std::exchange(requests, {})) {
    if (!request.isAdditive) {
      // Whatever the old objects leave behind while they go belongs to the new scene.
      auto old = std::move(scenes);
      scenes.clear();
      active = scenes.emplace_back(std::make_unique<Scene>(Scene{request.name, {}, true})).get();
      for (auto& scene : old) DestroyAll(*scene);
      RenderSettings::Current().fog = false;  // until the new one brings its own
      RenderSettings::Current().skybox = nullptr;
    } else {
      scenes.push_back(std::make_unique<Scene>(Scene{request.name, {}, true}));
    }
    Scene* scene = scenes.back().get();
    // New objects go to the active scene, so this one takes that role while source runs. After a
    // replacing load, before is the same scene and restoring it changes nothing.
    Scene* before = std::exchange(active, scene);
    scene->isOpen = false;
    bool isKnown = false;
    Guard("loading a scene", [&] { isKnown = source && source(request.name); });
    if (!isKnown) Console::Error("Scene \"" + request.name + "\" has no content: it stays empty");
    scene->isOpen = true;
    active = before;
    // Roots() gives handles, so a root destroyed by the callbacks of an earlier one is skipped.
    for (auto& root : scene->Roots())
      if (root && root->active_) root->Refresh();
    request.operation->isDone = true;
    request.operation->progress = 1;
  }
}

size_t Scenes::Count() {
  // Called for its side effect: it makes a first scene if none is active.
  Active();
  return scenes.size();
}
Scene& Scenes::At(size_t position) {
  if (position >= Count()) Give("no scene " + std::to_string(position));
  return *scenes[position];
}
Scene& Scenes::Active() {
  if (!active) active = scenes.emplace_back(std::make_unique<Scene>()).get();
  return *active;
}
Scene& Scenes::Templates() { return templates; }
void Scenes::SetActive(Scene& scene) { active = &scene; }

void Scenes::KeepAcrossLoads(Handle<SceneObject> object) {
  if (object->dying_ || object->GetScene() == &kept) return;
  // SetParent converts the pose to world values, which Attach wouldn't do; Attach then changes the
  // scene. As kept is open too, leaving an open scene needs no Refresh.
  object->SetParent(nullptr);
  object->Attach(nullptr, &kept, static_cast<size_t>(-1));
}

void Scenes::WalkRoots(const std::function<bool(SceneObject&)>& visit) {
  auto walk = [&](Scene& scene) {
    for (size_t i = 0; i < scene.roots.size(); i++)
      if (visit(*scene.roots[i])) return true;
    return false;
  };
  for (auto& scene : scenes)
    if (walk(*scene)) return;
  walk(kept);
}

Handle<SceneObject> Scenes::Find(std::string_view path) {
  if (path.starts_with('/')) path.remove_prefix(1);
  size_t slash = path.find('/');
  Handle<SceneObject> found;
  WalkRoots([&](SceneObject& root) {
    // For "/root/child" the slash is now at 4, so the root must be named "root" and is asked for
    // "child".
    if (!root.active_ || root.name != path.substr(0, slash)) return false;
    found = slash == std::string_view::npos ? &root : root.Find(path.substr(slash + 1));
    if (found && !found->ActiveInHierarchy()) found = nullptr;
    return static_cast<bool>(found);
  });
  return found;
}

Handle<SceneObject> Scenes::FindRoot(std::string_view name) {
  Handle<SceneObject> found;
  WalkRoots([&](SceneObject& root) {
    if (root.name == name) found = &root;
    return static_cast<bool>(found);
  });
  return found;
}

Handle<SceneObject> Scenes::FindWithTag(std::string_view tag) {
  Handle<SceneObject> found;
  WalkRoots([&](SceneObject& root) {
    // Walk tests the children's flags but not that of its starting object, hence the check of the
    // root.
    return root.active_ && root.Walk(false, [&](const SceneObject& object) {
      if (object.tag == tag) found = const_cast<SceneObject*>(&object);
      return static_cast<bool>(found);
    });
  });
  return found;
}

std::vector<Handle<SceneObject>> Scenes::FindAllWithTag(std::string_view tag) {
  std::vector<Handle<SceneObject>> all;
  WalkRoots([&](SceneObject& root) {
    if (root.active_)
      root.Walk(false, [&](const SceneObject& object) {
        if (object.tag == tag) all.push_back(const_cast<SceneObject*>(&object));
        return false;
      });
    return false;
  });
  return all;
}

void Scenes::DestroyEverything() {
  requests.clear();
  // By index, since a callback may add a scene through Active().
  for (size_t i = 0; i < scenes.size(); i++) DestroyAll(*scenes[i]);
  DestroyAll(kept);
  // What the last callbacks made goes too.
  for (auto& scene : scenes) DestroyAll(*scene);
  // Templates go last, as callbacks up to here may still copy from them.
  DestroyAll(templates);
  scenes.clear();
  active = nullptr;
}
