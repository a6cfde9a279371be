#pragma once
#include <string>
#include <vector>

#include "core/Singletons.h"
#include "lang/Lang.h"

class IPrefs;
enum class QEV_COLLECT_OPC : int32;

// Records for the operator's collector that couldn't be sent, kept on this device: the latest of each kind, and all
// purchases. Those of earlier runs are submitted together, once they are asked for.
class QevCollectPostCache {
 public:
  static Ptr<QevCollectPostCache> Instance() { return Singleton<QevCollectPostCache>::Instance(); }
  QevCollectPostCache();
  explicit QevCollectPostCache(IPrefs& prefs);  // a new run begins

  void CacheRequest(QEV_COLLECT_OPC opc, int64 ticks, const std::string& cachedDataStr);  // s since 1970; JSON
  void ClearRequest(QEV_COLLECT_OPC opc, int64 ticks);

  // Gets a JSON list of records, and tells how it went.
  using Submit = Action<const std::string&, Action<const std::string&>, Action<const std::string&>>;
  void SummitCachedData(const Submit& submit);

 private:
  struct Records {
    Map<std::string, std::string> texts;  // by time and kind
    std::vector<int32> codes;             // without purchases
    std::vector<int64> times;             // of the same places
  };
  Records Read(const std::string& suffix) const;
  void Write(const Records& records, const std::string& suffix);
  void Delete(const std::string& suffix);

  IPrefs& playerPrefs_;
  Records cached_;
  std::string cachedData2Sumbit_;
};
