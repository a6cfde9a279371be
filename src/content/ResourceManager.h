#pragma once
#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "content/bundles/LoadRequest.h"
#include "core/Singletons.h"

class Atlas;
class Material;
class Sprite;
class SpriteAsset;
class Texture;

// Loads assets by their paths, each once, however many ask. A path names the folder that is a bundle by a "$":
// "Prefab/UI/$CommonScreen/GameUIRoot.prefab". Whoever asks is always answered: with nothing if there is no such asset;
// and inside the call if the answer is known.
class ResourceManager {
 public:
  static Ptr<ResourceManager> Instance() { return Singleton<ResourceManager>::Instance(); }

  void Init();  // once, when the bundles are in place; AssetBundleManager::InitOK tells when it is done

  void LoadResource(const std::string& path, ResLoadDelegate loaded, Shared<ResLoadParams> param = nullptr,
                    AssetKind kind = AssetKind::Template);
  // The same with or without ".prefab" in the path.
  void LoadResourceFromPreload(const std::string& path, ResLoadDelegate loaded, Shared<ResLoadParams> param = nullptr,
                               AssetKind kind = AssetKind::Template);
  void PreLoadResource(const std::string& path, AssetKind kind = AssetKind::Template);
  // At once, out of what the program came with.
  Handle<Object> Load(const std::string& path, AssetKind kind = AssetKind::Template);

  void Load2dSprite(const std::string& path, Action<Handle<SpriteAsset>> loaded);
  void LoadTexture(const std::string& path, ResLoadDelegate loaded, Shared<ResLoadParams> param = nullptr);

  // Pictures by name, out of the template that holds them.
  void LoadIcon(const std::string& path, Action<Handle<Atlas>> loaded);
  void LoadIcon(const std::string& path, Action<Shared<ResLoadParams>, Handle<Atlas>> loaded, Handle<Sprite> widget,
                const std::string& spriteName);  // both go along in the parameters
  void LoadIcon(const std::string& path, const std::string& spriteName, Handle<Sprite> widget,
                Action<Handle<Atlas>> loaded = {});  // the widget shows it
  void LoadIcon(const std::string& path, Handle<Sprite> widget, Action<Handle<Atlas>, Handle<Sprite>> loaded);

  void Clear();  // forgets what nobody waits for, and lets the bundles go
  void ClearLoadedBundle();
  void RemoveResourceBundle(const std::string& name);

  // The stored name of the bundle that a screen's template lies in.
  static std::string GetUIPrefabName(const std::string& path);

  // Makes the template of a path that content doesn't have; absent when it can't either.
  static inline std::function<Handle<Object>(const std::string& path)> makeMissing;

 private:
  struct TaskParam {
    ResLoadDelegate mCallback;
    Shared<ResLoadParams> mParam;
  };
  struct ResourceTask {
    Handle<Object> mObject;
    std::vector<TaskParam> mTasks;
    bool isDone = false;  // then no object means that it has failed
  };

  void StartTask(const std::string& path, AssetKind kind, bool isAtOnce = false);
  void Finish(Shared<ResLoadParams> param, Handle<Object> loaded);

  std::unordered_map<std::string, Shared<ResourceTask>> resourceDB_;
  std::vector<std::string> mLoadedBundleList;
};

// Paths of assets that features share; "{0}" is a name to fill in.
namespace ResPathConst {
inline constexpr const char* ViewMask = "arts/character/prefab/npc/$npc0011_guild/ViewMask.prefab";
inline constexpr const char* ItemInfo = "arts/scenes/scenefiles/city01_greyhall_library/$prefab/{0}.prefab";
inline constexpr const char* EffSoulCore = "arts/effect/$soulcore/$Effects/{0}.prefab";
inline constexpr const char* Shadow = "arts/Prefab_Preload/$character/shadow/Shadow.prefab";
inline constexpr const char* TrailRenderer = "arts/effect/3d_prefeb/$directLine/mt_trail_renderer.mat";
inline constexpr const char* SiWangEff = "arts/effect/3d_prefeb/boss/$boss12_torvan/l010@siwang_eff.prefab";
}  // namespace ResPathConst
