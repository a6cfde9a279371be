/*
 * Keeps collected records in the preferences until they have been delivered, so that they outlast
 * a run. Each set takes three keys: the texts, the kinds and their times. The plain keys hold the
 * records of the current run; those with a suffix hold what earlier runs left. The constructor
 * moves the former into the latter and prepares the texts for SummitCachedData, while CacheRequest
 * and ClearRequest change only the current set and write it back each time.
 */
#include "account/collect/QevCollectPostCache.h"

#include "account/collect/QevCollectCodes.h"
#include "core/QevPlayerPrefs.h"
#include "core/keys/CollectKeyUtil.h"
#include "lang/Console.h"
#include "net/Json.h"

using CollectKeyUtil::CachedKey;

static constexpr const char* kEarlier = "History";

QevCollectPostCache::QevCollectPostCache() : QevCollectPostCache(*QevPlayerPrefs::Instance()) {}

// What the last run has left joins what is older. Of the same kind the newer one stays.
QevCollectPostCache::QevCollectPostCache(IPrefs& prefs) : playerPrefs_(prefs) {
  if (!FromJson<Map<std::string, std::string>>(prefs.GetString("cachedData", ""))) return;
  Records all = Read("");
  const Records earlier = Read(kEarlier);
  for (size_t i = 0; i < earlier.codes.size(); i++) {
    // The last run's records are already in the list, so an earlier one of the same kind is passed
    // over: kind 7 at time 200 stays and kind 7 at time 100 is dropped.
    if (Has(all.codes, earlier.codes[i])) continue;
    all.codes.push_back(earlier.codes[i]);
    all.times.push_back(earlier.times[i]);
    const auto key = CachedKey(QEV_COLLECT_OPC{earlier.codes[i]}, earlier.times[i]);
    if (auto* text = earlier.texts.Find(key)) all.texts[key] = *text;
  }
  // The plain keys are emptied so that this run begins with a set of its own.
  Delete("");
  if (all.texts.empty()) return;
  Write(all, kEarlier);
  // Only the texts are submitted, as a JSON array; their keys stay behind.
  std::vector<std::string> texts;
  for (auto& [key, text] : all.texts) texts.push_back(text);
  cachedData2Sumbit_ = ToJson(texts);
}

QevCollectPostCache::Records QevCollectPostCache::Read(const std::string& suffix) const {
  Records records;
  auto read = [&](const char* key, auto& into) {
    // What is missing or can't be parsed leaves its part of the records empty.
    if (auto kept = FromJson<std::remove_reference_t<decltype(into)>>(playerPrefs_.GetString(key + suffix, "")))
      into = *kept;
  };
  read("cachedData", records.texts);
  read("cachedOPC", records.codes);
  read("cachedTick", records.times);
  // Kinds and times belong together by index. Three kinds with two times are cut to two of each,
  // or times[i] would reach past the end.
  const size_t whole = std::min(records.codes.size(), records.times.size());
  records.codes.resize(whole);
  records.times.resize(whole);
  return records;
}

void QevCollectPostCache::Write(const Records& records, const std::string& suffix) {
  playerPrefs_.SetString("cachedData" + suffix, ToJson(records.texts));
  playerPrefs_.SetString("cachedOPC" + suffix, ToJson(records.codes));
  playerPrefs_.SetString("cachedTick" + suffix, ToJson(records.times));
  playerPrefs_.Save();
}

void QevCollectPostCache::Delete(const std::string& suffix) {
  for (const char* key : {"cachedData", "cachedOPC", "cachedTick"}) playerPrefs_.DeleteKey(key + suffix);
  playerPrefs_.Save();
}

void QevCollectPostCache::CacheRequest(QEV_COLLECT_OPC opc, int64 ticks, const std::string& cachedDataStr) {
  auto& [texts, codes, times] = cached_;
  // Of OPC_IAP every record is kept, under its own time. Any other kind has one place, which the
  // newest takes.
  if (opc != QEV_COLLECT_OPC::OPC_IAP) {
    const auto code = static_cast<int32>(opc);
    const auto place = static_cast<size_t>(std::ranges::find(codes, code) - codes.begin());
    if (place == codes.size()) {
      codes.push_back(code);
      times.push_back(ticks);
    } else {
      // The exchange stores the new time and hands back the old one, whose key finds the text to
      // remove. After 100 comes 200: the text of 100 goes.
      texts.erase(CachedKey(opc, std::exchange(times[place], ticks)));
    }
  }
  texts[CachedKey(opc, ticks)] = cachedDataStr;
  Write(cached_, "");
}

// The ticks must be those given to CacheRequest. If a newer record has taken the place, its time
// differs and it stays. OPC_IAP has no entry in the lists, so only its text is erased.
void QevCollectPostCache::ClearRequest(QEV_COLLECT_OPC opc, int64 ticks) {
  auto& [texts, codes, times] = cached_;
  texts.erase(CachedKey(opc, ticks));
  for (size_t i = 0; i < codes.size(); i++) {
    if (codes[i] != static_cast<int32>(opc) || times[i] != ticks) continue;
    codes.erase(codes.begin() + static_cast<std::ptrdiff_t>(i));
    times.erase(times.begin() + static_cast<std::ptrdiff_t>(i));
    break;
  }
  Write(cached_, "");
}

// The stored history is deleted only once the records are accepted; after a failure it remains for
// another try. The callback holds this cache by pointer, so the cache must live until the answer
// comes.
void QevCollectPostCache::SummitCachedData(const Submit& submit) {
  if (!submit || cachedData2Sumbit_.empty()) return;
  submit(
      cachedData2Sumbit_,
      [this](const std::string&) {
        Delete(kEarlier);
        cachedData2Sumbit_.clear();
      },
      [](const std::string& why) { Console::Error("Records of earlier runs weren't taken: " + why); });
}
