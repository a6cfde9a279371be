#include "com/com_instance.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "localserver/Quests.h"
#include "localserver/Reply.h"

using namespace Proto::CS;

namespace local {

namespace {

// Ids of levels begin with that of their chapter.
int32 ChapterOf(int32 level) { return level / 10; }

int32 Enter(Session& session, const InstanceEnterReq& request, InstanceEnterRes& reply) {
  Role& role = *session.Role();
  role.run = {.id = std::to_string(++role.runs),
              .level = request.enter_instance_id(),
              .difficulty = std::clamp(request.instance_difficult(), 1, 3)};
  reply.set_enter_instance_id(role.run.level);
  reply.set_enter_level_id(request.enter_level_id());
  reply.set_uniqid(role.run.id);
  reply.mutable_weak_monster_drop();  // without it the client prepares no drops of any kind
  return 0;
}

// Says whether this is the first time.
bool RecordPass(Session& session, const Run& run) {
  auto& chapters = *session.Role()->chapters[static_cast<size_t>(run.difficulty) - 1]->mutable_info();
  auto chapter = std::ranges::find(chapters, ChapterOf(run.level), &InstanceChapterInfo::chapter_id);
  if (chapter == chapters.end()) {
    chapters.Add()->set_chapter_id(ChapterOf(run.level));
    chapter = chapters.end() - 1;
  }
  auto& levels = *chapter->mutable_instance_list();
  auto level = std::ranges::find(levels, run.level, &Proto::Com::InstanceInfo::instance_id);
  const bool isFirst = level == levels.end();
  if (isFirst) {
    levels.Add()->set_instance_id(run.level);
    level = levels.end() - 1;
  }
  level->set_pass_star(Proto::Com::StarThree);
  InstanceGetByChapterTrap changed;
  *changed.mutable_info() = *chapter;
  session.Send(CT_Instance, CC_InstanceGetByChapterTrap, changed);
  return isFirst;
}

// Clients ask until they hear the answer: whoever has left hears it again.
int32 Leave(Session& session, const InstanceLeaveReq& request, InstanceLeaveRes& reply) {
  Run& run = session.Role()->run;
  if (request.is_dead()) return EC_INSTANCE_TIMEOUT;
  if (run.id.empty() || request.uniqid() != run.id) return EC_INSTANCE_INFO_INVALID;
  if (!run.isPassed) {
    run.isFirst = RecordPass(session, run);
    CountDeed(session, QuestCompleteType::InstanceLeaveById, 1, run.level, run.difficulty);
  }
  run.isPassed = true;
  reply.set_leave_instance_id(run.level);
  reply.set_leave_level_id(request.leave_level_id());
  reply.set_pass_star(Proto::Com::StarThree);
  reply.set_is_first(run.isFirst);
  return 0;
}

}  // namespace

std::vector<Replies> LevelReplies() {
  return {{Door::Logic,
           Stage::Role,
           {
               {CT_Instance, CC_InstanceEnterReq, Enter},
               {CT_Instance, CC_InstanceLeaveReq, Leave},
               {CT_Instance, CC_BattleFoeFinishReq, kDone},
               {CT_Instance, CC_BattleDropReq, kDone},
               {CT_Instance, CC_OpenCollectionReq, kDone},
               {CT_Instance, CC_RandomDiceReq, kDone},
               {CT_Instance, CC_TombFinishReq, kDone},
               {CT_Instance, CC_SacrificialReq, kDone},
               {CT_Instance, CC_DefBossFinishReq, kDone},
               {CT_Instance, CC_InstanceLuanRuReq, kDone},
           }}};
}

}  // namespace local
