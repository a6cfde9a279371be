/*
 * Holds the widgets that the chat screen and its rows work with, filled by name through Fields.
 * ChatTemplateControl is one row, which ChatView copies for its lines; ChatScreenControl is the
 * window that ChatScreen drives.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/guild/chat/ChatView.h"
#include "tools/GMBottonControl.h"
#include "ui/UIControlBase.h"

class ChatTemplateControl final : public UIControlBase {
 public:
  Handle<Label> lbContent, lbChannelAndName, lbTime;
  Handle<Sprite> spBgSelf;  // behind the player's own lines
  // The strings are the names under which the fields are looked up, so renaming one means changing
  // the data it is bound from as well.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbContent", lbContent)("lbChannelAndName", lbChannelAndName)("lbTime", lbTime)("spBgSelf", spBgSelf);
  }
};

class ChatScreenControl final : public UIControlBase {
 public:
  // Indexed by ChannelType, hence the 6 in Fields: All to TeamSys.
  std::vector<Handle<Toggle>> btnToggle;  // by channel
  Handle<ChatView> chatView;
  Handle<SceneObject> btnClose, objRoleSearch, btnRoleSearch;
  Handle<Label> lbTitle, lbPrivateTip;
  Handle<InputField> NameInput;
  Handle<GMBottonControl> gmBtns;
  Handle<SceneObject> powerRecover, btnSoulCoreGet, btnSoulCoreAdvanced, activeArea;
  Handle<Toggle> btnFunctionOpen, btnLevelAllOpen;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnToggle", btnToggle, 6)("chatView", chatView)("btnClose", btnClose)("lbTitle", lbTitle);
    f("objRoleSearch", objRoleSearch);
    f("NameInput", NameInput)("btnRoleSearch", btnRoleSearch)("lbPrivateTip", lbPrivateTip)("gmBtns", gmBtns);
    f("powerRecover", powerRecover)("btnSoulCoreGet", btnSoulCoreGet)("btnSoulCoreAdvanced", btnSoulCoreAdvanced);
    f("activeArea", activeArea)("btnFunctionOpen", btnFunctionOpen)("btnLevelAllOpen", btnLevelAllOpen);
  }
};
