#pragma once
#include <string>
#include <vector>

#include "core/MessageDispatcher.h"
#include "core/Singletons.h"
#include "core/time/DateTime.h"

enum class DB_TYPE : int32;
enum class LanguageType : int32;
enum class MsgConst : int32;
struct AccountCharacterInfo;
struct RecAccountRoleList;
struct RecAddupTask;
struct RecAnnounceList;
struct RecDailyTask;
struct RecPickCDKey;
struct RecRankLst;
struct RecRankReward;
struct RecRankSeason;
struct RecServerControl;
struct RecWebRoleInfo;
struct ServerInfo;

enum class LoginPermission { Allowed, BlackListed, SwitchedOff };

// The player's account as the rest of the client sees it, and the server's clock.
class ProxyUser final : public BehaviorSingleton<ProxyUser> {
 public:
  // ---- Kept on this device
  std::string AccountID() { return accountID_.Get(); }
  void SetAccountID(const std::string& id) { accountID_.Set(id); }
  std::string AccountName() { return accountName_.Get(); }
  void SetAccountName(const std::string& name) { accountName_.Set(name); }
  std::string AccountPassword() { return accountPassword_.Get(); }
  void SetAccountPassword(const std::string& password) { accountPassword_.Set(password); }
  std::string AppleGameCenterPlayerID() { return appleGameCenterPlayerID_.Get(); }
  void SetAppleGameCenterPlayerID(const std::string& id) { appleGameCenterPlayerID_.Set(id); }
  bool HaveLocalAccount() { return !AccountID().empty() && !AccountPassword().empty(); }

  // Names of accounts used on this device, the newest first; one empty name when there are none.
  std::vector<std::string> HistoryAccount() const;
  void AddHistoryAccount(const std::string& name, const std::string& password);
  void ClearHistoryAccount(const std::string& name);
  std::string GetHistoryAccountPass(const std::string& name) const;
  void SetHistoryAccountPass(const std::string& name, const std::string& password);

  static std::string LastLoginWayPrefsKey() { return Key("LastLoginWay"); }
  static std::string NewestAccountPasswordPrefsKey() { return Key("NewestAccountPassword"); }  // "name;password"
  static std::string PasPrefsKey() { return Key("Pas"); }  // before the name whose password it is

  // ---- Account number
  std::string GetAccountId();
  bool isRegisterAccount();
  bool isRegisterAccountAndName();
  void init_deviceid_withtimeid();

  // ---- Login through the platform's own accounts
  static bool UseSDKLogin();
  static bool UseSDKAutoLogin();
  std::string ThirdAccountid, ThirdLoginType, ThirdId;
  bool SDKLoginSucess = false;
  // What the platform reports, by these names.
  void notifyLoginSuccess(const std::string& msg);  // "account;login type;id there"
  void notifyLoginFail();
  void notifyLogout();
  void notifyExit();
  void NotifyPurchaseFinish();  // one of these three for each order
  void NotifyPurchaseFail(const std::string& msg);
  void NotifyPurchaseCancel();
  void NotifyGoogleSkus(const std::string& json);  // what the store asks for its products
  void notifyGrantedPermission(const std::string& requestCode);
  void notifyDeniedPermission(const std::string& requestCode);
  void OnLoginNotify(const std::string& state);  // -1: logged out
  int32 LoginState = -1;
  void initCallback(Action<> updataui) { loginAndUpdataUI_ = std::move(updataui); }  // after each such report
  void LoginSuccess();
  void BackLoginScreen();  // wherever the player is
  void CheckMemory();      // warns once when the device has little
  void MessageNotifyInfoActive() { init_deviceid_withtimeid(); }

  // ---- What the last login has said
  Shared<RecAccountRoleList> mRoles;
  std::string SessionKey;
  int32 autoGen = 0;
  bool IsTourst() const { return autoGen == 1; }  // a guest
  std::string Token;                              // for the logic server
  int32 EnterServerId = 0;
  bool IsBackOnGeneralLevel = false;                                          // the hero has just come home from one
  void SetOpenLevelSect(Action<> open) { openLevelSect_ = std::move(open); }  // where the next level is chosen
  void OpenLevelSect();                                                       // a moment later, if he has
  bool isLoginAccing = false;                                                 // an account login is under way
  void OnLoginStart();
  void OnLoginEnd();
  void UpdateLoginPanelState();

  std::vector<AccountCharacterInfo> CharacterInfoLst;  // on all servers
  std::vector<AccountCharacterInfo> GetCharacterInfoByServerId(int32 serverId) const;
  bool IsServerHaveCharacter(int32 serverId) const;

  static const Map<std::string, std::string>& GetServerUrl(bool isPrd);  // addresses of the web services
  static std::string AreaCode() { return "SG,MY"; }                      // where this build is sold
  static LanguageType GetDefaultLanguage();
  static std::string GetRandNameLang() { return "en"; }
  Shared<RecServerControl> ServerControl;  // as it is before the web service has answered, and then its answer
  Shared<RecRankSeason> RankSeason;        // of the offline god challenge
  Shared<RecRankReward> RankReward;        // of its places
  Shared<RecAnnounceList> ActivityList;    // events that the web service announces
  Shared<RecDailyTask> RecTaskDaily;       // its lists of tasks, absent while it has none
  Shared<RecAddupTask> RecTaskAddup;
  void ReqAddupTask(Action<const Shared<RecAddupTask>&> success, Action<int32> failed);  // nobody answers at present
  void ReqServerControl(Action<const Shared<RecServerControl>&> success, Action<int32> failed);
  // For the account service: both sides' texts travel encrypted. `failed` gets the reason.
  static void SendNetworkRequest(const std::string& url, const std::string& json, Action<const std::string&> success,
                                 Action<const std::string&> failed);
  LoginPermission CheckSaveCanLoginGame() const;
  void OnCheckVersion();  // a program that is too old can only be replaced
  static bool IsOlder(const std::string& version, const std::string& least);  // by their first three parts
  void SetRelayServer(const ServerInfo& server);
  struct RelaySettings {
    std::string id, region, server, voiceId;
  } Relay;  // where rooms of players meet

  // ---- Saved records that go to the server too, a moment after their last change
  void AddSaveTypeList(DB_TYPE type);
  void ReqUploadSaves();  // all of them
  static std::string GetCiphertext(const std::string& text);

  // ---- Content that comes while the player is already there
  int32 SmallPackageDownloadingFlag = 0;  // 1: the player has started it, 2: paused it
  void openSmallPackageDownload();
  void closeSmallPackageDownload();
  void startFastDownload();
  int32 GetSmallPackageDownloadPercentInt() const;
  float GetSmallPackageDownloadPercentFloat() const {
    return static_cast<float>(GetSmallPackageDownloadPercentInt()) / 100;
  }
  bool isSmallPackageDownloadEnd() const;
  std::string GetSmallPackageDownloadProgressDes() const;
  static std::string ByteToShowStage(int64 bytes);  // "1.50MB"

  // ---- Small services
  std::vector<std::string> RandomNames;
  void ReqPickCDKey(const std::string& cdKey, Action<const Shared<RecPickCDKey>&> success, Action<int32> failed);
  void StartDailyTimeCounter(Action<int32> onTimer, int32 timeOffset);  // every second: seconds until the day ends
  void StopDailyTimeCounter(const Action<int32>& onTimer);

  // ---- The quick god challenge: its season, and a ranking for each of its levels (QuickSeason.cpp)
  struct QuickCOGInfo {
    int32 day = 0, hour = 0, minute = 0, second = 0;  // until it ends
    int32 remain = 0, total = 0;                      // runs that bring a reward
  };
  static bool IsQuickCOGSeasonEnabled() { return true; }
  bool UpdateQuickCOGInfo(QuickCOGInfo& info) const;  // false, and nothing but zeros, while no season runs
  std::vector<Shared<RecRankLst>> RankLst;            // those that have come
  Shared<RecRankLst> GetRankLst(int32 rankId, int32 level) const;
  void ReqRankLst(int16 rankType, int16 rankIndex, int32 level);
  void KeepRankLst(Shared<RecRankLst> ranking);  // the answer to it
  void ReqUpdateRecord(int16 rankIndex, int32 level, int32 passTime, Action<std::string> success, Action<> failed);
  void ReqFetchRoleInfo(const std::string& account, uint64 role, const std::string& name,
                        Action<const Shared<RecWebRoleInfo>&> success, Action<int32> failed);
  Shared<RecWebRoleInfo> RecWebRole;  // the last one fetched

  // ---- Server clock, seconds since 1970
  int64 ServerTime() const;
  void GetServerTime(int64 seconds);  // it is this time now
  bool IsServerTimeKnown() const { return serverTime_ != 0; }
  static int32 ReturnWeeks() {  // day of the week by the device's clock: Monday is 1, Sunday 7
    const int32 day = DateTime::Now().DayOfWeek();
    return day ? day : 7;
  }

  int32 Counter() { return ++counter_; }

  ProxyUser();
  ~ProxyUser() override;
  void Awake() override { AwakeDontDestroyOnLoad(); }
  void Update() override;

 private:
  // On the production servers players have other accounts than on those for development.
  static std::string Key(const std::string& name);

  class Kept {
   public:
    explicit Kept(const char* name) : name_(name) {}
    const std::string& Get();
    void Set(const std::string& value);

   private:
    const char* name_;
    std::string value_;
  };
  Kept accountID_{"AccountID"}, accountName_{"AccountName"}, accountPassword_{"AccountPassword"},
      appleGameCenterPlayerID_{"AppleGameCenterID"};

  void OnMsg_RoleLogout(const Message<MsgConst>& message);
  void UploadDataList();
  void OnPickCDKeySuccess(const RecPickCDKey& reply);
  Routine DailyTimeCounter();

  Action<> loginAndUpdataUI_, openLevelSect_;
  bool isCheckMemory_ = false;  // it has been said
  std::vector<DB_TYPE> needUploadSaveTypeList_;
  int32 lastDayIndex_ = -1;
  struct DayTimer {
    Action<int32> onTimer;
    int32 offset;  // s
  };
  std::vector<DayTimer> dayTimers_;
  Handle<RoutineRun> dayCounter_;
  int32 askedRankId_ = 0, askedLevel_ = 0;

  int64 serverTime_ = 0;
  DateTime localTime_;  // then
  int32 counter_ = 0;
};
