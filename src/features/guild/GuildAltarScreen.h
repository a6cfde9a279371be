#pragma once
#include "ui/Screen.h"

class GuildAltarScreenControl;
class Grid;
class Label;
class PlayerInfoItem;
enum class UIMsg : int32;
struct AltarStateInfo;
struct GuildDynamicInfo;
struct ResGuildAltarInfo;

enum class AltarState : int32 { Neutral, Contending, Occupied };

// The fight of two guilds for the neutral altar. The server leads it; players begin one or join.
class GuildAltarScreen final : public Screen<GuildAltarScreenControl> {
 public:
  void OnLoadSuccess() override;

 private:
  using Msg = const Message<UIMsg>&;
  struct Side {  // of the two, as the contest shows them
    Handle<Grid> members;
    Handle<PlayerInfoItem> row;
    Handle<Label> power;
    int32& sum;  // of it
  };
  void AskForInfo();
  void HandleGuildAltarInfo(Msg message);
  void HandleGuildAltarStateChange(Msg message);

  void UpdateAltarInfo(AltarState state, const ResGuildAltarInfo& info);
  void UpdateGuildIcon(int32 enemyIcon);
  void UpdateNeutralPanel();
  void UpdateContendingPanel(const ResGuildAltarInfo& info);
  void UpdateOccupiedPanel(const ResGuildAltarInfo& info);
  Side SideOf(int32 guild);  // whoever isn't of the own guild is an enemy
  void AddMember(const GuildDynamicInfo& event);
  void UpdateProgressInfo(const AltarStateInfo& state);
  Routine UpdateProgress(float progress, int32 remainSecond, float speed);
  void AddLog(const GuildDynamicInfo& event);
  static std::string GetLogContent(const GuildDynamicInfo& event);

  void OnClickBtnStartOccupy();
  void OnClickBtnHelpOccupy();
  void OnClickBtnAltarLog();
  void OnClickBtnLogPanelClose();

  bool isHelp = false;  // the player takes part
  int32 ownPower_ = 0, enemyPower_ = 0;
  AltarState altarState = AltarState::Neutral;
  Handle<RoutineRun> progressCoro;
};
