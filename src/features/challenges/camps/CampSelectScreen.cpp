/*
 * Lets a role choose its camp in the level. Picking an item shows that camp's creed and bonuses
 * and remembers it, and the confirm button sends it to the server. The screen does not close on
 * the click but when the message of a successful choice arrives. While it is open it holds its own
 * input layers, which loading pushes and closing pops.
 */
#include "features/challenges/camps/CampSelectScreen.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_camp_addtion.pb.h"
#include "data/data_camp_info.pb.h"
#include "features/challenges/camps/CampSelectScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/send/Roles.h"
#include "player/input/CustomInputManager.h"
#include "ui/Refuse.h"
#include "ui/widgets/MainButton.h"

// The same key must be used for pushing and popping.
static constexpr const char* kLayer = "firstPanel_CampSelectScreenPanel";

void CampSelectScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  Listen(MsgConst::Msg_CampSelectSucceed, On<&CampSelectScreen::OnClose>(this));
  BindClick(control->btnBack, On<&CampSelectScreen::OnClickBack>(this));
  BindClick(control->btnSelect, On<&CampSelectScreen::OnClickSelect>(this));
  // Camps are numbered from 1 by their order in campItems, so reordering the list changes which
  // camp an item stands for.
  for (int32 camp = 1; auto& item : control->campItems) {
    item->Init(camp++, On<&CampSelectScreen::OnSelectOneCamp>(this));
    item->UpdateItemByMyCamp(Store()->MyCamp());
  }
  Show(control->goCampInfo, false);
  MarkMain(*control->btnSelect, false);
  auto input = CustomInputManager::Instance();
  input->PushAction(kLayer, {});
  input->PushActionUp(kLayer, {});
  input->PushCBtn(kLayer);
}

void CampSelectScreen::OnClose() {
  // OnClose can come more than once or before loading is done. The layers are popped only if they
  // were pushed and not yet popped, which is why the base call has to come last.
  if (!IsClosed() && control) {
    auto input = CustomInputManager::Instance();
    input->PopCBtnStack(kLayer);
    input->PopActionStack(kLayer);
    input->PopActionUpStack(kLayer);
  }
  ScreenBase::OnClose();
}

void CampSelectScreen::InitLanguage() {
  control->lbSelectTitle->SetText(GetUIText("UICampSelect_Title"));
  control->lbSelectTips->SetText(GetUIText("UICampSelect_SelectTips"));
  control->lbSacrifice->SetText(GetUIText("SacrificeCoinAddition"));
  control->lbSavior->SetText(GetUIText("SaviorCoinAddition"));
  control->lbBtnSure->SetText(GetUIText("commonOK"));
}

void CampSelectScreen::OnSelectOneCamp(int32 camp) {
  const int32 own = Store()->MyCamp();
  curSelectedCamp = camp;
  // An own camp of 0 means none yet, and then any camp lights the button. A role of camp 2 that
  // picks 3 can read about it, but the button stays unlit.
  MarkMain(*control->btnSelect, !own || own == camp);
  for (auto& item : control->campItems) item->OnSelectedOneCamp(camp, control->goSelectEff);
  auto info = DataManager::Instance()->GetCampInfoByCamp(camp);
  auto addition = DataManager::Instance()->GetCampAddtionBycampid(camp);
  // If either row is missing, the details are hidden, though the camp remains selected.
  Show(control->goCampInfo, info && addition);
  if (!info || !addition) return;
  control->lbCurCampDesc->SetText(GetUIText(info->camp_creed()));
  control->lbSacrificeAdd->SetText(CampAdditionText(addition->sacrifice_addtion()));
  control->lbSaviorAdd->SetText(CampAdditionText(addition->redeem_addtion()));
}

void CampSelectScreen::OnClickBack() {
  // A role without a camp cannot go back. One that has a camp sends that same camp again, which
  // changes nothing about its membership.
  if (!Store()->MyCamp()) return Refuse("UICampSelect_Title");
  SoundManager::PlayUISound(UISoundID::BtnBack);
  CClientSendMessage::SendRoleSwitchCampReq(Store()->MyCamp(), false);  // the level ends with it
}

void CampSelectScreen::OnClickSelect() {
  // The conditions are checked again here, whatever the button looks like. With own camp 2,
  // picking 3 is refused and picking 2 is sent; without a camp, any picked one is sent.
  if (!curSelectedCamp) return Refuse("UICampSelect_Title");
  const int32 own = Store()->MyCamp();
  if (own && own != curSelectedCamp) return Refuse("UICampSelect_HasCamp");  // another one has its price
  SoundManager::PlayUISound(UISoundID::BtnCampSelectSure);
  CClientSendMessage::SendRoleSwitchCampReq(curSelectedCamp, false);
}

SCREEN(CampSelectScreen);
