/*
 * Gives the screen its close button and its two altar panels, which Fields binds by name after
 * whatever the base class binds.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/guild/GuildHangUpPanels.h"
#include "ui/UIControlBase.h"

class GuildHangUpScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose;
  Handle<GuildAltarSelfPanel> altarSelfPanel;
  Handle<GuildAltarEnemyPanel> altarEnemyPanel;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("altarSelfPanel", altarSelfPanel)("altarEnemyPanel", altarEnemyPanel);
  }
};
