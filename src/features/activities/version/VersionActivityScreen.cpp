/*
 * Runs the page of a version's event: its parts, the doors to other features, the turntable's
 * state and the camps' scores. On load the doors are bound, InitCells copies the parts into the
 * cells and OnSubActivityClick shows one of them, so the cells must be filled before a choice.
 * Requests sent after that bring news, and the listeners redraw the labels and the chart. A door
 * leaves through Leave, which keeps the chosen part in the static opensOn_ for the next load.
 * Closing has two steps, OnClose and half a second later Finish, and haveClose holds off doors and
 * cells in between.
 */
#include "features/activities/version/VersionActivityScreen.h"

#include "account/ProxyUser.h"
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/LuaFileUtil.h"
#include "core/TimeUtil.h"
#include "core/TimerBehaviour.h"
#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "core/ex/Parse.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_function_open.pb.h"
#include "data/data_soulcore.pb.h"
#include "engine/scene/Device.h"
#include "features/activities/GuideMovieScreen.h"
#include "features/activities/events/ActivityEventSID.h"
#include "features/activities/events/EventInfoManager.h"
#include "features/activities/version/VersionActivityScreenControl.h"
#include "features/city/MainCityScreen.h"
#include "features/rooms/RoomScreen.h"
#include "features/rooms/hall/RoomControl.h"
#include "features/shop/pay/PayShopScreen.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "net/NetDataMgr.h"
#include "net/StoreRecords.h"
#include "net/records/ServerTimeRes.h"
#include "net/send/Activities.h"
#include "net/send/Lotteries.h"
#include "player/input/ESCBtn.h"
#include "ui/ComeBack.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

class COGMainScreen;
class VersionActivityQuestScreen;

static constexpr int32 kSoulCore = 1, kHeroes = 2, kOfSeason = 3;  // kinds of parts

static auto Activity() { return Store()->VersionActivityInfoNew(); }
static Handle<MainCityScreen> City() { return GameUIRoots::Get<MainCityScreen>(); }

void VersionActivityScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  Listen(DayMsg::NewDay, On<&VersionActivityScreen::Update>(this));
  AppGlobal::versionActivityHavePop = true;
  BindDoors();
  SetTxt(control->lbBackTitle, GetUIText(Activity()->activityNameKey));
  InitCells();
  QevCollectClient::UpdateVersionActivityShow();
  // The remembered part is emptied as it is read, so it counts for one load; without one,
  // FirstCell picks. Both ways read the cells, hence InitCells above.
  OnSubActivityClick(std::exchange(opensOn_, std::nullopt).value_or(FirstCell()));
  Listen(UIMsg::Shop_TurntableLotteryInfo, On<&VersionActivityScreen::OnTurntable>(this));
  Listen(UIMsg::VersionActivityCampScore, On<&VersionActivityScreen::OnScores>(this));
  Listen(UIMsg::Refresh_Currency, On<&VersionActivityScreen::ShowCurrency>(this));
  Listen(UIMsg::VersionActivityQuestInfo, On<&VersionActivityScreen::OnQuests>(this));
  // The listeners are in place before these requests go out, so no answer can come unheard.
  CClientSendMessage::SendShopTurntableLotteryInfoReq();
  CClientSendMessage::SendInvadeTotalReq();
  // Stays true unless a door is taken. OnClose reads it to decide whether the city runs its check
  // for announcements.
  popActivity = true;
  SoundManager::AddSoundListener(mPanelRoot);
  music_.emplace(UISoundID::VersionActivityBgm);
  title_.emplace();
  ShowCurrency();
}

void VersionActivityScreen::ShowCurrency() {
  SetTxt(control->lbVersionCurrency, Store()->GetRoleBagItemVoQtyByDataId(kTideShell));
}
void VersionActivityScreen::OnClickedSystemHelp() {
  GameUIRoots::ShowHelperDialog(GetUIText(Activity()->activityRule));
}

// ---- Doors

void VersionActivityScreen::Leave(Action<> go, Action<> back) {
  // The way back is registered before `go` runs, and popActivity is cleared before OnClose reads
  // it, so the city announces nothing while another feature opens. The part is copied into the
  // callback and handed over in a static, because this page is closed by the time he returns.
  Click();
  popActivity = false;
  ComeBackTo<VersionActivityScreen>([part = chosen_, back] {
    opensOn_ = part;
    back();
  });
  go();
  OnClose();
}

void VersionActivityScreen::BindDoors() {
  auto& c = *control;
  // All the buttons below are bound through this wrapper, so a click in the half second between
  // OnClose and Finish does nothing.
  auto bind = [this](Handle<SceneObject> button, auto act) {
    BindClick(button, {this, [this, act] {
                         if (!haveClose) act();
                       }});
  };
  bind(c.btnBtnGuShenGongDou, [this] {
    if (!ExFunctionOpen::InstanceLockTips(FunctionType::Teambattle)) return;
    Leave([] {
      GameUIRoots::Open<RoomScreen>({.post = [] {
        constexpr int32 kTeamBattle = 2;
        Store()->SetTeamBattleInstanceType(TeamBattleInstType::Activity);
        if (auto room = GameUIRoots::Get<RoomScreen>()) room->control->selectModePanel->SelectGames(kTeamBattle);
      }});
    });
  });
  bind(c.btnGodChallenge, [this] {
    // The second function is asked about only if the first is open, so at most one of them
    // refuses.
    if (ExFunctionOpen::InstanceLockTips(FunctionType::WanFa) && ExFunctionOpen::InstanceLockTips(FunctionType::COG))
      Leave([] { GameUIRoots::Open<COGMainScreen>(); });
  });
  bind(c.btnExchangeShop, [this] {
    if (!ExFunctionOpen::InstanceLockTips(FunctionType::Shop)) return;
    Leave([] {
      GameUIRoots::Open<PayShopScreen>({.post = [] {
        constexpr int32 kExchange = 7;
        if (auto shop = GameUIRoots::Get<PayShopScreen>()) shop->SelectMainPage(kExchange);
      }});
    });
  });
  bind(c.btnDrawCard, [this] {
    if (ExFunctionOpen::InstanceLockTips(FunctionType::DrawCard))
      Leave([] {
        if (auto city = City()) city->OnClickDrawCard();
      });
  });
  bind(c.btnTurntable, [this] {
    if (!ExFunctionOpen::InstanceLockTips(FunctionType::Event)) return;
    // The flag comes from OnTurntable. Until the first news of the lottery it is false and the
    // door lets him through.
    if (turntableIsOutofdate) return Refuse("uiSevenDayCountDownOver");
    Leave([] {
      if (auto city = City()) city->JumpToEvent(ActivityEventSID::TurntableLottery);
    });
  });
  bind(c.btnPassport, [this] {
    if (ExFunctionOpen::InstanceLockTips(FunctionType::Passport))
      Leave([] {
        if (auto city = City()) city->OnClickPassport();
      });
  });
  bind(c.btnTry, [this] {
    constexpr int32 kTrialLevel = 1900001;
    // A part for heroes leaves soulcoreId at -1, and then there is nothing to try.
    if (soulcoreId == -1) return;
    Leave([core = soulcoreId, part = chosen_] {
      // Set before the trial is entered: the callback remembers the part and opens this page
      // again. It takes the part by value, since Leave closes the page.
      MainCityScreen::loadSuccessCallback = [part] {
        opensOn_ = part;
        GameUIRoots::Open<VersionActivityScreen>();
      };
      Store()->HandlerTrialRoomEnterRes(kTrialLevel, core);
    });
  });
  // The film opens without Leave, so this page stays open behind it. The id is copied at the
  // click, and the callback needs nothing of the page.
  bind(c.btnVideo, [this] {
    Click();
    GameUIRoots::Open<GuideMovieScreen>({.post = [core = soulcoreId] {
      if (auto film = GameUIRoots::Get<GuideMovieScreen>()) film->UpdateSpecialVideo(core);
    }});
  });
  bind(c.btnBack, [this] {
    Click();
    OnClose();
  });
  // Only asks for the quests. Their page opens in OnQuests when the news comes, unless this one
  // has been closed meanwhile.
  bind(c.btnActivityQuest, [] { CClientSendMessage::SendVersionActivityQuestInfoReq(); });
}
void VersionActivityScreen::OnQuests() {
  if (!haveClose) GameUIRoots::Open<VersionActivityQuestScreen>();
}

// ---- Parts

void VersionActivityScreen::Update() {
  // Runs on a new day. State and days left are stored in the cells, so they are filled anew before
  // the same part is chosen again.
  if (haveClose) return;
  InitCells();
  OnSubActivityClick(chosen_);
  CClientSendMessage::SendShopTurntableLotteryInfoReq();
}

void VersionActivityScreen::InitCells() {
  auto& cells = control->rewardItems;
  const auto& parts = Activity()->GetSubActivityList();
  // The cells are a fixed set and the list may be shorter or longer: with five cells and three
  // parts the last two cells are hidden, while parts beyond the cells aren't shown.
  for (size_t i = 0; i < cells.size(); i++) {
    Show(cells[i], i < parts.size());
    if (i >= parts.size()) continue;
    InitCell(*cells[i], parts[i]);
    BindClick(cells[i], {this, [this, i] {
                           if (haveClose) return;
                           Click();
                           OnSubActivityClick(i);
                         }});
  }
}

// A hero's kind, and two more that are his: 1003 to 1005, 1006 to 1008, 1009 to 1011.
static bool IsOfJob(int32 kind, int32 job) { return kind >= job && kind < job + 3; }

// Fills a cell from its part. A soul core has a single id; any other part lists kinds by commas,
// and the one for the player's own job is taken. Either way cell.id ends up as one number in text,
// which OnSubActivityClick parses.
void VersionActivityScreen::InitCell(VersionRewardItem& cell, const VersionSubActivityInfo& part) {
  const std::string title = GetUIText(part.sub_activity_title_key);
  if (part.sub_activity_type == kSoulCore) {
    cell.id = part.sub_activity_detail_ids;
    if (auto core = DataManager::Instance()->GetSoulcoreInfo(Ex::ParseInt(cell.id)))
      SoulCoreBagItem::SetSoulCoreIcon(cell.headIcon, core->icon_res());
    SetTxt(cell.lbActivity, title);
    // Four numbers: x, y and the scale of both. "10,-20,0.8,0.8" puts the figure at (10, -20, 0)
    // with scale (0.8, 0.8, 1). With any other count the cell keeps the pose it had.
    if (const auto pose = Split(part.sub_activity_extend, ','); pose.size() == 4) {
      cell.soulcorePos = {Ex::ParseFloat(pose[0]), Ex::ParseFloat(pose[1]), 0};
      cell.soulcoreScale = {Ex::ParseFloat(pose[2]), Ex::ParseFloat(pose[3]), 1};
    }
  } else {
    const auto kinds = Split(part.sub_activity_detail_ids, ','), titles = Split(title, '$');
    const int32 job = Store()->RoleJobId();
    // For job 1006 the list "1003,1007,1009" gives place 1, as 1007 lies within 1006 to 1008. If
    // no kind fits, place 0 is taken, so that the cell still has an id.
    auto own = std::ranges::find_if(kinds, [job](auto& kind) { return IsOfJob(Ex::ParseInt(kind), job); });
    const auto place = own == kinds.end() ? 0 : static_cast<size_t>(own - kinds.begin());
    cell.id = kinds[place];
    // Titles stand in the same order as the kinds. If there are fewer of them, the first one
    // serves. The pieces are text keys themselves, hence the second lookup.
    SetTxt(cell.lbActivity, GetUIText(titles[place < titles.size() ? place : 0]));
    // 1003 to 1005 give picture 0, 1006 to 1008 give 1. An id of 1000 gives -1, which turns into a
    // huge number as size_t, so the one check below covers ids too low as well as too high.
    const auto picture = static_cast<size_t>((Ex::ParseInt(cell.id) - 1003) / 3);
    if (picture < control->roleHeadIcon.size()) cell.headIcon->mainTexture = control->roleHeadIcon[picture];
  }
  constexpr int32 kSeasonDoor = 5;
  // A part that points to door 5 counts as kOfSeason whatever its own type says: FirstCell ranks
  // it second, and OnSubActivityClick doesn't treat it as one for heroes.
  cell.type = part.sub_activity_highlight_btn == kSeasonDoor ? kOfSeason : part.sub_activity_type;
  cell.highButtonIdx = part.sub_activity_highlight_btn;
  cell.startTime = part.sub_activity_start_time;
  cell.endTime = part.sub_activity_end_time;
  cell.state = part.GetOpenState();
  // A part yet to begin shows its remaining days plus one, so 0 days left reads as 1.
  SetTxt(cell.lbState, cell.state == OpenState::Finish ? GetUIText("uiVersionActivityFinish")
                       : cell.state == OpenState::Doing
                           ? GetUIText("uiVersionActivityDoing")
                           : GetUIText("uiVersionActivityAfterDay", {std::to_string(part.GetRemainStateDays() + 1)}));
}

// Of those that run, or else that will: what is for heroes first, and then the one that began first.
size_t VersionActivityScreen::FirstCell() const {
  auto& cells = control->rewardItems;
  const size_t count = std::min(cells.size(), Activity()->GetSubActivityList().size());
  // Pairs compare the kind first and the start second: a part for heroes from 500, (0, 500), goes
  // before a soul core from 100, (2, 100). On a full tie the earlier cell stays.
  auto rank = [](const VersionRewardItem& cell) {
    const int32 kind = cell.type == kHeroes ? 0 : cell.type == kOfSeason ? 1 : 2;
    return std::pair(kind, cell.startTime);
  };
  // `best` equal to `count` means none found yet. Waiting parts are looked at only if none runs.
  // If all are finished, or there are none, the answer is 0.
  for (OpenState state : {OpenState::Doing, OpenState::Waiting}) {
    size_t best = count;
    for (size_t i = 0; i < count; i++)
      if (cells[i]->state == state && (best == count || rank(*cells[i]) < rank(*cells[best]))) best = i;
    if (best < count) return best;
  }
  return 0;
}

void VersionActivityScreen::OnSubActivityClick(size_t chosen) {
  const Color running(1, 0.9294f, 0.5921f, 1), other(0.7372f, 0.7372f, 0.7372f, 1), title(0.85f, 0.85f, 0.85f, 1);
  auto& c = *control;
  const size_t count = std::min(c.rewardItems.size(), Activity()->GetSubActivityList().size());
  // An index beyond the cells or the list is dropped before anything changes, so the former choice
  // stays. An empty list ends here too.
  if (chosen >= count) return;
  chosen_ = chosen;
  // All cells are painted, not just the new one, because the former choice must lose its highlight
  // and states may have changed. A chosen cell and a running one share the outline and the text
  // colour of the state; the outline's own colour tells them apart.
  for (size_t i = 0; i < count; i++) {
    auto& cell = *c.rewardItems[i];
    const bool isChosen = i == chosen, isRunning = cell.state == OpenState::Doing;
    cell.lbActivityState->effect = isChosen || isRunning ? LabelEffect::Outline : LabelEffect::None;
    cell.lbActivityState->effectColor =
        isChosen ? Color(0.7568f, 0.2941f, 0.0431f, 1) : Color(0.7924f, 0.1439f, 0, 0.2196f);
    cell.lbActivityState->color = isChosen || isRunning ? running : other;
    cell.lbActivity->color = isChosen ? Color(1, 1, 1, 1) : title;
    Show(cell.spHighlight, isChosen);
  }
  auto& cell = *c.rewardItems[chosen];
  const int32 id = Ex::ParseInt(cell.id);
  // Zero means no time is set. Without two times in order the label keeps its text.
  if (cell.startTime && cell.endTime && cell.startTime < cell.endTime)
    SetTxt(c.lbBigVersionTime, ServerPeriod(cell.startTime, cell.endTime));
  HighLightButtonBtn(cell.highButtonIdx);
  const bool isOfHeroes = cell.type == kHeroes;
  Show(c.btnSoulcoreParent, !isOfHeroes);
  // Set before the film is looked for, since the file's name comes from it. The button shows only
  // if that file exists on the device.
  soulcoreId = isOfHeroes ? -1 : id;
  Show(c.btnVideo, LuaFileUtil::FileExist(Device::streamingPath + "/" + GuideMovieScreen::FilmOf(soulcoreId)));
  // Kind 1004 goes by 240040 and kind 1007 by 340040. This id serves the title alone; the preview
  // below gets the part's own.
  const int32 named = !isOfHeroes ? id : IsOfJob(id, 1003) ? 240040 : 340040;  // heroes go by one of theirs
  if (auto core = DataManager::Instance()->GetSoulcoreInfo(named))
    SetTxt(c.spBigTitle, GetUIText(core->first_name()) + GetUIText("·") + GetUIText(core->last_name()));
  UpdatePreviewReward(id, cell.soulcorePos, cell.soulcoreScale);
}

// Doors count from 1 and the lists from 0, so index 3 lights element 2. Index 0, or one beyond the
// list, dims them all. The four lists run in parallel, and the other three must be at least as
// long as buttonHighlight.
void VersionActivityScreen::HighLightButtonBtn(int32 index) {
  auto& c = *control;
  const Color white(1, 1, 1, 1);
  for (size_t i = 0; i < c.buttonHighlight.size(); i++) {
    const bool isMeant = static_cast<int32>(i) + 1 == index;
    Show(c.buttonHighlight[i], isMeant);
    Show(c.buttonHighdark[i], !isMeant);
    c.buttonHighlightSp[i]->color = isMeant ? white : Color(1, 1, 1, 0.227f);
    c.buttonLabel[i]->color = isMeant ? white : Color(0.7372f, 0.7372f, 0.7372f, 1);
  }
}

// ---- News

void VersionActivityScreen::OnTurntable() {
  auto lottery = Store()->EventInfoManager()->TurntableLotteryManager()->info;
  // With no lottery known, the labels and the door's flag stay as they are.
  if (!lottery) return;
  // At the very second of the end it still counts as running.
  turntableIsOutofdate = ProxyUser::Instance()->ServerTime() > lottery->endtime();
  SetTxt(control->lbTurntableState,
         GetUIText(turntableIsOutofdate ? "uiVersionActivityFinish" : "uiVersionActivityDoing"));
  // The lottery's times are in seconds and GetDate takes milliseconds. The format itself is a text
  // looked up by language.
  auto day = [](int64 second) { return TimeUtil::GetDate(second * 1000).Format(GetUIText("mmdd")); };
  SetTxt(control->lbTurntableTime,
         turntableIsOutofdate
             ? ""
             : GetUIText("{0}-{1}", {day(lottery->starttime()), day(lottery->endtime()), ServerZone()}));
}

// A triangle: the better a camp, the farther its corner.
void VersionActivityScreen::OnScores() {
  auto& c = *control;
  const auto& scores = Activity()->GetInvadeScore();
  // Up, lower left and lower right, each of length 1 and 120 degrees apart. Scores, labels and
  // points follow this same order, so there must be three of each.
  const Vector3 ways[] = {{0, 1, 0}, Vector3(-1.732f, -1, 0).Normalized(), Vector3(1.732f, -1, 0).Normalized()};
  float total = 0;
  for (int32 score : scores) total += static_cast<float>(score);
  std::vector<Vector3> corners;
  for (size_t i = 0; i < std::size(ways); i++) {
    SetTxt(c.lbValues[i], scores[i]);
    // No corner comes nearer than half: scores 60, 30 and 10 give shares 0.6, 0.5 and 0.5, so the
    // corners lie 30, 25 and 25 from the centre. With no points at all each gets 0.5, which also
    // avoids dividing by zero.
    const float share = total > 0 ? std::max(0.5f, static_cast<float>(scores[i]) / total) : 0.5f;
    corners.push_back(ways[i] * (50 * share));
    c.points[i]->localPosition = corners[i];
  }
  c.lineRenderer->positions = corners;
  c.chart->ChangeMesh(corners);
}

// ---- The end

void VersionActivityScreen::OnClose() {
  // A second call ends here, so the steps below and the timer run once however often he taps.
  if (std::exchange(haveClose, true)) return;
  if (auto city = City(); city && popActivity) city->PushPopCheck();
  music_.reset();
  SoundManager::AddSoundListenerToHero();
  if (auto back = control->btnBack->Get<ESCBtn>()) back->SetEnabled(false);  // the city's keys don't wait for the page
  // Finish drops the title and closes the base screen; the music has stopped already.
  TimerBehaviour::Instance()->Invoke(On<&VersionActivityScreen::Finish>(this), 0.5f);
}
void VersionActivityScreen::Finish() {
  title_.reset();
  ScreenBase::OnClose();
}
// Does both steps without the wait. If closing has begun already, OnClose returns at once and
// Finish still runs now.
void VersionActivityScreen::CloseToCity() {
  OnClose();
  Finish();
}

void VersionActivityScreenControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("btnBtnGuShenGongDou", btnBtnGuShenGongDou)("btnGodChallenge", btnGodChallenge)("btnExchangeShop", btnExchangeShop);
  f("btnDrawCard", btnDrawCard)("btnTurntable", btnTurntable)("btnPassport", btnPassport);
  f("buttonHighlight", buttonHighlight)("buttonHighdark", buttonHighdark)("buttonHighlightSp", buttonHighlightSp);
  f("buttonLabel", buttonLabel)("rewardItems", rewardItems)("btnActivityQuest", btnActivityQuest)("btnTry", btnTry);
  f("btnBack", btnBack)("btnVideo", btnVideo)("btnSoulcoreParent", btnSoulcoreParent)("spBigTitle", spBigTitle);
  f("lbBigVersionTime", lbBigVersionTime)("lbTurntableTime", lbTurntableTime)("lbTurntableState", lbTurntableState);
  // The pictures may be missing, and InitCell checks their number before it takes one. The points
  // and values are asked for by three, as OnScores fills three corners.
  f("lbVersionCurrency", lbVersionCurrency)("lbBackTitle", lbBackTitle)("roleHeadIcon", roleHeadIcon, Optional);
  f("points", points, 3)("lbValues", lbValues, 3)("lineRenderer", lineRenderer)("chart", chart);
  f("soulCoreParent", soulCoreParent);
  f("goFashion", goFashion)("goFashionRole1", goFashionRole1)("goFashionRole2", goFashionRole2);
  f("lbSoulCoreType", lbSoulCoreType)("spSoulCoreType", spSoulCoreType)("spSoulCoreQuality", spSoulCoreQuality);
}

SCREEN(VersionActivityScreen);
