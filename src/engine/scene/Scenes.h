#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"

struct Scene {
  std::string name;
  std::vector<SceneObject*> roots;  // in order
  bool isOpen = true;               // closed while its objects are being made: none is active yet
  std::vector<Handle<SceneObject>> Roots() const;
};

class Scenes {
 public:
  // Makes the objects of a scene by name, as children of nothing; false for an unknown one. Content sets it.
  static std::function<bool(const std::string& name)> source;

  // Replaces all scenes once this frame has ended. Objects kept by KeepAcrossLoads stay.
  static void Load(const std::string& name);
  static Shared<Operation> LoadAsync(const std::string& name);
  static Shared<Operation> LoadAdditive(const std::string& name);  // beside those there
  static bool IsLoading();

  static size_t Count();  // without the scene of kept objects
  static Scene& At(size_t position);
  static Scene& Active();  // where new objects go
  static void SetActive(Scene& scene);
  static void KeepAcrossLoads(Handle<SceneObject> object);  // with all below; moves it to the scene "DontDestroyOnLoad"

  // Only what is active is found. A path starts at a root: "/root/child", "root/child".
  static Handle<SceneObject> Find(std::string_view path);
  static Handle<SceneObject> FindWithTag(std::string_view tag);
  static std::vector<Handle<SceneObject>> FindAllWithTag(std::string_view tag);
  static Handle<SceneObject> FindRoot(std::string_view name);  // inactive ones too

  static void WalkRoots(const std::function<bool(SceneObject&)>& visit);  // until a visit returns true

  template <class T>
  static Handle<T> FindComponent() {
    Handle<T> found;
    WalkRoots([&](SceneObject& root) { return static_cast<bool>(found = root.GetBelow<T>()); });
    return found;
  }
  template <class T>
  static std::vector<Handle<T>> FindComponents() {
    std::vector<Handle<T>> all;
    WalkRoots([&](SceneObject& root) {
      auto here = root.GetAllBelow<T>();
      all.insert(all.end(), here.begin(), here.end());
      return false;
    });
    return all;
  }

 private:
  friend class World;
  friend class SceneObject;
  static Scene& Templates();  // never open
  static void FinishLoads();
  static void DestroyEverything();
};
