#include "net/send/Chapters.h"

#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "net/send/Common.h"

using namespace Proto::CS;

void CClientSendMessage::SendChapterHookRewardsInfoGetReq() {
  Ask(CT_Instance, CC_ChapterHookRewardsInfoGetReq, ChapterHookRewardsInfoGetReq());
}
void CClientSendMessage::SendChapterHookRewardsGetReq() {
  Ask(CT_Instance, CC_ChapterHookRewardsGetReq, ChapterHookRewardsGetReq(), OkDialog());
}
void CClientSendMessage::SendLevelRandomEventInfoGetReq() {
  Ask(CT_Instance, CC_LevelRandomEventInfoGetReq, LevelRandomEventInfoGetReq());
}
