#pragma once
#include "ui/Screen.h"

class CNetRecvMsg;
class GuildGuideScreenControl;
class GuildScreenControl;
enum class UIMsg : int32;
struct ResGuildInfo;
struct ResGuildList;

// The role's guild, or all guilds while it has none.
class GuildScreen final : public Screen<GuildScreenControl> {
 public:
  static void OpenOtherGuildInfo(Shared<ResGuildInfo> guild);  // another guild's page
  static void GiveFirstJoinReward(Action<> then = nullptr);    // once in a role's life: it is noted
  static void NoteFirstJoin();                                 // the next guild screen gives it

  void OnLoadSuccess() override;
  void OnClose() override;
  void OnClickBtnClose();
  void ShowProfile(uint64 role);  // in place of this; a chat with him closes both
  void ShowCreatePanel();
  void ShowJoinPanel(const ResGuildList& guilds);

 private:
  Routine OpenForm();
  void Init();
  void ShowGuilds();
  void FillBackground();
  static inline Shared<ResGuildInfo> otherGuild;  // to be shown by the next one that opens
  Shared<ResGuildInfo> other_;                    // shown here
};

// Tells roles without a guild what one is.
class GuildGuideScreen final : public Screen<GuildGuideScreenControl> {
 public:
  void OnLoadSuccess() override;

 private:
  void OnClickBtnCreate();
  void OnClickBtnJoin();
  void HandleGuildList(const CNetRecvMsg& msg);
};
