/*
 * Shows the ranked roles from the reply kept in the store, one to a row, with texts, icons and a
 * 3D model. The reply is read once, while the screen loads, so it has to be in the store by then;
 * a missing one counts as an empty ranking. A tap on thumbs-up only sends a request. The row
 * changes when the bus brings an answer that names its role.
 */
#include "features/friends/FameHallScreen.h"

#include "core/common/Typed.h"
#include "cs/cs_fame_hall.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_item.pb.h"
#include "engine/render/Camera.h"
#include "engine/ui/Widgets.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/friends/HeadIconInfo.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "net/NetDataMgr.h"
#include "net/send/FameHall.h"
#include "ui/GameUIRoots.h"
#include "ui/UIControlBase.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/widgets/DragObject.h"
#include "ui/widgets/Show3DRoleModel.h"

using Bus = MessageDispatcher<UIMsg>;

class FameHallScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose, rankTitle, emptyInRankTips;
  std::vector<Handle<FameRoleInfoItem>> fameRoleInfoList;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("rankTitle", rankTitle)("emptyInRankTips", emptyInRankTips);
    f("fameRoleInfoList", fameRoleInfoList);
  }
};

// ---- A role

void FameRoleInfoItem::Fields(FieldList& f) {
  f("goRoleRoot", goRoleRoot)("goEmptyRoot", goEmptyRoot)("btnThumbsUp", btnThumbsUp)("goThumbsUp", goThumbsUp);
  f("goThumbsUpDown", goThumbsUpDown)("goRoleParent", goRoleParent)("spHeadframes", spHeadframes);
  f("spLvFrame", spLvFrame)("spHeadshot", spHeadshot)("spCamp", spCamp)("spTitleBg", spTitleBg)("lbLevel", lbLevel);
  f("lbPlayerName", lbPlayerName)("lbScore", lbScore)("lbTitle", lbTitle)("lbThumbsUpNum", lbThumbsUpNum);
  f("camera3D", camera3D)("txture3d", txture3d)("dragObject", dragObject);
}

// Null shows only the empty root and returns before anything is bound, so the clicks and the
// listener exist only where roleData is set.
void FameRoleInfoItem::SetRoleInfo(const Proto::CS::FameHallRoleInfo* roleInfo) {
  Show(goRoleRoot, roleInfo);
  Show(goEmptyRoot, !roleInfo);
  if (!roleInfo) return;
  // The row keeps its own copy, so it doesn't depend on the reply staying in the store, and
  // marking the role as applauded changes this copy alone.
  roleData = MakeShared<Proto::CS::FameHallRoleInfo>(*roleInfo);
  const auto& role = *roleData;
  HeadIconInfo::SetHeadIconByHeadIconNetInfo(spHeadshot, spHeadframes, spLvFrame, role.head_icon_info(), role.role_id(),
                                             role.job_id());
  lbLevel->SetText(NetDataMgr::GetLevelShow(role.level(), role.top_level()));
  lbPlayerName->SetText(CommonUtil::Typed(role.name()));
  PlayerInfoItem::LoadCampIcon(role.role_camp(), spCamp, 1);
  lbScore->SetText(std::to_string(role.score()));
  HeadIconInfo::SetTitleIcon(spTitleBg, lbTitle, role.head_icon_info().title_id(), true, 2.2f);
  lbThumbsUpNum->SetText(std::to_string(role.thumbs_up_num()));
  BindClick(spHeadshot, On<&FameRoleInfoItem::OnClickShowRoleInfo>(this));
  BindClick(btnThumbsUp, On<&FameRoleInfoItem::OnClickSendThumbsUp>(this));
  Show(goThumbsUp, !role.is_thumbs_up());
  Show(goThumbsUpDown, role.is_thumbs_up());

  auto store = Store();
  // These point into roleData's own pieces and are used only within this call.
  std::vector<const Proto::Com::FashionNetInfo*> clothes;
  for (auto& piece : role.fashion_info()) clothes.push_back(&piece.value());
  show3DRoleModel = std::make_unique<Show3DRoleModel>(goRoleParent, camera3D, txture3d, dragObject, 1575, 2100);
  // id() tells the player apart and is what requests are sent with, while role_id() goes with the
  // job to pick looks. For the player's own entry the clothes come from the local fashion data;
  // for others they are built from the reply.
  show3DRoleModel->UpdateRoleModel(role.role_id(), role.job_id(),
                                   role.id() == store->roleId
                                       ? store->FashionInfo()->GetMyLoadFashionInfo()
                                       : FashionInfoManager::GetLoadFashionInfo(clothes, role.role_id(), role.job_id()),
                                   nullptr, 180, 1);
  Bus::AddListener(UIMsg::FameHall_CompleteThumbsUp, On<&FameRoleInfoItem::HandleCompleteThumbsUp>(this));
}

// Nothing changes on screen here; the row waits for HandleCompleteThumbsUp.
void FameRoleInfoItem::OnClickSendThumbsUp() {
  if (!roleData->is_thumbs_up()) CClientSendMessage::SendThumbsUpReq(roleData->id());
}
void FameRoleInfoItem::OnClickShowRoleInfo() {
  RoleInfoScreen::ShowOtherRoleInfo(roleData->id(), GameUIRoots::Get<FameHallScreen>()->mPanelRoot, nullptr, false);
}

// Every filled row hears each answer, so those whose id differs from uid ignore it. The label
// shows the stored number plus one, 41 becoming 42, while roleData keeps 41 and only its flag is
// turned.
void FameRoleInfoItem::HandleCompleteThumbsUp(const Message<UIMsg>& message) {
  auto reply = message.data.As<Shared<Proto::CS::ThumbsUpRes>>();
  if (!reply || (*reply)->uid() != roleData->id()) return;
  lbThumbsUpNum->SetText(std::to_string(roleData->thumbs_up_num() + 1));
  roleData->set_is_thumbs_up(true);
  Show(goThumbsUp, false);
  Show(goThumbsUpDown, true);
  ShowRewardTips(**reply);
}

// Puts the rewards in one line after the success text, each as name, × and amount, such as "Name×3
// ". A reward whose item isn't in the tables is left out.
void FameRoleInfoItem::ShowRewardTips(const Proto::CS::ThumbsUpRes& reply) {
  std::string text = GetUIText("uiThumbsUpSuccess") + " " + GetUIText("uiResultRewardList");
  for (auto& reward : reply.reward())
    if (auto item = DataManager::Instance()->GetItemInfo(reward.key()))
      text += GetUIText(item->name()) + "×" + std::to_string(reward.value()) + " ";
  UISuspendTextMgr::PushCommonTipText(text);
}

// ---- The screen

void FameHallScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  // The title lives from here until OnClose resets it.
  title_.emplace();
  UpdateFameRoleInfoList();
  BindClick(control->btnClose, On<&FameHallScreen::GoBack>(this));
}

// Rows past the end of the ranking get null: with ten rows and three roles, rows 0 to 2 are filled
// and 3 to 9 show their empty root. With no roles at all the rows are hidden too, and the tip
// stands in for them. Roles beyond the last row aren't shown.
void FameHallScreen::UpdateFameRoleInfoList() {
  auto reply = Store()->getFameHallInfoRes;
  const int32 count = reply ? reply->role_info_list_size() : 0;
  Show(control->rankTitle, count > 0);
  Show(control->emptyInRankTips, count == 0);
  for (int32 i = 0; auto& row : control->fameRoleInfoList) {
    Show(row, count > 0);
    row->SetRoleInfo(i < count ? &reply->role_info_list(i) : nullptr);
    i++;
  }
}

void FameHallScreen::OnClose() {
  title_.reset();
  ScreenBase::OnClose();
}

SCREEN(FameHallScreen);
