#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/ui/Widgets.h"

class HandbookMusicPanel;
class HandbookScreen;

// A piece of music in the list; "???" until it is unlocked.
class HandbookMusicItem final : public Component {
 public:
  void Init(Ptr<Data::HandbookMusic> music, bool isActive, Handle<HandbookMusicPanel> panel);
  void SetSelectState(bool isSelect, bool isPlaying);
  void PlayBGM();  // from its beginning
  void PauseBGM(bool isPause);
  void StopBGM();

  bool IsPlaying = false, IsActive = false;
  int32 TimeLength = 0;  // s
  std::string MusicPicBg, Name, SecondName;
  int32 SoundID() const;
  int32 MusicID() const;
  void Fields(FieldList& f) override;

 private:
  void OnClickSelect();
  void OnClickPlayBGM();
  Ptr<Data::HandbookMusic> musicData;
  Handle<HandbookMusicPanel> musicPanel;
  Handle<Label> lbMusicName, lbMusicEnName, lbMusicTime;
  Handle<SceneObject> btnPlay, btnPlaying, goSelect;
  bool isSelect_ = false;
};

// Plays the music that the role has unlocked, and makes it that of the city or of the login. All other music is silent
// meanwhile.
class HandbookMusicPanel final : public Component {
 public:
  Handle<HandbookScreen> hs;
  void RefreshPanel(Handle<SceneObject> clicked);            // opens it; absent: no player did
  void SetPlayeringMusicID(int32 id);                        // it opens with this one
  void PlayBGM(Handle<HandbookMusicItem> row, bool isInit);  // isInit: from the beginning, even if it only pauses
  void SetSelectBGM(Handle<HandbookMusicItem> row);
  void StopBGM();  // the city's comes back
  static void PlayCityMusic();  // what the role has chosen for it, else the scene's own
  void Fields(FieldList& f) override;

 private:
  void Build();
  void SetPlayBGMUI();
  void ShowTime();
  void HideMusicPanel();
  void ShowPlaying(bool isPlaying);
  Routine Clock();
  void StartClock();
  void SetScrollViewPosition();
  void Step(int32 by);
  void BackHomeClick();
  void OnClickPlayBGM();
  void OnClickPauseBGM();
  void OnClickPrevPlayBGM() { Step(-1); }
  void OnClickNextPlayBGM() { Step(1); }
  void SetAsMusicOf(const std::string& place, const char* tip);
  void OnClickChangeMainCityBGM();
  void OnClickChangeLoginBGM();

  Handle<SceneObject> closeBtn, btnPlay, btnPause, btnPrev, btnNext, btnMainCityChangeBGM, btnLoginChangeBGM;
  Handle<TextureWidget> bgmBgIcon, bgmIcon;
  Handle<Grid> bgmGrid;
  Handle<HandbookMusicItem> handbookMusicItem;  // template
  Handle<Sprite> bgmSlider;
  Handle<Label> bgmName, bgmEnName, bgmTime;
  Handle<ScrollView> scrollView;

  int32 activeMuiscId = -1;
  int32 startPosition = 0;  // s
  Handle<RoutineRun> coro;
  std::vector<Handle<HandbookMusicItem>> handbookMusicItems, activeHandbookMusicItems;
  Handle<HandbookMusicItem> selectHandbookMusicItem, playingHandbookMusicItem;
  std::optional<Vector3> scrollStartPos;
  Vector2 scrollStartOffset;
};
