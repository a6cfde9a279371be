/*
 * Matches game events against the start and finish conditions in the tutorial's rows. A start
 * event puts fitting rings into the store's `doingRings`, and the store then chooses what runs. A
 * finish event that fits the current step moves the store onward, and the row is loaded again from
 * there. `mCurrentGuideData` is thus a copy of the store's position, so the store has to be
 * changed before the row is read back.
 */
#include "account/PlatformInteraction.h"
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "battle/flow/BattleSceneManager.h"
#include "com/com_quest.pb.h"
#include "com/com_role.pb.h"
#include "core/Logger.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_guide.pb.h"
#include "data/data_skill_tree.pb.h"
#include "engine/scene/Time.h"
#include "engine/ui/Widgets.h"
#include "features/guide/GuideMgr.h"
#include "features/guide/GuideTypes.h"
#include "features/skills/ghostgods/GhostGodManager.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"

using enum GuideStartType;
using enum GuideEndType;

namespace {

// The value is dereferenced right after the check, so `Give` must not come back here when the text
// is no number.
template <class T = int32>
T Number(const std::string& text) {
  auto number = ParseNumber<T>(text);
  if (!number) Give("no number in the tutorial: " + text);
  return *number;
}

// A row's parameter, part by part.
struct Parts {
  // Parts stay text until they are asked for: "30101,x" can be split and its first part read as a
  // number, while reading part 1 as a number gives up.
  std::vector<std::string> texts;
  explicit Parts(const std::string& param) : texts(Split(param, ',')) {}
  const std::string& Text(size_t i) const {
    if (i >= texts.size()) Give("too few parts in the tutorial");
    return texts[i];
  }
  int32 operator[](size_t i) const { return Number(Text(i)); }
};

// PvP is tested first, so the scene manager isn't asked there. A rank that is set means that the
// level did not fail.
bool HasFailedLevel() {
  return !AppGlobal::isInPvp && !BattleSceneManager::Instance()->instanceRank && AppGlobal::isEnterBossBattle(false);
}

}  // namespace

// 0 stands for no ring; it can't clash with a loaded one, since `SetCurrentGuideData` loads from
// ring 1 upwards.
int32 GuideMgr::GetCurrentGuideRing() const { return mCurrentGuideData ? mCurrentGuideData->ring() : 0; }
bool GuideMgr::CheckIsActivityGuid() const { return GetCurrentGuideRing() == 10211 || GetCurrentGuideRing() == 10241; }

void GuideMgr::SetCurrentGuideData() {
  auto& guide = Store()->CurrentGuide;
  // Cleared first, so that a store without a ring leaves no old row behind. A freshly loaded step
  // also counts as not left.
  mCurrentGuideData = nullptr;
  isLeft_ = false;
  if (guide.CurrentRing >= 1)
    mCurrentGuideData = DataManager::Instance()->GetGuideInfoById(guide.CurrentRing, guide.currentStep);
}

void GuideMgr::ChangeGuideRing(const Data::Guide& row) {
  // The store is written before it is read back; the other way round, the old step would be loaded
  // again.
  Store()->ChangeGuideRing(row.ring(), row.step(), row.guide_id(), true);
  SetCurrentGuideData();
}

void GuideMgr::EventStart(Msg message) {
  auto event = message.data.As<GuideEventInfoVo>();
  if (event->startType == GuideReturnMainScreen && object->ActiveInHierarchy()) StartRoutine(SeeWhatIsLeft());
  CheckNewGuideRing(*event);
}

// Only the city is open any more. A ring's first step may wait there for the hero.
Routine GuideMgr::SeeWhatIsLeft() {
  AWAIT(NextFrame());  // the page has gone by then
  // A target that is still held means the step can go on here, so it isn't left. While this is
  // true, `BNotInGuide` reports no tutorial although the row stays loaded.
  isLeft_ = mCurrentGuideData && !mGoCtrl && mCurrentGuideData->step() > 1 && EndsByClick(*mCurrentGuideData);
}

// A ring's first row alone decides whether it starts. One event may add several rings; they are
// all collected before the store is asked once which of them runs.
void GuideMgr::CheckNewGuideRing(const GuideEventInfoVo& event) {
  auto store = Store();
  auto& guide = store->CurrentGuide;
  for (auto& [ring, rows] : DataManager::Instance()->GetGuideInfoDictionary()) {
    if (rows.empty() || store->CheckCurVersionGuideNotOpen(ring)) continue;
    auto& row = *rows[0];
    if (row.guide_start_type() != static_cast<int32>(event.startType)) continue;
    if (event.startType != GuideStartType_TaskClickGo && Has(guide.completeRings, ring))
      continue;  // that one can repeat
    // A ring under way isn't added again, not even one of the repeatable kind, so `doingRings`
    // gets no duplicates from here.
    if (Has(guide.doingRings, ring) || store->CheckGuideClose(row)) continue;
    // `Starts` may give up on a malformed parameter. The ring is pushed after it has answered yes,
    // so a failing row leaves the list as it was.
    Guard("start of a tutorial ring", [&, ring = ring] {
      if (Starts(row, event)) guide.doingRings.push_back(ring);
    });
  }
  SchduleRing();
}

// `param` is what the row demands and `said` is what the event reports. The caller has already
// matched the start type, so a case checks just the rest.
bool GuideMgr::Starts(const Data::Guide& row, const GuideEventInfoVo& event) const {
  auto store = Store();
  auto& done = store->CurrentGuide.completeRings;
  auto& role = *store->RoleBaseInfo;
  const std::string& param = row.guide_start_type_param();
  const std::string& said = event.guideStartParam;
  const Parts parts(param);
  auto orSay = [](bool starts, const char* otherwise) {
    if (!starts) Console::Info(otherwise);
    return starts;
  };
  switch (event.startType) {
    // At least, not exactly: with "10" in the row, a jump from level 9 to 11 still starts the
    // ring.
    case GuideStartType_Level: return Number(said) >= parts[0];
    case GuideStartType_PreGuide:
      // The row may list several rings. With "101,102", the end of 102 is enough, provided that
      // the store has it as complete.
      return Has(done, Number(said)) &&
             std::ranges::any_of(parts.texts, [&](auto& ring) { return Number(ring) == Number(said); });
    case GuideStartType_TaskId:
    case GuideStartType_PassLevel3Star:
    case GuideStartType_NotPassLevel3Star:
    case GuideStartType_Enter_MainCity: return Number(said) == parts[0];
    case GuideStartType_ChapterStarNumber:
      // "3,20" asks for 20 stars in chapter 3.
      return orSay(store->GetTotalPassStarsByChapterId(parts[0], 1) >= parts[1],
                   "GuideStartType_ChapterStarNumber: star not enough!!!!");
    case GuideStartType_CheckEquipInBag:
      // The whole parameter is one 64-bit id, so it isn't read through `parts`, whose numbers are
      // `int32`.
      return orSay(static_cast<bool>(store->GetRoleBagItemVoById(Number<uint64>(param), BagShowType::BagShowType_Item)),
                   "GuideStartType_CheckEquipInBag: item not existed");
    case GuideStartType_JobAndLevel: return store->RoleJob() == parts[0] && role.level() >= parts[1];
    case GuideStartType_JobAndPreGuide:
      // The job comes first in the row and the ring second, whereas the event brings the ring
      // alone.
      return Has(done, Number(said)) && Number(said) == parts[1] && store->RoleJob() == parts[0];
    case GuideStartType_FirstOpenBlackMarket: return store->ShopInfo && store->ShopInfo->first_get_flash_store_info();
    case GuideStartType_GhostGodCanStarUp: return GhostGodManager::IsAnyCardCanStarUp();
    case GuideStartType_GhostGodCanLevelUp: return GhostGodManager::IsAnyCardCanLevelUp();
    case GuideStartType_GoldNotEnough: return role.level() >= 13;
    case GuideStartType_ChapterRewardIsGot: {
      const Parts chest(said);
      return chest[0] == parts[0] && chest[1] == parts[1];
    }
    case GuideStartType_Instance_Finish_Successed: {
      const Parts level(said);
      // A row without a second part means "1": "30101" fits the event "30101,1" but not "30101,2".
      return level.Text(0) == parts.Text(0) && level.Text(1) == (parts.texts.size() > 1 ? parts.Text(1) : "1");
    }
    case GuideStartType_Instance_Finish_Failed: return HasFailedLevel();
    case GuideStartType_Open_TrePanel: return store->IsInstancePass(parts[0], parts[1]);
    case GuideReturnMainScreen:
      // A single part must equal the event's text. With two, as in "Bag,101", the event may say
      // "Bag" or "-1", and ring 101 must be complete; a 0 there asks for no ring.
      if (parts.texts.size() < 2) return said == param;
      return (said == parts.Text(0) || said == "-1") && (parts[1] == 0 || Has(done, parts[1]));
    case GuideStartType_OpenSkillPanel: {
      auto leaf = DataManager::Instance()->GetSkillLeafById(parts[0], store->RoleJobId(), -1);
      return leaf && role.level() >= leaf->unlock_level();
    }
    case GuideStartType_TaskClickGo:
    case GuideStartType_OnOpenUI: return said == param;
    case GuideStartType_OnHelpTipsClose: return parts[0] > 0 && Number(said) == parts[0];
    // For these the event itself is the whole condition; their parameter isn't looked at.
    case GuideStartType_Energy:
    case GuideStartType_PVEArena_Lose:
    case GuideStartType_PVEArena_BattleFinish:
    case GuideStartType_EnterInst_LevelNotEnough:
    case GuideStartType_OnFirstLuckyDraw: return true;
    default: return false;
  }
}

// The next check shows the new ring. Until then another event may bring a higher one, and this one waits for its turn.
void GuideMgr::SchduleRing() {
  // The store calls back when the running step has to give way. Its display is cleared while the
  // row is still set, and the row is dropped afterwards.
  Store()->ScheduleRing(mCurrentGuideData, [this] {
    ClearGuide();
    mCurrentGuideData = nullptr;
  });
}

void GuideMgr::EventEnd(Msg message) {
  auto event = message.data.As<GuideEventInfoVo>();
  if (!mCurrentGuideData || mCurrentGuideData->guide_finish_type() != static_cast<int32>(event->endType)) return;
  if (Ends(*mCurrentGuideData, *event)) CheckNextGuideStep();
}

// Mostly a plain question to the event or the store, but one case also changes the screen.
bool GuideMgr::Ends(const Data::Guide& row, const GuideEventInfoVo& event) {
  auto store = Store();
  const std::string& param = row.guide_finish_type_param();
  switch (event.endType) {
    case GuideEndType_Click: return event.guideEndParam == row.controls();
    case GuideEndType_IsEquip: {
      const auto id = Number<uint64>(param);
      return store->EquipsOnBodyByJob().Find(id) || store->FashionsOnBodyByJob().Find(id);
    }
    case GuideEndType_ChapterRewardIsGot: return store->IsChapterChestCanGet(Number(param));
    case GuideEndType_TaskCanCommit: return store->IsTaskCanCompleted(Number(param), Proto::Com::TaskType_Story);
    // The mask goes before the step ends; `CheckNextGuideStep` brings it back if another step
    // follows.
    case GuideEndType_CheckAreaActive: spMask->object->SetActive(false); return true;
    case GuideEndType_MailIsGot:
    case GuideEndType_GGDrawCard:
    case GuideEndType_FirstChargeRes:
    case GuideEndType_DialogEnd:
    case GuideEndType_UIOpen:
    case GuideEndType_ReturnMessageFromSence:
    case GuideEndType_RegisterSuccess:
    case GuideEndType_EndWorldMap:
    case GuideEndType_OneDraw:
    case GuideEndType_PlayMovie: return true;
    default: return false;  // their steps end by themselves
  }
}

// The first three ids report an unlock and are done. 1029 leaves the switch to send the end of the
// tutorial, and other ids send nothing.
static void TellPlatform(int32 guideId) {
  auto store = Store();
  switch (guideId) {
    case 1018: return store->PlatformSendGameEvent("unlock_nerys", "");
    case 1040: return store->PlatformSendGameEvent("unlock_gorran", "");
    case 1046: return store->PlatformSendGameEvent("unlock_multiplayer", "");
    case 1029: break;
    default: return;
  }
  auto event = SDKEvent::OfRole();
  event.roleVipLevel = "1";
  PlatformInteraction::Instance()->SendGameEvent("new_player_guide_end", event);
}

void GuideMgr::CheckNextGuideStep() {
  // Kept in a local, because the calls below can reload or drop `mCurrentGuideData` while this row
  // is still needed.
  auto row = mCurrentGuideData;
  if (!row) return ClearGuide();
  QevCollectClient::UpdateTeachingGuide(row->guide_id());
  // A row marked this way is written to the store as the position reached before the store moves
  // on.
  if (row->save() == static_cast<int32>(GuideSaveType::GuideSaveType_Finish)) ChangeGuideRing(*row);
  TellPlatform(row->guide_id());
  int32 completed = 0;
  if (Store()->CheckNxtGuideStep(*row, completed)) {
    SchduleRing();
    // The finished ring is announced under both start types that wait for one, so that its
    // successors can start at once.
    GuideEventInfoVo event;
    event.guideStartParam = std::to_string(completed);
    for (auto type : {GuideStartType_PreGuide, GuideStartType_JobAndPreGuide}) {
      event.startType = type;
      CheckNewGuideRing(event);
    }
  }
  // The old step is hidden before the new row is loaded. If the store has no further step, nothing
  // is left to guard against a second press.
  ClearGuide();
  SetCurrentGuideData();
  if (!mCurrentGuideData) return;
  constexpr float kTwice = 0.3f;  // s
  // Unscaled time keeps the pause at 0.3 s even when the game's time is slowed or stopped.
  nextAt_ = Time::unscaledTime + kTwice;
  spMask->object->SetActive(true);
}

void GuideMgr::CheckSpecialGuide() {
  constexpr int32 kGiftsOfFriends = 104;
  auto store = Store();
  // The store gets the three ways to go on with an interrupted step and picks among them. This
  // comes before the other interrupted rings are looked at and before a new one is pushed.
  store->CheckCurrentStepIfInterrupt(On<&GuideMgr::ClearGuide>(this), On<&GuideMgr::SetCurrentGuideData>(this),
                                     On<&GuideMgr::CheckNextGuideStep>(this));
  store->CheckInterruptGuides();
  if (store->PushNewGuideRing(kGiftsOfFriends)) SchduleRing();
}
