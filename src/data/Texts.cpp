/*
 * Looks up the texts shown to the player by key, in the chosen language, and fills in what they
 * leave open: the role's name, NPC names, keys from the settings and numbered arguments.
 * putLanguageInDictionary fills mLanguageText, and until then GetLanguageText finds nothing. Texts
 * with "{@" go through FillNames and FillKeys, which may call GetLanguageText again. The rest
 * reads small text tables, masks filtered words, draws random names and writes out numbers and
 * times. The word and name maps are built on first use and then kept.
 */
#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/TimeUtil.h"
#include "core/time/DateTime.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "data/DataManager.h"
#include "data/KeyTexts.h"
#include "data/data_chat_cfg.pb.h"
#include "data/data_filter_words.pb.h"
#include "data/data_language.pb.h"
#include "data/data_language_role.pb.h"
#include "data/data_npc_property.pb.h"
#include "data/data_quick_chat.pb.h"
#include "data/data_rnd_name.pb.h"
#include "data/data_system_notice.pb.h"
#include "engine/scene/Random.h"
#include "net/NetDataMgr.h"
#include "player/input/CustomInputManager.h"

// ---- Placeholders

namespace {

constexpr std::string_view kRoleName = "{@myname}";
constexpr std::string_view kNpc = "{@npc_";  // then an id of three digits and "}"
constexpr size_t kNpcDigits = 3;
constexpr std::string_view kKey = "{@key_";  // then what the settings call it, and "}"

// Searches in lowered copies but copies from the original, so the rest of the text keeps its case;
// this relies on Lower keeping the length. The search goes on behind what was found, so `what`
// must not be empty or it would not move on.
std::string ReplaceAnyCase(const std::string& text, std::string_view what, std::string_view with) {
  const std::string lower = Lower(text);
  const std::string lowerWhat = Lower(what);
  std::string result;
  for (size_t at = 0;;) {
    size_t found = lower.find(lowerWhat, at);
    result.append(text, at, found - at);
    if (found == std::string::npos) return result;
    result += with;
    at = found + what.size();
  }
}

std::string NpcName(int32 id) {
  static int32 depth = 0;
  // GetLanguageText fills the placeholders in a name too and may so come back here. Five names may
  // nest; the sixth is empty.
  if (depth > 4) return "";  // names that lead back to themselves
  Ptr<Data::NpcProperty> npc = DataManager::Instance()->GetNpcProperty(id);
  if (!npc) return "";
  depth++;
  std::string name = DataManager::GetLanguageText(npc->name());
  depth--;
  return name;
}

std::string FillNames(std::string text) {
  text = ReplaceAnyCase(text, kRoleName, Store()->RoleBaseInfo->name());
  for (size_t at = 0; (at = text.find(kNpc, at)) != std::string::npos;) {
    const std::string placeholder = text.substr(at, kNpc.size() + kNpcDigits + 1);
    const auto id = ParseNumber<int32>(std::string_view(placeholder).substr(kNpc.size(), kNpcDigits));
    // "{@npc_123}" gives id 123, and all its occurrences go at once, so `at` can stay. Without a
    // number or "}" the prefix has to be skipped, or the loop would find it again and again.
    if (id && placeholder.ends_with('}'))
      text = ReplaceAnyCase(text, placeholder, NpcName(*id));
    else
      at += kNpc.size();
  }
  return FillKeys(std::move(text));
}

void BreakLines(std::string& text) {
  if (text.find('\\') != std::string::npos) text = Replace(text, "\\n", "\n");
}

constexpr const char* kForPad = "_pad";

}  // namespace

std::string FillKeys(std::string text) {
  for (size_t at; (at = text.find(kKey)) != std::string::npos;) {
    // Without a "}" the placeholder reaches to the end of the text.
    const size_t end = std::min(text.find('}', at), text.size() - 1);
    const std::string label = text.substr(at + kKey.size(), end - at - kKey.size());
    text.replace(at, end + 1 - at, CustomInputManager::Instance()->KeyFor(label));
  }
  // Who has no key for it, as his fingers don't, needs no brackets for that.
  const std::string none = DataManager::GetLanguageText("uiItsButton");
  // The text of uiItsButton must not hold a "{@" placeholder itself, since GetLanguageText would
  // then come back here without end.
  return Replace(Replace(text, " (" + none + ")", ""), "（" + none + "）", "");
}

bool HasTextForPad(const std::string& textKey) { return DataManager::CheckLanguageKey(textKey + kForPad); }

// Tries the text for the pad, then the plain one, and falls back to the key itself. Names and keys
// are filled in before the arguments, so a "{@" placeholder inside an argument stays as it is.
std::string DataManager::GetLanguageText(const std::string& key, const std::vector<std::string>& args) {
  const auto& texts = Instance()->mLanguageText;
  const bool isForPad = CustomInputManager::Exists() && CustomInputManager::Instance()->IsGamePadInput();
  const std::string* found = isForPad ? texts.Find(key + kForPad) : nullptr;
  if (!found) found = texts.Find(key);
  if (!found) Logger::Warn(LoggerChannel::LOADING_CHANNEL, "There is no text for " + key);
  std::string text = found ? *found : key;
  if (text.find("{@") != std::string::npos) text = FillNames(std::move(text));
  if (!args.empty()) return LanguageReplaceParamMulti(std::move(text), args);
  BreakLines(text);
  return text;
}

bool DataManager::CheckLanguageKey(const std::string& key) { return Instance()->mLanguageText.contains(key); }

// Replaces in turn: "{0}/{1}" with 3 and 5 becomes "3/5". If the first argument itself contains
// "{1}", the next round replaces that too. Line breaks come last, so a written-out \n in an
// argument counts as well.
std::string DataManager::LanguageReplaceParamMulti(std::string format, const std::vector<std::string>& args) {
  for (size_t i = 0; i < args.size(); i++) format = Replace(format, "{" + std::to_string(i) + "}", args[i]);
  BreakLines(format);
  return format;
}

// ---- The dictionary

void DataManager::loadLanguageDatas() {
  _languageList.Replace("/data/excel/language");
  _languageList.LoadDatas();
}

void DataManager::putLanguageInDictionary() {
  const bool english = AppGlobal::WordsLanguage == LanguageType::en;
  for (auto row : _languageList()) mLanguageText[row->stringid()] = english ? row->value_en() : row->value();
  // Server texts go over the local ones, so they must come second. A row with an empty id or text
  // is skipped, which keeps the local text.
  for (auto row : _language_serverlist()) {
    const std::string& text = english ? row->value_en() : row->value_cn();
    if (!row->stringid().empty() && !text.empty()) mLanguageText[row->stringid()] = text;
  }
}

void DataManager::ReloadLanguageData() {
  putLanguageInDictionary();
  dicEquipQualityName.clear();
}

// Leaves mLanguageText as it is; the rows get in there when putLanguageInDictionary runs next.
void DataManager::ReloadLanguageserverList() { _language_serverlist.ReloadDatas(); }

// ---- Tables of texts

Ptr<Data::NpcProperty> DataManager::GetNpcProperty(int32 npcId) {
  return _npcProperty.First<&Data::NpcProperty::id>(npcId);
}
std::string DataManager::GetChatCfgLanguageByID(uint32 id) {
  auto row = _chatCfg.First<&Data::ChatCfg::id>(id);
  return row ? row->desc() : "";
}
std::string DataManager::GetSystemNoticeKeyById(int32 id) {
  auto row = _systemNoticeList.First<&Data::SystemNotice::id>(id);
  return row ? row->content() : "NoSystemMessage";
}
Ptr<Data::LanguageRole> DataManager::GetLanguageRoleById(int32 id) {
  return _languageRoleList.First<&Data::LanguageRole::id>(id);
}
Rows<Data::QuickChat> DataManager::GetQuickChatListBuyModeType(int32 mode, int32 type) {
  return _quickChatList.All<&Data::QuickChat::mode, &Data::QuickChat::chat_type>(mode, type);
}
const Rows<Data::ActivityNotice>& DataManager::GetLocalMessageList() { return _activityNoticeList(); }

// ---- Words that players must not write

const Map<std::string, bool>& DataManager::filterWord() {
  auto& words = Instance()->_filterWord;
  if (!words) {
    Map<std::string, bool> read;
    // An empty word would be found in every name, so it is left out.
    for (auto row : Instance()->filterWordsLoad())
      if (!row->word().empty()) read[row->word()] = true;
    words = std::move(read);
  }
  return *words;
}

bool DataManager::IsSensitiveWord(const std::string& name, bool fullMatch) {
  if (fullMatch) return filterWord().contains(name);
  for (auto& word : filterWord())
    if (name.find(word.key) != std::string::npos) return true;
  return false;
}

std::string DataManager::ReplaceSensitiveWord(std::string text) {
  for (auto& word : filterWord())
    if (text.find(word.key) != std::string::npos) text = Replace(text, word.key, std::string(Units(word.key), '*'));
  // Written-out \n and \t are dropped, the first of which BreakLines would turn into a line break.
  return Replace(Replace(text, "\\n", ""), "\\t", "");
}

// ---- Names, numbers, times

const Map<int32, std::string>& DataManager::roleNameDict() {
  if (!roleNameDict_) {
    Map<int32, std::string> names;
    for (auto row : _nameList())
      if (!names.Add(row->id(), row->name()))
        Logger::Error(LoggerChannel::LOADING_CHANNEL, "Two random names share the id " + std::to_string(row->id()));
    roleNameDict_ = std::move(names);
  }
  return *roleNameDict_;
}

std::string DataManager::GetRndName() {
  const Map<int32, std::string>& names = roleNameDict();
  if (names.empty()) return "defaultName";
  // What is drawn is an id, not a position, so the ids should run from 1 without gaps; a gap gives
  // the default name.
  return names.Or(Random::Range(1, static_cast<int32>(names.size())), "defaultName");
}

std::string DataManager::NumMultiLanguage(int32 number) {
  return AppGlobal::WordsLanguage == LanguageType::zh_CN ? NumToChinese(number) : std::to_string(number);
}

std::string DataManager::NumToChinese(int32 number) {
  static constexpr const char* digits[] = {"", "一", "二", "三", "四", "五", "六", "七", "八", "九", "十"};
  if (number < 1 || number > 99) return std::to_string(number);
  if (number <= 10) return digits[number];
  // 25 becomes 二, 十, 五. For 20 the last digit is the empty string at index 0, which leaves 二十.
  return std::string(digits[number / 10]) + digits[10] + digits[number % 10];
}

std::string DataManager::GetTimeFormatBySecond(uint64 unixSeconds) {
  return TimeUtil::BaseTime.AddMilliseconds(static_cast<int64>(unixSeconds) * 1000)
      .ToLocalTime()
      .Format(TimeUtil::TimeFormat);
}
