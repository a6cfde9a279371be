/*
 * Holds the scene objects that the social screen works with and names them in Fields. The first
 * group is the panels, the page buttons and the pages; the second is the parts that the screen
 * moves to fit the display, which may be absent.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/friends/MultiPanel.h"
#include "features/friends/SocialFriendPanel.h"
#include "features/friends/chat/ChatSystemScreen.h"
#include "features/rooms/RoomPanel.h"
#include "ui/UIControlBase.h"

class SocialScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> goPageSelecteff;  // moves to the button of the page that is shown
  Handle<ChatSystemScreen> chatScreen;
  Handle<SocialFriendPanel> friendPanel;
  Handle<SocialMultiPanel> multiPanel;
  Handle<RoomPanel> roomPanel;
  // btnRoom shows only while there is a room whose mode is not PvP.
  Handle<SceneObject> btnChat, btnFriend, btnMultiplay, btnRoom, btnClose;
  Handle<SceneObject> goChatPanel, friendPageObject, goMultiplayPanel, goRoomPanel;

  // Placed by the display's size. Lists have an item for each channel.
  Handle<SceneObject> leftBg, middleSpBg, chatBg, spMask;
  // scInput2[i] lies around scInput[i]; scInput2 may be the shorter list, as the screen checks its
  // size.
  std::vector<Handle<SceneObject>> lbChannelName, scInput, scInput2, btnPic, btnSend, scMessageList;
  Handle<SceneObject> chatBgFriend, lbChannelNameFriend, scInputFriend, scInput2Friend, btnPicFriend, btnSendFriend,
      scMessageListFriend;
  // No input field is placed on this page, so its lines reach further down than those of the other
  // two.
  Handle<SceneObject> chatBgMulti, lbChannelNameMulti, scMessageListMulti;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    // The effect is tested before use; the panels without Optional are used with no test, so they
    // must be there.
    f("goPageSelecteff", goPageSelecteff, Optional)("chatScreen", chatScreen)("friendPanel", friendPanel);
    f("multiPanel", multiPanel)("roomPanel", roomPanel)("btnChat", btnChat)("btnFriend", btnFriend);
    f("btnMultiplay", btnMultiplay)("btnRoom", btnRoom)("btnClose", btnClose)("goChatPanel", goChatPanel);
    f("friendPageObject", friendPageObject)("goMultiplayPanel", goMultiplayPanel)("goRoomPanel", goRoomPanel);
    // The placing skips an absent object or target, so a layout may leave these out.
    f("leftBg", leftBg, Optional)("middleSpBg", middleSpBg, Optional)("chatBg", chatBg, Optional);
    f("spMask", spMask, Optional)("lbChannelName", lbChannelName, Optional)("scInput", scInput, Optional);
    f("scInput2", scInput2, Optional)("btnPic", btnPic, Optional)("btnSend", btnSend, Optional);
    f("scMessageList", scMessageList, Optional)("chatBgFriend", chatBgFriend, Optional);
    f("lbChannelNameFriend", lbChannelNameFriend, Optional)("scInputFriend", scInputFriend, Optional);
    f("scInput2Friend", scInput2Friend, Optional)("btnPicFriend", btnPicFriend, Optional);
    f("btnSendFriend", btnSendFriend, Optional)("scMessageListFriend", scMessageListFriend, Optional);
    f("chatBgMulti", chatBgMulti, Optional)("lbChannelNameMulti", lbChannelNameMulti, Optional);
    f("scMessageListMulti", scMessageListMulti, Optional);
  }
};
