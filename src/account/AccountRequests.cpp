/*
 * Fills the web forms of the account requests. Each AddFields appends name and value pairs to the
 * form it is given and keeps what is already there. Values come from the request's own members and
 * from shared state at the moment of the call, so the account must be known before its name is
 * changed or a role is deleted.
 */
#include "account/AccountRequests.h"

#include "account/AccountSystem.h"
#include "account/Identity.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameCommon.h"
#include "db/db_game.pb.h"

// Two device ids go along: the one from Identity and the one kept in the account's record, which
// is loaded here if nobody has read it yet.
void ReqPickCDKey::AddFields(WebRequest::Pairs& form) const {
  form.insert(form.end(), {{"cdkey", CdKey},
                           {"deviceid", CommonUtil::GetReallyDeviceId()},
                           {"devicetimeid", AccountSystem::Instance()->accountData().deviceid_withtimeid()}});
}
void ReqRandName::AddFields(WebRequest::Pairs& form) const { form.push_back({"lang", ProxyUser::GetRandNameLang()}); }
void ReqChangeACCName::AddFields(WebRequest::Pairs& form) const {
  form.insert(form.end(), {{"account", ProxyUser::Instance()->GetAccountId()}, {"accountname", AccountName}});
}
void ReqDeleteAccountRole::AddFields(WebRequest::Pairs& form) const {
  form.insert(form.end(), {{"account", ProxyUser::Instance()->GetAccountId()}, {"roleid", RoleId}});
}

// The first three name the other player, the rest this client. Numbers become text, as the form
// holds strings.
void ReqFetchRoleInfo::AddFields(WebRequest::Pairs& form) const {
  form.insert(form.end(), {{"uin", Uin},
                           {"roleid", std::to_string(RoleId)},
                           {"user_name", ProfileName},
                           {"client_ver", std::to_string(AppGlobal::ClientVersion)},
                           {"channel", GameCommon::Channel()},
                           {"plf", GameCommon::GetPlatform()},
                           {"ver", GameCommon::Version()}});
}
