/*
 * Shows a fighter's name, level and damage, with a bar that grows to his share of the total, and
 * lets the viewer ask him to be a friend. Init computes the share but leaves the bar empty;
 * PlayDamageAnim then fills it and can be called again.
 */
#include "features/versus/team/InstanceBattlePlayerInfoItem.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/common/Typed.h"
#include "engine/scene/Time.h"
#include "engine/ui/Widgets.h"
#include "features/friends/FriendNetInfo.h"
#include "net/NetDataMgr.h"
#include "net/send/Social.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

void InstanceBattlePlayerInfoItem::Fields(FieldList& f) {
  f("lbPlayerName", lbPlayerName)("lbPlayerLv", lbPlayerLv)("lbDamageVal", lbDamageVal);
  f("spDamageProgress", spDamageProgress)("progressLight", progressLight);
  f("btnAddFriend", btnAddFriend)("addFriendTips", addFriendTips);
}

void InstanceBattlePlayerInfoItem::Init(uint64 uid, const std::string& name, const std::string& lv, int32 damage,
                                        int32 totalDamage) {
  userId = uid;
  lbPlayerName->SetText(CommonUtil::Typed(name));
  lbPlayerLv->SetText(lv);
  lbDamageVal->SetText("(" + std::to_string(damage) + ")");
  CommonUtil::PictureSwitch(addFriendTips, "pic_YiShenQing");
  // A battle without any damage gives a share of 0 instead of a division by zero.
  totalProgressVal = totalDamage != 0 ? static_cast<float>(damage) / static_cast<float>(totalDamage) : 0;
  ShowProgress(0);
  auto store = Store();
  // No button for the viewer's own row or for somebody who is a friend already.
  Show(btnAddFriend, uid != store->roleId && !store->FriendInfo()->IsInFriendDic(uid));
  auto greet = [this] {
    // The message may be about another player, so the row looks up its own user before it hides
    // button and hint.
    if (!Store()->FriendInfo()->IsInFriendDic(userId)) return;
    Show(btnAddFriend, false);
    Show(addFriendTips, false);
  };
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Friend_List_Add, {this, greet});
  BindClick(btnAddFriend, On<&InstanceBattlePlayerInfoItem::OnClickAddFriend>(this));
}

void InstanceBattlePlayerInfoItem::ShowProgress(float share) {
  spDamageProgress->fillAmount = share;
  // Counted from the middle of the bar: with a width of 200, a share of 0.75 puts the light at 50
  // and a share of 0 at -100.
  progressLight->localPosition = {(share - 0.5f) * static_cast<float>(spDamageProgress->Width()), 0, 0};
}

void InstanceBattlePlayerInfoItem::PlayDamageAnim() {
  // A run still going is stopped first, or two would set the same bar in turn.
  if (animation_) StopRoutine(animation_);
  animation_ = StartRoutine(PlayDamageProgress());
}
// The bar of damage grows to its length. All take the same time.
Routine InstanceBattlePlayerInfoItem::PlayDamageProgress() {
  constexpr float kTime = 0.25f;  // s
  Show(progressLight, totalProgressVal > 0);
  // Here share is the part of the time that has passed, not of the damage. Frames of 0.05 s move
  // it by 0.2 each.
  for (float share = 0; share < 1; share += Time::deltaTime / kTime) {
    ShowProgress(totalProgressVal * share);
    AWAIT(EndOfFrame());
  }
  // The loop ends short of the full length, so the exact value is set once more.
  ShowProgress(totalProgressVal);
  // A full bar has no open end for the light to mark.
  if (totalProgressVal >= 1) Show(progressLight, false);
}

void InstanceBattlePlayerInfoItem::OnClickAddFriend() {
  auto friends = Store()->FriendInfo();
  // The limit is tested before anything is sent. A full list brings up a dialog and leaves the
  // button as it is.
  if (static_cast<int32>(friends->FriendDic.size()) >= friends->FriendMaxCount()) {
    SoundManager::PlayUISound(UISoundID::NoClick);
    return GameUIRoots::ShowDialogExWithLanguage("UIPopTips_FriendLimitTitle", "UIPopTips_FriendOverLimit",
                                                 PopDlgStyle::PS_YES, nullptr);
  }
  Click();
  // The hint takes the button's place, so the same row can't ask twice.
  Show(btnAddFriend, false);
  Show(addFriendTips, true);
  CClientSendMessage::SendFriendApplyAllReq({userId});
}
