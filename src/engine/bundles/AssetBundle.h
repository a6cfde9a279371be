#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/bundles/BundleFile.h"
#include "engine/scene/Asset.h"

// Bytes for whoever knows what they mean.
class TextAsset final : public Asset {
 public:
  std::string text;
};

// An opened bundle. Its assets are made at their first use, from texts that list their fields; templates and scenes are
// written as engine/template/README.md says. What an asset refers to is looked for in its own bundle, then in the
// others that are open.
//
// An asset answers to its whole name, to the last part of it, and to that without its extension; capitals don't matter.
class AssetBundle final : public Object {
 public:
  // Absent when there is no whole bundle at this place of the file; the console says why.
  static Handle<AssetBundle> Open(const std::string& path, uint64 start = 0);

  // The same object for every request; absent when there is none of the kind.
  Handle<Object> Load(std::string_view name, AssetKind kind = AssetKind::Any);
  template <class T>
  Handle<T> Load(std::string_view name) {
    return Load(name, KindOf(typeid(T))).template As<T>();
  }
  std::optional<std::string> LoadText(std::string_view name);  // read anew each time
  bool Has(std::string_view name, AssetKind kind = AssetKind::Any) const { return Find(name, kind); }

  std::vector<std::string> Mistakes();  // why assets can't be made; empty when all can

  // The bundle is gone afterwards. Assets that stay are found again by whoever opens it anew.
  void Unload(bool withAssets);

  // Makes the objects of a scene of any open bundle: for Scenes::source.
  static bool MakeScene(const std::string& name);

  static AssetKind KindOf(const std::type_info& type);

  ~AssetBundle() override;

 private:
  AssetBundle(const std::string& path, uint64 start);
  static std::vector<AssetBundle*>& All();
  static Object* FindReferenced(const FieldType& wanted, std::string_view name);

  const BundleFile::Entry* Find(std::string_view name, AssetKind kind) const;
  Handle<Object> Load(const BundleFile::Entry& entry);

  struct Work {
    AssetBundle* bundle;
    const BundleFile::Entry* entry;
  };
  static inline std::vector<Work> making_;  // each asked for by the one before

  std::string path_;
  BundleFile file_;
  std::unordered_map<std::string, std::vector<uint32>> places_;  // by all names in lower case
};

// What the program came with, by plain names: one bundle of the streaming folder that is always open.
class BuiltIn {
 public:
  static Handle<Object> Load(std::string_view name, AssetKind kind = AssetKind::Any);
  template <class T>
  static Handle<T> Load(std::string_view name) {
    return Load(name, AssetBundle::KindOf(typeid(T))).template As<T>();
  }
  static std::optional<std::string> LoadText(std::string_view name);

  // Fields of a record as a text lists them. False when there is no such text; then the record stays as it is.
  template <class Record>
  static bool Read(std::string_view name, Record& record) {
    return Read(name, FieldsOf(record));
  }
  static constexpr const char* kFile = "/builtin.bundle";
  static Handle<AssetBundle> Bundle();  // absent when the program came without

 private:
  static bool Read(std::string_view name, const std::vector<Field>& fields);
};
