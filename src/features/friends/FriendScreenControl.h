/*
 * Holds the handles through which the friend screen reaches its widgets, and contains no behaviour
 * of its own. Row classes add their buttons to four common labels, list classes join a grid with a
 * row template, and FriendScreenControl gathers the lists and panels. Each Fields passes its
 * base's handles on first, then its own under their names, so a new widget needs both a member and
 * an entry there. FriendScreen.cpp binds the clicks and fills the texts.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// A player in one of the lists. Each list has buttons of its own.
class FriendRowControl : public UIControlBase {
 public:
  // ShowRows fills these four for every list by their member names, so a row type used there has
  // to offer all of them.
  Handle<Label> lbName, lbLevel, lbFightForce, lbGuildName;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbName", lbName)("lbLevel", lbLevel)("lbFightForce", lbFightForce)("lbGuildName", lbGuildName);
  }
};
class FriendScreenFriendListItemControl final : public FriendRowControl {
 public:
  // FriendScreen shows either btnInviteGuild or btnApplyGuild, depending on whether the player
  // himself is in a guild.
  Handle<SceneObject> btnDelete, btnInviteGuild, btnApplyGuild, btnChat, btnBlack, spOffline;
  void Fields(FieldList& f) override {
    FriendRowControl::Fields(f);
    f("btnDelete", btnDelete)("btnInviteGuild", btnInviteGuild)("btnApplyGuild", btnApplyGuild)("btnChat", btnChat);
    f("btnBlack", btnBlack)("spOffline", spOffline);
  }
};
class FriendScreenFriendPowerItemControl final : public FriendRowControl {
 public:
  // Three states of one place, of which one is visible at a time. lbSent is a plain object because
  // it is only shown or hidden; its text is never set by the screen.
  Handle<SceneObject> btnSend, btnGet, lbSent;
  void Fields(FieldList& f) override {
    FriendRowControl::Fields(f);
    f("btnSend", btnSend)("btnGet", btnGet)("lbSent", lbSent);
  }
};
class FriendScreenFriendApplyItemControl final : public FriendRowControl {
 public:
  Handle<SceneObject> btnAgree, btnRefuse;
  void Fields(FieldList& f) override {
    FriendRowControl::Fields(f);
    f("btnAgree", btnAgree)("btnRefuse", btnRefuse);
  }
};
class FriendScreenFriendBlackItemControl final : public FriendRowControl {
 public:
  Handle<SceneObject> btnRemove;
  void Fields(FieldList& f) override {
    FriendRowControl::Fields(f);
    f("btnRemove", btnRemove);
  }
};
class FriendScreenRecommendItemControl final : public FriendRowControl {
 public:
  // Asks this player by name and takes him out of the store's recommendations.
  Handle<SceneObject> btnAdd;
  void Fields(FieldList& f) override {
    FriendRowControl::Fields(f);
    f("btnAdd", btnAdd);
  }
};

// A list with what belongs to all of it.
template <class Row>
class FriendListControl : public UIControlBase {
 public:
  // Parent of the rows. ShowRows destroys all its children at each rebuild, so nothing that must
  // last may stand under it.
  Handle<Grid> grid;
  // Copied once for each player. Its type decides which buttons the callback of ShowRows can
  // reach.
  Handle<Row> itemTemplate;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("grid", grid)("itemTemplate", itemTemplate);
  }
};
class FriendScreenFriendListControl final : public FriendListControl<FriendScreenFriendListItemControl> {
 public:
  Handle<SceneObject> btnRecommend, btnAdd, lbEmpty;
  Handle<Label> lbFriendCount;
  void Fields(FieldList& f) override {
    // Inside a class derived from it, the template's name stands for the base with its arguments,
    // so the row type need not be repeated.
    FriendListControl::Fields(f);
    f("btnRecommend", btnRecommend)("btnAdd", btnAdd)("lbEmpty", lbEmpty)("lbFriendCount", lbFriendCount);
  }
};
class FriendScreenFriendPowerControl final : public FriendListControl<FriendScreenFriendPowerItemControl> {
 public:
  Handle<SceneObject> btnSendAll, btnGetAll, lbEmpty;
  // Gifts taken out of the day's limit, such as "3/10".
  Handle<Label> lbReceived;
  void Fields(FieldList& f) override {
    FriendListControl::Fields(f);
    f("btnSendAll", btnSendAll)("btnGetAll", btnGetAll)("lbEmpty", lbEmpty)("lbReceived", lbReceived);
  }
};
class FriendScreenFriendApplyControl final : public FriendListControl<FriendScreenFriendApplyItemControl> {
 public:
  Handle<SceneObject> btnAgreeAll, btnRefuseAll, lbEmpty;
  // Counts the player's friends, not the applicants listed above it.
  Handle<Label> lbFriendCount;
  void Fields(FieldList& f) override {
    FriendListControl::Fields(f);
    f("btnAgreeAll", btnAgreeAll)("btnRefuseAll", btnRefuseAll)("lbEmpty", lbEmpty)("lbFriendCount", lbFriendCount);
  }
};
class FriendScreenFriendBlackControl final : public FriendListControl<FriendScreenFriendBlackItemControl> {
 public:
  Handle<SceneObject> btnRemoveAll, lbEmpty;
  void Fields(FieldList& f) override {
    FriendListControl::Fields(f);
    f("btnRemoveAll", btnRemoveAll)("lbEmpty", lbEmpty);
  }
};
class FriendScreenRecommendControl final : public FriendListControl<FriendScreenRecommendItemControl> {
 public:
  // A click on goMask closes the panel and stops its countdown; btnAddAll asks everyone in the
  // store's recommendations and closes it too.
  Handle<SceneObject> goMask, btnFresh, btnAddAll;
  // Rewritten about once a second while the countdown runs.
  Handle<Label> lbFreshTime;
  void Fields(FieldList& f) override {
    FriendListControl::Fields(f);
    f("goMask", goMask)("btnFresh", btnFresh)("btnAddAll", btnAddAll)("lbFreshTime", lbFreshTime);
  }
};
// Has no rows, only one typed name, and so derives from UIControlBase directly.
class FriendScreenFriendAddControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnAdd, btnCancel;
  Handle<InputField> inputName;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnAdd", btnAdd)("btnCancel", btnCancel)("inputName", inputName);
  }
};

class FriendScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose, btnChat;
  // Both are indexed by the values of FriendScreenTag.
  std::vector<Handle<SceneObject>> btnTabs, redPoints;  // friends, stamina, applications, blocked
  Handle<FriendScreenFriendListControl> friendList;
  Handle<FriendScreenFriendPowerControl> friendPower;
  Handle<FriendScreenFriendApplyControl> friendApply;
  Handle<FriendScreenFriendBlackControl> friendBlack;
  // This panel and friendAdd are shown and hidden apart from the tabs, so changing the tab leaves
  // them as they are.
  Handle<FriendScreenRecommendControl> friendRecommend;
  Handle<FriendScreenFriendAddControl> friendAdd;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    // Each 4 equals the number of tabs. A fifth would also need a new value in FriendScreenTag and
    // a new entry in both flag arrays of FriendScreen.cpp.
    f("btnClose", btnClose)("btnChat", btnChat)("btnTabs", btnTabs, 4)("redPoints", redPoints, 4);
    f("friendList", friendList)("friendPower", friendPower)("friendApply", friendApply)("friendBlack", friendBlack);
    f("friendRecommend", friendRecommend)("friendAdd", friendAdd);
  }
};
