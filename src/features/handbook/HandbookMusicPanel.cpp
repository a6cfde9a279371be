/*
 * Plays the collected music and lists it with the locked pieces hidden behind question marks. Rows
 * hold the state of their own sound and buttons, while the panel decides which row is selected and
 * which is current; these can differ, and a paused row stays current. PlayBGM is the one way to
 * start or resume a piece. Clock counts its seconds and moves on to the next piece at the end.
 * Opening the panel silences all other music, and StopBGM brings the city's back.
 */
#include "features/handbook/HandbookMusicPanel.h"

#include "account/AccountSystem.h"
#include "app/AppGlobal.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "core/TimeUtil.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_handbook_music.pb.h"
#include "data/data_soundCfg.pb.h"
#include "db/db_game.pb.h"
#include "engine/files/Preferences.h"
#include "engine/render/Texture.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/handbook/HandbookScreen.h"
#include "lang/Text.h"
#include "ui/SmallWords.h"

using enum UISoundID;
using enum eBGMType;

static std::string TimeText(int32 seconds) { return TimeUtil::GetStringBySecond2(seconds, ":", false); }

// ---- A piece of music

void HandbookMusicItem::Fields(FieldList& f) {
  f("lbMusicName", lbMusicName)("lbMusicEnName", lbMusicEnName)("lbMusicTime", lbMusicTime)("btnPlay", btnPlay);
  f("btnPlaying", btnPlaying)("goSelect", goSelect);
}
int32 HandbookMusicItem::SoundID() const { return musicData->sound_id(); }
int32 HandbookMusicItem::MusicID() const { return musicData->id(); }

void HandbookMusicItem::Init(Ptr<Data::HandbookMusic> music, bool isActive, Handle<HandbookMusicPanel> panel) {
  musicData = music;
  musicPanel = panel;
  IsActive = isActive;
  Show(btnPlay, false);
  Show(btnPlaying, false);
  Show(goSelect, false);
  BindClick(object, On<&HandbookMusicItem::OnClickSelect>(this));
  BindClick(btnPlay, On<&HandbookMusicItem::OnClickPlayBGM>(this));
  MusicPicBg = "Prefab/UI/$HandbookScreen/$Music/" + music->pic_res() + ".png";
  if (isActive) {
    // Whole seconds, the unit that Clock counts in: 83999 becomes 83. Locked rows skip this block,
    // since they can't be played.
    TimeLength = SoundManager::GetBGMLength(music->sound_id()) / 1000;
    // A text such as "A_B" gives the two names A and B; without an underscore both labels show the
    // same one.
    const auto names = Split(GetUIText(music->name()), '_');
    Name = names[0];
    SecondName = names.size() > 1 ? names[1] : names[0];
  }
  lbMusicName->SetText(isActive ? Name : "???");
  lbMusicEnName->SetText(isActive ? SecondName : "???");
  lbMusicTime->SetText(isActive ? TimeText(TimeLength) : "???");
}

void HandbookMusicItem::SetSelectState(bool isSelect, bool isPlaying) {
  isSelect_ = isSelect;
  Show(goSelect, isSelect);
  if (!IsActive) return;
  Show(btnPlay, isSelect && !isPlaying);
  Show(lbMusicTime, !isPlaying);
}

void HandbookMusicItem::PlayBGM() {
  if (!IsActive || IsPlaying) return;
  IsPlaying = true;
  Show(btnPlay, false);
  Show(btnPlaying, true);
  Show(lbMusicTime, false);
  SoundManager::PlaySceneBGM(SoundID(), 0, false);
}
void HandbookMusicItem::PauseBGM(bool isPause) {
  // Pausing needs a piece that sounds and resuming one that doesn't; any other call changes
  // nothing.
  if (IsPlaying != isPause) return;
  IsPlaying = !isPause;
  SoundManager::PauseBGM(isPause, eBGMType_SceneBGM);
}
void HandbookMusicItem::StopBGM() {
  // A paused piece is already marked as not playing, so only its buttons are put back.
  if (std::exchange(IsPlaying, false)) SoundManager::StopBGM(eBGMType_SceneBGM);
  Show(btnPlay, isSelect_);
  Show(btnPlaying, false);
  Show(lbMusicTime, true);
}

void HandbookMusicItem::OnClickSelect() {
  SoundManager::PlayUISound(HandbookMusicSelect);
  if (!IsActive) return Tip("uiHandbook_MusicUnlockTips");
  musicPanel->SetSelectBGM(this);
}
void HandbookMusicItem::OnClickPlayBGM() {
  SoundManager::PlayUISound(HandbookMusicPlay);
  musicPanel->PlayBGM(this, false);
}

// ---- The panel

void HandbookMusicPanel::Fields(FieldList& f) {
  f("closeBtn", closeBtn)("bgmBgIcon", bgmBgIcon)("bgmIcon", bgmIcon)("bgmGrid", bgmGrid);
  f("handbookMusicItem", handbookMusicItem)("bgmSlider", bgmSlider)("bgmName", bgmName)("bgmEnName", bgmEnName);
  f("bgmTime", bgmTime)("btnPlay", btnPlay)("btnPause", btnPause)("btnPrev", btnPrev)("btnNext", btnNext);
  f("scrollView", scrollView)("btnMainCityChangeBGM", btnMainCityChangeBGM)("btnLoginChangeBGM", btnLoginChangeBGM);
}

// Call it before RefreshPanel: with the rows forgotten, the panel is built anew and starts with
// this piece if the role has it.
void HandbookMusicPanel::SetPlayeringMusicID(int32 id) {
  activeMuiscId = id;
  handbookMusicItems.clear();
  activeHandbookMusicItems.clear();
  selectHandbookMusicItem = playingHandbookMusicItem = nullptr;
}

void HandbookMusicPanel::RefreshPanel(Handle<SceneObject> clicked) {
  if (clicked) SoundManager::PlayUISound(HandBookCanBtn);
  hs->SetActiveHomePanel(false);
  Show(this, true);
  SoundManager::StopAllBGM();
  if (handbookMusicItems.empty()) return Build();
  if (!playingHandbookMusicItem) return;
  // Closing the panel left this row stopped or paused; true makes it start from the beginning.
  PlayBGM(playingHandbookMusicItem, true);
  SetScrollViewPosition();
}

void HandbookMusicPanel::Build() {
  BindClick(closeBtn, On<&HandbookMusicPanel::BackHomeClick>(this));
  BindClick(btnPlay, On<&HandbookMusicPanel::OnClickPlayBGM>(this));
  BindClick(btnPause, On<&HandbookMusicPanel::OnClickPauseBGM>(this));
  BindClick(btnPrev, On<&HandbookMusicPanel::OnClickPrevPlayBGM>(this));
  BindClick(btnNext, On<&HandbookMusicPanel::OnClickNextPlayBGM>(this));
  BindClick(btnMainCityChangeBGM, On<&HandbookMusicPanel::OnClickChangeMainCityBGM>(this));
  BindClick(btnLoginChangeBGM, On<&HandbookMusicPanel::OnClickChangeLoginBGM>(this));
  // Taken once, because at a later build the view may already be scrolled.
  if (!scrollStartPos) {
    scrollStartPos = scrollView->object->localPosition;
    scrollStartOffset = scrollView->GetPanel()->clipOffset;
  }
  TransformExtension::DestroyImmediateAllChild(bgmGrid->object);
  Handle<HandbookMusicItem> first;
  for (auto music : HandbookDataMgr::Instance()->HandbookMusics) {
    auto row = AddChild(bgmGrid->object, handbookMusicItem);
    row->Init(music, HandbookDataMgr::Instance()->ContainsActiveMusic(static_cast<uint64>(music->id())), this);
    handbookMusicItems.push_back(row);
    if (!row->IsActive) continue;
    activeHandbookMusicItems.push_back(row);
    // The first unlocked row is the fallback, and the wanted one replaces it. With 3, 5 and 8
    // unlocked, 5 starts when 5 is asked for, and 3 when the id matches none.
    if (!first || music->id() == activeMuiscId) first = row;
  }
  Show(handbookMusicItem, false);
  bgmGrid->Reposition();
  if (first) {
    // Playing comes first, so that SetSelectBGM already finds the row current and hides its play
    // button and time.
    PlayBGM(first, true);
    SetSelectBGM(first);
    Invoke(On<&HandbookMusicPanel::SetScrollViewPosition>(this), 0.1f);
  } else {
    if (!handbookMusicItems.empty()) SetSelectBGM(handbookMusicItems[0]);
    HideMusicPanel();
  }
}

void HandbookMusicPanel::SetSelectBGM(Handle<HandbookMusicItem> row) {
  if (row == selectHandbookMusicItem) return;
  auto select = [this](Handle<HandbookMusicItem> one, bool on) {
    // The second argument means current, not sounding: a paused row counts as well.
    if (one) one->SetSelectState(on, one == playingHandbookMusicItem);
  };
  select(selectHandbookMusicItem, false);
  selectHandbookMusicItem = row;
  select(row, true);
}

// ---- Playing

void HandbookMusicPanel::PlayBGM(Handle<HandbookMusicItem> row, bool isInit) {
  // A current row that sounds is left alone. A paused one resumes at its second unless isInit is
  // set; in every other case the old piece stops and the row starts from 0.
  const bool isCurrent = row == playingHandbookMusicItem;
  if (isCurrent && row->IsPlaying) return;
  if (isCurrent && !isInit) {
    row->PauseBGM(false);
    StartClock();
  } else {
    if (!isCurrent && playingHandbookMusicItem) playingHandbookMusicItem->StopBGM();
    startPosition = 0;
    playingHandbookMusicItem = row;
    row->PlayBGM();
    SetPlayBGMUI();
  }
  ShowPlaying(true);
}

void HandbookMusicPanel::ShowPlaying(bool isPlaying) {
  Show(btnPlay, !isPlaying);
  Show(btnPause, isPlaying);
}

void HandbookMusicPanel::SetPlayBGMUI() {
  auto& music = *playingHandbookMusicItem;
  auto show = [this, music = playingHandbookMusicItem](Shared<ResLoadParams>, Handle<Object> loaded) {
    // The picture may arrive after the player has moved on; one for an earlier piece is then
    // dropped.
    if (music == playingHandbookMusicItem) bgmBgIcon->mainTexture = bgmIcon->mainTexture = loaded.As<Texture>();
  };
  ResourceManager::Instance()->LoadTexture(music.MusicPicBg, ResLoadDelegate(this, show));
  bgmName->SetText(music.Name);
  bgmEnName->SetText(music.SecondName);
  ShowTime();
  StartClock();
}

void HandbookMusicPanel::HideMusicPanel() {
  ShowPlaying(false);
  bgmBgIcon->mainTexture = bgmIcon->mainTexture = nullptr;
  bgmSlider->fillAmount = 0;
  for (auto& label : {bgmName, bgmEnName, bgmTime}) label->SetText("");
}

void HandbookMusicPanel::ShowTime() {
  const int32 length = playingHandbookMusicItem->TimeLength;
  // At 65 of 130 seconds the bar is half full; a length of 0 leaves it empty instead of dividing
  // by zero.
  bgmSlider->fillAmount = length > 0 ? static_cast<float>(startPosition) / static_cast<float>(length) : 0;
  bgmTime->SetText(TimeText(startPosition) + "/" + TimeText(length));
}

void HandbookMusicPanel::StartClock() {
  // Two clocks at once would count each second twice.
  if (coro) StopRoutine(coro);
  coro = StartRoutine(Clock());
}
// Counts by itself rather than reading the sound's position, so whatever pauses the sound has to
// stop this routine too.
Routine HandbookMusicPanel::Clock() {
  while (startPosition <= playingHandbookMusicItem->TimeLength) {
    AWAIT(Seconds(1));
    startPosition++;
    ShowTime();
  }
  coro = nullptr;  // the next one starts its own
  OnClickNextPlayBGM();
}

void HandbookMusicPanel::Step(int32 by) {
  auto& all = activeHandbookMusicItems;
  auto current = std::ranges::find(all, playingHandbookMusicItem);
  if (current == all.end()) return;
  SoundManager::PlayUISound(HandbookMusicPlayNext);
  // Adding the size keeps a step back from going below zero: of 4 pieces, index 0 and -1 give 3,
  // while index 3 and 1 give 8, which wraps to 0. Locked rows are not in this list.
  const size_t index = static_cast<size_t>(current - all.begin()) + all.size() + static_cast<size_t>(by);
  auto next = all[index % all.size()];
  // Without the stop, PlayBGM would see a current row that still sounds and return at once.
  if (next == playingHandbookMusicItem) next->StopBGM();  // the only one begins anew
  PlayBGM(next, true);
  SetSelectBGM(playingHandbookMusicItem);
  SetScrollViewPosition();
}

void HandbookMusicPanel::OnClickPauseBGM() {
  SoundManager::PlayUISound(HandbookMusicPlay);
  if (!playingHandbookMusicItem || !playingHandbookMusicItem->IsPlaying) return;
  playingHandbookMusicItem->PauseBGM(true);
  ShowPlaying(false);
  // startPosition is kept, so the clock goes on from the same second after a resume.
  if (coro) StopRoutine(coro);
}
void HandbookMusicPanel::OnClickPlayBGM() {
  SoundManager::PlayUISound(HandbookMusicPlay);
  if (playingHandbookMusicItem) PlayBGM(playingHandbookMusicItem, false);
}

// ---- Elsewhere

static std::string KeyOf(const std::string& place) {
  // The role's id is part of the key, so roles on one device keep separate choices: role 42 has
  // "MainCity_BGM_42".
  return place + "_BGM_" + std::to_string(AccountSystem::Instance()->accountData().role_id());
}
void HandbookMusicPanel::SetAsMusicOf(const std::string& place, const char* tip) {
  if (!playingHandbookMusicItem) return;
  // Saves the sound's id, not the music's, because PlayCityMusic looks it up among the sounds.
  Preferences::SetInt(KeyOf(place), playingHandbookMusicItem->SoundID());
  Tip(tip);
}
void HandbookMusicPanel::OnClickChangeMainCityBGM() { SetAsMusicOf("MainCity", "uiHandbook_SetMainCitySuccessTips"); }
void HandbookMusicPanel::OnClickChangeLoginBGM() { SetAsMusicOf("Login", "uiHandbook_SetLoginSuccessTips"); }

void HandbookMusicPanel::StopBGM() {
  if (playingHandbookMusicItem && playingHandbookMusicItem->IsPlaying) playingHandbookMusicItem->StopBGM();
  // A clock left running would start the next piece over the city's music.
  if (coro) StopRoutine(coro);
  PlayCityMusic();
}

void HandbookMusicPanel::PlayCityMusic() {
  SoundManager::PlaySceneAuido(AppGlobal::nLevelID);
  // Without a saved choice the id is -1. If no sound is found, the level's own music started above
  // plays on.
  const auto chosen = DataManager::Instance()->GetSound(Preferences::GetInt(KeyOf("MainCity"), -1));
  if (chosen) SoundManager::PlaySceneBGM(chosen->name(), true);  // the wind goes on
}
void HandbookMusicPanel::BackHomeClick() {
  SoundManager::PlayUISound(BtnBack);
  StopBGM();
  hs->SetActiveHomePanel(true);
  Show(this, false);
  // The rows and the current piece are kept, so the next opening starts that piece again.
  activeMuiscId = -1;
}

// Brings the row that plays into view.
void HandbookMusicPanel::SetScrollViewPosition() {
  constexpr int32 kInView = 5;
  if (!playingHandbookMusicItem) return;
  auto& view = *scrollView->object;
  auto& panel = *scrollView->GetPanel();
  // The lowest y seen counts as the top of the list, and the offset that goes with it is saved
  // along.
  if (view.localPosition.y < scrollStartPos->y) {
    scrollStartPos = view.localPosition;
    scrollStartOffset = panel.clipOffset;
  }
  // The row at the upper edge. With cells of 100 and a view moved by 300 this is 3, so rows 3 to 7
  // are in view.
  const int32 first = ToInt((view.localPosition.y - scrollStartPos->y) / bgmGrid->cellHeight);
  const auto place =
      static_cast<int32>(std::ranges::find(handbookMusicItems, playingHandbookMusicItem) - handbookMusicItems.begin());
  if (place >= first && place < first + kInView) return;
  // Moves no further than needed: from there, row 1 goes to the upper edge with a way of 100, and
  // row 9 to the lower one with 500, which shows rows 5 to 9.
  const float way = bgmGrid->cellHeight * static_cast<float>(place < first ? place : place - kInView + 1);
  view.localPosition = *scrollStartPos + Vector3(0, way);
  // The clip moves against the view by the same amount, so the window stays in place while the
  // rows pass under it.
  panel.clipOffset = {scrollStartOffset.x, scrollStartOffset.y - way};
}
