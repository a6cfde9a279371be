/*
 * Holds the widgets of the guild screen and of its guide. Fields pairs the names of the parts with
 * the handles that GuildScreen.cpp works on, and marks those that may be absent.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/guild/GuildInfoPanel.h"
#include "features/guild/GuildListPanel.h"
#include "ui/UIControlBase.h"

// The two panels share the screen: GuildScreen hides both on loading and then shows the one that
// fits.
class GuildScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose, goEffPosBottom, goEffPosTop;
  Handle<GuildInfoPanel> guildInfoPanel;
  Handle<GuildListPanel> guildListPanel;
  Handle<TextureWidget> textureBgPC;
  Handle<Widget> Bg;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    // The panels are not optional because GuildScreen uses them without a test.
    f("btnClose", btnClose, Optional)("guildInfoPanel", guildInfoPanel)("guildListPanel", guildListPanel);
    f("goEffPosBottom", goEffPosBottom, Optional)("goEffPosTop", goEffPosTop, Optional);
    // FillBackground tests Bg and leaves the background alone without it.
    f("textureBgPC", textureBgPC, Optional)("Bg", Bg, Optional);
  }
};

// The texts come from the language table when the screen loads, through the labels here.
class GuildGuideScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnSingle, btnMulti;  // to found a guild, to join one
  Handle<SceneObject> btnClose;
  Handle<Label> lblSingle, lblMulti, lblJoinGuild, lblCanChangeGuildLater, lblJoinGuildDesc,
      lblAcceptRewardWhenJoinGuild, lblAcceptRewardDailyAfterJoinGuild;
  Handle<TextureWidget> textureBgPC;
  Handle<Widget> Bg;
  Handle<Sprite> spJoinRewardBg, spJoinReward, spDailyRewardBg, spDailyReward;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    // Buttons and labels are required, as loading binds and fills them untested; the pictures are
    // optional.
    f("btnSingle", btnSingle)("lblSingle", lblSingle)("btnMulti", btnMulti)("lblMulti", lblMulti);
    f("btnClose", btnClose);
    f("textureBgPC", textureBgPC, Optional)("Bg", Bg, Optional)("lblJoinGuild", lblJoinGuild);
    f("lblCanChangeGuildLater", lblCanChangeGuildLater)("lblJoinGuildDesc", lblJoinGuildDesc);
    f("lblAcceptRewardWhenJoinGuild", lblAcceptRewardWhenJoinGuild);
    f("lblAcceptRewardDailyAfterJoinGuild", lblAcceptRewardDailyAfterJoinGuild);
    f("spJoinRewardBg", spJoinRewardBg, Optional)("spJoinReward", spJoinReward, Optional);
    f("spDailyRewardBg", spDailyRewardBg, Optional)("spDailyReward", spDailyReward, Optional);
  }
};
