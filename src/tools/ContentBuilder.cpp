/*
 * Turns a folder of readable sources into the bundles, lists and loose files that an installation
 * loads. Files are found and tables read first, because later steps look things up in them; then
 * the data and assets are gathered in memory and their references resolved. Mistakes are collected
 * with file and line instead of ending the build at once, and nothing is written while there are
 * any. Writing goes to a folder beside the target, which is opened and checked before it takes the
 * target's place.
 */
#include "tools/ContentBuilder.h"

#include <google/protobuf/text_format.h>

#include <chrono>
#include <filesystem>
#include <pugixml.hpp>
#include <unordered_map>

#include "account/ChannelParams.h"
#include "app/GameComponents.h"
#include "content/GlobalCfg.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/patch/PatchFolders.h"
#include "core/Util.h"
#include "core/ex/Encode.h"
#include "data/DataManager.h"
#include "db/db_Archive.pb.h"
#include "engine/files/Files.h"
#include "engine/template/FieldText.h"
#include "net/Json.h"
#include "tools/ActionFiles.h"
#include "tools/ContentLinks.h"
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

// Whatever has none of these extensions is taken as text.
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

// The high byte comes first: 300 becomes 1 and 44. Larger numbers than 65535 would lose their
// upper part, so EncodeTable reports them.
std::string Number16(size_t number) { return {static_cast<char>(number >> 8), static_cast<char>(number)}; }

// Folders first in the order of names, so that the same sources always make the same content.
std::vector<fs::path> FilesBelow(const fs::path& folder) {
  std::vector<fs::path> files;
  // A source folder may be missing; it then counts as empty.
  if (!fs::exists(folder)) return files;
  for (auto& entry : fs::recursive_directory_iterator(folder))
    if (const std::string name = entry.path().filename();
        entry.is_regular_file() && name[0] != '.' && !name.ends_with('~'))  // editors leave such ones
      files.push_back(entry.path());
  std::sort(files.begin(), files.end());
  return files;
}

// And not Chinese, a number, or what stands on a key.
bool IsEnglish(const std::string& text) {
  static const std::unordered_set<std::string> kOfAllLanguages = {
      "Greyhall", "VS",   "vs",   "ID",    "II",    "Esc", "Tab", "Enter", "Shift", "Ctrl", "Alt", "Space", "Back",
      "Up",       "Down", "Left", "Right", "Start", "LB",  "LT",  "RB",    "RT",    "LMB",  "MMB", "RMB"};
  // The cast matters: std::isalpha is undefined for the negative values that a char of UTF-8 can
  // have.
  auto isLetter = [](char c) { return std::isalpha(static_cast<uint8>(c)) != 0; };
  auto isForeign = [](char c) { return static_cast<uint8>(c) > 127; };
  // It takes two letters at least: "Play" is English, but "5 s" and "Back" pass as the same in all
  // languages.
  return std::ranges::count_if(text, isLetter) > 1 && std::ranges::none_of(text, isForeign) &&
         !kOfAllLanguages.contains(text);
}

class Builder {
 public:
  Builder(std::string source, std::string target) : source_(std::move(source)), target_(std::move(target)) {}

  ContentReport Build() {
    AddGameComponents();
    FindFiles();
    // Files in the wrong form would bring many follow-up mistakes, so these are told alone.
    if (!report_.mistakes.empty()) return std::move(report_);
    // The order matters: AddFades, CheckTexts and CheckLinks, further down, use the tables that
    // are read here.
    CollectTables();
    ReadSales();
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

  void FindFiles() {
    auto& files = sources_.files;
    for (auto& file : FilesBelow(source_)) {
      const std::string path = file.lexically_relative(source_).string();
      // Found by its path in lower case, but opened by the one it really has.
      files[Lower(path)] = path;
      CheckEditor(file);
    }
    // A folder with places is a level. What it lacks is as in the one that its info.xml is "like", or as usual.
    const fs::path root = source_, levels = "data/xml/SceneDatas";
    // Gathered apart, so that the loop doesn't walk through what it adds.
    std::map<std::string, std::string> others;
    for (auto& [lower, path] : files) {
      if (fs::path(path).filename() != "New XoqComplexRefresh.xml") continue;
      const fs::path folder = fs::path(path).parent_path(), info = root / folder / "info.xml";
      pugi::xml_document level;
      // Without an info.xml the document stays empty, "like" is empty too, and only the usual
      // files fill the gaps.
      level.load_file(info.c_str());
      const std::string like = level.first_child().attribute("like").value();
      if (!like.empty() && !fs::exists(root / levels / like))
        Mistake(info, 1, "is like a level that isn't there: " + like);
      // try_emplace keeps the first, so a file of the named level comes before the usual one of
      // the same name.
      for (const std::string& other : {like, std::string("Usual")})
        if (!other.empty())
          for (auto& file : FilesBelow(root / levels / other))
            others.try_emplace(Lower((folder / file.filename()).string()), levels / other / file.filename());
    }
    // merge leaves entries that exist already, so a level's own files win over all that was
    // borrowed.
    files.merge(others);
  }

  // What an editor of another system leaves behind would become part of names.
  void CheckEditor(const fs::path& file) {
    const std::string text = *ReadFile(file);
    if (text.find('\0') != text.npos) return;  // a film
    if (text.starts_with("\xEF\xBB\xBF")) Mistake(file, 1, "begins with a byte order mark: save it as plain UTF-8");
    if (text.find('\r') != text.npos) Mistake(file, 1, "has lines that end as on Windows: save it with those of Linux");
    const std::string folder = *file.lexically_relative(source_).begin();
    size_t line = 0;
    // In these folders the indentation carries meaning. A tab is found after leading blanks as
    // well, while lines of blanks alone are passed over.
    if (folder == "assets" || folder == "streaming")
      for (auto& written : Split(text, '\n')) {
        line++;
        const size_t begin = written.find_first_not_of(' ');
        if (begin != written.npos && written[begin] == '\t')
          Mistake(file, line, "begins with a tab, where blanks say what it belongs to");
      }
  }

  // --- tables ---

  bool Parse(const fs::path& file, proto::Message& message) {
    TextMistakes mistakes(file, report_.mistakes);
    proto::TextFormat::Parser parser;
    parser.RecordErrorsTo(&mistakes);
    return parser.ParseFromString(*ReadFile(file), &message);
  }

  // "{=function_open.120.role_level}" is what stands in that row, "/1000" behind it makes seconds of ms.
  std::string WithNumbers(const fs::path& file, std::string text) {
    for (size_t at = 0; (at = text.find("{=", at)) != text.npos;) {
      // If the bracket is never closed, all the rest of the text is taken as the name, and the
      // search still ends.
      const size_t end = std::min(text.find('}', at), text.size() - 1);
      const std::string name = text.substr(at + 2, end - at - 2);
      const auto share = Split(name, '/'), parts = Split(share[0], '.');
      std::string number;
      // Three parts are needed: table, id and field. The id is looked for in the first field of
      // the row type, and the value has to stand in the same row.
      if (auto table = sources_.tables.find(parts[0]); table != sources_.tables.end() && parts.size() == 3)
        for (auto& id : table->second.At(table->second.type->field(0)->name()))
          for (auto& value : table->second.At(parts[2]))
            if (id.text == parts[1] && value.row == id.row) number = value.text;
      // With 1500 in the row, "/1000" makes 1.5. A divisor that isn't a number counts as 1, while
      // an empty or unreadable number goes on to the mistake below.
      if (const auto whole = ParseNumber<double>(number))
        number = Decimals(*whole / (share.size() > 1 ? ParseNumber<double>(share[1]).value_or(1) : 1), 1);
      else {
        const auto begin = text.begin(), place = begin + static_cast<ptrdiff_t>(at);
        Mistake(file, static_cast<size_t>(std::count(begin, place, '\n')) + 1, "there is no number " + name);
        // Something has to take the place of the bracket, or the loop would find it again for
        // ever.
        number = "?";
      }
      text.replace(at, end + 1 - at, number);
    }
    return text;
  }

  const TableText& ReadTable(const fs::path& file, const std::string& name, const std::string& rowType) {
    // An unreadable table has no rows either; comparing the counts keeps it from being reported
    // twice.
    const size_t before = report_.mistakes.size();
    TextMistakes mistakes(file, report_.mistakes);
    const std::string text = *ReadFile(file);
    // Kept under its name for WithNumbers and the later checks. Only the language table has
    // numbers filled in, so it can refer to tables that were read before it.
    auto& table = sources_.tables[name] =
        ReadTableText(name == "language" ? WithNumbers(file, text) : text, rowType, &mistakes);
    if (table.rows.empty() && report_.mistakes.size() == before) Mistake(file, 1, "a table without rows needs no file");
    return table;
  }

  std::string EncodeTable(const fs::path& file, const std::string& rowType) {
    auto& rows = ReadTable(file, file.stem(), rowType).rows;
    if (rows.size() > UINT16_MAX) Mistake(file, 1, "more than 65535 rows");
    // The form is 32 bytes of header, two for the number of rows, then two for the length of each
    // row and the row itself. Two rows of 5 bytes make 32 + 2 + 2 × 7 = 48 bytes.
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
    // Each table that is collected takes its file out of here; what remains at the end belongs to
    // no table and is reported.
    for (auto& file : FilesBelow(source_ + "/tables")) sources[Lower(file.stem().string())] = file;
    auto add = [&](const std::string& name, const std::string& content) {
      data_.assets.push_back({"assets/data/excel/" + name + ".bytes", AssetKind::Text, content});
      report_.tables++;
    };
    DataManager::Instance();
    auto collect = [&](Table* table) {
      // The part behind the last slash, or the whole path if there is none.
      std::string name = table->resRelativePath.substr(table->resRelativePath.rfind('/') + 1);
      // Forms are handled with the table they belong to. Taken here as well, they would be added
      // twice.
      const bool isForm = std::ranges::any_of(kForms, [&](auto& one) { return Has(one.value, name); });
      if (!table->IsConfiguration() || isForm) return;
      // The header and a row count of zero: a valid table without rows, for those that have no
      // source.
      std::string type = table->RowType(), empty = std::string(kTableHeader + 2, '\0'), content = empty;
      auto take = [&](const std::string& form, const std::string& otherwise) {
        auto found = sources.find(form);
        std::string rows = found == sources.end() ? otherwise : EncodeTable(found->second, type);
        add(form, rows);
        sources.erase(form);
        // Handed back so that forms without a file can repeat the rows of the first: if there is
        // no monster_property_hard, it gets those of monster_property.
        return rows;
      };
      std::string rows = take(name, empty);
      if (auto* forms = kForms.Find(name))
        for (auto& form : *forms) take(form, rows);
    };
    auto isOfTexts = [](Table* table) { return table->resRelativePath.ends_with("/language"); };
    for (Table* table : Table::All())
      if (!isOfTexts(table)) collect(table);
    for (Table* table : Table::All())
      if (isOfTexts(table)) collect(table);  // they ask the others for their numbers
    for (auto& [name, file] : sources) Mistake(file, 1, "no table is called " + name);
  }

  // Only the local server reads these, but here is who tells their mistakes.
  void ReadSales() {
    // The rows are read for their mistakes and aren't added to a bundle. The "sales/" in the name
    // keeps them apart from a table that is called the same.
    for (auto& file : FilesBelow(source_ + "/sales"))
      if (const std::string type = TypeInFirstLine(*ReadFile(file));
          !proto::DescriptorPool::generated_pool()->FindMessageTypeByName(type))
        Mistake(file, 1, "the first line says whose rows these are: # Proto.CS.Shop_goods");
      else
        ReadTable(file, "sales/" + file.stem().string(), type);
  }

  // --- the rest of the data bundle ---

  void CollectData() {
    for (auto& [path, source] : sources_.files) {
      if (!path.starts_with("data/")) continue;
      const fs::path file = source_ + "/" + source;
      // The name is that of the level that lacks the file, while the text may come from the one it
      // was borrowed from.
      std::string name = "assets/" + path, text = *ReadFile(file);
      if (file.extension() == ".xml" && CheckXml(file, text)) {
        const fs::path folder = file.parent_path();
        // Actions and minds name a file in their own folder, whereas levels name another folder,
        // in which the file is called the same.
        auto beside = [&](const std::string& other) { return folder / (other + ".xml"); };
        auto inLevel = [&](const std::string& other) { return folder.parent_path() / other / file.filename(); };
        if (path.starts_with("data/xml/actiondatas/")) text = Complete(file, text, CompleteActions, beside);
        if (path.starts_with("data/xml/xmlfsm/")) text = Complete(file, text, CompleteMind, beside);
        // The "like" in info.xml has been followed by FindFiles, and speaks of whole files instead
        // of parts.
        if (path.starts_with("data/xml/scenedatas/") && file.filename() != "info.xml")
          text = Complete(file, text, CompleteLevel, inLevel);
      }
      if (file.extension() == ".bytes") text = EncodeMessage(file, text);
      data_.assets.push_back({name, AssetKind::Text, text});
    }
  }

  bool CheckXml(const fs::path& file, const std::string& text) {
    pugi::xml_document document;
    auto result = document.load_buffer(text.data(), text.size());
    if (result) return true;
    // Kept within the text, so that a mistake at its very end can be counted to a line, too.
    auto begin = text.begin(), at = begin + std::min<std::ptrdiff_t>(result.offset, std::ssize(text));
    Mistake(file, static_cast<size_t>(std::count(begin, at, '\n')) + 1, result.description());
    return false;
  }

  std::string Complete(const fs::path& file, const std::string& text, decltype(CompleteActions)& complete,
                       const std::function<fs::path(const std::string&)>& place) {
    try {
      // A missing file becomes an empty text, which doesn't load as XML, and so the completing
      // function says what is missing.
      return complete(text, [&](const std::string& other) { return ReadFile(place(other)).value_or(""); });
    } catch (const std::exception& mistake) {
      // "there is no pattern clows": where it is named
      const std::string what = mistake.what();
      // The last word of the message is sought as the beginning of an element: "clows" as
      // "<clows". Where that isn't found, as with "hero.xml", the first line is named.
      const size_t at = text.find("<" + what.substr(what.rfind(' ') + 1));
      const auto end = text.begin() + static_cast<ptrdiff_t>(at == text.npos ? 0 : at);
      Mistake(file, static_cast<size_t>(std::count(text.begin(), end, '\n')) + 1, what);
      return "";
    }
  }

  // "# Data.TriggerData" in the first line says what the rest is.
  static std::string TypeInFirstLine(std::string_view text) {
    std::string_view first = text.substr(0, text.find('\n'));
    // A first line in any other form gives an empty name, which callers take as no type.
    return std::string(first.starts_with("# ") ? Trim(first.substr(2)) : "");
  }

  std::string EncodeMessage(const fs::path& file, const std::string& text) {
    const std::string name = TypeInFirstLine(text);
    // Without a type in its first line the file goes into the bundle as it is.
    if (name.empty()) return text;
    auto* kind = std::find_if(std::begin(kMessages), std::end(kMessages),
                              [&](auto* message) { return message->GetTypeName() == name; });
    if (kind == std::end(kMessages)) {
      Mistake(file, 1, "single messages are not of the kind " + name);
      return "";
    }
    std::unique_ptr<proto::Message> message((*kind)->New());
    // The line with the type can stay in the text, since the text format takes what follows a # as
    // a comment. After a mistake the half-read message is still encoded, but never written.
    Parse(file, *message);
    return message->SerializeAsString();
  }

  // --- assets ---

  BundleAsset ReadAsset(const fs::path& file, const std::string& name) {
    AssetKind kind = kKindsByExtension.Or(Lower(file.extension().string()), AssetKind::Text);
    // Prefabs below prefab/ui/ become screens, in whatever case the path is spelled.
    if (kind == AssetKind::Template && Lower(name).starts_with("prefab/ui/")) kind = AssetKind::Screen;
    std::string text = *ReadFile(file);
    return {name, kind, file.extension() == ".bytes" ? EncodeMessage(file, text) : text};
  }

  static std::string BundleOf(const std::string& path) {
    // The last "$" counts, and the bundle reaches to the end of that folder's name:
    // "arts/character/$movements/fades.bytes" gives "arts_character__movements", from which the
    // stored name is made.
    size_t mark = path.rfind('$');
    if (mark == std::string::npos) return "";
    return ABNameHash::StoredName(Replace(Replace(path.substr(0, path.find('/', mark)), "/", "_"), "$", "_"));
  }

  void CollectAssets() {
    // These exist even if no asset falls into them, so Write makes a file for each.
    for (auto& name : AssetBundleManager::persistentBundles) bundles_[ABNameHash::StoredName(name)];
    for (auto& file : FilesBelow(source_ + "/assets")) {
      std::string name = file.lexically_relative(source_ + "/assets").string(), bundle = BundleOf(name);
      AssetKind kind = kKindsByExtension.Or(Lower(file.extension().string()), AssetKind::Text);
      // Each scene goes into a bundle named after its file, whether or not a folder has a "$".
      if (kind == AssetKind::Scene) bundle = ABNameHash::StoredName(file.stem().string() + "_bundle3d");
      if (bundle.empty()) {
        Mistake(file, 1, "a folder above it needs a \"$\" in its name: it is the bundle");
        continue;
      }
      bundles_[bundle].assets.push_back(ReadAsset(file, name));
      if (kind == AssetKind::Scene && ReadLines(bundles_[bundle].assets.back().content).empty())
        Mistake(file, 1, "the scene is empty");
      // Others may name an asset with or without its extension: both "a/$b/c.mat" and "a/$b/c"
      // lead to its bundle.
      known_[Lower(name)] = known_[Lower(name.substr(0, name.rfind('.')))] = bundle;
    }
    AddFades();
    CheckTexts();
    for (auto& file : FilesBelow(source_ + "/builtin"))
      builtIn_.assets.push_back(ReadAsset(file, file.lexically_relative(source_ + "/builtin").string()));
    // A second pass, since an asset may name others that come later in the order of files; by now
    // every path is known, those of AddFades included.
    for (auto& [name, bundle] : bundles_)
      for (auto& asset : bundle.assets) {
        FindNeeds(name, asset, bundle);
        const bool isForTesters = asset.name.find("/$Test") != asset.name.npos;
        if ((asset.kind == AssetKind::Template || asset.kind == AssetKind::Screen) && !isForTesters)
          CheckCaptions(asset.name, ReadLines(asset.content));
      }
  }

  // How a figure's movements fade into one another lies beside it, in a file called like its controller. What nobody
  // has written is as usual.
  void AddFades() {
    const std::string usual = source_ + "/assets/arts/character/$movements/fades.bytes";
    for (auto& prefab : sources_.tables["role_resource"].At("prefab")) {
      const fs::path controller = sources_.ControllerOf(prefab.text);
      if (controller.empty() || !fs::exists(usual)) continue;
      // It lies in the prefab's folder and has the controller's name, so figures in one folder
      // that share a controller share the file.
      const std::string name = fs::path(prefab.text).replace_filename(controller.stem()).string() + ".bytes";
      auto [bundle, isNew] = known_.try_emplace(Lower(name), BundleOf(name));
      // Not new means that someone wrote the file, or that an earlier figure has already brought
      // it.
      if (isNew)
        bundles_[bundle->second].assets.push_back({name, AssetKind::Text, EncodeMessage(usual, *ReadFile(usual))});
    }
  }

  void CheckTexts() {
    auto& texts = sources_.tables["language"];
    // Counts for each row how many of the two languages it has. Only a 1 is a mistake; rows with
    // both or with neither are left alone.
    std::vector<int32> languages(texts.rows.size());
    for (const char* field : {"Value", "Value_En"})
      for (auto& value : texts.At(field)) languages[value.row]++;
    for (auto& key : texts.At("StringId"))
      if (languages[key.row] == 1)
        Mistake(source_ + "/tables/language.txt", key.line, key.text + " stands there in one language only");
  }

  // Who has chosen another language shall read it everywhere. What code writes needs no text here.
  void CheckCaptions(const std::string& file, const std::vector<TextLine>& lines) {
    // Only lines at the same level count: a switch beside a Label covers it, but not those of the
    // objects further down.
    const bool isTranslated = std::ranges::any_of(
        lines, [](auto& line) { return line.text == "SwitchLabelText" || line.text == "SetLabelLanguage"; });
    constexpr std::string_view kText = "text: ";
    for (auto& line : lines) {
      if (line.text.ends_with('/')) CheckCaptions(file, line.below);
      if (isTranslated || line.text != "Label") continue;
      for (auto& field : line.below)
        if (field.text.starts_with(kText) && IsEnglish(field.text.substr(kText.size())))
          report_.remarks.push_back(source_ + "/assets/" + file + ":" + std::to_string(field.number) + ": " +
                                    field.text + ": no other language; a SwitchLabelText gives it one");
    }
  }

  // Values with a "$" are paths of other assets.
  void FindNeeds(const std::string& own, const BundleAsset& asset, Bundle& bundle) {
    // Plain texts may hold a "$" for reasons of their own.
    if (asset.kind == AssetKind::Text) return;
    size_t number = 0;
    for (auto& line : Split(asset.content, '\n')) {
      number++;
      std::string_view field, value;
      if (Trim(line).starts_with('#') || !SplitValue(Trim(line), field, value)) continue;
      for (auto& part : Split(value, ',')) {
        std::string path = Lower(Trim(part));
        // A path needs both characters, so a price such as "$5" isn't looked for.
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
    const std::string beside = target_ + ".new", folder = beside + PatchFolders::RelativePath();
    // An earlier run may have broken off and left files behind, which would slip into this
    // content.
    fs::remove_all(beside);
    fs::create_directories(folder);
    std::string manifest, patchInfo;
    auto write = [&](const std::string& name, const Bundle& bundle) {
      // Bundles that are to be encrypted start with this many zero bytes. The size and the hash
      // below count them, as they describe the file as it lies on disk.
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
    // Put in once all other bundles have added their lines. Writing it adds a line for itself,
    // which reaches the patch list but comes too late for the manifest.
    list.assets.push_back({"AssetBundleManifest", AssetKind::Manifest, manifest});
    write(ABNameHash::StoredName(Utility::GetPlatformName()), list);
    std::ofstream(folder + PatchFolders::PatchInfo) << patchInfo;
    std::string channel = ToJson(ChannelParams());
    Ex::Encrypt(channel, ChannelParams::kKey, ChannelParams::kOffset);
    std::ofstream(folder + PatchFolders::ChannelParams, std::ios::binary) << channel;
    std::ofstream(beside + BuiltIn::kFile, std::ios::binary) << MakeBundle(builtIn_.assets);
    // Optional, and laid over the result: a file of the same name replaces one written before. The
    // version is written afterwards and stays.
    if (fs::exists(source_ + "/streaming"))
      fs::copy(source_ + "/streaming", beside, fs::copy_options::recursive | fs::copy_options::overwrite_existing);
    std::ofstream(beside + PatchFolders::AppInfo) << Version();

    CheckAssets(folder, beside);
    // The former content is touched only below this point, so a failed build leaves it as it was.
    if (!report_.mistakes.empty()) return (void)fs::remove_all(beside);
    fs::remove_all(target_);
    // The target has to be gone before. Both lie in the same parent folder, so this is a change of
    // name and no copying.
    fs::rename(beside, target_);
  }

  // Installations take content that is newer than theirs, so each build is newer than the one before.
  int64 Version() {
    constexpr int64 kStart = 1735689600;  // 2025, so that the number stays small
    using std::chrono::system_clock;
    // Whole seconds by the system clock: a build one day later has a number that is 86400 higher.
    return std::chrono::duration_cast<std::chrono::seconds>(system_clock::now().time_since_epoch()).count() - kStart;
  }

  void CheckAssets(const std::string& folder, const std::string& beside) {
    const Console::Recording quiet;  // it would tell the same again
    // They stay open together until the links are checked, and are closed before the folder is
    // renamed or removed. The data bundle and the manifest aren't opened here.
    std::vector<std::pair<std::string, Handle<AssetBundle>>> open;
    for (auto& [name, bundle] : bundles_)
      open.push_back(
          {source_ + "/assets/",
           AssetBundle::Open(folder + "/" + name,
                             AssetBundleManager::NeedEncrypt(name) ? AssetBundleManager::EncryptOffset : 0)});
    open.push_back({source_ + "/builtin/", AssetBundle::Open(beside + BuiltIn::kFile)});
    for (auto& [place, bundle] : open)
      for (auto& mistake : bundle->Mistakes()) report_.mistakes.push_back(place + mistake);
    CheckLinks(sources_, report_);
    for (auto& [place, bundle] : open) bundle->Unload(true);
  }

  static constexpr size_t kTableHeader = 32;  // bytes that nobody reads

  const std::string source_, target_;
  // Made from source_, which must therefore stay declared before it.
  ContentSources sources_{source_, {}, {}};
  ContentReport report_;
  Bundle data_, builtIn_;
  Map<std::string, Bundle> bundles_;                    // by stored names
  std::unordered_map<std::string, std::string> known_;  // bundles of assets, by their paths in lower case
};

}  // namespace

ContentReport BuildContent(const std::string& source, const std::string& target) {
  if (!fs::is_directory(source)) return {{source + ": there is no such folder"}};
  // Write removes the whole target, so a folder that isn't empty and doesn't look like earlier
  // content is refused before anything is read.
  if (fs::exists(target) && !fs::is_empty(target) && !fs::exists(target + "/AssetBundles"))
    return {{target + ": this folder holds something else, which would be lost"}};
  return Builder(source, target).Build();
}
