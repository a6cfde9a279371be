#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "localserver/Reply.h"

using namespace Proto::CS;

namespace local {

namespace {

// Every chapter is open, and nothing drops there yet.
int32 Enter(Session& session, const InstanceEnterReq& request, InstanceEnterRes& reply) {
  reply.set_enter_instance_id(request.enter_instance_id());
  reply.set_enter_level_id(request.enter_level_id());
  reply.set_uniqid(std::to_string(session.roleId) + "-" + std::to_string(request.enter_instance_id()));
  return 0;
}

}  // namespace

std::vector<Replies> ChapterReplies() {
  return {{Door::Logic, Stage::Role, {{CT_Instance, CC_InstanceEnterReq, Enter}}}};
}

}  // namespace local
