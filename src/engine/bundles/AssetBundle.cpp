/*
 * Finds assets by name in open bundle files and makes them from their text. A name leads through
 * places_ to an entry, and the entry's kind through kKinds to the function that makes the asset,
 * which is then kept in Made(). References inside an asset come back through Templates::findAsset
 * to FindReferenced, and so into Load again. The stack making_ ties these nested loads together:
 * it tells whose bundle to search first and reveals circles.
 */
#include "engine/bundles/AssetBundle.h"

#include <filesystem>
#include <set>

#include "engine/animation/Animator.h"
#include "engine/bundles/AssetBundleManifest.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"
#include "engine/scene/Device.h"
#include "engine/template/FieldText.h"
#include "engine/template/Templates.h"
#include "lang/Console.h"
#include "lang/Statics.h"
#include "lang/Text.h"

namespace {

std::string_view LastPart(std::string_view name) { return name.substr(name.rfind('/') + 1); }
// A dot before the last slash belongs to a folder, so "a.b/c" stays whole.
std::string_view WithoutExtension(std::string_view name) {
  size_t dot = name.rfind('.');
  return dot == std::string_view::npos || name.find('/', dot) != std::string_view::npos ? name : name.substr(0, dot);
}

template <class T>
Handle<Object> MakeByFields(const std::string& name, const std::string& text) {
  // Owned here until all fields are read, so an asset with a mistake in its text is freed when
  // reading throws.
  auto asset = std::make_unique<T>();
  asset->name = WithoutExtension(LastPart(name));
  // Tells the reader whether the reference worked: false when nothing has that name, or when the
  // field doesn't accept what was found.
  auto refer = [](const FieldType& wanted, void* field, std::string_view called) {
    Object* found = Templates::findAsset(wanted, called);
    return found && wanted.set(field, found);
  };
  ForFile(name, [&] { ReadFields(FieldsOf(*asset), ReadLines(text), refer); });
  return asset.release();
}

Handle<Object> MakeText(const std::string& name, const std::string& text) {
  auto* asset = new TextAsset;
  asset->name = WithoutExtension(LastPart(name));
  asset->text = text;
  return asset;
}

struct Kind {
  AssetKind kind;
  const std::type_info& type;
  Handle<Object> (*make)(const std::string& name, const std::string& text);
};

template <class T>
Kind ByFields(AssetKind kind) {
  return {kind, typeid(T), &MakeByFields<T>};
}

// KindOf takes the first row whose type matches. SceneObject has two, so it yields Template, and
// Fits lets a search for that find screens as well.
const Kind kKinds[] = {
    {AssetKind::Text, typeid(TextAsset), &MakeText},
    {AssetKind::Template, typeid(SceneObject),
     [](const std::string& name, const std::string& text) -> Handle<Object> { return Templates::Read(text, name); }},
    {AssetKind::Screen, typeid(SceneObject),
     [](const std::string& name, const std::string& text) -> Handle<Object> {
       return Templates::ReadWidgets(text, name);
     }},
    {AssetKind::Manifest, typeid(AssetBundleManifest),
     [](const std::string&, const std::string& text) -> Handle<Object> { return new AssetBundleManifest(text); }},
    ByFields<AnimatorController>(AssetKind::Controller),
    ByFields<Avatar>(AssetKind::Avatar),
    ByFields<Material>(AssetKind::Material),
    ByFields<Shader>(AssetKind::Shader),
    ByFields<Texture2D>(AssetKind::Texture),
    ByFields<Texture3D>(AssetKind::Texture3D),
    ByFields<SpriteAsset>(AssetKind::Sprite),
    ByFields<Mesh>(AssetKind::Mesh),
    ByFields<LensFlare>(AssetKind::LensFlare),
};

bool Fits(AssetKind wanted, AssetKind kind) {
  return wanted == kind || wanted == AssetKind::Any || (wanted == AssetKind::Template && kind == AssetKind::Screen);
}

// Made so far, by bundle file, name and checksum. They outlive their bundle unless it takes them along.
std::unordered_map<std::string, Handle<Object>>& Made() {
  static std::unordered_map<std::string, Handle<Object>> made;
  return made;
}

// Scene objects have to go through DestroyNow; other assets are simply deleted.
void Drop(Handle<Object> asset) {
  if (!asset) return;
  if (asset.As<SceneObject>())
    DestroyNow(asset);
  else
    delete asset.Get();
}

// With the checksum in it, a changed entry in a file of the same path gets a new asset instead of
// the old one.
std::string KeyOf(const std::string& path, const BundleFile::Entry& entry) {
  return path + ":" + entry.name + ":" + std::to_string(entry.checksum);
}

}  // namespace

std::vector<AssetBundle*>& AssetBundle::All() {
  static std::vector<AssetBundle*> all;
  return all;
}

AssetBundle::AssetBundle(const std::string& path, uint64 start) : path_(path), file_(path, start) {
  for (uint32 i = 0; i < file_.Entries().size(); i++) {
    std::string name = Lower(file_.Entries()[i].name);
    // "UI/Click.txt" can be found as "ui/click.txt", "click.txt", "ui/click" and "click". The set
    // drops equal forms, so an entry isn't listed twice under one name. Its views point into name,
    // which must outlive it.
    std::set<std::string_view> names = {name, LastPart(name), WithoutExtension(name), WithoutExtension(LastPart(name))};
    for (std::string_view each : names) places_[std::string(each)].push_back(i);
  }
  All().push_back(this);
}

AssetBundle::~AssetBundle() { std::erase(All(), this); }

Handle<AssetBundle> AssetBundle::Open(const std::string& path, uint64 start) {
  AtReset([] {
    // Goes through a copy, because each destructor takes its bundle out of All().
    for (auto* bundle : std::vector(All())) delete bundle;
    // Made() is emptied before the assets are dropped, so none of them can be found there while
    // they go.
    for (auto& [key, asset] : std::exchange(Made(), {})) Drop(asset);
  });
  Templates::findAsset = &FindReferenced;
  try {
    return new AssetBundle(path, start);
  } catch (const Abandon& failure) {
    Console::Error(failure.what());
    return nullptr;
  }
}

AssetKind AssetBundle::KindOf(const std::type_info& type) {
  for (auto& kind : kKinds)
    if (kind.type == type) return kind.kind;
  return AssetKind::Any;
}

// Several entries may share a short name; the first in the file whose kind fits is taken.
const BundleFile::Entry* AssetBundle::Find(std::string_view name, AssetKind kind) const {
  auto found = places_.find(Lower(name));
  if (found == places_.end()) return nullptr;
  for (uint32 place : found->second)
    if (Fits(kind, file_.Entries()[place].kind)) return &file_.Entries()[place];
  return nullptr;
}

std::optional<std::string> AssetBundle::LoadText(std::string_view name) {
  auto* entry = Find(name, AssetKind::Any);
  return entry ? std::optional(file_.Read(*entry)) : std::nullopt;
}

Handle<Object> AssetBundle::Load(std::string_view name, AssetKind kind) {
  auto* entry = Find(name, kind);
  Handle<Object> asset;
  if (entry) Guard("an asset", [&] { asset = Load(*entry); });
  return asset;
}

Handle<Object> AssetBundle::Load(const BundleFile::Entry& entry) {
  std::string key = KeyOf(path_, entry);
  auto made = Made().find(key);
  // The handle can be empty though the key is known, when the asset has been destroyed since. Then
  // it is made anew.
  if (made != Made().end() && made->second) return made->second;

  // An entry that is still being made can only turn up again through its own references. Without
  // this check they would recurse without end.
  for (auto& work : making_)
    if (work.entry == &entry) Give(entry.name + " refers to itself");
  // The destructor takes the entry off the stack even when making it throws.
  struct Making {
    Making(Work work) { making_.push_back(work); }
    ~Making() { making_.pop_back(); }
  } making({this, &entry});
  Handle<Object> asset;
  // A kind without a row, such as Scene, yields null, and nothing is kept.
  for (auto& kind : kKinds)
    if (kind.kind == entry.kind) asset = kind.make(entry.name, file_.Read(entry));
  if (asset) Made()[key] = asset;
  return asset;
}

// Scenes are only checked, whereas other entries are really made and stay in Made(). Loading by
// entry instead of by name bypasses Guard, so that the failure arrives here with its message.
std::vector<std::string> AssetBundle::Mistakes() {
  std::vector<std::string> mistakes;
  for (auto& entry : file_.Entries()) try {
      if (entry.kind == AssetKind::Scene)
        Templates::Check(file_.Read(entry), entry.name);
      else
        Load(entry);
    } catch (const std::exception& failure) { mistakes.push_back(failure.what()); }
  return mistakes;
}

Object* AssetBundle::FindReferenced(const FieldType& wanted, std::string_view name) {
  AssetKind kind = KindOf(*wanted.type);
  auto open = All();
  // The bundle whose asset is being made goes first, so that its own entry wins over one of the
  // same name elsewhere. It is then listed twice, which only costs a second search.
  if (!making_.empty()) open.insert(open.begin(), making_.back().bundle);
  for (auto* bundle : open)
    if (auto found = bundle->Load(name, kind)) return found.Get();
  return Asset::Find<Asset>(name).Get();
}

// Without withAssets the assets live on, and opening the same file again finds them by their key.
// The bundle deletes itself last, so it must not be used after this call.
void AssetBundle::Unload(bool withAssets) {
  if (withAssets)
    for (auto& entry : file_.Entries()) {
      auto made = Made().find(KeyOf(path_, entry));
      if (made == Made().end()) continue;
      Drop(made->second);
      Made().erase(made);
    }
  delete this;
}

bool AssetBundle::MakeScene(const std::string& name) {
  // Opens the shipped bundle if need be, so that it is among those searched.
  BuiltIn::Bundle();
  for (auto* bundle : All()) {
    auto* entry = bundle->Find(name, AssetKind::Scene);
    if (!entry) continue;
    Templates::ReadScene(bundle->file_.Read(*entry), entry->name);
    return true;
  }
  return false;
}

// Opened at first use, and again once the handle has become empty. While the file doesn't exist
// each call looks for it anew and returns null.
Handle<AssetBundle> BuiltIn::Bundle() {
  static Handle<AssetBundle> bundle;
  std::string path = Device::streamingPath + kFile;
  if (!bundle && std::filesystem::exists(path)) bundle = AssetBundle::Open(path);
  return bundle;
}

Handle<Object> BuiltIn::Load(std::string_view name, AssetKind kind) {
  auto bundle = Bundle();
  return bundle ? bundle->Load(name, kind) : nullptr;
}

std::optional<std::string> BuiltIn::LoadText(std::string_view name) {
  auto bundle = Bundle();
  return bundle ? bundle->LoadText(name) : std::nullopt;
}

// False only means that there is no such text. No lookup is passed on, so the fields can't refer
// to assets.
bool BuiltIn::Read(std::string_view name, const std::vector<Field>& fields) {
  auto text = LoadText(name);
  if (!text) return false;
  ForFile(std::string(name), [&] { ReadFields(fields, ReadLines(*text), nullptr); });
  return true;
}
