/*
 * Asks the logic server about chapters, their chests, sweeps and gathered rewards, all under the
 * message type CT_Instance. What changes something uses the default wait, which covers the page
 * and isn't repeated after a lost line.
 */
#include "net/send/Chapters.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"

using namespace Proto::CS;

// The flag has to be set before this call. With it the player waits behind a covered page and a
// lost request is repeated; without it nothing is shown.
void CClientSendMessage::SendChapterHookRewardsInfoGetReq() {
  Ask(CT_Instance, CC_ChapterHookRewardsInfoGetReq, ChapterHookRewardsInfoGetReq(),
      Store()->IsRequestOpenHookRewardsScreen ? Reading() : Quietly());
}
void CClientSendMessage::SendChapterHookRewardsGetReq() {
  Ask(CT_Instance, CC_ChapterHookRewardsGetReq, ChapterHookRewardsGetReq());
}
void CClientSendMessage::SendLevelRandomEventInfoGetReq() {
  Ask(CT_Instance, CC_LevelRandomEventInfoGetReq, LevelRandomEventInfoGetReq(), Quietly());
}

void CClientSendMessage::SendInstanceChapterGetReq(InstanceType type) {
  InstanceGetByTypeReq request;
  request.set_type(type);
  Ask(CT_Instance, CC_InstanceGetByTypeReq, request);
}

void CClientSendMessage::SendInstanceOpenChestReq(int32 chapter, int32 chest) {
  InstanceOpenChestReq request;
  request.set_chapter_id(chapter);
  request.set_chest_type(chest);
  Ask(CT_Instance, CC_InstanceOpenChestReq, request);
}
void CClientSendMessage::SendInstanceSweepReq(int32 instance, int32 count) {
  InstanceSweepReq request;
  request.set_instance_id(instance);
  // Callers must pass no negative count: the cast would turn -1 into 4294967295.
  request.set_count(static_cast<uint32>(count));
  Ask(CT_Instance, CC_InstanceSweepReq, request);
}
void CClientSendMessage::SendInstanceResetReq(int32 instance) {
  InstanceResetCountReq request;
  request.set_instance_id(instance);
  Ask(CT_Instance, CC_InstanceResetCountReq, request);
}
