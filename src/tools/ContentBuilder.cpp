#include "tools/ContentBuilder.h"

#include <google/protobuf/io/tokenizer.h>
#include <google/protobuf/text_format.h>

#include <chrono>
#include <filesystem>
#include <pugixml.hpp>
#include <unordered_map>

#include "account/ChannelParams.h"
#include "app/GameComponents.h"
#include "content/GlobalCfg.h"
#include "content/PatchManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "core/Util.h"
#include "core/ex/Encode.h"
#include "data/DataManager.h"
#include "db/db_Archive.pb.h"
#include "engine/files/Files.h"
#include "engine/template/FieldText.h"
#include "net/Json.h"
#include "tools/TableText.h"
#include "xml_data/data_XoqComplexCameraData.pb.h"
#include "xml_data/data_XoqComplexHeroAnimCamera.pb.h"
#include "xml_data/data_XoqComplexTrigger.pb.h"
#include "xml_data/data_XoqEmissionData.pb.h"
#include "xml_data/data_XoqEmissionGroupData.pb.h"
#include "xml_data/data_animator_transitions_data.pb.h"

namespace fs = std::filesystem;
namespace proto = google::protobuf;

namespace {

// Tables that come in more than one form. Where a form has no source of its own, the first one's rows serve.
const Map<std::string, std::vector<std::string>> kForms = {
    {"monster_property", {"monster_property_hard", "monster_property_special"}},
    {"monster_value", {"monster_value_hard"}},
    {"role_resource", {"role_resource_hard", "role_resource_special"}},
    {"skill_hurt", {"skill_hurt_hard", "skill_hurt_special"}},
    {"attribute_score", {"attribute_score_hard"}},
    {"instance", {"instance_hard"}},
    {"endless_cloister", {"endless_cloister_hard"}},
    {"npc_store", {"npc_store_hard"}},
    {"warrior_trial", {"warrior_trial_hard"}},
    {"guide_1003", {"guide", "guide_1002", "guide_1004"}},
    {"quest", {"quest_1002", "quest_1003", "quest_1004"}},
};

const Map<std::string, AssetKind> kKindsByExtension = {
    {".prefab", AssetKind::Template}, {".scene", AssetKind::Scene},           {".mat", AssetKind::Material},
    {".shader", AssetKind::Shader},   {".controller", AssetKind::Controller}, {".avatar", AssetKind::Avatar},
    {".texture", AssetKind::Texture}, {".texture3d", AssetKind::Texture3D},   {".sprite", AssetKind::Sprite},
    {".mesh", AssetKind::Mesh},       {".flare", AssetKind::LensFlare},
};

// What a file can hold alone.
const proto::Message* const kMessages[] = {
    &Data::AnimatorTransitionDatas::default_instance(),
    &Data::ComplexCameraData::default_instance(),
    &Data::HeroAnimData::default_instance(),
    &Data::TriggerData::default_instance(),
    &Data::XoqEmissionData::default_instance(),
    &Data::XoqEmissionGroupData::default_instance(),
};

std::string Number16(size_t number) { return {static_cast<char>(number >> 8), static_cast<char>(number)}; }

// Folders first in the order of names, so that the same sources always make the same content.
std::vector<fs::path> FilesBelow(const fs::path& folder) {
  std::vector<fs::path> files;
  if (!fs::exists(folder)) return files;
  for (auto& entry : fs::recursive_directory_iterator(folder))
    if (entry.is_regular_file()) files.push_back(entry.path());
  std::sort(files.begin(), files.end());
  return files;
}

class Builder {
 public:
  Builder(std::string source, std::string target) : source_(std::move(source)), target_(std::move(target)) {}

  ContentReport Build() {
    AddGameComponents();
    CollectTables();
    CollectData();
    CollectAssets();
    if (report_.mistakes.empty()) Write();
    return std::move(report_);
  }

 private:
  struct Bundle {
    std::vector<BundleAsset> assets;
    std::vector<std::string> needs;  // stored names
  };

  void Mistake(const fs::path& file, size_t line, const std::string& what) {
    report_.mistakes.push_back(file.string() + ":" + std::to_string(line) + ": " + what);
  }

  // --- tables ---

  struct Mistakes final : proto::io::ErrorCollector {
    Mistakes(Builder& builder, const fs::path& file) : builder(builder), file(file) {}
    void AddError(int line, int, const std::string& message) override {
      builder.Mistake(file, static_cast<size_t>(line + 1), message);
    }
    Builder& builder;
    const fs::path& file;
  };

  bool Parse(const fs::path& file, proto::Message& message) {
    Mistakes mistakes(*this, file);
    proto::TextFormat::Parser parser;
    parser.RecordErrorsTo(&mistakes);
    return parser.ParseFromString(*ReadFile(file), &message);
  }

  std::string EncodeTable(const fs::path& file, const std::string& rowType) {
    Mistakes mistakes(*this, file);
    const auto rows = ReadTableText(*ReadFile(file), rowType, &mistakes);
    if (rows.size() > UINT16_MAX) Mistake(file, 1, "more than 65535 rows");
    std::string table(kTableHeader, '\0');
    table += Number16(rows.size());
    for (auto& row : rows) {
      if (row.size() > UINT16_MAX) Mistake(file, 1, "a row of " + std::to_string(row.size()) + " bytes is too long");
      table += Number16(row.size()) + row;
    }
    report_.rows += rows.size();
    return table;
  }

  void CollectTables() {
    std::unordered_map<std::string, fs::path> sources;
    for (auto& file : FilesBelow(source_ + "/tables")) sources[Lower(file.stem().string())] = file;
    auto add = [&](const std::string& name, const std::string& content) {
      data_.assets.push_back({"assets/data/excel/" + name + ".bytes", AssetKind::Text, content});
      report_.tables++;
    };
    DataManager::Instance();
    for (Table* table : Table::All()) {
      if (!table->IsConfiguration()) continue;
      std::string name = table->resRelativePath.substr(table->resRelativePath.rfind('/') + 1);
      std::string type = table->RowType(), empty = std::string(kTableHeader + 2, '\0'), content = empty;
      auto take = [&](const std::string& form, const std::string& otherwise) {
        auto found = sources.find(form);
        std::string rows = found == sources.end() ? otherwise : EncodeTable(found->second, type);
        add(form, rows);
        sources.erase(form);
        return rows;
      };
      std::string rows = take(name, empty);
      if (auto* forms = kForms.Find(name))
        for (auto& form : *forms) take(form, rows);
    }
    for (auto& [name, file] : sources) Mistake(file, 1, "no table is called " + name);
  }

  // --- the rest of the data bundle ---

  void CollectData() {
    for (auto& file : FilesBelow(source_ + "/data")) {
      std::string name = "assets/data/" + Lower(file.lexically_relative(source_ + "/data").string());
      std::string text = *ReadFile(file);
      if (file.extension() == ".xml") CheckXml(file, text);
      if (file.extension() == ".bytes") text = EncodeMessage(file, text);
      data_.assets.push_back({name, AssetKind::Text, text});
    }
  }

  void CheckXml(const fs::path& file, const std::string& text) {
    pugi::xml_document document;
    auto result = document.load_buffer(text.data(), text.size());
    if (result) return;
    auto begin = text.begin(), at = begin + std::min<std::ptrdiff_t>(result.offset, std::ssize(text));
    Mistake(file, static_cast<size_t>(std::count(begin, at, '\n')) + 1, result.description());
  }

  // "# Data.TriggerData" in the first line says what the rest is.
  std::string EncodeMessage(const fs::path& file, const std::string& text) {
    std::string_view first = std::string_view(text).substr(0, text.find('\n'));
    if (!first.starts_with("# ")) return text;
    std::string_view name = Trim(first.substr(2));
    auto* kind = std::find_if(std::begin(kMessages), std::end(kMessages),
                              [&](auto* message) { return message->GetTypeName() == name; });
    if (kind == std::end(kMessages)) {
      Mistake(file, 1, "single messages are not of the kind " + std::string(name));
      return "";
    }
    std::unique_ptr<proto::Message> message((*kind)->New());
    Parse(file, *message);
    return message->SerializeAsString();
  }

  // --- assets ---

  BundleAsset ReadAsset(const fs::path& file, const std::string& name) {
    AssetKind kind = kKindsByExtension.Or(Lower(file.extension().string()), AssetKind::Text);
    if (kind == AssetKind::Template && Lower(name).starts_with("prefab/ui/")) kind = AssetKind::Screen;
    std::string text = *ReadFile(file);
    return {name, kind, file.extension() == ".bytes" ? EncodeMessage(file, text) : text};
  }

  static std::string BundleOf(const std::string& path) {
    size_t mark = path.rfind('$');
    if (mark == std::string::npos) return "";
    return ABNameHash::StoredName(Replace(Replace(path.substr(0, path.find('/', mark)), "/", "_"), "$", "_"));
  }

  void CollectAssets() {
    for (auto& name : AssetBundleManager::persistentBundles) bundles_[ABNameHash::StoredName(name)];
    for (auto& file : FilesBelow(source_ + "/assets")) {
      std::string name = file.lexically_relative(source_ + "/assets").string(), bundle = BundleOf(name);
      AssetKind kind = kKindsByExtension.Or(Lower(file.extension().string()), AssetKind::Text);
      if (kind == AssetKind::Scene) bundle = ABNameHash::StoredName(file.stem().string() + "_bundle3d");
      if (bundle.empty()) {
        Mistake(file, 1, "a folder above it needs a \"$\" in its name: it is the bundle");
        continue;
      }
      bundles_[bundle].assets.push_back(ReadAsset(file, name));
      known_[Lower(name)] = known_[Lower(name.substr(0, name.rfind('.')))] = bundle;
    }
    for (auto& file : FilesBelow(source_ + "/builtin"))
      builtIn_.assets.push_back(ReadAsset(file, file.lexically_relative(source_ + "/builtin").string()));
    for (auto& [name, bundle] : bundles_)
      for (auto& asset : bundle.assets) FindNeeds(name, asset, bundle);
  }

  // Values with a "$" are paths of other assets.
  void FindNeeds(const std::string& own, const BundleAsset& asset, Bundle& bundle) {
    if (asset.kind == AssetKind::Text) return;
    size_t number = 0;
    for (auto& line : Split(asset.content, '\n')) {
      number++;
      std::string_view field, value;
      if (Trim(line).starts_with('#') || !SplitValue(Trim(line), field, value)) continue;
      for (auto& part : Split(value, ',')) {
        std::string path = Lower(Trim(part));
        if (path.find('$') == std::string::npos || path.find('/') == std::string::npos) continue;
        auto found = known_.find(path);
        if (found == known_.end())
          Mistake(source_ + "/assets/" + asset.name, number, "there is no asset " + std::string(Trim(part)));
        else if (found->second != own && !Has(bundle.needs, found->second))
          bundle.needs.push_back(found->second);
      }
    }
  }

  // --- files ---

  void Write() {
    const std::string beside = target_ + ".new", folder = beside + PatchManager::RelativePath();
    fs::remove_all(beside);
    fs::create_directories(folder);
    std::string manifest, patchInfo;
    auto write = [&](const std::string& name, const Bundle& bundle) {
      std::string prefix(AssetBundleManager::NeedEncrypt(name) ? AssetBundleManager::EncryptOffset : 0, '\0');
      std::string content = prefix + MakeBundle(bundle.assets), hash = Md5Text(content);
      std::ofstream(folder + "/" + name, std::ios::binary) << content;
      manifest += name + ";" + hash + ";" + Join(bundle.needs, ",") + "\n";
      patchInfo += name + ";" + std::to_string(content.size()) + ";" + hash + "\n";
      report_.bundles++;
      report_.assets += bundle.assets.size();
    };
    for (auto& [name, bundle] : bundles_) write(name, bundle);
    write(GlobalCfg::DATA_ABNAME(), data_);
    Bundle list;
    list.assets.push_back({"AssetBundleManifest", AssetKind::Manifest, manifest});
    write(ABNameHash::StoredName(Utility::GetPlatformName()), list);
    std::ofstream(folder + PatchManager::PatchInfo) << patchInfo;
    std::string channel = ToJson(ChannelParams());
    Ex::Encrypt(channel, ChannelParams::kKey, ChannelParams::kOffset);
    std::ofstream(folder + PatchManager::ChannelParams, std::ios::binary) << channel;
    std::ofstream(beside + BuiltIn::kFile, std::ios::binary) << MakeBundle(builtIn_.assets);
    if (fs::exists(source_ + "/streaming"))
      fs::copy(source_ + "/streaming", beside, fs::copy_options::recursive | fs::copy_options::overwrite_existing);
    std::ofstream(beside + PatchManager::AppInfo) << Version();

    CheckAssets(folder, beside);
    if (!report_.mistakes.empty()) return (void)fs::remove_all(beside);
    fs::remove_all(target_);
    fs::rename(beside, target_);
  }

  // Installations take content that is newer than theirs, so each build is newer than the one before.
  int64 Version() {
    constexpr int64 kStart = 1735689600;  // 2025, so that the number stays small
    using std::chrono::system_clock;
    return std::chrono::duration_cast<std::chrono::seconds>(system_clock::now().time_since_epoch()).count() - kStart;
  }

  void CheckAssets(const std::string& folder, const std::string& beside) {
    std::vector<std::pair<std::string, Handle<AssetBundle>>> open;
    for (auto& [name, bundle] : bundles_)
      open.push_back(
          {source_ + "/assets/",
           AssetBundle::Open(folder + "/" + name,
                             AssetBundleManager::NeedEncrypt(name) ? AssetBundleManager::EncryptOffset : 0)});
    open.push_back({source_ + "/builtin/", AssetBundle::Open(beside + BuiltIn::kFile)});
    for (auto& [place, bundle] : open)
      for (auto& mistake : bundle->Mistakes()) report_.mistakes.push_back(place + mistake);
    for (auto& [place, bundle] : open) bundle->Unload(true);
  }

  static constexpr size_t kTableHeader = 32;  // bytes that nobody reads

  const std::string source_, target_;
  ContentReport report_;
  Bundle data_, builtIn_;
  Map<std::string, Bundle> bundles_;                    // by stored names
  std::unordered_map<std::string, std::string> known_;  // bundles of assets, by their paths in lower case
};

}  // namespace

ContentReport BuildContent(const std::string& source, const std::string& target) {
  if (!fs::is_directory(source)) return {{source + ": there is no such folder"}};
  if (fs::exists(target) && !fs::is_empty(target) && !fs::exists(target + "/AssetBundles"))
    return {{target + ": this folder holds something else, which would be lost"}};
  return Builder(source, target).Build();
}
