#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"

class Grid;
class Label;
class ScrollView;
class SelectionMark;
class Sprite;
struct AltarOccupyDate;
struct FriendCacheInfo;
struct GuildHangUpMemberInfo;
struct NewGuildMemberInfo;

enum class PlayerInfoType : int32 { None, FriendInfo, AddPage, ApplyPage, BlackListInfo, RecentChatInfo };

bool HasRoomOrTells();  // for one more friend

// A player in a list. The list calls one of the first functions for each row; its template has the widgets that this
// one fills.
class PlayerInfoItem final : public Component {
 public:
  void InitPlayerInfo(Shared<FriendCacheInfo> info, PlayerInfoType type);  // to chat with
  void InitFriendAddInfo(Shared<FriendCacheInfo> info, int32 index);       // to be asked for friendship
  void InitFriendApplyInfo(Shared<FriendCacheInfo> info, int32 index);     // who has asked
  void InitInvitePlayerInfo(Shared<FriendCacheInfo> info, int32 index);    // into the player's room
  void Init(Shared<Proto::CS::TurntableLotteryRankInfo> rankInfo);         // a place; absent: nobody's
  void InitGuildMemberInfo(Shared<NewGuildMemberInfo> info);
  void InitGuildApplyInfo(Shared<NewGuildMemberInfo> info);
  void InitGuildAltarInfo(Shared<NewGuildMemberInfo> info);  // may be absent
  void InitGuildHangUpInfo(Shared<GuildHangUpMemberInfo> info, const std::vector<AltarOccupyDate>& occupied,
                           bool isSelf, int32 plunderLeftTimes);

  void OnClickBtnPlayerSelect(Handle<SceneObject> go = nullptr);  // opens the chat with him
  void SetFriendSelect(bool isSelect, Handle<SelectionMark> mark);
  void RefreshFriendAddInfo();    // asked already, or not
  void RefreshSpBg(int32 index);  // rows are striped
  uint64 GetMemberId() const;
  uint64 GetApplyId() const;
  void RefreshMemberInfo();
  void ShowHangUpTime();
  bool HasHangUpReward() const;
  void ShowHangUpRewards(const std::vector<AltarOccupyDate>& occupied, bool isSelf);
  bool TakeHangUpReward();  // false when it is too early
  void OnClickBtnFirstPlunder(Handle<SceneObject> go);

  // --- What other rows and screens use
  static constexpr const char* offlineDate = "2021-11-01 17:08:08";  // of whom the server knows no better
  static const Map<int32, Map<int32, std::string>>& CampIconDic();   // sprite by camp and its level
  static void LoadCampIcon(int32 camp, Handle<Sprite> sprite, int32 level);
  static void LoadJobIcon(int32 job, Handle<Sprite> headIcon, bool isAbleClick, Action<> onIconClick);
  static std::string GetOfflineTimeFormat(int32 seconds);
  static bool IsHere(int64 seen);  // whoever plays has been seen just now

  static inline Handle<PlayerInfoItem> selectPlayer;  // the one clicked last
  PlayerInfoType infoType = PlayerInfoType::None;
  Shared<FriendCacheInfo> friendInfo, friendAddInfo, friendApplyInfo, invitePlayerInfo;
  Shared<Proto::CS::TurntableLotteryRankInfo> rankInfo;
  Shared<NewGuildMemberInfo> guildMemberInfo, applyMemberInfo, altarMemberInfo;
  Shared<GuildHangUpMemberInfo> guildHUMemberInfo;
  int32 plunderLeftTimes = 0;
  uint64 uid = 0;    // the role
  int32 roleId = 0;  // its job
  int32 skillType = 0;

  Handle<Sprite> spHeadIcon, spHeadframe, spLvFrame, spCamp, spBg;
  Handle<Label> lbLevel, lbName, lbFightForce, lbState, lbPosition, lbNoMember, lbHUTime;
  Handle<SceneObject> btnSelect, btnAgree, btnDisagree, btnAddFriend, btnInvite, btnGetReward, btnPlunder;
  Handle<SceneObject> goRedPoint, goAddTip, goSelect, goInvited, goPlundering;
  Handle<Grid> gridButtonGroup, gridRewardList;
  Handle<ScrollView> scRewardList;

  void Awake() override;
  void OnEnable() override { UpdatePlayerHeadIconInfo(); }  // it may have been filled before it was shown
  void Fields(FieldList& f) override;

 private:
  void UpdatePlayerInfo(const FriendCacheInfo& info);
  void ShowHead(uint64 role, int32 job, int32 skill);  // also when the server has told how he looks
  void UpdatePlayerHeadIconInfo();
  void OnClickBtnFriendHeadIcon();
  void OnClickBtnAddFriend();
  void OnClickBtnAgreeFriendApply();
  void OnClickBtnDisagreeFriendApply();
  void OnClickInvitePlayer();
};
