#pragma once
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "features/rooms/hall/BaseRoomPanel.h"

class Animation;
class NewQuestInfo;
class ParticleSystem;
class PassportRewardItem;
class PassportTaskItem;
class SkeletonAnimation;
class Sprite;
enum class FunctionType : int32;

// The board of modes: duel, team battle, trial and ranked instance. Below them is the season, with its next reward and
// two of its quests.
class RoomSelectModePanel final : public BaseRoomPanel {
 public:
  bool isShowTittleBar() const override { return true; }
  std::string TittleContext() const override;
  void Show() override;
  void BindUIListener() override;
  void OnEnable() override { StartCountDown(); }  // which ended when the room was hidden

  void SelectGames(int32 gameType);  // 1 duel, 2 team battle, 3 trial, 4 ranked instance
  void AddListener();                // while the hall is open
  void RemoveListener();

  struct Mode {
    Handle<SceneObject> btnStart, lockIcon;
    Handle<Label> lbActivity, levelLabel;  // on the cover that a locked mode has
    Handle<SkeletonAnimation> animation;   // runs while the mode is open
  };
  Mode pvp, trial, teamBattle, neutral;

  Handle<SceneObject> btnPass, btnJoinLobby, btnRefreshD, btnRefreshC, passportLockIcon, ExpShine;
  Handle<Label> PassportLevelLabel, lbPassportLockTip, passportLevel, passportLeftTime;
  Handle<PassportRewardItem> stageRewardItem;
  Handle<PassportTaskItem> DailyTaskItem, ChallageTaskItem;
  Handle<ParticleSystem> tps;  // at the end of the bar
  Handle<Sprite> spExp, spLobby;
  Handle<Animation> ExpBar;
  Handle<Label> SoulHunter, SoulHunterDes, Pvp, PvpDes, BossRush, BossRushDes, TeamBattle, TeamBattleDes;
  Handle<Label> lbTeamBattleTime, RoomList, SoulInfo, SoulExtInfo, DailyTask;
  void Fields(FieldList& f) override;

 private:
  // ---- Modes
  void ShowUnlock(FunctionType function, Handle<Label> label, Handle<SkeletonAnimation> animation) const;
  void ShowTeamBattleTime() const;
  void ShowWords() const;
  bool IsSoulCoreCostFull() const;  // no mode starts then, and the player is told
  void OnClickStartPvp();
  void OnClickStartTeamBattle();
  void OnClickStartTTOG();
  void OnClickStartNeutral();
  void OnClickPass();
  void OnClickJoinLobby();

  // ---- The season (RoomSelectModeSeason.cpp)
  void UpdateScreen();
  void ShowExperience(int32 exp, int32 next);
  void ShowFullExperience();
  void StartCountDown();
  Routine CountDown();
  void UpdateCurStageReward(int32 level);
  void UpdateTaskRows();
  void UpdateEverydayTaskRows(bool next);
  void UpdateChallengeTaskRows(bool next);
  void OnQuestReward(const Message<UIMsg>& message);
  void OnReward(const Message<UIMsg>& message);

  Handle<RoutineRun> leftTime;
  int32 curDailyTaskIndex = 0, curCchallengeTaskIndex = 0;  // shown in the rows
};
