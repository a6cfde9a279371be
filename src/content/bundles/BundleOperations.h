#pragma once
#include <string>

#include "content/bundles/LoadRequest.h"
#include "engine/scene/Routine.h"

class AssetBundle;
class AssetBundleManager;

// Waits for a bundle and all that it needs, then takes something out of it.
class AssetBundleLoadOperation : public Operation {
 public:
  explicit AssetBundleLoadOperation(std::string bundle) : m_AssetBundleName(std::move(bundle)) {}

  void Update(AssetBundleManager& manager);  // once a frame until it is done
  bool Match(const std::string& bundle) const { return m_AssetBundleName == bundle; }

  const std::string m_AssetBundleName;
  bool isFetched = false;            // the bundle has been asked for; before there is a manifest it can't
  std::string m_DownloadingError{};  // why there will be nothing

 protected:
  virtual void Take(AssetBundle& bundle) = 0;
  virtual bool HasTaken() { return true; }

 private:
  bool isTaking_ = false;
};

class AssetBundleLoadAssetOperation final : public AssetBundleLoadOperation {
 public:
  AssetBundleLoadAssetOperation(std::string bundle, std::string asset, AssetKind type)
      : AssetBundleLoadOperation(std::move(bundle)), m_AssetName(std::move(asset)), m_Type(type) {}
  const std::string m_AssetName;
  const AssetKind m_Type;
  Handle<Object> asset;  // absent unless it was found

 private:
  void Take(AssetBundle& bundle) override;
};

class AssetBundleLoadLevelOperation final : public AssetBundleLoadOperation {
 public:
  AssetBundleLoadLevelOperation(std::string bundle, std::string level, LoadSceneMode mode)
      : AssetBundleLoadOperation(std::move(bundle)), m_LevelName(std::move(level)), m_LoadSceneMode(mode) {}
  const std::string m_LevelName;
  const LoadSceneMode m_LoadSceneMode;
  ResLoadDelegate asker;  // once he has gone, the scene would only take the place of a later one

 private:
  void Take(AssetBundle& bundle) override;
  bool HasTaken() override { return !m_Request || m_Request->isDone; }
  Shared<Operation> m_Request;
};
