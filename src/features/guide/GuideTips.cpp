/*
 * Decides whether a reminder is due, words it and leads the player to what it is about. GuideTips
 * wraps one table row, whose id selects both the condition in CheckTips and the wording in
 * Context. GuideTipsItem shows such a reminder with two buttons, one to follow it and one to drop
 * it.
 */
#include "features/guide/GuideTips.h"

#include "com/com_activity.pb.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_remind.pb.h"
#include "engine/ui/Label.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/quests/QuestGuideInfo.h"
#include "features/quests/QuestTrackScreen.h"
#include "net/NetDataMgr.h"
#include "ui/redpoints/RedPointManager.h"

using namespace Proto::Com;

// 0 stands for a missing row and matches no GuideTipsType.
int32 GuideTips::Id() const { return remind_ ? remind_->id() : 0; }

std::string GuideTips::Context() const {
  if (!remind_) return "";
  // Puts the activity's current ratio into the row's text.
  auto withRatio = [this](ActivityType type) {
    return GetUIText(remind_->remind_text(), {std::to_string(Store()->GetActiveRatio(type))});
  };
  switch (GuideTipsType{Id()}) {
    case GuideTipsType::BossRush: return withRatio(AT_BossRushDoubleReward);
    case GuideTipsType::TeamBattle: return withRatio(AT_TeamBattleDoubleReward);
    default: return GetUIText(remind_->remind_text());
  }
}

bool GuideTips::CheckTips() const {
  // The row's id is also the id of the function that must be open, whatever the kind.
  if (!remind_ || !DataManager::Instance()->IsFunctionOpen(Id())) return false;
  auto runs = [](ActivityType type) { return Store()->IsInActivityTime(type, nullptr); };
  auto book = HandbookDataMgr::Instance();
  switch (GuideTipsType{Id()}) {
    case GuideTipsType::BossRush: return runs(AT_TTOBDoubleReward);
    case GuideTipsType::InstanceRank: return runs(AT_BossRushDoubleReward);
    case GuideTipsType::TeamBattle: return runs(AT_TeamBattleDoubleReward);
    case GuideTipsType::HandbookActive: return book->CanAddEntry();
    case GuideTipsType::PassportReward: return RedPointManager::Instance()->EnablePassportScreenRedPoint();
    // An id without a condition here is not reminded of, though Context would still word it.
    default: return false;
  }
}

void GuideTips::QuestGuide() const {
  if (remind_) QuestTrackScreen::NewQuestGuide(remind_->guide_id());
}

void GuideTipsItem::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("lbTipsContext", lbTipsContext)("btnGuide", btnGuide)("btnCancel", btnCancel);
}
void GuideTipsItem::Init(Shared<GuideTips> tips) {
  // Stored before InitLanguage, which reads it. OnClickGuide uses it unchecked, so tips must not
  // be null.
  tipsData_ = tips;
  InitLanguage();
  BindClick(btnGuide, On<&GuideTipsItem::OnClickGuide>(this));
  BindClick(btnCancel, On<&GuideTipsItem::OnClickCancel>(this));
}
// Asks for the text anew, so it can be called again after a change of language.
void GuideTipsItem::InitLanguage() {
  if (tipsData_) SetTxt(lbTipsContext, tipsData_->Context());
}
void GuideTipsItem::OnClickCancel() { Store()->QuestGuideInfo()->RemoveGuideTips(tipsData_, true); }
