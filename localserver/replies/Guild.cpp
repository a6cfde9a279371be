#include "com/com_instance.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_guild.pb.h"
#include "cs/cs_instance.pb.h"
#include "localserver/Reply.h"
#include "net/records/GuildRoles.h"

using namespace Proto::CS;

namespace local {

namespace {

struct WhoseProfile {
  uint64 UID = 0;
  void Fields(FieldList& f) { f("UID", UID); }
};

std::string Progress(const InstanceGetByTypeRes& chapters) {
  InstanceTemp progress;
  for (auto& chapter : chapters.info())
    for (auto& level : chapter.instance_list())
      progress.instanceInfo.push_back({level.instance_id(), level.pass_star() ? std::to_string(level.pass_star()) : "",
                                       static_cast<int32>(level.enter_count())});
  return ToJson(progress);
}

int32 ShowProfile(Session& session, const WhoseProfile& request, ResGuildRoleInfo& profile) {
  Role* role = session.house.roles.Find(request.UID);
  if (!role) return EC_USERNotFoundRole;
  profile.LowDiff = Progress(*role->chapters[0]);
  profile.MidDiff = Progress(*role->chapters[1]);
  profile.HighDiff = Progress(*role->chapters[2]);
  return 0;
}

}  // namespace

std::vector<Replies> GuildReplies() {
  return {{Door::Logic, Stage::Role, {{CT_Guild, CC_GuildRoleInfoReq, ShowProfile}}}};
}

}  // namespace local
