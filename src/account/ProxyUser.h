#pragma once
#include <string>
#include <vector>

#include "core/Singletons.h"
#include "core/time/DateTime.h"

enum class DB_TYPE : int32;
struct AccountCharacterInfo;
struct RecAccountRoleList;
struct RecAnnounceList;
struct RecRankSeason;
struct RecServerControl;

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
  std::string ThirdAccountid, ThirdLoginType, ThirdId;
  bool SDKLoginSucess = false;

  // ---- What the last login has said
  Shared<RecAccountRoleList> mRoles;
  std::string SessionKey;
  int32 autoGen = 0;
  bool IsTourst() const { return autoGen == 1; }  // a guest
  std::string Token;                              // for the logic server
  int32 EnterServerId = 0;
  bool isLoginAccing = false;  // an account login is under way
  void OnLoginEnd() { isLoginAccing = false; }
  void UpdateLoginPanelState();

  std::vector<AccountCharacterInfo> CharacterInfoLst;  // on all servers
  std::vector<AccountCharacterInfo> GetCharacterInfoByServerId(int32 serverId) const;
  bool IsServerHaveCharacter(int32 serverId) const;

  static const Map<std::string, std::string>& GetServerUrl(bool isPrd);  // addresses of the web services
  void ReqServerControl(Action<> success, Action<> failed) {  // asks for it anew
    NOT_SHOWN;
    failed();
  }
  static std::string AreaCode() { return "SG,MY"; }                      // where this build is sold
  Shared<RecServerControl> ServerControl;  // as it is before the web service has answered, and then its answer
  Shared<RecRankSeason> RankSeason;        // of the offline god challenge
  Shared<RecAnnounceList> ActivityList;    // events that the web service announces

  // ---- Server clock, seconds since 1970
  int64 ServerTime() const;
  void GetServerTime(int64 seconds);  // it is this time now
  bool IsServerTimeKnown() const { return serverTime_ != 0; }
  static int32 ReturnWeeks() {  // day of the week by the device's clock: Monday is 1, Sunday 7
    const int32 day = DateTime::Now().DayOfWeek();
    return day ? day : 7;
  }

  int32 Counter() { return ++counter_; }

  void AddSaveTypeList(DB_TYPE type) { NOT_SHOWN; }  // sends the saved record to the server with the next batch

  ProxyUser();
  ~ProxyUser() override;
  void Awake() override { AwakeDontDestroyOnLoad(); }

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

  int64 serverTime_ = 0;
  DateTime localTime_;  // then
  int32 counter_ = 0;
};
