/*
 * Declares the multiplayer message panel and its channels. SocialMultiPanel owns the list of
 * channels and starts and closes them; a MultiPanel keeps a pointer back to it, which it needs to
 * open itself when its button is clicked.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "features/friends/chat/MessageList.h"

class MultiPanel;
enum class FunctionType : int32;
enum class MultiplayMsgType : int32 { None, InstanceRank };

// What happened in the rounds with others, a channel for each mode.
class SocialMultiPanel final : public Component {
 public:
  void Init();
  void OnClose();
  // Adds the mark at the first call and returns the same one afterwards.
  Handle<SelectionMark> Mark() const { return object->GetOrAdd<SelectionMark>(); }
  Handle<MultiPanel> currentPanel;
  std::vector<Handle<MultiPanel>> multiPanelList;
  void Fields(FieldList& f) override { f("multiPanelList", multiPanelList); }
};

class MultiPanel : public Component {
 public:
  // Must run before a click, since it sets mControl, which OnClickBtnChannel dereferences.
  virtual void Init(Handle<SocialMultiPanel> screenControl);
  // Lines are made from messageTemp.
  virtual void UpdateNewMessage(Shared<ChatMessage> message) { messages.Add(message, messageTemp); }
  virtual void OnClose() {}
  void InitMessageList(const std::vector<Shared<ChatMessage>>& lines);
  void OnClickBtnChannel(Handle<SceneObject> go);  // absent: chosen by the program, without a sound
  void SetSelect(bool isSelected);

  MultiplayMsgType panelMsgType{};
  Handle<SceneObject> btnChannel, spSelect, goPanel;
  Handle<Label> lbChannelName;
  Handle<ConverseItem> messageTemp;
  MessageList messages;
  void Fields(FieldList& f) override;

 private:
  void InitMultiChannelOpen();
  Handle<SocialMultiPanel> mControl;
};
