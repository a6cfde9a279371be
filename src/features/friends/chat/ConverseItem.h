#pragma once
#include <string>

#include "engine/scene/Component.h"

class BoxCollider;
class ConverseItem;
class Label;
class Sprite;
enum class Alignment : int32;
struct ChatMessage;

// What a line of a special kind shows instead of its text, for as long as its row lives.
class ConverseInfo {
 public:
  explicit ConverseInfo(Handle<ConverseItem> item) : converseItem(item) {}
  virtual ~ConverseInfo() = default;
  virtual void SetConverseContext(const std::string& context) = 0;
  Handle<ConverseItem> converseItem;
};

// A line in any chat.
class ConverseItem final : public Component {
 public:
  void Init(Shared<ChatMessage> message);
  // Its text is shown as it is: who takes it from a player makes it Typed before.
  void Init(uint64 role, const std::string& name, const std::string& context, const std::string& level, int32 camp,
            bool showTime, const std::string& sendTime, int32 messageType);
  uint64 RoleId() const { return roleId; }  // who has written it

  Handle<Sprite> HeadIcon, HeadframeIcon, LvFrameIcon, spCamp, spTitle;
  Handle<Label> PlayerName, ChatContext, lbSendTime, lbLevel, lbTitle;
  Handle<BoxCollider> ChatContextCollider;  // on for lines that can be clicked
  bool Clickable = true;                    // the head icon opens the writer's profile
  int32 ChatMaxWidth = -1;                  // from there on the text wraps; below 1: as the template has it

  void Fields(FieldList& f) override;

 private:
  void UpdateHead(bool isSendReq);
  void OnHeadIconInfo() { UpdateHead(false); }
  void SetMessgByType(const std::string& context, int32 messageType, const std::string& sendTime);
  void SetChatColliderSize();
  void OnClickBtnSelect();

  uint64 roleId = 0;
  Shared<ChatMessage> chatMessage;
  Shared<ConverseInfo> info;
  Alignment originalAlignment{};
};
