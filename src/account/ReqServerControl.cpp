/*
 * Fills in the form of the request that asks what this client may do, adding eight fields after
 * those already there: build, channel, platform, device, game and area among them.
 */
#include "account/ReqServerControl.h"

#include "account/Identity.h"
#include "account/ProxyUser.h"
#include "app/GameCommon.h"

void ReqServerControl::AddFields(WebRequest::Pairs& form) const {
  form.insert(form.end(), {{"version", GameCommon::Version()},
                           {"sonvs", GameCommon::Versions()},
                           {"ch", GameCommon::Channel()},
                           {"plf", GameCommon::GetPlatform()},
                           {"deviceid", CommonUtil::GetReallyDeviceId()},
                           {"isoldversion", "0"},
                           {"gamename", GameCommon::GameName()},
                           {"area", ProxyUser::AreaCode()}});
}
