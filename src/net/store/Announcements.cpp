#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_announcement.pb.h"
#include "net/NetDataMgr.h"

void NetDataMgr::HandleAnnouncementGet(std::vector<Shared<Proto::CS::AnnouncementInfo>> announcements) {
  AnnountcementList = std::move(announcements);
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::HandleAnnouncementRes, -1, std::string("ok"));
}
bool NetDataMgr::EventCheckStableFinish() const { NOT_BUILT; }
bool NetDataMgr::EventCheckRollFinish() const { NOT_BUILT; }
void NetDataMgr::LoadEventSet_Stable_Finish(uint8 bits) { NOT_BUILT; }
void NetDataMgr::LoadEventSet_Roll_Finish(uint8 bits) { NOT_BUILT; }
void NetDataMgr::LoadEventSetAllFinishCallback(Action<> callback) { NOT_BUILT; }
void NetDataMgr::LoadEventPage_All() { NOT_BUILT; }
void NetDataMgr::LoadEventPage_Roll() { NOT_BUILT; }
void NetDataMgr::HandleOfficialAccountsGet(Shared<Proto::CS::OfficialAccountCommunityRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleSurveyGet(Shared<Proto::CS::SurveyQuestionRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleVersionAcitvityInfoRes(Shared<Proto::CS::VersionActivityRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleVersionAcitvityInvadeActivityRes(Shared<Proto::CS::InvadeScoreRes> reply) { NOT_BUILT; }
