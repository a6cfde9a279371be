#include "net/send/Social.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_friend.pb.h"
#include "net/send/Common.h"

using namespace Proto::CS;

namespace {

struct ReqFriendApplyAll {
  std::string be_uids;
  void Fields(FieldList& f) { f("be_uids", be_uids); }
};
struct ReqFriendDelete {
  uint64 TargetUserId = 0;
  void Fields(FieldList& f) { f("TargetUserId", TargetUserId); }
};
struct ReqFriendBlackList {
  uint64 UserId = 0;
  void Fields(FieldList& f) { f("UserId", UserId); }
};

}  // namespace

void CClientSendMessage::SendFriendApplyAllReq(const std::vector<uint64>& roles) {
  ReqFriendApplyAll request;
  for (uint64 role : roles) request.be_uids += (request.be_uids.empty() ? "" : ",") + std::to_string(role);
  if (!roles.empty()) Ask(CT_Friend, CC_FriendApplyAllReq, request);
}
void CClientSendMessage::SendFriendDeleteReq(uint64 role) { Ask(CT_Friend, CC_FriendDeleteReq, ReqFriendDelete{role}); }
void CClientSendMessage::SendFriendBlackListAddReq(uint64 role) {
  Ask(CT_Friend, CC_FriendBlackListAddReq, ReqFriendBlackList{role});
}
void CClientSendMessage::SendFriendBlackListRemove(uint64 role) {
  Ask(CT_Friend, CC_FriendBlackListRemoveReq, ReqFriendBlackList{role});
}
