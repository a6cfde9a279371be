/*
 * Fills the grid with the levels of one mode and turns presses on its items into a choice. In the
 * quick mode a tap starts a chain: the season is asked for, then the ranking of the tapped level,
 * and then the detail screen opens. In the other modes the tap goes on to the main screen, where
 * helpers are chosen. instid and _tRankSeason carry the tapped level and its season from one
 * answer to the next. Init comes first, as presses and lookups work on the rows and items it
 * stores.
 */
#include "features/challenges/gods/COGInstanceList.h"

#include <algorithm>

#include "account/AccountSystem.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/Presets.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/common/Typed.h"
#include "core/ex/RecordParts.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/data_instance.pb.h"
#include "engine/input/Input.h"
#include "features/challenges/gods/COGMainScreen.h"
#include "features/challenges/gods/COGScreenControl.h"
#include "features/challenges/gods/GodRules.h"
#include "features/challenges/gods/quick/COGQuickDetailScreen.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"
#include "net/records/RankSeason.h"
#include "net/send/GodChallenge.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

using enum GodRules::Look;

// ---- The list

static bool HasLevelFor(const Ptr<Data::Instance>& level) {
  // A level that wasn't found counts as out of reach, so the result of a lookup can be passed in
  // unchecked.
  return level && Store()->RoleBaseInfo->level() >= level->enter_level();
}

// The first three levels of a season are open to everybody.
void COGInstanceList::Init(COG_MODE mode, const Rows<Data::Instance>& levels) {
  constexpr size_t kOpen = 3;
  thisCogMode = mode;
  mControls = Get<COGModeScreenControl>();
  dataList = levels;
  // The pointers in dataList lead to the same rows as those of the caller, so the 0 is seen there
  // as well. The net mode keeps the levels of its rows.
  if (mode != COG_MODE::NET)
    for (size_t i = 0; i < std::min(kOpen, dataList.size()); i++) dataList[i]->set_enter_level(0);
  // Both returns leave the items on the screen as they were, but dataList is new already, so
  // IsCurrentInstanceCanEnter goes by the new rows.
  if (mode == COG_MODE::multiplayer && !Store()->IsSingleInfo()) return;
  if (mode == COG_MODE::QUICK && !ProxyUser::IsQuickCOGSeasonEnabled()) return;

  auto grid = mControls->instanceGrid;
  TransformExtension::DestroyAllChild(grid->object);
  // The handles go together with the objects destroyed above, or Find could return an item that is
  // gone.
  instanceList.clear();
  for (auto& level : dataList) {
    auto item = AddChild(grid->object, mControls->goInstanceItemTemplate);
    InitControl(*item, *level);
    instanceList.push_back(item);
  }
  grid->Reposition();
}

void COGInstanceList::InitControl(ChallengeGodInstanceItemControl& item, const Data::Instance& level) {
  item.Fill(level, HasLevelFor(GodRules::FindLevel(dataList, level.id())));
  const bool isQuick = thisCogMode == COG_MODE::QUICK;
  item.bossName->SetText(GetUIText(GodRules::LookOf(level, Name)));
  item.bossLevel->SetText("Lv." + std::to_string(level.gradelimit()));
  // The records come from the season kept in ProxyUser, so that has to be stored before Init runs.
  // Outside the quick mode best stays null and the record part is hidden.
  auto season = isQuick ? ProxyUser::Instance()->RankSeason : nullptr;
  const RecordInfo* best = season ? season->GetRecord(level.id()) : nullptr;
  Show(item.recordRoot, best != nullptr);
  SetTxt(item.lbRecordName, best ? CommonUtil::Typed(best->ProfileName) : "--[-]");
  SetTxt(item.lbRecordTime, best ? best->GetPassTime() : "--[-]");
  // The handler outlives this call and therefore keeps a handle instead of the reference.
  BindPress(item.btnClick, {this, [this, self = Handle<ChallengeGodInstanceItemControl>(&item)](auto, bool pressed) {
                              OnPressInstance(self, pressed);
                            }});
}

Handle<ChallengeGodInstanceItemControl> COGInstanceList::Find(int32 instance) const {
  auto found = std::ranges::find_if(instanceList, [=](auto& item) { return item->Instance() == instance; });
  return found == instanceList.end() ? nullptr : *found;
}

bool COGInstanceList::IsCurrentInstanceCanEnter(int32 instance) const {
  auto level = GodRules::FindLevel(dataList, instance);
  // Refuse runs only if the level is unknown or too high for the player, and its result is then
  // the answer.
  return HasLevelFor(level) || GodRules::Refuse(level);
}

// ---- Taps

void COGInstanceList::Update() {
  constexpr float kJitter = 4;  // pixels
  // A press at (100, 100) that gets to (103, 104) has moved 5 pixels and is a drag. Moving back
  // doesn't undo that; only the next press does.
  if (pressStatus && (Input::MousePosition() - pressPos).Length() > kJitter) triggerPress = false;
}

// BackToQuickDetail calls this with pressed = false and no press before it. That counts as a tap
// because triggerPress starts out true.
void COGInstanceList::OnPressInstance(Handle<ChallengeGodInstanceItemControl> item, bool pressed) {
  pressStatus = pressed;
  const bool isQuick = thisCogMode == COG_MODE::QUICK;
  if (pressed) {
    pressPos = Input::MousePosition();
    triggerPress = true;
    SoundManager::PlayUISound(isQuick ? UISoundID::COGQuickBoss : UISoundID::BtnMatch);
  } else if (!isQuick) {
    if (auto hub = GameUIRoots::Get<COGMainScreen>()) hub->ChooseHelpers(item->Instance());
  } else if (triggerPress) {
    // The tip stops nothing: the details open even when the answer is negative.
    if (AppGlobal::CanCOGMode(COG_MODE::QUICK) < 0) Tip("uiCOGQuickNoRewardTip");
    instid = item->Instance();
    AskSeason();
  }
}

// ---- The quick mode: season, ranking, details

void COGInstanceList::AskSeason() {
  CClientSendMessage::SendCOGOffRankSeasonReq(
      AppGlobal::RankTypeQuickCOG, {this, [this](const std::string& json) {
                                      auto season = FromJson<RecRankSeason>(json);
                                      if (!season) return Tip("uiCOGQuickModeNotOpen");
                                      // Stored before RefreshSeason, so that whoever reads the
                                      // season from ProxyUser gets the one the ranking is asked
                                      // for.
                                      ProxyUser::Instance()->RankSeason = season;
                                      AccountSystem::Instance()->SetLastRefreshTime(
                                          season->RankId, Ex::Convert2DayIndex(ProxyUser::Instance()->ServerTime()));
                                      RefreshSeason(season);
                                    }});
}

void COGInstanceList::RefreshSeason(Shared<RecRankSeason> season) {
  _tRankSeason = season;
  const int16 type = ExRankId::RankType(*season), index = ExRankId::RankIndex(*season);
  CClientSendMessage::SendCOGOffRankRewardReq(type, index);
  // The tapped level can belong to a season that has ended since. Then no ranking is asked for and
  // the chain ends here.
  if (!Has(season->ActiveLvIdArr, instid)) return Tip("uiCOGQuickSeasonNew");
  awaitsRanking_ = true;
  ProxyUser::Instance()->ReqRankLst(type, index, instid);
}

void COGInstanceList::RefeshRankListData() {
  auto level = GodRules::FindLevel(dataList, instid);
  // The exchange stands first so that the flag is used up even if the level is missing. One
  // request thus opens the details once at most.
  if (!std::exchange(awaitsRanking_, false) || !level) return;  // somebody else has asked for it
  Store()->COGCurrentInstanceId = instid;
  // The level and the ranking are captured by value because the screen may still have to be
  // opened. For the same reason the screen is looked up only when this runs.
  auto show = [level, ranking = ProxyUser::Instance()->GetRankLst(_tRankSeason->RankId, instid)] {
    GameUIRoots::Get<COGQuickDetailScreen>()->InitControl(level, ranking);
  };
  if (GameUIRoots::Get<COGQuickDetailScreen>())
    show();
  else
    GameUIRoots::Open<COGQuickDetailScreen>({.post = show});
}
