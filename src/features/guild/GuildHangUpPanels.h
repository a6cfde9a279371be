/*
 * Declares the two panels that GuildHangUpScreen shows, one at a time, for the guild that a reward
 * list describes. The own panel also keeps its rows and the state of the box between replies.
 */
#pragma once
#include <optional>
#include <vector>

#include "core/MessageDispatcher.h"
#include "core/time/DateTime.h"
#include "engine/scene/SceneObject.h"

class CNetRecvMsg;
class Grid;
class Label;
class Panel;
class PlayerInfoItem;
class Sprite;
enum class UIMsg : int32;
struct ResGuildHURewardList;

// The own guild: claims for oneself and for others, and the daily box.
class GuildAltarSelfPanel final : public Component {
 public:
  // Lays out the grid for a player with or without a guild; the screen calls it once, when it has
  // loaded.
  void InitGrid(bool inGuild);
  void Init(ResGuildHURewardList& reply);
  // Ends the listening that Init began, so it must run before the panel goes away.
  void OnClose();
  void Update() override;

  Handle<Label> lbAltarBuff, noneTips, lbTimeDown;
  Handle<Grid> gridRewardPreview, gridMemberInfoList;
  // The player's row stands outside the grid, so it isn't among memberItemList.
  Handle<PlayerInfoItem> myInfo, itemTemp;
  Handle<SceneObject> btnRewardAll, noneInfo;
  Handle<SceneObject> btnReady, btnAccept;  // the box, closed and opened
  // May be missing; effects are then sorted from 0.
  Handle<Panel> panelEff;
  void Fields(FieldList& f) override;

 private:
  using Msg = const Message<UIMsg>&;
  void UpdateRewardPreview();
  void UpdateGuildInfo(int32 altarGuildId);
  void UpdateMembers(ResGuildHURewardList& reply);
  void TakeAll();
  void ShowBox(bool isOpened, const std::string& next);
  void AttachEffect(const char* path, Handle<SceneObject> parent, int32 order, Vector3 place);
  void HandleGuildHURewardGet(Msg message);
  void HandleGuildHURewardGetHelp(Msg message);
  void OnBoxOpened(const CNetRecvMsg& msg);
  void OnClickAccept();

  std::vector<Handle<PlayerInfoItem>> memberItemList;
  bool IsDailyBoxAccepted = false;
  // No value means that there is nothing to count down to.
  std::optional<DateTime> DailyBoxNxtFreshTime;
};

// The enemies, to be plundered.
class GuildAltarEnemyPanel final : public Component {
 public:
  void Init(Shared<ResGuildHURewardList> reply);

  Handle<Sprite> spGuildIcon;
  Handle<Label> lbGuildName, lbGuildPresident, lbGuildPresidentLevel, lbGuildPresidentFightForce, lbAltarState,
      lbPlunderLeftTimes;
  Handle<Grid> gridMemberList;
  Handle<PlayerInfoItem> memberItem;
  void Fields(FieldList& f) override;

 private:
  Shared<ResGuildHURewardList> info;
};
