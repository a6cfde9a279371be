/*
 * Contains two kinds of list entries for the cloister. EndlessCloisterRoom shows a mystery room
 * with its reward, owner and record, and passes a wish to occupy it on to the parent screen.
 * EndlessCloisterQuick stands for a block of twenty floors with its progress and buttons. Both
 * decide what is open by the highest floor reached in the tower of skills.
 */
#include "features/challenges/cloister/EndlessCloisterRoom.h"

#include "core/ExUIEvent.h"
#include "core/TimeUtil.h"
#include "core/common/Typed.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_endless_cloister.pb.h"
#include "features/challenges/cloister/EndlessCloisterScreen.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/ItemShowVo.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"

// Asks for the tower of skills even while another tower is on screen.
static int32 Reached() { return Store()->GetHEndlessCloisterFloor(EndlessType::skill); }

// ---- A room

Handle<EndlessCloisterRoomControl> EndlessCloisterRoom::Control() {
  // Fetched on first use, because a room can be filled before its Start. Methods that call
  // Control() once may use mControls directly afterwards.
  if (!mControls) mControls = Get<EndlessCloisterRoomControl>();
  return mControls;
}
void EndlessCloisterRoom::Start() {
  if (Control()) BindClick(mControls->btn_occupy, On<&EndlessCloisterRoom::OnClickOccupy>(this));
}

void EndlessCloisterRoom::BindRoom(int32 floor) {
  floorNo = floor;
  auto row = DataManager::Instance()->GetFloorInfo(floor, EndlessCloisterScreen::EndlessTypeCur);
  if (!row) return;
  Control()->lbl_RoomName->SetText(row->room_name());
  mControls->lbl_RoomCondition->SetText(GetUIText("{0}层解锁", {std::to_string(row->id())}));
  // Name and condition come from the tower on screen, but the reward is read from the tower of
  // skills.
  auto reward = DataManager::Instance()->GetFloorInfo(floor, EndlessType::skill);
  // A room can be bound again; without this the new rewards would be added to the old ones.
  TransformExtension::DestroyAllChild(mControls->sp_reward->object);
  // The rewards depend on the role's job. Without a row or a reward text, the place stays empty.
  if (reward && !reward->room_award_icon().empty())
    for (auto& item : CommonUtil::GetItemShowVoListByRewardDataAndJob(reward->room_award_icon(), Store()->RoleJobId()))
      ItemShowCompent::CopyItemShowCompent(item.itemId, item.itemNum, mControls->sp_reward->object);
  // Reaching the room's own floor is enough: with 30 reached, the room on 30 can be occupied and
  // one on 31 can't.
  Show(mControls->btn_occupy, Reached() >= floor);
}

void EndlessCloisterRoom::SetRoomOwner(const std::string& level, const std::string& name, const std::string& icon) {
  Control()->lbl_OwnerName->SetText(CommonUtil::Typed(name));
  mControls->lbl_OwnerLevel->SetText("Lv" + level);
  mControls->sp_OwnerHead->spriteName = icon;
}
void EndlessCloisterRoom::SetRoomRecord(const std::string& player, int32 seconds) {
  Control()->lbl_RecordOwner->SetText(CommonUtil::Typed(player));
  mControls->lbl_Record->SetText(TimeUtil::GetStringBySecond(seconds, ":"));
}

void EndlessCloisterRoom::OnClickOccupy() {
  // Takes copies of the parent and the floor, since a dialog may call it later, when this entry
  // could already show another room.
  auto enter = [parent = parentScreen, floor = floorNo] {
    if (parent) parent->OnEnterMysteryRoomReq(floor);
  };
  auto store = Store();
  // A role without a room enters at once. One that holds this very room only gets a notice, and
  // one that holds another is asked first and enters on yes.
  if (!store->IsPlayerECMysteryRoomOwner()) return enter();
  if (store->MyECMysteryRoomFloor == floorNo)
    return GameUIRoots::ShowDialogEx("", GetUIText("EndlessRoomRoomOwnerText"), PopDlgStyle::PS_YES, nullptr);
  GameUIRoots::ShowDialogEx("", GetUIText("EndlessRoomFightContinueText"), PopDlgStyle::PS_YESNO, enter, nullptr,
                            {GetUIText("commonOK"), GetUIText("commonCancel")});
}

// ---- Twenty floors

void EndlessCloisterQuick::UpdateItem(int32 startfloor, int32 currProgress, Handle<EndlessCloisterScreen> endObject,
                                      bool isFinal) {
  constexpr float kFloors = 20;
  startFloor = startfloor;
  // The first block is passed as 0, but floors count from 1, so it starts at 1 and shows the extra
  // tips.
  if (startFloor == 0) {
    startFloor = 1;
    Show(mControl->CenterTips, true);
  }
  EndlessObject = endObject;
  // The slider takes a share of the block: 5 floors give 0.25, all 20 give 1.
  mControl->SliderProgress->SetValue(static_cast<float>(currProgress) / kFloors);
  BindClick(mControl->btn_able, On<&EndlessCloisterQuick::OnAble>(this));
  BindClick(mControl->btn_special, On<&EndlessCloisterQuick::OnFinal>(this));
  mControl->floor->SetText(GetUIText("uiEC_Level", {std::to_string(startFloor)}));
  // A block opens when its first floor is reached: with 20 reached, the one that starts at 21 is
  // still closed.
  const bool isOpen = Reached() >= startFloor;
  Show(mControl->btn_disable, !isOpen);
  Show(mControl->btn_able, isOpen);
  // The last block shows one of the two special buttons, depending on whether it is open; other
  // blocks show neither.
  Show(mControl->btn_special, isFinal && isOpen);
  Show(mControl->btn_disspecial, isFinal && !isOpen);
  // The last block also names the top floor of the tower, whatever its own length.
  const int32 last = DataManager::Instance()->GetFloorCount(EndlessType::skill);
  mControl->floor2->SetText(isFinal ? GetUIText("uiEC_Level", {std::to_string(last)}) : "");
}

// EndlessObject is set by UpdateItem, which also binds this click, so it has been assigned before
// a click can arrive.
void EndlessCloisterQuick::OnAble() { EndlessObject->UpdateVisbileFloorData(EndlessType::skill); }
