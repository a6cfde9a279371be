#include "net/NetDataMgr.h"

void NetDataMgr::HandleLevelRandomEventInfoGetRes(Shared<Proto::CS::LevelRandomEventInfoGetRes> reply) { NOT_BUILT; }
bool NetDataMgr::IsInstanceInEvent(Proto::CS::RandomEventType type, Ptr<Data::Instance> row) { NOT_BUILT; }
bool NetDataMgr::IsChapterInEvent(Proto::CS::RandomEventType type, int32 chapter, int32 difficulty) { NOT_BUILT; }
Ptr<Data::Instance> NetDataMgr::GetLevelInEvent(Proto::CS::RandomEventType type, int32 chapter, int32 difficulty) {
  NOT_BUILT;
}
std::vector<Ptr<Data::Instance>> NetDataMgr::GetInstanceInEventByChapter(Proto::CS::RandomEventType type, int32 chapter,
                                                                         int32 difficulty) {
  NOT_BUILT;
}
bool NetDataMgr::IsWorldInEvent(int32 difficulty) { NOT_BUILT; }
int32 NetDataMgr::GetLevelRandomEventPos(Proto::CS::RandomEventType type, Ptr<Data::Instance> row) { NOT_BUILT; }
bool NetDataMgr::IsRandomEventTipsShowed(Proto::CS::RandomEventType type, Ptr<Data::Instance> row, int32 position) {
  NOT_BUILT;
}
std::string NetDataMgr::GetLevelRandomEventTipsByInstance(Proto::CS::RandomEventType type, Ptr<Data::Instance> row) {
  NOT_BUILT;
}
std::string NetDataMgr::GetLevelRandomEventTipsByChapter(Proto::CS::RandomEventType type, int32 chapter,
                                                         int32 difficulty) {
  NOT_BUILT;
}
void NetDataMgr::ChapterRandomEventTipsShowed(int32 chapter, int32 difficulty) { NOT_BUILT; }
