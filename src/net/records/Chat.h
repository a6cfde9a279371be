#pragma once
#include <string>
#include <vector>

#include "net/records/WebRecBase.h"

inline constexpr int32 kInvitation = 1;  // a line that leads into a room: its "contextType", or "MsgType"

// A line of the world, guild or camp channel, or of a private chat. Notices of multiplayer rounds are stored like this.
struct ChatMessage {
  uint64 fromRoleId = 0;
  std::string fromName;
  int32 fromJob = 1003, fromSkillType = 0, fromLevel = 0, fromTopLevel = 0, fromCamp = 0;
  uint64 toRoleId = 0;
  std::string toName, content;
  int64 crTime = 0;  // s
  std::string sendTime;
  int32 msgType = 0;            // a Proto::CS::ChannelType
  int32 contextType = 0;        // or kInvitation
  bool ifShowSendTime = false;  // the time stands above it
  bool isRankHelp = false;      // of notices: somebody came to help, not to disturb
  int32 headshotId = 0, headframeId = 0, titleId = 0;

  void Fields(FieldList& f) {
    f("fromRoleId", fromRoleId)("fromName", fromName)("fromJob", fromJob)("fromSkillType", fromSkillType);
    f("fromLevel", fromLevel)("fromTopLevel", fromTopLevel)("fromCamp", fromCamp)("toRoleId", toRoleId);
    f("toName", toName)("content", content);
    f("crTime", crTime)("sendTime", sendTime)("msgType", msgType)("contextType", contextType);
    f("ifShowSendTime", ifShowSendTime)("isRankHelp", isRankHelp)("headshotId", headshotId);
    f("headframeId", headframeId)("titleId", titleId);
  }
};

// ---- What the server says. Times are "2021-11-01 17:08:08".

struct ResBanned : WebRecBase {
  int32 beBanned = 0;
  std::string btBannedTime;  // until then
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("beBanned", beBanned)("btBannedTime", btBannedTime);
  }
};

// A line of a channel that somebody has just written.
struct TrapChatCampMsg : WebRecBase {
  uint64 fromRoleId = 0;
  std::string fromName;
  int32 fromJob = 0, skilltype = 0, fromLevel = 0, fromTopLevel = 0;
  std::string content, crTime;
  int32 camp = 0, msgType = 0;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("fromRoleId", fromRoleId)("fromName", fromName)("fromJob", fromJob)("skilltype", skilltype);
    f("fromLevel", fromLevel)("fromTopLevel", fromTopLevel)("content", content)("crTime", crTime)("camp", camp);
    f("msgType", msgType);
  }
};
struct TrapChatWorldMsg : TrapChatCampMsg {
  int32 headshotId = 0, headframeId = 0, titlId = 0;
  void Fields(FieldList& f) {
    TrapChatCampMsg::Fields(f);
    f("headshotId", headshotId)("headframeId", headframeId)("titlId", titlId);
  }
};
struct TrapChatGuildMsg : TrapChatWorldMsg {};

struct ChatLog {
  uint64 RoleId = 0;
  int32 SERVERID = 0;
  std::string CONTENT, Name;
  int32 Level = 0, TopLevel = 0, Job = 0, skilltype = 0, Camp = 0, GuildId = 0;
  std::string CrTime;
  int32 MsgType = 0;
  void Fields(FieldList& f) {
    f("RoleId", RoleId)("SERVERID", SERVERID)("CONTENT", CONTENT)("Name", Name)("Level", Level);
    f("TopLevel", TopLevel)("Job", Job)("skilltype", skilltype)("Camp", Camp)("GuildId", GuildId);
    f("CrTime", CrTime)("MsgType", MsgType);
  }
};
struct ResChatMsgListGet : WebRecBase {
  int32 type = 0;                // 1 world, 2 camp, 3 guild
  std::vector<ChatLog> chatLog;  // newest first
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("type", type)("chatLog", chatLog);
  }
};

struct ResChatFriendMsgSend : WebRecBase {
  uint64 UserId = 0;  // who gets it
  std::string Content, crTime;
  int32 beBanned = 0;
  std::string beBannedTime;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("UserId", UserId)("Content", Content)("crTime", crTime)("beBanned", beBanned)("beBannedTime", beBannedTime);
  }
};
struct TrapChatFriendMsg : WebRecBase {
  uint64 UserId = 0;  // who wrote it
  std::string Content, crTime;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("UserId", UserId)("Content", Content)("crTime", crTime);
  }
};
struct ChatMessageTemp {
  uint64 FROMUID = 0;
  std::string CONTENT, CRTIME;
  void Fields(FieldList& f) { f("FROMUID", FROMUID)("CONTENT", CONTENT)("CRTIME", CRTIME); }
};
struct ResChatFriendMsgListGet : WebRecBase {
  uint64 roleId = 0;                       // the friend
  std::vector<ChatMessageTemp> FriendMsg;  // newest first
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("roleId", roleId)("FriendMsg", FriendMsg);
  }
};
struct ResChatOfflineMsgConfirm : WebRecBase {
  uint64 be_uid = 0;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("be_uid", be_uid);
  }
};

// ---- Requests

struct ReqChatMsgSend {  // to a channel
  std::string Content;
  int32 MsgType = 0;
  void Fields(FieldList& f) { f("Content", Content)("MsgType", MsgType); }
};
struct ReqChatFriendMsgSend {
  std::string Content;
  uint64 UserId = 0;
  std::string UserName, SelfName;
  void Fields(FieldList& f) { f("Content", Content)("UserId", UserId)("UserName", UserName)("SelfName", SelfName); }
};
struct ReqChatFriendMsgListGet {
  int32 limit = 0, page = 0;  // lines of a page, pages from 1
  uint64 be_uid = 0;
  void Fields(FieldList& f) { f("limit", limit)("page", page)("be_uid", be_uid); }
};
struct ReqChatMsgListGet {
  int32 type = 0;
  void Fields(FieldList& f) { f("type", type); }
};
struct ReqChatOfflineMsgConfirm {
  uint64 be_uid = 0;
  void Fields(FieldList& f) { f("be_uid", be_uid); }
};
