/*
 * Builds the form fields of those requests that need the account, the device, the platform or the
 * game's version. Helpers put the shared groups of fields together, and each constructor hands the
 * finished list to FormReq, which keeps it until the form is filled. The values are therefore
 * those of the moment when the request is made, not of the moment when it is sent.
 */
#include "account/SmallRequests.h"

#include "account/Identity.h"
#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameCommon.h"
#include "lang/Text.h"

namespace {

// Each save becomes a field under the lower-case name of its kind, and "datakeys" lists these
// names. Kinds "A" and "B" give the fields "a" and "b" and, in that order, the list "a|b".
WebRequest::Pairs Form(const SavesByKind& saves) {
  WebRequest::Pairs form;
  std::vector<std::string> kinds;
  // emplace_back returns the name just stored, so the field and the list can't differ in spelling.
  for (auto& [kind, text] : saves) form.emplace_back(kinds.emplace_back(Lower(kind)), text);
  form.insert(form.end(), {{"datakeys", Join(kinds, "|")}, {"sonvs", GameCommon::Versions()}});
  return form;
}

// The form is taken by value, so the caller's own copy stays as it was if it passes a named one.
WebRequest::Pairs With(WebRequest::Pairs form, const char* name, const std::string& value) {
  form.emplace_back(name, value);
  return form;
}

// The fields that both task requests share; a change here alters both.
WebRequest::Pairs Client() {
  return {{"client_ver", std::to_string(AppGlobal::ClientVersion)},
          {"channel", GameCommon::Channel()},
          {"plf", GameCommon::GetPlatform()},
          {"ver", GameCommon::Version()}};
}

std::string Account() { return ProxyUser::Instance()->GetAccountId(); }

}  // namespace

ReqRoleName::ReqRoleName(const std::string& name)
    : FormReq(WEB_MSG::REQ_REG_NAME, {{"name", name}, {"deviceid", CommonUtil::GetReallyDeviceId()}}) {}

ReqUploadUserSave::ReqUploadUserSave(const SavesByKind& saves) : FormReq(WEB_MSG::REQ_UPLAOD_USERSAVE, Form(saves)) {}
// The same form as for a user save, with the account behind it.
ReqUploadAccSave::ReqUploadAccSave(const SavesByKind& saves)
    : FormReq(WEB_MSG::REQ_UPLAOD_ACCOUNTSAVE, With(Form(saves), "account", Account())) {}

ReqChangeACCPwd::ReqChangeACCPwd(const std::string& password)
    : FormReq(WEB_MSG::REQ_CHANGE_ACC_PWD, {{"account", Account()}, {"password", password}}) {}

// "accountname" is what the caller passes, while "account" is the id that ProxyUser holds at that
// moment. The two needn't agree.
ReqAccountRoleListInfo::ReqAccountRoleListInfo(const std::string& accountName, const std::string& password,
                                               const std::string& type)
    : FormReq(WEB_MSG::REQ_GET_ROLE, {{"accountname", accountName},
                                      {"accounttype", CommonUtil::GetAccountType()},
                                      {"password", password},
                                      {"type", type},
                                      {"account", Account()},
                                      {"version", GameCommon::Version()}}) {}

ReqVerifyThirdLogin::ReqVerifyThirdLogin(const std::string& thirdSession, const std::string& thirdUserId)
    : FormReq(WEB_MSG::REQ_VERIFY_THIRD_LOGIN, {{"gameName", "kyv2"},
                                                {"gameVerison", GameCommon::Version()},  // spelled so in the request
                                                {"channelName", PlatformInteraction::Instance()->GameChannelName()},
                                                {"deviceId", CommonUtil::GetReallyDeviceId()},
                                                {"plf", PlatformInteraction::Instance()->PlatformType()},
                                                {"thirdSession", thirdSession},
                                                {"thirdUserId", thirdUserId}}) {}

ReqDailyTask::ReqDailyTask() : FormReq(WEB_MSG::REQ_DAILY_TASK, Client()) {}
ReqAddupTask::ReqAddupTask() : FormReq(WEB_MSG::REQ_ADDUP_TASK, Client()) {}
