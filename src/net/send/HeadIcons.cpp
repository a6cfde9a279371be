/*
 * Sends what concerns headshots, frames and titles, under CT_HeadIcon. The changes and the removal
 * of a title name no wait, so Ask's default holds for them, while the queries choose their own.
 */
#include "net/send/HeadIcons.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_head_icon.pb.h"
#include "net/send/Common.h"

using namespace Proto::CS;

void CClientSendMessage::SendGetEquipHeadIconReq() {
  Ask(CT_HeadIcon, CC_GetEquipHeadIconReq, GetEquipHeadIconReq(), OkDialog().Hidden());
}
void CClientSendMessage::SendOpenHeadIconInfoPanelReq() {
  Ask(CT_HeadIcon, CC_OpenHeadIconInfoPanelReq, OpenHeadIconInfoPanelReq(), Reading());
}
void CClientSendMessage::SendChangeHeadshotReq(int32 id) {
  ChangeHeadshotReq request;
  request.set_new_headshot_id(id);
  Ask(CT_HeadIcon, CC_ChangeHeadshotReq, request);
}
void CClientSendMessage::SendChangeHeadframesReq(int32 id) {
  ChangeHeadframesReq request;
  request.set_new_head_frame_id(id);
  Ask(CT_HeadIcon, CC_ChangeHeadframesReq, request);
}
void CClientSendMessage::SendChangeTitleReq(int32 id) {
  ChangeTitleReq request;
  request.set_new_title_id(id);
  Ask(CT_HeadIcon, CC_ChangeTitleReq, request);
}
void CClientSendMessage::SendRemoveTitleReq() { Ask(CT_HeadIcon, CC_RemoveTitleReq, RemoveTitleReq()); }
void CClientSendMessage::SendGetHeadIconInfoReq(const std::vector<uint64>& roles) {
  GetHeadIconInfoReq request;
  // One request asks for the whole list. Ids go in as they come: duplicates stay, and an empty
  // list still sends a request, just without a uid.
  request.mutable_uidlist()->Add(roles.begin(), roles.end());
  Ask(CT_HeadIcon, CC_GetHeadIconInfoReq, request, Reading().Hidden());
}
