#include "features/friends/PlayerInfoItem.h"

void PlayerInfoItem::InitGuildMemberInfo(Shared<NewGuildMemberInfo> info) { NOT_BUILT; }
void PlayerInfoItem::InitGuildApplyInfo(Shared<NewGuildMemberInfo> info) { NOT_BUILT; }
void PlayerInfoItem::InitGuildAltarInfo(Shared<NewGuildMemberInfo> info) { NOT_BUILT; }
void PlayerInfoItem::InitGuildHangUpInfo(Shared<GuildHangUpMemberInfo> info,
                                         const std::vector<AltarOccupyDate>& occupied, bool isSelf, int32 left) {
  NOT_BUILT;
}
uint64 PlayerInfoItem::GetMemberId() const { NOT_BUILT; }
uint64 PlayerInfoItem::GetApplyId() const { NOT_BUILT; }
void PlayerInfoItem::RefreshMemberInfo() { NOT_BUILT; }
void PlayerInfoItem::OnClickBtnFirstPlunder(Handle<SceneObject> go) { NOT_BUILT; }
